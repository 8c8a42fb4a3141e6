/*
 * Turns the live value about a first kill into the news this game holds, decides whether the
 * player is told of it, and writes back what the killer's game knows. ServerNotifiCreate replaces
 * the held record, then compares its times with the player's sign-in and with the times announced
 * last, which are kept apart from the record and so survive its replacement. RewardSelectCall and
 * RewardSelectComplete change the held record first and then write it without waiting for the
 * outcome.
 */
#include "game/raid/season/firstkill/RaidInfoNotifi.h"

#include "engine/cloud/Live.h"
#include "engine/frame/Log.h"
#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/raid/season/firstkill/QX_RaidRoulettePanel.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

using enum GameEventType;

namespace {

FORGET([] {
  RaidInfoNotifi::RaidNotifi = nullptr;
  RaidInfoNotifi::RaidNotifiSet = false;
  RaidInfoNotifi::Unheard.clear();
  RaidInfoNotifi::LastViewKillBossTime = RaidInfoNotifi::LastViewKillBossUserLoginTime = 0;
});

/// Only what is named: the killer's game knows its part of the record, and the server the rest.
Task<bool> Write(engine::Map members) {
  const FirebaseManager& cloud = *FirebaseManager::Inst;
  try {
    co_await cloud.Cloud().live().merge(fmt::format("{}/{}/UserInfo", cloud.BRUNCH, RaidInfoNotifi::Record),
                                        std::move(members));
    co_return true;
  } catch (const std::exception& error) {
    // A failure ends here as false: callers that forget the task need no handler, and Complete can
    // tell that it must not go on.
    engine::log::error("the news of the first kill was not written: {}", error.what());
    co_return false;
  }
}

/// With the stops once more: the server pays the last one that it knows of, and an earlier message may be lost.
Task<> Complete(std::string killer, engine::Value stops) {
  // The prize is asked for only after the stops are stored, since the server pays by them. Killer
  // and stops are held by value, because the news may be replaced during the wait; GameManager is
  // tested after it for the same reason.
  if (!co_await Write({{"RewardSelectList", std::move(stops)}, {"isRewardSetComplete", true}}) || !GameManager::Inst)
    co_return;
  GameManager::Inst->serverConnect->ServerRaidConnectData("RaidFirstKillRewardSet",
                                                          toJson(engine::Map{{"account", killer}}), {});
}

}  // namespace

bool RaidInfoNotifi::IsMine() const {
  const FirebaseManager* cloud = FirebaseManager::Inst.get();
  return cloud && cloud->user && cloud->UserUid() == UserInfo.UID;
}

std::int64_t RaidInfoNotifi::WheelEnds() const {
  return KillBossTime + std::int64_t(Excel::SheetList::Inst->dic_CONST->FirstKillRoulleteTimeLimit);
}

void RaidInfoNotifi::ServerNotifiCreate(std::string_view RawJsonValue, bool isLogin) {
  // The old news is dropped first, so each early return below leaves none: for an empty value, one
  // that cannot be decoded, or one whose end has come. The second of the end already counts as
  // over.
  RaidNotifiSet = false;
  RaidNotifi = nullptr;
  const FirebaseManager* cloud = FirebaseManager::Inst.get();
  if (RawJsonValue.empty() || !cloud || !cloud->LastConnectTime) return;
  auto record = NJson::Decode<RaidInfoNotifi>(RawJsonValue);
  if (!record || TimeControl::Secs() >= record->EndLoginNotifiTime) return;
  RaidNotifiSet = true;
  RaidNotifi = std::make_shared<RaidInfoNotifi>(std::move(*record));
  const UserInfoData& killer = RaidNotifi->UserInfo;
  std::int64_t killed = RaidNotifi->KillBossTime, signedIn = *cloud->LastConnectTime;
  bool isMine = RaidNotifi->IsMine();

  if (isLogin && isMine) {
    if (!Account::isSetInst()) return;
    const AccountLevel& me = *Account::Inst->accountLV;
    // The new LoginTime reaches the other games as a change of the live value, and that is what
    // lets them announce his entrance.
    Write({{"LoginTime", signedIn}, {"nick", me.Nick}, {"UID", killer.UID}, {"iconNum", me.PartyIcon}}).forget();
    return;
  }
  if (isLogin) {
    // Both times are noted without an event, so the same record counts as known when it comes
    // again as a change.
    LastViewKillBossTime = killed;
    LastViewKillBossUserLoginTime = killer.LoginTime;
    return;
  }
  // What listens may change the record: the wheel does.
  if (!isMine && signedIn < killer.LoginTime && LastViewKillBossUserLoginTime < killer.LoginTime) {
    // For a player who signed in at 100, a LoginTime of 109 passes both tests. Once 109 is noted,
    // the same record fails at 109 < 109 and stays silent.
    LastViewKillBossUserLoginTime = killer.LoginTime;
    GameEventSubject::SendGameEvent(ASSETPANEL_NOTIFI_FIRSTKILL_ENTER);
  }
  // Strictly later than the sign-in: a kill in that same second is not announced. Other changes of
  // the record leave KillBossTime as it was and so do not repeat the news.
  if (signedIn < killed && LastViewKillBossTime < killed) {
    LastViewKillBossTime = killed;
    GameEventSubject::SendGameEvent(ASSETPANEL_NOTIFI_FIRSTKILL);
    if (isMine && GameManager::Mode == SceneList::Scenario_Loop) QX_RaidRoulettePanel::ViewRoulettePanel();
  }
}

void RaidInfoNotifi::CatchUp() {
  // The text is taken out before it is handled, so it is told once. It counts as a change and not
  // as a sign-in, and can therefore still be announced.
  if (!Unheard.empty()) ServerNotifiCreate(std::exchange(Unheard, std::string()), false);
}

void RaidInfoNotifi::RewardSelectCall(int Sheetidx) {
  // The list in memory grows even if the write fails. As the whole list is sent each time, the
  // next write makes up for a lost one.
  UserInfo.RewardSelectList.push_back(Sheetidx);
  Write({{"RewardSelectList", NJson::ToValue(UserInfo.RewardSelectList)}}).forget();
}

void RaidInfoNotifi::RewardSelectComplete() {
  UserInfo.isRewardSetComplete = true;
  Complete(UserInfo.UID, NJson::ToValue(UserInfo.RewardSelectList)).forget();
}
