// Waves that could not be won, and rows of the road that point into nothing.
#include "game/infinity/InfinityTables.h"
#include "game/tables/Looks.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/stages/AttackTypes.h"
#include "game/tables/stages/Battlefields.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/stages/StageBuffs.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/stages/StageIncome.h"
#include "game/tables/stages/StageRewards.h"
#include "tools/sheetpack/Checks.h"

using Excel::SheetList;
using sheetpack::HasFile;

namespace {

// Groups of the sheet Spwan.
constexpr int FixedPoint = 3;  // a PosType: only somebody of a mode stands there
// Numbers of the column Group. LastGroup also admits the groups 11 and 12, which runsGoOn needs
// for the run mode.
constexpr int PartyPoints = 1, TouchHeroPoints = 2, BarricadePoints = 3, MonsterPoints = 4,
              PointsAroundTheTouchHero = 6, BossPoints = 7, LastGroup = 12;
constexpr float FarthestPoint = 50;  // some four views: a slow monster arrives from there within half a minute

/// The wave with which the third hero joins: the first two in the party cannot hit what flies.
int FirstWaveWithWings(const SheetList& sheets) {
  // Counts the steps that give a character. If the first two stand at the stages 5 and 30, the
  // count reaches 3 at 30 and the result is 31.
  int heroes = 1;  // the first one comes with the tutorial
  for (int i = 0; i < int(sheets.dic_StageReward3->Count()); i++) {
    auto& step = sheets.dic_StageReward3->At(i);
    if (REWARD_TYPE(step.EventType) == REWARD_TYPE::CHARACTER && ++heroes == 3) return step.Stage + 1;
  }
  // If a third hero never comes, no wave is late enough, and every wave with a flying monster is
  // refused.
  return std::numeric_limits<int>::max();
}

}  // namespace

// Collects the monsters that can appear on the road, for the stricter rules on reach in
// monstersAreWorthFighting. It first gathers the road's own points and the designs used by the
// infinity dungeon, then takes the designs that start at such a point and are not used there.
std::set<int> sheetpack::RoadMonsters(const SheetList& sheets) {
  std::set<int> points, monsters, elsewhere;
  for (auto& row : sheets.dic_Spwan->Values())
    if (row.Group == MonsterPoints && row.PosType != FixedPoint) points.insert(row.Pos);
  for (auto& tile : sheets.dic_InfDungeonTile->Values()) elsewhere.insert(tile.Tile_Battle);
  // The first point decides for the whole design. If it fits, all monsters of the design are
  // taken, whatever points the others have.
  for (auto& row : sheets.dic_LevelDesign->Values())
    if (!row.POS.empty() && points.contains(row.POS[0]) && !elsewhere.contains(row.LevelID))
      monsters.insert(row.ID.begin(), row.ID.end());
  return monsters;
}

/// Who has no point stands in the middle of the field, and the barricade's place also says how far heroes go.
CHECK(everybodyHasAPlace) {
  std::set<std::pair<int, int>> points;
  std::set<int> groups;
  for (auto& [id, row] : *sheets.dic_Spwan) {
    if (row.Group < PartyPoints || row.Group > LastGroup) refuse("Spwan", id, "Group", "there is no such group");
    // A Pos must be unique within its group only: 4 1 and 7 1 may stand side by side, a second 4 1
    // may not.
    if (!points.emplace(row.Group, row.Pos).second)
      refuse("Spwan", id, "Pos", fmt::format("the group {} has this point already", row.Group));
    groups.insert(row.Group);
    // The sign does not matter, and exactly 50 still passes. Bosses are let off for posX only, so
    // the limit for posY below holds for them, too.
    if (std::abs(row.posX) > FarthestPoint && row.Group != BossPoints)  // to a boss the party goes
      refuse("Spwan", id, "posX", "who begins there never arrives");
    if (std::abs(row.posY) > FarthestPoint) refuse("Spwan", id, "posY", "who begins there never arrives");
  }
  if (!groups.contains(BarricadePoints))
    refuse("Spwan", "", "Group", fmt::format("the barricade needs a point of the group {}", BarricadePoints));
  if (!groups.contains(TouchHeroPoints))
    refuse("Spwan", "", "Group", fmt::format("the touch hero needs a point of the group {}", TouchHeroPoints));
  // The points of the party are needed one by one, up to the number of slots in CONST. For the
  // barricade and the touch hero any point of their group is enough.
  for (int slot = 1; slot <= sheets.dic_CONST->nChar_Slot_Travel; slot++)
    if (!points.contains({PartyPoints, slot}))
      refuse("Spwan", "", "Pos", fmt::format("hero {} of the party needs a point {} {}", slot, PartyPoints, slot));
}

