/*
 * Drives a tab bar and two lists with real input and checks which items are seen, not just how
 * many rows exist. The fixture opens a panel whose first list has 10000 mails and whose second has
 * 3 goals; the tab events fill one and empty the other. Most checks go through shown(), which also
 * compares a row's item with the place it stands at. Cells are 100 high and four fit in the view,
 * so item numbers and distances convert easily: item 20 begins at 2000.
 */
#include "game/ui/lists/QX_TapItemScroll.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/widgets/Label.h"
#include "game/account/TestAccount.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/tables/sheets/Display.h"
#include "game/ui/TestPanels.h"
#include "game/ui/lists/QX_Game_TabList.h"

using testing::ElementsAre;

namespace {

constexpr TabItemList mails = TabItemList::Reward_PostOffice, goals = TabItemList::Reward_Achievements;

struct ListTestRow : RWUIContents {
  LINK(Label, label);
  // Set by SetItem; -1 tells a row that has not been given an item yet.
  int item = -1;
  std::vector<GameEventType> EventList() override { return {GameEventType::COSTUME_SELECT}; }
  void HandleGameEvent(GameEvent&) override {}
};
REGISTER_COMPONENT(ListTestRow);

struct ListTestList : QX_TapItemScroll<RWUIWrapContent, ListTestRow> {
  SETTING(int, tab, 0);
  SETTING(int, count, 0);
  TabItemList SelectTap() override { return TabItemList(tab); }
  int MaxItemCount() override { return count; }
  std::string OriginItem() override { return "UI/Test/ListRow"; }
  bool ContainThisGroup(const Tabs& group) override { return Contains(group, SelectTap()); }
  void SetScrollSetting(bool) override { SetScrollView(); }
  void SetItem(ListTestRow& row, int realIndex) override {
    row.item = realIndex;
    row.label->setText(std::to_string(realIndex));
  }
  RWUIWrap& list() { return List(); }
  ScrollView& view() { return *ItemScrollView; }
  /// With other data and another number of cells in a line.
  void fill(int items, int perLine) {
    count = items;
    CharacterMaxPerLine = perLine;
    CharacterCellWidth = 600.f / float(perLine);
    ClearChild();
    SetScrollView();
  }
};
REGISTER_COMPONENT(ListTestList);

struct ListTestPanel : BasePanel {
  LINK(QX_Game_TabList, tabList);
  void InitChild(const PanelData&) override {
    // The tabs come first: a list ignores GAMEINFO_TAP for a tab that is not in its thisGroup.
    tabList->SetNewTapList({goals, mails});
    GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(mails));
  }
};
REGISTER_COMPONENT(ListTestPanel);

struct TapItemScrollTest : testing::Test, TestPanels, TestSheets {
  Ref<BasePanel> panel;

  TapItemScrollTest() {
    // The keys 7 and 10 are the same numbers as the tab settings of the two lists below.
    tables->dic_UIResource = Excel::TableReader::Read<Excel::UIResourceDic>(
        "7\tGoals\tIcon_Star\tGoals\tIcon_Star\tTab_Off\t2\tReset\t0\t0\t"
        "10\tMail\tIcon_Gem\tMail\tIcon_Gem\tTab_Off\t1\tReset\tFF7A59\tNew");
    tables->dic_Tutorial = Excel::TableReader::Read<Excel::TutorialDic>(
        "31\t2\t20\t0\tReward_Achievements\tClear stage 20 first\t0\t\t\t\t\t");
    addTemplate(
        "UI/Test/ListRow",
        "<sprite class='ListTestRow' picture='Frame_Panel' width='580' height='96'><label id='label'/></sprite>");
    addTemplate("UI/QX_AchiPanel", R"(
<panel class="ListTestPanel">
  <use id="tabList" path="UI/Parts/TabBar" at="0 250"/>
  <use path="UI/Parts/TabList" class="ListTestList" tab="10" count="10000" CharacterCellHeight="100" rect="0 0 620 420"/>
  <node class="ListTestList" tab="7" count="3" CharacterCellHeight="100">
    <scroll id="ItemScrollView" rect="0 0 600 400"><node id="WrapList" class="RWUIWrapContent"/></scroll>
  </node>
</panel>)");
    panel = ui().ShowPanel(UI_PANEL::QX_AchiPanel);
    frames(3);
  }
  // Counts in the order of the template: 0 is the list of 10000 mails, 1 the one of 3 goals.
  ListTestList& list(int which = 0) { return *panel->node().findAll<ListTestList>()[size_t(which)]; }
  size_t rows(int which = 0) { return list(which).list().Rows().size(); }

