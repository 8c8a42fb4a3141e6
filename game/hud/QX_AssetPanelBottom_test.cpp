/*
 * Tests the bar that spends gold on levels by itself and holds the skill buttons of a team. The
 * first fixture fills tables of its own, so that the expected levels can be worked out by hand,
 * while the second runs the same bar on the shipped prices. Both add gold, let frames pass and
 * then look at the levels. The last fixture opens the bar for raid teams and counts, places and
 * presses its buttons.
 */
#include "game/hud/QX_AssetPanelBottom.h"

#include <gtest/gtest.h>

#include "engine/templates/Templates.h"
#include "engine/widgets/pointer/Inspect.h"
#include "game/account/TestAccount.h"
#include "game/battle/party/EventHandlePcUnit.h"
#include "game/battle/party/TestParty.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/GameManager.h"
#include "game/core/TestGame.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/Looks.h"

/// Each level costs its number, and nobody has to wait for anybody.
struct RisingHeroes : testing::Test, TestGame, TestSheets {
  GameManager& application = world.make("application").add<GameManager>();
  TestAccount account;

  RisingHeroes() {
    std::string prices;
    // Level 10, for example, gives the row 10, 11, 10.
    for (int level = 1; level < 100; level++) prices += fmt::format("{}\t{}\t{}\t", level, level + 1, level);
    tables->dic_CharLvUp = Excel::TableReader::Read<Excel::CharLvUpDic>(prices);
    tables->dic_LvUpLimit = Excel::TableReader::Read<Excel::LvUpLimitDic>("1\t0\t0\t2\t999\t999\t");
    tables->dic_Ani = TestTable<Excel::AniDic>({"Idx=0 Idle=idle"});
    tables->dic_Character =
        TestTable<Excel::CharacterDic>({"ID=1001 CharType=1", "ID=1002 CharType=1", "ID=1003 CharType=1"});
    tables->dic_CONST->nCharacter_LevelGaugeValue = 10;
    // Leaves no heroes but those that hero() adds, so nobody else can be the lowest.
    account->characters->Data.clear();
    GameManager::Mode = SceneList::Scenario_Loop;
  }
  // The id must have a row in dic_Character above, since the row found is dereferenced.
  Character& hero(int id, int level, bool isAuto) {
    Character& made = account.Own(id);
    made.Level = level;
    made.isAutoLevelUp = isAuto;
    made.SetTag(*tables->dic_Character->TryGetValue(id));
    return made;
  }
  PriceAsset& gold() { return account->assets->Assets(REWARD_TYPE::GOLD); }
};

TEST_F(RisingHeroes, TheLowestSpendsWhatComesIn) {
  Character &high = hero(1001, 30, true), &low = hero(1002, 10, true), &left = hero(1003, 1, false);
  auto& bar = world.make("bar").add<QX_AssetPanelBottom>();
  bar.UpdateAllInfo();
  // Enough for one level: two from level 10 would cost at least 10 + 11 = 21.
  gold().AddCost(20, true);
  frames(20);
  EXPECT_EQ(low.Level, 11);
  gold().AddCost(200, true);
  frames(1);
  // Read after a single frame. Level 11 plus a dozen is the 23 checked below.
  int most = low.Level;
  frames(60);
  EXPECT_LE(most, 23) << "a dozen levels at once";
  EXPECT_GT(low.Level, 20);
  EXPECT_EQ(high.Level, 30);
  // He is the lowest of the three, but his isAutoLevelUp is off.
  EXPECT_EQ(left.Level, 1);
  EXPECT_GE(gold().Value(), BigIntegerExtend(0));

  GameManager::Mode = SceneList::PvP;
  GameEventSubject::SendGameEvent(GameEventType::REFRESH_AUTO_LEVEL_UP);
  int before = low.Level;
  // Far more than the next level costs, so a level that stays the same is due to the mode and not
  // to an empty purse.
  gold().AddCost(500, true);
  frames(30);
  EXPECT_EQ(low.Level, before) << "only on the road";
}

struct RisingByShippedPrices : testing::Test, TestBelongings {};

