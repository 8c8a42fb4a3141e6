/*
 * Checks how the game's side of the ranking takes answers, using a local server that replies with
 * whatever string the test has put into `answer`. The fixture sends the ranking to that server's
 * port, and ask() puts both questions and runs frames until their actions have run. Set `answer`
 * first, since Reply reads it when the request comes in.
 */
#include "game/infinity/ranking/InfinityRanking.h"

#include <gmock/gmock.h>

#include "engine/cloud/local/Server.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/core/time/GameWeek.h"
#include "game/infinity/InfinityDGControl.h"

namespace {

constexpr int port = 4951;  // of a server that says whatever the test wants
std::string answer;
std::string Reply(engine::cloud::local::Records&, const engine::cloud::local::ServerRequest&) { return answer; }
const engine::cloud::local::ServerCommand commands[] = {
    {{port}, "InfinityGetMy", Reply}, {{port}, "SetMyLog", Reply}, {{port}, "InfinityGetRanking", Reply}};

// The port is static and outlives a test, so the destructor puts the ports back for whatever runs
// next.
struct InfinityRankingTest : testing::Test, TestBelongings {
  InfinityRankingTest() { RedisServerConnect::InfinityPortNum = port; }
  ~InfinityRankingTest() override { RedisServerConnect::SetPorts("LIVE"); }
  InfinityRanking& ranking() { return *live().InfinityDG->ranking; }
  void ask() {
    int heard = 0;
    ranking().GetMyRankingData([&] { heard++; });
    ranking().GetIn20RankingData([&] { heard++; });
    for (int i = 0; i < 60 && heard < 2; i++) frames(1);
    EXPECT_EQ(heard, 2) << answer;
    frames(5);
  }
};

// 130.7 is stored as whole points, so score() gives 130, and each bad answer must leave that and
// rank 5 standing.
TEST_F(InfinityRankingTest, NonsenseChangesNothing) {
  answer = R"({"rank":5,"totalRankCount":200,"TotalScore":130.7})";
  ask();
  for (const char* nonsense : {"", "{", "null", "[7,\"x\",{\"rank\":[]}]", "\"sorry\""}) {
    answer = nonsense;
    ask();
    EXPECT_EQ(ranking().score(), 130) << nonsense;
    EXPECT_EQ(ranking().myRank(), 5) << nonsense;
  }
  // The reply is still the last nonsense: the report counts as sent, yet the score stays.
  ranking().SendRankingData(7), save(), frames(30);
  EXPECT_TRUE(ranking().endSendRanking());
  EXPECT_EQ(ranking().score(), 130) << "what it says to a fight";
}

// A report is answered under other keys (MyRk, Total, Score) than a question, and both must end in
// the same fields.
TEST_F(InfinityRankingTest, AFightIsReportedAndItsAnswerCounts) {
  answer = R"({"MyRk":5,"Total":200,"Score":130.7})";
  ranking().SendRankingData(12), save();
  for (int i = 0; i < 60 && !ranking().endSendRanking(); i++) frames(1);
  EXPECT_EQ(ranking().score(), 130);
  EXPECT_EQ(ranking().myRank(), 5);
  EXPECT_EQ(ranking().totalRankingCount(), 200);
}

/// On Monday last week's points must not stand over an empty way.
TEST_F(InfinityRankingTest, WhatIsKnownEndsWithItsWeek) {
  answer = R"({"rank":5,"totalRankCount":200,"TotalScore":130.7})";
  ask();
  TimeControl::CurTime = double(GameWeek::NextAfter(TimeControl::Secs()));
  EXPECT_EQ(ranking().score(), -1);
  EXPECT_EQ(ranking().myRank(), -1);
}

}  // namespace
