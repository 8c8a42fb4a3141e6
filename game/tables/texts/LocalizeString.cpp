/*
 * Resolves the key to a text at each call, so a change of language needs no change to the cell.
 */
#include "game/tables/texts/LocalizeString.h"

#include "engine/value/Value.h"
#include "game/tables/texts/LocalizationUI.h"

std::string LocalizeString::ToString() const {
  return Text.empty() || Text == "0" ? std::string() : LocalizationUI::GetUiText(Text);
}

LocalizeString::operator engine::Value() const { return Text; }
