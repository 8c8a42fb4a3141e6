// Heroes who could not fight, and actions that would do nothing.
#include <set>

#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/SkillCosts.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/stages/Monsters.h"
#include "tools/sheetpack/Checks.h"

using Excel::ActiveDataGroup;
using Excel::SheetList;

namespace {

/// The actions of a unit that exist; the others are refused.
template <class Unit>
std::vector<const Excel::Active*> ActionsOf(const SheetList& sheets, const sheetpack::Refuse& refuse, const char* sheet,
                                            const Unit& unit) {
  std::vector<const Excel::Active*> actions;
  // A 0 marks an empty slot and is passed over in silence; any other number without a row is
  // refused. The pointers lead to rows of the sheets and are good only as long as those live.
  for (int id : unit.skill) {
    if (const Excel::Active* action = sheets.dic_Active->TryGetValue(id))
      actions.push_back(action);
    else if (id)
      refuse(sheet, unit.ID, "skill", fmt::format("there is no action {}", id));
  }
  // These are SeqNo numbers, not action IDs. With no action found the test is skipped, or each
  // number would be refused for the same cause.
  for (int number : unit.SkillSeq)
    if (!actions.empty() && std::ranges::find(actions, number, &Excel::Active::SeqNo) == actions.end())
      refuse(sheet, unit.ID, "SkillSeq", fmt::format("none of its actions has the number {}", number));
  return actions;
}

// Drops group numbers without a row and says nothing, since actionsHaveAnEffect already refuses
// those that are not 0. Callers can use each pointer without a test for null.
std::vector<const ActiveDataGroup*> GroupsOf(const SheetList& sheets, const Excel::Active& action) {
  std::vector<const ActiveDataGroup*> groups;
  for (int id : action.ActiveDataGroup)
    if (auto* group = sheets.dic_ActiveDataGroup->TryGetValue(id)) groups.push_back(group);
  return groups;
}

}  // namespace

// Runs over the characters twice, first for what each row needs by itself, then for what must be
// unique among them, and at last looks at the two units that every player starts with.
CHECK(heroesCanFight) {
  for (auto& [id, row] : *sheets.dic_Character) {
    auto refused = [&](const char* column, std::string problem) { refuse("Character", id, column, problem); };
    if (!sheets.dic_Ani->ContainsKey(row.Ani)) refused("Ani", fmt::format("there is no row {}", row.Ani));
    if (row.HP <= 0) refused("HP", "the unit would be dead at once");
    if (row.CharType != 3) {  // the barricade only stands there
      if (row.ATK <= 0) refused("ATK", "the hero's blows would do nothing");
      if (row.ATTSPEED <= 0) refused("ATTSPEED", "0 keeps the hero from striking");
      if (row.MOVSPD <= 0) refused("MOVSPD", "the hero would never reach his place on the field");
    }
    // Exactly 1 passes here and in the two rows below: a value may stand still through the levels,
    // but not shrink.
    if (row.HP_inc < 1) refused("HP_inc", "is a factor for each level: below 1 the hero fades away");
    if (row.ATT_inc < 1) refused("ATT_inc", "is a factor for each level: below 1 the hero fades away");
    if (row.DEF_inc < 1) refused("DEF_inc", "is a factor for each level: below 1 the hero fades away");
    if (row.Max_MOVSPD <= 0) refused("Max_MOVSPD", "0 nails the unit to the ground");
    if (row.Max_ATTSPEED <= 0) refused("Max_ATTSPEED", "0 keeps the unit from striking");
    if (row.Max_ATTSPEED_S2 <= 0) refused("Max_ATTSPEED_S2", "0 keeps the unit from striking in the run mode");
    if (row.HIT <= 0) refused("HIT", "0 hits once in a hundred blows");
    // 0 or less means no weapon of his own, which is allowed. Otherwise the weapon must exist, and
    // its Type must equal the hero's UnitType.
    if (row.DefaultArmsID > 0) {
      auto* weapon = sheets.dic_Arms->TryGetValue(row.DefaultArmsID);
      if (!weapon || weapon->Type != row.UnitType) refused("DefaultArmsID", "is no weapon of this hero");
    }
    if (row.Price_Cash == 0) refused("Price_Cash", "would be a gift: below 0 nobody can buy the hero");
    // This call also refuses wrong action numbers on its way, so a row whose only action is
    // missing gets two refusals: one for the number, one for having nothing left.
    auto actions = ActionsOf(sheets, refuse, "Character", row);
    if (actions.empty() && row.CharType != 3) refused("skill", "without an action the hero only stands there");
    // Refused under the action's own ID, as the mistake lies in the Active sheet. Two heroes who
    // share such a skill bring the same refusal twice.
    for (auto* action : actions)
      if (row.CharType == 1 && action->IsSkill && action->Cooltime < 1)
        refuse("Active", action->ID, "Cooltime", "below 1 the skill never rests");
    // Unlike SkillSeq, this list holds IDs of actions, so it is looked up in the sheet and not
    // among the SeqNo of the hero.
    for (int action : row.MeleeSkillSeq)
      if (action && !sheets.dic_Active->ContainsKey(action))
        refused("MeleeSkillSeq", fmt::format("there is no action {}", action));
  }
  // The first row with a UnitType keeps it, and each later one with the same number is refused.
  // The weapon test above compares just this number, so a shared one would let two characters pass
  // with the same weapon.
  std::set<int> kinds;
  for (auto& [id, row] : *sheets.dic_Character) {
    if (!kinds.insert(row.UnitType).second)
      refuse("Character", id, "UnitType", "weapons of this type belong to another character already");
    if (row.CharType < 1 || row.CharType > 3) refuse("Character", id, "CharType", "must be 1, 2 or 3");
  }
  // The constants are floats and are cut to an int for the lookup. A missing character and one of
  // the wrong CharType get the same refusal.
  auto begins = [&](const char* constant, float id, int type, const char* who) {
    auto* character = sheets.dic_Character->TryGetValue(int(id));
    if (!character || character->CharType != type)
      refuse("CONST", constant, "value", fmt::format("{} is not {}, with whom every player begins", id, who));
  };
  begins("Init_Character_ID", sheets.dic_CONST->Init_Character_ID, 2, "the touch hero");
  begins("Init_Character_ID_2", sheets.dic_CONST->Init_Character_ID_2, 3, "the barricade");
}

