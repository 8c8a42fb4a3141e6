// When and how the account is saved: always every part of it. What was just paid for is written at once, without the
// other steps of a save. Before anything is written, the guard makes sure that no other device has signed in since.
#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/LastDocument.h"
#include "game/account/NotifiCation.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/LiveBranches.h"
#include "game/account/cloud/LoginSession.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/account/cloud/Reports.h"
#include "game/account/notices/GroupCloud.h"
#include "game/account/notices/QX_ReachabilityNetwork.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEvent.h"
#include "game/core/start/AppMainTitle.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/quests/AttendEventManager.h"
#include "game/quests/EventAttendData.h"
#include "game/services/ads/AdCoinGauge_Info.h"
#include "game/services/playtime/AdvertAttendent.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/monthly/MonthlyManager.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/TurboMode.h"
#include "game/stage/coins/DropGoldUnit.h"
#include "game/stage/tutorial/QX_TutorialObject.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/ui/ToastMessage.h"

namespace {

constexpr double saveInterval = 60;    // seconds of the game clock
constexpr double guardRetry = 5;       // real seconds
constexpr double longestLastSave = 3;  // real seconds
constexpr float toastSeconds = 2;

Routine FinishAfter(double length, TaskSource<> source) {
  co_await realSeconds(length);
  source.finish();
}

Task<> RealTime(double length) {
  TaskSource<> source(Game::World().queue());
  Task<> task = source.task();
  FirebaseManager::Inst->start(FinishAfter(length, std::move(source)));
  return task;
}

/// The writes of the present session, in their order.
struct Writes {
  std::string key, session;
  std::int64_t last = 0;           // the number of the one that began last
  std::size_t storedTogether = 0;  // how many changes of other documents are known to be stored

  static Writes& Of(const std::string& loginKey) {
    static Writes present;
    // The time tells two sessions apart whose keys chance has made alike.
    if (present.key != loginKey) present = {loginKey, fmt::format("{} {:.3f}", loginKey, TimeControl::CurTime)};
    return present;
  }
};
FORGET([] { Writes::Of(""); });

/// Ends with the task, or when the time is over. What became of the task is its own business.
Routine FinishWith(Task<bool> task, double length, TaskSource<> source) {
  double end = Game::World().time().real + length;
  co_await until([&] { return task.done() || Game::World().time().real >= end; });
  source.finish();
}

}  // namespace

// --- when ------------------------------------------------------------------------------------------------------------

void Account::ResetLastUpdateTime() { LastUpdateTime = TimeControl::CurTime; }

void Account::TimeUpdate() {
  if (!isOnAutoUpdate) return;
  advert->AddAutoGoldTime(TimeControl::CurrentDeltaTime);
  loopStageNum->UpdatePlayTime();
  advert->UpdatePassedTime();
  shops->UpdateTime();
  characters->RunCoolTimes();
  turboMode->UpdateTime();
  reports->Step();
  // Below 0 when the game clock was put back meanwhile: nobody could say how long ago the last save was.
  double since = TimeControl::CurTime - LastUpdateTime;
  if (since >= 0 && since < saveInterval) return;
  ResetLastUpdateTime();
  UpdateDataAsyncCall().forget();
}

void Account::HandleGameEvent(GameEvent& ge) {
  switch (ge.Type()) {
    case GameEventType::FirebaseData_NotRedis_ForceUpdate:
      iFirebaseData_NotRedis_ForceUpdate = 1;
      [[fallthrough]];
    case GameEventType::Firebase_Data_ForceUpdate:
      UpdateDataAsyncCall().forget();
      break;
    case GameEventType::FirebaseData_ForceUpdate_DiceUseResult:
    case GameEventType::FirebaseData_ForceUpdate_ShowBoxOpenResult:
      SaveWhatWasPaid().forget();
      break;
    default:
      break;
  }
}

Task<bool> Account::UpdateDataForceAsync() {
  UpdateCall = true;
  return UpdateDataAsyncCall();
}

Task<bool> Account::WhenStored() {
  if (!isOnAutoUpdate) return Task<bool>::ready(false);
  UpdateCall = true;
  awaitedStores.emplace_back(Game::World().queue());
  return awaitedStores.back().task();
}