CHECK(monstersAreWorthFighting) {
  const std::set<int> road = sheetpack::RoadMonsters(sheets);
  for (auto& [id, row] : *sheets.dic_Monster) {
    auto refused = [&](const char* column, std::string problem) { refuse("Monster", id, column, problem); };
    if (!sheets.dic_Ani->ContainsKey(row.Ani)) refused("Ani", fmt::format("there is no row {}", row.Ani));
    if (row.HP <= 0) refused("HP", "the monster would be dead at once");
    // Exactly 1 is allowed: the value then stays the same at every level.
    if (row.HP_inc < 1) refused("HP_inc", "is a factor for each level: below 1 the monster fades away");
    if (row.ATT_inc < 1) refused("ATT_inc", "is a factor for each level: below 1 the monster fades away");
    if (row.DEF_inc < 1) refused("DEF_inc", "is a factor for each level: below 1 the monster fades away");
    if (row.HIT <= 0) refused("HIT", "0 hits once in a hundred blows");
    if (row.ATTSPEED <= 0) refused("ATTSPEED", "0 keeps the monster from striking");
    // Holds only for a boss whose list of skills is a single 0. Such a thing may go without
    // attack, speed and action, but its life, growth, HIT and ATTSPEED are checked as for any
    // monster.
    bool isThing = row.IsBoss() && row.skill == std::vector{0};  // a gate: it only stands there
    if (row.ATK <= 0 && !isThing) refused("ATK", "the monster's blows would do nothing");
    if (row.MOVSPD <= 0 && !isThing)
      refused("MOVSPD", "the monster would never reach the barricade, and its wave never end");
    if (row.Type2 < 1 || row.Type2 > 99) refused("Type2", "must lie from 1 to 99");
    if (!sheets.dic_AttackTypeUI->ContainsKey(row.Type2))
      refused("Type2", fmt::format("AttackTypeUI has no icon for {}", row.Type2));
    if (row.Type1 % 100) refused("Type1", "must be a multiple of 100");
    // 0 stands for no effect and is not looked up.
    for (int effect : row.DamagedEffect)
      if (effect && !sheets.dic_Effects->ContainsKey(effect))
        refused("DamagedEffect", fmt::format("there is no effect {}", effect));
    // One known action is enough. Unknown ones beside it are not refused.
    if (!isThing && std::ranges::none_of(row.skill, [&](int action) { return sheets.dic_Active->ContainsKey(action); }))
      refused("skill", "without an action the monster only stands there");
    for (int action : row.skill) {
      // Monsters that never walk the road get a null here, so the loop below runs over an empty
      // list and their reach is not checked.
      auto* known = road.contains(id) ? sheets.dic_Active->TryGetValue(action) : nullptr;
      for (int group : known ? known->ActiveDataGroup : std::vector<int>()) {
        auto* part = sheets.dic_ActiveDataGroup->TryGetValue(group);
        // A Distance of 9.9 passes and 10 does not, while a Detect of 30 is just enough. The
        // refusal names the group, not the monster, since several monsters may share it.
        if (part && part->Distance >= 10)
          refuse("ActiveDataGroup", group, "Distance", "monsters from 10 on strike from where no hero reaches");
        if (part && part->Detect < 30)
          refuse("ActiveDataGroup", group, "Detect", "a monster sees all of the road only from 30 on");
      }
    }
  }
}