CHECK(actionsHaveAnEffect) {
  for (auto& [id, row] : *sheets.dic_Active) {
    auto refused = [&](const char* column, std::string problem) { refuse("Active", id, column, problem); };
    if (Excel::ActiveDic::IsActiveinPassive(id))  // works by its levels, and has no clip and no group
      for (int level = 1; level <= row.MaxLevel; level++)
        if (!sheets.dic_ActiveinPassive->GetPassive3Sheet(row.SkillNumber, level))
          refused("SkillNumber", fmt::format("ActiveinPassive has no row of it for level {}", level));
    for (int group : row.ActiveDataGroup)
      if (group && !sheets.dic_ActiveDataGroup->ContainsKey(group))
        refused("ActiveDataGroup", fmt::format("there is no row {}", group));
    if (row.GetSeqNo() < 1) refused("SeqNo", "counts the clips of a unit from 1");
    if (row.SkillBasePercent <= 0) refused("SkillBasePercent", "is a factor: 0 takes all effect");
    // The loop asks for the price of the step from one level to the next. With MaxLevel 5 and
    // StartGrade 1 it asks for 1, 2 and 3, and a gap at 2 is reported as level 3.
    if (row.IsSkill && row.MaxLevel > 1 && row.Price_Type != 2)
      for (int level = 1; level < row.MaxLevel - row.StartGrade; level++)
        if (!sheets.dic_SkillLvUp->GetCost(row, level)) {
          refused("Price_Group", fmt::format("SkillLvUp has no price for level {}", level + 1));
          // One missing price is enough to name the row; the levels after it would mostly repeat
          // the same complaint.
          break;
        }
  }
  for (auto& [id, row] : *sheets.dic_ActiveDataGroup)
    if (!sheets.dic_Projectile->ContainsKey(row.KeyEvent))
      refuse("ActiveDataGroup", id, "KeyEvent", fmt::format("there is no projectile {}", row.KeyEvent));
}

/// Now and then a star of hero 1002 bursts wider. Only the ring reads by how much.
CHECK(widerBurstsAreWider) {
  constexpr int Wider = 1002, Ring = 4;
  for (auto& [id, row] : *sheets.dic_ActiveinPassive) {
    if (row.SkillNumber != Wider) continue;
    // The action is the third value, so a shorter list counts as naming none.
    auto* action = row.Value.size() > 2 ? sheets.dic_Active->TryGetValue(int(row.Value[2])) : nullptr;
    if (!action) {
      refuse("ActiveinPassive", id, "Value", "names no action that bursts");
      continue;
    }
    // Groups and shots that do not exist are passed over, as actionsHaveAnEffect refuses them
    // already.
    for (auto* group : GroupsOf(sheets, *action))
      if (auto* shot = sheets.dic_Projectile->TryGetValue(group->KeyEvent); shot && shot->RangeType != Ring)
        refuse("Projectile", shot->Idx, "RangeType",
               fmt::format("only {} bursts wider with the passive of hero {}", Ring, Wider));
  }
}

/// Party heroes never walk, and monsters stop before the barricade as far away as they can strike. A monster that no
/// hero reaches would keep its wave from ending.
CHECK(heroesReachPastTheBarricade) {
  // The farthest strike among the monsters of the road. It is complete only after the first loop,
  // so the heroes must be measured in a second one.
  float longest = 0;
  const std::set<int> road = sheetpack::RoadMonsters(sheets);
  // ActionsOf is called before the road is asked about, so wrong action numbers are refused for
  // all monsters, while only those of the road count for the distance.
  for (auto& row : sheets.dic_Monster->Values())
    for (auto* action : ActionsOf(sheets, refuse, "Monster", row))
      if (road.contains(row.ID))
        for (auto* group : GroupsOf(sheets, *action)) longest = std::max(longest, group->Distance);
  for (auto& row : sheets.dic_Character->Values()) {
    if (row.CharType != 1) continue;
    for (int id : row.skill) {
      // A missing action was refused by heroesCanFight, so it is left out here without a word.
      auto* action = sheets.dic_Active->TryGetValue(id);
      if (!action) continue;
      // If the farthest monster strikes from 5, an ordinary blow must reach 11 and a skill 13.
      // Exactly that much is enough.
      float needed = longest + (action->IsSkill ? 8 : 6);
      for (auto* group : GroupsOf(sheets, *action)) {
        if (group->Distance < needed)
          refuse("ActiveDataGroup", group->ID, "Distance",
                 fmt::format("hero {} needs {} to reach the monster that strikes from {}", row.ID, needed, longest));
        if (group->Detect < 30)
          refuse("ActiveDataGroup", group->ID, "Detect",
                 fmt::format("hero {} sees all of the road only from 30 on", row.ID));
      }
    }
  }
}
