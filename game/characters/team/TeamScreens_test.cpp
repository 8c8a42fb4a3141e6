#include <gtest/gtest.h>

#include <random>

#include "game/characters/TestScreens.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/team/LevelUpPrice.h"
#include "game/characters/team/QX_CKPartyList.h"
#include "game/characters/team/QX_TeamLevelUp_Characters.h"
#include "game/characters/team/QX_TeamSetting.h"
#include "game/characters/team/season2/LentStats.h"
#include "game/characters/team/season2/QX_TeamSettingS2.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/events/GameObjectSubject.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/sheets/TestTable.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/lists/TabItemList.h"

namespace {

/// The screens of the team over the shipped sheets, for somebody who owns the touch hero and 1001 to 1006.
struct TeamScreens : TestScreens {
  StringMapCharacter& roster() { return *Account::Inst->characters; }
  Character& hero(int id) { return *roster().TryGetValue(id); }
  PriceAsset& purse(REWARD_TYPE type) { return Account::Inst->assets->Assets(type); }
  template <class Panel = BasePanel>
  Panel* open(UI_PANEL panel, const PanelData& data = {}) {
    auto* opened = dynamic_cast<Panel*>(ui().ShowPanel(panel, data));
    frames(20);
    return opened;
  }
};

TEST_F(TeamScreens, AHeldButtonPaysForEveryLevelAndAsksForStatsOnce) {
  purse(REWARD_TYPE::GOLD).AddCost(100000, true);
  open(UI_PANEL::QX_TeamLevelUp, {TabItemList::TeamLevelUp});
  press("TopUnit/pressBtn");
  run(2);
  int reached = hero(1000).Level;
  EXPECT_NEAR(reached - 1, 24, 1);
  EXPECT_FALSE(Account::Inst->statusUpdate);
  EXPECT_EQ(purse(REWARD_TYPE::GOLD).Value(), 100000 - LevelUpPrice::UpTo(1, reached, 100000).cost);
  back();  // the finger is still down
  EXPECT_TRUE(Account::Inst->statusUpdate);
  open(UI_PANEL::QX_TeamLevelUp);
  run(1);
  EXPECT_EQ(hero(1000).Level, reached);
}

/// Gold is spent and heroes rise elsewhere while a question stands.
TEST_F(TeamScreens, LateAnswersNeverOverspend) {
  std::mt19937 random(7);
  auto upTo = [&](int most) { return int(random() % unsigned(most + 1)); };
  PriceAsset &gold = purse(REWARD_TYPE::GOLD), &tickets = purse(REWARD_TYPE::LevelUp_Ticket);
  open(UI_PANEL::QX_TeamLevelUp, {TabItemList::TeamLevelUp_Max});
  int raised = 0;
  for (int round = 0; round < 200; round++) {
    bool isTicket = round % 4 == 3;
    for (auto& [id, one] : roster()) one->Level = 1 + upTo(100);
    run(3.1);  // the row looks at all that the gold covers every other second
    gold.AddCost(1 + upTo(3000), true);
    tickets.AddCost(1 + upTo(3), true);
    int before = hero(1000).Level, asked = 0;
    if (isTicket) {
      open(UI_PANEL::QX_LevelUp, {1000});
      click("OnClickMax");
    } else {
      LevelUpPrice price = LevelUpPrice::Of(before, LevelUpPrice::Steps::Max, gold.Value());
      if (price.end != LevelUpPrice::End::price || price.levels <= 0) continue;
      asked = before + price.levels;
      click("TopUnit/pressBtn");
      ASSERT_TRUE(isOpen(UI_PANEL::QX_POPUP_PANEL)) << round;
    }
    int meanwhile = upTo(2) ? upTo(30) : 0;
    hero(1000).UpdateChracterlevel(meanwhile);
    if (upTo(1)) gold.Calculator(BigIntegerExtend(upTo(gold.Value().ToFloat())));
    if (upTo(1)) tickets.Calculator(BigIntegerExtend(upTo(tickets.Value().ToFloat())));
    before = hero(1000).Level;
    BigIntegerExtend had = gold.Value(), hadTickets = tickets.Value();
    click(isTicket ? "confirmBtn" : "Btn_Confirm");
    frames(3);
    int after = hero(1000).Level;
    ASSERT_GE(gold.Value(), 0) << round;
    ASSERT_GE(tickets.Value(), 0) << round;
    ASSERT_GE(after, before) << round;
    if (!isTicket) {
      ASSERT_LE(after, std::max(asked, before)) << round;
      ASSERT_EQ(had - gold.Value(), after > before ? LevelUpPrice::UpTo(before, after, had).cost : 0) << round;
    } else if (after == before) {
      ASSERT_EQ(tickets.Value(), hadTickets) << round;
    }
    raised += after > before;
    while (isOpen(UI_PANEL::QX_POPUP_PANEL) || isOpen(UI_PANEL::QX_LevelUp)) back();
  }
  EXPECT_GT(raised, 50);
}

TEST_F(TeamScreens, TheWardrobeOpensWithWhoeverHasSomethingNew) {
  constexpr int maris = 1001, hers = 10012, wren = 1003, wrens = 10035;
  const std::string name = hero(maris).PlayerSheet()->Name;
  Account::Inst->costumeMap->Set(hers);
  Account::Inst->costumeMap->Set(wrens);
  hero(wren).pos = -1;  // who stays at home has had hers for long
  open(UI_PANEL::QX_CostumePanel);
  EXPECT_THAT(textOf("SkinNameLabel"), testing::HasSubstr(name));
  GameEventSubject::SendGameEvent(GameEventType::CHARACTER_SELECT_BOTTOM_LIST, 1000);
  frames(2);
  back();
  open(UI_PANEL::QX_CostumePanel);
  EXPECT_THAT(textOf("SkinNameLabel"), testing::Not(testing::HasSubstr(name))) << "she was looked at before";
}

/// Whatever was true when the look was chosen: it counts what is true when the button is pressed.
TEST_F(TeamScreens, ACostumeIsPaidOnceOrNotAtAll) {
  constexpr int night = 10012, festival = 10013;
  PriceAsset& gems = purse(REWARD_TYPE::DIAMOND);
  auto choose = [&](int look) {
    GameEventSubject::SendGameEvent(GameEventType::COSTUME_SELECT, look, 1001);
    frames(2);
    return findShown(world, "ConfirBtn")[0].node->get<ConfirmBtnControl>();
  };
  auto agree = [&] {
    if (auto* question = UICtrl::Inst->GetComponetPanel<QX_NoticePanel>(UI_PANEL::QX_POPUP_PANEL))
      question->ConfirmBtn(), question->ConfirmBtn();
    frames(5);
  };
  gems.AddCost(300, true);
  open(UI_PANEL::QX_CostumePanel, {1001});
  auto* button = choose(night);
  button->OnClick(), button->OnClick();
  frames(5);
  EXPECT_EQ(gems.Value(), 300) << "he is asked first";
  agree();
  EXPECT_EQ(gems.Value(), 0);
  EXPECT_TRUE(Account::Inst->costumeMap->ContainsKey(night));
  EXPECT_EQ(hero(1001).costume, 0);  // the second press does not dress her

  gems.AddCost(300, true);
  button = choose(festival);
  EXPECT_TRUE(button->IsEnable());
  button->OnClick();
  frames(5);
  gems.Calculator(1);  // spent elsewhere
  agree();
  EXPECT_EQ(gems.Value(), 299);
  EXPECT_FALSE(Account::Inst->costumeMap->ContainsKey(festival));

  gems.AddCost(1, true);
  button = choose(festival);
  button->OnClick();
  frames(5);
  Account::Inst->costumeMap->Set(festival);  // a gift
  agree();
  EXPECT_EQ(gems.Value(), 300);
}

struct Published {
  GameObjectType kind;
  Published(GameObjectType type, std::vector<int> ids) : kind(type) {
    GameObjectSubject::RegisterValue(kind, std::move(ids), 0);
  }
  ~Published() { GameObjectSubject::UnregisterHandler(kind, 0); }
};

TEST_F(TeamScreens, PlacesHeedWhoMustFightAndWhoMayNot) {
  auto party = std::make_shared<std::vector<int>>(std::vector{1001, 1003, -1, -1, -1});
  auto enabled = [&] { return findShown(world, "ConFrimBtn")[0].node->get<ConfirmBtnControl>()->IsEnable(); };
  auto* panel = open<QX_TeamSetting>(UI_PANEL::QX_TeamSetting, {party, false, int(BattleType::CK)});
  EXPECT_FALSE(enabled());  // nothing has changed
  panel->OnClick(1001);
  EXPECT_TRUE(enabled());
  panel->OnClick(1003);
  EXPECT_FALSE(enabled());  // somebody has to fight
  back();
  EXPECT_EQ(*party, (std::vector{1001, 1003, -1, -1, -1}));

  Published banned(GameObjectType::CHARACTER_SPAWN_BAN_POSITION, {1003}),
      forced(GameObjectType::CHARACTER_SPAWN_FORCE_POSITION, {1005});
  panel = open<QX_TeamSetting>(UI_PANEL::QX_TeamSetting, {party, false, int(BattleType::CK)});
  EXPECT_TRUE(enabled());
  panel->OnClick(1005);
  panel->OnClick(1001);
  click("ConFrimBtn");
  frames(3);
  EXPECT_EQ(*party, (std::vector{1005, -1, -1, -1}));
}

TEST_F(TeamScreens, WhoFindsNoRoomInAFullTeamIsToldSo) {
  auto party = std::make_shared<std::vector<int>>(std::vector{1001, 1002, 1003, 1004, 1005});
  open(UI_PANEL::QX_TeamSetting, {party, false, int(BattleType::CK)});
  auto tap = [&](int id) {
    GameEventSubject::SendGameEvent(GameEventType::CHARACTER_SELECT_BOTTOM_LIST, id);
    frames(2);
  };
  tap(1006);
  EXPECT_TRUE(isOpen(UI_PANEL::QX_ToolTip));
  tap(1001);
  EXPECT_FALSE(isOpen(UI_PANEL::QX_ToolTip)) << "there is room now";
}

/// Blue is where a blow reaches what flies.
TEST_F(TeamScreens, InARaidTheFirstThreePlacesAreNotBlue) {
  auto* panel = open(UI_PANEL::QX_RaidTeamSetting);
  ASSERT_TRUE(panel);
  std::vector<bool> blue;
  for (auto& figure : panel->node().findAll<QX_TeamLevelUp_Characters>())
    for (auto& base : figure->node().findAll<Sprite>())
      if (base->node().name() == "BottomBG") blue.push_back(base->color() == *Color::parse("#00A0FF"));
  blue.resize(6);
  EXPECT_EQ(blue, (std::vector{false, false, false, true, true, true}));
}

TEST_F(TeamScreens, AStripShowsAndChangesTheListOfItsOpener) {
  addPanel(UI_PANEL::QX_CKPanel, "<use path='UI/UIContent/PartyStrip'/>");
  auto* strip = open(UI_PANEL::QX_CKPanel)->node().find<QX_CKPartyList>();
  auto shown = [&] {
    std::map<float, int> fromTheLeft;
    for (auto& one : allShown(world))
      if (auto* item = one.node->get<QX_TeamSetting_Item>()) fromTheLeft[one.rect.centre().x] = item->Shown();
    std::vector<int> ids;
    for (auto& [x, id] : fromTheLeft) ids.push_back(id);
    return ids;
  };
  auto party = std::make_shared<std::vector<int>>(std::vector{-1, 1003, 1012, 1001});  // 1012 is not owned
  strip->CreateJoinParty(party, BattleType::CK);
  frames(2);
  EXPECT_EQ(*party, (std::vector{-1, 1003, 1012, 1001, -1}));
  EXPECT_EQ(shown(), (std::vector{1003, 1001}));
  EXPECT_EQ(textOf("Num"), "2/5");

  click("confirmBtn");
  frames(20);
  for (int id : {1001, 1003, 1005}) GameEventSubject::SendGameEvent(GameEventType::CHARACTER_SELECT_BOTTOM_LIST, id);
  click("ConFrimBtn");
  frames(5);
  EXPECT_EQ(*party, (std::vector{1005, -1, 1012, -1, -1}));
  EXPECT_EQ(shown(), (std::vector{1005}));

  strip->CreateJoinParty(nullptr, BattleType::CK);
  frames(2);
  EXPECT_EQ(textOf("Num"), "0/5");
  click("confirmBtn");
  frames(20);
  EXPECT_FALSE(isOpen(UI_PANEL::QX_TeamSetting));
}

TEST_F(TeamScreens, NobodyIsInBothPartiesOfTheRun) {
  roster().S2_SpawnPosition = {1001, -1, -1, -1, -1};
  roster().UpdateRealSpawnPosition_S2();
  auto* panel = open<QX_TeamSettingS2>(UI_PANEL::QX_TeamSettingS2, {nullptr, QX_TeamSettingS2::TeamSetType::Ability});
  auto portrait = [&](int id) {
    for (auto& one : allShown(world))
      if (auto* item = one.node->get<QX_TeamSetting_Item>(); item && one.node->name().ends_with(std::to_string(id)))
        return item->isHave();
    return false;
  };
  EXPECT_FALSE(portrait(1001));
  EXPECT_TRUE(portrait(1002));
  panel->OnClick(1002);
  click("ConFrimBtn");
  frames(3);
  EXPECT_EQ(roster().GetS2_AbilityUnits(), (std::vector{1002, -1, -1, -1, -1}));
  EXPECT_EQ(roster().S2_SpawnPosition, (std::vector{1001, -1, -1, -1, -1}));
}

TEST_F(TeamScreens, BothPartiesOfTheRunAreKeptWhenOneChanges) {
  roster().S2_SpawnPosition = {1001, 1002, -1, -1, -1};
  roster().UpdateRealSpawnPosition_S2();
  GameManager::Mode = SceneList::Scenario_Run;
  open(UI_PANEL::QX_TeamLevelUp);
  for (auto [button, hero] : {std::pair{"OnClick_TeamSetAbility", 1004}, {"OnClick_TeamSetBattle", 1003}}) {
    click(button);
    frames(20);
    GameEventSubject::SendGameEvent(GameEventType::CHARACTER_SELECT_BOTTOM_LIST, hero);
    click("ConFrimBtn");
    frames(3);
  }
  GameManager::Mode = SceneList::Logo;
  EXPECT_EQ(roster().GetS2_AbilityUnits(), (std::vector{1004, -1, -1, -1, -1}));
  EXPECT_EQ(roster().S2_SpawnPosition, (std::vector{1001, 1002, 1003, -1, -1}));
  EXPECT_EQ(hero(1003).pos_s2_bat, 2);
}

TEST_F(TeamScreens, ALenderGivesATenthAndWhatHisFirstFittingPassiveAdds) {
  struct Fixed : AppDataPc {
    using AppDataPc::AppDataPc;
    BigIntegerExtend Final_ATK() const override { return 1000; }
    BigIntegerExtend Final_Def() const override { return 200; }
    BigIntegerExtend Final_MaxHp() const override { return 30000; }
    float Final_Crit() const override { return 0.2f; }
    float Final_CPOW() const override { return 1.5f; }
  };
  sheets->dic_Passive =
      TestTable<Excel::PassiveDic>({"ID=1 Type=219 Parameter=[0.5,0.1]", "ID=2 Type=219 Parameter=[0.05,0.01]",
                                    "ID=3 Type=219 Parameter=[0.9,0]", "ID=4 Type=216 Parameter=[0.1,0]"});
  hero(1001).SetTag(std::make_shared<Fixed>(hero(1001)));
  hero(1001).passive = {};
  for (auto [id, level] : {std::pair{"1", 0}, {"2", 4}, {"3", 9}, {"4", 1}}) hero(1001).passive[id] = level;
  const char* expected[] = {"180", "20", "3a", "2.00%", "30.00%"};
  for (std::size_t place = 0; place < LentStats::places; place++)
    EXPECT_EQ(LentStats::Share(hero(1001), place).Text(), expected[place]);
}

}  // namespace
