#include <gtest/gtest.h>

#include "game/characters/TestScreens.h"
#include "game/characters/collections/bonuses/AccessoryControl.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/collections/heroes/Season2SkillCard.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/details/Lack.h"
#include "game/characters/details/QX_GameInfoPanel.h"
#include "game/characters/details/abilities/AbilityLook.h"
#include "game/characters/details/abilities/AbilityPrice.h"
#include "game/characters/details/accessories/QX_Game_AccessoryUpdate.h"
#include "game/characters/details/season2/QX_LearnSkillPanel.h"
#include "game/characters/details/skills/QX_Game_SkillUpgrade.h"
#include "game/characters/details/skills/SkillTexts.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/heroes/Abilities.h"
#include "game/tables/heroes/Accessories.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Relics.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/sheets/TestTable.h"
#include "game/tables/texts/LocalizationUI.h"

using enum TabItemList;

namespace {

/// The page over the shipped sheets, for somebody who owns the touch hero, 1001 and 1002.
struct HeroPage : TestScreens {
  static inline int selected = -1;

  HeroPage() : TestScreens({1001, 1002}) {
    EXPECT_EQ(QX_GameInfoPanel::TapItem, Upgrade_Character);  // whatever the game before has looked at
    GameEventSubject::RegisterHandler(
        GameEventType::CHARACTER_SELECT_BOTTOM_LIST, +[](GameEvent& ge) { selected = ge.ReadInt(); });
  }

  Character& hero(int id) { return *Account::Inst->characters->TryGetValue(id); }
  PriceAsset& purse(REWARD_TYPE type) { return Account::Inst->assets->Assets(type); }
  void open(const PanelData& data = {}) {
    ui().ShowPanel(UI_PANEL::QX_GameInfoPanel, data);
    frames(20);
  }
  void tab(TabItemList to) {
    GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(to));
    frames(3);
  }
  void select(int id) { GameEventSubject::SendGameEvent(GameEventType::CHARACTER_SELECT_BOTTOM_LIST, id); }
};

TEST_F(HeroPage, KnowsWhomEachTabIsAbout) {
  open({Upgrade_Character, true});
  EXPECT_EQ(selected, 1000);
  tab(Upgrade_Weapon);        // he has none there
  EXPECT_EQ(selected, 1001);  // the barricade has none, either
  select(1002);
  tab(Upgrade_MemorialList);
  EXPECT_EQ(selected, 1000);
  tab(Upgrade_WeaponConversion);
  EXPECT_EQ(selected, 1002);
  ui().EndPanel(UI_PANEL::QX_GameInfoPanel);
  open();
  EXPECT_EQ(QX_GameInfoPanel::TapItem, Upgrade_WeaponConversion);
}

TEST_F(HeroPage, ShowsWhoseAbilitiesTheyAreAgainAfterTheOdds) {
  open({Upgrade_CharacterAbility});
  for (bool isLeft : {false, true}) {
    click("OnClick_ViewProbabilityInfo");
    frames(3);
    EXPECT_TRUE(findShown(world, "CharacterName").empty());
    if (isLeft) tab(Upgrade_Character), tab(Upgrade_CharacterAbility);
    if (!isLeft) select(1002), frames(3);
    EXPECT_EQ(textOf("CharacterName"), hero(1002).PlayerSheet()->Name.ToString());
  }
}

TEST_F(HeroPage, RaisesGradesWhileTheButtonIsHeld) {
  purse(REWARD_TYPE::KARMA).AddCost(30 + 90 + 270 + 810 + 5, true);
  open({Upgrade_Character, true});
  press("ConfirBtn");
  run(3);
  EXPECT_EQ(hero(1000).OriginGrade, 5);
  EXPECT_EQ(purse(REWARD_TYPE::KARMA).Value(), 5);
  EXPECT_FALSE(Account::Inst->statusUpdate);
  ui().EndPanel(UI_PANEL::QX_GameInfoPanel);  // the finger is still down
  EXPECT_TRUE(Account::Inst->statusUpdate);
}