CHECK(wavesHaveMonsters) {
  // Only the Pos is kept, without its group, because a design does not say in which of the three
  // groups its points are looked up.
  std::set<int> points;
  for (auto& row : sheets.dic_Spwan->Values())
    if (row.Group == MonsterPoints || row.Group == PointsAroundTheTouchHero || row.Group == BossPoints)
      points.insert(row.Pos);
  // Both are filled by the loop over the designs and read by the loop over the waves, so the
  // designs must come first.
  std::set<int> flying, empty;
  for (auto& [id, row] : *sheets.dic_LevelDesign) {
    auto refused = [&](const char* column, std::string problem) { refuse("LevelDesign", id, column, problem); };
    if (row.POS.size() != row.ID.size()) refused("POS", "needs a point for each monster");
    bool any = false;
    for (int monster : row.ID) {
      auto* known = sheets.dic_Monster->TryGetValue(monster);
      any |= known != nullptr;
      // A 0 is an empty seat and no mistake, but it does not count as a monster either: a design
      // of zeros alone ends up in empty.
      if (monster && !known) refused("ID", fmt::format("there is no monster {}", monster));
      if (known && known->IsAirGround()) flying.insert(id);
    }
    if (!any) empty.insert(id);
    for (int point : row.POS)
      if (!points.contains(point)) refused("POS", fmt::format("Spwan has no point {} for monsters", point));
  }

  // Stage_Max must be the last wave of its stage. If the wave has no row at all, this test is
  // skipped and the loop below reports it.
  int waves = int(sheets.dic_CONST->Stage_Max), wings = FirstWaveWithWings(sheets);
  if (auto* end = sheets.dic_StageData->TryGetValue(waves);
      end && end->WAVE_ID() != Road::main.WavesOf(end->STAGE_ID()))
    refuse("CONST", "Stage_Max", "value",
           fmt::format("wave {} is not the last one of stage {}: its boss would never come", waves, end->STAGE_ID()));
  auto level = [&](int wave) { return sheets.dic_StageData_Level->ContainsKey(wave); };
  for (int wave = 1; wave <= waves; wave++) {
    auto* row = sheets.dic_StageData->TryGetValue(wave);
    if (!row) {
      refuse("CONST", "Stage_Max", "value", fmt::format("StageData has no wave {}", wave));
      // Stops at the first gap, or a Stage_Max far too high would bring a refusal for each wave
      // behind it.
      break;
    }
    // The first wave of the stage, counted back from the place in it: wave 24 at place 4 gives 21.
    // Without a level of its own a wave takes that of a breakpoint, the first wave for places 1 to
    // 6 and the seventh from 7 on. So wave 28 at place 8 looks at 27.
    int place = row->WAVE_ID(), first = wave + 1 - place;
    if (!level(wave) && !level(place < 7 ? first : first + 6))
      refuse("StageData", wave, "Stage", "StageData_Level has no level for the wave");
    auto* designs = sheets.dic_StageData_LevelID->TryGetValue(wave);
    if (!designs) {
      // Up to stage 100 the monsters must be listed. Later waves may go without a list and are
      // then skipped, since there are no designs to look at.
      if (row->STAGE_ID() <= 100) refuse("StageData", wave, "Stage", "StageData_LevelID has no monsters for the wave");
      continue;
    }
    for (int design : designs->LevelID) {
      auto refused = [&](std::string problem) { refuse("StageData_LevelID", wave, "LevelID", problem); };
      if (!sheets.dic_LevelDesign->ContainsKey(design)) refused(fmt::format("there is no level design {}", design));
      if (empty.contains(design)) refused(fmt::format("the level design {} has no monster", design));
      // The wave that equals wings is allowed already, since the third hero is there by then.
      if (flying.contains(design) && wave < wings)
        refused(fmt::format("nobody can hit what flies in {} before wave {}", design, wings));
    }
  }
}

