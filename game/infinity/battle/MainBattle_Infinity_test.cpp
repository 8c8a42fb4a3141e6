/*
 * Plays whole fights of the infinity dungeon frame by frame and checks what they leave in the
 * account. The fixture sets up three heroes, the mode and its rules; Begin then hands the dungeon
 * a tile and makes the battle, and Fight goes on until blows can be exchanged. Tests change the
 * fixture's tile and the active cards before that, since a battle is built from them, and strike
 * through Hit instead of waiting for the heroes. Wounds, health and records live in the dungeon of
 * the account, so a second Begin in the same test shows what was kept. The last two tests ask the
 * stat records directly, without a battle.
 */
#include "game/infinity/battle/MainBattle_Infinity.h"

#include <gtest/gtest.h>

#include "engine/draw/Camera.h"
#include "game/battle/party/SkillMoments.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityFight.h"
#include "game/infinity/InfinityTables.h"
#include "game/infinity/battle/AppDataInfinity.h"
#include "game/infinity/battle/InfinityNpcUnit.h"
#include "game/infinity/battle/InfinityPcUnit.h"
#include "game/shop/TestShops.h"
#include "game/tables/Buffs.h"
#include "game/tables/stages/Monsters.h"

using Excel::InfDungeonBuff;
using Excel::InfDungeonDebuff;

namespace {

/// A fight on the first floor, with the sheets of the game. The tile is the test's own.
struct InfinityBattle : testing::Test, TestShops {
  static constexpr int fight = 2011, bossFight = 2051;
  // A copy of the sheet's row: a test may change it freely and the sheet stays whole for the next
  // one.
  Excel::InfDungeonTile tile = *Excel::SheetList::Inst->dic_InfDungeonTile->TryGetValue(fight);
  Ref<MainBattle_Infinity> battle;

  // Mode and rules are global and have to stand before Begin makes the battle. The team has five
  // places, of which the last two hold no hero.
  InfinityBattle() {
    for (int id : {1001, 1002, 1003}) live().characters->AddPC(id, nullptr, false);
    GameManager::Mode = SceneList::Infinity;
    BattleRules::SetNow(&BattleRules::Of(SceneList::Infinity));
    dungeon().SetTeamSetting({1001, 1002, 1003, -1, -1});
    tile.Tile_Battle_HP = 400, tile.Tile_Battle_ATK = tile.Tile_Battle_DEF = 1;  // the heroes' own blows do nothing
  }
  // The current battle and its rules outlive the fixture unless they are cleared here, and would
  // leak into the next test.
  ~InfinityBattle() {
    MainBattle::isClearInst();
    BattleRules::SetNow(nullptr);
  }
  static InfinityDGControl& dungeon() { return *Account::Inst->InfinityDG; }
  // Sets the count and does not add to it: a second call with 50 after one with 1 leaves 50.
  static void bless(InfDungeonBuff::Type type, int count = 1) {
    for (auto& row : Excel::SheetList::Inst->dic_InfDungeonBuff->Values())
      if (row.BuffType == type) dungeon().ActiveBuffs[row.idx] = count;
  }

