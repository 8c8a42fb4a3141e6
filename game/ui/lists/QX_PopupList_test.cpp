/*
 * Plays through a ranking choice in a small panel: open the list, tap the disabled row, pick the
 * other one, then go back. The panel's end must leave no pooled object in use.
 */
#include "game/ui/lists/QX_PopupList.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/core/Resource.h"
#include "game/ui/TestPanels.h"

namespace {

struct SelectorTestPanel : BasePanel {
  LINK(QX_PopupList, selector);
};
REGISTER_COMPONENT(SelectorTestPanel);

struct PopupList : testing::Test, TestPanels {
  std::vector<RankingType> chosen;
  SelectorTestPanel& open() {
    // The test must have replaced the QX_CodePanel template by now, or this cast throws.
    auto& panel = dynamic_cast<SelectorTestPanel&>(*ui().ShowPanel(UI_PANEL::QX_CodePanel));
    panel.selector->CreateList({RankingType::PVPRANKING, RankingType::StageRanking}, RankingType::StageRanking,
                               [this](RankingType type) { chosen.push_back(type); });
    frames();
    return panel;
  }
};

TEST_F(PopupList, OffersAllButTheChosenOne) {
  addTemplate("UI/QX_CodePanel",
              "<panel class='SelectorTestPanel'><use id='selector' path='UI/Parts/Selector' at='0 200'/></panel>");
  // The second round shows that a reopened panel starts from StageRanking again, whatever was
  // picked before.
  for (int i = 0; i < 2; i++) {
    SelectorTestPanel& panel = open();
    EXPECT_EQ(textOf("btnLabel"), "Stages");
    click("OnClick");
    frames(2);
    // Its row is disabled, so the callback must stay silent.
    click("002_StageRanking");  // chosen already
    EXPECT_THAT(chosen, testing::IsEmpty());
    click("001_PVPRANKING");
    EXPECT_THAT(chosen, testing::ElementsAre(RankingType::PVPRANKING));
    EXPECT_EQ(textOf("btnLabel"), "Arena");
    EXPECT_EQ(textOf("001_PVPRANKING"), "") << "it has closed";
    click("OnClick");
    frames(2);
    click("002_StageRanking");
    EXPECT_EQ(chosen.size(), 2u);
    chosen.clear();
    panel.EndPanel();
    EXPECT_EQ(Resource::Counts(false).inUse, 0u);
  }
}

}  // namespace
