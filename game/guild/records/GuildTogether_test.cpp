// What members do together, as the store sees it: several players at once, and rivals whom nobody plays.
#include <gtest/gtest.h>

#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/value/Json.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/guild/GuildMission.h"
#include "game/guild/GuildTables.h"
#include "game/guild/box/GuildBoxRecords.h"
#include "game/guild/missions/GuildMissionRecords.h"
#include "game/guild/passives/GuildPassiveRecords.h"
#include "game/guild/records/GuildRecords.h"
#include "game/tables/sheets/TestTable.h"

using namespace engine;
using Result = FirebaseManager;

namespace {

constexpr std::int64_t wholeDay = 86400, aMonday = 1767538800;  // midnight of the game's calendar

// A guild written straight into the store rather than founded by moves, so that missions, boxes
// and passives can be tried alone. Ann, bob, gone and ~rival are members and cat is an applicant;
// of these only ann, bob and cat have a player's document.
struct GuildTogether : testing::Test {
  TestWorld test;
  cloud::local::LocalBackend backend{test.world};
  std::int64_t now = aMonday + 3600;
  // Shared pointers, so that the work of a transaction can carry the tables along by copying the
  // pointer. The goals are 1, 100 and 5. Mission 1 moves on when another one is finished.
  std::shared_ptr<GuildAims> aims = std::make_shared<GuildAims>(
      *TestTable<Excel::GuildMissionDic>({"Idx=1 MissionParameter=1 MissionRewardGuildExp=50",
                                          "Idx=2 MissionParameter=100 MissionRewardGuildExp=10",
                                          "Idx=3 MissionParameter=5 MissionRewardGuildExp=10"}),
      *TestTable<Excel::GuildBaseDic>({"GuildLevel=1 exp_need=100 exp_need_stack=100 GuildLvGetSkillPoint=3",
                                       "GuildLevel=2 exp_need=100 exp_need_stack=200 GuildLvGetSkillPoint=4"}));
  // The first box is full at 3 points, the second at 5.
  std::shared_ptr<GuildBoxes> boxes = std::make_shared<GuildBoxes>(
      *TestTable<Excel::GuildBoxDataDic>({"Idx=1 BoxGroup=[1] TribeRewardType=1 TribeRewardCount=7 RequirePoint=3",
                                          "Idx=2 BoxGroup=[2] TribeRewardType=1 TribeRewardCount=9 RequirePoint=5"}));

  GuildTogether() {
    // Experience 95 is five short of the first level's end, so a single reward of 10 passes it.
    // The day ends at the next midnight, 23 hours after `now`.
    change("LIVE_GUILD/G",
           {{"name", "Moss"}, {"mstuid", "ann"}, {"exp", 95}, {"skpt", 3}, {"msinitt", aMonday + wholeDay}});
    for (const char* member : {"ann", "bob", "gone", "~rival"})
      change(entryOf(member), {{"uid", member}, {"mbship", 0}});
    change(entryOf("cat"), {{"uid", "cat"}, {"mbship", 1}});
    for (const char* player : {"ann", "bob", "cat"}) change(std::string("LIVE_USER/") + player, {{"a", 1}});
  }
  static std::string entryOf(const std::string& who) { return "LIVE_GUILD/G/MEMBER/" + who; }
  template <class Work>
  Value does(Work work) {
    // `now` is captured by name because a plain copy capture would take only the fixture's pointer
    // and read the time later. The guild is built inside the work, so each transaction reads it
    // afresh.
    auto all = [=, now = now](cloud::Transaction& documents) -> Value {
      GuildRecords guild(documents, "LIVE", "G", now);
      return work(documents, guild);
    };
    return cloud::answer(test, backend.documents().transact("LIVE_GUILD", all));
  }
  Map at(const std::string& path) { return cloud::answer(test, backend.documents().get(path)).value_or(Map()); }
  void change(const std::string& path, Map fields) {
    cloud::answer(test, backend.documents().merge(path, std::move(fields)));
  }
  std::size_t count(const std::string& collection) {
    return cloud::answer(test, backend.documents().find(collection)).size();
  }