  /// The items that show from top to bottom. Each must be the one of its place.
  std::vector<int> shown(int which = 0) {
    // Sorted by falling y, so the topmost row comes first although rows are reused in any order.
    std::map<float, int, std::greater<>> byPlace;
    for (auto& row : list(which).list().Rows()) {
      auto& one = dynamic_cast<ListTestRow&>(*row);
      if (one.active() && list(which).view().shows(*one.node().get<Widget>())) {
        // Rows go down from 0 in steps of 100: the one at y -300 has to carry item 3.
        EXPECT_EQ(one.item, int(std::lround(-one.node().position().y / 100)));
        byPlace[one.node().position().y] = one.item;
      }
    }
    std::vector<int> items;
    for (auto& [place, item] : byPlace) items.push_back(item);
    return items;
  }
  void drag(float by, int steps) {
    Vec2 from = device.size * 0.5f;
    hand(InputEvent::Kind::press, from);
    // Moves in equal parts instead of one leap: 200 in 10 steps is 20 at a time.
    for (int i = 1; i <= steps; i++) hand(InputEvent::Kind::move, from + Vec2{0, by * float(i) / float(steps)});
    release();
  }
};

TEST_F(TapItemScrollTest, AFewRowsShowTenThousandItems) {
  // Wanted adds 4 lines to those that fit: 4 + 4 = 8.
  EXPECT_EQ(rows(), 8u);  // four fit
  EXPECT_THAT(shown(), ElementsAre(0, 1, 2, 3));
  ScrollView& view = list().view();
  float start = view.clipOffset().y;
  for (int item : {1, 2, 3, 7, 8, 500, 501, 9995, 9990, 30, 3, 0}) {  // near and far, down and up again
    // Takes off what is already scrolled, as the move is relative: from item 3 to item 7 it is 700
    // - 300 = 400.
    view.moveRelative({0, float(item) * 100 - (start - view.clipOffset().y)});
    frames();
    EXPECT_THAT(shown(), ElementsAre(item, item + 1, item + 2, item + 3)) << item;
  }
  EXPECT_EQ(rows(), 8u);
}

TEST_F(TapItemScrollTest, ATabWithoutARowIsNamedOnce) {
  auto& tabs = dynamic_cast<ListTestPanel&>(*panel).tabList;
  logged.clear();
  // Setting the same unknown tab twice must leave a single error in the log.
  for (int i = 0; i < 2; i++) {
    tabs->SetNewTapList({goals, TabItemList(4711)});
    frames();
  }
  EXPECT_THAT(errors(), ElementsAre(testing::HasSubstr("the tab 4711")));
}

TEST_F(TapItemScrollTest, ManyTabsTakeNoMoreRoomThanSeven) {
  auto* tabs = panel->node().findAll<QX_Game_TabList>().at(0).get();
  auto widthOf = [&](int count) {
    QX_Game_TabItem::Tabs all;
    for (int tab = 1; tab <= count; tab++) all.push_back(TabItemList(tab));
    tabs->SetNewTapList(all), frames(2);
    return boundsOf(tabs->node().findAll<Arrangement>().at(0)->node(), tabs->node()).w;
  };
  float ofSix = widthOf(6), ofSeven = widthOf(7);
  EXPECT_GT(ofSeven, ofSix);
  // From the seventh tab on the bar keeps its width, give or take one unit.
  EXPECT_NEAR(widthOf(10), ofSeven, 1);
}

