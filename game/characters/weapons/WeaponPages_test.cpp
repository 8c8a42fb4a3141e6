#include <gmock/gmock.h>

#include "game/characters/collections/weapons/BetterWeapon.h"
#include "game/characters/collections/weapons/StoneInven.h"
#include "game/characters/details/QX_GameInfoPanel.h"
#include "game/characters/weapons/QX_Game_DetailWeapon.h"
#include "game/characters/weapons/QX_Game_RightWeapon.h"
#include "game/characters/weapons/QX_HolyWeaponUpgrade.h"
#include "game/characters/weapons/TestWeapons.h"
#include "game/characters/weapons/conversion/QX_StoneUpPanel.h"
#include "game/characters/weapons/synthesis/QX_SynthesisAllPanel.h"
#include "game/characters/weapons/synthesis/QX_SynthesisPanel.h"
#include "game/characters/weapons/transcendence/Item_TranscendenceShop.h"
#include "game/characters/weapons/transcendence/QX_TranscendencePanel.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/TestQuests.h"

namespace {

using App::Enum::STATS;
using testing::ElementsAre;
using testing::IsEmpty;

/// The weapon page of hero 1001 in a panel of its own.
struct WeaponPages : testing::Test, TestWeapons {
  PriceAsset& stones = purse(REWARD_TYPE::STONE);