TEST_F(HeroPage, SaysThatOthersMustFollowFirst) {
  purse(REWARD_TYPE::KARMA).AddCost(1e9, true);
  for (int id : {1000, 1001, 1002}) hero(id).OriginGrade = id == 1002 ? 9 : 10;
  open({Upgrade_Character, true});
  EXPECT_EQ(textOf("ConfirBtn"), LocalizationUI::GetUiText("LevelUpButtonText_LOCK"));
  select(1002);
  click("ConfirBtn");
  EXPECT_EQ(hero(1002).OriginGrade, 10);
  select(1000);
  frames(10);
  click("ConfirBtn");
  EXPECT_EQ(hero(1000).OriginGrade, 11);
}

TEST_F(HeroPage, SendsNobodyIntoTheShopForKarmaBeforeItHasSome) {
  auto lacks = [](const char* text) { return FormatText(LocalizationUI::GetUiText(text), "Karma"); };
  EXPECT_EQ(TextOfLack(REWARD_TYPE::KARMA), lacks("UI_LACKS_ONLY"));
  Account::Inst->loopStageNum->MaxClearStage = 400;
  EXPECT_EQ(TextOfLack(REWARD_TYPE::KARMA), lacks("UI_LACKS"));
}

TEST_F(HeroPage, ShowsAccessoriesWhenTheyWereTheLastPage) {
  open({Upgrade_AccessoryList});
  EXPECT_FALSE(findShown(world, "Cinder Ring").empty() && findShown(world, "AcceName_01").empty());
}

TEST_F(HeroPage, CountsAMemorialAsSoonAsItIsOpen) {
  purse(REWARD_TYPE::DIAMOND).AddCost(50, true);
  open({Upgrade_MemorialList});
  EXPECT_FALSE(Account::Inst->statusUpdate);
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_MEMORIAL_SKILL_REFRESH);
  EXPECT_FALSE(Account::Inst->statusUpdate);
  const Excel::Relic& first = *Account::Inst->accountSkill->GetCurrentOpen_MemorialIndex();
  Account::Inst->accountSkill->OpenNewSkillMemorial(first);
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_MEMORIAL_SKILL_REFRESH);
  EXPECT_EQ(Account::Inst->accountSkill->TryGetValueMemorial(first.ID)->level, 1);
  EXPECT_TRUE(Account::Inst->statusUpdate);
}

TEST_F(HeroPage, AsksBeforeAMemorialIsPaid) {
  purse(REWARD_TYPE::DIAMOND).AddCost(100, true);
  open({Upgrade_MemorialList});
  const Excel::Relic& first = *Account::Inst->accountSkill->GetCurrentOpen_MemorialIndex();
  auto press = [this](const char* button) { click(button), frames(30); };
  press("uIEvent");
  back();
  EXPECT_EQ(purse(REWARD_TYPE::DIAMOND).Value(), 100);
  press("uIEvent");
  press("Btn_Confirm");
  EXPECT_TRUE(Account::Inst->accountSkill->TryGetValueMemorial(first.ID));
  EXPECT_EQ(purse(REWARD_TYPE::DIAMOND).Value(), 100 - first.OpenCount);
}

TEST_F(HeroPage, TakesOnlyLearnedSkillsAlong) {
  open({Upgrade_Character, true});
  click("OnClick_SeasonSkill");
  auto tapSlot = [&] {
    auto slots = findShown(world, "EquipSkills");
    ASSERT_EQ(whatCovers(slots[2]), "");
    hand(InputEvent::Kind::press, slots[2].rect.centre());
    release();
    run(0.5);
  };
  auto choose = [](int skill) {
    GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TOUCHHERO_SEASON2_SKILL_LIST_SELECT, skill);
  };
  hero(1000).active["303001"] = 1;
  choose(303001);
  click("EquipConfirm");
  frames(10);
  choose(304001);  // another one, never learned
  tapSlot();
  EXPECT_TRUE(hero(1000).s2EquipSkill.empty());
  choose(303001);
  tapSlot();
  ASSERT_EQ(hero(1000).s2EquipSkill.size(), 1u);
  EXPECT_EQ(hero(1000).s2EquipSkill.begin()->second, 303001);
}

