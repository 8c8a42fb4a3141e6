#include "game/dungeons/stone/battle/MainBattle_DaeSoongSoong.h"

#include <gmock/gmock.h>

#include "game/battle/TestMode.h"
#include "game/battle/units/InGameTalk.h"
#include "game/battle/view/BattleInterface.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/shots/Projectile.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/stone/battle/AppDataDaeSoongSoongBossNPC.h"
#include "game/dungeons/stone/battle/DaeSoongSoongNpcBossUnit.h"
#include "game/dungeons/stone/battle/DaeSoongSoongPcUnit.h"
#include "game/tables/Buffs.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/SheetList.h"

namespace {

/// Four heroes around the giant: two near him, hand to hand, and two far away.
struct StoneBattle : TestMode {
  Ref<MainBattle_DaeSoongSoong> battle;

  StoneBattle() : TestMode({1001, 1002, 1004, 1005}) {
    GameManager::Mode = SceneList::DaeSoongSoong;
    BattleRules::SetNow(&BattleRules::Of(SceneList::DaeSoongSoong));
    day().spawnList = {1001, 0, 1002, 0, 1004, 0, 1005, 0};
    battle = Show(world.make("stone").add<MainBattle_DaeSoongSoong>());
  }
  RouletteDungeon& day() { return *Account::Inst->rouletteDungeon; }
  DaeSoongSoongPcUnit& Hero(int id) { return dynamic_cast<DaeSoongSoongPcUnit&>(*battle->ctrlList.GetPC(id)); }
  DaeSoongSoongNpcBossUnit& Giant() { return *battle->Giant(); }
  /// Where somebody stands when nobody throws him back.
  float PlaceOf(int id) { return battle->PointOf(MainBattle_DaeSoongSoong::PlaceOf(id))->SpawnMove.x; }
  const BigIntegerExtend plenty =
      BigIntegerExtend("1" + std::string(60, '0'));  // no blow of his takes a hundredth of it
  void Begin() {
    ASSERT_TRUE(Until(30, [&] { return battle->State == STAGE_STATE::BATTLE; }));
    Endure();
  }
  void Endure() {
    for (int id : {1001, 1002, 1004, 1005}) Hero(id).SetMaxHP(plenty), Hero(id).setNowHp(plenty);
  }
  void Hit(const BigIntegerExtend& damage) { Giant().DisplayOnDamaged(damage, false, false, Hero(1001), {}, false); }
};

TEST_F(StoneBattle, TheGiantWaitsForTheFirstHeroAndTheTimeForHim) {
  EXPECT_FALSE(battle->Giant());
  EXPECT_TRUE(Until(20, [&] { return battle->Giant(); }));
  EXPECT_EQ(battle->State, STAGE_STATE::IDLE);
  EXPECT_EQ(Giant().MainTF().position().x, 0);
  Begin();
  EXPECT_FLOAT_EQ(battle->Clock().RemainTime(), 60);
  EXPECT_EQ(Hero(1001).MainTF().position().x, PlaceOf(1001));
  EXPECT_EQ(Hero(1005).MainTF().position().x, PlaceOf(1005));
  EXPECT_TRUE(Hero(1004).LastLookAt);
  EXPECT_FALSE(Hero(1005).LastLookAt);
}

TEST_F(StoneBattle, BlowsCountAndTakeNothingOffHim) {
  Begin();
  BigIntegerExtend full = Giant().NowHP, before = battle->TotalDamage();
  Hit(1000);
  EXPECT_EQ(battle->TotalDamage() - before, 1000);
  Hit(full * 3);  // no more than his hide lets through
  BigIntegerExtend most = full * Giant().Data().Buffs.GetMaxDamage();
  EXPECT_LT(most, full);
  EXPECT_EQ(battle->TotalDamage() - before, most + 1000);
  EXPECT_EQ(Giant().NowHP, full);
  EXPECT_EQ(battle->Damage().Total(), battle->TotalDamage());

  before = battle->TotalDamage();
  Excel::Buff shield;
  shield.Type = Excel::Buff::shield, shield.Apply_Time = 9;
  Giant().Data().Buffs.AddShield(shield, 1, 500, 1);
  Hit(400);
  EXPECT_EQ(battle->TotalDamage(), before);
  Hit(150);  // breaks it
  EXPECT_EQ(battle->TotalDamage() - before, 50);
  Excel::Buff stun;
  stun.Type = Excel::Buff::stun;
  EXPECT_FALSE(Giant().isBuffTarget(stun, 0, false, {}, {}, nullptr, nullptr));
}

TEST_F(StoneBattle, OfThoseWhoFallTogetherOneSpeaks) {
  Begin();
  for (int id : {1001, 1002, 1004, 1005}) Hero(id).DisplayOnDamaged(plenty * 2, false, false, Giant(), {}, false);
  Pass(0.5);
  EXPECT_EQ(BattleInterface::Parent().findAll<InGameTalk>().size(), 1u);
}

/// On the road they come down side by side, up to eleven steps before the heroes.
TEST_F(StoneBattle, StrikesFromAboveFallOnTheGiant) {
  Begin();
  static Excel::Buff stun;
  stun.Type = Excel::Buff::stun, stun.Apply_Time = 99;
  for (int id : {1001, 1002, 1004, 1005}) Hero(id).Data().Buffs.AddBuf(stun, 1, nullptr, nullptr);
  Pass(1);  // what was under way
  auto& hives = (*Excel::SheetList::Inst->dic_Active)[100030];
  for (auto* hive : hives.Group()) {
    BigIntegerExtend before = battle->TotalDamage();
    Projectile::CreateProjectile(Hero(1001), hives, {Giant()}, hive, nullptr);
    Pass(2);
    EXPECT_GT(battle->TotalDamage(), before) << hive->KeyEvent;
  }
}

TEST_F(StoneBattle, ASweepTakesATenthOfEverybodyTwiceAndThrowsBackWhoeverIsNear) {
  Begin();
  ASSERT_TRUE(Until(30, [&] { return Giant().aniName == DaeSoongSoongNpcBossUnit::spins; }));
  Endure();
  std::vector<int> struck;
  std::map<int, float> share;
  while (Giant().aniName == DaeSoongSoongNpcBossUnit::spins) {
    frames();
    for (int id : {1001, 1002, 1004, 1005}) {
      float now = Hero(id).HpShare();
      if (share.contains(id) && now < share[id] - 0.05f) struck.push_back(id);
      share[id] = now;
    }
  }
  EXPECT_THAT(struck, testing::ElementsAre(1001, 1004, 1004, 1001, 1002, 1005, 1005, 1002));
  for (int id : {1001, 1002, 1004, 1005}) EXPECT_NEAR(share[id], 0.8f, 0.001f) << id;
  EXPECT_EQ(Hero(1005).MainTF().position().x, PlaceOf(1005));
  EXPECT_GT(Hero(1002).MainTF().position().x, PlaceOf(1002) + 0.5f);  // backwards is to the right there
  EXPECT_TRUE(Until(6, [&] { return Hero(1002).MainTF().position().x == PlaceOf(1002); }));
}

/// Nobody gets off because a slow device has left out a part of the way.
TEST_F(StoneBattle, FramesOfMoreThanASecondStrikeEverybodyAsWell) {
  Begin();
  for (int sweep = 0; sweep < 2; sweep++) {
    battle->SetTimeScale();
    ASSERT_TRUE(Until(30, [&] { return Giant().aniName == DaeSoongSoongNpcBossUnit::spins; }));
    Endure();
    battle->SetTimeScale(5.f);
    while (Giant().aniName == DaeSoongSoongNpcBossUnit::spins) {
      device.passFrames(20);
      world.frame(false);
    }
    for (int id : {1001, 1002, 1004, 1005}) EXPECT_NEAR(Hero(id).HpShare(), 0.8f, 0.001f) << id;
  }
}

TEST_F(StoneBattle, HeRagesThreeTimesInAMinute) {
  Begin();
  std::vector<BigIntegerExtend> attacks{Giant().Data().Final_ATK()};
  while (battle->State == STAGE_STATE::BATTLE && battle->Clock().RemainTime() > 0.5f) {
    Endure();
    frames();
    if (Giant().Data().Final_ATK() != attacks.back()) attacks.push_back(Giant().Data().Final_ATK());
  }
  ASSERT_EQ(attacks.size(), 4u);
  EXPECT_TRUE(std::ranges::is_sorted(attacks));
  EXPECT_EQ(Giant().Record().Stat().BattleGrade, 4);
  EXPECT_EQ(battle->State, STAGE_STATE::BATTLE);
  EXPECT_TRUE(Until(2, [&] { return battle->State != STAGE_STATE::BATTLE; }));
  EXPECT_EQ(battle->Clock().RemainTime(), 0);
}

TEST_F(StoneBattle, ItIsOverWhenNobodyStands) {
  Begin();
  for (int id : {1001, 1002, 1004, 1005}) Hero(id).SetUnitDieStatus();
  EXPECT_TRUE(Until(1, [&] { return battle->State != STAGE_STATE::BATTLE; }));
}

/// A battle that could never end does not begin.
TEST(StoneBattleTables, AMissingRowLeadsBackWithTheTicket) {
  TestBelongings game;
  game.addTemplate("UI/QX_DaeSoongSoongMainPanel", "<panel class='QX_DaeSoongSoongMainPanel'/>");
  game.live().characters->AddPC(1001, nullptr, false);
  for (bool isWhole : {false, true}) {
    auto grades = game.shipped.tables->dic_StoneDungeonBossStat;
    if (!isWhole) game.shipped.tables->dic_StoneDungeonBossStat = std::make_shared<Excel::StoneDungeonBossStatDic>();
    int tickets = int(game.live().GetTicketCount(REWARD_TYPE::DaeSoongSoong_Ticket));
    auto& battle = game.world.make("stone").add<MainBattle_DaeSoongSoong>();
    battle.AdjustCameraScale(game.world.make("camera").add<engine::Camera>());
    game.frames(1);
    EXPECT_EQ(game.popup().empty(), isWhole);
    EXPECT_EQ(tickets - int(game.live().GetTicketCount(REWARD_TYPE::DaeSoongSoong_Ticket)), isWhole);
    if (!isWhole) game.closePopup();
    game.shipped.tables->dic_StoneDungeonBossStat = grades;
    game.frames(90);
    MainBattle::isClearInst();
  }
}

}  // namespace
