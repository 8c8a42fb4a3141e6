/*
 * Tests the gauges and the news ticker on a panel built from the parts' templates. The fixture
 * opens it and lets two frames pass; the tests then set values and read back what the widgets
 * show. Shine and ticker depend on time, so the panel itself moves TimeControl on in its update.
 */
#include "game/ui/parts/Gauges.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/core/time/TimeControl.h"
#include "game/ui/TestPanels.h"
#include "game/ui/parts/ScrollText.h"

namespace {

struct GaugeTestPanel : BasePanel {
  LINK(GuageEffectOn, exp);
  LINK(GuageSlice, waves);
  LINK(ScrollText, news);
  void update() override { TimeControl::UpdateTime(); }
};
REGISTER_COMPONENT(GaugeTestPanel);

struct Gauges : testing::Test, TestPanels {
  Ref<GaugeTestPanel> panel;
  Gauges() {
    addTemplate("UI/QX_CodePanel", R"(
<panel class="GaugeTestPanel">
  <use id="exp" path="UI/Parts/Gauge" at="0 200"/>
  <use id="waves" path="UI/Parts/BlockGauge" at="0 100"/>
  <use id="news" path="UI/Parts/Ticker" at="0 -100" width="600"/>
</panel>)");
    panel = dynamic_cast<GaugeTestPanel*>(ui().ShowPanel(UI_PANEL::QX_CodePanel));
    frames(2);
  }
  /// One letter for each block that shows: done, current, or none yet.
  std::string blocks() {
    std::string all;
    // Hidden blocks are skipped, as GuageSlice keeps them for later. The two colours differ from
    // the defaults of GuageSlice, so they have to match what the template sets.
    for (auto& child : panel->waves->node().children())
      if (auto* block = child->active() ? child->get<Sprite>() : nullptr)
        all += block->color() == *Color::parse("7ED957") ? 'd' : block->color() == *Color::parse("FFC44D") ? 'c' : '-';
    return all;
  }
  float textAt() { return panel->news->node().find<Label>()->node().position().x; }
};

TEST_F(Gauges, ABarShowsItsPart) {
  auto& bar = *panel->exp->node().get<ProgressBar>();
  struct Case {
    int level, most;
    float shows;
  };
  // 12/10 fills the bar and no more, yet the label, read after this last case, keeps the real
  // numbers.
  for (auto [level, most, shows] :
       {Case{3, 10, 0.3f}, Case{0, 10, 0}, Case{5, 0, 0}, Case{-1, -1, 0}, Case{12, 10, 1}}) {
    panel->exp->SetGuagePosition(level, most);
    EXPECT_FLOAT_EQ(bar.value(), shows) << level << "/" << most;
  }
  EXPECT_EQ(textOf("LB_Upgrade"), "12/10");
}

TEST_F(Gauges, BlocksFillUp) {
  panel->waves->SetGuagePosition(2, 5);
  EXPECT_EQ(blocks(), "ddc--");
  panel->waves->SetGuagePosition(0, 3);
  EXPECT_EQ(blocks(), "c--");
  for (int tenth = 0; tenth <= 10; tenth++) {
    panel->waves->SetGuagePosition(float(tenth) / 10, 10, true);
    EXPECT_EQ(blocks(), std::string(size_t(tenth), 'd') + std::string(size_t(10 - tenth), '-')) << tenth;
  }
  // 0.41 of ten blocks is 4.1, and a block that is only begun counts as filled.
  panel->waves->SetGuagePosition(0.41f, 10, false);
  EXPECT_EQ(blocks(), "ccccc-----");
}

TEST_F(Gauges, AShineCrossesAndWaits) {
  ui().EndPanel(UI_PANEL::QX_CodePanel);
  // exp, waves and news are here because GaugeTestPanel links them as required.
  addTemplate("UI/Common/QX_TimePanel", R"(
<panel class="GaugeTestPanel">
  <use id="exp" path="UI/Parts/Gauge" at="0 200"/> <use id="waves" path="UI/Parts/BlockGauge" at="0 100"/> <use id="news" path="UI/Parts/Ticker"/>
  <node class="GuageEffectMove" at="10 0"><sprite id="viewSprite" picture="Shine" rect="0 0 48 20"/><widget id="GuageSprite" rect="0 0 150 20"/></node>
</panel>)");
  auto* shine = ui().ShowPanel(UI_PANEL::QX_TimePanel)->node().find<GuageEffectMove>();
  Node* seen = shine->node().child(size_t(0));
  frames(2);
  float before = shine->node().position().x;
  // Half of the 1.5 seconds, thus half of the width of 150.
  run(0.75);
  EXPECT_NEAR(shine->node().position().x - before, 75, 3);
  EXPECT_TRUE(seen->active());
  // About 1.55 seconds in: after the end at 1.5 and before the next start at 1.7. Another 0.2
  // lands in the second sweep.
  run(0.8);
  EXPECT_FALSE(seen->active());
  run(0.2);
  EXPECT_TRUE(seen->active());
}

TEST_F(Gauges, ALongNewsCrossesAndAShortOneRests) {
  panel->news->SetTextSetting("Short", 8);
  run(3);
  EXPECT_EQ(textAt(), 0);

  std::string text;
  for (int i = 0; i < 12; i++) text += "Somebody found a legendary sword. ";
  panel->news->SetTextSetting(text, 8);  // after a short one, too
  frames(2);
  float room = panel->news->node().find<Panel>()->width(), length = panel->news->node().find<Label>()->width();
  float start = textAt();
  EXPECT_NEAR(start, room / 2, 1);
  run(4);
  EXPECT_NEAR(start - textAt(), 4 * 45, 1);
  // The whole way is room plus length at 45 units a second; 4 seconds of it are done, and 0.1 more
  // puts the text past its end.
  run((room + length) / 45 - 4 + 0.1);
  EXPECT_LT(textAt() + length, -room / 2);  // gone
  // About 0.9 of the 1 second pause is over. The next 0.3 bring the text back, and some 0.2
  // seconds of new travel, 9 units, stay within the tolerance of 10.
  run(0.8);
  EXPECT_LT(textAt() + length, -room / 2);
  run(0.3);
  EXPECT_NEAR(textAt(), start, 10);
  panel->news->SetTextSetting("");
  EXPECT_FALSE(panel->news->active());
}

}  // namespace