TEST_F(TapItemScrollTest, CanBeFilledAnewWhileItShows) {
  list().count = 5000;
  // SetScrollView gives the old rows back before it makes new ones; otherwise there would be 16
  // now.
  list().SetScrollView();
  frames(3);
  EXPECT_EQ(rows(), 8u);
  list().view().moveRelative({0, 2000});
  frames();
  EXPECT_THAT(shown(), ElementsAre(20, 21, 22, 23));
}

TEST_F(TapItemScrollTest, BringsARowIntoViewWithoutShowingWhatLiesBehindTheLast) {
  RWUIWrap& rowsList = list().list();
  // FocusOn adds this to the way, so at 0 the wanted item stands exactly at the top.
  rowsList.mRiviPos = 0;
  // The second number is the item expected on top. 10000 lines of 100 less a view of 400 end at
  // 999600, so 9997 and 9999 both stop with 9996 on top.
  for (auto [item, first] : {std::pair{50, 50}, {9999, 9996}, {9997, 9996}, {0, 0}}) {
    rowsList.SetFocus(item);
    // The glide takes many frames; the check has to wait until it has settled.
    frames(240);
    EXPECT_THAT(shown(), ElementsAre(first, first + 1, first + 2, first + 3)) << item;
    // Goes elsewhere first, or the direct jump would start where it is meant to arrive.
    rowsList.SetFocusToDirect(500);
    rowsList.SetFocusToDirect(item);
    frames();
    EXPECT_THAT(shown(), ElementsAre(first, first + 1, first + 2, first + 3)) << item;
  }
}

TEST_F(TapItemScrollTest, SpringsBackAtTheEndAndGoesOnAfterwards) {
  ScrollView& view = list().view();
  list().list().SetFocusToDirect(9996);
  frames();
  drag(200, 10);
  frames(240);
  EXPECT_THAT(shown(), ElementsAre(9996, 9997, 9998, 9999));
  // WrapContent has met the last line, which turns the spring on.
  EXPECT_TRUE(view.restrictWithinPanel);
  drag(-280, 10);
  frames(240);
  EXPECT_FALSE(view.restrictWithinPanel);
  // Away from the ends the view may stop between two lines, and then parts of five rows show.
  EXPECT_EQ(shown().size(), 5u);
  EXPECT_LT(shown()[0], 9996);
}

TEST_F(TapItemScrollTest, MakesFullLines) {
  struct Case {
    int items, perLine;
    size_t rows;
  };
  // With several cells in a line, Wanted fills the line and adds a whole one if it was full
  // already: 7 at 4 gives 8, 8 at 4 gives 12 and 0 at 4 gives 4. With one cell it adds nothing.
  for (auto [items, perLine, expected] : {Case{3, 1, 3}, Case{0, 1, 0}, Case{7, 4, 8}, Case{8, 4, 12}, Case{0, 4, 4}}) {
    list().fill(items, perLine);
    frames(3);
    EXPECT_EQ(rows(), expected) << items << " at " << perLine;
    // OnInitializeItem turns off the cells past the last item, so 7 items at 4 leave one of the 8
    // rows hidden.
    auto visible = list().list().node().findAll<ListTestRow>(false);
    EXPECT_EQ(visible.size(), size_t(items)) << items << " at " << perLine;
  }
}

TEST_F(TapItemScrollTest, AListWithoutALineLengthHasOneLine) {
  RWUIWrap& wrap = list().list();
  // A line length of 0 must neither divide by zero nor break the line: the rows stand side by
  // side.
  wrap.SetCellInfo(100, 100, 0);
  wrap.SetMinMaxIndex(50);
  wrap.SetFocus(20);
  wrap.ResetChildPositions();
  wrap.WrapContent();
  // The eight rows stand at x 0 to 700 and y 0, so the index is x / 100.
  for (int i = 0; i < 8; i++) EXPECT_EQ(wrap.GetRealindex(*wrap.Rows()[size_t(i)]), i);
}

