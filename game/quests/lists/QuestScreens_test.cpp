/*
 * Drives the quest screens as a player would, with the game's sheets, a fresh account and taps on
 * widgets found on the screen. Most tests report progress or open a panel, let frames run so that
 * stale rows and panels catch up, and then check assets, texts and open panels. They cover the
 * achievements, the quests of the day, the shortcut on the main screen, the guide's count and the
 * attendance gifts.
 */
#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventHandler.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/AchievementManager.h"
#include "game/quests/AttendEventManager.h"
#include "game/quests/EventAttendData.h"
#include "game/quests/GuideQuestControl.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/LoopStageNum.h"
#include "game/ui/TestPanels.h"
#include "game/ui/lists/TabItemList.h"

namespace {

using enum AchievementManager::State;

/// The game's own screens and sheets, and a new player.
struct QuestScreens : testing::Test, TestPanels {
  QuestScreens() {
    Excel::SheetList::Publish(std::make_shared<Excel::SheetList>(*ReadLocalJsonData::TotalReadJsonString));
    TimeControl::CurTime = 1767236400;  // 2026-01-01 12:00 on the game's calendar
    // Built only now, with the sheets published and the clock set; being an optional lets it wait
    // for both.
    account.emplace();
  }
  ~QuestScreens() { Excel::SheetList::Publish(nullptr); }
  Account& live() { return *Account::Inst; }
  int diamonds() { return int(live().assets->Assets(REWARD_TYPE::DIAMOND).Value().ToLong()); }
  void did(AchievementManager::State what, int count, int kind = -1) {
    live().achievement->UpdateQuestData(what, count, kind, true);
  }
  void tap(const char* name, std::size_t which = 0) {
    // which counts the shown widgets of that name from 0; at() fails the test when there are too
    // few.
    hand(InputEvent::Kind::press, findShown(world, name).at(which).rect.centre());
    release(), frames(30);
  }
  void closeReward() {
    // The frames that follow also give the widgets beneath an update, so they show the state after
    // the claim.
    ui().EndPanel(UI_PANEL::QX_RewardGetPanel);
    frames(5);
  }
  std::optional<TestAccount> account;
};

TEST_F(QuestScreens, WhatIsReachedIsClaimedRowByRowOrAllAtOnce) {
  did(BossKill, 3, 2);
  did(MonsterKill, 50, 21);
  ui().ShowPanel(UI_PANEL::QX_AchiPanel, {TabItemList::Reward_Achievements});
  frames(30);
  int before = diamonds();
  tap("ConfirmBtn", 1);  // below the pinned one
  EXPECT_EQ(diamonds(), before + 5);
  closeReward();
  tap("ReceiveAll");
  // 5 from the single row and 5 more from the rest: ReceiveAll must not pay the first one again.
  EXPECT_EQ(diamonds(), before + 10);
  closeReward();
  // The streamed front() is evaluated only when the check fails, so an empty list is not touched.
  EXPECT_TRUE(errors().empty()) << errors().front();
}

TEST_F(QuestScreens, TheDaysListKeepsItsOrderWhileQuestsGoOn) {
  ui().ShowPanel(UI_PANEL::QX_AchiPanel, {TabItemList::Reward_DailyQuest});
  frames(30);
  std::string second = findShown(world, "AchiInfo").at(1).text;
  // Without a title here, the comparison at the end could pass on two empty texts.
  ASSERT_FALSE(second.empty());
  // Progress comes while the list is open. The frames give the rows time to redraw, which may
  // change their numbers but not their places.
  did(UseTouchSkill, 19);
  frames(5);
  EXPECT_EQ(findShown(world, "AchiInfo").at(1).text, second);
}

/// Of what is left the main screen shows what can be done; what waits for another stage comes last.
TEST_F(QuestScreens, TheMainScreenAsksForNothingThatIsClosed) {
  // At this stage the roulette dungeon lets the player in while the lift does not, so the shortcut
  // has both kinds to choose from.
  live().loopStageNum->MaxClearStage = 300;
  addTemplate("UI/Test/Quest", "<panel><use path='UI/UIContent/DailyQuestShortCut'/></panel>");
  auto* made = world.part<Templates>().make("UI/Test/Quest", &ui().node());
  for (auto& widget : made->findAll<GameEventHandler>()) widget->UpdateAllInfo();
  did(WaveClear, 30), did(MonsterKill, 300), did(BossKill, 5, 2), did(UseCharacterSkill, 30), did(UseTouchSkill, 20);
  // Quests that are taken are passed over by the shortcut, so the choice falls among what is left.
  live().achievement->ReceiveDailyQuestAll(true);
  closeReward();
  EXPECT_EQ(textOf("QuestName"), "Win 1 level of the roulette dungeon") << "the lift and the arena are not open yet";
  did(Battle_Dungeon, 1);
  live().achievement->ReceiveDailyQuestAll(true);
  closeReward();
  // With nothing left that can be done, a closed quest shows rather than none.
  EXPECT_EQ(textOf("QuestName"), "Fight 2 times in the arena");
}

TEST_F(QuestScreens, TheGuideCountsTheStagesOfTheMainRoadDuringARunToo) {
  live().loopStageNum->MaxClearStage = 221;
  GuideQuestControl guide("guide", {{"_i", 32}});
  guide.CheckQuestProgressing();
  int cleared = guide.ProgressCount();
  // A count of 0 would let the comparison at the end pass without proving anything.
  EXPECT_GT(cleared, 0);
  GameManager::SetIsRun(true);
  guide.CheckQuestProgressing();
  // The run flag is shared by the whole game, so it is put back before the check.
  GameManager::SetIsRun(false);
  EXPECT_EQ(guide.ProgressCount(), cleared);
}

TEST_F(QuestScreens, TheDaysGiftLetsGoOnceItIsTaken) {
  auto& gifts = *live().eventAttend;
  ui().ShowPanel(UI_PANEL::QX_EventPanel, {TabItemList::EVENT_ATTEND});
  frames(30);
  EXPECT_TRUE(findShown(world, "closeBtn").empty()) << "it would only bring the panel back";
  tap("1_TabItem002");
  tap("closeBtn");
  EXPECT_TRUE(findShown(world, "closeBtn").empty()) << "from the other tabs it leads to the gift";
  tap("ReceiveBtn");
  EXPECT_FALSE(findShown(world, "closeBtn").empty());
  EXPECT_TRUE(gifts.isReward());
  EXPECT_EQ(gifts.CurrentDayNum(), 2);
  back(), frames(30);
  EXPECT_FALSE(isOpen(UI_PANEL::QX_EventPanel));
  EXPECT_TRUE(errors().empty()) << errors().front();
}

TEST_F(QuestScreens, TheBackKeyTakesTheDaysGiftAndThenLeaves) {
  ui().ShowPanel(UI_PANEL::QX_EventPanel, {TabItemList::EVENT_ATTEND});
  frames(30);
  back(), frames(30);
  EXPECT_TRUE(isOpen(UI_PANEL::QX_EventPanel)) << "he sees what it was";
  EXPECT_TRUE(live().eventAttend->isReward());
  EXPECT_EQ(live().eventAttend->CurrentDayNum(), 2);
  // The same key has another effect now that the gift is taken: the panel closes.
  back(), frames(30);
  EXPECT_FALSE(isOpen(UI_PANEL::QX_EventPanel));
  EXPECT_TRUE(errors().empty()) << errors().front();
}

TEST_F(QuestScreens, AChangeOfScenesClosesTheDaysGift) {
  ui().ShowPanel(UI_PANEL::QX_EventPanel, {TabItemList::EVENT_ATTEND});
  frames(5);
  // The gift has not been taken yet; closing from outside must work all the same.
  ui().ClearAllPopup(false);
  frames(5);
  EXPECT_FALSE(isOpen(UI_PANEL::QX_EventPanel));
}

TEST_F(QuestScreens, ADayOfAnEventIsTakenOnce) {
  live().eventAttend_7D->InitializeAttendEvent();
  // If the day could not be taken, the tap below would have nothing to prove, so the test stops
  // here.
  ASSERT_TRUE(live().eventAttend_7D->CanReceive(1001, 1));
  // The event's id serves as its tab, hence the cast.
  ui().ShowPanel(UI_PANEL::QX_EventPanel, {TabItemList(1001)});
  frames(30);
  tap("Btn_Receive");
  closeReward();
  // The same fact is checked three ways: the record of the day, the count of what can be taken,
  // and the button that is gone.
  EXPECT_TRUE(live().eventAttend_7D->AlreadyReceived(1001, 1));
  EXPECT_EQ(live().eventAttend_7D->GetCanReceiveCount("1001"), 0);
  EXPECT_TRUE(findShown(world, "Btn_Receive").empty());
  EXPECT_TRUE(errors().empty()) << errors().front();
}

}  // namespace
