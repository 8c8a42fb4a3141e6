// The language of the interface: which one, and its texts.
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/frame/World.h"
#include "game/core/Game.h"
#include "game/core/text/Base64Zip.h"
#include "game/core/text/ReadLocalJsonData.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LanguageList.h"

namespace Excel {
namespace {

constexpr const char* PlayerLanguageKey = "userLanguage";
std::optional<LanguageList> language;  // none until it was chosen

// Choice, texts and flag go together, so that the next call of Language chooses afresh.
FORGET([] {
  language.reset();
  SheetList::Localization.reset();
  SheetList::isSetLocalLization = false;
});

// The player's stored choice goes before the device's language, and English is the last resort.
LanguageList FirstLanguage() {
  if (auto stored = LanguageFrom(Game::World().part<engine::Preferences>().text(PlayerLanguageKey))) return *stored;
  for (auto& attribute : Languages())
    if (attribute.TargetLanguage == Game::World().device().language()) return attribute.language;
  return LanguageList::EN;
}

}  // namespace

LanguageList SheetList::Language() {
  // ChangeLanguage sets a language on every path, so the value read below is there.
  if (!language) ChangeLanguage(FirstLanguage());
  return *language;
}

void SheetList::ChangeLanguage(LanguageList lan) {
  // The pack must be loaded before the check below, which needs its list of languages.
  if (ReadLocalJsonData::ReadableLanguage.empty()) ReadLocalJsonData::LoadPack();
  auto& readable = ReadLocalJsonData::ReadableLanguage;
  // A language that the pack lacks becomes English, and it is the English that gets stored, not
  // the wish.
  language = std::find(readable.begin(), readable.end(), lan) != readable.end() ? lan : LanguageList::EN;
  if (!readable.empty())  // a pack without any texts says nothing about what the player wants
    Game::World().part<engine::Preferences>().set(PlayerLanguageKey, std::string_view(AttributeOf(*language).name));
}

void SheetList::CreateLocal(std::string_view sheet, std::string_view origin) {
  isSetLocalLization = true;
  // The texts are packed; they are unzipped first and then read as a table, which takes the place
  // of the former language's.
  Localization = TableReader::Read<LanguageDic>(Base64Zip::UnZip(origin), sheet);
}

}  // namespace Excel
