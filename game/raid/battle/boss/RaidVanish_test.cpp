/*
 * Plays the skill in a whole raid battle: Team sets up the fight, Call sends the event that starts
 * the countdown, and Gone lists the hidden heroes. The tests follow the heroes there and back, let
 * those who stay fall, try a team that is too small, and end the battle before the countdown does.
 */
#include "game/raid/battle/boss/RaidVanish.h"

#include "game/raid/battle/TestRaid.h"

namespace {

/// The touch hero and six others, before somebody whom they do not hurt.
struct RaidVanishes : TestRaid {
  static constexpr double before = 2.6, away = 15;
  std::map<int, float> places;

  void Team(int others) {
    // The touch hero counts in the party, so it grows to one more than others: Team(6) stops at
    // seven.
    for (int id = 1003; int(plan.party.size()) <= others; id++) {
      plan.seats.push_back({801 + int(plan.party.size()), {false, -6.f}});
      plan.party.push_back(id);
      (*account)->characters->AddPC(id, nullptr, false);
    }
    Fight();
    Pass(1);
    Monster(0, BigIntegerExtend("1000000000000000"), 9);
    for (int id : plan.party) Hero(id).setNowHp(BigIntegerExtend("1000000000"));
    Pass(3);
  }
  void Call() { GameEventSubject::SendGameEvent(GameEventType::RAID_BOSSNPC_ACTIVESKILL_DEPORT); }
  std::vector<int> Gone() {
    std::vector<int> ids;
    for (int id : plan.party)
      if (Hero(id).State() == UNIT_STATE::RAID_DEPORT_HIDE) ids.push_back(id);
    return ids;
  }
};

TEST_F(RaidVanishes, ThreeHoldOutUntilTheOthersAreBack) {
  Team(6);
  Call();
  raid->SetTimeScale(2);  // the moment before runs in battle time, and stands in a pause; a second call counts not
  // 0.65 seconds at double speed are 1.3 of battle time, half of the 2.6. The same again after the
  // pause, with 0.1 to spare, completes it.
  Pass(before / 4);
  raid->StopTimeScale(raid->node());
  Pass(5);
  EXPECT_TRUE(Gone().empty());
  raid->ResetTimeScale(raid->node());
  Call();
  for (int id : plan.party) places[id] = Hero(id).MainTF().position().x;
  Pass(before / 4 + 0.1);
  std::vector<int> gone = Gone();
  ASSERT_EQ(gone.size(), 3u);
  EXPECT_EQ(std::ranges::count(gone, himself), 0);
  EXPECT_EQ(raid->Vanish().WhoStands().size(), 3u);
  for (int id : gone) places[id] = Hero(id).raidDeportBeforPosX;

  Pass(5);  // in frames' time, but not in a pause
  raid->StopTimeScale(raid->node());
  Pass(30);
  EXPECT_EQ(Gone(), gone);
  raid->ResetTimeScale(raid->node());
  // Now 14.5 of the 15 seconds are counted, and a little more from before the pause, so the last
  // wait has to end within 0.6.
  Pass(away - 5 - 0.5);
  EXPECT_EQ(Gone(), gone);
  EXPECT_EQ(Until(2, [&] { return Gone().empty(); }) < 0.6, true);
  for (int id : gone) EXPECT_NEAR(Hero(id).MainTF().position().x, places[id], 0.01f);
  EXPECT_FALSE(raid->Vanish().IsInForce());
  EXPECT_EQ(raid->State, STAGE_STATE::BATTLE);
}

TEST_F(RaidVanishes, WhenTheThreeFallAllAreLost) {
  Team(6);
  Call();
  Pass(before + 0.1);
  std::vector<int> stay = raid->Vanish().WhoStands();
  ASSERT_EQ(stay.size(), 3u);
  // WhoStands does not list the touch hero, so he is still alive when the next step finds nobody
  // standing.
  for (int id : stay) Hero(id).SetUnitDieStatus();
  Pass(0.1);
  EXPECT_EQ(raid->State, STAGE_STATE::DELAY_BATTLE_FAIL) << "the touch hero saves nobody";
}

TEST_F(RaidVanishes, NobodyIsTakenFromThree) {
  // Three others are no more than may stay, so the countdown ends without any effect.
  Team(3);
  Call();
  Pass(before + 0.1);
  EXPECT_TRUE(Gone().empty());
  EXPECT_FALSE(raid->Vanish().IsInForce());
}

TEST_F(RaidVanishes, NobodyVanishesFromABattleThatIsOver) {
  Team(6);
  Call();
  // One second is less than the 2.6 of the countdown, so the battle ends while it is still
  // running.
  Pass(1);
  raid->EndBattle(false);
  Pass(before);
  EXPECT_TRUE(Gone().empty());
}

}  // namespace
