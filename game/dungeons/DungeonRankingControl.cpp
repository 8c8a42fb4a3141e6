/*
 * Posts questions to the ranking server and keeps the answers in the fields that panels read. A
 * battle goes out as a report through the account's reports, and TakePlace asks for the player's
 * own record again, so that the total shown is the server's. The public questions start a task and
 * return at once; the caller learns of the end through its action. Without a signed-in player
 * nothing is posted.
 */
#include "game/dungeons/DungeonRankingControl.h"

#include <algorithm>
#include <utility>

#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/core/GameManager.h"
#include "game/core/time/GameWeek.h"
#include "game/core/time/TimeControl.h"
#include "game/dungeons/stone/ranking/StoneServer.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/stage/LoopStageNum.h"

using engine::Map;
using engine::Value;

namespace {

Task<Value> Post(std::string command, std::string body) {
  return GameManager::Inst->serverConnect->AskForJson(&RedisServerConnect::ServerDungeonRankingConnectData,
                                                      std::move(command), std::move(body));
}

}  // namespace

// SendRankingData adds its reports under this name and AskForMine waits for them by it, so the
// three must stay the same.
const Reports::Kind DungeonRankingControl::battles("Stone", &RedisServerConnect::ServerDungeonRankingConnectData,
                                                   "SetMyLog", TakePlace);

bool DungeonRankingControl::IsCounting() const { return Account::Inst->reports->IsWaiting(lastReport); }

// Last week's record stays in myRankingData after Monday 00:00, but `week` no longer matches, so
// the player counts as unranked until an answer arrives in the new week.
bool DungeonRankingControl::IsRanked() const {
  return myRankingData && week == GameWeek::StartOf(TimeControl::Secs()) && myRankingData->nbTotalDamage() > 0;
}

// --- the own record --------------------------------------------------------------------------------------------------

/// True when it has just arrived.
Task<bool> DungeonRankingControl::AskForMine(Player account) {
  // The reports go first, so that the server's answer can include the latest battles. Another
  // account may take over during either wait, so it is compared after each one, before anything is
  // written.
  co_await account->reports->AreTold("Stone");
  if (Account::Inst != account) co_return false;
  Value answer =
      co_await Post("RaidGetMy", engine::toJson(Map{{"account", FirebaseManager::Inst->UserUid()},
                                                    {"nick", account->accountLV->Nick},
                                                    {"iconNum", account->accountLV->PartyIcon},
                                                    {"currentLv", account->accountLV->CurrentLV},
                                                    {"TeamAttak", RaidInfoControl::TotalTeamDamage(*account)}}));
  if (Account::Inst != account) co_return false;
  bool arrived = answer.isMap();
  // Without an answer, an earlier record and its week stay as they are. An empty record is made
  // only when there is none, so that TakeIdentity has something to fill.
  if (arrived || !myRankingData) myRankingData = std::make_shared<DaesoongsoongDungeonData>();
  if (arrived) {
    NJson::FromValue(answer, *myRankingData);
    week = GameWeek::StartOf(TimeControl::Secs());
  }
  myRankingData->TakeIdentity(*account);  // who he is does not wait for the server
  co_return arrived;
}

void DungeonRankingControl::GetMyRankingData(Act callBack) {
  // It captures nothing, because the lambda is gone before the task ends. What the task needs is
  // passed as parameters, which the coroutine keeps; `self` also keeps this object alive.
  auto run = [](std::shared_ptr<DungeonRankingControl> self, Act done) -> Task<> {
    if (RankedPlayer::IsSignedIn()) co_await self->AskForMine(Account::Inst);
    if (done) done();
  };
  run(shared_from_this(), std::move(callBack)).forget();
}

// --- a battle --------------------------------------------------------------------------------------------------------

void DungeonRankingControl::SendRankingData(const BigIntegerExtend& lastBattleDmg) {
  if (!RankedPlayer::IsSignedIn()) return;
  Account& account = *Account::Inst;
  // A copy, so myRankingData keeps what the server told. With 500 known and a battle of 70, the
  // log carries 70 and 570, and the record 570.
  DaesoongsoongDungeonData record = myRankingData ? *myRankingData : DaesoongsoongDungeonData();
  record.TakeIdentity(account);
  record.TotalDamage = (record.nbTotalDamage() + lastBattleDmg).ToOriginString(true);
  DaesoongsoongDungeonBattleLogData log;
  log.BattleTime = TimeControl::Secs();
  log.CurrentDamage = lastBattleDmg.ToOriginString(true);
  log.TotalDamage = record.TotalDamage;
  log.UserFirebaseID = record.account, log.UserNickName = record.nick;
  log.UserMaxScenario = account.loopStageNum->MaxClearStage;
  log.UserMaxCharacterLv = RankedPlayer::BestLevel(account);
  lastReport = account.reports->Add(
      "Stone",
      {{"account", record.account}, {"battleLog", NJson::Encode(log)}, {"currentDungeonData", NJson::Encode(record)}},
      {{"time", log.BattleTime}, {"total", record.TotalDamage}});
}

/// The total of the week stands there.
void DungeonRankingControl::TakePlace(const std::string&, const Map&) {
  Account::Inst->dungeonRanking->GetMyRankingData();
}

// --- the others ------------------------------------------------------------------------------------------------------

void DungeonRankingControl::GetIn100RankingData(Act callBack) {
  if (RankedPlayer::IsSignedIn()) return AskForBest(Account::Inst, std::move(callBack)).forget();
  if (callBack) callBack();
}

Task<> DungeonRankingControl::AskForBest([[maybe_unused]] Player account, Act callBack) {
  auto self = shared_from_this();
  Value answer = co_await Post("RaidGetRanking", "");
  // Cleared only after the wait, so the earlier list can be read until then. There is no co_await
  // before the list is full again, so two overlapping questions cannot mix their rows.
  in100RankingData.clear();
  for (const Value& row : answer.list())
    if (row.isMap()) NJson::FromValue(row, in100RankingData.emplace_back());
  if (callBack) callBack();
}

void DungeonRankingControl::GetMyRankAndTotalCount(Act callBack) {
  if (RankedPlayer::IsSignedIn()) AskForPlace(Account::Inst, std::move(callBack)).forget();
}

Task<> DungeonRankingControl::AskForPlace([[maybe_unused]] Player account, Act callBack) {
  auto self = shared_from_this();
  Value answer = co_await Post("RaidGetMyRanking", engine::toJson(Map{{"account", FirebaseManager::Inst->UserUid()}}));
  auto place = RankedPlace::Of(answer);
  // The earlier numbers stay, and the action is not run, when the answer yields no place.
  if (!place) co_return;
  myRank = place->own, totalRank = place->total;
  if (callBack) callBack();
}
