/*
 * Opens the menu of modes with an account of its own and checks locks, tickets, opening hours,
 * raid texts and the help. The fixture publishes its sheets, creates the account and adds the
 * screens that cards may lead to; openAt then sets the progress and shows the menu. The helpers
 * find, of and tap look inside a single card, since the same ids occur in several. Tests change
 * account, clock or raid directly and let some frames pass before they read.
 */
#include "game/hud/modes/QX_DungeonListPanel.h"

#include <gtest/gtest.h>

#include "game/account/TestAccount.h"
#include "game/core/GameManager.h"
#include "game/core/time/TimeControl.h"
#include "game/dungeons/stone/StoneTables.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/raid/season/RaidTables.h"
#include "game/shop/TicketBaseMap.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/sheets/TestTable.h"
#include "game/ui/TestPanels.h"

namespace {

/// The real menu and sheets; the screens of all modes are there.
struct DungeonMenu : testing::Test, TestPanels {
  DungeonMenu() {
    tables = std::make_shared<Excel::SheetList>(*ReadLocalJsonData::TotalReadJsonString);
    // Two known rows replace the real days of the stone dungeon, so the text read on the Monday
    // does not hang on the real sheet.
    tables->dic_StoneDungeonData = TestTable<Excel::StoneDungeonDataDic>({"idx=1 Day=1 Area=4", "idx=2 Day=2 Area=0"});
    Excel::SheetList::Publish(tables);
    account.emplace();
    for (UI_PANEL mode : {UI_PANEL::QX_RouletteDungeonEnterPanel, UI_PANEL::QX_CKPanel, UI_PANEL::QX_RaidInfoPanel,
                          UI_PANEL::QX_DaeSoongSoongDungeonPanel, UI_PANEL::QX_InfinityDGLobbyPanel})
      addPanel(mode);
  }
  // The members go after this body in reverse order, the account before tables, so the sheets are
  // still in memory when the account is destroyed.
  ~DungeonMenu() { Excel::SheetList::Publish(nullptr); }
  void openAt(int wave) {
    // Set before the menu is shown, so that the cards are filled with this progress from the
    // start.
    Account::Inst->loopStageNum->MaxClearStage = wave;
    menu = Ref(&ui().ShowPanel(UI_PANEL::QX_DungeonListPanel)->node());
    frames(30);
  }
  /// What shows of a card, by its id; the cards count from 1.
  std::optional<Shown> find(int card, std::string_view id) {
    Node* inside = &menu->findAll<QX_DungeonList_tem>().at(card - 1)->node();
    for (auto& one : allShown(world)) {
      if (std::ranges::find(one.ids, id) == one.ids.end()) continue;
      // Climbs from the match to the root; it counts only if this card lies on the way.
      for (Node* node = one.node; node; node = node->parent())
        if (node == inside) return one;
    }
    return {};
  }
  std::string of(int card, std::string_view id) {
    auto found = find(card, id);
    // Empty for a hidden label as well as for a blank one, so a check against "" accepts both.
    return found ? found->text : "";
  }
  /// Answers what lies over it instead, if anything does.
  std::string tap(int card, std::string_view id) {
    auto found = find(card, id);
    if (!found) return "it does not show";
    // Nothing is pressed in this case, so a test can expect a non-empty answer where a lock lies
    // on the button.
    if (std::string cover = whatCovers(*found); !cover.empty()) return cover;
    hand(InputEvent::Kind::press, found->rect.centre()), release(), frames(10);
    return "";
  }
  /// A moment of the game's calendar, Monday the 5th of January 2026.
  void mondayAt(int hour, int minute) {
    // The clock counts seconds from BaseTime, hence the difference.
    TimeControl::CurTime = double(DateTime::Of(2026, 1, 5, hour, minute) - TimeControl::BaseTime);
    frames(2);
  }

  Ref<Node> menu;
  std::shared_ptr<Excel::SheetList> tables;
  std::optional<TestAccount> account;
};

TEST_F(DungeonMenu, AModeOpensBehindItsStage) {
  // Exactly the opensBehind of card 1, so still locked; the label names the stage of that wave,
  // not the wave.
  openAt(220);
  EXPECT_EQ(of(1, "lockObjLabel"), "After stage 30");
  EXPECT_EQ(of(5, "lockObjLabel"), "After stage 1000");
  EXPECT_NE(tap(1, "ConfirmButton"), "") << "the lock covers it";

  account.value()->loopStageNum->MaxClearStage = 221;
  // The menu stays open, so this event has to tell the cards of the progress.
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_STAGE);
  frames();
  EXPECT_EQ(of(1, "lockObjLabel"), "") << "it is open now";
  EXPECT_EQ(of(2, "lockObjLabel"), "After stage 60");
  EXPECT_EQ(tap(1, "ConfirmButton"), "");
  frames(60);
  EXPECT_TRUE(isOpen(UI_PANEL::QX_RouletteDungeonEnterPanel));
  EXPECT_FALSE(isOpen(UI_PANEL::QX_DungeonListPanel));
}

