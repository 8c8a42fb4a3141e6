/*
 * Plays level 2 of the dungeon in a test world and checks how the fight begins, how it ends and
 * what it pays. The fixture prepares account and rules before there is a battle; Begin creates
 * one, and Fight also runs it until the touch hero has arrived. From there the tests strike units,
 * move them or send events themselves instead of waiting for the game to do so. Results are read
 * from the account and from the battle's list of units.
 */
#include "game/dungeons/roulette/MainBattle_RouletteDungeon.h"

#include <gmock/gmock.h>

#include "game/battle/TestMode.h"
#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/events/GameEventSubject.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/RouletteTables.h"
#include "game/dungeons/roulette/DungeonNpcUnit.h"
#include "game/dungeons/roulette/QX_DungeonPanel.h"
#include "game/dungeons/roulette/RoulettePrize.h"
#include "game/hud/result/FightPrizes.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/sheets/TestTable.h"
#include "game/tables/stages/Monsters.h"

namespace {

constexpr int himself = 1000, guest = 1002, gate = 300901, digger = 300301;

/// Level 2 of the shipped dungeon, for somebody with two heroes on the road.
struct RouletteBattle : TestMode {
  // Kept as a member because SetNow takes its address: it has to live as long as the battle that
  // reads it.
  BattleRules rules = BattleRules::Of(SceneList::Dungeon);
  Ref<MainBattle_RouletteDungeon> battle;
  int level = 2;