TEST_F(HeroPage, ShowsOfASkillToComeWhatItsFirstLevelDoes) {
  auto& skill = *Excel::SheetList::Inst->dic_Active->TryGetValue(303001);
  EXPECT_EQ(SkillTexts::Value(skill, 0), SkillTexts::Value(skill, 1));
  EXPECT_NE(SkillTexts::Value(skill, 1), SkillTexts::Value(skill, 2));
}

TEST_F(HeroPage, LearnsASkillAndRaisesIt) {
  constexpr int skill = 303001;
  Account::Inst->weaponInven->AddWeaponInven(1001, 3, true, false);
  purse(REWARD_TYPE::KARMA).AddCost(1200, true);
  Account::Inst->s2SkillCard->AddCount(skill, 2);
  int copies = Account::Inst->weaponInven->TryGetValue(1001)->Count;
  auto popup = [&](int type) {
    auto* panel = ui().ShowPanel(UI_PANEL::QX_LearnSkillPanel, {type, 1000, skill});
    frames(20);
    return static_cast<QX_LearnSkillPanel*>(panel);
  };
  popup(QX_LearnSkillPanel::Learn)->OnClick_Confirm();
  EXPECT_EQ(hero(1000).GetActiveSkillLevel(skill), 1);
  EXPECT_EQ(Account::Inst->weaponInven->TryGetValue(1001)->Count, copies - 3);
  EXPECT_EQ(purse(REWARD_TYPE::KARMA).Value(), 200);
  popup(QX_LearnSkillPanel::Upgrade)->OnClick_Confirm();
  EXPECT_EQ(hero(1000).GetActiveSkillLevel(skill), 2);
  EXPECT_EQ(purse(REWARD_TYPE::KARMA).Value(), 0);
  EXPECT_TRUE(isOpen(UI_PANEL::SmallConnectPanel));
  ui().EndPanel(UI_PANEL::QX_LearnSkillPanel);
  EXPECT_FALSE(isOpen(UI_PANEL::SmallConnectPanel));
}

TEST_F(HeroPage, AsksBeforeAPlaceForAnAbilityIsPaid) {
  Account::Inst->loopStageNum->MaxClearStage = 400;
  purse(REWARD_TYPE::DIAMOND).AddCost(500, true);
  open({Upgrade_CharacterAbility, true});
  select(1001);
  frames(20);
  auto& abilities = hero(1001).abilityPassive;
  auto press = [this](const char* button) { click(button), frames(30); };
  press("StateObjects/ConfirmBtn");
  EXPECT_EQ(abilities.size(), 1u) << "the first one is free";
  press("StateObjects/ConfirmBtn");
  back();
  EXPECT_EQ(abilities.size(), 1u);
  EXPECT_EQ(purse(REWARD_TYPE::DIAMOND).Value(), 500);
  press("StateObjects/ConfirmBtn");
  press("Btn_Confirm");
  EXPECT_EQ(abilities.size(), 2u);
  EXPECT_EQ(purse(REWARD_TYPE::DIAMOND).Value(), 450);
  press("StateObjects/ConfirmBtn");
  select(1002);  // the same row now shows another hero's place
  press("Btn_Confirm");
  EXPECT_EQ(abilities.size(), 2u);
  EXPECT_TRUE(hero(1002).abilityPassive.empty());
  EXPECT_EQ(purse(REWARD_TYPE::DIAMOND).Value(), 450);
}

TEST_F(HeroPage, AddsUpWhatTwoLinesOfAPriceAskFor) {
  purse(REWARD_TYPE::KARMA).AddCost(100, true);
  SkillCost cost{{{REWARD_TYPE::KARMA, 0, 60}, {REWARD_TYPE::KARMA, 1, 40}}};
  EXPECT_TRUE(cost.IsCovered());
  cost.lines[1].count = 41;
  EXPECT_FALSE(cost.IsCovered());
}