  /// Another attempt: as whoever enters from the map.
  void Begin(int number = 1) {
    // The old battle is destroyed and gets two frames to go before the new one is made, so that
    // the two never overlap.
    if (battle) battle->node().destroy(), frames(2);
    dungeon().SetLastChoiceNextTile(number, tile.idx);
    // The dungeon points at the fixture's own tile, not at the sheet's row that has the same idx.
    dungeon().tmpTileData = &tile;
    battle = world.make("infinity").add<MainBattle_Infinity>();
    battle->AdjustCameraScale(world.make("camera").add<engine::Camera>());
    frames(2);
  }
  // Asks before each step and once more at the end, so a condition that already holds costs no
  // frame. Since it is asked again after success, it must bear repeating. Within(10, ...) gives up
  // after 600 steps.
  template <class F>
  bool Within(double seconds, F&& happens) {
    for (int i = 0; i < seconds * 60 && !happens(); i++) frames();
    return happens();
  }
  // A failed ASSERT leaves this helper alone; the test that called it goes on.
  void Fight() {
    Begin();
    ASSERT_TRUE(Within(10, [&] { return battle->State == STAGE_STATE::BATTLE; }));
  }
  // The fallen are left out, so places shift after a kill. Tests that strike several in turn keep
  // the list they took at the start.
  std::vector<InfinityNpcUnit*> Monsters() {
    std::vector<InfinityNpcUnit*> all;
    for (GameUnit& unit : battle->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
      if (!unit.isDieUnit) all.push_back(static_cast<InfinityNpcUnit*>(&unit));
    return all;
  }
  GameUnit& Hero(int id) { return *battle->ctrlList.GetPC(id); }
  // Hero 1001 is named as the one who strikes, so all this damage is counted as his.
  void Hit(GameUnit& target, const BigIntegerExtend& damage) {
    target.DisplayOnDamaged(damage, false, false, Hero(1001), {}, true);
  }
  // Runs the frames itself. A panel still open from an earlier fight would satisfy it at once.
  bool IsOver() {
    return Within(8, [&] { return isOpen(UI_PANEL::QX_InfinityDGClearPanel); });
  }
};

TEST_F(InfinityBattle, ABarrierTakesItsBlowsWholeForAllOfThem) {
  tile.Monster_Buff_Barrier = 3;
  Fight();
  auto monsters = Monsters();
  ASSERT_EQ(monsters.size(), 3u);
  BigIntegerExtend hp = monsters[0]->NowHP, other = monsters[1]->NowHP;
  Hit(*monsters[0], 0);
  EXPECT_EQ(battle->RemainCountShieldValue, 3) << "a blow that does nothing is none";
  // Three blows on two monsters use up the one count they share: 3, 2, 1, 0. The fourth, below, is
  // the first to cost health.
  Hit(*monsters[0], 5), Hit(*monsters[1], 5), Hit(*monsters[0], 5);
  EXPECT_EQ(monsters[0]->NowHP, hp);
  EXPECT_EQ(monsters[1]->NowHP, other);
  EXPECT_FALSE(battle->IsShieldOn());
  Hit(*monsters[0], 5);
  EXPECT_EQ(monsters[0]->NowHP, hp - 5);
}

TEST_F(InfinityBattle, CardsWeakenOnlyABarrierThatNobodyHasStruck) {
  tile.Monster_Buff_Barrier = 10;
  bless(InfDungeonBuff::Barrier);
  Begin();
  EXPECT_EQ(battle->RemainCountShieldValue, 8);
  // Nothing left is not the same as never struck: the card is still active, yet the barrier must
  // stay down and not start again at 8.
  dungeon().battleInfo.SetRemainBarrier(0);
  Begin();
  EXPECT_FALSE(battle->IsShieldOn());
}

TEST_F(InfinityBattle, OneCardClearsAllCooldownsAndIsGone) {
  dungeon().characterCooltimeForSave[1001] = "20";
  // Two are held and the entry still goes whole; a count of 1 left behind would fail the test.
  bless(InfDungeonBuff::ResetCooltimes, 2);
  Begin();
  EXPECT_TRUE(dungeon().tempCharacterCooltime.empty());
  EXPECT_TRUE(dungeon().ActiveBuffs.empty());
}

TEST_F(InfinityBattle, WoundsStayOnTheirTileAndTheGaugeSaysWhatTheScreenBeforeSays) {
  Fight();
  auto monsters = Monsters();
  BigIntegerExtend all;
  for (auto* monster : monsters) all += monster->MaxHP();
  BigIntegerExtend left = monsters[1]->MaxHP() / 2;
  Hit(*monsters[0], monsters[0]->NowHP + 500);
  Hit(*monsters[1], left);
  // Of the 500 points too many only one counts: the killing blow is booked as full health plus 1.
  EXPECT_EQ(battle->Damage().Of(1001), monsters[0]->MaxHP() + 1 + left);
  // The fallen one adds nothing and the second one half. Were all three equally strong, this would
  // be (3 - 1 - 0.5) / 3 = 0.5.
  float expected = ((all - monsters[0]->MaxHP() - left) / all).ToFloat();
  EXPECT_NEAR(InfinityFight::MonstersLeft(tile), expected, 0.001);
  // Despite its name the map holds the damage taken, by uniqueIdx, which counts from 1.
  EXPECT_EQ(dungeon().battleInfo.npcNowHp.at(1), monsters[0]->MaxHP() + 1);

  // Static, because the listener below is a plain function pointer and can capture nothing.
  static float shown;
  Hearings gauge{
      {GameEventType::UNIT_UPDATE_TOTAL_HP, +[](GameEvent& ge) { shown = ge.ReadBool() ? ge.ReadFloat() : 1; }}};
  gauge.Open();
  Begin();
  gauge.Close();
  EXPECT_NEAR(shown, expected, 0.001);
  EXPECT_EQ(Monsters().size(), 2u);
  // The survivors keep their own numbers when the first is missing. Otherwise the stored wounds
  // would land on the wrong monster.
  EXPECT_EQ(Monsters()[0]->uniqueIdx, 2);
  EXPECT_EQ(Monsters()[0]->NowHP, Monsters()[0]->MaxHP() - left);
  EXPECT_NEAR(InfinityFight::MonstersLeft(tile), expected, 0.001);

  // The same row under another number: wounds belong to the place on the floor, not to the kind of
  // tile.
  dungeon().SetLastChoiceNextTile(2, tile.idx);
  EXPECT_EQ(InfinityFight::MonstersLeft(tile), 1) << "another tile of the floor";
  Begin(2);
  EXPECT_EQ(Monsters().size(), 3u);
  Begin(1);
  EXPECT_EQ(Monsters().size(), 3u) << "only the last one is remembered";
}

TEST_F(InfinityBattle, WhoFallsWhenTheTimeIsUpIsNotThereNextTime) {
  Fight();
  auto monsters = Monsters();
  Hit(*monsters[0], monsters[0]->NowHP), Hit(*monsters[1], monsters[1]->NowHP);
  ASSERT_TRUE(Within(95, [&] { return battle->State == STAGE_STATE::DELAY_BATTLE_FAIL; }));
  // The last monster falls after the time has run out but before the result is booked. The fight
  // stays lost, yet his death is kept.
  Hit(*monsters[2], monsters[2]->NowHP);
  ASSERT_TRUE(IsOver());
  EXPECT_EQ(dungeon().FailedStageTileNum, 1);
  // Without this the second IsOver would see the old panel and return before the new fight has
  // ended.
  close(UI_PANEL::QX_InfinityDGClearPanel);
  int stars = dungeon().HaveStarPoint;
  // With nobody left to place, the attempt is won by itself and pays its stars.
  Begin();
  EXPECT_TRUE(Monsters().empty());
  ASSERT_TRUE(IsOver());
  EXPECT_EQ(dungeon().StageRecordCount(), 1);
  EXPECT_GT(dungeon().HaveStarPoint, stars);
}

TEST_F(InfinityBattle, BothSidesFallAndItIsWon) {
  Fight();
  for (auto* monster : Monsters()) Hit(*monster, monster->NowHP);
  // No frame passes between the last monster's fall and the heroes', so the battle finds both
  // sides down at once. The win counts, and so do the three dead.
  for (int id : {1001, 1002, 1003}) Hero(id).SetUnitDieStatus();
  ASSERT_TRUE(IsOver());
  EXPECT_EQ(dungeon().StageRecordCount(), 1);
  EXPECT_EQ(dungeon().DieUnitCount(), 3);
}

TEST_F(InfinityBattle, HeroesBringTheirHealthAndTakeItHome) {
  dungeon().SetUnitHp(1001, 0.5f), dungeon().SetUnitHp(1002, 0.97f);
  tile.Debuff_Type = {InfDungeonDebuff::Thunder}, tile.DebuffParameter = {0.2f};
  bless(InfDungeonBuff::HealAtStart);
  Begin();
  EXPECT_NEAR(Hero(1001).HpShare(), 0.5, 0.001);
  // The third hero starts whole, so his first loss shows that the lightning has struck.
  ASSERT_TRUE(Within(10, [&] { return Hero(1003).HpShare() < 1; }));
  // The card lifts him from 0.5 to 0.75, and lightning takes a fifth of what he has then, which
  // gives 0.6. A fifth of his full health would have left 0.55.
  EXPECT_NEAR(Hero(1001).HpShare(), 0.75 * 0.8, 0.01) << "the weakest is healed, then lightning strikes them all";
  EXPECT_NEAR(Hero(1003).HpShare(), 0.8, 0.01);
  BigIntegerExtend hp = Hero(1003).NowHP;
  // Ten levels raise the maximum while the points stay, so his share must drop below 0.8.
  live().characters->TryGetValue(1003)->Level += 10;
  GameEventSubject::SendGameEvent(GameEventType::CHARACTER_STATUS_UPDATE);
  EXPECT_EQ(Hero(1003).NowHP, hp) << "new stats do not heal";
  float rate = Hero(1003).HpShare();
  EXPECT_LT(rate, 0.8);
  Hero(1002).SetUnitDieStatus();
  frames(2);
  EXPECT_TRUE(battle->StaysFallen(1002));
  EXPECT_FALSE(battle->StaysFallen(1003));
  for (auto* monster : Monsters()) Hit(*monster, monster->NowHP);
  ASSERT_TRUE(IsOver());
  // After the win a survivor is expected to have about a tenth of his health more than he ended
  // with; the fallen one stays at 0.
  EXPECT_NEAR(dungeon().HpRate(1003), rate + 0.1, 0.02);
  EXPECT_EQ(dungeon().HpRate(1002), 0);
}

TEST_F(InfinityBattle, NothingStrikesIntoABattleThatWasLeft) {
  tile.Debuff_Type = {InfDungeonDebuff::Thunder}, tile.DebuffParameter = {0.2f};
  Begin();
  // Left once the heroes stand but with the lightning still to come. The 120 frames afterwards
  // give a late strike time to show itself.
  ASSERT_TRUE(Within(10, [&] { return Hero(1001).State() == UNIT_STATE::IDLE; }));
  battle->node().destroy();
  frames(120);
  EXPECT_EQ(dungeon().HpRate(1001), 1);
}

TEST_F(InfinityBattle, ABossLeapsAndTheFieldIsNeverLeftDark) {
  tile = *Excel::SheetList::Inst->dic_InfDungeonTile->TryGetValue(bossFight);
  tile.Tile_Battle_HP = 200, tile.Tile_Battle_ATK = tile.Tile_Battle_DEF = 1, tile.BossActiveStartTime = 0;
  // He stands at x = 0, so more than 1 to either side means that he is in his leap.
  auto leaps = [&] { return std::abs(Monsters()[0]->goUnit->position().x) > 1; };
  auto isAsBefore = [&] { return !SkillMoments::Of(*battle).Darken() && battle->TimeScale() == 1; };

  Fight();
  ASSERT_TRUE(Within(5, leaps));
  EXPECT_TRUE(SkillMoments::Of(*battle).Darken());
  EXPECT_TRUE(Within(3, [&] { return !leaps() && isAsBefore(); })) << "he is back";

  auto buffs = Excel::SheetList::Inst->dic_Buff->Values();
  const Excel::Buff& stun = *std::ranges::find(buffs, 2, &Excel::Buff::Type);
  for (int way : {0, 1, 2}) {
    // The boss was killed in the first round; with his wounds kept he would be missing from the
    // next.
    dungeon().battleInfo.ClearBattleData();
    Fight();
    ASSERT_TRUE(Within(5, leaps));
    // Taken before the blow, because Monsters() no longer lists him once he is dead.
    InfinityNpcUnit& boss = *Monsters()[0];
    if (way == 0) Hit(boss, boss.NowHP);
    if (way == 1) boss.isBuffTarget(stun, 1, false, {}, {}, &boss, nullptr);
    if (way == 2) boss.SetTerminated();
    frames(3);
    EXPECT_FALSE(SkillMoments::Of(*battle).Darken()) << way;
    if (way < 2) EXPECT_EQ(boss.goUnit->position().x, 0) << way;
    if (way > 0) EXPECT_EQ(battle->TimeScale(), 1) << way;  // a boss falls slowly
  }
}

TEST_F(InfinityBattle, BlessingsWeakenMonstersButLeaveThemSomething) {
  auto record = [&] { return AppDataInfinityNPC(tile, 11101); };
  tile.Tile_Battle_ATK = 60;
  BigIntegerExtend hp = record().Calc_MaxHp(0, 0, false), attack = record().Calc_ATK(0, 0, false);
  bless(InfDungeonBuff::MonsterHp), bless(InfDungeonBuff::MonsterAttack), bless(InfDungeonBuff::MonsterPace);
  EXPECT_NEAR((record().Calc_MaxHp(0, 0, false) / hp).ToFloat(), 0.88, 0.001);
  EXPECT_NEAR((record().Calc_ATK(0, 0, false) / attack).ToFloat(), 0.88, 0.001);
  EXPECT_NEAR(record().ATTSPEED(), 0.9, 0.001);
  // One card takes 12 of 100, so fifty would take far more than there is; a tenth remains as the
  // floor.
  bless(InfDungeonBuff::MonsterHp, 50);
  EXPECT_NEAR((record().Calc_MaxHp(0, 0, false) / hp).ToFloat(), 0.1, 0.001);
  dungeon().ActiveBuffs.clear();
  // A hundred levels off a tile of level 1 must give the same health as no card at all, which is
  // measured after the clearing below.
  bless(InfDungeonBuff::MonsterLevel, 100);
  tile.Tile_Battle_HP = 1;
  BigIntegerExtend least = record().Calc_MaxHp(0, 0, false);
  dungeon().ActiveBuffs.clear();
  EXPECT_EQ(record().Calc_MaxHp(0, 0, false), least) << "the first level is the lowest";
}

TEST_F(InfinityBattle, TilesAndSeasonsWeakenHeroes) {
  // No battle is begun here, so the tile must be handed over by hand. Later changes to it are seen
  // through the pointer.
  dungeon().tmpTileData = &tile;
  Character& hero = *live().characters->TryGetValue(1003);
  auto attack = [&] { return AppDataInfinityPc(hero, 3).Calc_ATK(50, 1, false); };
  BigIntegerExtend whole = attack();
  tile.Debuff_Type = {InfDungeonDebuff::Attack}, tile.DebuffParameter = {0.1f};
  EXPECT_NEAR((attack() / whole).ToFloat(), 0.9, 0.001);
  // The same hero each time: his place in the team decides whether he fights close up.
  EXPECT_TRUE(AppDataInfinityPc(hero, 1).isMelee());
  EXPECT_FALSE(AppDataInfinityPc(hero, 3).isMelee());
  EXPECT_FALSE(AppDataInfinityPc(hero, 77).isMelee()) << "a place without a row";
}

}  // namespace