CHECK(theRoadHoldsTogether) {
  auto ascends = [&](const char* sheet, const CustomDic<int, float>& breakpoints) {
    // Starts at 0, so the first wave must be 1 or more. It follows even a refused wave: of 10, 30,
    // 20, 25 only the 20 is refused.
    int last = 0;
    for (int wave : breakpoints.Keys()) {
      if (wave <= last) refuse(sheet, wave, "key", "the waves must ascend");
      last = wave;
    }
  };
  ascends("StageData_Gold", *sheets.dic_StageData_Gold);
  ascends("StageData_Soul", *sheets.dic_StageData_Soul);
  ascends("StageData_Gold_S2", *sheets.dic_StageData_Gold_S2);
  ascends("StageData_Soul_S2", *sheets.dic_StageData_Soul_S2);

  // An empty sheet is let through, and the count is asked before begin() is read for the id in the
  // message.
  if (!sheets.dic_StageBG->GetStageBGID(1) && sheets.dic_StageBG->Count())
    refuse("StageBG", sheets.dic_StageBG->begin()->first, "UseStage", "one map must take part in the stages");
  for (auto& [id, row] : *sheets.dic_StageBG)
    if (!HasFile(row.MapPrefab + ".xml"))
      refuse("StageBG", id, "MapPrefab", fmt::format("there is no template {}", row.MapPrefab));

  for (int place = 0; place < int(sheets.dic_StageReward3->Count()); place++) {
    auto& step = sheets.dic_StageReward3->At(place);
    // The steps must be numbered 1, 2, 3 without a gap in the order in which At returns them. A
    // step put in between therefore means new numbers for all that follow.
    if (step.ID != place + 1) refuse("StageReward3", step.ID, "ID", fmt::format("is step {} by its Stage", place + 1));
  }
  for (auto& [id, row] : *sheets.dic_StageTimerBuff) {
    if (!sheets.TryGetBuffGroup(row.BuffEncounterGroup))
      refuse("StageTimerBuff", id, "BuffEncounterGroup", "BuffEncounterGroup has no such group");
    if (!sheetpack::HasPicture(row.BuffEncounterIconPath, row.BuffEncounterIcon))
      refuse("StageTimerBuff", id, "BuffEncounterIcon", "there is no such picture");
  }
  for (auto& [id, row] : *sheets.dic_BuffEncounterPreset) {
    if (!sheets.dic_Character->ContainsKey(row.CharID))
      refuse("BuffEncounterPreset", id, "CharID", fmt::format("there is no character {}", row.CharID));
    if (!HasFile(row.BuffEncounterImgPath + ".svg"))
      refuse("BuffEncounterPreset", id, "BuffEncounterImgPath", "there is no such picture");
  }
  for (auto& [id, row] : *sheets.dic_StageBossBuffData) {
    // Both columns are looked up among the projectiles, and 0 in either means none.
    if (row.StageBossBuffID && !sheets.dic_Projectile->ContainsKey(row.StageBossBuffID))
      refuse("StageBossBuffData", id, "StageBossBuffID", "there is no such projectile");
    if (row.StageBossProjectileID && !sheets.dic_Projectile->ContainsKey(row.StageBossProjectileID))
      refuse("StageBossBuffData", id, "StageBossProjectileID", "there is no such projectile");
  }
}

/// A locked mode names the stage that opens it.
CHECK(theRoadLeadsToEveryMode) {
  constexpr int lastMode = 9920;
  // One wave stands for all modes: ContainsKey asks for the row 9920 itself, so a longer road does
  // not help if this row is absent.
  if (!sheets.dic_StageData->ContainsKey(lastMode))
    refuse("StageData", lastMode, "", "the last mode opens behind this wave");
}