void Account::WithNextSave(std::function<void(cloud::Transaction&)> write) {
  withNextSave.push_back(std::move(write));
  UpdateCall = true;
}

Task<> Account::LastSave() {
  if (!isSetInst()) return Task<>::ready();
  DropGoldUnit::CreditAll();
  AdCoinGauge_Info::CreditAll();
  QX_TutorialObject::ResetIsStopSaveData();  // what the player has earned meanwhile is his
  TaskSource<> source(Game::World().queue());
  Task<> task = source.task();
  FirebaseManager::Inst->start(FinishWith(Inst->UpdateDataAsyncCall(), longestLastSave, std::move(source)));
  return task;
}

// --- the full save ---------------------------------------------------------------------------------------------------

Task<bool> Account::UpdateDataAsyncCall() {
  auto self = shared_from_this();
  iFirebaseData_NotRedis_ForceUpdate = iFirebaseData_NotRedis_ForceUpdate == 1 ? 2 : 0;
  if (QX_TutorialObject::isStopSaveData) co_return false;
  if (co_await IsUserMultiDeviceConnectCheck() || !IsCurrent()) co_return false;

  eventAttend->CheckComebackAttendent();
  eventAttend_7D->AttendanceCheckAll();
  co_await monthly->Check();
  if (!IsCurrent()) co_return false;
  bool written = co_await UpdateDataAsync(false, false);
  if (!IsCurrent()) co_return written;
  // What the guild has not been told goes with the next save.
  try {
    co_await Guild->DBUpdateDataGuildMissionParameter();
  } catch (const std::exception& error) {
    log::warning("the guild's missions have not been told what the player did: {}", error.what());
  }
  if (!IsCurrent()) co_return written;
  Notifi->RegisterAllNoti();
  ResetLastUpdateTime();
  co_return written;
}

/// Who finds nothing to write while a write runs needs what that one has taken along: its answer is theirs, too.
Task<bool> Account::UpdateDataAsync(bool firstCall, bool isNewId) {
  if (UpdateCall)
    writing = WriteChanges(firstCall, isNewId);
  else if (!writing || writing->done())
    return Task<bool>::ready(false);
  return *writing;
}

Task<bool> Account::WriteChanges(bool firstCall, bool isNewId) {
  auto self = shared_from_this();
  UpdateCall = false;
  auto awaited = std::exchange(awaitedStores, {});
  bool written = false;
  try {
    written = co_await WriteAll(isNewId);
  } catch (...) {
    // The next save writes all of it again.
    if (++failedSaves > 1 && !QX_ReachabilityNetwork::isEnableNetWorkControl)
      ToastMessage::ShowMessage(NoRoomText(), toastSeconds);
    UpdateCall = true;
    awaitedStores.insert(awaitedStores.begin(), awaited.begin(), awaited.end());
    throw;
  }
  failedSaves = 0;
  for (auto& one : awaited) one.finish(written);
  if (!written || firstCall) co_return written;

  FirebaseManager::Inst->TryBackup(self).forget();
  AppMainTitle::ErrorMsg = "Check Redis Update ...";
  // What becomes of the post is no matter of the save, which is over.
  if (iFirebaseData_NotRedis_ForceUpdate != 2) guarded("the player's row in the ranking", [this] { PostRanking(); });
  co_return true;
}

