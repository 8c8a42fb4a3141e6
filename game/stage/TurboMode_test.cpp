/*
 * Tests the turbo against a small sheet and a clock that pass() moves on. They follow a grant to
 * its end, the turbo without an end, the levels of a boost, and sheets that must stop the account.
 * loaded() builds a second TurboMode from the stored data, which checks saving and loading along
 * the way.
 */
#include "game/stage/TurboMode.h"

#include <gmock/gmock.h>

#include "engine/value/Json.h"
#include "game/account/cloud/TestCloudGame.h"
#include "game/shop/TestPurse.h"

using engine::fromJson;
using Status = TurboMode::Status;

/// Its speed can be raised five times.
struct TurboRow : TestPurse {
  TurboRow() {
    // Row 110 is the turbo with a wait of 10 seconds; it raises row 111, a factor of 1.5 that
    // grows by 0.1 per level.
    tables->dic_ShopBuff =
        TestTable<Excel::ShopBuffDic>({"BuffID=110 BuffType=11 TurboModeBuffID=[111] OnOffSwitchCooltime=10",
                                       "BuffID=111 BuffType=1 BuffParameter=1.5 BuffParameter_Add=0.1 "
                                       "BuffParameter_MaxLevel=5"});
  }
};

// The base TurboRow is built before the members, so the sheet is there when turbo looks for its
// row; speedRow in turn needs turbo.
struct Turbo : testing::Test, TurboRow {
  TurboMode turbo{"turboMode"};
  const Excel::ShopBuff& speedRow = *turbo.TurbobuffGroup.at(ShopBuff::TIME_SCALE);

  float speed() { return turbo.TryGetValue(ShopBuff::TIME_SCALE).value_or(1); }
  std::int64_t now() { return TimeControl::Secs(); }
  /// As the next start finds it.
  std::unique_ptr<TurboMode> loaded() { return std::make_unique<TurboMode>("turboMode", turbo.GetAllData()); }
};

TEST_F(Turbo, RunsFromEachGrantAndEndsByItself) {
  EXPECT_EQ(turbo.Current(), Status::NotBuy);
  EXPECT_EQ(speed(), 1);
  turbo.SetNewTurboModeData(minute);
  EXPECT_TRUE(changed());
  EXPECT_EQ(turbo.Current(), Status::TurboMode_OnCooltime);
  EXPECT_EQ(speed(), 1.5f);
  pass(10);
  EXPECT_EQ(turbo.Current(), Status::TurboMode_On);
  turbo.SetNewTurboModeData(minute);  // behind what is left
  EXPECT_EQ(turbo.TTL, noon + 2 * minute);

  // Static because the handler is a plain function pointer and cannot capture; cleared since it
  // outlives a single run of the test.
  static std::vector<bool> told;
  told.clear();
  GameEventSubject::RegisterHandler(
      GameEventType::ASSETPANEL_TURBOMODE_ONOFF, +[](GameEvent& ge) { told.push_back(ge.ReadBool()); });
  // 10 + 110 seconds after noon is exactly the end of the two minutes: 0 is left, which still
  // counts as on.
  pass(110), turbo.UpdateTime();
  EXPECT_TRUE(turbo.isTurbo);
  EXPECT_TRUE(loaded()->isTurbo);
  pass(1);
  // The loaded turbo is off already, while the running one waits for UpdateTime.
  EXPECT_FALSE(loaded()->isTurbo);
  // The second call must tell nothing: one false is expected in told.
  turbo.UpdateTime(), turbo.UpdateTime();
  EXPECT_EQ(speed(), 1);
  EXPECT_FALSE(turbo.ContainsKey(ShopBuff::TIME_SCALE));
  EXPECT_THAT(told, testing::ElementsAre(false));
}

TEST_F(Turbo, ForEverStaysAndCanBeSwitched) {
  turbo.SetNewTurboModeData(0);
  pass(1000 * day), turbo.UpdateTime();
  EXPECT_EQ(turbo.Current(), Status::TurboMode_OnUnLimited);
  turbo.ChangeTurboMode(false);
  // The wait of the grant is long past; this one comes from switching it off.
  EXPECT_EQ(turbo.Current(), Status::TurboMode_OffUnLimited_CoolItme);
  pass(10);
  EXPECT_EQ(loaded()->Current(), Status::TurboMode_OffUnLimited);
}

TEST_F(Turbo, ImprovementsCountFromTheFirstLevelToOneAboveTheirNumber) {
  // Asks as a tooltip does, because the turbo is never switched on in this test.
  auto shown = [&](bool next) { return *turbo.TryGetValue(ShopBuff::TIME_SCALE, true, next); };
  EXPECT_FLOAT_EQ(shown(false), 1.5f);
  EXPECT_FLOAT_EQ(shown(true), 1.6f);
  // Level 1 plus 3 improvements is 4, so the factor is 1.5 + 3 * 0.1 = 1.8.
  turbo.UpgradeBuffLevel(speedRow, 3);
  int level = 0;
  EXPECT_TRUE(turbo.TryGetValue(speedRow.BuffID, level));
  EXPECT_EQ(level, 4);
  EXPECT_FLOAT_EQ(shown(false), 1.8f);
  // Far more than an int holds; the level stops at 5 + 1 = 6, which gives 1.5 + 5 * 0.1 = 2.
  turbo.UpgradeBuffLevel(speedRow, BigIntegerExtend(1000000) * 1000000);
  EXPECT_FLOAT_EQ(*loaded()->TryGetValue(ShopBuff::TIME_SCALE, true), 2);
  EXPECT_EQ(engine::toJson(turbo.GetAllData()), R"({"_T":false,"_L":0,"TTL":0,"UnLimited":false,"BfLv":{"111":6}})");
}

/// Going on without it would save the account without what the player paid for.
TEST(TurboOfBrokenSheets, StopsTheAccountWithAMessage) {
  TestCloudGame game;
  // In turn: no row of the turbo's kind, a turbo whose only id has no row, and two boosts of the
  // same kind.
  for (auto [rows, message] :
       {std::pair(std::vector<std::string_view>{"BuffID=10 BuffType=1"}, "존재하지"),
        {{"BuffID=110 BuffType=11 TurboModeBuffID=[7]"}, "등록된 버프가"},
        {{"BuffID=110 BuffType=11 TurboModeBuffID=[10,11]", "BuffID=10 BuffType=1", "BuffID=11 BuffType=1"},
         "TIME_SCALE"}}) {
    game.sheets.tables->dic_ShopBuff = TestTable<Excel::ShopBuffDic>(rows);
    EXPECT_THROW(TurboMode("turboMode"), std::runtime_error);
    EXPECT_THAT(game.popup(), testing::HasSubstr(message));
  }
}
