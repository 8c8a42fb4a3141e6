/*
 * Checks the buff list of a unit against small sheets written as text, with time moved on by hand.
 * Each test fills `rows` first, adds buffs by their Index, steps the frames and then compares
 * flags, values and the reported changes. Most tests need no units, as shields get their size
 * directly; one sets up a battle to check the strength that comes from a sender. Two event
 * handlers note what is told to the outside.
 */
#include "game/combat/stats/Status_Buff.h"

#include <gtest/gtest.h>

#include "game/battle/TestBattle.h"
#include "game/core/TestGame.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/sheets/TestTable.h"

namespace {

using App::Enum::STATS;

struct StatusBuff : testing::Test, TestGame {
  std::shared_ptr<Excel::BuffDic> rows;
  Status_Buff buffs;
  // Static because the handlers are plain functions without captures and cannot reach the fixture.
  // The constructor therefore sets them anew for each test.
  static inline int silences, barriers;

  StatusBuff() {
    // -1 stands for no event so far, since 0 is a count that could be told.
    silences = 0, barriers = -1;
    GameEventSubject::RegisterHandler(GameEventType::UNIT_STAT_SILENCE, +[](GameEvent&) { silences++; });
    GameEventSubject::RegisterHandler(
        GameEventType::UNIT_UPDATE_COUNT_BARRIER, +[](GameEvent& ge) { barriers = ge.ReadInt(); });
  }
  // Live buffs point at their rows, so after a second call `buffs` must be emptied before it is
  // used again.
  void Sheet(std::initializer_list<std::string_view> lines) { rows = TestTable<Excel::BuffDic>(lines); }
  // Without a sender and a skill, a shield or life steal added this way has no strength.
  void Add(std::uint64_t index, int level = 1) { buffs.AddBuf((*rows)[index], level, nullptr, nullptr); }
  // With a part of 1 the size given is exactly what the shield holds.
  void Shield(std::uint64_t index, double size) { buffs.AddShield((*rows)[index], 1, size, 1); }
  /// What gets through.
  BigIntegerExtend Hit(BigIntegerExtend damage, bool broken) {
    EXPECT_EQ(buffs.DamageToShieldAndIsBreak(damage), broken);
    return damage;
  }
  float Left(std::uint64_t index) {
    for (auto& buff : buffs)
      if (buff.Buff->Index == index) return buff.Remain;
    // Cannot be mistaken for a live buff, which has more than 0 seconds left after a frame.
    return -1;
  }
};

TEST_F(StatusBuff, ASecondApplicationStacks) {
  // A full time of 10 + 1 for each level; two seconds pass in between.
  struct {
    // The first application at level 1 lasts 11 seconds, of which 9 are left. The second at level
    // 3 brings 13, or 10 by a shot, so Overlap 1 gives 22 and 19. Overlap 4 leaves the 9 alone.
    int overlap;
    float left, leftByShot, stacked;
  } cases[] = {{0, 13, 10, 0}, {1, 22, 19, 0}, {2, 13, 10, 0.5f}, {3, 13, 10, 0.1f}, {4, 9, 9, 0}};
  // A shot finds its buff through the published sheets, so there must be a list to put `rows`
  // into.
  Excel::SheetList::Publish(std::make_shared<Excel::SheetList>());
  auto shots = TestTable<Excel::ProjectileDic>({"Idx=1 Buff_Par=1", "Idx=2 Buff_Par=9"});
  for (auto& one : cases) {
    Sheet({fmt::format("Index=1 Type=1 Apply_Value=0.5 Overlap_Value=0.1 Apply_Time=10 Apply_Level_Time=1 Overlap={}",
                       one.overlap)});
    Excel::SheetList::Inst->dic_Buff = rows;
    for (bool byShot : {false, true}) {
      buffs = {};
      Add(1, 1);
      buffs.RemoveBuffRemainTime(2);
      if (byShot)
        EXPECT_EQ(buffs.AddBuf((*shots)[1], 3, nullptr, nullptr), &(*rows)[1]);
      else
        Add(1, 3);
      EXPECT_FLOAT_EQ(Left(1), byShot ? one.leftByShot : one.left) << one.overlap;
      EXPECT_FLOAT_EQ(buffs.additionalValue(1), one.stacked) << one.overlap;
      EXPECT_EQ(buffs.begin()->BuffLevel, 1);
    }
  }
  buffs = {};
  // Row 9 is not in the sheet, so the shot has no buff to give.
  EXPECT_EQ(buffs.AddBuf((*shots)[2], 1, nullptr, nullptr), nullptr);
  EXPECT_TRUE(buffs.GetBuffList().empty());
}

TEST_F(StatusBuff, StatsChangeInTheOrderOfTheList) {
  Sheet({"Index=1 Type=1 Stat_Type=2 Apply_Calc=1 Apply_Value=2 Apply_Time=5",
         "Index=2 Type=1 Stat_Type=2 Apply_Calc=4 Apply_Value=10 Apply_Time=9 Apply_Level=5",
         "Index=3 Type=1 Stat_Type=3 Apply_Calc=3 Apply_Value=-0.25 Apply_Time=9",
         "Index=4 Type=1 Stat_Type=1 Apply_Calc=1 Apply_Value=-1.5 Apply_Time=9",
         "Index=5 Type=1 Stat_Type=1 Apply_Calc=5 Apply_Value=7 Apply_Time=9", "Index=6 Type=5 Apply_Time=7"});
  for (int index : {1, 3, 5}) Add(std::uint64_t(index));
  Add(2, 3);
  // Doubled first, then raised by 10 + 5 * 2 for level 3: 100 * 2 + 20.
  EXPECT_EQ(buffs.ApplyBuff(100, STATS::ATK), 220);
  EXPECT_EQ(buffs.ApplyBuff(100, STATS::DEF), 75);
  // An Apply_Calc of 5 neither multiplies nor adds.
  EXPECT_EQ(buffs.ApplyBuff(100, STATS::HP), 100);
  Add(4);
  // A loss of more than the whole stops at 0 and does not turn the value negative.
  EXPECT_EQ(buffs.ApplyBuff(100, STATS::HP), 0);
  Shield(6, 50);
  Hit(1, false);  // sorts the list anew: what lasts longest comes first
  // The row with 9 seconds now comes before the one with 5: (100 + 20) * 2.
  EXPECT_EQ(buffs.ApplyBuff(100, STATS::ATK), 240);
}

TEST_F(StatusBuff, FlagsFollowTheLiveBuffs) {
  Sheet({"Index=1 Type=2 Apply_Time=1", "Index=2 Type=3 Apply_Time=2", "Index=3 Type=55 Apply_Time=2 Apply_Value=0.2",
         "Index=4 Type=13 Apply_Time=2 Apply_Value=2.5", "Index=5 Type=1 Apply_Time=3",
         "Index=6 Type=8 Apply_Time=1 Apply_Value=77.9", "Index=304201 Type=0 Apply_Time=9"});
  for (int index : {1, 2, 3, 4, 5, 6}) Add(std::uint64_t(index));
  EXPECT_FALSE(buffs.isStun);  // from the next frame on
  auto changed = buffs.RemoveBuffRemainTime(0.5f);
  EXPECT_TRUE(buffs.isStun && buffs.isTaunt && buffs.IsDeadManFury && buffs.IsCountBarrierOn &&
              buffs.isChangeProjectile);
  // The fraction is cut off, not rounded.
  EXPECT_EQ(buffs.changedProjectile, 77);
  EXPECT_FLOAT_EQ(buffs.DeadManFuryRecoverValue(), 0.2f);
  // The start of these buffs does not ask for new stats; the flags that rose only concern the
  // icons.
  EXPECT_TRUE(changed.icons && !changed.stats && !changed.shield);
  changed = buffs.RemoveBuffRemainTime(0.25f);
  EXPECT_FALSE(changed.icons || changed.stats || changed.shield);
  // Halves and quarters are exact as floats, so precisely 0 seconds are left, and that already
  // counts as the end.
  changed = buffs.RemoveBuffRemainTime(0.25f);  // exactly at its end
  EXPECT_FALSE(buffs.isStun || buffs.isChangeProjectile);
  // The stats are due to the changed projectile, as the end of a stun does not ask for them.
  EXPECT_TRUE(buffs.isTaunt && changed.icons && changed.stats);

  buffs.DecreaseCountBarrier();
  EXPECT_EQ(barriers, 1);  // of two: a half becomes the even neighbour
  buffs.RemoveBuffRemainTime(1);
  EXPECT_TRUE(buffs.IsCountBarrierOn);  // the count outlives its buff
  EXPECT_FALSE(buffs.IsDeadManFury);
  EXPECT_TRUE(buffs.RemoveBuffRemainTime(9).stats);
  Add(304201);
  buffs.RemoveBuffRemainTime(1);
  // Nothing has begun or ended in this frame; this one row asks for its icon each time.
  EXPECT_TRUE(buffs.RemoveBuffRemainTime(1).icons);
}

TEST_F(StatusBuff, SilenceCountsRowsAndIsTold) {
  Sheet({"Index=1 Type=12 Apply_Time=1", "Index=2 Type=12 Apply_Time=3", "Index=3 Type=11 Apply_Time=5"});
  Add(1), Add(1), Add(2);
  // Two rows began; the second application of row 1 only renewed it and was not told.
  EXPECT_EQ(silences, 2);
  buffs.RemoveBuffRemainTime(2);
  // Row 1 has ended, but row 2 has a second left and keeps the unit silent.
  EXPECT_TRUE(buffs.IsSilence());
  Add(3);  // ends everything, itself included
  buffs.RemoveBuffRemainTime(0.1f);
  EXPECT_FALSE(buffs.IsSilence());
  EXPECT_TRUE(buffs.GetBuffList().empty());
  // Two starts and two ends.
  EXPECT_EQ(silences, 4);
  Add(2);
  buffs.RemoveBuffRemainTime(0.1f);
  // The flag that ends everything was lowered along with its buff, so a new silence survives the
  // next frame.
  EXPECT_TRUE(buffs.IsSilence());
}

TEST_F(StatusBuff, TheLongestShieldBreaksFirst) {
  Sheet({"Index=1 Type=5 Apply_Time=9", "Index=2 Type=5 Apply_Time=4"});
  Shield(2, 60), Shield(1, 100);
  EXPECT_EQ(buffs.NowShield, 160);
  EXPECT_TRUE(buffs.RemoveBuffRemainTime(0.1f).shield);
  // Row 1 lasts longer and takes the blow although it was added last; 20 of its 100 are left.
  EXPECT_EQ(Hit(80, false), 0);
  EXPECT_EQ(Hit(30, false), 0);  // breaks the first; its remains stay in the sum
  EXPECT_EQ(buffs.NowShield, 160);
  // The blow before took the 20 and 10 more from the second shield, whose last 50 now leave 10 to
  // get through.
  EXPECT_EQ(Hit(60, true), 10);
  EXPECT_EQ(buffs.NowShield, 0);
  EXPECT_TRUE(buffs.GetBuffList().empty());

  // The last buff is gone, but the unit hears of it, and of the next shield.
  EXPECT_TRUE(buffs.RemoveBuffRemainTime(0.1f).shield);
  Shield(1, 5);
  EXPECT_TRUE(buffs.RemoveBuffRemainTime(0.1f).shield);
  // A blow of just the shield's size breaks it, yet nothing gets through.
  EXPECT_EQ(Hit(5, true), 0);
}

TEST_F(StatusBuff, AShieldIsAsStrongAsTheSkillOfItsSender) {
  Sheet({"Index=1 Type=5 Apply_Time=9", "Index=2 Type=4 Apply_Time=9",
         "Index=3 Type=1 Stat_Type=48 Apply_Calc=1 Apply_Value=2 Apply_Time=9"});
  auto skills = TestTable<Excel::ActiveDic>({"ID=1 SkillBasePercent=0.5 Value_Level=0.1"});
  TestBattle& battle = TestBattle::Begin(world);
  auto& sender = battle.Add<TestFighter>();
  sender.unit = std::make_shared<TestUnit>();
  sender.SetMaxHP(1000);
  // Must come before the two calls below, because a strength is fixed when the buff begins.
  sender.Data().Buffs.AddBuf((*rows)[3], 1, nullptr, nullptr);
  buffs.AddBuf((*rows)[1], 3, &sender, &(*skills)[1]);
  buffs.AddBuf((*rows)[2], 1, &sender, &(*skills)[1]);
  EXPECT_EQ(buffs.NowShield, 1400);  // 0.7 at level 3, doubled by the sender's own buff
  // 0.5 at level 1, doubled. The sender's buff thus acts on the rate and not on the HP: the shield
  // above is 1000 * 1.4.
  EXPECT_FLOAT_EQ(buffs.GetLifeStealValue(), 1);
}

TEST_F(StatusBuff, AResetUndoesWhatTheBuffsCaused) {
  Sheet({"Index=1 Type=5 Apply_Time=9", "Index=2 Type=6 Apply_Time=9 Apply_Value=1", "Index=3 Type=55 Apply_Time=9",
         "Index=4 Type=12 Apply_Time=9", "Index=5 Type=7 Apply_Time=9 Apply_Value=0.1",
         "Index=6 Type=9 Apply_Time=9 Apply_Value=2", "Index=7 Type=14 Apply_Time=9 Apply_Value=2",
         "Index=8 Type=4 Apply_Time=9", "Index=9 Type=1 Apply_Time=9 DiedEffect=Boom"});
  // Row 1 is left out because a shield needs a size, which only the next line gives.
  for (int index = 2; index <= 9; index++) Add(std::uint64_t(index));
  Shield(1, 100);
  buffs.RemoveBuffRemainTime(0.1f);
  EXPECT_TRUE(buffs.isInvincible && buffs.IsDeadManFury && buffs.isLifeSteal);
  EXPECT_EQ(buffs.deadEffect.size(), 1u);

  buffs.InitializeBuff();
  // One for the start and one for the reset.
  EXPECT_EQ(silences, 2);
  // Without a shield the whole blow gets through and the answer is true.
  EXPECT_EQ(Hit(40, true), 40);
  EXPECT_EQ(buffs.NowShield, 0);
  EXPECT_FALSE(buffs.isInvincible || buffs.IsDeadManFury || buffs.isLifeSteal || buffs.IsSilence());
  EXPECT_FALSE(buffs.isDecreaseDamageOn() || buffs.isMaxDamageOn());
  EXPECT_EQ(buffs.GetSkillDmgInc(), 1);
  EXPECT_EQ(buffs.dropGoldInc, 0);
  EXPECT_TRUE(buffs.deadEffect.empty());
  auto changed = buffs.RemoveBuffRemainTime(0.1f);
  // Stats and icons were noted by the reset itself; the shield is found by comparing with the look
  // from before it.
  EXPECT_TRUE(changed.stats && changed.icons && changed.shield);
  changed = buffs.RemoveBuffRemainTime(0.1f);
  EXPECT_FALSE(changed.stats || changed.icons || changed.shield);
}

TEST_F(StatusBuff, BlowsAreLessenedAndCapped) {
  Sheet({"Index=1 Type=66 Apply_Time=20 Apply_Value=0.4", "Index=2 Type=77 Apply_Time=20 Apply_Value=0.1",
         "Index=3 Type=6 Apply_Time=5 Apply_Value=0.2 Overlap=2",
         "Index=4 Type=6 Apply_Time=50 Apply_Value=0.1 Apply_Level=0.05",
         "Index=5 Type=7 Apply_Time=50 Apply_Value=1.5", "Index=6 Type=7 Apply_Time=5 Apply_Value=0.3"});
  EXPECT_EQ(buffs.GetMaxDamage(), 1);
  Add(1), Add(2);
  buffs.RemoveBuffRemainTime(10);  // half-way
  // Half of 0.4 is left, while the cap has risen only from 0.1 to 0.2125, as it follows the cube
  // of the progress.
  EXPECT_FLOAT_EQ(buffs.GetDecreaseDamage(), 0.2f);
  EXPECT_FLOAT_EQ(buffs.GetMaxDamage(), 0.2125f);
  buffs.InitializeBuff();

  Add(5);
  // A cap of 1.5 is held to the whole HP.
  EXPECT_EQ(buffs.GetMaxDamage(), 1);
  Add(6);
  EXPECT_FLOAT_EQ(buffs.GetMaxDamage(), 0.3f);
  Add(3), Add(3);  // without a value for levels it counts once
  Add(4, 3);
  // Row 3 gives 0.2 and row 4 at level 3 gives 0.1 + 0.05 * 2, so 0.2 as well.
  EXPECT_FLOAT_EQ(buffs.GetDecreaseDamage(), 0.4f);
  buffs.RemoveBuffRemainTime(6);  // one end switches off its whole kind, until a new one comes
  EXPECT_EQ(buffs.GetDecreaseDamage(), 0);
  EXPECT_EQ(buffs.GetMaxDamage(), 1);
  Add(3);
  // Row 4 was live all along and counts again as soon as row 3 switches the kind back on.
  EXPECT_FLOAT_EQ(buffs.GetDecreaseDamage(), 0.4f);
}

}  // namespace
