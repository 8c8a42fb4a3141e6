/*
 * Plays out what GuildMoves decides, one transaction for each move, against a local store, and
 * then checks both the outcome and the documents that are left. The fixture turns a name into a
 * GuildActor, runs the move through does() and keeps the resulting map in `answer` for closer
 * looks. Tests move the shared `now` themselves, so waiting a day is an addition. Where a case
 * needs a state that the moves would not produce, such as a wrong count of members, it is written
 * into the store with change() for the next move to find.
 */
#include "game/guild/records/GuildMoves.h"

#include <gtest/gtest.h>

#include "engine/cloud/TestCloud.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/value/Json.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/guild/GuildTables.h"
#include "game/tables/sheets/TestTable.h"

using namespace engine;
using Result = FirebaseManager;

namespace {

// 1767538800 is 15:00 UTC, so this calendar runs nine hours ahead of UTC. Tests that step over the
// edge of a day rely on `now` starting exactly on it.
constexpr std::int64_t day = 86400, monday = 1767538800;  // midnight of the game's calendar

/// Players who are only names, and guilds of two, from 100 experience on of three.
struct Guilds : testing::Test {
  TestWorld test;
  cloud::local::LocalBackend backend{test.world};
  std::map<std::string, GuildActor> players;
  std::int64_t now = monday;
  Map answer;  // the last one

