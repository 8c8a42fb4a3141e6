/*
 * Tests what a hero stores, which skills his grade opens, which changes get saved and what he
 * derives from the sheets. Most tests work on hero 1001 of a live account, replace the sheets they
 * need with a few rows and then compare his values or his stored text. The stored form is compared
 * as text, so the order of the fields and the difference between a number and a quoted number
 * count as well.
 */
#include "game/characters/collections/heroes/Character.h"

#include <gmock/gmock.h>

#include "game/characters/collections/TestBelongings.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/quests/TestQuests.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/SkillCosts.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/TestTable.h"

namespace {

using App::Enum::STATS;

TEST(SkillText, AddsUpFromTheLowestLevel) {
  SkillText line(5, App::Enum::STAT_TARGET::UNIT, STATS::ATK, 5);
  // Value sums to 5 + 10 + 10 = 25, and OpenLevel is the smallest of 5, 3 and 7.
  line.AddValue(10, 3);
  line.AddValue(10, 7);
  EXPECT_EQ(line.Value, 25);
  EXPECT_EQ(line.OpenLevel, 3);
}

// The base classes are built before the member, so live() already works in its initialiser. The
// reference is bound to this one hero object; a test that loads the account anew would have to
// fetch him again.
struct Heroes : testing::Test, TestBelongings {
  ::Character& one = *live().characters->AddPC(1001, nullptr, false);
};

TEST_F(Heroes, AreStoredAsOtherReadersExpect) {
  ::Character fresh(live().characters.get(), 1002, 3);
  // The constructor alone gives no skills, as AddPC does; hence the empty "active" and "passive".
  EXPECT_EQ(toJson(fresh.GetAllData()),
            R"({"grade":"1","level":"1","costume":3,"weapon":0,"CoolTimeDate":null,"S2CoolTime":null,"S2Hit":0,)"
            R"("S2BeHit":0,"pos":-1,"pos_s2":-1,"pos_s2_abi":-1,"activeSkill":-1,"active":{},"passive":{},"relics":[],)"
            R"("isAutoLevelUp":"False","ability":[],"costAbil":{},"s2EquipSk":{}})");

  // Reading and writing must be exact inverses. The skills are out of numerical order on purpose,
  // which shows that their stored order is kept, and a skill at level 0 must not get lost.
  const char* full =
      R"({"grade":"4","level":"120","costume":7,"weapon":2001,"CoolTimeDate":"12.5","S2CoolTime":null,"S2Hit":0,)"
      R"("S2BeHit":0,"pos":2,"pos_s2":1,"pos_s2_abi":4,"activeSkill":100005,"active":{"100005":"3","100004":"0"},)"
      R"("passive":{"20021":"2","20011":"0"},"relics":[1,2],"isAutoLevelUp":"True","ability":[5,3],)"
      R"("costAbil":{"9":"1"},"s2EquipSk":{"2":"100004","0":"100005"}})";
  ::Character read(nullptr);
  read.SetData("1002", fromJson(full).map());
  EXPECT_EQ(read.ID, 1002);
  EXPECT_EQ(toJson(read.GetAllData()), full);

  // What nobody has looked at yet is opened anew, and the run mode's counters begin anew.
  ::Character seen(nullptr);
  seen.SetData("1002", fromJson(R"({"passive":{"1":"-3","2":"0"},"S2Hit":5,"CoolTimeDate":null,"level":9})").map());
  // The passive at -3 is dropped and the one at 0 stays.
  EXPECT_EQ(seen.passive.size(), 1u);
  EXPECT_EQ(seen.S2HitValue, 0);
  EXPECT_EQ(seen.GetAllData()["CoolTimeDate"], Value());
  // A level stored as a plain number is read like one stored as text.
  EXPECT_EQ(seen.Level, 9);
}

TEST_F(Heroes, AGradeOpensWhatTheTouchHeroAllows) {
  shipped.tables->dic_Passive = TestTable<Excel::PassiveDic>(
      {"ID=1 charIdx=1001 OpenGrade=2 Target=1", "ID=2 charIdx=1001 OpenGrade=3 Target=1",
       "ID=3 charIdx=1001 OpenGrade=2 Target=3", "ID=4 charIdx=1001 OpenGrade=1 Target=3"});
  shipped.tables->dic_Passive->DataParsing(*shipped.tables);
  // AddPC has already given him passives from the shipped sheets, which would mix with the rows
  // above.
  one.passive.clear();
  auto& reports = TestReports::Listen();
  one.UpdateChracterGrade();
  // Rows with Target=1 go by his own grade, now 2: row 1 opens, row 2 needs 3. Rows with Target=3
  // go by the grade of hero 1000: row 4 opens, row 3 has to wait until that grade is 2. A passive
  // opened this way starts at -3.
  EXPECT_EQ(toJson(one.GetAllData()["passive"]), R"({"4":"-3","1":"-3"})");
  EXPECT_EQ(one.GetActiveSkillLevel(104001), 0);
  EXPECT_TRUE(one.active.contains("103001"));
  EXPECT_EQ(reports.LastUpdate, (TestReports::Update{AchievementManager::CharacterGradeUpNew, 2, 1001, true}));

  hero(1000).OriginGrade = 2;
  one.CharacterGradeAddSkill();
  EXPECT_TRUE(one.passive.contains("3"));
  EXPECT_FALSE(one.passive.contains("2"));

  // What the account adds to his grade is not stored.
  live().charStatus[1001].Set(STATS::GRADE_UP, 2);
  // His own 2 and the account's 2.
  EXPECT_EQ(one.Grade(), 4);
  EXPECT_EQ(one.GetAllData()["grade"].text(), "2");
}

TEST_F(Heroes, EveryChangeIsSaved) {
  auto change = [&](const char* what, auto&& action) {
    // Asking also clears the mark, so the second call tells only of the action in between.
    changed();
    action();
    EXPECT_TRUE(changed()) << what;
  };
  change("level", [&] { one.UpdateChracterlevel(10); });
  // The argument is added to the level: 1 + 10.
  EXPECT_EQ(one.Level, 11);
  change("costume", [&] { one.ChangeCostume(4); });
  change("no costume", [&] { one.ChangeCostume(-5); });
  // A negative costume becomes 0.
  EXPECT_EQ(one.costume, 0);
  change("a skill of the run mode", [&] { one.SetEquipSeason2Skill(2, 100002); });
  change("the same in another slot", [&] { one.SetEquipSeason2Skill(0, 100002); });
  // One skill stands in one slot at a time: putting it into slot 0 has emptied slot 2.
  EXPECT_EQ(one.GetEquipSeason2SkillID(2), 0);
  EXPECT_EQ(one.GetEquipSeason2SkillID(0), 100002);
  change("the skill on the button", [&] { one.SetActiveSkillID(100002, true); });
  one.SetActiveSkillID(100002, true);
  // Choosing the skill that is already on the button saves nothing.
  EXPECT_FALSE(changed());
  change("a skill's level", [&] { one.UpdateChracterSkill(shipped.tables->dic_Active->TryGetValue(100002), nullptr); });
  EXPECT_THROW(one.UpdateChracterSkill(shipped.tables->dic_Active->TryGetValue(100004), nullptr), std::out_of_range);
}

TEST_F(Heroes, TheCollectionOfSkillsKeepsItsLastLevel) {
  shipped.tables->dic_ActiveCollectionExp = TestTable<Excel::ActiveCollectionExpDic>({"key=100003 value=10"});
  shipped.tables->dic_ActiveCollectionLv =
      TestTable<Excel::ActiveCollectionLvDic>({"key=1 value=20", "key=2 value=30", "key=3 value=50"});
  shipped.tables->dic_ArmsCollection =
      TestTable<Excel::ArmsCollectionDic>({"ID=1 armIdx=1001 CollectionType=1 Base_Value=9",
                                           "ID=2 armIdx=1001 CollectionType=2 Base_Value=1 Upgrade_Value=0.5"});
  struct {
    int skill, level;
    const char* value;
  } cases[] = {{0, 1, "1"}, {1, 1, "1"}, {2, 2, "1.5"}, {5, 3, "2"}, {9, 3, "2"}, {10, 3, "2"}, {500, 3, "2"}};
  // A skill level is worth 10 points. Level 2 takes 20 points (skill level 2), level 3 another 30
  // (skill level 5), and the 100 points of skill level 10 use up the last row without leading past
  // 3. The value comes from the row with CollectionType=2: 1 + 0.5 * (level - 1), so level 3 gives
  // 2.
  for (auto& at : cases) {
    one.active["100003"] = at.skill;
    EXPECT_EQ(one.GetActiveCollectionLv(), at.level) << at.skill;
    EXPECT_EQ(one.GetActiveCollectionValue(), at.value) << at.skill;
  }
}

TEST_F(Heroes, ComeFromWhereTheirPicturesSay) {
  using enum App::Enum::UNIT_TRIBE;
  struct {
    const char *back, *emblem;
    App::Enum::UNIT_TRIBE tribe;
  } cases[] = {{"Back_NineSnake", "0", KuSaHoe},
               {"Back_Reaper", "DadaZizoz_1", DadaZiZoZ},
               {"Back_Reaper", "0", SaSin},
               {"Back_Ghost", "0", JeoSeung},
               {"Back_Road", "0", YukDuChon}};
  // Back_Reaper occurs twice because there the emblem decides between two tribes. The hero was
  // made before the table was replaced, so GetTribe must look at the sheet when asked.
  for (auto& at : cases) {
    shipped.tables->dic_Character = TestTable<Excel::CharacterDic>(
        {fmt::format("ID=1001 CharacterBackgroundImage={} Union_img={}", at.back, at.emblem)});
    EXPECT_EQ(one.GetTribe(), at.tribe) << at.back;
  }
}

}  // namespace
