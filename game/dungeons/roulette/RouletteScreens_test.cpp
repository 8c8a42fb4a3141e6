/*
 * Plays the roulette windows, the victory screen and the field of a level by clicks and passing
 * frames, then compares the account with what is shown. Tests of the windows go through open() and
 * settle(), because the level buttons cannot be clicked while the windows turn. What was drawn is
 * read from dungeon(), what was paid from tickets() and stones().
 */
#include <gmock/gmock.h>

#include "game/characters/TestScreens.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/roulette/MainBattle_RouletteDungeon.h"
#include "game/dungeons/roulette/QX_DungeonPanel.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/TicketBaseMap.h"
#include "game/tables/sheets/SheetList.h"

namespace {

constexpr UI_PANEL window = UI_PANEL::QX_RouletteDungeonEnterPanel;

/// The window over the shipped sheets, for somebody who has won level 1.
struct RouletteScreens : TestScreens {
  RouletteScreens() {
    // With this panel in place, open() can end the cartoon and leave the roulette window to the
    // test.
    addPanel(UI_PANEL::QX_Cartoon);  // the story is told elsewhere
    dungeon().FirstRewardAcquired(1);
    dungeon().MaxLevel = dungeon().NowLevel = 2;
  }
  RouletteDungeon& dungeon() { return *Account::Inst->rouletteDungeon; }
  int tickets() { return Account::Inst->GetTicketCount(REWARD_TYPE::DUNGEON_TICKET); }
  static BigIntegerExtend stones() { return Account::Inst->assets->Assets(REWARD_TYPE::STONE).Value(); }
  void open() {
    ui().ShowPanel(window);
    ui().EndPanel(UI_PANEL::QX_Cartoon);
  }
  // Read from the helper's bubble, which has no visible text until the windows stand still.
  bool isTurning() { return findShown(world, "helperBubbleText").empty(); }
  void settle() { frames(360); }
};

TEST_F(RouletteScreens, WindowsThatHaveNotTurnedTurnAsTheyAreSeen) {
  open();
  frames(5);
  int drawn = dungeon().TryGetRewardResult(2);
  EXPECT_GE(drawn, 111) << "stored before they stand still";
  EXPECT_NE(dungeon().TryGetHelper(2), 0);
  EXPECT_TRUE(isTurning());
  EXPECT_THROW(click("lb_firstClearRewardButton"), std::exception) << "nothing can be touched";
  settle();
  EXPECT_FALSE(isTurning());
  // The turning is mere show: the result stored at the start is still the one that counts at the
  // end.
  EXPECT_EQ(dungeon().TryGetRewardResult(2), drawn);
}

/// The shop may open above the window, and tells of its own tabs.
TEST_F(RouletteScreens, OnlyItsOwnTabsCount) {
  open();
  settle();
  // A tab of the shop arrives by the same event as the dungeon's own tabs, and must not replace
  // the chosen one.
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(TabItemList::Shop_Gem));
  EXPECT_EQ(QX_DungeonPanel::tabItem, TabItemList::DungeonEnterPanel);
  QX_RouletteDungeonEnterPanel::RestartRoulette(false, 2);
  frames(5);
  EXPECT_TRUE(isTurning());
  settle();
  EXPECT_FALSE(isTurning());
}

/// An ad may be answered when the window shows another level, or is closed.
TEST_F(RouletteScreens, ALateAnswerTurnsTheLevelThatItIsFor) {
  open();
  settle();
  int second = dungeon().TryGetRewardResult(2);
  // Entry 0 belongs to level 1, and 0 means that nothing is drawn. So the restart has to fill it,
  // while level 2, the one on show, keeps still.
  dungeon().RouletteResultList[0] = 0;
  QX_RouletteDungeonEnterPanel::RestartRoulette(false, 1);
  frames(5);
  EXPECT_FALSE(isTurning());
  EXPECT_NE(dungeon().TryGetRewardResult(1), 0);
  ui().EndPanel(window);
  dungeon().RouletteResultList[0] = 0;
  // With the window closed there is nothing to turn, but the draw must be stored all the same.
  QX_RouletteDungeonEnterPanel::RestartRoulette(false, 1);
  EXPECT_NE(dungeon().TryGetRewardResult(1), 0);
  EXPECT_EQ(dungeon().TryGetRewardResult(2), second);
}