  RouletteBattle() : TestMode({himself, 1001, guest, 1003}) {
    BattleRules::SetNow(&rules);
    (*account)->characters->S1_SpawnPosition = {1001, 1003};
    // NowLevel decides which level firstUpdate loads. MaxLevel tells afterwards whether a victory
    // was booked, by going from 2 to 3.
    dungeon().MaxLevel = dungeon().NowLevel = level;
    dungeon().ResetRouletteHelper(level);
    // The lists begin with level 1, so level 2 is at index 1. The guest is entered after the
    // reset, which could otherwise replace him.
    dungeon().RouletteHelperList[std::size_t(level) - 1] = guest;
    // Anything but 0 will do to show later that the victory has used it up.
    dungeon().RouletteResultList[std::size_t(level) - 1] = 222;
  }
  RouletteDungeon& dungeon() { return *Account::Inst->rouletteDungeon; }
  void Begin() { battle = Show(world.make("dungeon").add<MainBattle_RouletteDungeon>()); }
  void Fight() {
    Begin();
    for (int i = 0; i < 900 && battle->State != STAGE_STATE::BATTLE; i++) frames();
    // A failure here leaves only this helper; the test that called it runs on.
    ASSERT_EQ(battle->State, STAGE_STATE::BATTLE);
  }
  std::vector<GameUnit*> Monsters(int id) {
    std::vector<GameUnit*> found;
    for (GameUnit& monster : battle->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
      if (monster.Data().Idx() == id) found.push_back(&monster);
    return found;
  }
  GameUnit& Hero(int id) { return *battle->ctrlList.GetPC(id); }
  // The guest is the sender, so he must be on the field. Protection is ignored, so a blow of NowHP
  // is deadly.
  void Strike(GameUnit& target, const BigIntegerExtend& damage) {
    target.DisplayOnDamaged(damage, false, false, Hero(guest), {}, true);
  }
  void BreakGate() { Strike(*Monsters(gate)[0], Monsters(gate)[0]->NowHP); }
  static BigIntegerExtend Stones() { return Account::Inst->assets->Assets(REWARD_TYPE::STONE).Value(); }
  void Blacken() { GameEventSubject::SendGameEvent(GameEventType::FadeInOut_BlckScreen, 1); }
};

TEST_F(RouletteBattle, HisArrivalBeginsTheFightBeforeALevelThatStands) {
  Begin();
  // Counted before time passes, so a level built again in a later frame would show.
  std::size_t monsters = battle->ctrlList.Count();
  EXPECT_EQ(Monsters(gate).size(), 1u);
  EXPECT_EQ(battle->State, STAGE_STATE::IDLE);
  Pass(1);
  EXPECT_EQ(battle->ctrlList.Count(), monsters) << "the level is made once";
  // Fight calls Begin again, so what follows looks at a second, fresh battle. Its clock steps only
  // in BATTLE and is therefore still almost full.
  Fight();
  EXPECT_NEAR(battle->Clock().RemainTime(), 120, 0.1);
  EXPECT_EQ(Hero(guest).State(), UNIT_STATE::IDLE);
}

/// Whoever stands in its group is none, and can be cleared away.
TEST_F(RouletteBattle, OnlyTheGateIsAGate) {
  int design = 31901;
  // All three groups hold the digger beside the gate, so it does not matter which of them the
  // level takes. The table is swapped before Fight, because the battle reads it while loading.
  auto groups = TestTable<Excel::LevelDesignDic>({"LevelID=31901 ID=[300901,300301] POS=[2901,2011]",
                                                  "LevelID=31902 ID=[300901,300301] POS=[2902,2011]",
                                                  "LevelID=31903 ID=[300901,300301] POS=[2903,2011]"});
  ASSERT_TRUE(groups->ContainsKey(design));
  sheets.tables->dic_LevelDesign = groups;
  Fight();
  GameUnit& guard = *Monsters(digger).at(0);
  EXPECT_FALSE(dynamic_cast<DungeonNpcBossUnit*>(&guard));
  Strike(guard, guard.NowHP);
  // Leaves time for the dead guard to go from the list, and for a false victory to show.
  Pass(3);
  EXPECT_EQ(battle->State, STAGE_STATE::BATTLE);
  EXPECT_TRUE(Monsters(digger).empty());
}

/// Otherwise the monsters of the road would begin 16 units farther away than they can see.
TEST_F(RouletteBattle, PointsOfOtherModesMoveNobody) {
  Begin();
  // PlanPoint files the points under their row's own number, so 8 is the Idx of a row and not a
  // place in a list.
  const CharacterSpawn* first = battle->GetSpawnNPC(8);
  ASSERT_TRUE(first);
  EXPECT_FLOAT_EQ(first->SpawnMove.x, 12);
  EXPECT_FLOAT_EQ(battle->GatePosition().x, 60);
}

TEST_F(RouletteBattle, WhatHappensBehindTheEndChangesNothing) {
  Fight();
  BigIntegerExtend stones = Stones();
  GameUnit& door = *Monsters(gate)[0];
  // The defeat comes first and ends BATTLE, so the blow below meets the guard in DisplayOnDamaged
  // and the door stays whole.
  battle->EndBattle(false);
  Strike(door, door.NowHP);  // a shot that was under way
  Pass(4);
  EXPECT_FALSE(door.isDieUnit);
  // No gate has fallen, so the dark must neither book nor show a prize.
  Blacken();  // the guest has run off
  EXPECT_EQ(dungeon().MaxLevel, 2);
  EXPECT_EQ(Stones(), stones);

  // Revive removes only the heroes, so door still refers to the same gate. The clock is full again
  // and has lost at most the 4 seconds that pass below.
  battle->Revive();
  Pass(4);
  EXPECT_EQ(battle->State, STAGE_STATE::BATTLE);
  EXPECT_GT(battle->Clock().RemainTime(), 110);
  BreakGate();
  EXPECT_TRUE(door.isDieUnit);
}

TEST_F(RouletteBattle, AGateThatFallsIsAVictoryWhateverComesThen) {
  Fight();
  BigIntegerExtend stones = Stones();
  BreakGate();
  // The reverse order: EndWaits holds a defeat back while a dead boss is in the list, and the
  // victory stands.
  battle->EndBattle(false);  // in the same moment the time is up
  Pass(1);
  EXPECT_EQ(dungeon().MaxLevel, 3) << "the game may end while it still bursts";
  // The state is no longer BATTLE, so even a deadly blow leaves him alive.
  Strike(Hero(himself), Hero(himself).NowHP);
  EXPECT_FALSE(Hero(himself).isDieUnit);
  // The others die at DUNGEON_BOSS_KILL, which the gate's clip sends at its slow_end. The loop
  // waits for that without assuming the clip's length, but not for ever.
  for (int i = 0; i < 900 && Monsters(digger).size(); i++) frames();
  EXPECT_TRUE(Monsters(digger).empty()) << "nobody outlives it";

  Blacken();
  EXPECT_EQ(dungeon().MaxLevel, 3);
  EXPECT_EQ(dungeon().NowLevel, 3);
  EXPECT_TRUE(dungeon().IsFirstRewardAcquired(2));
  EXPECT_EQ(dungeon().TryGetRewardResult(2), 0);
  EXPECT_EQ(Stones() - stones, 36);
  // The first darkness has moved victory on to shown, so this one finds nothing left to do.
  Blacken();  // somebody else asks for the dark
  EXPECT_EQ(Stones() - stones, 36);
}

TEST_F(RouletteBattle, ALevelsFirstPrizeIsPaidOnce) {
  auto* row = dungeon().Row(1);
  std::vector<int> firsts;
  for (int i = 0; i < 2; i++) {
    // Booked directly, without a battle: the rule about the first prize lies in the booking and
    // not in the fight.
    RoulettePrize::BookVictory(false, 1);
    auto& paid = (*account)->prizes->Show();
    // Counted by type, so this holds only while the level's other prizes are of a different type.
    // Seen clears the list, or the second round would count the first one's prize again.
    firsts.push_back(int(std::ranges::count(paid, row->FirstClearRewardType, &RewardItem::type)));
    (*account)->prizes->Seen();
  }
  EXPECT_EQ(firsts, (std::vector{1, 0}));
}

TEST_F(RouletteBattle, HisHpAreThoseOfThePartyOnTheRoad) {
  Fight();
  // The 500 is the fixed addition of SetBaricateStatus; the party's HP enter with a factor of 1
  // here.
  BigIntegerExtend sum = 500;
  for (int id : {1001, 1003}) sum += (*account)->characters->TryGetValue(id)->Tag->Final_MaxHp();
  EXPECT_EQ(Hero(himself).MaxHP(), sum);
  Strike(Hero(himself), 10);
  // Makes the stats be worked out again after the blow. The maximum must stay, and the wound with
  // it.
  GameEventSubject::SendGameEvent(GameEventType::CHARACTER_STATUS_UPDATE);
  Pass(0.2);
  EXPECT_EQ(Hero(himself).MaxHP(), sum);
  EXPECT_LT(Hero(himself).NowHP, sum) << "new stats heal nobody";
}

/// Whoever strikes from where he is never catches up.
TEST_F(RouletteBattle, TheGuestComesNearBeforeHeStrikes) {
  constexpr int archer = 1003;
  // Must be set before Fight, as the guest is taken from the list while the level loads.
  dungeon().RouletteHelperList[1] = archer;
  Fight();
  Hero(himself).Data().Buffs.IsDeadManFury = true;
  GameUnit &leader = Hero(himself), &follower = Hero(archer);
  auto strikes = [&] { return follower.State() == UNIT_STATE::ATTACK_ING; };
  leader.SetPosition({14, -2.8f, 0});
  Pass(2);
  ASSERT_TRUE(Until(20, strikes));
  // Ends the strike that was just seen; otherwise the next wait would be over at once, before he
  // has moved.
  follower.ClearCurrentSkill();
  // 7 behind is beyond his closeBy of 4, so he has to run first. The limit of 5 below leaves one
  // unit for what the leader walks meanwhile.
  follower.SetPosition(leader.TargetPosition - Vec3{7, 0, 0});
  ASSERT_TRUE(Until(10, strikes));
  EXPECT_LT(leader.TargetPosition.x - follower.TargetPosition.x, 5);
}

TEST_F(RouletteBattle, AGuestWhomNobodyKnowsStaysAway) {
  // This id is not among the four characters given to TestMode. The level must begin without a
  // guest, not fail.
  dungeon().RouletteHelperList[1] = 1011;
  Fight();
  EXPECT_EQ(battle->ctrlList.GetPC(1011), nullptr);
  EXPECT_TRUE(TouchAttack::Ins);
}

TEST_F(RouletteBattle, GroupsComeByTimeByPlaceAndOutOfTheGate) {
  Fight();
  Hero(himself).Data().Buffs.IsDeadManFury = true;  // he stands until the end
  auto* row = battle->Row();
  EXPECT_TRUE(Monsters(300601).empty());
  // Half a unit past the first place that calls a group, so that the next frames bring it.
  Hero(himself).SetPosition({float(row->PositionSpawnXPos[0]) + 0.5f, -2.8f, 0});
  frames(2);
  EXPECT_EQ(Monsters(300101).size() + Monsters(300201).size(), 2u);
  // Just over one period of the timer, so exactly one monster has come. It may have walked a
  // little already, hence the tolerance of 4 around the gate.
  Pass(double(row->RegenLevelSetIDTimer) + 0.1);
  ASSERT_EQ(Monsters(300601).size(), 1u);
  EXPECT_NEAR(Monsters(300601)[0]->TargetPosition.x, battle->GatePosition().x, 4);
}

}  // namespace