/// Answers false when the session has ended, here or because another device has signed in: then nothing is written, and
/// nobody may take it for stored. Whatever follows a write would else reach the player who has signed in since.
///
/// Several writes may be under way, and arrive in any order. Each stores the whole account, and so makes all changes of
/// other documents that belong to it, whether or not an earlier write has them, too. One that arrives behind a later
/// one has nothing to add.
Task<bool> Account::WriteAll(bool isNewId) {
  auto self = shared_from_this();
  auto& status = AppMainTitle::ErrorMsg;
  if (!IsCurrent()) co_return false;
  FirebaseManager& manager = *FirebaseManager::Inst;
  loopStageNum->UpdateLastCallNetworkTime();
  status = "Set Update Data ...";
  Writes& writes = Writes::Of(loginKey);
  std::size_t storedThen = writes.storedTogether + withNextSave.size();
  LastDocument::Inst = std::make_shared<const Map>(GetAllData());
  auto write = [login = LoginSession::Present(), session = writes.session, number = ++writes.last, isNewId,
                parts = LastDocument::Inst, profile = Map{{accountLV->BaseKey, accountLV->GetAllData()}},
                together = withNextSave](cloud::Transaction& documents) {
    if (auto successor = login.Successor(documents)) return Value(*successor);
    const std::string& origin = login.account;
    auto last = documents.get(login.LastSave());
    if (last && (*last)["session"] == session && (*last)["number"].integer() > number) return Value();
    documents.set(login.LastSave(), {{"session", session}, {"number", number}});
    // The player may have joined or left a guild since this save began.
    auto guild = GuildControl::LinkIn(documents.get(origin));
    isNewId ? documents.merge(origin, *parts) : documents.update(origin, *parts);
    documents.merge(origin, profile);
    if (!guild.empty()) documents.merge(origin, guild);
    for (auto& one : together) documents.besides(one);
    return Value();
  };
  Value successor;
  try {
    successor = co_await manager.Cloud().documents().transact(manager.Origin(), std::move(write));
  } catch (...) {
    UpdateCall = true;
    throw;
  }
  if (!IsCurrent()) co_return false;
  if (successor.isMap()) {
    manager.isMultiConnectDataChack(successor.map());  // says so, and ends the session
    co_return false;
  }
  NotePlayed(!accountLV->Nick.empty() || loopStageNum->MaxClearStage > 1);
  if (storedThen > writes.storedTogether) {
    withNextSave.erase(withNextSave.begin(), withNextSave.begin() + std::ptrdiff_t(storedThen - writes.storedTogether));
    writes.storedTogether = storedThen;
  }
  co_return true;
}

void Account::PostRanking() {
  Map row{{"account", FirebaseManager::Inst->UserUid()}};
  loopStageNum->SetRankingValyeAsync(row);
  accountLV->SetRankingValyeAsync(row);
  Guild->SetRankingValyeAsync(row);
  GameManager::Inst->serverConnect->ServerConnectData("SCR", toJson(row), {});
}

// --- the guard -------------------------------------------------------------------------------------------------------

/// Those who ask while it waits for an unreadable document share the answer.
Task<bool> Account::IsUserMultiDeviceConnectCheck() {
  if (!guard || guard->done()) guard = CheckOtherDevice();
  return *guard;
}

Task<bool> Account::CheckOtherDevice() {
  auto self = shared_from_this();
  while (IsCurrent() && FirebaseManager::IsConnected) {
    FirebaseManager& manager = *FirebaseManager::Inst;
    std::optional<Map> latest;
    std::string problem;
    try {
      latest = co_await manager.Cloud().documents().get(manager.LastConnectTimeDoc());
    } catch (const std::exception& error) {
      problem = error.what();
    }
    if (!IsCurrent()) break;
    if (problem.empty()) co_return !manager.isMultiConnectDataChack(latest.value_or(Map()));
    log::warning("Fail to check LastConnectime Document : {}", problem);
    co_await RealTime(guardRetry);
  }
  co_return true;
}

// --- after a purchase ------------------------------------------------------------------------------------------------

/// Every part, or a killed game would keep the price without the goods, or the goods without the price. UpdateCall
/// stays: the other steps of a save are still to come.
Task<> Account::SaveWhatWasPaid() {
  auto self = shared_from_this();
  if (QX_TutorialObject::isStopSaveData) co_return;
  if (co_await IsUserMultiDeviceConnectCheck() || !IsCurrent()) co_return;
  co_await WriteAll(false);
}

bool Account::IsUnifyRankActivation() {
  if (!LiveBranches::Contains(FirebaseManager::Branch())) return false;
  auto* wave = Excel::SheetList::Inst->dic_StageData->TryGetValue(loopStageNum->MaxClearStage);
  return wave && wave->STAGE_ID() > 999;
}