  WeaponPages() { account->characters->AddPC(1001, nullptr, false); }
  void setStones(int count) {
    stones.ResetRemainingAmount(true);
    stones.AddCost(count, true);
  }
  QX_Game_RightWeapon::List list() { return QX_Game_RightWeapon::ArmsOf(1001); }
  void openPage(const char* page = "WeaponPage", TabItemList tab = TabItemList::Upgrade_Weapon) {
    QX_GameInfoPanel::TapItem = tab;
    addPanel(UI_PANEL::QX_HelpPanel, fmt::format("<use path='UI/Details/{}'/>", page));
    ui().ShowPanel(UI_PANEL::QX_HelpPanel);
    choose(1001);
  }
  void choose(int hero) {
    GameEventSubject::SendGameEvent(GameEventType::CHARACTER_SELECT_BOTTOM_LIST, hero);
    frames(5);
  }
};

TEST_F(WeaponPages, OfAHeroStandFromCommonToHoly) {
  std::vector<int> ids;
  for (auto* row : list()) ids.push_back(row->ID % 1000);
  std::vector<int> all(21);
  std::iota(all.begin(), all.end(), 1);
  EXPECT_EQ(ids, all);
}

TEST_F(WeaponPages, ThePlanOfRaisingAllEndsAtTheFirstLevelThatIsTooDear) {
  own(1001, 5), own(1002, 50), own(1005, 50);
  weapons().TryGetValue(1001)->SetEquip(false);
  const int grade = weapons().TryGetValue(1005)->ArmsData->Grade;
  const auto& prices = Excel::SheetList::Inst->dic_ArmsLvUp->TryGetValue(grade)->StoneCost;  // of a level
  const int two = prices[0] + prices[1];
  setStones(two);
  auto plan = QX_Game_RightWeapon::SetWeaponTotalUpgradeList(list());
  EXPECT_THAT(plan.weapons, ElementsAre(1005));
  EXPECT_EQ(plan.stones, two);
  account->AccountState.Set(STATS::AC_WEAPONSTONE_DECREASE, BigIntegerExtend(0.25f));
  EXPECT_EQ(QX_Game_RightWeapon::SetWeaponTotalUpgradeList(list()).stones, BigIntegerExtend(0.75f * float(two)));
  EXPECT_EQ(QX_Game_RightWeapon::LevelUp(plan), 2);
  EXPECT_EQ(weapons().GetHaveWeaponLevel(1005), 3);
  EXPECT_EQ(stones.Value(), two - prices[0] * 3 / 4 - prices[1] * 3 / 4);  // whole stones

  own(1005, 50, 40);  // at its limit, and then beyond
  EXPECT_THAT(QX_Game_RightWeapon::SetWeaponTotalUpgradeList(list()).weapons, testing::Not(testing::Contains(1005)));
  weapons().TryGetValue(1005)->transcendenceLv = 1;
  setStones(1000);
  EXPECT_THAT(QX_Game_RightWeapon::SetWeaponTotalUpgradeList(list()).weapons, testing::Contains(1005));
}

TEST_F(WeaponPages, RaisingAllBeginsWithWhatAHeroHoldsOrHadBetterHold) {
  own(1001, 50, 15), own(1002, 50);
  account->characters->TryGetValue(1001)->weapon = 1001;
  weapons().TryGetValue(1001)->SetEquip(true);
  setStones(1000);
  EXPECT_EQ(QX_Game_RightWeapon::SetWeaponTotalUpgradeList(list()).weapons[0], 1001) << "the finer one only lies there";

  openPage();
  own(1005, 50);  // while the page is open
  setStones(
      Excel::SheetList::Inst->dic_ArmsLvUp->TryGetValue(weapons().TryGetValue(1005)->ArmsData->Grade)->StoneCost[0]);
  click("LevelUpAll");
  frames(5);
  click("Btn_Confirm");
  EXPECT_EQ(weapons().GetHaveWeaponLevel(1005), 2) << "it strikes harder than what he holds";
}

TEST_F(WeaponPages, TheOneThatWouldStrikeHardestHasAMark) {
  own(1001, 1, 12), own(1002, 1), own(1004, 0, 1);
  Character& hero = *account->characters->TryGetValue(1001);
  hero.weapon = 1001;
  EXPECT_EQ(BetterWeaponFor(hero), nullptr) << "a fine one of level 1 is worse than this one of level 12";
  own(1008, 1);
  ASSERT_TRUE(BetterWeaponFor(hero));
  EXPECT_EQ(BetterWeaponFor(hero)->Idx, 1008);
  hero.weapon = 1008;
  EXPECT_EQ(BetterWeaponFor(hero), nullptr);
}

TEST_F(WeaponPages, EachLevelOfRaisingAllCountsForTheGuide) {
  auto& steps = TestSteps::Listen();
  own(1001, 5), own(1002, 5);
  openPage();
  setStones(0);
  choose(1001);
  click("LevelUpAll");
  frames(5);
  EXPECT_TRUE(isOpen(UI_PANEL::QX_ToolTip)) << "he is told where stones come from";
  setStones(60);
  choose(1001);
  click("LevelUpAll");
  frames(5);
  click("Btn_Confirm");
  int levels = weapons().GetHaveWeaponLevel(1001) + weapons().GetHaveWeaponLevel(1002) - 2;
  EXPECT_GT(levels, 1);
  EXPECT_EQ(steps.LastAdd, (TestSteps::Add{GuideQuestControl::GQ_041, levels, 0}));
}

/// What a merge brings counts for the next one, whether the player owns that weapon already or not.
TEST_F(WeaponPages, MergingAllTakesWhatItsButtonSays) {
  struct Case {
    int line, first, second, stones, left;
  };
  for (auto [line, first, second, have, left] : {Case{1000, 40, 2, 380, 0}, Case{2000, 40, -1, 1000, 640},
                                                 Case{3000, 40, 2, 379, 19}, Case{4000, 40, 2, 19, 19}}) {
    account->characters->AddPC(1000 + line / 1000, nullptr, false);
    own(line + 1, first);
    if (second >= 0) own(line + 2, second);
    setStones(have);
    ui().ShowPanel(UI_PANEL::QX_SynthesisAllPanel, {line + 1});
    frames(5);
    std::string price = textOf("ConfirmBtn");
    click("ConfirmBtn");
    frames(5);
    EXPECT_EQ(stones.Value(), left) << have;
    if (have >= 380) EXPECT_EQ(price, std::to_string(have - left));
    EXPECT_FALSE(isOpen(UI_PANEL::QX_SynthesisAllPanel));
  }
}

TEST_F(WeaponPages, MergeOneByOne) {
  own(1001, 7);
  setStones(50);
  using Data = QX_SynthesisPanel::InitData;
  auto open = [&](QX_SynthesisPanel::ItemType type, int id) {
    auto* panel = static_cast<QX_SynthesisPanel*>(ui().ShowPanel(UI_PANEL::QX_SynthesisPanel, {Data{type, id}}));
    frames(5);
    return panel;
  };
  using enum QX_SynthesisPanel::ItemType;
  auto* panel = open(Weapon, 1001);
  panel->IncreaseSyntheCount(), panel->IncreaseSyntheCount();
  EXPECT_EQ(textOf("SyntheCountLabel"), "2");
  EXPECT_EQ(textOf("LeftCount"), "7 [FF3600](-6)[-]");
  click("ConfirmBtn");
  EXPECT_EQ(weapons().GetHaveWeaponCount(1001), 1);
  EXPECT_EQ(weapons().GetHaveWeaponCount(1002), 2);
  EXPECT_EQ(stones.Value(), 10);
  panel->EndPanel();

  // The same panel for something that cannot be merged, or of which there is too little.
  for (auto [type, id] : {std::pair{Weapon, 1020}, {Weapon, 1009}, {Weapon, 77}, {ConveSton, 20104}, {Weapon, 1001}}) {
    panel = open(type, id);
    panel->Confirm();
    panel->EndPanel();
    EXPECT_EQ(stones.Value(), 10) << id;
    EXPECT_EQ(weapons().GetHaveWeaponCount(1002), 2) << id;
  }
  account->stoneInven->AddStoneInven(20101, 11, false);
  panel = open(ConveSton, 20101);
  panel->MaxSyntheCount();
  panel->Confirm();
  EXPECT_EQ(account->stoneInven->GetHaveCount(20101), 1);
  EXPECT_EQ(account->stoneInven->GetHaveCount(20102), 2);
}

TEST_F(WeaponPages, TheChosenOneRisesForCopiesAndStones) {
  own(1001, 3);
  setStones(10);
  openPage();
  EXPECT_EQ(textOf("ConfirBtn"), "10");
  click("ConfirBtn");
  frames(5);
  EXPECT_EQ(weapons().GetHaveWeaponLevel(1001), 2);
  EXPECT_EQ(stones.Value(), 0);
  for (int i = 0; i < 3; i++) GameEventSubject::SendGameEvent(GameEventType::WeaponUpgrade_TutorialCall);
  EXPECT_EQ(weapons().GetHaveWeaponLevel(1001), 2);

  own(1021, 1);  // it has no such price: copies buy it nothing
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_SELECT_WEAPON, 1021);
  GameEventSubject::SendGameEvent(GameEventType::WeaponUpgrade_TutorialCall);
  EXPECT_EQ(weapons().GetHaveWeaponLevel(1021), 1);
  EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(WeaponPages, TheArrowShowsWhatCanRise) {
  own(1001, 50, 19);
  openPage();
  EXPECT_FALSE(findShown(world, "UpgradeWeapon").empty());
  own(1001, 50, 20);  // its last level, unless it goes beyond its limit
  choose(1001);
  EXPECT_TRUE(findShown(world, "UpgradeWeapon").empty());
  weapons().TryGetValue(1001)->transcendenceLv = 1;
  choose(1001);
  EXPECT_FALSE(findShown(world, "UpgradeWeapon").empty());
}

TEST_F(WeaponPages, TheChosenOneStaysWhileOthersChange) {
  own(1001, 2), own(1002, 2);
  openPage();
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_SELECT_WEAPON, 1001);
  std::string chosen = textOf("WeaponName");
  for (auto news : {GameEventType::GAMEINFO_UPGRADE_WEAPON, GameEventType::GAMEINFO_UPDATE_WEAPONUI})
    GameEventSubject::SendGameEvent(news, 1002);
  EXPECT_EQ(textOf("WeaponName"), chosen);
  EXPECT_EQ(findShown(world, "SyntheBtn").size(), 1u);
}

