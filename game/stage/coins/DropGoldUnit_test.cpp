#include "game/stage/coins/DropGoldUnit.h"

#include <gmock/gmock.h>

#include <set>

#include "game/battle/view/BattleInterface.h"
#include "game/core/GameManager.h"
#include "game/stage/battle/TestRoad.h"
#include "game/stage/coins/DropGoldSendIcon.h"

namespace {

struct Coins : testing::Test, TestRoad {
  void Drop(int gold) { battle().DropGoldControlCall("Effects/Common/eff_PopGold", {0, -2, 0}, gold, {}, false); }
};

/// One waits to fall, one lies, one flies: each is paid once, whatever takes the battle away.
TEST_F(Coins, AreCreditedOnceHoweverTheBattleEnds) {
  struct {
    const char* name;
    void (*end)(TestRoad& road);
  } ends[] = {
      {"a stop", [](TestRoad& road) { road.battle().SetBattleStatus(STAGE_STATE::END); }},
      {"a reset", [](TestRoad& road) { road.battle().ResetCurrentStageInitialized(); }},
      {"another mode", [](TestRoad&) { GameManager::Inst->LoadScene(SceneList::Scenario_Loop, false); }},
      {"the last save", [](TestRoad&) { Account::LastSave().forget(); }},
  };
  for (auto& end : ends) {
    SCOPED_TRACE(end.name);
    run("pause off");
    StandAt(1);
    run("pause on");
    DropGoldUnit::CreditAll();
    BigIntegerExtend before = Owned(REWARD_TYPE::GOLD);
    Drop(1000);
    driver->frames(2);
    DropGoldUnit::UpdateAllGoldObj();
    Drop(200);
    driver->frames(2);
    Drop(30);
    EXPECT_EQ(Owned(REWARD_TYPE::GOLD), before);
    end.end(*this);
    driver->frames(1);
    DropGoldUnit::UpdateAllGoldObj();
    Pass(1.2);  // nobody has fallen yet in a battle that is new
    EXPECT_EQ(Owned(REWARD_TYPE::GOLD), before + 1230);
  }
}

/// A change of modes hides the main screen while coins fly to it: they lay on the next screens for good.
TEST_F(Coins, ThatWereHiddenOnTheirWayAreGoneWhenTheScreenIsBack) {
  auto fly = [] {
    return Ref<DropGoldSendIcon>(DropGoldSendIcon::PlayForward("Effects/Common/eff_DropGoldAdd", {}, Vec3{1, 1, 0}));
  };
  auto coin = fly();
  driver->frames(2);
  ASSERT_TRUE(coin && coin->node().active());
  Node& screen = BattleInterface::Parent();
  screen.setActive(false);
  driver->frames(2);
  screen.setActive(true);
  driver->frames(2);
  EXPECT_FALSE(coin && coin->node().active());
}

/// What a road pays and when, and the sum of all that its monsters were worth.
struct Paid {
  std::vector<std::pair<int, std::string>> when;
  BigIntegerExtend gold, dropped, karma;
  int defeats = 0;
};
Paid walk(bool looks) {
  constexpr auto more = App::Enum::STATS::AC_LEVEL_GOLD_INCREASE;  // what the player's level adds
  TestRoad road;
  road.run(looks ? "looks on" : "looks off");
  Paid paid;
  std::set<const AppUnitNPC*> fallen;
  for (int frame = 0; frame < 60 * 240; frame++) {
    if (frame == 60 * 120) road.battle().EndBattle(false);
    road.driver->frames(1);
    std::set<const AppUnitNPC*> lie;
    for (GameUnit& unit : road.battle().ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT)) {
      auto* monster = dynamic_cast<AppUnitNPC*>(&unit);
      if (!monster || !monster->isDieUnit) continue;
      lie.insert(monster);
      if (!fallen.contains(monster))
        paid.dropped += monster->DropGold * (BigIntegerExtend(1) + Account::Inst->AccountState[more]);
    }
    fallen = std::move(lie);
    if (road.Owned(REWARD_TYPE::GOLD) == paid.gold) continue;
    paid.gold = road.Owned(REWARD_TYPE::GOLD);
    paid.when.emplace_back(frame, paid.gold.ToDisplay());
  }
  DropGoldUnit::CreditAll();
  paid.gold = road.Owned(REWARD_TYPE::GOLD);
  paid.karma = road.Owned(REWARD_TYPE::KARMA);
  paid.defeats = road.way().StageTry;
  return paid;
}

TEST(CoinsOfARoad, AreWhatItsMonstersWereWorthWhetherSomebodyLooksOrNot) {
  Paid seen = walk(true), unseen = walk(false);
  EXPECT_GT(seen.gold, 100);
  EXPECT_EQ(seen.gold, seen.dropped);
  EXPECT_GT(seen.karma, 0);
  EXPECT_EQ(seen.karma, seen.karma.ToOrigin());
  EXPECT_EQ(seen.when, unseen.when);
  EXPECT_EQ(seen.karma, unseen.karma);
}

}  // namespace