TEST_F(DungeonMenu, TicketsShowWhatIsFreeAndWhatWasBought) {
  auto& ticket = account.value()->ticket->DungeonTicket();
  int most = ticket.Desc().Max;
  // Comes on top of the full free tickets and is shown apart as (+2).
  ticket.AddTicket(2);
  openAt(221);
  EXPECT_EQ(of(1, "assetLabel"), fmt::format("[F6FD42]({0}/{0})", most));
  EXPECT_EQ(of(1, "priceAssetLabel"), "[00FF7C](+2)");
  EXPECT_EQ(of(1, "timeLabel"), "");
  // Spends the free tickets and the two bought ones; only then does the time to the next one have
  // to show.
  for (int i = 0; i < most + 2; i++) ticket.UseTicketCount();
  frames();
  EXPECT_EQ(of(1, "assetLabel"), fmt::format("(0/{})", most));
  EXPECT_EQ(of(1, "priceAssetLabel"), "");
  EXPECT_NE(of(1, "timeLabel"), "");
}

TEST_F(DungeonMenu, TheStoneDungeonRestsInTheFirstHourOfAMonday) {
  mondayAt(0, 30);
  openAt(7921);
  // Index 3 is the fourth card. The button is kept, so the second check sees the open menu change
  // by the clock alone.
  auto* button = menu->findAll<ConfirmBtnControl>().at(3).get();
  EXPECT_FALSE(button->IsEnable());
  EXPECT_EQ(of(4, "subTitleLabel"), "Today: Ashen Road");
  mondayAt(1, 0);
  EXPECT_TRUE(button->IsEnable());
}

TEST_F(DungeonMenu, TheRaidSaysWhenItOpens) {
  // Without seasons in the sheet, the raid follows just what the test sets below.
  tables->dic_BossRaidMain = TestTable<Excel::BossRaidMainDic>({});
  RaidInfoControl& raid = *account.value()->Raid;
  openAt(221);
  // 90000 seconds are 25 hours, a little over one day, and must be rounded up to 2 days.
  raid.NextOpenRaidDay = TimeControl::Secs() + 90000;
  frames(2);
  EXPECT_EQ(tap(3, "whyBtn"), "");
  EXPECT_EQ(textOf("LBText"), "The raid opens in 2 days");
  raid.NextOpenRaidDay = TimeControl::Secs() + 3600;
  EXPECT_EQ(tap(3, "whyBtn"), "");
  // Under a day the text is a clock, which may have moved on by a second during the frames of the
  // tap.
  EXPECT_TRUE(textOf("LBText") == "Opens in 01:00:00" || textOf("LBText") == "Opens in 00:59:59") << textOf("LBText");

  Excel::BossRaidMain season;
  season.OpenDay = TimeControl::Secs() - 10, season.CloseDay = TimeControl::Secs() + 100000;
  Excel::BossRaidGroup boss;
  // The card is to show just the part before the slash.
  boss.BossPortraitName = "Boss_04", boss.BossName = LocalizeString("Gnarl / the Old");
  raid.NextOpenRaidDay = 0, raid.isEnableRaidTime = true, raid.CurrentSheet = &season;
  raid.BossGroupSheet = &boss, raid.CurrentRaidGroup = {&boss};
  raid.CurrentPlayRaid = std::make_shared<CurrentUserRaidData>();
  // The group holds a single boss, so one entry is enough for all to be beaten.
  raid.CurrentPlayRaid->ClearList()[1] = 5;
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_STAGE);
  frames(2);
  EXPECT_EQ(of(3, "bossNameLabel"), "Gnarl");
  EXPECT_EQ(of(3, "subTitleLabel"), "Every boss beaten");
  // season and boss live on the stack of this test while the account outlasts it, so the raid must
  // let go of them here.
  raid.CurrentSheet = nullptr, raid.CurrentRaidGroup.clear(), raid.BossGroupSheet = nullptr;
}

TEST_F(DungeonMenu, ATouchClosesTheHelpButNotTheOneThatOpenedIt) {
  openAt(1);
  press("OnClickTooltip"), release(), frames(5);
  auto help = findShown(world, "tooltipObj");
  ASSERT_FALSE(help.empty()) << "the help is open";
  int highest = 0;
  for (auto& panel : menu->findAll<engine::Panel>()) highest = std::max(highest, panel->order);
  // Guards the order in RefreshUIMenuAll, where the tooltip gets its depth after the new cards.
  EXPECT_EQ(help[0].node->parent()->get<engine::Panel>()->order, highest) << "on the cards, also the first time";
  // The press closes the help in update, and the click that follows must not open it again.
  press("OnClickTooltip"), release(), frames(5);
  EXPECT_TRUE(findShown(world, "tooltipObj").empty()) << "and its own button closes it";
}

}  // namespace
