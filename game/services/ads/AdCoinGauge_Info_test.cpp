/*
 * Taps the coin, disturbs the game while the small coins are in the air and checks that the gold
 * arrives in full and only once. Each case is one disturbance, and each ends with a further
 * restart, which would show a sum that was lost or paid twice.
 */
#include "game/services/ads/AdCoinGauge_Info.h"

#include <gtest/gtest.h>

#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/stage/battle/TestRoad.h"

namespace {

/// The view is used up, so all of the gold has to come, whatever happens while it is in the air.
TEST(AdCoin, PaysAllOfItsGoldOnce) {
  struct {
    const char* name;
    void (*happens)(TestRoad& road);
  } cases[] = {
      {"nothing", [](TestRoad&) {}},
      {"another mode", [](TestRoad&) { GameManager::Inst->LoadScene(SceneList::Scenario_Loop, false); }},
      {"a new start", [](TestRoad& road) { road.run("restart"), road.run("enter"); }},
      {"a last save and a new start",
       [](TestRoad& road) {
         // The coins land within the second that follows, so they are paid to an account whose
         // last save has already been asked for.
         Account::LastSave().forget();
         road.Pass(1);
         road.run("restart"), road.run("enter");
       }},
  };
  for (auto& one : cases) {
    SCOPED_TRACE(one.name);
    TestRoad road;
    road.run("pause on");
    road.run("advert yes");
    // One second back, because the coin shows only when the time is strictly past.
    Account::Inst->accountLV->SetLastCoinTime(TimeControl::Secs() - 1);
    GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_STAGE, road.way().CurrentStage);
    road.Pass(1);
    BigIntegerExtend before = road.Owned(REWARD_TYPE::GOLD), offered = road.way().GetThisStageDropGold() * 10.f;
    road.run("click QX_AssetPanel/confirmBtn");
    // The earliest coin needs 0.1 + 0.5 = 0.6 seconds and the latest 0.8, so none has landed yet.
    road.Pass(0.3);
    EXPECT_EQ(road.Owned(REWARD_TYPE::GOLD), before);
    one.happens(road);
    road.Pass(0.5);  // until there is a battle
    road.run("pause on");
    road.Pass(2);
    EXPECT_EQ(road.Owned(REWARD_TYPE::GOLD), before + offered);
    road.run("restart"), road.run("enter");
    road.run("pause on");
    road.Pass(2);
    EXPECT_EQ(road.Owned(REWARD_TYPE::GOLD), before + offered) << "after the next start";
    EXPECT_EQ(Account::Inst->accountLV->todayAdCoinCount, 1);
  }
}

}  // namespace
