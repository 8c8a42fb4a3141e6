#include "game/characters/weapons/QX_WeaponSkillText.h"

#include <gmock/gmock.h>

#include "game/characters/collections/heroes/Character.h"
#include "game/characters/weapons/TestWeapons.h"
#include "game/core/Resource.h"

namespace {

using App::Enum::STAT_TARGET;
using App::Enum::STATS;
using testing::ElementsAre;
using testing::IsEmpty;
using Lines = QX_WeaponSkillText::Lines;

struct StatLines : testing::Test, TestWeapons {
  Node& list = ui().ShowPanel(UI_PANEL::QX_HelpPanel)->node();

  /// What stands in each line, from left to right.
  std::vector<std::string> read(Lines lines) {
    std::vector<std::string> all;
    for (auto& line : lines) {
      std::string text;
      for (auto& label : line->findAll<Label>(false))
        if (!label->text().empty()) text += (text.empty() ? "" : "|") + label->text();
      all.push_back(text);
    }
    QX_WeaponSkillText::Release(lines);
    return all;
  }
};

TEST_F(StatLines, SayWhatAWeaponGivesAndWhatItsLevelsOpen) {
  tables->dic_ArmsPassive = TestTable<Excel::ArmsPassiveDic>(
      {"ID=1 armIdx=1001 OpenLevel=1 Type=2 Target=1 Base_Value=[0.5] Upgrade_Value=[0.1]",
       "ID=2 armIdx=1001 OpenLevel=5 Type=135 Target=1 Base_Value=[30] Upgrade_Value=[0]",
       "ID=3 armIdx=1001 OpenLevel=10 Type=1 Target=1 Base_Value=[1] Upgrade_Value=[0]"});
  WeaponItem& weapon = own(1001, 1, 5);
  auto lines = read(QX_WeaponSkillText::CreateWeaponSkillList(weapon, list, 400, false, false, -1));
  ASSERT_EQ(lines.size(), 3u);
  EXPECT_THAT(lines[0], testing::StartsWith("Attack|"));
  EXPECT_THAT(lines[1], testing::EndsWith("|3"));  // thirty steps are three levels
  EXPECT_EQ(lines[2], "HP|From Lv. 10");
  EXPECT_THAT(read(QX_WeaponSkillText::CreateWeaponSkillListLevel(weapon, list, 400, true))[0],
              testing::HasSubstr("[02DE6F](+"));
  EXPECT_THAT(read(QX_WeaponSkillText::CreateLockList(1001, list, 248)), testing::SizeIs(3));
  EXPECT_THAT(read(QX_WeaponSkillText::CreateLockList(77, list, 248)), IsEmpty());

  // A line that was locked says nothing of it the next time.
  Lines value;
  SkillText steps("Any name", 15, STATS::TRANSCENDENCE_LV_UP);
  QX_WeaponSkillText::CreateObj(value, list)->SetSkillTextLabel(steps, 400, 19);
  EXPECT_THAT(read(value), ElementsAre("Any name|1.5|[02DE6F](+1)[-]"));
}

TEST_F(StatLines, OfCostumesAreAddedUpByTheirName) {
  tables->dic_Costume_Ability = TestTable<Excel::Costume_AbilityDic>(
      {"Index=1 Costume_ID=7 Type=2 Target=1 Parameter=0.1", "Index=2 Costume_ID=7 Type=1 Target=1 Parameter=0.2",
       "Index=3 Costume_ID=7 Type=2 Target=1 Parameter=0.1"});
  EXPECT_THAT(read(QX_WeaponSkillText::CreateCostumeInfo(7, list, 300, "Nothing")),
              ElementsAre("Attack|20%", "HP|20%"));
  EXPECT_THAT(read(QX_WeaponSkillText::CreateCostumeInfo(8, list, 300, "Gold")), ElementsAre("Gold|+1%"));
  EXPECT_THAT(read(QX_WeaponSkillText::CreateCostumeInfo(8, list, 300, "")), IsEmpty());
}

TEST_F(StatLines, OfACollectionComeInTheOrderOfItsLevels) {
  tables->dic_ArmsCollection = TestTable<Excel::ArmsCollectionDic>(
      {"ID=1 armIdx=1001 OpenLevel=1 Target=1 Type=2", "ID=2 armIdx=1001 OpenLevel=9 Target=1 Type=1",
       "ID=3 armIdx=1001 OpenLevel=6 Target=1 Type=3", "ID=4 armIdx=1001 OpenLevel=7 Target=1 Type=1"});
  Character& hero = account.Own(1001);
  hero.ArmsCollectionLevel = 3;
  hero.CollectionStatus[STAT_TARGET(1)].try_emplace(STATS(2), 0.1f, STAT_TARGET(1), STATS(2), 1);
  for (int again = 0; again < 2; again++) {
    auto lines = read(QX_WeaponSkillText::CreateWeaponSkillList(hero, list, 360));
    ASSERT_EQ(lines.size(), 3u);
    EXPECT_THAT(lines[0], testing::HasSubstr("[ffff00]10%"));
    EXPECT_THAT(lines[1], testing::EndsWith("From Lv. 6"));
    EXPECT_THAT(lines[2], testing::EndsWith("From Lv. 7"));
  }
}

}  // namespace
