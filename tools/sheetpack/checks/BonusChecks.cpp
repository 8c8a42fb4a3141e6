// Weapons, passives, relics and abilities that would bring nothing or break the account.
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/tables/AccountLv.h"
#include "game/tables/heroes/Abilities.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/Relics.h"
#include "game/tables/heroes/SkillCosts.h"
#include "game/tables/heroes/WeaponGrade.h"
#include "game/tables/heroes/WeaponGrowth.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/texts/LanguageDic.h"
#include "tools/sheetpack/Rewards.h"

using App::Enum::STAT_TARGET;
using App::Enum::STATS;
using Excel::SheetList;
using sheetpack::CheckPrice;
using sheetpack::Refuse;

namespace {

/// Screens have a name only for some stats on some targets; the others bring nothing there.
void CheckStat(const Refuse& refuse, const char* sheet, int id, const char* column, int target, int stat) {
  if (Excel::LanguageDic::GetStatsName(STAT_TARGET(target), STATS(stat), false).empty())
    refuse(sheet, id, column, fmt::format("{} has no effect on {}", NameOf(STATS(stat)), NameOf(STAT_TARGET(target))));
}

// IconOf is picked by the type of the row, so one template serves weapons, relics and characters.
// A row without a picture name passes.
template <class Row>
void CheckIcon(const Refuse& refuse, const char* sheet, int id, const char* column, const Row& row) {
  Excel::Icon icon = IconOf(row);
  if (!icon.name.empty() && !sheetpack::HasPicture(icon.atlas, icon.name))
    refuse(sheet, id, column, fmt::format("there is no picture {}/{}", icon.atlas, icon.name));
}

}  // namespace

