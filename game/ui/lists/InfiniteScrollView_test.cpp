/*
 * Checks that the recycled objects always look like one unbroken list, whatever their heights. The
 * fixture opens a panel with a list whose callbacks read from texts, so a test fills texts first
 * and then calls Init. After each move shown() reads the visible objects back from the scene,
 * compares gaps, numbers and content, and returns the numbers for the test to judge.
 */
#include "game/ui/lists/InfiniteScrollView.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/widgets/Label.h"
#include "game/ui/TestPanels.h"

using testing::ElementsAre;

namespace {

struct InfiniteTestPanel : BasePanel {
  LINK(InfiniteScrollView, messages);
};
REGISTER_COMPONENT(InfiniteTestPanel);

/// Messages of one to five lines, the newest last.
struct InfiniteScrollTest : testing::Test, TestPanels {
  std::vector<std::string> texts;
  Ref<InfiniteScrollView> messages;
  Ref<ScrollView> view;

  InfiniteScrollTest() {
    addTemplate("UI/QX_CodePanel", R"(
<panel class="InfiniteTestPanel">
  <node id="messages" class="InfiniteScrollView" padding="0 10">
    <scroll id="scrollView" rect="0 0 600 600"/>
    <sprite id="OriginItem" picture="Frame_Panel" width="600" height="90" active="false">
      <label name="text" size="24" rect="0 0 560 0" pivot="centre"/>
    </sprite>
    <scrollbar id="scrollbar" vertical="true" rect="310 0 10 600"><sprite id="thumb" width="10"/></scrollbar>
  </node>
</panel>)");
    auto* panel = ui().ShowPanel(UI_PANEL::QX_CodePanel);
    messages = dynamic_cast<InfiniteTestPanel&>(*panel).messages;
    view = panel->node().find<ScrollView>();
    messages->OnGetItemCount = [this] { return int(texts.size()); };
    messages->OnUpdateItem = [this](int index, Node& object) {
      auto* label = object.find<Label>();
      label->setText(texts[size_t(index)]);
      // The height follows the text, so an object changes size whenever it is given another
      // message.
      object.get<Widget>()->setHeight(label->height() + 30);
    };
  }
  void fill(int count) {
    // Only appends, so earlier messages keep their text. Message 7 gets 7 % 5 = 2 more lines,
    // three in all.
    for (int i = int(texts.size()); i < count; i++) {
      std::string text = fmt::format("{}:", i);
      for (int line = 0; line < i % 5; line++) text += "\nand more";
      texts.push_back(text);
    }
  }
  /// The numbers of the messages from the top down. No two may overlap, and none may be missing between them.
  std::vector<int> shown() {
    // Sorted by upper edge, highest first, since the order of the children says nothing about
    // where they stand.
    std::map<float, Node*, std::greater<>> byTop;
    for (auto& child : view->node().children())
      if (child->active() && view->shows(*child->get<Widget>()))
        byTop[child->get<Widget>()->outerArea().top()] = child.held();
    std::vector<int> numbers;
    float above = 1e9f;
    for (auto& [top, object] : byTop) {
      // The padding is 10; the 0.1 less leaves room for rounding.
      EXPECT_LE(top, above - 9.9f);
      if (!numbers.empty()) {
        EXPECT_NEAR(top, above - 10, 0.1f) << "a gap";
      }
      above = object->get<Widget>()->outerArea().y;
      // Bind names each object after its index.
      numbers.push_back(std::stoi(object->name()));
      EXPECT_EQ(object->find<Label>()->text(), texts[size_t(numbers.back())]);
    }
    for (size_t i = 1; i < numbers.size(); i++) EXPECT_EQ(numbers[i], numbers[0] + int(i));
    return numbers;
  }
};

TEST_F(InfiniteScrollTest, ItemsOfDifferentHeightNeverOverlap) {
  fill(300);
  messages->Init();
  frames(3);
  size_t objects = view->node().children().size();
  // Six rows of 100 fill the view of 600, and prepareSize adds two.
  EXPECT_EQ(objects, 8u);
  EXPECT_EQ(shown()[0], 0);
  int last = 0;
  // Steps smaller than an item and steps across several, first towards the later messages and then
  // back.
  for (float step : {70.f, 400.f, -70.f, -400.f})
    for (int i = 0; i < 40; i++) {
      view->moveRelative({0, step});
      // On the way back, a view that had to be pulled into its bounds has reached the beginning.
      if (step < 0 && view->restrictWithinBounds(true)) break;
      auto now = shown();
      ASSERT_FALSE(now.empty()) << i << " by " << step;
      last = std::max(last, now.back());
    }
  EXPECT_GT(last, 100);
  // A single jump far past the beginning, so that one move has to recycle again and again down to
  // message 0.
  view->moveRelative({0, -1e5f});
  view->restrictWithinBounds(true);
  EXPECT_EQ(shown()[0], 0);
  EXPECT_EQ(view->node().children().size(), objects);
}

TEST_F(InfiniteScrollTest, TheNewestStandsAtTheLowerEdge) {
  fill(50);
  messages->Init();
  messages->SetFocus(49);
  frames();
  EXPECT_EQ(shown().back(), 49);
  EXPECT_TRUE(messages->IsVisibleItemFromIndex(49));
  EXPECT_FALSE(messages->IsVisibleItemFromIndex(10));
  // SetFocus leaves the padding of 10 between the item and the edge of the view.
  for (auto& child : view->node().children())
    if (child->name() == "49") EXPECT_NEAR(child->get<Widget>()->outerArea().y - view->clip().y, 10, 0.1f);
}

TEST_F(InfiniteScrollTest, AMessageBeforeTheShownOnesMovesNothing) {
  fill(20);
  messages->Init();
  view->moveRelative({0, 700});
  auto before = shown();
  texts.insert(texts.begin(), "new");
  messages->ResetItemWithOutReposition();
  auto after = shown();
  ASSERT_EQ(after.size(), before.size());
  // The same messages in the same places, each one number higher because of the new one in front.
  EXPECT_EQ(after[0], before[0] + 1);
}

TEST_F(InfiniteScrollTest, FewItemsStandAtTheTop) {
  for (int count : {0, 1, 3}) {
    texts.clear();
    fill(count);
    // Init makes the objects, so it runs only in the first round; the later ones fill the same
    // objects again.
    if (count == 0)
      messages->Init();
    else
      messages->RefreshToFirstItem();
    frames();
    EXPECT_EQ(shown().size(), size_t(count));
    // All three counts are below the 6 in view, so the whole-number division gives 0, and the
    // scroll bar stays at its start.
    EXPECT_EQ(messages->GetContentsSize(0), 0);
    EXPECT_EQ(messages->node().find<ScrollBar>()->value(), 0);
  }
}

}  // namespace
