#include "game/dungeons/DungeonRankingControl.h"

#include <algorithm>
#include <utility>

#include "engine/device/Preferences.h"
#include "engine/frame/World.h"
#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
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

/// What the player has dealt, and the server does not know. It stands on this device, so that neither a lost connection
/// nor the end of the game takes it away.
struct Unsent {
  BigIntegerExtend damage;
  // A report without an answer, which may have arrived all the same: the total that it brought, and its share of it.
  std::string total;
  BigIntegerExtend reported;
  std::int64_t week = StoneWeek::StartOf(TimeControl::Secs());  // in which it was dealt, and only there it counts
  JSON_MEMBERS(damage, total, reported, week)

  static std::string Key() {
    return fmt::format("{}.{}.Stone.Unsent", FirebaseManager::Inst->UserUid(), FirebaseManager::Branch());
  }
  static Unsent Of(const std::string& key) {
    Unsent now, kept = NJson::Decode<Unsent>(Game::World().part<engine::Preferences>().text(key)).value_or(now);
    return kept.week == now.week ? kept : now;
  }
  void Keep(const std::string& key) const {
    auto& device = Game::World().part<engine::Preferences>();
    damage > 0 ? device.set(key, NJson::Encode(*this)) : device.remove(key);
  }
};

std::string onItsWay;  // the key of what is being reported
FORGET([] { onItsWay.clear(); });

bool HasPlayer() {
  return Account::isSetInst() && FirebaseManager::Inst && FirebaseManager::Inst->user && GameManager::Inst;
}

}  // namespace

BigIntegerExtend DungeonRankingControl::Waiting() {
  return HasPlayer() ? Unsent::Of(Unsent::Key()).damage : BigIntegerExtend();
}

bool DungeonRankingControl::IsRanked() const {
  return myRankingData && week == StoneWeek::StartOf(TimeControl::Secs()) && myRankingData->nbTotalDamage() > 0;
}

// --- the own record --------------------------------------------------------------------------------------------------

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
  myRankingData->TakeIdentity(*account);  // who he is does not wait for the server
  co_return arrived;
}

/// Damage that still waits goes out with the question.
void DungeonRankingControl::GetMyRankingData(Act callBack) {
  auto run = [](std::shared_ptr<DungeonRankingControl> self, Act done) -> Task<> {
    if (HasPlayer()) {
      if (Waiting() > 0 && onItsWay != Unsent::Key())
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
  if (!HasPlayer()) return;
  const std::string key = Unsent::Key();
  Unsent unsent = Unsent::Of(key);
  unsent.damage += lastBattleDmg;
  unsent.Keep(key);
  if (onItsWay != key) Report(Account::Inst).forget();
}

/// One report at a time, each upon a record that was asked for after the one before.
Task<> DungeonRankingControl::Report(Player account) {
  auto self = shared_from_this();
  const std::string key = onItsWay = Unsent::Key();
  while (Waiting() > 0 && co_await AskForMine(account)) {
    auto mine = myRankingData;  // another question may bring a new one meanwhile
    Unsent unsent = Unsent::Of(key);
    if (mine->TotalDamage == std::exchange(unsent.total, "")) {
      unsent.damage -= unsent.reported;
      unsent.Keep(key);
      continue;
    }
    BigIntegerExtend battle = unsent.reported = unsent.damage;
    DaesoongsoongDungeonData record = *mine;
    record.TotalDamage = unsent.total = (mine->nbTotalDamage() + battle).ToOriginString(true);
    unsent.Keep(key);  // the game may end before the answer
    DaesoongsoongDungeonBattleLogData log;
    log.BattleTime = TimeControl::Secs();
    log.CurrentDamage = battle.ToOriginString(true);
    log.TotalDamage = record.TotalDamage;
    log.UserFirebaseID = mine->account, log.UserNickName = mine->nick;
    log.UserMaxScenario = account->loopStageNum->MaxClearStage;
    log.UserMaxCharacterLv = RankedPlayer::BestLevel(*account);
    Value answer = co_await Post("SetMyLog", engine::toJson(Map{{"account", mine->account},
                                                                {"battleLog", NJson::Encode(log)},
                                                                {"currentDungeonData", NJson::Encode(record)}}));
    if (onItsWay != key) co_return;  // somebody else plays now
    if (!answer.isMap()) break;
    unsent = Unsent::Of(key);  // with what was dealt meanwhile
    unsent.damage -= battle;
    unsent.total.clear();
    unsent.Keep(key);
    mine->TotalDamage = record.TotalDamage;
    if (answer["MyRk"].isNull()) continue;
    mine->rank = answer["MyRk"].integer();
    if (!answer["Total"].isNull()) mine->totalRankCount = answer["Total"].integer();
  }
  if (onItsWay == key) onItsWay.clear();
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
