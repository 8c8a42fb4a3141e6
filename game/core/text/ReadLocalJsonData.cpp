/*
 * Loads the pack of sheets, from the device's own file or else the shipped one, notes which
 * languages it holds and builds the texts of one of them. The pack stays in TotalReadJsonString,
 * which building texts dereferences, so a load must come first. CreateDownloadFile writes the pack
 * out and leaves that pointer null, so texts need another load after it.
 */
#include "game/core/text/ReadLocalJsonData.h"

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/value/Json.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/Prelude.h"
#include "game/core/text/Base64Zip.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LanguageList.h"
#include "game/ui/QX_NoticePanel.h"

namespace {

constexpr const char* cacheFile = "export.csv";

FORGET([] {
  ReadLocalJsonData::TotalReadJsonString.reset();
  ReadLocalJsonData::ReadableLanguage.clear();
});

/// None when the text holds no pack.
std::shared_ptr<Map> unpacked(const char* from, const std::optional<std::string>& text) {
  if (!text) return nullptr;
  try {
    Value pack = fromJson(Base64Zip::UnZip(*text));
    // A pack without sheets counts as unreadable, so Read goes on to the next place.
    if (!pack.map().empty()) return std::make_shared<Map>(std::move(pack.toMap()));
    log::warning("{} holds no sheets", from);
  } catch (const std::exception& error) {
    log::warning("{} cannot be read: {}", from, error.what());
  }
  return nullptr;
}

// False both for a sheet that is absent and for one that fails to build; the failure is logged
// and, outside the Logo scene, also shown in a panel.
bool createTexts(const char* sheet) {
  const Value* packed = ReadLocalJsonData::TotalReadJsonString->find(sheet);
  if (!packed) return false;
  try {
    Excel::SheetList::CreateLocal(sheet, packed->text());
    return true;
  } catch (const std::exception& error) {
    log::error("the texts of {} cannot be built: {}", sheet, error.what());
    if (GameManager::Mode != SceneList::Logo)  // there the start goes on, since the title may fetch sound ones
      QX_NoticePanel::ViewPopupPanel(error.what(), std::string(sheet), [] { Game::World().device().quit(); });
    return false;
  }
}

}  // namespace

ReadLocalJsonData::Places::Places()
    : own(Game::World().part<PlayerFiles>().path(cacheFile)), shipped(Game::World().device().dataFolder() / "export") {}

// Gets its paths from the caller and hands back an empty map rather than null, since Take
// dereferences the result.
std::shared_ptr<Map> ReadLocalJsonData::Read(const Places& places) {
  std::optional<std::string> cached;
  guarded(cacheFile, [&] { cached = readFile(places.own); });
  auto pack = unpacked(cacheFile, cached);
  if (!pack) pack = unpacked("export", readFile(places.shipped));
  if (pack) return pack;
  log::error("the game was shipped without its sheets");
  return std::make_shared<Map>();
}

void ReadLocalJsonData::LoadPack() { Take(Read({})); }

void ReadLocalJsonData::Take(std::shared_ptr<Map> pack) {
  TotalReadJsonString = std::move(pack);
  ReadableLanguage.clear();
  for (auto& attribute : Excel::Languages())
    if (TotalReadJsonString->contains(attribute.name)) ReadableLanguage.push_back(attribute.language);
}

void ReadLocalJsonData::CreateSheetList() {
  LoadPack();  // first, since the choice of the language looks at what is readable
  CreateTexts(Excel::SheetList::Language());
}

Task<void> ReadLocalJsonData::CreateSheetListBeside() {
  // Places() runs here, before the work goes to the queue, since its constructor asks
  // Game::World() for the paths.
  Take(co_await inBackground(Game::World().queue(), [places = Places()] { return Read(places); }));
  CreateTexts(Excel::SheetList::Language());
}

void ReadLocalJsonData::CreateSheetList(Excel::LanguageList language) {
  LoadPack();
  CreateTexts(language);
}

void ReadLocalJsonData::CreateTexts(Excel::LanguageList language) {
  const char* sheet = Excel::AttributeOf(language).name;
  // Tells a sheet that is there but cannot be built from an absent one. With KO broken, EN is
  // tried; with KO absent, the texts are built from an empty string at once.
  bool broken = TotalReadJsonString->contains(sheet);
  if (!createTexts(sheet) && !(broken && createTexts("EN"))) Excel::SheetList::CreateLocal(sheet, "");
}

Task<void> ReadLocalJsonData::CreateDownloadFile() {
  // Taking the pack away first means that a second call finds null and is ready at once. The
  // lambda's copy of the pointer keeps the map alive until it is written.
  auto pack = std::exchange(TotalReadJsonString, nullptr);
  if (!pack) return Task<void>::ready();
  return inBackground(Game::World().queue(), [pack, file = Places().own] {
    guarded(cacheFile, [&] { replaceFile(file, Base64Zip::Zip(toJson(std::move(*pack))) + "\n"); });
  });
}
