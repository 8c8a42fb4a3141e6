/*
 * Plays the lobby and the result screen over a whole account and checks that they agree with what
 * is booked. The fixture offers the steps: choose opens the lobby at a floor, win books a victory
 * as the end of a fight does, and showResult opens the result. Most tests begin the ladder first,
 * because the first look at the lobby would otherwise reset the floor they set.
 */
#include <gtest/gtest.h>

#include "game/characters/TestScreens.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/events/GameEventSubject.h"
#include "game/kingdom/KingdomLadder.h"
#include "game/kingdom/KingdomManager.h"
#include "game/kingdom/QX_CKPanel.h"
#include "game/kingdom/QX_CKResultPanel.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/TicketBaseMap.h"
#include "game/tables/sheets/SheetList.h"

namespace {

using GAME_MODE = CKStatus::GAME_MODE;

/// The screens of the kingdom over the shipped sheets, for somebody who owns the touch hero and 1001 to 1006.
struct KingdomScreens : TestScreens {
  KingdomScreens() {
    ladder().lastClearLv = 30;
    addPanel(UI_PANEL::QX_Cartoon);  // the story is told elsewhere
  }
  Kingdom& ladder() { return Account::Inst->kingdom->kingdom; }
  std::vector<int>& party() { return *ladder().joins; }
  int tickets() { return Account::Inst->GetTicketCount(REWARD_TYPE::CK_Ticket); }
  BigIntegerExtend badges() { return Account::Inst->assets->Assets(REWARD_TYPE::NSF_Badge).Value(); }
  void openLobby(const PanelData& data = {}) {
    // Closed first, so that the lobby is built anew from the record even when it was open.
    ui().EndPanel(UI_PANEL::QX_CKPanel);
    ui().ShowPanel(UI_PANEL::QX_CKPanel, data);
    ui().EndPanel(UI_PANEL::QX_Cartoon);
    frames(20);
  }
  void choose(int floor) {
    // The floor counts as cleared, so it can be skipped and its first prize is taken. A test that
    // wants it uncleared has to lower the record afterwards.
    ladder().lastClearLv = std::max(ladder().lastClearLv, floor);
    ladder().curLv = floor;
    openLobby();
  }
  void win(int floor) {
    // Stands in for lobby and fight: it fills CKStatus and leaves the end to be booked.
    CKStatus::Now.SetKingdom(*KingdomLadder(GAME_MODE::NowKingdom).Stage(floor), GAME_MODE::NowKingdom);
    CKStatus::Now.isFought = true;
    Account::Inst->kingdom->BookVictory();
    Account::Inst->kingdom->BookVictory();  // whoever asks for it again
    showResult();
  }
  void showResult() {
    ui().ShowPanel(UI_PANEL::QX_CKResultPanel, {true, QX_CKResultPanel::Damage{{1001, 30}, {1002, 10}}});
    frames(60);
  }
};

/// Whoever comes by another way than the menu begins all the same, and loses nothing later.
TEST_F(KingdomScreens, TheFirstLookBeginsTheLadder) {
  // The mark is not set yet, so these floors are from before the ladder stood and are lost when
  // the lobby opens.
  ladder().lastClearLv = 5, ladder().curLv = 6;
  openLobby();
  EXPECT_EQ(ladder().curLv, 1);
  EXPECT_EQ(textOf("DungeonName"), "Old Rickety");
  EXPECT_EQ(party(), Account::Inst->characters->S1_SpawnPosition) << "nobody is sent alone who was not chosen";
  win(1);
  // The lobby has set the mark already, so this call does not take the victory on floor 1.
  Account::Inst->kingdom->InitMonthFirstDay();  // as the menu asks for it
  EXPECT_EQ(ladder().lastClearLv, 1);
}

TEST_F(KingdomScreens, OnlyALadderIsRemembered) {
  // The tab of a shop is no ladder, so the lobby falls back to the kingdom.
  openLobby({TabItemList::CK_Shop_Costume});  // where a shop was left when the scene changed
  EXPECT_EQ(textOf("DungeonName"), "Old Rickety");
  // A tap on another tab while the lobby is open must not be what it opens with next time either.
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(TabItemList::CK_Gem));
  openLobby();
  EXPECT_EQ(textOf("DungeonName"), "Old Rickety");
}