  // Makes the player at the first call and brings him up to date at each later one: name, stage,
  // session and time are set again, while rank and clearWave keep what a test has put there. A
  // move knows the time only from this copy, so a changed `now` counts from the next call on.
  GuildActor& player(const std::string& name) {
    GuildActor& me = players[name];
    me.branch = "LIVE", me.uid = me.name = name, me.clearStage = 10, me.exitCooltime = day;
    me.signedIn = me.now = now;
    me.limits =
        GuildLimits(*TestTable<Excel::GuildBaseDic>({"GuildLevel=1 exp_need=100 exp_need_stack=100 GuildMaxMember=2",
                                                     "GuildLevel=2 exp_need=100 exp_need_stack=200 GuildMaxMember=3"}));
    return me;
  }
  template <class Move>
  int does(const std::string& name, Move move) {
    // The actor is captured as a copy because GuildMoves keeps only a reference to him. The
    // closure owns the copy, so it lives as long as the moves that use it, wherever the store runs
    // them.
    auto work = [me = player(name), move](cloud::Transaction& documents) -> Value {
      GuildMoves moves(documents, me);
      return moves.Answer(move(moves));
    };
    answer = cloud::answer(test, backend.documents().transact("LIVE_GUILD", work)).map();
    return int(answer["outcome"].integer());
  }
  // The guild's id is made from its name, so Moss lies at LIVE_GUILD/GMoss and tests can spell out
  // the paths. With joinType 1 whoever joins waits as an applicant, with 0 he is a member at once.
  // Stage 1 lets everybody in, as player() gives stage 10.
  int found(const std::string& who, const std::string& name, int joinType = 0, int stage = 1) {
    return does(who, [=](GuildMoves& moves) { return moves.Found("G" + name, name, {"", stage, joinType, {}}); });
  }
  int join(const std::string& who, const std::string& name) {
    return does(who, [=](GuildMoves& moves) { return moves.Join("G" + name); });
  }
  int leave(const std::string& who) {
    return does(who, [](GuildMoves& moves) { return moves.Leave(); });
  }
  int look(const std::string& who, bool checkMaster = false) {
    return does(who, [=](GuildMoves& moves) { return moves.Look(checkMaster); });
  }
  int approve(const std::string& who, const std::string& whom) {
    return does(who, [=](GuildMoves& moves) { return moves.Approve(whom); });
  }
  int remove(const std::string& who, const std::string& whom) {
    return does(who, [=](GuildMoves& moves) { return moves.Remove(whom); });
  }
  // A missing document reads as an empty map, so its numbers are 0 and its texts empty. Use
  // below() to tell a missing document from one without the field.
  Map at(const std::string& path) { return cloud::answer(test, backend.documents().get(path)).value_or(Map()); }
  void change(const std::string& path, Map fields) {
    cloud::answer(test, backend.documents().merge(path, std::move(fields)));
  }
  std::vector<std::string> below(const std::string& collection) {
    std::vector<std::string> ids;
    for (auto& document : cloud::answer(test, backend.documents().find(collection))) ids.push_back(document.id);
    return ids;
  }
  /// "type data nick" of each entry, oldest first.
  std::vector<std::string> news(const std::string& who) {
    // Reading the news is a transaction as well, because Stories() also drops old days: calling
    // this can change what below() finds afterwards.
    auto work = [me = player(who)](cloud::Transaction& documents) -> Value {
      return GuildMoves(documents, me).Stories();
    };
    std::vector<std::string> all;
    Value stories = cloud::answer(test, backend.documents().transact("LIVE_GUILD", work));
    for (auto& story : stories.list()) {
      auto parsed = GuildControl::ActiveStory::Parse(story[0].integer(), story[1].text());
      all.push_back(fmt::format("{} {} {}", parsed.type, parsed.data, parsed.nick));
    }
    return all;
  }
  std::string guildOf(const std::string& who) { return at("LIVE_USER/" + who)["Guild"]["uid"].text(); }
};

using Ids = std::vector<std::string>;

TEST_F(Guilds, HaveNamesOfTheirOwnOnBothLiveServers) {
  EXPECT_EQ(found("ann", "Moss"), 0);
  EXPECT_EQ(guildOf("ann"), "GMoss");
  EXPECT_EQ(at("LIVE_GUILD/GMoss")["memcnt"].integer(), 1);
  // A guild founded exactly at midnight gets the following midnight, 1767538800 + 86400, and not
  // the one that has just struck.
  EXPECT_EQ(at("LIVE_GUILD/GMoss")["msinitt"].integer(), monday + day);
  EXPECT_EQ(below("LIVE_GUILD/GMoss/MEMBER"), Ids{"ann"});
  EXPECT_EQ(found("ann", "Fern"), Result::DBResult_ErrorGuildJoinUser);
  EXPECT_EQ(found("bob", "Moss"), Result::DBResult_ErrorNameOverlap);
  EXPECT_EQ(guildOf("bob"), "");
  // The other live server keeps its guilds in a collection of its own, and the id there says
  // nothing of the name, so only the `name` field can give the overlap away.
  change("LIVEESA_GUILD/1", {{"name", "Fern"}});
  EXPECT_EQ(found("bob", "Fern"), Result::DBResult_ErrorNameOverlap);
  // Names are compared letter by letter, so a different case makes a different name.
  EXPECT_EQ(found("bob", "moss"), 0);
}

TEST_F(Guilds, RefuseWhoMayNotJoin) {
  // Stage 11 is one more than bob has. Lowered to 10 below, the condition is met, since reaching
  // the stage is enough.
  found("ann", "Moss", 0, 11);
  EXPECT_EQ(join("bob", "Moss"), Result::DBResult_ErrorGuildJoinNotConditionStage);
  change("LIVE_GUILD/GMoss", {{"jistage", 10}});
  EXPECT_EQ(join("bob", "Gone"), Result::DBResult_ErrorGuildNotExists);
  EXPECT_EQ(join("bob", "Moss"), 0);
  EXPECT_EQ(join("bob", "Moss"), Result::DBResult_ErrorGuildNotJoin);
  // The entries count, whatever an old game wrote into the guild.
  change("LIVE_GUILD/GMoss", {{"memcnt", 1}});
  EXPECT_EQ(join("cat", "Moss"), Result::DBResult_ErrorGuildOverMember);
  EXPECT_EQ(below("LIVE_GUILD/GMoss/MEMBER"), (Ids{"ann", "bob"}));
  change("LIVE_GUILD/GMoss", {{"exp", 100}});
  Map guild = at("LIVE_GUILD/GMoss");
  // A merge cannot take a field away, so the whole document is read, stripped of the field and set
  // again. With 100 experience there is a third place, so it is not a full guild that turns cat
  // away.
  guild.remove("jitype");
  cloud::answer(test, backend.documents().set("LIVE_GUILD/GMoss", guild));
  EXPECT_EQ(join("cat", "Moss"), Result::DBResult_ErrorNotField);
  EXPECT_EQ(guildOf("cat"), "");
}

TEST_F(Guilds, LetApplicantsInWhileThereIsRoom) {
  found("ann", "Moss", 1);
  join("bob", "Moss"), join("cat", "Moss");
  // Two applications wait, but memcnt counts members only.
  EXPECT_EQ(at("LIVE_GUILD/GMoss")["memcnt"].integer(), 1);
  EXPECT_EQ(approve("bob", "bob"), Result::DBResult_ErrorGuildNotMaster);
  EXPECT_EQ(approve("ann", "bob"), 0);
  EXPECT_EQ(approve("ann", "bob"), 0);  // a second tap
  // The repeated approval succeeds without counting bob again, and the news at the end of this
  // test holds him only once.
  EXPECT_EQ(at("LIVE_GUILD/GMoss")["memcnt"].integer(), 2);
  EXPECT_EQ(approve("ann", "cat"), Result::DBResult_ErrorGuildOverMember);
  // The approval that failed for want of room also ended cat's application, as his next look
  // shows.
  EXPECT_EQ(look("cat"), Result::DBResult_ErrorGuildNotMember);
  EXPECT_EQ(answer["leave"].integer(), 0);  // and may apply elsewhere at once
  EXPECT_EQ(news("ann"), Ids{"3 bob ann"});
}

TEST_F(Guilds, EndWithTheLastMemberButNotWithApplications) {
  found("ann", "Moss", 1);
  join("bob", "Moss"), join("cat", "Moss");
  approve("ann", "bob");
  remove("ann", "bob");
  // One document for each place that the end of a guild must clear. The log lies below
  // SupplyBox/BOX and is a collection of its own. News is not planted here, because letting bob in
  // has already written some.
  for (const char* document : {"MISSION/1", "PASSIVE/EnableSkill", "SupplyBox/BOX", "SupplyBox/BOX/GUILD_BOX_LOG/1"})
    change(std::string("LIVE_GUILD/GMoss/") + document, {{"a", 1}});
  change("LIVE_GUILD_RANK/GMoss", {{"a", 1}});
  EXPECT_EQ(leave("ann"), 0);
  EXPECT_EQ(below("LIVE_GUILD"), Ids{});
  EXPECT_EQ(below("LIVE_GUILD_RANK"), Ids{});
  for (const char* collection : {"ACTIVESTORY", "MISSION", "PASSIVE", "SupplyBox", "SupplyBox/BOX/GUILD_BOX_LOG"})
    EXPECT_EQ(below(std::string("LIVE_GUILD/GMoss/") + collection), Ids{}) << collection;
  EXPECT_EQ(below("LIVE_GUILD/GMoss/MEMBER"), Ids{"cat"});
  EXPECT_EQ(below("LIVE_GUILD/GMoss/KICK"), Ids{"bob"});
  EXPECT_EQ(look("cat"), Result::DBResult_ErrorGuildNotExists);
  EXPECT_EQ(guildOf("cat"), "");
}

TEST_F(Guilds, AreLedOnByTheBestOfTheRest) {
  struct Case {
    const char* who;
    std::map<std::string, int> ranks;
    const char* next;
  } const cases[] = {
      {"the best rank", {{"bob", 7}, {"cat", 3}}, "cat"},
      {"the smaller id among equals", {{"cat", 7}, {"bob", 7}}, "bob"},
      {"any rank counts", {{"cat", GuildControl::NoRanking}, {"bob", GuildControl::NoRanking}}, "bob"},
      {"a rival only when no player is left",
       {{"~rival", GuildControl::NoRanking}, {"x", GuildControl::NoRanking}},
       "x"},
  };
  for (auto& one : cases) {
    SCOPED_TRACE(one.who);
    found("ann", "Moss");
    // 150 experience gives room for three, so both candidates fit in beside ann.
    change("LIVE_GUILD/GMoss", {{"exp", 150}});
    for (auto& [name, rank] : one.ranks) EXPECT_EQ(join(name, "Moss"), 0);
    // The ranks go straight into the entries, as the players of this fixture act with NoRanking.
    for (auto& [name, rank] : one.ranks) change("LIVE_GUILD/GMoss/MEMBER/" + name, {{"rank", rank}});
    EXPECT_EQ(leave("ann"), 0);
    EXPECT_EQ(at("LIVE_GUILD/GMoss")["mstuid"].text(), one.next);
    EXPECT_EQ(at("LIVE_GUILD/GMoss")["memcnt"].integer(), 2);
    // All of this happens within one second of `now`. The stories still keep their order because
    // each takes the next free second, which puts the leave last.
    EXPECT_EQ(news(one.next).back(), "4 ann ann");
    for (auto& [name, rank] : one.ranks) leave(name);
    // The two who remained have left as well, which ends the guild. A day later the cooltime of
    // everybody is over, so the next case can found Moss anew.
    now += day;
  }
}

/// Where the server of a group has noted when each was let in. An own rank does not help there.
TEST_F(Guilds, AreLedOnByWhoBelongsToThemLongest) {
  found("ann", "Moss");
  change("LIVE_GUILD/GMoss", {{"exp", 150}});
  join("bob", "Moss"), join("cat", "Moss");
  // The times are milliseconds. Cat came one second before bob and therefore leads, although bob's
  // rank 0 is better than his 9: rank only decides between equal times.
  change("LIVE_GUILD/GMoss/MEMBER/bob", {{"rank", 0}, {"since", 1767538801000}});
  change("LIVE_GUILD/GMoss/MEMBER/cat", {{"rank", 9}, {"since", 1767538800000}});
  // Nobody has let him in who writes something else there than a number.
  change("LIVE_GUILD/GMoss/MEMBER/eve", {{"uid", "eve"}, {"name", "Eve"}, {"mbship", "00"}, {"rank", 0}});
  leave("ann");
  EXPECT_EQ(at("LIVE_GUILD/GMoss")["mstuid"].text(), "cat");
}

TEST_F(Guilds, ReplaceAMasterWhoStaysAwayForMoreThanAWeek) {
  found("ann", "Moss"), join("bob", "Moss");
  now += 7 * day;
  // Exactly seven days are not yet too long; the second added below makes the difference.
  look("bob", true);
  EXPECT_EQ(answer["guild"]["mstuid"].text(), "ann");
  now++;
  // Without checkMaster an overdue master stays, however long he has been away.
  look("bob");
  EXPECT_EQ(answer["guild"]["mstuid"].text(), "ann");
  look("bob", true);
  EXPECT_EQ(answer["guild"]["mstuid"].text(), "bob");
  // The old master is not merely demoted but dismissed, so bob is alone.
  EXPECT_EQ(answer["members"].list().size(), 1u);
  EXPECT_EQ(look("ann"), Result::DBResult_ErrorGuildNotMember);
}

TEST_F(Guilds, TakeNobodyForADayAfterHeLeftOrWasRemoved) {
  found("ann", "Moss"), join("bob", "Moss");
  now += 100;
  EXPECT_EQ(remove("bob", "ann"), Result::DBResult_ErrorGuildNotMaster);
  EXPECT_EQ(remove("ann", "bob"), 0);
  now += 5000;
  EXPECT_EQ(look("bob"), Result::DBResult_ErrorGuildNotMember);
  // The day runs from the removal at monday + 100, not from bob's look 5000 seconds later. One
  // second before its end he is still refused, and at its end he may join.
  now = monday + 100 + day - 1;
  EXPECT_EQ(join("bob", "Moss"), Result::DBResult_ErrorGuildLeaveCooltime);
  now++;
  EXPECT_EQ(join("bob", "Moss"), 0);
  EXPECT_EQ(leave("bob"), 0);
  EXPECT_EQ(join("bob", "Moss"), Result::DBResult_ErrorGuildLeaveCooltime);
}

TEST_F(Guilds, TakeWhoeverLeftWithAWrongClockADayAfterItIsRight) {
  found("ann", "Moss");
  found("bob", "Fern");
  // Bob leaves with a clock that is 400 days ahead. Taken literally, that leave time would shut
  // him out for 401 days once the clock is right; one day has to do.
  now += 400 * day;
  leave("bob");
  now -= 400 * day;
  EXPECT_EQ(join("bob", "Moss"), Result::DBResult_ErrorGuildLeaveCooltime);
  now += day;
  EXPECT_EQ(join("bob", "Moss"), Result::DBResult_Success);
}

TEST_F(Guilds, KeepEachPieceOfNews) {
  found("ann", "Moss"), join("bob", "Moss");
  auto tells = [&](const char* who, const char* text) {
    return does(who, [=](GuildMoves& moves) { return moves.Tell(GuildControl::ActiveStoryType_Message, text); });
  };
  // The parts of a stored story are joined by underscores, so texts that contain some, or are
  // nothing else, must come back whole.
  EXPECT_EQ(tells("ann", "see_you_all"), 0);
  EXPECT_EQ(tells("bob", "_"), 0);
  EXPECT_EQ(tells("cat", "hello"), Result::DBResult_ErrorGuildNotJoin);
  now--;
  // One second before midnight belongs to the day before. This message gets a document of its own
  // and comes first, although it was told last.
  EXPECT_EQ(tells("ann", "yesterday"), 0);
  EXPECT_EQ(news("ann"), (Ids{"2 yesterday ann", "3 bob bob", "2 see_you_all ann", "2 _ bob"}));
  EXPECT_EQ(below("LIVE_GUILD/GMoss/ACTIVESTORY").size(), 2u);
}

TEST_F(Guilds, KeepTheNewsOfFewerDaysTheBusierTheyAre) {
  found("ann", "Moss");
  // The map runs from few stories to many, and that matters: days kept from one round are merged
  // into by the next, which is only right while the new keys include the old ones.
  for (auto [each, kept] : std::map<int, std::size_t>{{13, 5}, {14, 4}, {20, 4}, {27, 2}, {50, 1}}) {
    for (int date = 20260101; date <= 20260106; date++) {
      Map stories;
      for (int i = 0; i < each; i++) stories.set(std::to_string(date * 100 + i), "2_a_ann");
      change(fmt::format("LIVE_GUILD/GMoss/ACTIVESTORY/{}", date), stories);
    }
    // The reading that throws days away still answers with all six of them; the loss shows only in
    // the store.
    EXPECT_EQ(news("ann").size(), std::size_t(each * 6));
    EXPECT_EQ(below("LIVE_GUILD/GMoss/ACTIVESTORY").size(), kept) << each;
    EXPECT_EQ(below("LIVE_GUILD/GMoss/ACTIVESTORY").back(), "20260106");
  }
}

/// On a server that several share he would be refused, and see nothing at all.
TEST_F(Guilds, AreReadByApplicantsWhoChangeNothing) {
  found("ann", "Moss", 1), join("bob", "Moss");
  for (int date = 1; date <= 6; date++)
    change(fmt::format("LIVE_GUILD/GMoss/ACTIVESTORY/{}", date), {{"1", "2_a_ann"}});
  // A wrong count that a member's look would mend. It must still be 5 at the end.
  change("LIVE_GUILD/GMoss", {{"memcnt", 5}});
  EXPECT_EQ(news("bob").size(), 6u);
  EXPECT_EQ(look("bob", true), 0);
  EXPECT_EQ(below("LIVE_GUILD/GMoss/ACTIVESTORY").size(), 6u);
  EXPECT_EQ(at("LIVE_GUILD/GMoss")["memcnt"].integer(), 5);
}

TEST_F(Guilds, AreMendedByALook) {
  found("ann", "Moss"), join("bob", "Moss");
  change("LIVE_GUILD/GMoss", {{"memcnt", 5}});
  player("bob").name = "Bobby";
  // player() does not touch clearWave, so 77 is still there when look() calls it again.
  players["bob"].clearWave = 77;
  now += 61;
  EXPECT_EQ(look("bob"), 0);
  EXPECT_EQ(at("LIVE_GUILD/GMoss")["memcnt"].integer(), 2);
  EXPECT_EQ(at("LIVE_GUILD/GMoss/MEMBER/bob")["clestage"].integer(), 77);
  EXPECT_EQ(at("LIVE_GUILD/GMoss/MEMBER/bob")["time"].integer(), now);
  // Who has no name is nobody to others, and not thrown out for it.
  change("LIVE_GUILD/GMoss/MEMBER/bob", {{"name", ""}});
  EXPECT_EQ(look("ann"), 0);
  // Only ann is listed: the nameless bob is left out of the answer but keeps his entry and his
  // link.
  EXPECT_EQ(answer["members"].list().size(), 1u);
  EXPECT_EQ(look("bob"), 0);
  EXPECT_EQ(guildOf("bob"), "GMoss");
}

TEST_F(Guilds, CountHowFarTheirMembersHaveComeOnceInTenMinutes) {
  // Differs from does() in that the wave is set on the closure's own copy, so it holds for this
  // one call and does not stay with the player. Answers the points stored for the ranking
  // afterwards, whether or not this call counted them.
  auto counts = [&](const char* who, int wave, bool isGated = true) {
    player(who);
    auto work = [me = players[who], wave, isGated](cloud::Transaction& documents) mutable -> Value {
      me.clearWave = wave;
      GuildMoves moves(documents, me);
      return moves.Answer(moves.CountPoints(isGated));
    };
    answer = cloud::answer(test, backend.documents().transact("LIVE_GUILD", work)).map();
    return at("LIVE_GUILD_RANK/GMoss")["tp"].integer();
  };
  found("ann", "Moss"), join("bob", "Moss");
  join("cat", "Moss");  // there is no room
  now += 600;
  EXPECT_EQ(counts("ann", 40), 40);
  now += 599;
  // 599 seconds after the last count the total stays at 40, yet bob's own progress is written. One
  // second later the gate opens and the total is 40 + 30.
  EXPECT_EQ(counts("bob", 30), 40);
  EXPECT_EQ(at("LIVE_GUILD/GMoss/MEMBER/bob")["clestage"].integer(), 30);
  now++;
  EXPECT_EQ(counts("bob", 30), 70);
  // Who learns in this way that he was removed may join another guild at once.
  remove("ann", "bob");
  // Even without the gate, somebody who was removed adds nothing: the 99 is ignored and 70 stays.
  EXPECT_EQ(counts("bob", 99, false), 70);
  EXPECT_EQ(answer["uid"].text(), "");
  EXPECT_EQ(answer["leave"].integer(), 0);
}

}  // namespace
