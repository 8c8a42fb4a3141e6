/*
 * Runs the fetching of the local ranking against a server in the test, without any tab. Each test
 * sets up rivals or saves the player, looks, and then reads the static members or counts the
 * requests.
 */
#include "game/hud/ranking/QX_ScenarioRanking.h"

#include <gmock/gmock.h>

#include "game/characters/collections/TestBelongings.h"

using testing::ElementsAre;

struct ScenarioRanking : testing::Test, TestBelongings {
  std::string me = manager().UserUid();
  int answers = 0;

  void rivals(std::string_view json) { wait(faults->live().set("RANKING_RIVALS", fromJson(json))); }
  // Gives up after 60 rounds without failing, so it is the expectations afterwards that notice a
  // missing answer. A fresh list answers at once and no frame passes.
  void look() {
    int before = answers;
    QX_ScenarioRanking::OnRankUserStageList([this] { answers++; });
    for (int i = 0; i < 60 && answers == before; i++) frames();
  }
  void later(int seconds) {
    // The device counts in nanoseconds.
    device.pass(std::int64_t(seconds) * 1'000'000'000);
    frames(2);
  }
  int fetches() { return faults->count("http.post", "*SCRGet"); }
  static std::vector<std::string> names() {
    std::vector<std::string> all;
    for (auto& row : *QX_ScenarioRanking::StageRankings) all.push_back(fmt::format("{} {}", row.ranking, row.nick));
    return all;
  }
};

TEST_F(ScenarioRanking, IsSortedHereWhateverPlacesTheServerSent) {
  rivals(R"([{"account":"a","nick":"three","NowMax":500,"StageTry":3,"ranking":1},
             {"account":"b","nick":"seven","NowMax":500,"StageTry":7,"ranking":1},
             {"account":"c","nick":"far","NowMax":501,"StageTry":0,"ranking":9},
             {"account":"d","nick":"equal","NowMax":500,"StageTry":3}])");
  look();
  // "equal" ties with "three" and was sent after it, so it stays behind; the places 1, 1 and 9
  // that were sent are gone.
  EXPECT_THAT(names(), ElementsAre("1 far", "2 seven", "3 three", "4 equal"));
  EXPECT_FALSE(QX_ScenarioRanking::myRankingData);
}

TEST_F(ScenarioRanking, ShowsThePlayerBehindTheHundred) {
  std::string many = "[";
  // The rivals go from 5000 down to 4852, which leaves the player 150th. He comes as one entry
  // more after the hundred that were sent.
  for (int i = 0; i < 149; i++) many += fmt::format(R"({}{{"account":"{}","NowMax":{}}})", i ? "," : "", i, 5000 - i);
  rivals(many + "]");
  save();
  look();
  ASSERT_EQ(QX_ScenarioRanking::StageRankings->size(), 101u);
  EXPECT_EQ(QX_ScenarioRanking::StageRankings->back().account, me);
  EXPECT_EQ(QX_ScenarioRanking::myRankingData->ranking, 150u);
}

TEST_F(ScenarioRanking, IsAskedOnceInTenMinutesAlsoWhenNobodyAnswers) {
  save();
  look(), look();
  EXPECT_EQ(fetches(), 1);
  // 599 seconds are still below 600; the two that follow make it 601 and bring the second request.
  later(599), look();
  EXPECT_EQ(fetches(), 1);

  faults->add({.call = "http.post", .path = "*SCRGet"});
  later(2), look();
  EXPECT_EQ(fetches(), 2);
  // Empty, not null: the failure counts as an answer and is kept for its ten minutes as well.
  EXPECT_TRUE(QX_ScenarioRanking::StageRankings->empty());
  EXPECT_TRUE(QX_ScenarioRanking::myRankingData);  // as it was
  faults->clear();
  later(100), look();
  EXPECT_EQ(fetches(), 2);
  // Together with the 100 before, this is past the 600 seconds since the failed answer.
  later(600), look();
  EXPECT_FALSE(QX_ScenarioRanking::StageRankings->empty());
}

TEST_F(ScenarioRanking, StandsAnyAnswer) {
  // Valid JSON with wrong types throughout; all that is asked is that the look ends, and once.
  rivals(R"([{"account":5,"nick":{},"NowMax":"far"}, {}, [], 7, "x"])");
  look();
  EXPECT_EQ(answers, 1);
}

TEST_F(ScenarioRanking, LeavesNobodyHisPredecessorsPlace) {
  save();
  look();
  ASSERT_EQ(QX_ScenarioRanking::myRankingData->account, me);
  manager().UserLogOut();
  bool isIn = false;
  manager().isGooglePlayGameLogin([&] { isIn = true; }, {});
  for (int i = 0; i < 60 && !isIn; i++) frames();
  ASSERT_NE(manager().UserUid(), me);
  look();
  // The new account has no entry to find, so a place here could only be the old player's.
  EXPECT_FALSE(QX_ScenarioRanking::myRankingData) << "the new player has not been saved yet";
}

TEST_F(ScenarioRanking, IsAskedAnewWhenARestartHasCutOffTheFetch) {
  save();
  QX_ScenarioRanking::OnRankUserStageList({});
  // Stopped before a frame has passed, so no answer was taken in. The handle is then none, and the
  // next look asks again although no time has gone by.
  GameManager::Inst->stopRoutines();  // as a restart does
  look();
  ASSERT_TRUE(QX_ScenarioRanking::StageRankings);
  EXPECT_EQ(QX_ScenarioRanking::StageRankings->size(), 1u);
}