// Holds the weapon sheets against each other: Arms is the list of what exists, and the other
// sheets may only name weapons from it. A problem does not end the check, so later lines cannot
// count on what an earlier one refused.
CHECK(weaponsAreWorthHaving) {
  auto& weapons = *sheets.dic_Arms;
  // `row` is the key under which the mistake is told, `weapon` the id that is looked up; in most
  // of these sheets they are different columns.
  auto exists = [&](const char* sheet, int row, const char* column, int weapon) {
    if (!weapons.ContainsKey(weapon)) refuse(sheet, row, column, fmt::format("there is no weapon {}", weapon));
  };
  for (auto& [id, row] : weapons) {
    auto refused = [&](const char* column, std::string problem) { refuse("Arms", id, column, problem); };
    if (!sheets.dic_ArmsPassive->TryGetValue(id)) refused("ID", "the weapon needs a passive: no account with it loads");
    if (!sheets.dic_Character->GetUnitType(row.Type)) refused("Type", "nobody wields such weapons");
    // Four fine grades make one grade: 1 to 4 give 1, 5 to 8 give 2.
    if (row.Grade != (row.RealGrade - 1) / 4 + 1)
      refused("Grade", fmt::format("does not fit the fine grade {}", row.RealGrade));
    bool isHoly = row.Grade == int(App::Enum::WEAPON_GRADE::Holy);
    // Refuses both wrong cases at once: a holy weapon whose grade has costs in ArmsLvUp, and
    // another weapon whose grade has none.
    if (sheets.dic_ArmsLvUp->ContainsKey(row.Grade) == isHoly)
      refused("Grade",
              isHoly ? "ArmsLvUp has costs for it, so copies would buy levels" : "ArmsLvUp has no costs for it");
    CheckIcon(refuse, "Arms", id, "Arm_Icon", row);
  }
  for (auto& [id, row] : *sheets.dic_ArmsPassive) {
    // The loop above asks whether a weapon has a passive; this asks the reverse, whether the
    // passive names a weapon.
    exists("ArmsPassive", id, "armIdx", row.armIdx);
    CheckStat(refuse, "ArmsPassive", id, "Type", row.Target, row.Type);
    if (row.BaseValue <= 0) refuse("ArmsPassive", id, "Base_Value", "is no number above 0");
  }
  for (auto& [id, row] : *sheets.dic_ArmsLvUp)
    if (row.Lv_Cap.size() != row.ADH_Par.size()) refuse("ArmsLvUp", id, "ADH_Par", "needs an entry for each of Lv_Cap");
  for (auto& [id, row] : *sheets.dic_ArmsLvUp_God) {
    exists("ArmsLvUp_God", id, "WeaponID", row.WeaponID);
    if (!sheets.dic_Stone->ContainsKey(row.NeedValue))
      refuse("ArmsLvUp_God", id, "NeedValue", "there is no such stone");
  }
  for (auto& [id, row] : *sheets.dic_ArmsSynthesis) {
    // The key of this sheet is itself a weapon, the one that is used up, so both ends of the
    // synthesis are looked up.
    exists("ArmsSynthesis", id, "ID", id);
    exists("ArmsSynthesis", id, "ResultID", row.ResultID);
    if (row.UseArmsCount < 1) refuse("ArmsSynthesis", id, "UseArmsCount", "must be 1 or more");
  }
  for (auto& [id, row] : *sheets.dic_ArmsListRatio) {
    exists("ArmsListRatio", id, "ArmsId", row.ArmsId);
    // Looked up once more because `exists` only reports. For an unknown weapon there is no grade
    // to compare.
    auto* weapon = weapons.TryGetValue(row.ArmsId);
    if (weapon && weapon->Grade != row.Rarity) refuse("ArmsListRatio", id, "Rarity", "is not the grade of this weapon");
    if (row.Ratio < 0) refuse("ArmsListRatio", id, "Ratio", "is below 0");
  }
  // Later rows overwrite earlier ones, so the map ends with the last row of each Rarity, in the
  // order of the sheet. Only that row may not have a Ratio of 1.
  std::map<int, const Excel::ArmsListRatio*> last;  // of each grade
  for (auto& row : sheets.dic_ArmsListRatio->Values()) last[row.Rarity] = &row;
  for (auto& [grade, row] : last)
    if (row->Ratio == 1) refuse("ArmsListRatio", row->Idx, "Ratio", "the last one of a grade is never drawn with 1");
  for (auto& [id, row] : *sheets.dic_ArmsGradeRatio)
    if (row.Ratio < 0) refuse("ArmsGradeRatio", id, "Ratio", "is below 0");
  for (int weapon : sheets.dic_ArmsCollectionExp->Keys()) exists("ArmsCollectionExp", weapon, "key", weapon);
  // In this sheet armIdx names a character, not a weapon as in ArmsPassive.
  for (auto& [id, row] : *sheets.dic_ArmsCollection) {
    if (!sheets.dic_Character->ContainsKey(row.armIdx))
      refuse("ArmsCollection", id, "armIdx", "there is no such character");
    CheckStat(refuse, "ArmsCollection", id, "Type", row.Target, row.Type);
  }
  for (auto& [id, row] : *sheets.dic_ArmsTranscendence)
    CheckPrice(refuse, "ArmsTranscendence", id,
               {"Arms_Transcendence_Price_type", row.Arms_Transcendence_Price_type[0]});
}