/// From level 10 on each level takes a copy, and raising all of them takes the last one.
TEST_F(WeaponPages, AnyOneThatWasRaisedCanBeHeld) {
  own(1005, 1, 20);
  own(1003, 1);
  setStones(100000);
  openPage();
  QX_Game_RightWeapon::LevelUp({{1005}, 0});
  weapons().AddWeaponInven(1003, -1, false, true);  // merged away
  ASSERT_EQ(weapons().GetHaveWeaponCount(1005), 0);
  for (auto [weapon, buttons] : {std::pair(1005, 1u), std::pair(1003, 0u)}) {
    GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_SELECT_WEAPON, weapon);
    EXPECT_EQ(findShown(world, "EquipBtn").size(), buttons) << weapon;
    EXPECT_TRUE(findShown(world, "SyntheBtn").empty()) << "there is nothing to merge";
  }
}

TEST_F(WeaponPages, AHolyOneIsFoundAndLearnsFromTheLegendaryOnes) {
  for (int id : {1017, 1018, 1019}) own(id, 1, 15);
  own(1020, 1, 14);
  openPage();
  EXPECT_FALSE(weapons().ContainsKey(1021));
  weapons().TryGetValue(1020)->Level = 15;
  choose(1001);
  ASSERT_TRUE(weapons().ContainsKey(1021));
  int held = 0, needed = 0;
  QX_Game_InfoWeapon::GetHolyWeaponExp(1021, held, needed);
  EXPECT_EQ(held, 165);
  EXPECT_EQ(needed, 14);

  account->stoneInven->AddStoneInven(20103, 9, false);
  auto* panel = static_cast<QX_HolyWeaponUpgrade*>(ui().ShowPanel(UI_PANEL::QX_HolyWeaponUpgrade, {1021}));
  for (int i = 0; i < 9; i++) panel->OnClick_Confirm();
  // 14 + 18 + 22 + 26 + 30 + 34 of 165 leave 21, and the next step takes 38. It cost five stones, and then two.
  EXPECT_EQ(weapons().GetHaveWeaponLevel(1021), 7);
  EXPECT_EQ(account->stoneInven->GetHaveCount(20103), 2);
  QX_Game_InfoWeapon::GetHolyWeaponExp(1021, held, needed);
  EXPECT_EQ(held, 21);
}

