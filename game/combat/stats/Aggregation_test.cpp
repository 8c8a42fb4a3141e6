/*
 * Checks how a summation of stats over an account turns tables and belongings into bonuses for
 * each hero and for the account. The tests put small tables in place of the fixture's sheets,
 * change what the account owns, and compare the results exactly. Most go through Sum, which
 * computes everything anew from the live account, so a change of level or equipment shows in the
 * next call. Two take other ways: one waits for the battle's frames to bring the new values to a
 * hero, and one calls the weapon formula directly.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/battle/TestBattle.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/characters/collections/bonuses/AccessoryControl.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/combat/ThreadControl.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/combat/stats/Status_Calculator.h"
#include "game/tables/heroes/Abilities.h"
#include "game/tables/heroes/Accessories.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/Relics.h"
#include "game/tables/sheets/TestTable.h"
#include "game/tables/stages/AttackTypes.h"
#include "game/tables/stages/StageBuffs.h"

namespace {

using App::Enum::STATS;
using Bonuses = Status_Calculator::Bonuses;

// Heroes 1001 and 1002 are added for every test, so that a bonus can be looked for on one hero and
// its absence on the other.
struct Aggregation : testing::Test, TestBelongings {
  Excel::SheetList& sheets = *shipped.tables;

  Aggregation() {
    for (int id : {1001, 1002}) live().characters->AddPC(id, nullptr, false);
  }
  Bonuses Sum() { return Status_Calculator::ClacStatus(live()); }
  /// Of a hero; of the account for 0.
  static BigIntegerExtend Of(const Bonuses& sum, int owner, STATS stat) {
    // The lookup with at() throws for a hero missing from the result, so a wrong owner fails the
    // test instead of reading as 0.
    return owner ? sum.characters.at(owner)[stat] : sum.account[stat];
  }
  WeaponItem& weapon(int id) { return *live().weaponInven->TryGetValue(id); }
};

TEST_F(Aggregation, EachThingOwnedMovesItsLineAndBack) {
  // From here on each table holds just the rows that one case needs. They must be in place before
  // the first Sum, which reads them through the sheets.
  sheets.dic_ArmsPassive = TestTable<Excel::ArmsPassiveDic>(
      {"ID=1 armIdx=1001 OpenLevel=3 Type=2 Target=1 EquipPossess=1 Base_Value=[0.5] Upgrade_Value=[0.1]"});
  sheets.dic_ArmsCollectionExp = Excel::TableReader::Read<Excel::ArmsCollectionExpDic>("1001\t100");
  sheets.dic_ArmsCollectionLv = Excel::TableReader::Read<Excel::ArmsCollectionLvDic>("1\t100\t2\t200\t3\t400");
  sheets.dic_ArmsCollection = TestTable<Excel::ArmsCollectionDic>(
      {"ID=1 armIdx=1001 OpenLevel=1 Target=2 Type=3 Base_Value=0.2 Upgrade_Value=0.05"});
  sheets.dic_Passive = TestTable<Excel::PassiveDic>({"ID=10 Type=1 Target=1 Parameter=[0.3,0.1]"});
  sheets.dic_Costume = TestTable<Excel::CostumeDic>(
      {"Costume_ID=1 Costume_GID=5 Character=1002", "Costume_ID=2 Costume_GID=5 Character=1002"});
  sheets.dic_Costume_Ability =
      TestTable<Excel::Costume_AbilityDic>({"Index=1 Costume_ID=5 Type=4 Target=1 Parameter=0.25"});
  // The relic, and the party passive below, keep bare pointers to rows of these local tables. The
  // tables therefore have to live until the last Sum that can see them.
  auto relicData = TestTable<Excel::RelicDataDic>(
      {"Idx=1 Type=109 Target=7 Base_Value=0.1 Upgrade_Count=[3,5] Upgrade_Value=[0.02,0.5]"});
  Excel::Relic relic;
  relic.relicDatas = {&(*relicData)[1]};
  auto partyData = TestTable<Excel::PartyPassiveDataDic>(
      {"ID=1 Type=6 Target=2 ParameterBase=0.4 ParameterValue=[100] ParameterAdd=[0.1]"});
  Excel::PartyPassive party;
  party.PassiveData = {&(*partyData)[1]};
  sheets.dic_AbilityPassiveList = TestTable<Excel::AbilityPassiveListDic>(
      {"Idx=1 AbilityTarget=1 AbilityType=2 AbilityApplied_Value=3 contains=1"});
  sheets.dic_ArmsTranscendence =
      TestTable<Excel::ArmsTranscendenceDic>({"Idx=1 RealGrade=1 TransendenceLv=2 TransendenceBonus_Lv=7"});
  // The accessory row must carry the group of hero 1001, so the number is taken from her own sheet
  // instead of being written out.
  int faction = hero(1001).PlayerSheet()->Areagroup;
  sheets.dic_AccessoryList = TestTable<Excel::AccessoryListDic>(
      {fmt::format("ID=1 AcceTapID={} Stat_TargetGroup=2 AccStatType=102 StatBase_Value=0.1 StatUpgrade_Count=[10] "
                   "StatUpgrade_Value=[0.05] MaxLevel=10",
                   faction)});

  // Passives and weapon level are emptied first. A weapon still at level 5, for example, would
  // leave the weapon case with no gain to measure.
  hero(1001).passive.clear(), hero(1002).passive.clear();
  weapon(1001).Level = 0;
  auto& skills = *live().accountSkill;
  // Each case gives one thing and takes it back. The lambdas work on the live account by
  // reference, and "by" is the gain expected on one stat of one owner. The passive at level 3, for
  // example, is 0.3 and two steps of 0.1, which makes 0.5; two costumes of one group count 0.25
  // once, not 0.5.
  struct {
    const char* name;
    int owner;
    STATS stat;
    double by;
    std::function<void()> give, take;
  } cases[] = {
      // Level 5 is two steps above the open level.
      {"weapon", 1001, STATS::ATK, 0.7, [&] { weapon(1001).Level = 5; }, [&] { weapon(1001).Level = 0; }},
      // 500 of experience: 100 and 200 make two levels, 200 are left of the 400 for the third.
      {"collection", 1002, STATS::DEF, 0.25, [&] { weapon(1001).Level = 5; }, [&] { weapon(1001).Level = 0; }},
      {"passive", 1001, STATS::HP, 0.5, [&] { hero(1001).passive["10"] = 3; }, [&] { hero(1001).passive["10"] = 0; }},
      {"costumes of one group", 1002, STATS::CRIT, 0.25, [&] { live().costumeMap->Set(1), live().costumeMap->Set(2); },
       [&] { live().costumeMap = std::make_unique<CostumeMap>("costumeMap"); }},
      // 0.1, two levels of 0.02 until level 3, three of 0.5 beyond it; two more behind the last one.
      {"memorial", 1000, STATS::CRIT, 2.14, [&] { skills.Memorials().try_emplace(1, 7, relic); },
       [&] { skills.Memorials().clear(); }},
      {"party passive", 1002, STATS::HIT, 0.5, [&] { skills.PartyPassives().try_emplace(1, 2, party, skills); },
       [&] { skills.PartyPassives().clear(); }},
      {"transcendence", 1001, STATS::TRANSCENDENCE_LV_UP, 14,
       [&] { weapon(1001).Level = 5, weapon(1001).transcendenceLv = 2; },
       [&] { weapon(1001).Level = weapon(1001).transcendenceLv = 0; }},
      {"accessory", 1001, STATS::DefByLyeong, 1.2, [&] { live().Accessory->UpgradeLevel(1, 3); },
       [&] { live().Accessory->UpgradeLevel(1, -3); }},
  };
  // The gain is a difference of two sums, so whatever the owner had before cancels out. The third
  // sum must equal the first exactly; this also keeps one case from leaking into the next, as
  // several share the same weapon.
  for (auto& one : cases) {
    BigIntegerExtend before = Of(Sum(), one.owner, one.stat);
    one.give();
    EXPECT_EQ(Of(Sum(), one.owner, one.stat) - before, one.by) << one.name;
    one.take();
    EXPECT_EQ(Of(Sum(), one.owner, one.stat), before) << one.name;
  }

  weapon(1001).Level = 5;
  // Setting the weapon's level does not touch the hero's collection fields. They still hold what
  // the last sum at level 0 wrote, until Sum works them out again.
  EXPECT_EQ(hero(1001).ArmsCollectionLevel, 0);
  Sum();
  EXPECT_EQ(hero(1001).ArmsCollectionLevel, 2);
  EXPECT_EQ(hero(1001).ArmsCollectioExp, 200u);
  EXPECT_EQ(hero(1001).ArmsCollectioMaxExp, 400u);
  weapon(1001).SetEquip(false);
  EXPECT_EQ(Of(Sum(), 1001, STATS::ATK), 0);  // this passive is its bearer's
  weapon(1001).SetEquip(true);

  // An ability multiplies what others have given.
  hero(1001).abilityPassive = {1};
  // 0.7 from the weapon times 3 from the ability is 2.1. Once the ability is cleared, the plain
  // 0.7 must come back.
  EXPECT_EQ(Of(Sum(), 1001, STATS::ATK), 2.1);
  EXPECT_EQ(Of(Sum(), 1002, STATS::ATK), 0);
  hero(1001).abilityPassive.clear();
  EXPECT_EQ(Of(Sum(), 1001, STATS::ATK), 0.7);
}

TEST_F(Aggregation, AnUpgradeIsFeltWithTheNextBattleWork) {
  frames(3);
  // Reads the attack that the hero's own status holds, without calling Sum, so a new value can
  // only arrive through ModifyStats and the frames after it.
  auto attack = [&] { return hero(1001).Tag->Final_ATK(); };
  BigIntegerExtend before = attack();
  weapon(1001).Level = 10;
  live().ModifyStats();
  frames(1);
  BigIntegerExtend better = attack();
  EXPECT_GT(better, before);

  weapon(1001).Level = 20;
  live().ModifyStats();
  // The pool is cleared between the request and the frames that would serve it. The upgrade must
  // still arrive, so the request may not be lost with the pool.
  ThreadControl::ClearPool();  // as a change of scenes does
  frames(3);
  EXPECT_GT(attack(), better);
  // Going back to level 10 must give exactly the value seen there before, which shows that nothing
  // of level 20 is left behind.
  weapon(1001).Level = 10;
  live().ModifyStats();
  frames(1);
  EXPECT_EQ(attack(), better);
}

TEST_F(Aggregation, AnEncounterCountsOnlyInABattleThatHasThem) {
  auto rows = TestTable<Excel::BuffEncounterGroupDic>(
      {"Idx=1 GroupId=1 BuffType=2 BuffValue=1.2 contains=1", "Idx=2 GroupId=1 BuffType=3 BuffValue=0.5"});
  // The battle gets a pointer to this vector, and the vector points into the rows, so both must
  // outlive the sums below.
  std::vector<const Excel::BuffEncounterGroup*> group = {&(*rows)[1], &(*rows)[2]};
  sheets.dic_Passive = TestTable<Excel::PassiveDic>({"ID=10 Type=2 Target=1 Parameter=[1.5,0]"});
  hero(1001).passive["10"] = 1;
  BigIntegerExtend others = Of(Sum(), 1002, STATS::ATK), own = Of(Sum(), 1001, STATS::ATK),
                   defence = Of(Sum(), 1001, STATS::DEF);
  // The two heroes stand on either side of 1 on purpose. A factor of 1.2 multiplies a value that
  // is already a factor, so 1.5 would become 1.8, but adds only its 0.2 to a hero who has none
  // yet.
  ASSERT_GT(own, 1);
  ASSERT_LT(others, 1);

  TestBattle& battle = TestBattle::Begin(world);
  battle.BuffGroupList = &group;
  // The group is already set here, so only the rules of the battle can keep it out of the sum.
  BattleRules::SetNow(&BattleRules::Of(SceneList::PvP));
  EXPECT_EQ(Of(Sum(), 1001, STATS::ATK), own);
  BattleRules::SetNow(&BattleRules::Of(SceneList::Scenario_Loop));
  EXPECT_EQ(Of(Sum(), 1001, STATS::ATK), own * 1.2);
  EXPECT_EQ(Of(Sum(), 1002, STATS::ATK), others + 0.2);
  // The second row lacks the mark for multiplying, so its 0.5 is simply added.
  EXPECT_EQ(Of(Sum(), 1001, STATS::DEF), defence + 0.5);
  EXPECT_EQ(Of(Sum(), 0, STATS::ATK), 1.2);
}

TEST_F(Aggregation, WorksOnAnyAccount) {
  sheets.dic_AccountLv =
      TestTable<Excel::AccountLvDic>({"AccountLevel=1 Use=1 Char_Lv_Max=10", "AccountLevel=2 Use=1 Char_Lv_Max=20"});
  auto opponent = std::make_shared<Account>();
  // The parts are created first, since the lines below reach into the account's level and
  // characters.
  opponent->CreateParts();
  opponent->accountLV->CurrentLV = 1;
  opponent->characters->AddPC(1003, opponent.get(), false);
  live().accountLV->CurrentLV = 2;
  // Both accounts are complete before either is summed. With different heroes and different level
  // rows, a calculation that read the live account instead of its argument would show up in the
  // checks below.
  Bonuses theirs = Status_Calculator::ClacStatus(*opponent), ours = Sum();
  EXPECT_TRUE(theirs.characters.contains(1003));
  EXPECT_FALSE(theirs.characters.contains(1001));
  EXPECT_FALSE(ours.characters.contains(1003));
  EXPECT_EQ(theirs.account[STATS::MAX_CHAR_LV], 10);
  EXPECT_EQ(ours.account[STATS::MAX_CHAR_LV], 20);
}

TEST_F(Aggregation, AWeaponsPassiveIsCutAtEachStep) {
  // The first row adds its upgrade for each level above the open one, the second multiplies by it.
  // At level 4 that is three steps: 1.5 + 3 * 0.3333 = 2.4999.
  auto rows = TestTable<Excel::ArmsPassiveDic>(
      {"ID=1 armIdx=1 OpenLevel=1 Base_Value=[1.5] Upgrade_Value=[0.3333]",
       "ID=2 armIdx=2 OpenLevel=1 Base_Value=[1.5] Upgrade_Value=[1.0001] contains=1"});
  sheets.dic_ArmsPassiveMultifly =
      TestTable<Excel::ArmsPassiveMultiflyDic>({"ID=1 WeaponGrade=9 WeaponLevel=1 WeaponAddLevel=2"});
  struct {
    int row, level, grade, transcendence;
    // The expected values are text, so that all four decimals are compared without the rounding of
    // a double.
    const char* value;
  } cases[] = {
      {1, 4, 1, -1, "2.4999"}, {1, 4, 9, -1, "3.1665"},  // two levels more
      {1, 4, 1, 2, "3.7498"},                            // by 1.5
      {1, 1, 1, -1, "1.5"},    {2, 4, 1, -1, "1.5003"},  // 1.5 * 1.0001 is 1.50015
      {1, 4, 1, 9, "2.4999"},
  };
  // Cutting after each step matters in the second row: 1.5 goes to 1.5001, 1.5002 and 1.5003,
  // while cutting only at the end would give 1.5004. In the same way 2.4999 * 1.5 = 3.74985 ends
  // as 3.7498.
  for (auto& one : cases)
    EXPECT_EQ(Status_Calculator::GetWeaponValue(one.level, one.grade, one.transcendence, (*rows)[one.row]), one.value);
}

}  // namespace
