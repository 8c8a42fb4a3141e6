// What the touch hero's skills wait for, how long they rest, and what a closed game leaves of it.
#include <gtest/gtest.h>

#include "game/battle/party/TestParty.h"
#include "game/combat/stats/AppDataTouchAttack.h"
#include "game/run/AppDataRun.h"
#include "game/run/RunNpcUnit.h"
#include "game/run/RunTouchAttackUnit.h"
#include "game/run/skills/Season2SkillCooltimeControl.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/TestTable.h"

namespace {

using Condition = TouchSkill::TouchSkillCondition;

struct TouchSkills : testing::Test, TestGame, TestSheets {
  TestAccount account;
  // This and the next reference point into account, which therefore has to be declared before
  // them.
  Character& hero = account.Own(1000);
  Season2SkillCooltimeControl& skills = *account->s2CooltimeManager;

  TouchSkills() {
    // Small rows made for these tests, so that the expected numbers can be worked out from their
    // text. 8 and 9 share the number of the blocking skill and differ in how many blows they take.
    tables->dic_Active = TestTable<Excel::ActiveDic>({
        "ID=303001 SkillNumber=25 SkillActivePasiveType=1 SkillActiveCount_MainChar=3 Cooltime=20",
        "ID=304001 SkillNumber=28 SkillActivePasiveType=1 SkillActiveCount_MainChar=2 Cooltime=20",
        "ID=7 SkillNumber=13 SkillActivePasiveType=1 SkillActiveCount_MainChar=8 SkillActiveCount_MainChar_Lv=0.5 "
        "Cooltime=10 Cooltime_Lv=1",
        "ID=8 SkillNumber=23 SkillActivePasiveType=2 SkillBasePercent=2 Value_Level=1 Cooltime=12",
        "ID=9 SkillNumber=23 SkillActivePasiveType=2 SkillBasePercent=9 Value_Level=1 Cooltime=12",
        "ID=303901 SkillNumber=24 SkillActivePasiveType=2 SkillBasePercent=0.1 Value_Level=0.01",
    });
    tables->dic_Character = TestTable<Excel::CharacterDic>({"ID=1000 CharType=2"});
    // The blocking of critical blows and the shorter rests both ask for this mode.
    GameManager::Mode = SceneList::Scenario_Run;
  }
  TouchSkill& Learn(int id, int level, int place = -1) {
    // The level is entered first, because TryGetTouchSkill makes an entry only for a skill that
    // the hero has learned. Without a place the skill is learned but not equipped.
    hero.active[std::to_string(id)] = level;
    if (place >= 0) hero.SetEquipSeason2Skill(place, id);
    return *skills.TryGetTouchSkill(id);
  }
};

TEST_F(TouchSkills, TheThresholdGrowsInWholeSteps) {
  // The levels add 0, 0.5, 1.5, 2.5 and 3 to the 8. The halves go to the even neighbour, to 0, 2
  // and 2, which is why levels 4 and 6 need the same.
  for (auto [level, needed] : {std::pair(1, 8), {2, 8}, {4, 10}, {6, 10}, {7, 11}})
    EXPECT_EQ(Learn(7, level).GetMaxHitValue(), needed) << level;
}

TEST_F(TouchSkills, OnlyBlowsInARowOnOneMonsterCount) {
  TouchSkill& skill = Learn(303001, 1);
  std::string ready;
  // The blows count 1, 2, 1, 2, 3 against a threshold of 3, so only the last one makes it ready.
  // The kill sent after each blow must neither count nor change the target.
  for (int monster : {1, 1, 2, 2, 2}) {
    skill.SetCondition(Condition::HIT, std::uint64_t(monster));
    skill.SetCondition(Condition::KILLCOUNT, 1);
    ready += skill.CanUseSkill() ? '!' : '.';
  }
  EXPECT_EQ(ready, "....!");
  TouchSkill& kills = Learn(304001, 1);
  for (int i = 0; i < 5; i++) kills.SetCondition(Condition::HIT, 1);
  EXPECT_EQ(kills.HitValue(), 0);
  for (int i = 0; i < 5; i++) kills.SetCondition(Condition::KILLCOUNT, 1);
  // Five kills were sent, but the count stops at the threshold.
  EXPECT_EQ(kills.HitValue(), 2);
}

TEST_F(TouchSkills, ARestIsAddedToTheOneThatRuns) {
  TouchSkill& skill = Learn(303001, 1);
  skill.cooldownTime = 4;
  // 0 asks for the row's own 20 seconds, and the 4 that were left stay on top.
  skill.UseSkill(0);
  EXPECT_FLOAT_EQ(skill.cooldownTime, 24);
  // At level 1 and in a place of its own this skill takes a tenth off, so 4 + 20 come to 21.6.
  Learn(303901, 1, 0);
  skill.cooldownTime = 4;
  skills.SetSkillCooltime(303001);
  EXPECT_FLOAT_EQ(skill.cooldownTime, 21.6f);
  skill.SetCondition(Condition::HIT, 1);
  EXPECT_EQ(skill.HitValue(), 0) << "while it rests nothing counts";
  Learn(7, 3);
  // The discount needs the skill equipped, not just learned. Without it skill 7 rests 10 + 2 * 1 =
  // 12 seconds at level 3.
  hero.s2EquipSkill.clear();
  skills.SetSkillCooltime(7);
  EXPECT_FLOAT_EQ(skills.TryGetTouchSkill(7)->cooldownTime, 12);
}

TEST_F(TouchSkills, WhatIsLeftOfTheRestOutlastsTheGame) {
  TouchSkill& skill = Learn(303001, 1);
  skill.SetCondition(Condition::HIT, 5);
  skill.cooldownTime = 12;
  engine::Map stored = skills.GetAllData();
  // A key that is no number is passed over, while "7" with a text for its value becomes a fresh
  // skill. It is found later although the hero never learned it here.
  stored.set("a note", 5);
  stored.set("7", "nothing");
  Season2SkillCooltimeControl later("s2CooltimeManager", stored);
  EXPECT_FLOAT_EQ(later.TryGetTouchSkill(303001)->cooldownTime, 12);
  EXPECT_EQ(later.TryGetTouchSkill(303001)->HitValue(), 1);
  EXPECT_FLOAT_EQ(later.TryGetTouchSkill(7)->cooldownTime, 0);
  // A field of the wrong type inside a skill's map is not passed over: reading it throws.
  stored.set("303001", engine::Map{{"_ct", "soon"}});
  EXPECT_THROW(Season2SkillCooltimeControl("s2CooltimeManager", stored), StoredFields::Error);
}

/// Another one that was learned before changes nothing: the one that he has with him wears out.
TEST_F(TouchSkills, ABlockWearsOut) {
  for (bool hasOther : {false, true}) {
    hero.active.clear();
    if (hasOther) Learn(9, 1);
    TouchSkill& block = Learn(8, 2, 0);
    block.cooldownTime = 0;
    for (int round = 0; round < 2; round++) {
      // Skill 8 at level 2 blocks 2 + 1 = 3 blows. Had the learned but unequipped 9 been taken
      // instead, this would be 9.
      EXPECT_EQ(skills.MaxCritBlockCount(), 3);
      for (int blow = 0; blow < 3; blow++) {
        EXPECT_TRUE(skills.CanBlockCritAtk()) << hasOther << blow;
        skills.BlockCrit();
      }
      EXPECT_FALSE(skills.CanBlockCritAtk()) << hasOther;
      EXPECT_FLOAT_EQ(block.cooldownTime, 12);
      // The rest ends exactly here, and the second round shows that the count of blocks has begun
      // anew.
      block.TickCooldownTime(12);
    }
  }
  // The skill is rested and equipped at this point, so the mode alone makes the difference.
  GameManager::Mode = SceneList::PvP;
  EXPECT_FALSE(skills.CanBlockCritAtk()) << "only where he runs";
  GameManager::Mode = SceneList::Scenario_Run;
  EXPECT_TRUE(skills.CanBlockCritAtk());
  hero.s2EquipSkill.clear();
  EXPECT_FALSE(skills.CanBlockCritAtk()) << "learned, but left at home";
}

// --- On the field ----------------------------------------------------------------------------------------------------

/// The touch hero with one who runs along and does this for him.
struct Helpers : testing::Test, TestParty {
  // Each runner's passive keeps a pointer to its row. A std::map leaves its elements where they
  // are when another one joins; a vector could move them.
  std::map<int, Excel::ActiveinPassive> rows;
  RunTouchAttackUnit* hero = nullptr;