TEST_F(WeaponPages, AreExchangedOnlyForAllOfTheirPrice) {
  PriceAsset& diamonds = purse(REWARD_TYPE::DIAMOND);
  auto& held = *account->stoneInven;
  auto exchange = [&] {
    auto* panel = static_cast<QX_StoneUpPanel*>(
        ui().ShowPanel(UI_PANEL::QX_StoneUpPanel, {QX_StoneUpPanel::InitData{1001, 1017, 1002, 2017}}));
    if (!panel->IsOpen()) return;
    panel->OnClick_Confirm();
    if (panel->IsOpen()) panel->EndPanel();
    if (isOpen(UI_PANEL::QX_POPUP_PANEL)) ui().EndPanel(UI_PANEL::QX_POPUP_PANEL);
  };
  own(1017, 1);
  diamonds.AddCost(100, true);
  held.AddStoneInven(20104, 1, false), held.AddStoneInven(20204, 1, false);
  exchange();  // a stone is missing, and a copy
  held.AddStoneInven(20204, 1, false);
  exchange();
  EXPECT_EQ(diamonds.Value(), 100);
  own(1017, 2);
  diamonds.Calculator(60);
  exchange();
  EXPECT_EQ(weapons().GetHaveWeaponCount(2017), 0);
  diamonds.AddCost(20, true);
  exchange();
  EXPECT_EQ(weapons().GetHaveWeaponCount(1017), 1);
  EXPECT_EQ(weapons().GetHaveWeaponCount(2017), 1);
  EXPECT_EQ(held.GetHaveCount(20104) + held.GetHaveCount(20204), 0);
  EXPECT_EQ(diamonds.Value(), 10);
}

TEST_F(WeaponPages, GoBeyondTheirLimitFiveTimesADay) {
  PriceAsset& diamonds = purse(REWARD_TYPE::DIAMOND);
  diamonds.AddCost(1000, true);
  TranscendenceData& today = weapons().transcendenceData;
  auto offers = today.weaponId;
  ui().ShowPanel(UI_PANEL::QX_TranscendenceShop);
  frames(5);
  for (int price : {100, 150, 200, 250, 300}) {
    EXPECT_THAT(textOf("PriceRefreshBtn"), testing::StartsWith(std::to_string(price)));
    click("PriceRefreshBtn");
    run(0.5);
    EXPECT_EQ(textOf("Btn_Confirm"), std::to_string(price));
    click("Btn_Confirm");
    run(0.5);
  }
  EXPECT_EQ(diamonds.Value(), 0);
  EXPECT_NE(today.weaponId, offers);
  diamonds.AddCost(100000, true);
  click("PriceRefreshBtn");
  EXPECT_EQ(diamonds.Value(), 100000);

  today.transcendenceCount = 5;
  int weapon = today.weaponId[0];
  own(weapon, 1);
  auto* panel = static_cast<QX_TranscendencePanel*>(ui().ShowPanel(UI_PANEL::QX_TranscendencePanel, {weapon}));
  panel->OnClickConfirm();
  EXPECT_EQ(weapons().TryGetValue(weapon)->transcendenceLv, 0);
  today.transcendenceCount = 4;
  panel->OnClickConfirm();
  EXPECT_EQ(weapons().TryGetValue(weapon)->transcendenceLv, 1);
  EXPECT_TRUE(isOpen(UI_PANEL::QX_TranscendenceRewardPanel));
}

TEST_F(WeaponPages, CallNobodyBeyondTheLimitWhoCanRaiseNothingThere) {
  int weapon = weapons().transcendenceData.weaponId[0];
  EXPECT_FALSE(Item_TranscendenceShop::IsOpenTo(weapon)) << "he has none";
  own(weapon, 1);
  EXPECT_FALSE(Item_TranscendenceShop::IsOpenTo(weapon)) << "he has no diamonds";
  purse(REWARD_TYPE::DIAMOND).AddCost(1000000, true);
  EXPECT_TRUE(Item_TranscendenceShop::IsOpenTo(weapon));
  ASSERT_TRUE(weapons().TryGetValue(weapon)->TryTranscendenceLvUp());
  EXPECT_FALSE(Item_TranscendenceShop::IsOpenTo(weapon)) << "once a day";
}

TEST_F(WeaponPages, ANewDayDoesNotPayTheLastOnesPriceForOtherOffers) {
  PriceAsset& diamonds = purse(REWARD_TYPE::DIAMOND);
  diamonds.AddCost(1000, true);
  ui().ShowPanel(UI_PANEL::QX_TranscendenceShop);
  for (int left : {900, 800}) {
    frames(5);
    click("PriceRefreshBtn");
    run(0.5);
    click("Btn_Confirm");
    EXPECT_EQ(diamonds.Value(), left);
    TimeControl::SetServerTime(TimeControl::CurTime + 86400);
  }
}

}  // namespace
