/*
 * Tests how long a hero's skill rests and how long he stays dead, on a device clock that moves
 * only when a test calls pass(). The fixture ships one skill of 20 seconds, starts in
 * Scenario_Loop and collects the events of resting and reviving. A test fires the skill, lets time
 * pass and asks what is left. UpdateChracterTime brings the running rest into the stored data, so
 * it comes before loadAnew() or a look at kept().
 */
#include <gmock/gmock.h>

#include "game/characters/collections/TestBelongings.h"
#include "game/core/events/GameEventSubject.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityTables.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/TestTable.h"

namespace {

using App::Enum::STATS;
using testing::ElementsAre;

/// His skill takes 20 seconds.
struct Cooldowns : testing::Test, TestBelongings {
  // Static because the handlers below are plain function pointers and can't capture the fixture.
  // It therefore outlives a test and has to be cleared for the next one.
  static inline std::vector<std::string> told;

  Cooldowns() {
    shipped.tables->dic_Active = TestTable<Excel::ActiveDic>({"ID=100003 IsSkill=1 SkillNumber=1 Cooltime=20"});
    live().characters->AddPC(1001, nullptr, false);
    GameManager::Mode = SceneList::Scenario_Loop;
    told.clear();
    for (auto kind : {GameEventType::UNIT_STAT_COOLTIME_CHECK, GameEventType::UNIT_STAT_REVIVE})
      GameEventSubject::RegisterHandler(
          kind, +[](GameEvent& ge) {
            const char* what = ge == GameEventType::UNIT_STAT_REVIVE ? "revived" : "waits";
            told.push_back(fmt::format("{} {}", what, ge.ReadInt()));
          });
  }
  ~Cooldowns() override { GameManager::Mode = SceneList::Logo; }
  ::Character& one() { return hero(1001); }
  // The device counts nanoseconds: 5 seconds become 5,000,000,000.
  void pass(double seconds) { device.pass(std::int64_t(seconds * 1e9)), frames(); }
  void fire(float length = 20) { one().UpdateSkillCoolTime(GameManager::Mode, length); }
  /// What is left when somebody asks; 0 when the skill is ready.
  double left() {
    live().characters->RunCoolTimes();
    return one().CoolTimeLeft();
  }
  Value kept() { return one().GetAllData()["CoolTimeDate"]; }
  /// A boost for ever.
  void cut(const char* parameter) {
    shipped.tables->dic_ShopBuff =
        TestTable<Excel::ShopBuffDic>({fmt::format("BuffID=100 BuffType=10 BuffParameter={}", parameter),
                                       "BuffID=110 BuffType=11 TurboModeBuffID=[100]"});
    give(REWARD_TYPE::SHOP_BUFF, 100, 0);
  }
};

TEST_F(Cooldowns, ARestOutlivesTheGame) {
  fire();
  EXPECT_NEAR(left(), 20, 0.01);
  pass(5);
  one().UpdateChracterTime();
  loadAnew();
  pass(3600);
  // 20 - 5 = 15, although an hour has gone by since loading: a stored rest only begins to run down
  // when somebody first asks.
  EXPECT_NEAR(left(), 15, 1.1);
  pass(16);
  EXPECT_EQ(left(), 0);
  // A rest that has run out is stored as null, not as "0".
  EXPECT_EQ(kept(), Value());
  // One event for the one firing, although left() was asked three times.
  EXPECT_THAT(told, ElementsAre("waits 1001"));

  fire();  // asking or not changes nothing
  pass(5);
  one().UpdateChracterTime();
  EXPECT_NEAR(std::stod(kept().text()), 15, 0.1);
}

TEST_F(Cooldowns, ABoostShortensTheLength) {
  // Taken off 20 seconds, 0.2 is a share (20 * 0.8 = 16) and 5 is seconds (20 - 5 = 15). 40 is
  // more than there is, so the length stops at 0.
  for (auto [parameter, length] : {std::pair("0.2", 16.f), {"5", 15.f}, {"40", 0.f}}) {
    cut(parameter);
    fire();
    EXPECT_FLOAT_EQ(one().SkillUseCoolTime, length) << parameter;
    EXPECT_NEAR(left(), length, 0.01) << parameter;
  }
  cut("0.2");
  fire();
  left(), pass(5);
  one().UpdateChracterTime();
  loadAnew();
  // 16 - 5 = 11. Cutting the stored rest by the boost once more would give 8.8.
  EXPECT_NEAR(left(), 11, 1.1);
}

TEST_F(Cooldowns, StatsShortenTheEndOnceAndAreNotKept) {
  StatusDetail &account = live().AccountState, &own = live().charStatus[1001];
  account.Set(STATS::AC_SKILLCOOLTIME_DECREASE, 3);
  own.Set(STATS::AC_SKILLCOOLTIME_DECREASE, 2);
  fire();
  // The account's 3 and his own 2 add up: 20 - 5 = 15.
  EXPECT_NEAR(left(), 15, 0.01);
  own.Set(STATS::AC_SKILLCOOLTIME_DECREASE, 9);  // too late for this one
  pass(5);
  EXPECT_NEAR(left(), 10, 0.1);
  one().UpdateChracterTime();
  EXPECT_NEAR(std::stod(kept().text()), 15, 1.1);  // whoever reads it cuts the five anew

  // Half of the remaining 10 goes, then the pause moves the end 3 seconds further away: 5 + 3 = 8.
  EXPECT_TRUE(one().DecreaseSkillCooltime(0.5));
  EXPECT_NEAR(left(), 5, 0.1);
  one().AddCollTimeApplicationPause(3);
  EXPECT_NEAR(left(), 8, 0.1);
}

TEST_F(Cooldowns, TheArenaKnowsNeitherBoostNorAccount) {
  cut("0.2");
  live().AccountState.Set(STATS::AC_SKILLCOOLTIME_DECREASE, 3);
  GameManager::Mode = SceneList::PvP;
  fire();
  EXPECT_NEAR(left(), 20, 0.01);
  // A rest begun in the arena doesn't get into the stored data.
  EXPECT_EQ(kept(), Value());

  live().characters->ResetCoolTimeBase(SceneList::PvP, 10);  // nobody may begin with his skill
  EXPECT_NEAR(left(), 10, 0.01);
  live().characters->ResetCoolTimeBase(SceneList::PvP, 0);
  EXPECT_EQ(left(), 0);
  // Nothing is left to shorten, and the result says so.
  EXPECT_FALSE(one().DecreaseSkillCooltime(0.5));
}

TEST_F(Cooldowns, TheInfinityDungeonKeepsTheRestsOfItsTeam) {
  shipped.tables->dic_InfDungeonBuff = TestTable<Excel::InfDungeonBuffDic>(
      {"idx=1 BuffType=4 BuffParameter=[1,2]", "idx=2 BuffType=4 BuffParameter=[2,9]"});
  // The first number of BuffParameter is the skill's number, the second the seconds for each
  // level: 20 - 2 * 2 = 16. If the row for skill 2 counted too, 7 would be left.
  live().InfinityDG->ActiveBuffs[1] = 2;  // two seconds each
  live().InfinityDG->ActiveBuffs[2] = 1;  // the other skill
  GameManager::Mode = SceneList::Infinity;
  fire();
  EXPECT_NEAR(left(), 16, 0.01);
  one().UpdateChracterTime();
  EXPECT_EQ(left(), 16);  // he is not in the team: the rest stays what it was
  live().InfinityDG->TeamSetUnits = {1001};
  pass(6);
  one().UpdateChracterTime();
  EXPECT_NEAR(left(), 10, 1.1);
}

TEST_F(Cooldowns, WhoDiedWaitsForHisRevival) {
  shipped.tables->dic_CONST->Character_RevivalTime_LevelRatio = 0.1f;
  one().Level = 100;
  one().UpdateDieDate(GameManager::Mode);
  EXPECT_FLOAT_EQ(one().ReviveCoolTime(), 20);
  EXPECT_FALSE(one().isALiveUnit(GameManager::Mode));
  // Death belongs to the mode in which he died; in the arena he is alive at the same moment.
  EXPECT_TRUE(one().isALiveUnit(SceneList::PvP));
  EXPECT_FALSE(one().isALiveUnit(GameManager::Mode, TimeControl::CurTime));
  pass(12);
  EXPECT_FALSE(one().isALiveUnit(GameManager::Mode, TimeControl::CurTime));
  // 20 - 12 = 8.
  EXPECT_NEAR(one().dieCoolTimeSpan, 8, 0.1);
  pass(8);
  EXPECT_TRUE(one().isALiveUnit(GameManager::Mode, TimeControl::CurTime));
  EXPECT_TRUE(one().isALiveUnit(GameManager::Mode));
  EXPECT_THAT(told, ElementsAre("waits 1001", "revived 1001"));
}

TEST_F(Cooldowns, TheRunModeCountsItsOwn) {
  cut("0.25");
  one().SetS2Cooldown(8);
  // 8 * (1 - 0.25) = 6. The tick of 10 is longer than that and simply ends the rest.
  EXPECT_FLOAT_EQ(one()._S2CoolTime, 6);
  one().TickS2Cooldown(10);
  EXPECT_FALSE(one().IsS2Cooldown());
  one().BeHitTouchAtk(2);
  one().BeHitTouchAtk(-5);
  // 2 - 5 would be -3; the counter stops at 0.
  EXPECT_EQ(one().S2BeHitValue, 0);
}

}  // namespace
