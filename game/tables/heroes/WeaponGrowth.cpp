/*
 * Builds the lookups for weapon growth when the sheets are parsed: bonuses by weapon, added levels
 * by grade and weapon level, and transcendence by grade and step. The getters read only these
 * indexes and answer null, empty or zero for an unknown key. Rows that would break an index stop
 * the load with a SheetError that counts rows from 1.
 */
#include "game/tables/heroes/WeaponGrowth.h"

#include "game/tables/texts/LanguageDic.h"

TABLE(ArmsLvUp)
TABLE(ArmsLvUp_God)
TABLE(ArmsPassive)
TABLE(ArmsPassiveMultifly)
TABLE(ArmsSynthesis)
TABLE(ArmsTranscendence)
TABLE(RedrawPrice)

namespace Excel {

void ArmsPassiveDic::GenerateTableParse() {
  for (ArmsPassive& row : Rows()) {
    // Only the first entry of each list is used, so it is copied into a plain field of the row.
    row.BaseValue = row.Base_Value[0];
    row.UpgradeValue = row.Upgrade_Value[0];

    // The name is also the key for merging below, so different kinds with the same name share one
    // lock.
    std::string name = LanguageDic::GetStatsName(App::Enum::STAT_TARGET(row.Target), App::Enum::STATS(row.Type), true);
    auto& all = keyValuePairsForTooltip[row.armIdx];
    all.rows.push_back(&row);
    all.OpenSkillToLevel.push_back({name, row.OpenLevel});

    auto& once = keyValuePairs[row.armIdx];
    once.rows.push_back(&row);
    // The tooltip list keeps a lock for each row, this one a single lock for each name: the same
    // name at levels 30 and 10 is locked until 10.
    auto known = std::ranges::find(once.OpenSkillToLevel, name, &LockInfo::StateName);
    if (known == once.OpenSkillToLevel.end())
      once.OpenSkillToLevel.push_back({name, row.OpenLevel});
    else
      known->lockLevel = std::min(known->lockLevel, row.OpenLevel);
  }
  // The sort is stable, so bonuses that open at the same level keep the order of the sheet.
  for (auto* lists : {&keyValuePairs, &keyValuePairsForTooltip})
    for (auto& [weapon, list] : *lists) std::ranges::stable_sort(list.OpenSkillToLevel, {}, &LockInfo::lockLevel);
}

const ArmsPassiveDic::ArmsPassiveList* ArmsPassiveDic::TryGetValue(int weaponID) const {
  auto found = keyValuePairs.find(weaponID);
  return found == keyValuePairs.end() ? nullptr : &found->second;
}

const ArmsPassiveDic::ArmsPassiveList* ArmsPassiveDic::TryGetTooltipValue(int weaponID) const {
  auto found = keyValuePairsForTooltip.find(weaponID);
  return found == keyValuePairsForTooltip.end() ? nullptr : &found->second;
}

void ArmsPassiveMultiflyDic::GenerateTableParse() {
  std::size_t number = 0;
  for (auto& row : Values()) {
    number++;
    // Checked before the index is formed, as level 0 would wrap around to a huge one.
    if (row.WeaponLevel < 1) throw SheetError("ArmsPassiveMultifly", number, "WeaponLevel", "levels start at 1");
    auto& levels = UpdateObj[row.WeaponGrade];
    // Grows to the highest level met and never shrinks, so the rows may come in any order.
    levels.resize(std::max(levels.size(), std::size_t(row.WeaponLevel)));
    levels[std::size_t(row.WeaponLevel - 1)] = row.WeaponAddLevel;
  }
}

std::optional<int> ArmsPassiveMultiflyDic::TryGetValue(int realGrade, int weaponLevel) const {
  auto levels = UpdateObj.find(realGrade);
  if (weaponLevel < 1 || levels == UpdateObj.end()) return {};
  // Levels past the end take the last entry: with 5 entries, level 8 reads the fifth. Parsing puts
  // at least one entry into each list, so the subtraction cannot wrap.
  return levels->second[std::min(std::size_t(weaponLevel), levels->second.size()) - 1];
}

void ArmsTranscendenceDic::GenerateTableParse() {
  std::size_t number = 0;
  for (auto& row : Values()) {
    number++;
    // emplace leaves an existing entry alone and reports it, which exposes a repeated pair of
    // grade and step.
    if (!dic.emplace(std::pair(row.RealGrade, row.TransendenceLv), &row).second)
      throw SheetError("ArmsTranscendence", number, "TransendenceLv",
                       fmt::format("{} stands twice for the grade {}", row.TransendenceLv, row.RealGrade));
  }
}

std::pair<int, int> ArmsTranscendenceDic::GettypeAndCount(int realGrade, int lv) const {
  auto row = dic.find({realGrade, lv});
  if (row == dic.end()) return {0, 0};
  return {row->second->Arms_Transcendence_Price_type[0], row->second->Arms_Transcendence_Price_Count[0]};
}

int ArmsTranscendenceDic::GetBonusLevel(int realGrade, int lv) const {
  auto row = dic.find({realGrade, lv});
  return row == dic.end() ? 0 : row->second->TransendenceBonus_Lv;
}

}  // namespace Excel