TEST_F(TapItemScrollTest, TheTabsSwitchTheLists) {
  EXPECT_EQ(rows(1), 0u);
  EXPECT_EQ(textOf("TapName"), "Mail");  // sorted by the sheet, not by the panel
  // Twice, so that both lists are also filled from rows that were given back before.
  for (int i = 0; i < 2; i++) {
    click("UI/QX_AchiPanel/tabList/grid/1_TabItem002");
    frames();
    EXPECT_THAT(shown(1), ElementsAre(0, 1, 2));
    EXPECT_EQ(rows(0), 0u);
    GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(TabItemList::Shop_Gem));  // somebody else's tab
    // The foreign tab is not in thisGroup, so HandleGameEvent returns before it clears anything.
    EXPECT_EQ(rows(1), 3u);
    click("UI/QX_AchiPanel/tabList/grid/1_TabItem001");
    frames();
    EXPECT_EQ(rows(0), 8u);
  }
  auto nodes = world.counts().nodes;
  // Ends on an odd number and so on mails, the tab that was open when the nodes were counted. Rows
  // that were not reused would raise that count.
  for (int i = 0; i < 100; i++)
    GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(i % 2 ? mails : goals));
  frames();
  EXPECT_EQ(world.counts().nodes, nodes);

  panel->EndPanel();
  EXPECT_EQ(Resource::Counts(false).inUse, 0u);
}

// The two badges below outlive the tests and read this whenever they are asked, so a test that
// raises it sets it back to 0.
int unread = 0;
const QX_Game_TabItem::Badge badge(mails, [] { return unread > 0; });
const QX_Game_TabItem::CountBadge number(goals, [] { return unread; });

TEST_F(TapItemScrollTest, ATabWearsWhatItsRoomSays) {
  EXPECT_TRUE(findShown(world, "notice").empty());
  unread = 3;
  GameEventSubject::SendGameEvent(GameEventType::REFRESH_TABITEM_NOTI);
  EXPECT_EQ(findShown(world, "notice").size(), 1u);
  EXPECT_EQ(textOf("tabCountNofi"), "3");
  unread = 0;
}

TEST_F(TapItemScrollTest, TwoPressesInAFrameAreOne) {
  struct Counter {
    int taps = 0;
    void Hear(GameEvent&) { taps++; }
  } counter;
  // Listens only now, after the tap that the panel sent while opening, so that one is not counted.
  GameEventSubject::RegisterHandler(GameEventType::GAMEINFO_TAP, {&counter, &Counter::Hear});
  Vec2 tab = placeOf("1_TabItem002");
  using Kind = InputEvent::Kind;
  // Both presses are handed over at once, before a frame has run.
  device.events = {{Kind::press, tab}, {Kind::release, tab}, {Kind::press, tab}, {Kind::release, tab}};
  frames(3);
  EXPECT_EQ(counter.taps, 1);
}

TEST_F(TapItemScrollTest, ALockedTabExplainsItself) {
  TestAccount account;
  GameManager::Mode = SceneList::Scenario_Loop;
  click("1_TabItem002");
  EXPECT_EQ(textOf("LBText"), "Clear stage 20 first");
  // The locked tab sent no tap that reached the lists: the mails keep their rows.
  EXPECT_EQ(rows(0), 8u);
  ui().EndPanel(UI_PANEL::QX_ToolTip);
  GameManager::Mode = SceneList::Dungeon;
  click("1_TabItem002");
  frames();
  // In this mode the same tab opens, and the mails give their rows back.
  EXPECT_EQ(rows(0), 0u);
}

}  // namespace