/// Portraits, marks and the placement mean the same heroes. Whoever only looks at floors loses nobody.
TEST_F(KingdomScreens, WhoMayNotComeStaysBehind) {
  Account::Inst->kingdom->InitMonthFirstDay();
  // Sets the live party and keeps a copy to compare with after each floor.
  const std::vector<int> chosen = party() = {1001, 1002, 1003, 1004, 1005};
  for (auto& floor : sheets->dic_NineSnake_Now->Values()) {
    if (floor.Stage > 30) break;
    choose(floor.Stage);
    std::vector<int> banned;
    // Bans of heroes whom the player does not own are left out, as BannedHeroes is expected to do.
    for (int id : floor.BanChar)
      if (id >= 1001 && id <= 1006) banned.push_back(id);
    EXPECT_EQ(QX_TeamList::BannedHeroes(), banned) << floor.Stage;
    std::size_t staying = 0;
    // Counts the five of the party alone. 1006 is owned too and may be banned, but he has no place
    // to lose.
    for (int id = 1001; id <= 1005; id++) staying += std::ranges::count(banned, id) == 0;
    // The places remain: whoever is banned leaves a -1, so five entries stay while fewer heroes
    // go.
    EXPECT_EQ(party().size(), 5u);
    EXPECT_EQ(std::ranges::count_if(party(), [](int id) { return id > 0; }), int(staying));
    for (int id : banned) EXPECT_EQ(std::ranges::count(party(), id), 0);
    // The marks follow the owned heroes who are banned, 1006 included, not the places that became
    // empty.
    EXPECT_EQ(findShown(world, "ForcePartyCount").size(), banned.size()) << floor.Stage;
    EXPECT_EQ(textOf("Num"), fmt::format("{}/5", staying));
    // Stores and loads the record while somebody is still at home: the save has to hold the full
    // choice, not the shortened party.
    EXPECT_EQ(KingdomManager("kingdom", Account::Inst->kingdom->GetAllData()).kingdom.Chosen(), chosen) << "is kept";
  }
  // Floor 1 lets the five in, so each is back at his own place.
  choose(1);
  EXPECT_EQ(party(), chosen);
  ui().EndPanel(UI_PANEL::QX_CKPanel);
  EXPECT_TRUE(QX_TeamList::BannedHeroes().empty()) << "elsewhere they may";
}

TEST_F(KingdomScreens, AFloorShowsNothingThatItDoesNotPay) {
  Account::Inst->kingdom->InitMonthFirstDay();
  // choose marks floor 2 as cleared, hence the taken prize below.
  choose(2);
  EXPECT_EQ(findShown(world, "CountLabel").size(), 3u);  // two that are paid always, and the first prize
  EXPECT_FALSE(findShown(world, "firstClearTaken").empty()) << "which was taken";
  ladder().lastClearLv = 1;
  // openLobby and not choose, which would raise the record to 2 again. With 1 cleared, floor 2
  // still has its first prize to give.
  openLobby();
  EXPECT_TRUE(findShown(world, "firstClearTaken").empty());
  // With both sheets empty the lobby must show no reward at all, rather than those of the floor
  // before.
  sheets->dic_NineSnake_Now_FirstReward = std::make_shared<Excel::NineSnake_Now_FirstRewardDic>();
  sheets->dic_NineSnake_Now_Reward = std::make_shared<Excel::NineSnake_Now_RewardDic>();
  choose(3);
  EXPECT_TRUE(findShown(world, "CountLabel").empty());
}

/// What the lobby promises is what ten victories pay ten times.
TEST_F(KingdomScreens, TheLobbyShowsWhatBonusesAdd) {
  Account::Inst->kingdom->InitMonthFirstDay();
  // The boost doubles karma and so adds one share to the 0.25 of the stat: 1.25 in all.
  sheets->dic_ShopBuff = TestTable<Excel::ShopBuffDic>({"BuffID=70 BuffType=7 BuffParameter=2"});
  sheets->dic_NineSnake_Now_Reward =
      TestTable<Excel::NineSnake_Now_RewardDic>({"Index=1 RewardID=1 EventType=30 RewardCount=400"});
  Account::Inst->AccountState.Set(App::Enum::STATS::AC_STAGE_KARMA_GET_UP, 0.25f);
  Account::Inst->shops->Add(70, 600);
  Account::Inst->shops->ResetShopBuff();
  choose(1);
  // Exactly one label names the bonus apart from the base: 400 * 1.25 = 500.
  EXPECT_EQ(std::ranges::count_if(findShown(world, "CountLabel"),
                                  [](auto& label) { return label.text.find("+500") != std::string::npos; }),
            1);
  auto karma = [] { return Account::Inst->assets->Assets(REWARD_TYPE::KARMA).Value(); };
  BigIntegerExtend before = karma();
  click("skipBtn");
  frames(20);
  // One skip pays base and bonus together, 400 + 500, as the label promised.
  EXPECT_EQ(karma() - before, 900);
}

