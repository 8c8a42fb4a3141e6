/*
 * Turns the text keys in sheet rows into what the player reads. ToString resolves the key through
 * GetUiText, which falls back to the key itself.
 */
#include "game/tables/LocalizeString.h"

#include "engine/value/Value.h"
#include "game/tables/LanguageDic.h"
#include "game/tables/LanguageEnum.h"
#include "game/tables/LocalizationUI.h"
#include "game/tables/SheetList.h"

std::string LocalizeString::ToString() const {
  // A cell of "0" counts as no text, so it gives an empty string and not the key "0".
  return Text.empty() || Text == "0" ? std::string() : LocalizationUI::GetUiText(Text);
}

// A Value gets the raw key, not the translated text.
LocalizeString::operator engine::Value() const { return Text; }

std::string LocalizationUI::GetUiText(std::string_view key) {
  auto texts = Excel::SheetList::Localization;
  const std::string* text = texts ? texts->TryGetValue(key) : nullptr;
  return text ? *text : std::string(key);
}

std::string LocalizationUI::GetUiText(Excel::LanguageEnum code) { return GetUiText(KeyOf(code)); }