TEST_F(HeroPage, ReinforcesAccessoriesByChance) {
  sheets->dic_AccessoryReinforceRatio = TestTable<Excel::AccessoryReinforceRatioDic>(
      {"ID=1 ReinforceRatioGroupID=1 ReinforceRatioMinusMinValue=0 ReinforceRatioMinusMaxValue=9999 contains=0.4"});
  Excel::AccessoryList row = sheets->dic_AccessoryList->Values()[0];
  row.MaxLevel = 9999;
  constexpr int tries = 2000;
  Account::Inst->Accessory->AddMoney(row.ReinforceCostValue, tries * row.ReinforceCostCount);
  world.random().seed(1);
  using enum QX_Game_AccessoryUpdate::Result;
  for (int i = 0; i < tries; i++) ASSERT_NE(QX_Game_AccessoryUpdate::Reinforce(row), nothing);
  EXPECT_EQ(QX_Game_AccessoryUpdate::Reinforce(row), nothing);
  EXPECT_EQ(Account::Inst->Accessory->GetHaveMoney(row.ReinforceCostValue), 0);
  EXPECT_NEAR(Account::Inst->Accessory->GetLevel(row.ID), tries * 0.4, tries * 0.03);
}

TEST_F(HeroPage, AsksMoreForEachAbilityThatStays) {
  sheets->dic_AbilityGradePrice = TestTable<Excel::AbilityGradePriceDic>(
      {"Idx=1 AbilityGrade=1 AbilitayGradeprice_type=[51] AbilitayGradeprice_Count=[3]",
       "Idx=2 AbilityGrade=2 AbilitayGradeprice_type=[51] AbilitayGradeprice_Count=[5]",
       "Idx=3 AbilityGrade=3 AbilitayGradeprice_type=[4,0] AbilitayGradeprice_Count=[7,9]"});
  sheets->dic_AbilityLockPrice =
      TestTable<Excel::AbilityLockPriceDic>({"Idx=1 lockability_Count=2 Upgrade_Value=1.5 contains=1",
                                             "Idx=2 lockability_Count=3 Upgrade_Value=2 contains=0"});
  auto price = [](std::vector<int> kept) {
    std::string text;
    for (auto& [type, count] : AbilityPrice::Of(kept).dicTotalPrice) text += fmt::format("{}:{} ", type, count);
    return text;
  };
  EXPECT_EQ(price({}), "51:1 ");
  EXPECT_EQ(price({1}), "51:4 ");
  EXPECT_EQ(price({1, 2}), "51:13 ");
  EXPECT_EQ(price({3}), "4:7 ");
  EXPECT_EQ(price({3, 1, 1}), "4:9 51:9 ");
}

TEST(AbilityNumbers, AreRoundedFromTheGamesOwn) {
  auto shown = [](int type, float value, bool up) {
    Excel::AbilityPassiveList row;
    row.AbilityType = type, row.AbilityApplied_Value = value;
    return AbilityLook::Number(row, up);
  };
  EXPECT_EQ(shown(2, 0.3f, true), 30);
  EXPECT_EQ(shown(2, 0.07f, true), 7);
  EXPECT_EQ(shown(2, 0.071f, true), 8);
  EXPECT_EQ(shown(2, 0.071f, false), 7);
  EXPECT_EQ(shown(2, 0.29f, false), 29);
  EXPECT_EQ(shown(16, 2.5f, true), 2);
}

TEST(SkillBar, ShowsHowFarTheGradeIs) {
  EXPECT_FLOAT_EQ(QX_Game_SkillUpgrade::WayTo(6, 3, 4), 1 / 3.f);
  EXPECT_FLOAT_EQ(QX_Game_SkillUpgrade::WayTo(6, 3, 1), 0);
  EXPECT_FLOAT_EQ(QX_Game_SkillUpgrade::WayTo(5, 5, 4), 0);  // two that open together
}

}  // namespace