TEST_F(KingdomScreens, AVictoryIsPaidOnce) {
  Account::Inst->kingdom->InitMonthFirstDay();
  int before = tickets();
  // win asks for the booking twice, so the numbers below also show that the second request pays
  // nothing.
  win(1);
  EXPECT_EQ(ladder().lastClearLv, 1);
  EXPECT_EQ(ladder().curLv, 2);
  EXPECT_EQ(tickets(), before - 1);
  // The floor itself pays 2 badges, the first victory 20 diamonds on top.
  EXPECT_EQ(badges(), 2);
  EXPECT_EQ(Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND).Value(), 20);
  ui().EndPanel(UI_PANEL::QX_CKResultPanel);
  frames(2);
  // Looking at the result again must neither pay nor take a ticket, since the screen finds nothing
  // left to book.
  showResult();
  EXPECT_EQ(badges(), 2);
  EXPECT_EQ(tickets(), before - 1);
  ui().EndPanel(UI_PANEL::QX_CKResultPanel);
  frames(2);
  // Opened without data, the result has no damage to list and must still come up and close.
  ui().ShowPanel(UI_PANEL::QX_CKResultPanel);
  frames(2);
  ui().EndPanel(UI_PANEL::QX_CKResultPanel);
  // The booking goes back from floor 2 to floor 1, which is no first victory now: 2 more badges,
  // the same 20 diamonds and the record still at 1.
  win(1);  // a floor that was cleared before
  EXPECT_EQ(badges(), 4);
  EXPECT_EQ(Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND).Value(), 20);
  EXPECT_EQ(ladder().lastClearLv, 1);
}

TEST_F(KingdomScreens, SkipsCostATicketEach) {
  Account::Inst->kingdom->InitMonthFirstDay();
  choose(1);
  int before = tickets();
  click("skipBtn");
  frames(20);
  EXPECT_TRUE(isOpen(UI_PANEL::QX_CKResultPanel));
  EXPECT_EQ(tickets(), before - 1);
  EXPECT_EQ(badges(), 2);
  // A skip is paid like a victory but does not move the record.
  EXPECT_EQ(ladder().lastClearLv, 1);
  ui().EndPanel(UI_PANEL::QX_CKResultPanel);
  frames(20);
  click("skip10TimeBtn");
  // Ten skips need ten tickets. With fewer the button takes none, instead of skipping as often as
  // the tickets allow.
  EXPECT_EQ(tickets(), before - 1) << "there are not so many";
  while (tickets() > 0) Account::Inst->TryUseTicket(REWARD_TYPE::CK_Ticket);
  // The tickets are used up above, so the button must not send anybody off.
  click("ConfirmBtnObj");
  frames(20);
  // The party is handed to CKStatus at departure; an empty pointer shows that no departure took
  // place.
  EXPECT_FALSE(CKStatus::Now.joins) << "nobody goes without a ticket";
}

TEST_F(KingdomScreens, TheSureRewardOfAWeekStandsApart) {
  // Three rows of one reward group that differ in RewardType: one of type 0 and two of type 1.
  sheets->dic_CapsuleKingdomRewardWeekly =
      TestTable<Excel::CapsuleKingdomRewardWeeklyDic>({"Index=1 RewardID=7 RewardType=0 EventType=5 RewardCount=1",
                                                       "Index=2 RewardID=7 RewardType=1 EventType=5 RewardCount=2",
                                                       "Index=3 RewardID=7 RewardType=1 EventType=5 RewardCount=3"});
  // The weekly list is put into a small panel of its own, so the test needs no other part of the
  // lobby.
  addPanel(
      UI_PANEL::QX_HelpPanel,
      R"(<node class="QX_CKSlot_Weekly"><scroll id="scrollView" rect="0 0 900 300"><table id="grid"/></scroll></node>)");
  ui().ShowPanel(UI_PANEL::QX_HelpPanel);
  auto shown = [&](TabItemList tab) {
    // The event carries the tab and the number of the reward group, here 7.
    GameEventSubject::SendGameEvent(GameEventType::CK_UPDATE_SCROLL_STAGE, int(tab), 7);
    frames(2);
    std::vector<std::string> counts;
    for (auto& label : findShown(world, "CountLabel")) counts.push_back(label.text);
    // Sorted because the labels are compared by content, not by the order in which they are found.
    std::ranges::sort(counts);
    return counts;
  };
  EXPECT_EQ(shown(TabItemList::CK_Weekly), (std::vector<std::string>{"x1", "x2", "x3"}));
  // The place belongs to the cell two nodes above the label, so that is where the position is
  // read.
  EXPECT_NEAR(findShown(world, "x2")[0].node->parent()->parent()->position().x, -200, 1);
  // The same group under another tab leaves the weekly list empty.
  EXPECT_TRUE(shown(TabItemList::CK_Stage).empty());
}

}  // namespace