CHECK(passivesCanBeRaised) {
  for (auto& [id, row] : *sheets.dic_Passive) {
    auto refused = [&](const char* column, std::string problem) { refuse("Passive", id, column, problem); };
    if (!sheets.dic_Character->ContainsKey(row.charIdx)) refused("charIdx", "there is no such character");
    // discountsLeaveAPrice works with the same two entries and passes over rows that have fewer.
    if (row.Parameter.size() < 2) refused("Parameter", "needs the value at level 1 and the step");
    CheckStat(refuse, "Passive", id, "Type", row.Target, row.Type);
    CheckPrice(refuse, "Passive", id, {"UpgradePriceType", row.UpgradePriceType});
    // Reborn is asked for the grade that a hero rises to. He starts with grade 1, so an OpenGrade
    // of 1 is looked up as 2, the first that can be bought. 0 asks for no grade.
    if (row.OpenGrade > 0 && !sheets.dic_Reborn->ContainsKey(std::max(row.OpenGrade, 2)))
      refused("OpenGrade", "nobody reaches this grade");
    // The cost at level 3 is that of the rise to level 4, hence level + 1 in the message. Only the
    // first gap is told, or a wrong Price_Group would bring a line for each level.
    for (int level = 1; level < row.MaxLevel - row.StartGrade; level++)
      if (!sheets.dic_SkillLvUp->GetCost(row, level)) {
        refused("Price_Group", fmt::format("SkillLvUp has no price for level {}", level + 1));
        break;
      }
  }
  for (auto& [id, row] : *sheets.dic_PartyPassive) {
    auto refused = [&](const char* column, std::string problem) { refuse("PartyPassive", id, column, problem); };
    // The lengths differ when an index has found no row in PartyPassiveData.
    if (row.PassiveData.size() != row.PassiveDataIndex.size()) refused("PassiveDataIndex", "names a missing effect");
    // Only the last rise is looked up, the one from MaxLevel - 1.
    if (!row.GetCost(row.MaxLevel - 1)) refused("LevelUpGroup", "has no price for the highest level");
  }
  for (auto& [id, row] : *sheets.dic_PartyPassiveData) {
    // Entries beyond the number of segments do no harm; too few are refused.
    if (row.ParameterAdd.size() < row.ParameterValue.size())
      refuse("PartyPassiveData", id, "ParameterAdd", "needs an entry for each segment");
    CheckStat(refuse, "PartyPassiveData", id, "Type", row.Target, row.Type);
  }
}

CHECK(relicsHaveAnEffect) {
  for (auto& [id, row] : *sheets.dic_Relic) {
    // A relic that names no effect at all has two lists of the same length, 0, so that case is
    // asked for separately.
    if (row.relicDatas.empty() || row.relicDatas.size() != row.DataIdx.size())
      refuse("Relic", id, "DataIdx", "names a missing effect");
    CheckIcon(refuse, "Relic", id, "RelicIcon", row);
    CheckPrice(refuse, "Relic", id, {"OpenType", row.OpenType});
  }
  for (auto& [id, row] : *sheets.dic_RelicLvUp) CheckPrice(refuse, "RelicLvUp", id, {"Type", row.Type});
  for (auto& [id, row] : *sheets.dic_RelicData) {
    if (row.Upgrade_Value.size() < row.Upgrade_Count.size())
      refuse("RelicData", id, "Upgrade_Value", "needs an entry for each band");
    CheckStat(refuse, "RelicData", id, "Type", row.Target, row.Type);
  }
}

/// Without a price, a weapon would rise for ever, and beyond it each level would bring money.
CHECK(discountsLeaveAPrice) {
  using enum STATS;
  for (STATS discount : {AC_LEVELUP_GOLD_DECREASE, AC_GRADEUP_KARMA_DECREASE, AC_SKILLUP_KARMA_DECREASE,
                         AC_MemorialUP_DECREASE, AC_WEAPONSTONE_DECREASE}) {
    // Starts at 0 for each discount and runs on from the passives to the relics, because an
    // account can have both. With 0.6 from a passive and 0.3 and 0.2 from two relics, the second
    // relic is refused at 1.1.
    float sum = 0;  // of all at their highest level
    auto take = [&](const char* sheet, int id, const char* column, int type, float value) {
      // The type is compared first, so values of other stats never get into the sum. The row that
      // is told is the one that brings it to 1 or more, not always the largest.
      if (type == int(discount) && (sum += value) >= 1)
        refuse(sheet, id, column, fmt::format("{} would take the whole price away", NameOf(discount)));
    };
    // The first entry is the value at level 1, the second what each further level adds: 0.05 and
    // 0.01 with a MaxLevel of 10 make 0.05 + 0.01 * 9 = 0.14.
    for (auto& [id, row] : *sheets.dic_Passive)
      if (row.Parameter.size() > 1)
        take("Passive", id, "Parameter", row.Type, row.Parameter[0] + row.Parameter[1] * float(row.MaxLevel - 1));
    // Goes by relic and not by RelicData, since the highest level stands in the relic. An effect
    // that two relics share counts twice.
    for (auto& [id, relic] : *sheets.dic_Relic)
      for (auto* row : relic.relicDatas)
        take("RelicData", row->Idx, "Upgrade_Value", row->Type, MemorialItem::ValueAt(*row, relic.MaxLevel));
  }
}