  Helpers() : TestParty(BattleRules::Of(SceneList::Scenario_Run)) {
    GameManager::Mode = SceneList::Scenario_Run;
    Character& he = *(*account)->characters->AddPC(1000, nullptr, false);
    hero = BaseUnit::CreateObject<RunTouchAttackUnit>(1000, *battle);
    hero->Init(std::make_shared<AppDataTouchAttack>(he), *battle, true);
    hero->setBaseState(UNIT_STATE::IDLE);
    hero->SetPosition({0, -2.7f, 0});
    frames();
  }
  RunPcUnit& Join(int id, int number, std::vector<double> value) {
    auto& runner = Stand<RunPcUnit>(id);
    auto& row = rows[id];
    row.SkillNumber = number, row.Value = std::move(value), row.ActiveRate = 1, row.SkillLevel = 1;
    runner.passive4->sheet = &row;
    runner.passive4->hitCount = runner.passive4->beHitCount = 0;
    // Sent last, so that whoever listens finds the row in place and the counts at zero.
    GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_STAGE);
    return runner;
  }
  void Strike(const BigIntegerExtend& damage, bool critical = false) {
    hero->DisplayOnDamaged(damage, critical, false, Monster(10101, {40, -2}), {}, false);
  }
  BigIntegerExtend Lost() { return hero->MaxHP() - hero->NowHP; }
};

