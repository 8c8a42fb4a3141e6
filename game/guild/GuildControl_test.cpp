/*
 * Checks the guild's arithmetic on small tables and a player's guild against a store that can be
 * made to fail. The first tests need only static functions or a bare account and cover levels,
 * news lines and skill bonuses. Those built on GuildOfAPlayer found guild "G" through the same
 * calls as the game, then look at what is stored, listed or still known after a reload. Faults on
 * chosen paths hold or break one transaction while others go through.
 */
#include "game/guild/GuildControl.h"

#include <gtest/gtest.h>

#include "game/account/AccountLevel.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/guild/GuildTables.h"
#include "game/tables/sheets/TestTable.h"

namespace {

GuildControl& guild() { return *Account::Inst->Guild; }

TEST(GuildLevels, EndWithAGuildThatCannotBe) {
  TestGame game;
  TestSheets sheets;
  sheets.tables->dic_GuildBase = TestTable<Excel::GuildBaseDic>({"GuildLevel=1 exp_need=100 GuildMaxMember=10",
                                                                 "GuildLevel=2 exp_need=200 GuildMaxMember=11",
                                                                 "GuildLevel=3 exp_need=300 GuildMaxMember=12"});
  // Each row's exp_need is what its level consumes, so the borders are the sums 100, 300 and 600.
  // At 599 a guild is still in level 3; at 600 it has used up the last row and falls back to level
  // 1.
  for (auto [exp, level] : std::map<int, int>{{0, 1}, {99, 1}, {100, 2}, {299, 2}, {300, 3}, {599, 3}, {600, 1}})
    EXPECT_EQ(GuildControl::GetLevelFromExp(exp), level) << exp;
  // Past the last row the limit is 1, not the 10 of level 1's row, although the level itself reads
  // 1 there.
  EXPECT_EQ(GuildControl::GetMaxMemberFromExp(599), 12);
  EXPECT_EQ(GuildControl::GetMaxMemberFromExp(600), 1);
}

TEST(GuildNews, AreReadFromBothEnds) {
  struct Case {
    const char* stored;
    int type;
    const char *data, *nick;
  } const cases[] = {{"2_see_you_all_Ann", 2, "see_you_all", "Ann"},
                     {"7_UI_Reward_Name_5_Bob", 7, "UI_Reward_Name_5", "Bob"},
                     {"2___Ann", 2, "_", "Ann"},
                     {"5_txt_", 5, "txt", ""},
                     {"3_Ann", 3, "Ann", ""},
                     {"", 0, "", ""}};
  // The type ends at the first underscore and the nick starts after the last, so data may hold
  // underscores itself: "2___Ann" leaves "_" between them. With a single underscore, as in
  // "3_Ann", the rest is data and the nick stays empty.
  for (auto& one : cases) {
    auto story = GuildControl::ActiveStory::Parse(5, one.stored);
    EXPECT_EQ(story.type, one.type) << one.stored;
    EXPECT_EQ(story.data, one.data) << one.stored;
    EXPECT_EQ(story.nick, one.nick) << one.stored;
  }
}

TEST(GuildBonus, IsThatOfTheFirstRowOfItsKind) {
  TestGame game;
  TestSheets sheets;
  TestAccount account;
  sheets.tables->dic_GuildPassive = TestTable<Excel::GuildPassiveDic>(
      {"ID=1 Type=101 Parameter=[0.05,0.01]", "ID=2 Type=101 Parameter=[9,9]", "ID=3 Type=103 Parameter=[1,1]"});
  // Skill 2 has a level but is the second row of type 101, so it adds nothing; skill 3 is the
  // first of its type but has level 0.
  guild().Passives = {{2, 1}, {3, 0}};
  EXPECT_EQ(guild().PassiveSkillValue(101), 0);
  EXPECT_EQ(guild().PassiveSkillValue(103), 0);
  // Level 1 gives the first parameter and each further level adds the second: 0.05 + 2 * 0.01 =
  // 0.07.
  guild().Passives = {{1, 3}};
  EXPECT_FLOAT_EQ(guild().PassiveSkillValue(101), 0.07f);
}

struct GuildOfAPlayer : testing::Test, TestBelongings {
  GuildOfAPlayer() {
    live().accountLV->Nick = "Ann";
    // Founding is refused until a list of guilds has been read, so each test starts with one.
    wait(guild().DBGetDataGuildTotalList());
  }
  int found(const char* name) { return wait(guild().DBUpdateDataGuildMake("G", name, "", 1, 0, {9, 3, 2})); }
  std::string stored() {
    auto user = wait(faults->documents().get(manager().Origin()));
    return (*user)["Guild"]["uid"].text();
  }
};

TEST_F(GuildOfAPlayer, IsStoredWithHimAndKnownToRankings) {
  EXPECT_EQ(toJson(guild().GetAllData()),
            R"({"uid":"","leave":0,"last_support":"0","last_cost_support":"0","lastNewsItemReceivedTime":"0"})");
  EXPECT_EQ(found("Moss"), 0);
  engine::Map row;
  guild().SetRankingValyeAsync(row);
  // The flag {9, 3, 2} packs to 9 * 10000 + 3 * 100 + 2.
  EXPECT_EQ(toJson(row), R"({"tribeName":"Moss","tribeFlag":90302})");
  loadAnew();
  EXPECT_TRUE(guild().isGuildMaster());
  EXPECT_EQ(guild().GetMyGuildName(), "Moss");
}

TEST_F(GuildOfAPlayer, FindsOthersAmongWhatNobodyCanShow) {
  auto write = [&](const std::string& id, engine::Map fields) {
    wait(faults->documents().merge(FirebaseManager::GetDocument_Guild(id), std::move(fields)));
  };
  // These sort first by their time but have no name or master; if they counted towards the 50
  // shown, the list would come out empty.
  for (int i = 0; i < 60; i++) write(fmt::format("no{}", i), {{"msinitt", 2000000000}});
  for (int i = 0; i < 60; i++)
    write(fmt::format("small{}", i),
          {{"name", "Small"}, {"mstuid", "x"}, {"mstname", "X"}, {"create", 1}, {"msinitt", 9}, {"memcnt", 1}});
  // Same time as the small guilds, so only its second member can bring it to the front.
  write("z", {{"name", "Fern"}, {"mstuid", "y"}, {"mstname", "Y"}, {"create", 1}, {"msinitt", 9}, {"memcnt", 2}});
  wait(guild().DBGetDataGuildTotalList());
  ASSERT_EQ(guild().TotalGuildList->size(), 50u);
  EXPECT_EQ(guild().TotalGuildList->front().GuildName, "Fern");
}

// A save writes what it saw when it began.
TEST_F(GuildOfAPlayer, OutlivesASaveThatBeganBefore) {
  live().UpdateCall = true;
  // Only the transaction on the player's own document is held; founding runs on the collection of
  // guilds and gets past it.
  faults->add({.call = "documents.transact", .path = manager().Origin(), .fault = cloud::Fault::hold});
  auto save = live().UpdateDataForceAsync();
  frames(10);
  EXPECT_EQ(found("Moss"), 0);
  faults->clear(), faults->release();
  wait(std::move(save));
  // The save began when there was no guild, yet the link written meanwhile has to survive it.
  EXPECT_EQ(stored(), "G");
}

TEST_F(GuildOfAPlayer, ThatCannotBeReadKeepsNobodyOut) {
  found("Moss");
  save();
  faults->add({.call = "documents.transact", .path = "*_GUILD"});
  Account* before = Account::Inst.get();
  wait(manager().GetUserDB());
  EXPECT_NE(Account::Inst.get(), before);
  EXPECT_TRUE(guild().IsMembershipGuild());
  // The link came with the player's document, but without a look at the guild nobody can tell
  // whether he is a member.
  EXPECT_FALSE(guild().IsMembershipRegular());
  faults->clear();
  EXPECT_EQ(wait(guild().DBGetDataGuildMyGuildInfo(false)), 0);
  EXPECT_TRUE(guild().IsMembershipRegular());
}

}  // namespace