TEST_F(RouletteScreens, TenSkipsCostTenTickets) {
  dungeon().NowLevel = 1;
  // Four more tickets are one short of ten, as the single ticket added later makes exactly 10.
  // This checks the limit from both sides.
  Account::Inst->ticket->DungeonTicket().AddTicket(4);
  open();
  settle();
  click("OnSkip10TimeBtn");  // grey
  EXPECT_FALSE(isOpen(UI_PANEL::QX_RouletteDungeonClearPanel));
  ui().EndPanel(UI_PANEL::QX_RouletteDungeonEnterPanel);
  frames(5);
  Account::Inst->ticket->DungeonTicket().AddTicket(1);
  open();
  settle();
  ASSERT_EQ(tickets(), 10);
  BigIntegerExtend before = stones();
  click("OnSkip10TimeBtn");
  frames(30);
  EXPECT_EQ(tickets(), 0);
  // Ten skips at 33 stones each. The comparison is exact, so a first-clear prize in stones would
  // show up here.
  EXPECT_EQ(stones() - before, 330);
  EXPECT_TRUE(isOpen(UI_PANEL::QX_RouletteDungeonClearPanel));
  // Skipping an old level opens no new one.
  EXPECT_EQ(dungeon().MaxLevel, 2);
  EXPECT_EQ(dungeon().TryGetRewardResult(1), 0) << "a start in this moment would pay the same windows again";
  ui().EndPanel(UI_PANEL::QX_RouletteDungeonClearPanel);
  frames(5);
  EXPECT_TRUE(isTurning());
  settle();
  click("OnSkipBtn");  // grey
  EXPECT_FALSE(isOpen(UI_PANEL::QX_RouletteDungeonClearPanel));
}

/// Nobody would come back from an empty field.
TEST_F(RouletteScreens, ALevelThatIsMissingLeadsHome) {
  // No sheet row has this level, so the field can only show the message and wait for its button.
  dungeon().NowLevel = 999;
  GameManager::Mode = SceneList::Dungeon;
  world.make("dungeon").add<MainBattle_RouletteDungeon>();
  run(1);
  EXPECT_EQ(textOf("LB_Text01"), "Dungeon Not Find : 999");
  click("closeBtn");
  run(1);
  EXPECT_EQ(GameManager::Mode, SceneList::Scenario_Loop);
}

TEST_F(RouletteScreens, TheVictoryScreenAloneSpendsNothing) {
  // Tickets are taken by the booking functions of RoulettePrize, not by the screen that reports
  // them.
  int before = tickets();
  ui().ShowPanel(UI_PANEL::QX_RouletteDungeonClearPanel);
  EXPECT_EQ(tickets(), before);
}

TEST_F(RouletteScreens, TheEventHasATabUntilItsLastDay) {
  QX_DungeonPanel::tabItem = TabItemList::EventDungeonEnterPanel;
  // Seconds from the base time to the end of the event. One second earlier the tab still counts as
  // the event; at exactly this second it no longer does, though tabItem was not changed by the
  // test in between.
  double over = double(DateTime::Of(2035, 10, 1) - TimeControl::BaseTime);
  TimeControl::CurTime = over - 1;
  open();
  EXPECT_TRUE(QX_DungeonPanel::IsEvent());
  EXPECT_NE(dungeon().Event.TryGetRewardResult(1), 0);
  ui().EndPanel(window);
  frames(30);
  TimeControl::CurTime = over;
  open();
  EXPECT_FALSE(QX_DungeonPanel::IsEvent());
}

}  // namespace