CHECK(abilitiesCanBeDrawn) {
  auto& abilities = *sheets.dic_AbilityPassiveList;
  // A grade that can be drawn needs at least one ability that can be drawn too: those with a Ratio
  // of 0 do not count. A grade with a Ratio of 0 may stay empty.
  for (auto& [id, row] : *sheets.dic_AbilityGradeRatio)
    if (row.Ratio > 0 && std::ranges::none_of(abilities.Values(), [&row](auto& ability) {
          return ability.AbilityGrade == row.AbilityGrade && ability.Ratio > 0;
        }))
      refuse("AbilityGradeRatio", id, "AbilityGrade", "no ability has this grade");
  for (auto& [id, row] : abilities)
    CheckStat(refuse, "AbilityPassiveList", id, "AbilityType", row.AbilityTarget, row.AbilityType);
  for (auto& [id, row] : *sheets.dic_AbilitySlotUnlock) {
    CheckPrice(refuse, "AbilitySlotUnlock", id, {"Unlock_Price_type", row.Unlock_Price_type[0]});
    // The condition is a wave and must lie below the last one: with a Stage_Max of 500, 499 passes
    // and 500 is refused.
    if (row.Slotunlock_Condition >= int(sheets.dic_CONST->Stage_Max))
      refuse("AbilitySlotUnlock", id, "Slotunlock_Condition", "nobody gets beyond the last wave");
  }
  for (auto& [id, row] : *sheets.dic_AbilityGradePrice) {
    // Each kind of price is checked here, where a slot above has only its first one looked at.
    // Kinds and amounts belong together by position, so there may not be fewer amounts than kinds.
    for (int kind : row.AbilitayGradeprice_type)
      CheckPrice(refuse, "AbilityGradePrice", id, {"AbilitayGradeprice_type", kind});
    if (row.AbilitayGradeprice_Count.size() < row.AbilitayGradeprice_type.size())
      refuse("AbilityGradePrice", id, "AbilitayGradeprice_Count", "needs an amount for each kind");
  }
}

CHECK(picturesOfHeroesExist) {
  // An empty cell means that there is no picture, and passes. The columns below that give "" for
  // the atlas name a picture outside of one.
  auto exists = [&](const char* sheet, int id, const char* column, std::string_view atlas, std::string_view name) {
    if (!name.empty() && !sheetpack::HasPicture(atlas, name))
      refuse(sheet, id, column, fmt::format("there is no picture {}/{}", atlas, name));
  };
  for (auto& [id, row] : *sheets.dic_Character) {
    CheckIcon(refuse, "Character", id, "Sale_Img", row);
    exists("Character", id, "CharacterIcon", "Atlas/Portrait01/Portrait01", row.CharacterIcon);
    exists("Character", id, "CharacterIcon_m", "Atlas/Portrait01/Face01", row.CharacterIcon_m);
    exists("Character", id, "CharacterIcon_s", "Atlas/Portrait01/Face01", row.CharacterIcon_s);
    exists("Character", id, "CharacterBackgroundImage", "", row.CharacterBackgroundImage);
    // Here "0" says the same as an empty cell.
    if (row.Union_img != "0") exists("Character", id, "Union_img", "", row.Union_img);
    exists("Character", id, "IngameFaceTexture", "", row.IngameFaceTexture);
    exists("Character", id, "DungeonCharImagePath", "", row.DungeonCharImagePath);
  }
  for (auto& [id, row] : *sheets.dic_Active) exists("Active", id, "SkillIcon", "Atlas/skill", row.SkillIcon);
  for (auto& [id, row] : *sheets.dic_Passive) exists("Passive", id, "SkillIcon", "Atlas/skill", row.SkillIcon);
}
