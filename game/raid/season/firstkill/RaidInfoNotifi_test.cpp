/*
 * Checks which changes of the record are announced to a player and which stay silent. A listener
 * turns the two events into words, while one record after another goes into ServerNotifiCreate.
 * The steps depend on their order, because the times announced last are kept between the calls.
 */
#include "game/raid/season/firstkill/RaidInfoNotifi.h"

#include <gmock/gmock.h>

#include "game/account/cloud/FirebaseManager.h"
#include "game/core/events/GameEventHandler.h"
#include "game/core/time/TimeControl.h"
#include "game/stage/battle/TestRoad.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using enum GameEventType;

/// What the ticker is told.
struct Ears : GameEventHandler {
  std::vector<std::string> heard;
  std::vector<GameEventType> EventList() override {
    return {ASSETPANEL_NOTIFI_FIRSTKILL, ASSETPANEL_NOTIFI_FIRSTKILL_ENTER};
  }
  void HandleGameEvent(GameEvent& ge) override {
    heard.push_back(ge == ASSETPANEL_NOTIFI_FIRSTKILL ? "he did it" : "he is here");
  }
};

TEST(FirstKillNews, IsToldOnceToWhoWasThere) {
  TestRoad road;
  Ears& ears = road.world.make("ears").add<Ears>();
  ears.UpdateAllInfo();
  std::int64_t here = *FirebaseManager::Inst->LastConnectTime;
  auto news = [&](std::int64_t killed, std::int64_t login, std::int64_t ends = 0) {
    RaidInfoNotifi record;
    record.UserInfo.UID = "winner", record.UserInfo.LoginTime = login;
    record.KillBossTime = killed, record.EndLoginNotifiTime = ends ? ends : TimeControl::Secs() + 1000;
    return NJson::Encode(record);
  };
  auto hear = [&](const std::string& json, bool isLogin = false) {
    // Cleared before each call, so the result holds only what this record caused.
    ears.heard.clear();
    RaidInfoNotifi::ServerNotifiCreate(json, isLogin);
    return ears.heard;
  };
  // here < here is false, so the kill is not told; a login of 0 keeps the entrance silent too.
  EXPECT_THAT(hear(news(here, 0)), IsEmpty()) << "in the second in which the player came";
  EXPECT_THAT(hear(news(here + 5, 0)), ElementsAre("he did it"));
  EXPECT_THAT(hear(news(here + 5, 0)), IsEmpty()) << "only the rest of the record has changed";
  // The kill at here + 5 is already noted; only the login has moved, from 0 to here + 9.
  EXPECT_THAT(hear(news(here + 5, here + 9)), ElementsAre("he is here"));
  EXPECT_THAT(hear(news(here + 5, here + 9)), IsEmpty());
  // Silent, yet it notes here + 20, which is why the next line hears nothing either.
  EXPECT_THAT(hear(news(here + 20, here + 9), true), IsEmpty()) << "read while signing in";
  EXPECT_THAT(hear(news(here + 20, here + 9)), IsEmpty()) << "and so it is known";
  EXPECT_TRUE(RaidInfoNotifi::RaidNotifiSet);
  // An empty value, broken JSON, and a record that ends in this very second: each must also remove
  // the news held before.
  for (auto& none : {std::string(), std::string("{"), news(here + 30, 0, TimeControl::Secs())}) {
    EXPECT_THAT(hear(none), IsEmpty()) << none;
    EXPECT_FALSE(RaidInfoNotifi::RaidNotifiSet);
  }
}

}  // namespace
