/*
 * Runs arena fights built by TestPvp and checks their totals, bookings, outcome and end by letting
 * time pass and felling chosen heroes. Begin only shows the battle, with the countdown still to
 * come, whereas Fight sets its state to BATTLE at once. Where one test needs several fights, it
 * destroys the battle's node and lets two frames pass before the next is made. PvpPlaces repeats
 * its test for each place of the player's team.
 */
#include "game/pvp/battle/MainBattle_Pvp.h"

#include "engine/device/Files.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/pvp/PvpTables.h"
#include "game/pvp/battle/AppDataPvpPc.h"
#include "game/pvp/battle/PvpPcUnit.h"
#include "game/pvp/battle/TestPvp.h"
#include "game/pvp/rivals/RivalTeams.h"

namespace {

struct PvpFight : TestPvp {};

TEST_F(PvpFight, ATeamIsWorthTheSameOnBothSides) {
  Character& hero = *(*account)->characters->TryGetValue(1002);
  // The hero is raised before the snapshot is taken, so both sides carry level 77 and grade 5. The
  // snapshot from the fixture's constructor still holds him as he was, and the totals would
  // differ.
  hero.Level = 77, hero.OriginGrade = 5;
  opponent->GetAllData = TeamSnapshot::Of(*Account::Inst);
  Begin();
  EXPECT_GT(fight->PlayerMaxHP, 0);
  EXPECT_EQ(fight->PlayerMaxHP, fight->EnemyMaxHP);
  for (int id : {1001, 1002, 1007}) {
    const Status_Unit &mine = Hero(id).Data(), &his = Hero(id, true).Data();
    EXPECT_EQ(mine.Final_MaxHp(), his.Final_MaxHp()) << id;
    EXPECT_EQ(mine.Final_ATK(), his.Final_ATK()) << id;
    EXPECT_EQ(mine.Final_Def(), his.Final_Def()) << id;
    EXPECT_FLOAT_EQ(Hero(id).TargetPosition.x, -Hero(id, true).TargetPosition.x) << "they stand mirrored";
  }
  float before = Hero(1001).TargetPosition.x;
  Pass(2);
  EXPECT_EQ(Hero(1001).TargetPosition.x, before) << "nobody moves before the countdown has ended";
}

TEST_F(PvpFight, IsBookedWhenItBegins) {
  int tickets = (*account)->GetTicketCount(REWARD_TYPE::PVP_TICKET);
  Begin();
  EXPECT_EQ((*account)->GetTicketCount(REWARD_TYPE::PVP_TICKET), tickets - 1);
  ASSERT_EQ((*account)->pvp->battleLogs.size(), 1u);
  // The log entry exists from the first moment and starts as -1, the same value that Outcome gives
  // when the opponent wins.
  EXPECT_EQ((*account)->pvp->battleLogs[0]->BattleResult, -1);
  EXPECT_EQ((*account)->pvp->battleLogs[0]->CharacterGrade.at(1001), 1);
}

/// The keys of the last hero's own fall end it, in slow motion.
TEST_F(PvpFight, EndsWithTheLastHeroWhateverDecoysStand) {
  Fight();
  // The decoy shares the id 1007 with the last hero. Hero() passes over units with a dummy type,
  // so the fall below is that of the hero himself.
  GameUnit* decoy = fight->CreateNpcDummy(1007);
  decoy->Init(std::make_shared<AppDataPcDummy>(*(*account)->characters->TryGetValue(1007)), *fight, true);
  // With two of three fallen, Finish still finds 1007 standing and returns before it touches the
  // time scale.
  for (int id : {1001, 1002}) Hero(id, true).SetUnitDieStatus();
  Pass(3);
  EXPECT_FALSE(fight->IsOver());
  float speed = fight->TimeScale();
  Hero(1007, true).SetUnitDieStatus();
  // Long enough for his clip to reach "slow_start", too short for "slow_end": time already runs
  // slower, but the fight is not over yet.
  Pass(0.3);
  EXPECT_LT(fight->TimeScale(), speed);
  EXPECT_FALSE(fight->IsOver());
  Pass(8);
  EXPECT_TRUE(fight->IsOver());
  EXPECT_EQ(fight->Outcome(), 1);
  // The key "slow_end" resets the time scale, so the speed is back at what it was before the fall.
  EXPECT_EQ(fight->TimeScale(), speed);
}

// The team's one named hero gives no unit, so the outcome is -1 as soon as Begin has shown the
// battle, without a countdown or a blow.
TEST_F(PvpFight, ASideWithoutAFighterEndsItAtOnce) {
  *(*account)->pvp->team = {1013, -1, -1};  // whom the player does not have
  Begin();
  EXPECT_TRUE(fight->IsOver());
  EXPECT_EQ(fight->Outcome(), -1);
}

TEST_F(PvpFight, WithoutAnOpponentNothingIsBooked) {
  int tickets = (*account)->GetTicketCount(REWARD_TYPE::PVP_TICKET);
  // Each case spoils the opponent in another way: heroes that are no map, a level at the lowest
  // 32-bit integer, the id 20001 alone, the same id beside a good hero, and a team whose hero is
  // absent from the snapshot. The fourth shows that one usable hero does not save the team.
  struct {
    std::vector<int> team;
    const char* snapshot;
  } const cases[] = {{{1001}, R"({"characters":7})"},
                     {{1001}, R"({"characters":{"1001":{"level":"-2147483648"}}})"},
                     {{20001}, R"({"characters":{"20001":{"level":"5"}}})"},
                     {{1001, 20001}, R"({"characters":{"1001":{"level":"5"},"20001":{"level":"5"}}})"},
                     {{1002}, R"({"characters":{"1001":{"level":"5"}}})"}};
  for (auto& one : cases) {
    // A fresh ranking for each case, so that nothing of the fixture's mirrored team or of the case
    // before is left in it.
    opponent = std::make_shared<PvPRanking>();
    *opponent->team = one.team, opponent->GetAllData = one.snapshot;
    Begin();
    EXPECT_EQ((*account)->GetTicketCount(REWARD_TYPE::PVP_TICKET), tickets) << one.snapshot;
    EXPECT_TRUE((*account)->pvp->battleLogs.empty()) << one.snapshot;
    fight->node().destroy();
    frames(2);
  }
}

TEST_F(PvpFight, TheTimeDecidesByHeadsThenByHealth) {
  struct {
    const char* what;
    int mine, his;  // who has fallen
    // Given to the player's hero 1001 just before the result is read. In the first case he has 1
    // left, yet three heroes against two win; in the second 1000000 does not help two against
    // three. Only with equal heads does the health decide.
    BigIntegerExtend hp;
    int result;
  } cases[] = {{"one more stands", 0, 1002, 1, 1},
               {"one less, whatever their health", 1002, 0, 1000000, -1},
               {"as many, and healthier", 0, 0, 1000000, 1},
               {"as many, and worse", 0, 0, 1, -1}};
  // Gives the first round of the loop a battle to destroy.
  Fight();
  for (auto& [what, mine, his, hp, result] : cases) {
    fight->node().destroy();
    frames(2);
    Fight();
    if (mine) Hero(mine).SetUnitDieStatus();
    if (his) Hero(his, true).SetUnitDieStatus();
    Hero(1001).setNowHp(hp);
    // Result() is asked in the middle of the fight and does not end it, which the check after the
    // loop confirms.
    EXPECT_EQ(fight->Result(), result) << what;
  }
  EXPECT_FALSE(fight->IsOver());
}

/// The opponent's heroes fire by a pattern. A team may have fewer places than the pattern, and a pattern fewer places
/// than moments.
TEST_F(PvpFight, APatternMayMeanNobody) {
  opponent->team->resize(1);
  Fight();
  // So much health that nobody falls within the 60 seconds, and the pattern has time to come round
  // to places that are empty.
  for (int id : {1001, 1002, 1007})
    Hero(id).SetMaxHP(BigIntegerExtend("999999999999")), Hero(id).setNowHp(BigIntegerExtend("999999999999"));
  Hero(1001, true).SetMaxHP(BigIntegerExtend("999999999999"));
  Hero(1001, true).setNowHp(BigIntegerExtend("999999999999"));
  Pass(60);
  EXPECT_FALSE(fight->IsOver());
  // A warning or an error in the log would mean that a place without a hero was not simply passed
  // over.
  for (auto& entry : logged) EXPECT_EQ(entry.level, engine::log::Level::info) << entry.message;
}

struct PvpPlaces : PvpFight, testing::WithParamInterface<std::size_t> {};
// The end of the range is excluded: the parameter runs from 0 to 4, the five places of a team.
INSTANTIATE_TEST_SUITE_P(From, PvpPlaces, testing::Range<std::size_t>(0, 5));

/// Against each order in which the rivals' teams stand.
TEST_P(PvpPlaces, EverySkillFindsSomebody) {
  auto text = engine::readFile(engine::programFolder() / "../../content/cloud/teams.json");
  std::vector<RivalTeams::Team> teams;
  ASSERT_TRUE(text && NJson::FromValue(engine::fromJson(*text)[RivalTeams::Place], teams));
  std::map<std::vector<int>, const RivalTeams::Team*> orders;
  // Teams with the same order share a key and the later one replaces the earlier, so each order is
  // fought once.
  for (auto& one : teams) orders[one.team] = &one;
  // Static, because the lambda below must stay without captures to turn into a plain function
  // pointer.
  static int fired;
  constexpr auto hear = [](GameEvent& ge) { fired = ge.ReadInt(); };
  const GameEventSubject::EventCaller listener(+hear);
  // Registered only after the ASSERT above, so an early return leaves no handler behind.
  GameEventSubject::RegisterHandler(GameEventType::PC_UNIT_USE_SKILL_SUCESS, listener);
  std::vector<int> heroes{1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008, 1009, 1010, 1011, 1013};
  for (int id : heroes) (*account)->characters->AddPC(id, nullptr, false);
  for (auto& [order, rival] : orders) {
    opponent = std::make_shared<PvPRanking>();
    opponent->GetAllData = rival->Snapshot();
    *opponent->team = order;
    // Each hero fights alone: the five places are set to -1 and he takes the one that the
    // parameter names.
    for (int id : heroes) {
      (*account)->pvp->team->assign(5, -1);
      (*(*account)->pvp->team)[GetParam()] = id;
      Fight();
      // A one with sixty zeros, so that he outlasts the whole rival team until his skill has
      // fired.
      BigIntegerExtend lasting("1" + std::string(60, '0'));
      Hero(id).SetMaxHP(lasting);
      Hero(id).setNowHp(lasting);
      fired = 0;
      // At most 20 tries of 0.2 each, 4 seconds in all. The handler sets `fired`, which ends the
      // loop early.
      for (int tries = 0; tries < 20 && !fired; tries++) {  // not while he recovers from a blow
        GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL, id, true);
        Pass(0.2);
      }
      EXPECT_EQ(fired, id) << "against " << rival->stage;
      fight->node().destroy();
      frames(2);
    }
  }
  GameEventSubject::UnregisterHandler(GameEventType::PC_UNIT_USE_SKILL_SUCESS, listener);
}

}  // namespace