/// Without a rest in its row it would heal at every blow, and within its own heal.
TEST_F(Helpers, ABlowInNeedHealsOnce) {
  BigIntegerExtend most = hero->MaxHP();
  Join(1001, 1101, {0.5, 0.1});
  // A blow of 0.6 leaves 0.4, which is below the 0.5 in the row, and the heal of 0.1 follows once.
  // The next blow of 0.1 brings him back to 0.4 with no heal, though he is in need again.
  Strike(most * 0.6f);
  EXPECT_EQ(hero->NowHP, most * 0.4f + most * 0.1f);
  EXPECT_EQ(Times(GameEventType::S2_ActivateSkill), 1);
  Strike(most * 0.1f);
  EXPECT_EQ(hero->NowHP, most * 0.4f + most * 0.1f - most * 0.1f) << "he rests";

  (*account)->characters->TryGetValue(1001)->TickS2Cooldown(60);
  // 60 seconds were just taken off the first one's rest, so both are ready for the next blow. This
  // one heals nothing, and what was heard is cleared to count from zero.
  Join(1002, 1101, {0.5, 0, 0});
  heard.clear();
  Strike(most * 5);
  EXPECT_FALSE(hero->isDieUnit) << "also from a blow that would have killed him";
  EXPECT_EQ(Times(GameEventType::S2_ActivateSkill), 2) << "each of the two, and neither twice";
}

TEST_F(Helpers, SomebodyCatchesABlow) {
  // This one lets the ordinary blow of 1 through and catches the critical 5. The second critical
  // blow meets him at rest, so the loss grows from 1 to 6.
  Join(1003, 1112, {0, 0, 20});
  Strike(1);
  EXPECT_EQ(Lost(), 1);
  Strike(5, true);
  EXPECT_EQ(Lost(), 1);
  Strike(5, true);
  EXPECT_EQ(Lost(), 6) << "he rests now";
  // The second helper catches an ordinary blow: the first 7 is lost on him and the next one lands,
  // 6 + 7 = 13.
  Join(1004, 1110, {0, 0, 20});
  Strike(7);
  EXPECT_EQ(Lost(), 6);
  Strike(7);
  EXPECT_EQ(Lost(), 13);
}

/// Counts go on while nobody looks, and the stock is five times what one use costs.
TEST_F(Helpers, HitsAreGatheredUnseen) {
  BattleQueues::SetSeen(false);
  auto& runner = Join(1009, 1109, {2, 3, 20});
  runner.passive4->beHitCount = 2;
  // One use costs 2, so the stock stops at 10 although 14 blows land, and the use that follows
  // leaves 8.
  for (int i = 0; i < 14; i++) Strike(1);
  Character& owner = *(*account)->characters->TryGetValue(1009);
  EXPECT_EQ(owner.S2BeHitValue, 10);
  GameEventSubject::SendGameEvent(GameEventType::S2_ActivateSkill, 1009);
  EXPECT_EQ(owner.S2BeHitValue, 8);
  // The switch is static and would outlast this test, so it is put back for those that come after.
  BattleQueues::SetSeen(true);
}

TEST_F(Helpers, AHeroWhoHasLeftIsNoDanger) {
  auto& runner = Join(1001, 1103, {0.2, 0, 20});
  hero->setNowHp(hero->MaxHP() * 0.5f);
  Pass(0.1);
  // The helper goes after his skill has begun and before its callback. The heal must still arrive,
  // once: half the HP was gone and 0.2 comes back.
  battle->DelUnit(runner);
  Pass(1);
  EXPECT_EQ(Times(GameEventType::S2_ActivateSkill_Callback), 1);
  EXPECT_EQ(Lost(), hero->MaxHP() - hero->MaxHP() * 0.5f - hero->MaxHP() * 0.2f);
}

}  // namespace
