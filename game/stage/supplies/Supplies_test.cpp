/*
 * Checks the supply boxes on two levels. SupplyCounts calls the account's SupplyBoxData directly
 * and moves the clock with pass(), to check limits, the change of day and storing. Supplies stands
 * a player on a stage, puts boxes down and lets the game run, to check when a box is counted,
 * paid, brought back or lost.
 */
#include <gmock/gmock.h>

#include "game/characters/collections/weapons/BoxInvenList.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/TestPurse.h"
#include "game/stage/battle/TestRoad.h"
#include "game/stage/supplies/SupplyBoxData.h"
#include "game/stage/supplies/SupplyBoxObj.h"
#include "game/stage/supplies/SupplyBoxObjBoss.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"
#include "game/ui/screens/TouchPanel.h"

namespace {

struct SupplyCounts : testing::Test, TestPurse {
  SupplyBoxData& data() { return *live().fieldSupplyboxData; }
};

TEST_F(SupplyCounts, BeginAnewAtMidnightOfTheGamesCalendar) {
  tables->dic_CONST->SUPPLYBOX_LIMITCOUNT = 1;
  tables->dic_CONST->MonsterKillmarkRewardMaxCount = 5;
  // From a start at noon this leads to 23:59, and the two minutes below to 00:01.
  pass(12 * hour - minute);
  data().AddNewSupplyBox();
  data().AddNewBossSupplyBox();
  data().AddGotchaTicketSupplyBox();
  // Comes after the ticket, whose counting resets the kills, so that one kill is left for the new
  // day to clear.
  data().AddKillCount();
  EXPECT_FALSE(data().isEnableGetBox());
  pass(2 * minute);
  EXPECT_TRUE(data().isEnableGetBox());
  EXPECT_EQ(data().MaxBossTodayGetCount(), 0);
  EXPECT_TRUE(data().canGetMoreGotchaTicket());
  // The plain field does not look at the date. The call to canGetMoreGotchaTicket() just above
  // noticed the new day and cleared it.
  EXPECT_EQ(data().monsterKillCount, 0);
}

TEST_F(SupplyCounts, AreStoredWithTheBoxOnTheField) {
  data().SendLastIndex = 3;
  // The half second shows that the fraction survives storing.
  data().RemainTime = double(noon) + 60.5;
  data().AddNewBossSupplyBox();
  engine::Map stored = data().GetAllData();
  // One entry for each line of SupplyBoxData::Fields(); a new stored field changes this number.
  EXPECT_EQ(stored.size(), 10u);
  EXPECT_EQ(SupplyBoxData("fieldSupplyboxData", stored).GetAllData(), stored);
}

TEST_F(SupplyCounts, EnoughKillsBringAReward) {
  auto& constants = *tables->dic_CONST;
  constants.MonsterKillmarkRewardBase = 3, constants.MonsterKillmarkRewardMaxCount = 2;
  constants.MonsterKillmarkRewardType = float(REWARD_TYPE::DIAMOND), constants.MonsterKillmarkRewardCount = 10;
  // Kills 3 and 6 bring 10 diamonds each, which makes 20. From the seventh on the limit of 2 is
  // reached.
  for (int i = 0; i < 20; i++) SupplyBoxObjGotcha::CountKill({});
  EXPECT_EQ(assets(REWARD_TYPE::DIAMOND).Value(), 20);
  EXPECT_EQ(data().monsterKillCount, 0);  // none counts once the day is used up
}

struct Supplies : testing::Test, TestRoad {
  SupplyBoxData& data() { return *Account::Inst->fieldSupplyboxData; }
  void Tap() {
    TouchAtBox();
    ASSERT_TRUE(Within(1, [] { return UICtrl::Inst->IsActivePanel(UI_PANEL::QX_SupplyBoxGet); }));
  }
  static void TouchAtBox();
  // Sums over the whole stock, so a test need not know which box a boss drops.
  int Boxes() {
    int count = 0;
    for (auto& [id, box] : *Account::Inst->boxInven) count += box.nowValue;
    return count;
  }
};

// Raises the touch event itself, 0.4 above the box's own place. That point must stay within its
// OffSet and TouchSize, or SupplyBoxObj::Tap() ignores it.
void Supplies::TouchAtBox() { TouchPanel::MouseRelease(SupplyBoxObj::inst->node().worldPosition() + Vec3{0, 0.4f, 0}); }

// Counts the requests to save during its lifetime. The handler is bound to its address, so the
// destructor has to unregister it.
struct Saves {
  int count = 0;
  void Save(GameEvent&) { count++; }
  Saves() { GameEventSubject::RegisterHandler(asked, {this, &Saves::Save}); }
  ~Saves() { GameEventSubject::UnregisterHandler(asked, {this, &Saves::Save}); }
  static constexpr auto asked = GameEventType::FirebaseData_NotRedis_ForceUpdate;
};

/// Else a game that is killed behind the open panel would draw, or pay, the same box again.
TEST_F(Supplies, ABoxIsSpentAsSoonAsItsRewardsAreGiven) {
  StandAt(2);
  run("fieldbox 1");
  EXPECT_EQ(data().SendLastIndex, 1);
  // Made after the box was put down, so that only what the tap causes is counted.
  Saves saves;
  Tap();
  EXPECT_EQ(saves.count, 1);
  EXPECT_EQ(data().MaxTodayGetCount(), 1);
  EXPECT_EQ(data().SendLastIndex, -1);
  EXPECT_EQ(data().RemainTime, 0);
  // Going back takes the rewards: the box plays its opening clip and is released, without being
  // counted a second time.
  run("back");
  EXPECT_TRUE(Within(3, [] { return !SupplyBoxObj::inst; }));
  EXPECT_EQ(data().MaxTodayGetCount(), 1);
  EXPECT_FALSE(data().IsRemain);
}

/// The answer may come when the panel is gone; it is paid all the same, and the box counts once.
TEST_F(Supplies, AnAdvertBringsAsMuchAgainAlsoBehindAChangeOfScenes) {
  StandAt(2);
  run("give CHARACTER 1 1001");
  auto weapons = [&] { return Account::Inst->weaponInven->GetAllData(); };
  for (const char* answer : {"no", "yes", "late"}) {
    run(std::string("advert ") + answer);
    run("fieldbox 1");
    Tap();
    // Taken after the tap, so the first draw is already in it and a difference can only come from
    // the advert.
    auto before = weapons();
    run("click RightBtn");
    Pass(0.2);
    if (answer == std::string("late")) GameManager::Inst->LoadScene(SceneList::Scenario_Auto, false);
    Pass(answer == std::string("late") ? 31 : 1);
    // The stock may stay the same for "no" alone.
    EXPECT_EQ(weapons() == before, answer == std::string("no")) << answer;
    if (answer == std::string("no")) run("back");
  }
  // One for each of the three boxes; the second draws of the adverts are not counted.
  EXPECT_EQ(data().MaxTodayGetCount(), 3);
}

TEST_F(Supplies, ABoxComesBackBehindARestartForTheRestOfItsTime) {
  StandAt(2);
  run("fieldbox 1");
  double until = data().RemainTime;
  GameManager::Inst->LoadScene(SceneList::Scenario_Auto, false);
  EXPECT_TRUE(Within(10, [] { return bool(SupplyBoxObj::inst); }));
  // The stored end is kept as it was; a fresh box would get the full time of its row.
  EXPECT_EQ(data().RemainTime, until);
  GameManager::Inst->LoadScene(SceneList::GrayScreen, false);  // left behind for another mode it is gone
  EXPECT_EQ(data().SendLastIndex, -1);
}

TEST_F(Supplies, ABoxThatNobodyTakesGoesAwayUncounted) {
  StandAt(2);
  run("fieldbox 1");
  // Brings the end to one second from now. The box leaves once it is past that and its appearing
  // clip is over.
  data().RemainTime = TimeControl::CurTime + 1;
  EXPECT_TRUE(Within(5, [] { return !SupplyBoxObj::inst; }));
  EXPECT_EQ(data().MaxTodayGetCount(), 0);
}

TEST_F(Supplies, TheBoxOfABossOpensWithTheWinAndIsLostWithTheBattle) {
  for (bool won : {true, false}) {
    StandAt(5);
    int before = Boxes();
    SupplyBoxObjBoss::SupplyBoxAppear(battle(), {2, -2, -2});
    Pass(2);
    // While the battle goes on, nothing is credited yet.
    EXPECT_EQ(Boxes(), before);
    GameEventSubject::SendGameEvent(GameEventType::BATTLE_END, won);
    Pass(2);
    // `won` adds 1 after a victory and 0 after a defeat.
    EXPECT_EQ(Boxes(), before + won);
  }
}

}  // namespace
