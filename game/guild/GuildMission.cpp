/*
 * Counts what the player does towards the missions of his guild. A reported action is turned into
 * a mission type, and its count is added to each mission of that type in UpdateParameter, where it
 * waits to be told to the guild. The missions are found through an index by type that is built
 * from the table's rows.
 */
#include "game/guild/GuildMission.h"

#include "game/account/Account.h"
#include "game/core/Game.h"
#include "game/guild/GuildControl.h"
#include "game/quests/AchievementManager.h"
#include "game/tables/sheets/SheetList.h"

TABLE(GuildMission)

namespace Excel {

FORGET(GuildMissionDic::ClearUpdateParameter);

// A state without a case gives None and is not counted. A BossKill counts only with isType 2; with
// another value it is dropped, not counted as a MonsterKill.
GuildMissionDic::Type GuildMissionDic::TypeOf(int state, int isType) {
  constexpr int boss = 2;  // other monsters report the death of a "boss", too
  switch (AchievementManager::State(state)) {
    case AchievementManager::State::MonsterKill:
      return MonsterKill;
    case AchievementManager::State::BossKill:
      return isType == boss ? BossKill : None;
    case AchievementManager::State::WaveClear:
      return WaveClear;
    case AchievementManager::State::StageClear:
      return StageClear;
    case AchievementManager::State::GetWeapon:
      return GetWeapon;
    case AchievementManager::State::UseCharacterSkill:
      return UseCharacterSkill;
    case AchievementManager::State::UseTouchSkill:
      return UseTouchSkill;
    case AchievementManager::State::Battle_PvP:
      return Battle_PvP;
    case AchievementManager::State::Battle_Dungeon:
      return Battle_Dungeon;
    case AchievementManager::State::Upgrade_Weapon:
      return Upgrade_Weapon;
    case AchievementManager::State::AccountLevelUp:
      return AccountLevelUp;
    case AchievementManager::State::Battle_GuildRaid:
      return Battle_GuildRaid;
    case AchievementManager::State::GuildSupport:
      return GuildSupport;
    default:
      return None;
  }
}

void GuildMissionDic::UpdateGuildMissionData(int state, int addCount, int isType, bool /*updateNetwork*/) {
  // Applicants are left out as well, and so is whatever is reported before an account and the
  // tables exist.
  if (!Account::Inst || !Account::Inst->Guild->IsMembershipRegular() || !SheetList::Inst) return;
  Type type = TypeOf(state, isType);
  if (type == None) return;
  auto& missions = SheetList::Inst->dic_GuildMission->byType;
  // One action advances all missions of its type by the same count; a mission without an entry
  // starts from 0.
  if (auto found = missions.find(type); found != missions.end())
    for (int mission : found->second) UpdateParameter[mission] += addCount;
}

int GuildMissionDic::GetCompleteValue(int index) const {
  const GuildMission* mission = TryGetValue(index);
  return mission ? mission->MissionParameter : -1;
}

// Several missions may share a type, hence a list for each. Rows are appended without clearing, so
// this must run once per table, or each action would count double.
void GuildMissionDic::GenerateTableParse() {
  for (const GuildMission& mission : Values()) {
    byType[mission.MissionType].push_back(mission.Idx);
  }
}

}  // namespace Excel
