/*
 * Checks which weapons are offered and how they are drawn, and how the growth tables answer at and
 * beyond their last rows. Each test builds small tables from text rows, naming just the columns it
 * needs, and asks them directly. The fixture holds the account and the character sheet that the
 * offers depend on; its seed is fixed, so that the draws repeat from run to run.
 */
#include "game/tables/heroes/Weapons.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/draw/Pictures.h"
#include "game/account/TestAccount.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/TestGame.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/WeaponGrowth.h"
#include "game/tables/sheets/TestTable.h"

namespace Excel {
namespace {

using testing::ElementsAre;
using testing::Field;

struct Weapons : testing::Test, TestGame {
  TestSheets sheets;
  TestAccount account;

  Weapons() {
    sheets.tables->dic_Character =
        TestTable<CharacterDic>({"ID=1000 CharType=2 UnitType=0", "ID=1001 CharType=1 UnitType=1",
                                 "ID=1002 CharType=1 UnitType=2", "ID=2000 CharType=3 UnitType=1000"});
    // 1002 stays unowned at first. 1000 and 2000 are owned, but their CharType of 2 and 3 keeps
    // them from being offered weapons.
    for (int id : {1000, 1001, 2000}) account.Own(id);
    world.random().seed(7);
  }
};

TEST_F(Weapons, AreOfferedToOwnedHeroesOnly) {
  auto weapons = TestTable<ArmsDic>({"ID=1 Type=0 Grade=1", "ID=1002 Type=1 Grade=1", "ID=2001 Type=2 Grade=1",
                                     "ID=1001 Type=1 Grade=1", "ID=1005 Type=1 Grade=2", "ID=9 Type=1000 Grade=1"});
  EXPECT_THAT(weapons->TryGetValueRarity(1, 1001), ElementsAre(Field(&Arms::ID, 1002), Field(&Arms::ID, 1001)));
  EXPECT_THAT(weapons->TryGetValueRarity(1), ElementsAre(Field(&Arms::ID, 1002), Field(&Arms::ID, 1001)));
  // In turn: CharType 2, not owned, CharType 3, and an id without a character.
  for (int none : {1000, 1002, 2000, 77}) EXPECT_TRUE(weapons->TryGetValueRarity(1, none).empty()) << none;
  EXPECT_EQ(weapons->TryGetRandomArmsByCharacterID(2, 1001), 1005);
  EXPECT_EQ(weapons->TryGetRandomArms(2, 0), 1005);
  EXPECT_EQ(weapons->TryGetRandomArms(1, 2), 0);

  // The same table answers differently from here on, since ownership is looked up on each call and
  // not when the table is built.
  account.Own(1002);
  EXPECT_EQ(weapons->TryGetRandomArms(1, 2), 2001);
  EXPECT_EQ(weapons->TryGetValueRarity(1).size(), 3u);
}

TEST_F(Weapons, GradesAreDrawnByWeight) {
  auto grades =
      TestTable<ArmsGradeRatioDic>({"idx=1 ArmsGrade=1 Ratio=5", "idx=2 ArmsGrade=2", "idx=3 ArmsGrade=3 Ratio=5"});
  ArmsOffer offered = {{1, {11, 12}}, {2, {21}}, {3, {31}}};
  std::map<int, int> drawn;
  // The weights 5, 0 and 5 give draws from 0 to 9. Six of them, 0 to 5, fall to grade 1 and four
  // to grade 3, hence 6000 and 4000. The standard deviation is about 49, so 200 leaves ample room.
  for (int i = 0; i < 10000; i++) drawn[grades->GetRandomArmsGrade({}, offered)]++;
  EXPECT_NEAR(drawn[1], 6000, 200);  // the border between two grades belongs to the first
  EXPECT_NEAR(drawn[3], 4000, 200);
  // A third key would mean that grade 2, whose weight is 0, or -1 had come up.
  EXPECT_EQ(drawn.size(), 2u);

  for (int i = 0; i < 50; i++) EXPECT_EQ(grades->GetRandomArmsGrade({{1, {11, 12}}, {2, {21}}}, offered), 3);
  EXPECT_EQ(grades->GetRandomArmsGrade({{1, {11, 12}}, {2, {21}}, {3, {31}}}, offered), -1);
  EXPECT_EQ(grades->GetRandomArmsGrade({}, {}), -1);
  EXPECT_THROW(TestTable<ArmsGradeRatioDic>({"idx=1 ArmsGrade=1", "idx=2 ArmsGrade=1"}), SheetError);
}

TEST_F(Weapons, NoneIsDrawnTwice) {
  auto weapons = TestTable<ArmsListRatioDic>(
      {"Idx=1 ArmsId=11 Rarity=1 Ratio=3", "Idx=2 ArmsId=12 Rarity=1 Ratio=1", "Idx=3 ArmsId=13 Rarity=1 Ratio=1"});
  // 99 has no weight and 12 is not offered, so neither can come up. 13 weighs 1 and 11 weighs 3,
  // which gives draws from 0 to 3: 13 takes 0 and 1, 11 the rest. With 11 in front it would take
  // all four, so the order matters here.
  ArmsOffer offered = {{1, {13, 11, 99}}};
  std::set<int> drawn;
  for (int i = 0; i < 100; i++) drawn.insert(weapons->GetArmsId(1, offered, {}));
  EXPECT_THAT(drawn, ElementsAre(11, 13));
  for (int i = 0; i < 50; i++) EXPECT_EQ(weapons->GetArmsId(1, offered, {{1, {11}}}), 13);
  EXPECT_EQ(weapons->GetArmsId(1, offered, {{1, {11, 13}}}), -1);
  EXPECT_EQ(weapons->GetArmsId(2, offered, {}), -1);
}

TEST_F(Weapons, ShowUpToTwoPictures) {
  std::filesystem::create_directories(folder / "Atlas/Blades");
  std::ofstream(folder / "Atlas/Blades/Left.svg") << "<svg width='4' height='9'/>";
  // The first row names a picture that does not exist before one that does, and the latter must
  // stay in the second slot.
  auto weapons = TestTable<ArmsDic>(
      {"ID=1 Atlas_Name=Atlas/Blades Arm_Icon=[Right,Left]", "ID=2 Atlas_Name=Atlas/Blades Arm_Icon=[Right]", "ID=3"});
  std::array<const engine::Picture*, 2> pictures;
  ASSERT_TRUE(ArmsDic::TryGetValue((*weapons)[1], pictures));
  EXPECT_EQ(pictures[0], nullptr);
  EXPECT_EQ(pictures[1]->size.y, 9);
  EXPECT_FALSE(ArmsDic::TryGetValue((*weapons)[2], pictures));
  EXPECT_FALSE(ArmsDic::TryGetValue((*weapons)[3], pictures));
}

TEST_F(Weapons, PassivesOpenWithLevels) {
  auto passives = TestTable<ArmsPassiveDic>(
      {"ID=1 armIdx=7 OpenLevel=10 Target=1 Type=2 Base_Value=[1.5] Upgrade_Value=[0.25]",
       "ID=2 armIdx=7 OpenLevel=7 Target=1 Type=1", "ID=3 armIdx=7 OpenLevel=5 Target=1 Type=2"});
  auto locks = [](auto* list) {
    std::vector<std::pair<std::string, int>> found;
    for (auto& lock : list->OpenSkillToLevel) found.emplace_back(lock.StateName, lock.lockLevel);
    return found;
  };
  using Lock = std::pair<std::string, int>;
  EXPECT_THAT(locks(passives->TryGetValue(7)), ElementsAre(Lock("UI_StatName_002", 5), Lock("UI_StatName_001", 7)));
  EXPECT_THAT(locks(passives->TryGetTooltipValue(7)),
              ElementsAre(Lock("UI_StatName_002", 5), Lock("UI_StatName_001", 7), Lock("UI_StatName_002", 10)));
  // rows[0] is the passive of level 10, so unlike the list of levels the rows are not in ascending
  // order.
  EXPECT_EQ(passives->TryGetValue(7)->rows[0]->UpgradeValue, BigIntegerExtend("0.25"));
  EXPECT_EQ(passives->TryGetValue(1), nullptr);
}

TEST_F(Weapons, GrowBeyondTheirTables) {
  auto levels = TestTable<ArmsPassiveMultiflyDic>(
      {"ID=1 WeaponGrade=5 WeaponLevel=1 WeaponAddLevel=4", "ID=2 WeaponGrade=5 WeaponLevel=3 WeaponAddLevel=6"});
  // Level 0 lies below the list, 2 is the gap between the rows, and 7 goes by the last row, that
  // of level 3.
  for (auto& [level, added] : std::map<int, std::optional<int>>{{0, {}}, {1, 4}, {2, 0}, {3, 6}, {7, 6}})
    EXPECT_EQ(levels->TryGetValue(5, level), added) << level;
  EXPECT_EQ(levels->TryGetValue(4, 1), std::nullopt);

  auto steps =
      TestTable<ArmsTranscendenceDic>({"Idx=1 RealGrade=5 TransendenceLv=1 TransendenceBonus_Lv=10 "
                                       "Arms_Transcendence_Price_type=[4] Arms_Transcendence_Price_Count=[50]"});
  EXPECT_EQ(steps->GettypeAndCount(5, 1), std::pair(4, 50));
  EXPECT_EQ(steps->GettypeAndCount(5, 2), std::pair(0, 0));
  EXPECT_EQ(steps->GetBonusLevel(5, 1), 10);
  EXPECT_EQ(steps->GetBonusLevel(6, 1), 0);
}

}  // namespace
}  // namespace Excel
