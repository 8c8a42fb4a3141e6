#include "game/dungeons/DungeonRankingControl.h"

#include <algorithm>
#include <utility>

#include "engine/frame/Log.h"
#include "engine/frame/World.h"
#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/team/QX_TeamLevelUp_Upgrade.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/time/TimeControl.h"
#include "game/dungeons/stone/ranking/StoneServer.h"
#include "game/guild/GuildControl.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/heroes/Characters.h"

using engine::Map;
using engine::Value;
using Excel::CharacterDic;

namespace {

/// The answer comes on a thread of its own; the task brings it here. Null when there was none, or no JSON.
Task<Value> Post(std::string command, std::string body) {
  TaskSource<std::string> source(Game::World().queue());
  Task<std::string> answer = source.task();
  GameManager::Inst->serverConnect->ServerDungeonRankingConnectData(
      command, std::move(body), [source = std::move(source)](bool success, std::string text) {
        success ? source.finish(std::move(text)) : source.fail(std::runtime_error(std::move(text)));
      });
  try {
    co_return engine::fromJson(co_await std::move(answer));
  } catch (const std::exception& error) {
    engine::log::info("{} was not answered: {}", command, error.what());
    co_return Value();
  }
}

bool HasPlayer() {
  return Account::isSetInst() && FirebaseManager::Inst && FirebaseManager::Inst->user && GameManager::Inst;
}

int BestLevel(Account& account) {
  int best = 0;
  for (auto& [id, hero] : *account.characters)
    if (id != CharacterDic::TouchAttackIdx && id != CharacterDic::BarricadeIndex) best = std::max(best, hero->Level);
  return QX_TeamLevelUp_Upgrade::UnitLevel(best);
}

}  // namespace

bool DungeonRankingControl::IsRanked() const {
  return myRankingData && week == StoneWeek::StartOf(TimeControl::Secs()) && myRankingData->nbTotalDamage() > 0;
}

// --- the own record --------------------------------------------------------------------------------------------------

/// Who he is does not wait for the server.
void DungeonRankingControl::SetMyRankingData(Account& account) {
  auto& mine = *myRankingData;
  mine.account = FirebaseManager::Inst->UserUid();
  mine.nick = account.accountLV->Nick;
  mine.iconNum = account.accountLV->PartyIcon;
  mine.currentLv = account.accountLV->CurrentLV;
  Map guild;
  account.Guild->SetRankingValyeAsync(guild);
  int flag = int(guild["tribeFlag"].integer());
  mine.tribeUid = account.Guild->IsMembershipRegular() ? account.Guild->GuildUID() : "";
  mine.tribeName = guild["tribeName"].text();
  mine.flagIcon = flag / 10000, mine.flagColor = flag / 100 % 100, mine.flagBg = flag % 100;
  mine.TeamAttak = RaidInfoControl::TotalTeamDamage(account);
}

/// True when it has just arrived.
Task<bool> DungeonRankingControl::AskForMine(Player account) {
  Value answer =
      co_await Post("RaidGetMy", engine::toJson(Map{{"account", FirebaseManager::Inst->UserUid()},
                                                    {"nick", account->accountLV->Nick},
                                                    {"iconNum", account->accountLV->PartyIcon},
                                                    {"currentLv", account->accountLV->CurrentLV},
                                                    {"TeamAttak", RaidInfoControl::TotalTeamDamage(*account)}}));
  if (Account::Inst != account) co_return false;
  bool arrived = answer.isMap();
  if (arrived || !myRankingData) myRankingData = std::make_shared<DaesoongsoongDungeonData>();
  if (arrived) {
    NJson::FromValue(answer, *myRankingData);
    week = StoneWeek::StartOf(TimeControl::Secs());
  }
  SetMyRankingData(*account);
  co_return arrived;
}

/// Damage that still waits goes out with the question.
void DungeonRankingControl::GetMyRankingData(Act callBack) {
  auto run = [](std::shared_ptr<DungeonRankingControl> self, Act done) -> Task<> {
    if (HasPlayer()) {
      if (self->waiting > 0 && !self->isReporting)
        co_await self->Report(Account::Inst);
      else
        co_await self->AskForMine(Account::Inst);
    }
    if (done) done();
  };
  run(shared_from_this(), std::move(callBack)).forget();
}

// --- a battle --------------------------------------------------------------------------------------------------------

void DungeonRankingControl::SendRankingData(const BigIntegerExtend& lastBattleDmg) {
  waiting += lastBattleDmg;
  if (HasPlayer() && !isReporting) Report(Account::Inst).forget();
}

/// One report at a time, each upon a record that was asked for after the one before.
Task<> DungeonRankingControl::Report(Player account) {
  auto self = shared_from_this();
  isReporting = true;
  while (waiting > 0 && co_await AskForMine(account)) {
    auto mine = myRankingData;  // another question may bring a new one meanwhile
    if (mine->TotalDamage == std::exchange(unanswered.total, "")) {
      waiting -= unanswered.damage;
      continue;
    }
    Sent now{(mine->nbTotalDamage() + waiting).ToOriginString(true), waiting};
    mine->TotalDamage = now.total;
    DaesoongsoongDungeonBattleLogData log;
    log.BattleTime = TimeControl::Secs();
    log.CurrentDamage = waiting.ToOriginString(true);
    log.TotalDamage = now.total;
    log.UserFirebaseID = mine->account, log.UserNickName = mine->nick;
    log.UserMaxScenario = account->loopStageNum->MaxClearStage;
    log.UserMaxCharacterLv = BestLevel(*account);
    Value answer = co_await Post("SetMyLog", engine::toJson(Map{{"account", mine->account},
                                                                {"battleLog", NJson::Encode(log)},
                                                                {"currentDungeonData", NJson::Encode(*mine)}}));
    if (!answer.isMap()) {
      unanswered = std::move(now);
      break;
    }
    waiting -= now.damage;
    if (answer["MyRk"].isNull()) continue;
    mine->rank = answer["MyRk"].integer();
    if (!answer["Total"].isNull()) mine->totalRankCount = answer["Total"].integer();
  }
  isReporting = false;
}

// --- the others ------------------------------------------------------------------------------------------------------

void DungeonRankingControl::GetIn100RankingData(Act callBack) {
  if (HasPlayer()) return AskForBest(Account::Inst, std::move(callBack)).forget();
  if (callBack) callBack();
}

Task<> DungeonRankingControl::AskForBest([[maybe_unused]] Player account, Act callBack) {
  auto self = shared_from_this();
  Value answer = co_await Post("RaidGetRanking", "");
  in100RankingData.clear();
  for (const Value& row : answer.list())
    if (row.isMap()) NJson::FromValue(row, in100RankingData.emplace_back());
  if (callBack) callBack();
}

void DungeonRankingControl::GetMyRankAndTotalCount(Act callBack) {
  if (HasPlayer()) AskForPlace(Account::Inst, std::move(callBack)).forget();
}

Task<> DungeonRankingControl::AskForPlace([[maybe_unused]] Player account, Act callBack) {
  auto self = shared_from_this();
  Value answer = co_await Post("RaidGetMyRanking", engine::toJson(Map{{"account", FirebaseManager::Inst->UserUid()}}));
  if (answer["MyRk"].isNull() || answer["Total"].isNull()) co_return;
  myRank = answer["MyRk"].integer();
  totalRank = answer["Total"].integer();
  if (callBack) callBack();
}
