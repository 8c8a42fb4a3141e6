/*
 * Tests the arena on a test account: how the team is filled and kept, when kept lists hold, what
 * an answer to a fight changes, and how points and prize tiers are worked out. The last tests turn
 * snapshots into opponents, both the rivals that come with the game and heroes with impossible
 * numbers. Fights go through the real reporting, so frames must pass before their answers arrive.
 */
#include "game/pvp/PvPInfo.h"

#include <gmock/gmock.h>

#include "engine/device/Files.h"
#include "engine/value/Json.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/pvp/OpponentAccount.h"
#include "game/pvp/PvpSeason.h"
#include "game/pvp/PvpTables.h"
#include "game/pvp/TeamSnapshot.h"
#include "game/pvp/rivals/RivalTeams.h"

using testing::ElementsAre;

namespace {

struct PvPInfoTest : testing::Test, TestBelongings {
  // Looked up at each call, so after loadAnew it is the part of the newly loaded account.
  PvPInfo& pvp() { return *live().pvp; }
  // Books the beginning of a fight and lets frames pass until its answer has come, 120 at most, so
  // that a missing answer cannot hang the test.
  void fight(std::shared_ptr<PvpBattleLog> log) {
    pvp().AsyncPvPData(std::move(log), true);
    for (int i = 0; i < 120 && pvp().IsCounting(); i++) frames(1);
  }
};

TEST_F(PvPInfoTest, ATeamWithoutAnybodyIsTheRoadsParty) {
  for (int id : {1001, 1002, 1003}) live().characters->AddPC(id, nullptr, false);
  live().characters->S1_SpawnPosition = {1003, 1001, -1, 1002, -1};
  // An empty list, five free places, and a hero whom the player does not own: none of them has a
  // fighter.
  for (std::vector<int> team : {std::vector<int>{}, {-1, -1, -1, -1, -1}, {1013}}) {
    *pvp().team = team;
    pvp().RepairTeam();
    EXPECT_THAT(*pvp().team, ElementsAre(1003, 1001, -1, 1002, -1));
  }
  *pvp().team = {-1, 1003, -1, 1013, -1};
  pvp().RepairTeam();
  EXPECT_THAT(*pvp().team, ElementsAre(-1, 1003, -1, 1013, -1)) << "somebody can fight";
  loadAnew();
  EXPECT_THAT(*pvp().team, ElementsAre(-1, 1003, -1, 1013, -1)) << "it is stored";
}

/// As older games began; from then on the player may choose the same heroes.
TEST_F(PvPInfoTest, TheFirstHeroesWhomNobodyChoseGiveWayToTheRoadsPartyOnce) {
  for (int id = 1001; id <= 1007; id++) live().characters->AddPC(id, nullptr, false);
  // `first` is just what the old default would be. `chosen` has the same heroes in another order,
  // which is enough to count as a choice.
  const std::vector<int> first{1001, 1002, 1003, 1004, 1005}, chosen{1002, 1001, 1003, 1004, 1005},
      road = live().characters->S1_SpawnPosition = {1007, 1002, 1006, 1001, 1004};
  // Each row has a list of its own, as one from the server would, so its ids are copied into the
  // team.
  auto row = [](const std::vector<int>& team) {
    auto ranking = std::make_shared<PvPRanking>();
    *ranking->team = team;
    return ranking;
  };
  for (auto& [known, then] : {std::pair(first, road), std::pair(chosen, chosen)}) {
    // Stored without the fromRoad field, as by an older game, so the comparison is still to be
    // made.
    PvPInfo old("pvp", {{"team", engine::List(known.begin(), known.end())}}, false, live());
    old.SetMyPvpRankinfo(row(known));
    EXPECT_EQ(*old.team, then);
    // The stored data now carries the flag. Even the old default, coming from the server, is then
    // left alone.
    PvPInfo restarted("pvp", old.GetAllData(), false, live());
    restarted.SetMyPvpRankinfo(row(first));
    EXPECT_EQ(*restarted.team, first);
  }
}

TEST_F(PvPInfoTest, WhoeverJoinsTakesAFreePlace) {
  give(REWARD_TYPE::CHARACTER, 1001);
  EXPECT_TRUE(pvp().team->empty()) << "the player has not seen the arena";
  // The road's party brings 1001 and the free places that the next heroes take; for 1006 none is
  // left.
  pvp().RepairTeam();
  for (int id : {1002, 1003, 1004, 1005, 1006}) give(REWARD_TYPE::CHARACTER, id);
  EXPECT_THAT(*pvp().team, ElementsAre(1001, 1002, 1003, 1004, 1005));
}

TEST_F(PvPInfoTest, AKeptListIsRightWhileThePlaceIs) {
  pvp().CheckSeason();
  auto mine = std::make_shared<PvPRanking>();
  mine->ranking = 8;
  pvp().SetMyPvpRankinfo(mine);
  EXPECT_FALSE(pvp().FindLastFindMyRanking(8)) << "the first question after a change";
  EXPECT_TRUE(pvp().FindLastFindMyRanking(8));
  EXPECT_FALSE(pvp().FindLastFindMyRanking(9));
  // The part holds this very row, so the change counts there at once. With a point, the place is
  // no longer compared.
  mine->pvpPoint = 1;
  EXPECT_TRUE(pvp().FindLastFindMyRanking(9));
}

/// A fight of the last week ends in this one: nobody's row changes, and there may be none.
TEST_F(PvPInfoTest, AnAnswerToAnOldFightGoesNowhere) {
  device.data = engine::programFolder() / "data";  // where the server's sheets are
  auto log = std::make_shared<PvpBattleLog>();
  log->account = "rival-001", log->BattleRanking_Mine = 50, log->BattleRanking_ThisUse = 10;
  // This puts the fight into the season before, while CheckSeason below sets the part to the
  // present one.
  log->CurrentTime = PvpSeason::Now().Previous() - 100;
  pvp().CheckSeason();
  fight(log);
  EXPECT_FALSE(pvp().MyPvPRankingInfo);
  auto mine = std::make_shared<PvPRanking>();
  mine->ranking = 5;
  pvp().SetMyPvpRankinfo(mine);
  // Now there is a row, but the season in the note is not the present one, so place 5 stays.
  fight(log);
  EXPECT_EQ(mine->ranking, 5u);
  pvp().SetPvPInfoDataAsync(true);
  // The same fight, moved into the present season: its answer may now change the row.
  log->CurrentTime = TimeControl::Secs();
  fight(log);
  EXPECT_EQ(mine->ranking, 1u) << "a present one counts, and there is nobody else";
  EXPECT_EQ(mine->lose, 1u);
}

TEST_F(PvPInfoTest, WhatAFightMoves) {
  // A win brings 3 and half the distance to a better place, rounded down: 51 against 10 gives 3 +
  // 41 / 2 = 23. A defeat costs half of that, 23 / 2 = 11, but the full 3 against somebody placed
  // worse, as with 5 against 9. On equal places it costs 3 / 2 = 1.
  struct {
    std::uint64_t mine, his;
    std::int64_t won, lost;
  } cases[] = {{50, 10, 23, -11}, {40, 20, 13, -6}, {51, 10, 23, -11}, {5, 9, 3, -3}, {9, 9, 3, -1}};
  for (auto& [mine, his, won, lost] : cases) {
    EXPECT_EQ(PvpBattleLog::Points(1, mine, his), won) << mine << " against " << his;
    EXPECT_EQ(PvpBattleLog::Points(-1, mine, his), lost) << mine << " against " << his;
    EXPECT_EQ(PvpBattleLog::Points(0, mine, his), -1);
  }
}

TEST_F(PvPInfoTest, ATierReachesUpToItsShare) {
  // Of 120 players, place 36 is 30 %, 42 is exactly 35 % and 43 is about 35.8 %, which falls into
  // the next tier. Place 2 has a tier of its own, whatever its share.
  auto tiers = shipped.tables->RewardTiers<PvPRewardStatus>(*shipped.tables->dic_PvPReward_Fight);
  EXPECT_EQ(PvPRewardStatus::Of(*tiers, 36, 120)->RankingPercent, 35);
  EXPECT_EQ(PvPRewardStatus::Of(*tiers, 42, 120)->RankingPercent, 35) << "exactly 35 %";
  EXPECT_EQ(PvPRewardStatus::Of(*tiers, 43, 120)->RankingPercent, 50);
  EXPECT_EQ(PvPRewardStatus::Of(*tiers, 2, 120)->FixedLevel, 2);
  EXPECT_EQ(PvPRewardStatus::Of(*tiers, 5, 0), nullptr) << "nobody knows how many there are";
}

/// The account holds this row: whoever held the other, too, would never go.
TEST_F(PvPInfoTest, TheOwnRowDoesNotHoldTheAccount) {
  PvPRanking mine;
  mine.account = FirebaseManager::Inst->UserUid();
  long held = Account::Inst.use_count();
  EXPECT_EQ(mine.GetAcount(), Account::Inst);
  EXPECT_EQ(Account::Inst.use_count(), held);
}

/// What has been written down once must be read by every later version, or a rival cannot fight.
TEST_F(PvPInfoTest, EveryRivalCanFight) {
  auto text = engine::readFile(engine::programFolder() / "../../content/cloud/teams.json");
  std::vector<RivalTeams::Team> teams;
  ASSERT_TRUE(text && NJson::FromValue(engine::fromJson(*text)[RivalTeams::Place], teams));
  EXPECT_GT(teams.size(), 90u);
  // Every seventh team is worked out, which makes at least 13 of the more than 90.
  for (std::size_t i = 0; i < teams.size(); i += 7) {
    PvPRanking row;
    row.account = "rival", row.GetAllData = teams[i].Snapshot(), *row.team = teams[i].team;
    auto account = row.GetAcount();
    ASSERT_TRUE(account) << teams[i].stage;
    BigIntegerExtend attack;
    // Free places are skipped. The strength need not match what was written down; more than half
    // of it is enough.
    for (int id : teams[i].team)
      if (id > 0) attack += account->characters->TryGetValue(id)->Tag->Final_ATK();
    EXPECT_GT(attack, BigIntegerExtend(teams[i].TeamAttack) / 2) << teams[i].stage;
  }
}

/// Worked out, the largest level would take hours, and nobody could use the arena.
TEST_F(PvPInfoTest, ImpossibleHeroesAreNotWorkedOut) {
  live().characters->AddPC(1001, nullptr, false);
  // The empty field leaves the snapshot as it is and shows that the hero can be read. The others
  // put the digits before the present number, so a level of 1 becomes 20000001.
  for (std::string field : {"", "\"level\":\"", "\"grade\":\""}) {
    std::string heroes = TeamSnapshot::Of(live());
    if (!field.empty()) heroes.insert(heroes.find(field) + field.size(), "2000000");
    // A new row for each case, because a row tries to build its account only once.
    PvPRanking row;
    row.account = "somebody", row.GetAllData = heroes, *row.team = {1001};
    EXPECT_EQ(bool(row.GetAcount()), field.empty()) << field;
  }
}

}  // namespace
