/*
 * Builds the name and value that screens show for a stat, and merges several sources of one stat.
 */
#include "game/characters/collections/heroes/SkillText.h"

#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LocalizationUI.h"

using Excel::LanguageDic;

SkillText::SkillText(BigIntegerExtend value, App::Enum::STAT_TARGET target, STATS type, int openLevel)
    : SkillText(LanguageDic::GetCollectionStatsName(target, type, true), std::move(value), type) {
  OpenLevel = openLevel;
}

std::string SkillText::StateName() const { return LocalizationUI::GetUiText(stateName); }
std::string SkillText::StateValue() const {
  auto& texts = Excel::SheetList::Localization;
  // Without loaded texts the value is empty.
  return texts ? texts->GetStatsString(Type, Value) : "";
}

void SkillText::AddValue(const BigIntegerExtend& value, int openLevel) {
  Value += value;
  // Levels 5 and 3 give 3. A line made without a level has 0, and no positive level raises it.
  OpenLevel = std::min(OpenLevel, openLevel);
}
