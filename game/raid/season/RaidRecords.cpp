#include "game/raid/season/RaidRecords.h"

#include <stdexcept>

#include "engine/device/Preferences.h"
#include "engine/frame/World.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/Game.h"

namespace {

/// What came from elsewhere may hold anything.
BigIntegerExtend NumberOf(const std::string& text) {
  try {
    return text;
  } catch (const std::invalid_argument&) {
    return {};
  }
}

template <class T>
T ViewOf(const std::string& json) {
  return json.empty() ? T() : NJson::Decode<T>(json).value_or(T());
}

std::string Player() {
  const FirebaseManager* cloud = FirebaseManager::Inst.get();
  return cloud && cloud->user ? cloud->UserUid() : "";
}

engine::Preferences& Settings() { return Game::World().part<engine::Preferences>(); }
std::string TeamSetting() { return Player() + ".Raid.Setting"; }

void TakeFromRoster(std::vector<RaidPartyUnit>& team) {
  if (!Account::Inst) return;
  std::erase_if(team, [](RaidPartyUnit& member) {
    const Character* hero = Account::Inst->characters->TryGetValue(member.CharacterIdx);
    if (hero) member = RaidPartyUnit(*hero);
    return !hero;
  });
}

}  // namespace

RaidPartyUnit::RaidPartyUnit(const Character& hero)
    : CharacterIdx(hero.ID),
      CostumeIdx(hero.costume),
      activeSkillID(hero.activeSkillID),
      CharacterGrade(hero.Grade()) {}

// --- the record ------------------------------------------------------------------------------------------------------

const BigIntegerExtend& CurrentUserRaidData::nbTeamAttak() {
  if (!teamAttack) teamAttack = NumberOf(TeamAttak);
  return *teamAttack;
}

const BigIntegerExtend& CurrentUserRaidData::nbTotalDamage() {
  if (!totalDamage) totalDamage = NumberOf(TotalDamage);
  return *totalDamage;
}

std::map<int, std::int64_t>& CurrentUserRaidData::ClearList() {
  if (!clearList) clearList = ViewOf<std::map<int, std::int64_t>>(ClearListData);
  return *clearList;
}

std::vector<RaidPartyUnit>& CurrentUserRaidData::BattlePartyList() {
  if (partyList) return *partyList;
  partyList = ViewOf<std::vector<RaidPartyUnit>>(BattlePartyListData.empty() ? Settings().text(TeamSetting())
                                                                             : BattlePartyListData);
  if (account == Player()) TakeFromRoster(*partyList);
  return *partyList;
}

void CurrentUserRaidData::UpdateDataRefresh() {
  RefreshSetData();
  TakeFromRoster(BattlePartyList());
  ClearListData = NJson::Encode(ClearList());
  BattlePartyListData = NJson::Encode(BattlePartyList());
  Settings().set(TeamSetting(), BattlePartyListData);
}

// --- the log ---------------------------------------------------------------------------------------------------------

BigIntegerExtend RaidBattleLog::BossDamage() const { return NumberOf(BossBattleAttack); }

void RaidBattleLog::TakeMaxHp(const BigIntegerExtend& maxHp) {
  BigIntegerExtend rest = NumberOf(remainBossHp);
  if (rest <= 0 || rest >= 1 || (maxHp - BossDamage()) / maxHp == rest) return;
  BossBattleAttack = BattleAttakMonster()[BossKey] = (maxHp * (1 - rest)).ToOriginString(true);
  UpdateDataRefresh();
}

RaidContinueInfo& RaidBattleLog::BattleAttakMonster() {
  if (!monsters) monsters = ViewOf<RaidContinueInfo>(BattleAttackLog);
  return *monsters;
}

void RaidBattleLog::UpdateDataRefresh() { BattleAttackLog = NJson::Encode(BattleAttakMonster()); }