TEST_F(RisingByShippedPrices, TwelveLevelsAtOnceAndTheLowestFirst) {
  GameManager::Mode = SceneList::Scenario_Loop;
  give(REWARD_TYPE::CHARACTER, 1001);
  hero(1000).Level = 30, hero(1001).Level = 8;
  hero(1000).isAutoLevelUp = hero(1001).isAutoLevelUp = true;
  purse(REWARD_TYPE::GOLD).Calculator(purse(REWARD_TYPE::GOLD).Value());
  world.make("bar").add<QX_AssetPanelBottom>().UpdateAllInfo();
  purse(REWARD_TYPE::GOLD).AddCost(500, true);
  // Taken before the first frame, because the levels bought in that frame must more than double
  // it.
  BigIntegerExtend weak = hero(1001).Tag->Final_MaxHp();
  frames(1);
  EXPECT_GT(hero(1001).Tag->Final_MaxHp(), weak * 2) << "he is stronger at once, not with the next wave";
  EXPECT_TRUE(live().statusUpdate) << "and so is whoever lives on it";
  frames(50);
  // Hero 1001 starts lower and gains 24 levels, from 8 to 32, while 1000 gains 7.
  EXPECT_EQ(hero(1000).Level, 37);
  EXPECT_EQ(hero(1001).Level, 32);
  EXPECT_EQ(purse(REWARD_TYPE::GOLD).Value(), BigIntegerExtend(16));
}

/// A bar that grows, as the panel of a mode holds and opens it.
struct TeamSkillBar : testing::Test, TestParty {
  QX_AssetPanelBottom& bar = *world.part<Templates>().make("UI/UIContent/TeamSkillBar")->get<QX_AssetPanelBottom>();
  std::vector<Ref<QX_AssetPanelBottom_SkillBtn>> shown;

  TeamSkillBar() : TestParty(BattleRules::Of(SceneList::Raid)) {}
  // The team is set before UpdateAllInfo, which lays out the buttons for it. The active ones stay
  // in shown until the next call.
  std::size_t Open(std::vector<int> team) {
    for (int id : team) (*account)->characters->AddPC(id, nullptr, false);
    battle->SetCreateUnitList(team);
    bar.UpdateAllInfo();
    shown.clear();
    for (auto& button : bar.node().findAll<QX_AssetPanelBottom_SkillBtn>())
      if (button->node().activeSelf()) shown.push_back(button);
    return shown.size();
  }
  // The name hides the list of the base class, hence the TestParty:: before it.
  bool heard(GameEventType kind) { return std::ranges::count(TestParty::heard, kind) > 0; }
};

TEST_F(TeamSkillBar, HasAButtonForEachHero) {
  EXPECT_EQ(Open({1000, 1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008, 1009}), 9u) << "the touch hero has none";
  float right = 0, top = 0;
  for (auto& button : shown) {
    Vec3 at = button->node().position();
    EXPECT_TRUE(at.x < 0 && at.y > 0);
    // Keeps the smallest x and the largest y, so the two limits below hold for all the buttons.
    right = std::min(right, at.x), top = std::max(top, at.y);
  }
  EXPECT_GT(right, -560) << "within reach of a thumb";
  EXPECT_LT(top, 240);
  EXPECT_EQ(Open({1000, 1001, 1002, 1003}), 3u) << "counted at each opening";
  GameEventSubject::SendGameEvent(GameEventType::CHARACTER_REPOSITION);
  EXPECT_EQ(Open({1000, 1001, 1002, 1003}), 3u) << "those left over hear nothing";
  // Alone, hero 1000 gets the button that he lacks in the larger teams.
  EXPECT_EQ(Open({1000}), 1u) << "never empty";

  // Each asks for its own hero, also a copy.
  Open({1000, 1001, 1002, 1003});
  // Forgets what the opening sent, so that the event found below comes from the click.
  TestParty::heard.clear();
  shown[2]->OnClick();
  EXPECT_TRUE(heard(GameEventType::PC_UNIT_USE_SKILL));
  bar.UnregisterGameEvent();
}
