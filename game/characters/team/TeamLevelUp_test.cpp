#include <gtest/gtest.h>

#include "engine/templates/Templates.h"
#include "game/account/TestAccount.h"
#include "game/characters/team/LevelUpPrice.h"
#include "game/characters/team/QX_Press_Upgrade.h"
#include "game/characters/team/QX_TeamLevelUp_Upgrade.h"
#include "game/characters/team/QX_TeamSetting.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/tutorial/DefeatAdvice.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/ui/TestPanels.h"

using Steps = LevelUpPrice::Steps;
using End = LevelUpPrice::End;

/// Each level costs ten times its number; the table ends at 30, and 25 waits for the others.
struct LevelPrices : testing::Test, TestGame, TestSheets {
  TestAccount account;

  LevelPrices() {
    std::string prices;
    for (int level = 1; level < 30; level++) prices += fmt::format("{}\t{}\t{}\t", level, level + 1, level * 10);
    tables->dic_CharLvUp = Excel::TableReader::Read<Excel::CharLvUpDic>(prices);
    tables->dic_LvUpLimit = Excel::TableReader::Read<Excel::LvUpLimitDic>("1\t3\t0\t2\t99\t99\t");
    tables->dic_CONST->nCharacter_LevelGaugeValue = 10;
    tables->dic_CONST->LevelCountValue = 10;
    account->characters->Data.clear();
    account.Own(1001).Level = 21;
  }
};

TEST_F(LevelPrices, AreWhatAPressBuys) {
  struct Case {
    const char* what;
    int from;
    Steps steps;
    int gold;
    End end;
    int levels, cost;
  };
  account.Own(1002).Level = 30;
  for (auto& [what, from, steps, gold, end, levels, cost] : {
           Case{"one, affordable or not", 5, Steps::Basic, 0, End::price, 1, 50},
           Case{"ten", 1, Steps::Level, 100000, End::price, 10, 550},
           Case{"as many as the gold covers", 1, Steps::Level, 65, End::price, 3, 60},
           Case{"none: the price of one", 3, Steps::Level, 29, End::price, 0, 30},
           Case{"all", 1, Steps::Max, 1000, End::price, 13, 910},
           Case{"all, to the end of the table", 25, Steps::Max, 100000, End::price, 5, 1350},
           Case{"the end", 30, Steps::Basic, 100000, End::max, 0, 0},
       }) {
    LevelUpPrice price = LevelUpPrice::Of(from, steps, gold);
    EXPECT_EQ(price.end, end) << what;
    EXPECT_EQ(price.levels, levels) << what;
    EXPECT_EQ(price.cost, BigIntegerExtend(cost)) << what;
  }
  account.Own(1003).Level = 1;  // everybody else waits for him at the third level
  EXPECT_EQ(LevelUpPrice::Of(21, Steps::Basic, 100000).end, End::lock);
  EXPECT_EQ(LevelUpPrice::Of(15, Steps::Max, 100000).levels, 6);
}

/// 550 gold lift somebody from the first level to the eleventh, and 1,760 from the eleventh to the twenty-second.
TEST_F(LevelPrices, AreNamedToWhoeverHasNotSpentAnything) {
  Excel::Tutorial advice{};
  advice.value = "GoldWouldDoubleUs";
  tables->dic_LvUpLimit = Excel::TableReader::Read<Excel::LvUpLimitDic>("1\t99\t99\t");  // nobody waits for others
  Character &first = account.Own(1001), &second = account.Own(1002);
  first.pos = 0, second.pos = 1;
  PriceAsset& gold = account->assets->Assets(REWARD_TYPE::GOLD);
  for (auto [low, high, purse, helps] :
       {std::tuple(1, 1, 549, false), {1, 1, 550, true}, {1, 11, 1759, false}, {1, 11, 1760, true}}) {
    first.Level = low, second.Level = high;
    gold.ResetRemainingAmount(true);
    gold.AddCost(purse, true);
    EXPECT_EQ(DefeatAdvice::Helps(advice), helps) << high << " with " << purse;
  }
}

/// Whoever rises by himself while the question stands is neither raised beyond it, nor for more.
TEST_F(LevelPrices, HoldWhatWasAgreedTo) {
  LevelUpPrice asked = LevelUpPrice::Of(1, Steps::Max, 1000);
  LevelUpPrice later = LevelUpPrice::UpTo(6, 1 + asked.levels, asked.cost);
  EXPECT_EQ(later.levels, 8);
  EXPECT_EQ(later.cost, BigIntegerExtend(760));
  EXPECT_EQ(LevelUpPrice::UpTo(20, 1 + asked.levels, asked.cost).levels, 0);
  account->AccountState.Set(App::Enum::STATS::AC_LEVELUP_GOLD_DECREASE, BigIntegerExtend(0.25f));
  EXPECT_EQ(LevelUpPrice::Of(1, Steps::Basic, 0).cost, BigIntegerExtend(7.5f));
}

struct PressButton : testing::Test, TestPanels {
  int steps = 0, releases = 0;
  Ref<QX_Press_Upgrade> button;

  PressButton() {
    addPanel(UI_PANEL::QX_HelpPanel, "<use name='held' class='QX_Press_Upgrade' path='UI/Parts/Button'/>");
    open();
  }
  void open() {
    button = ui().ShowPanel(UI_PANEL::QX_HelpPanel)->node().find<QX_Press_Upgrade>();
    button->SetEventDelegate([this] { steps++; }, [this] { releases++; });
    button->SetEnable(true);
    frames(10);
  }
};

TEST_F(PressButton, BuysFasterTheLongerItIsHeld) {
  click("held");
  EXPECT_EQ(steps, 1);
  EXPECT_EQ(releases, 1);
  run(0.5);
  press("held");
  run(2);
  EXPECT_NEAR(steps - 1, 24, 1);
  release();
  run(1);
  EXPECT_NEAR(steps - 1, 24, 1);
  EXPECT_EQ(releases, 2);
}

/// A panel is opened again and again: what was held when it closed must not go on by itself.
TEST_F(PressButton, ClosedBelowTheFingerIsLetGo) {
  press("held");
  run(0.3);
  ui().EndPanel(UI_PANEL::QX_HelpPanel);
  frames(5);
  EXPECT_EQ(releases, 1);
  int before = steps;
  open();
  run(1);
  EXPECT_EQ(steps, before);
}

TEST(PartyPlaces, AreTakenAndLeftByATap) {
  struct Case {
    const char* what;
    std::vector<int> party, forced;
    int tapped;
    std::vector<int> after;
    bool changed = true;
  };
  for (auto& [what, party, forced, tapped, after, changed] : {
           Case{"takes the first free place", {1, -1, -1}, {}, 3, {1, 3, -1}},
           Case{"leaves", {1, 3, -1}, {}, 1, {-1, 3, -1}},
           Case{"finds none", {1, 2, 3}, {}, 4, {1, 2, 3}, false},
           Case{"must fight: comes first", {2, -1, -1}, {9}, 9, {9, 2, -1}},
           Case{"must fight: stays", {9, 2, -1}, {9}, 9, {9, 2, -1}},
           Case{"must fight: comes forward", {2, 9, -1}, {9}, 9, {9, 2, -1}},
           Case{"stands in a reserved place, and leaves it", {2, 9, -1}, {9}, 2, {-1, 9, -1}},
           Case{"nobody has a place", {}, {9}, 9, {}, false},
       }) {
    std::vector<int> now = party;
    EXPECT_EQ(QX_TeamSetting::Toggle(now, forced, tapped), changed) << what;
    EXPECT_EQ(now, after) << what;
  }
}
