/*
 * Tries the raid at its edges on a test account that leads a guild: the second in which a day or a
 * phase changes, a save that fails, an area with the most points, a member put out before his win
 * is written. The fixture makes the guild and sets the battle, and the tests then move the clock
 * or break the store. BookWin notes what is to be written, so the tests look at the stored
 * documents after a save as well as before it.
 */
#include "game/guildraid/GuildRaidControl.h"

#include <gtest/gtest.h>

#include "game/account/AccountLevel.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildBattle.h"
#include "game/guildraid/GuildRaidTables.h"

namespace {

// The number lies 15 hours after midnight UTC, which is where the game's day begins.
constexpr std::int64_t monday = 1766934000, day = 86400;  // midnight of the game's calendar: season 9

/// Ann, who leads a guild of her own.
struct GuildRaidOfAPlayer : testing::Test, TestBelongings {
  // The account is there already, because base classes are built before members.
  GuildControl& guild = *live().Guild;
  GuildRaidControl& raid = *guild.raid;

  GuildRaidOfAPlayer() {
    live().accountLV->Nick = "Ann";
    wait(guild.DBGetDataGuildTotalList());
    wait(guild.DBUpdateDataGuildMake("G", "Moss", "", 1, 0, {9, 3, 2}));
    // Without a battle BookWin returns at once and the tests of booking would have nothing to look
    // at.
    raid.CurrentBattle = shipped.tables->dic_GuildBattleMonsterData->TryGetValue(1003);
  }
  void at(std::int64_t time) { TimeControl::CurTime = double(time); }
  // Counts in the stored document, not in TotalGuildRaidMembers, where BookWin puts the win before
  // anything is written. A missing document counts as no lines.
  std::size_t lines() {
    auto log = wait(faults->documents().get(FirebaseManager::GetDocument_GuildRaidMember("G")));
    return log ? (*log)["list"].list().size() : 0;
  }
};

TEST_F(GuildRaidOfAPlayer, CountsWinsUntilMidnight) {
  std::string me(manager().UserUid());
  // Two wins one second apart, on either side of midnight. From each side just one is of today,
  // and a day later neither is.
  raid.TotalGuildRaidMembers = {{me, "Ann", 0, 10, 1, monday - 1}, {me, "Ann", 0, 10, 1, monday}};
  at(monday + 5);
  EXPECT_EQ(raid.GetRaidTodayBattleWinCount(), 1);
  at(monday - 1);
  EXPECT_EQ(raid.GetRaidTodayBattleWinCount(), 1);
  at(monday + day);
  EXPECT_EQ(raid.GetRaidTodayBattleWinCount(), 0);
}

TEST_F(GuildRaidOfAPlayer, KnowsItsPhaseInTheVerySecond) {
  const Excel::GuildBattleDic& seasons = *shipped.tables->dic_GuildBattle;
  using Phase = GuildRaidPhase;
  struct Case {
    std::int64_t time;
    int season;
    Phase phase;
    // The season before the current one changes a second later than the season itself: at monday
    // it is 9 after 7, at monday + 1 it is 9 after 8.
    int before;
  } const cases[] = {{monday - 1, 8, Phase::OpenDay, 7},         {monday, 9, Phase::SelectDay, 7},
                     {monday + 1, 9, Phase::SelectDay, 8},       {monday + day - 1, 9, Phase::SelectDay, 8},
                     {monday + day, 9, Phase::OpenDay, 8},       {monday + 3 * day - 1, 9, Phase::OpenDay, 8},
                     {monday + 3 * day, 10, Phase::SelectDay, 8}};
  for (auto& one : cases) {
    at(one.time);
    EXPECT_EQ(seasons.GetCurrentOrder(), one.season) << one.time - monday;
    EXPECT_EQ(seasons.GetCurrentSchedule(), one.phase) << one.time - monday;
    EXPECT_EQ(seasons.GetBeforSeasonRaidInfo()->Order, one.before) << one.time - monday;
  }
}

TEST_F(GuildRaidOfAPlayer, BooksLineAndLetterOrNeither) {
  save();
  raid.BookWin();
  live().UpdateCall = true;
  // The store refuses the transaction that carries both line and letter. Once the fault is gone
  // both arrive, and a further round doubles neither.
  faults->add({.call = "documents.transact", .path = manager().Origin()});
  EXPECT_THROW(save(), std::exception);
  EXPECT_EQ(lines(), 0u);
  faults->clear();
  live().UpdateCall = true;
  EXPECT_EQ(letters().size(), 1u);
  EXPECT_EQ(lines(), 1u);
  live().UpdateCall = true;
  EXPECT_EQ(letters().size(), 1u);
  EXPECT_EQ(lines(), 1u);
}

TEST_F(GuildRaidOfAPlayer, TheAreaWhereGuildsHaveMostPointsTogetherIsOverheated) {
  auto guilds = [](std::initializer_list<int> scores) {
    GuildRaidControl::RankList list;
    for (int score : scores) list.emplace_back().score = score;
    return list;
  };
  // Area 1 has the best single guild with 25 points, but area 3 has 10 + 20 = 30 together.
  raid.allGuildRaidList = {{1, guilds({25})}, {3, guilds({10, 20})}, {2, {}}};
  EXPECT_FALSE(raid.IsRaidOverheatArea(3)) << "no guild has chosen an area";
  // An empty entry is enough, since the question is just whether the list of choices is empty. The
  // loop begins at 0 to show that no area is never overheated.
  raid.TotalRaidJoingGuilds.emplace_back();
  for (int area = 0; area <= GuildRaidControl::Areas; area++) EXPECT_EQ(raid.IsRaidOverheatArea(area), area == 3);
}

/// He has seen his prize. His next visit to the guild tells him that it is none of his.
TEST_F(GuildRaidOfAPlayer, WhoIsPutOutDuringTheBattleKeepsHisPrizeAndWinsNothingForTheGuild) {
  save();
  raid.BookWin();
  live().UpdateCall = true;
  // The membership goes after the win is booked but before it is written, so the check within the
  // transaction finds no member.
  wait(faults->documents().remove(fmt::format("{}_GUILD/G/MEMBER/{}", FirebaseManager::Branch(), manager().UserUid())));
  EXPECT_EQ(letters().size(), 1u);
  EXPECT_EQ(lines(), 0u);
  wait(live().Guild->DBGetDataGuildMyGuildInfo(false));
  EXPECT_EQ(live().Guild->Loss(), FirebaseManager::DBResult_ErrorGuildNotMember);
}

}  // namespace
