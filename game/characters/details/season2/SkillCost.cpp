/*
 * Turns table rows into a price made of lines, measures each line against what the account holds,
 * words what is missing, and takes the price away. The check, the shown text and the text of a
 * lack share Held as their one measure of belongings. Pay checks nothing itself, so IsCovered has
 * to be true right before it is called.
 */
#include "game/characters/details/season2/SkillCost.h"

#include <map>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/Season2SkillCard.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/details/Lack.h"
#include "game/core/text/FormatText.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/SkillCosts.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

using Excel::SheetList;

namespace {

/// Money has no further kind.
bool IsThing(REWARD_TYPE type) { return type == REWARD_TYPE::WEAPON || type == REWARD_TYPE::S2_SKILL_CARD; }

// The first character in the table whose unit type equals the weapon's type; an empty name when
// none has it.
std::string HeroWhoHolds(const Excel::Arms& weapon) {
  for (auto& row : SheetList::Inst->dic_Character->Values())
    if (row.UnitType == weapon.Type) return row.Name;
  return "";
}

}  // namespace

// A weapon that is not in the inventory counts as 0. For money, value plays no part: the type
// alone picks the asset.
BigIntegerExtend SkillCost::Line::Held() const {
  if (type == REWARD_TYPE::S2_SKILL_CARD) return Account::Inst->s2SkillCard->GetHaveCount(value);
  if (type != REWARD_TYPE::WEAPON) return Account::Inst->assets->Assets(type).Value();
  const WeaponItem* weapon = Account::Inst->weaponInven->TryGetValue(value);
  return weapon ? weapon->Count : 0;
}

std::string SkillCost::Line::Text() const {
  std::string held = IsThing(type) ? Held().ToDisplay() : Account::Inst->assets->AssetsToDisplay(type, true);
  return held + "/" + BigIntegerExtend(count).ToDisplay();
}

// Only the first entry of each column is read, so this price has two lines whenever the row
// exists: the weapon, then the cost of the row's own type.
std::optional<SkillCost> SkillCost::ToLearn(int skill) {
  auto* row = Account::GetS2_ActiveSkillUnlock(skill);
  if (!row) return {};
  return SkillCost{
      {{REWARD_TYPE::WEAPON, row->SkillUnlock_Arm_Value[0], row->SkillUnlock_Arm_Count[0]},
       {REWARD_TYPE(row->SkillUnlock_cost_Type[0]), row->SkillUnlock_cost_Value[0], row->SkillUnlock_cost_Count[0]}}};
}

std::optional<SkillCost> SkillCost::ToRaise(int hero, int skill) {
  auto* row = Account::GetS2_ActiveSkillLvUp(hero, skill);
  if (!row) return {};
  SkillCost cost;
  // The list ends at the first type of 0 or at the end of the column: types 5, 0, 7 give a single
  // line. Values and counts are read with the same index, so they must reach as far as the types.
  for (std::size_t i = 0; i < row->SkillOffer_Type.size() && row->SkillOffer_Type[i]; i++)
    cost.lines.push_back({REWARD_TYPE(row->SkillOffer_Type[i]), row->SkillOffer_Value[i], row->SkillOffer_Count[i]});
  return cost;
}

bool SkillCost::IsCovered() const {
  std::map<std::pair<REWARD_TYPE, int>, BigIntegerExtend> sums;
  return std::ranges::all_of(lines, [&](const Line& line) {
    // Adds up lines that draw on the same holding before comparing. With 50 coins and two lines of
    // 30, the first passes with 30 and the second fails with 60. Things are told apart by value;
    // money is summed under 0 whatever its value says.
    return (sums[{line.type, IsThing(line.type) ? line.value : 0}] += line.count) <= line.Held();
  });
}

std::string SkillCost::TextOfLack() const {
  std::string text;
  for (const Line& line : lines) {
    if (line.count <= line.Held()) continue;
    if (!text.empty()) text += ' ';
    std::string missing = (BigIntegerExtend(line.count) - line.Held()).ToDisplay();
    auto* weapon = line.type == REWARD_TYPE::WEAPON ? SheetList::Inst->dic_Arms->TryGetValue(line.value) : nullptr;
    if (weapon)
      text += FormatText(LocalizationUI::GetUiText("UI_SKILL_LACKS_WEAPON"), missing, weapon->Name.ToString(),
                         HeroWhoHolds(*weapon));
    else if (line.type == REWARD_TYPE::S2_SKILL_CARD)
      text += FormatText(LocalizationUI::GetUiText("UI_SKILL_LACKS_CARDS"), missing);
    else
      text += ::TextOfLack(line.type);
  }
  return text;
}

// The weapon is looked up and used without a check for null; a covered line with a count above 0
// ensures that it is there. Cards and weapons are given a negative count, assets the plain one.
void SkillCost::Pay() const {
  for (const Line& line : lines)
    if (line.type == REWARD_TYPE::S2_SKILL_CARD)
      Account::Inst->s2SkillCard->AddCount(line.value, -line.count);
    else if (line.type == REWARD_TYPE::WEAPON)
      Account::Inst->weaponInven->TryGetValue(line.value)->AddCount(-line.count, true);
    else
      Account::Inst->assets->Assets(line.type).Calculator(line.count);
}