  /// What a member's game tells: "2:100 3:2 1:1 ", or "new day".
  std::string tells(std::map<int, int> done) {
    // When the day is over, this call only closes it and adds nothing of `done`; whoever gets "new
    // day" has to tell again. An empty `done` shows how things stand.
    Value answer = does([=, aims = aims](auto& documents, GuildRecords& guild) -> Value {
      GuildMissionRecords missions(documents, guild, *aims);
      return missions.EndDay() ? Value() : Value(missions.Add(done));
    });
    std::string all;
    for (auto& one : answer.list()) all += fmt::format("{}:{} ", one[0].integer(), one[1].integer());
    return answer.isNull() ? "new day" : all;
  }
  int mayTake(int mission, const char* who) {
    return int(does([=, aims = aims](auto& documents, GuildRecords& guild) {
                 return Value(GuildMissionRecords(documents, guild, *aims).Check(mission, who));
               }).integer());
  }
  // `dayEnd` says to which day the reward belongs. Its default is the end of the first day, so a
  // call after midnight plays a claim that arrives late.
  void takes(int mission, const char* who, std::int64_t dayEnd = aMonday + wholeDay) {
    does([=, aims = aims](auto& documents, GuildRecords& guild) {
      GuildMissionRecords(documents, guild, *aims).Claim(mission, dayEnd, who, who);
      return Value();
    });
  }
  void supports(const char* who) {
    does([=, boxes = boxes](auto& documents, GuildRecords& guild) {
      GuildBoxRecords(documents, guild, *boxes, "abcd").Support(who, false);
      return Value();
    });
  }
  /// "2: 0 points", of the present box.
  std::string box() {
    Map stored = at("LIVE_GUILD/G/SupplyBox/BOX");
    return fmt::format("{}: {} points", stored["idx"].text(), stored["supportPoint"].integer());
  }
  int learn(int level, int price) {
    return int(does([=](auto& documents, GuildRecords& guild) {
                 return Value(GuildPassiveRecords(documents, guild).Learn(7, level, price, "ann"));
               }).integer());
  }
};

TEST_F(GuildTogether, CountWhatEachOfThemDoes) {
  EXPECT_EQ(tells({{2, 60}}), "2:60 1:0 ");
  EXPECT_EQ(tells({{2, 47}, {3, 2}}), "2:100 3:2 1:1 ");  // nobody sees more than the goal
  EXPECT_EQ(tells({{2, 9}}), "2:100 3:2 1:1 ");
  // 60 + 47 is stored as 107 although players are shown 100. The 9 that came after the goal was
  // reached is not added.
  EXPECT_EQ(at("LIVE_GUILD/G/MISSION/2")["mspar"].integer(), 107);
  // The moment of `msinitt` itself already belongs to the new day.
  now = aMonday + wholeDay;
  EXPECT_EQ(tells({{2, 30}}), "new day");
  EXPECT_EQ(tells({{2, 30}}), "2:30 3:0 1:0 ");
  EXPECT_EQ(at("LIVE_GUILD/G")["msinitt"].integer(), aMonday + 2 * wholeDay);
}

TEST_F(GuildTogether, HaveEachRewardOnceAndTheGuildItsExperienceTwice) {
  // Nobody has done anything yet, so the mission has no document. Once it has one, 99 of 100 gives
  // a different refusal, and the hundredth opens the reward.
  EXPECT_EQ(mayTake(2, "ann"), Result::DBResult_ErrorGuildNotExists);
  tells({{2, 99}});
  EXPECT_EQ(mayTake(2, "ann"), Result::DBResult_ErrorGuildRewardGet);
  tells({{2, 1}});
  EXPECT_EQ(mayTake(2, "ann"), 0);
  takes(2, "ann"), takes(2, "ann");  // a save may say it twice
  EXPECT_EQ(mayTake(2, "ann"), Result::DBResult_ErrorGuildRewardGet);
  EXPECT_EQ(mayTake(2, "bob"), 0);
  takes(2, "bob");
  // The first of them has passed the level.
  EXPECT_EQ(at("LIVE_GUILD/G")["exp"].integer(), 115);
  // Ann's 10 lifts 95 to 105, past the 100 of level 1, which brings that level's 3 points on top
  // of the 3 in stock. Bob's 10 makes 115 and passes nothing.
  EXPECT_EQ(at("LIVE_GUILD/G")["skpt"].integer(), 6);
  EXPECT_EQ(count("LIVE_GUILD/G/ACTIVESTORY"), 1u);
  // What was taken yesterday and is stored today counts for nothing in the new day.
  now = aMonday + wholeDay;
  // Closes the old day and empties the counters. The claim that follows still names yesterday's
  // end, so neither the list of takers nor the experience changes.
  tells({});
  takes(2, "ann");
  EXPECT_EQ(toJson(at("LIVE_GUILD/G/MISSION/2")), R"({"mspar":0,"member":[]})");
  EXPECT_EQ(at("LIVE_GUILD/G")["exp"].integer(), 115);
}

TEST_F(GuildTogether, FillABoxThatTheLastPointMovesOn) {
  supports("ann");
  // Only the points are stored as a number; the other fields are texts. Until somebody chooses,
  // the box that follows is the same one again.
  EXPECT_EQ(
      toJson(at("LIVE_GUILD/G/SupplyBox/BOX")),
      R"({"idx":"1","gid":"1","rewardValue":"0","require":"3","supportPoint":1,"nextSupplyBoxIdx":"1","uid":"default"})");
  does([=, boxes = boxes](auto& documents, GuildRecords& guild) {
    // Choosing does not touch the box being filled. It takes effect when the third point comes,
    // and the new box then starts at 0.
    return Value(GuildBoxRecords(documents, guild, *boxes, "abcd").Choose(2));
  });
  supports("bob");
  EXPECT_EQ(box(), "1: 2 points");
  EXPECT_EQ(count("LIVE_USER/ann/mailBox"), 0u);
  supports("ann");
  EXPECT_EQ(box(), "2: 0 points");
  supports("bob");
  EXPECT_EQ(box(), "2: 1 points");
  // Everybody who is a member and has a player's document gets one letter, however often he gave.
  // Cat only applied, and for gone and ~rival there is no player to write to.
  for (auto [who, letters] :
       std::map<std::string, std::size_t>{{"ann", 1}, {"bob", 1}, {"cat", 0}, {"gone", 0}, {"~rival", 0}})
    EXPECT_EQ(count("LIVE_USER/" + who + "/mailBox"), letters) << who;
  EXPECT_EQ(count("LIVE_GUILD/G/SupplyBox/BOX/GUILD_BOX_LOG"), 5u);
}

// Each stored box is one that a plain "add a point and compare" could leave stuck. 7 points fill
// the box of 3 twice and leave 1. A box missing from the sheet passes its points on to the first
// one, and a missing successor is replaced by the first.
TEST_F(GuildTogether, NeverKeepABoxThatStandsStill) {
  struct Case {
    const char* what;
    Map stored;
    const char* then;
  } const cases[] = {
      {"full, because the sheet asks for less now",
       {{"idx", "1"}, {"supportPoint", 4}, {"nextSupplyBoxIdx", "2"}},
       "2: 1 points"},
      {"full twice over", {{"idx", "1"}, {"supportPoint", 7}, {"nextSupplyBoxIdx", 1}}, "1: 1 points"},
      {"gone from the sheet", {{"idx", "99"}, {"supportPoint", 2}, {"nextSupplyBoxIdx", "98"}}, "1: 2 points"},
      {"followed by one that is gone", {{"idx", "2"}, {"supportPoint", 5}, {"nextSupplyBoxIdx", "98"}}, "1: 0 points"},
  };
  for (auto& one : cases) {
    change("LIVE_GUILD/G/SupplyBox/BOX", one.stored);
    does([=, boxes = boxes](auto& documents, GuildRecords& guild) {
      GuildBoxRecords(documents, guild, *boxes, "abcd").Look();
      return Value();
    });
    EXPECT_EQ(box(), one.then) << one.what;
    now++;
  }
}

TEST_F(GuildTogether, LearnForAPriceOrNotAtAll) {
  EXPECT_EQ(learn(1, 4), Result::DBResult_ErrorGuildLackValue);
  // A negative price is refused like one that is too high, or it would add points to the guild.
  EXPECT_EQ(learn(1, -1), Result::DBResult_ErrorGuildLackValue);
  EXPECT_EQ(learn(1, 1), 0);
  EXPECT_EQ(learn(1, 1), Result::DBResult_ErrorUnknown);  // a second tap on what another screen still shows
  // The 3 points of the fixture pay for 1 and then 2, down to exactly 0. Each success raises the
  // level by one, and the store keeps only the level reached.
  EXPECT_EQ(learn(2, 2), 0);
  EXPECT_EQ(at("LIVE_GUILD/G")["skpt"].integer(), 0);
  EXPECT_EQ(toJson(at("LIVE_GUILD/G/PASSIVE/EnableSkill")), R"({"7":2})");
}

TEST_F(GuildTogether, AreHelpedUpToTheLastStep) {
  auto help = [&](int members) {
    does([=, aims = aims, boxes = boxes](auto& documents, GuildRecords& guild) {
      GuildMissionRecords(documents, guild, *aims).Help(members);
      GuildBoxRecords(documents, guild, *boxes, "").Help(members);
      return Value();
    });
  };
  help(7);
  EXPECT_EQ(tells({}), "2:28 3:1 1:0 ");  // 7 / 25 of 100 and of 5, rounded down
  EXPECT_EQ(box(), ": 0 points");         // without a box there is nothing to fill
  supports("ann");
  help(24);
  // 28 + 96 would pass the goal of 100 and 1 + 4 would reach 5, but help stops one short of
  // either. Mission 1 therefore stays at 0, and the box waits at 2 of its 3 points: the last step
  // is left to the members.
  EXPECT_EQ(tells({}), "2:99 3:4 1:0 ");
  EXPECT_EQ(box(), "1: 2 points");
}

}  // namespace
