/*
 * Checks how tickets grow, are spent and are loaded, on a clock that stands still unless a test
 * moves it. Growth happens at a look, so the tests alternate between moving the clock and asking
 * for counts, and the order of the questions matters. The flag behind changed() tells whether a
 * look really altered the live account.
 */
#include "game/shop/TicketBaseMap.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/value/Json.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/raid/season/RaidTables.h"
#include "game/shop/TestPurse.h"

namespace {

struct Tickets : testing::Test, TestPurse {
  TicketBase& dungeon() { return live().ticket->DungeonTicket(); }
  TicketBase& raid() { return live().ticket->RaidTicket(); }
  // Does not ask for the count, so callers must not use more than there are.
  static void use(TicketBase& ticket, int times) {
    for (int i = 0; i < times; i++) ticket.UseTicketCount();
  }
};

TEST_F(Tickets, GrowBackOneAtEachLook) {
  EXPECT_EQ(dungeon().TicketString(), "5/5");
  EXPECT_EQ(dungeon().Remain(), 0);
  use(dungeon(), 3);
  // Clears the flag that the uses have set, so the check below speaks of the looks alone.
  changed();
  EXPECT_EQ(dungeon().Remain(), hour);
  // Exactly at the hour nothing has grown and nothing is marked. One second later the count goes
  // from 2 to 3.
  pass(hour);
  EXPECT_EQ(dungeon().Remain(), 0);
  EXPECT_EQ(dungeon().Count(), 2);
  EXPECT_FALSE(changed());
  pass(1);
  EXPECT_EQ(dungeon().Count(), 3);
  EXPECT_TRUE(changed());
  EXPECT_EQ(dungeon().Remain(), hour);
  pass(10 * hour);
  EXPECT_EQ(dungeon().Count(), 4);  // not 5: the next hour begins with the look
  EXPECT_EQ(dungeon().Count(), 4);
  pass(hour / 2);
  use(dungeon(), 1);
  EXPECT_EQ(dungeon().Remain(), hour);  // so it does with a use
}

TEST_F(Tickets, BoughtOnesComeOnTopAndGoLast) {
  dungeon().AddTicket(2);
  EXPECT_TRUE(changed());
  EXPECT_EQ(dungeon().TicketString(), "5/5[00FF7C](+2)[-]");
  EXPECT_EQ(dungeon().Count(), 7);
  use(dungeon(), 6);
  EXPECT_EQ(dungeon().TicketString(), "0/5[00FF7C](+1)[-]");
  // One message for the two added tickets and one for each of the six uses.
  EXPECT_EQ(told.size(), 7u);
  EXPECT_EQ(told[0], "DUNGEON_TICKET");

  dungeon().AddTicket(300000);
  // The one that was left and 300,000 more. The next gift exceeds an int by far and the count
  // stops at the largest one.
  EXPECT_EQ(dungeon().Count(), 300001);
  dungeon().AddTicket("1000000000000000000000");
  EXPECT_EQ(dungeon().Count(), std::numeric_limits<int>::max());
}

TEST_F(Tickets, DailyOnesAreFullAfterMidnight) {
  TicketBase& kingdom = live().ticket->CKTicket();
  pass(11 * hour);  // 23:00
  use(kingdom, 4);
  // 23:59, a minute before the refill. The step after it ends one second past midnight, since
  // midnight itself is not enough.
  pass(hour - minute);
  EXPECT_EQ(kingdom.Remain(), minute);
  EXPECT_EQ(kingdom.Count(), 1);
  pass(minute + 1);
  EXPECT_EQ(kingdom.Count(), 5);
}

TEST_F(Tickets, RaidTicketsAreFullWhenASeasonOpensOrCloses) {
  struct {
    const char* name;
    int used, looked;  // hours after noon
    int count;
  } cases[] = {
      {"before the last moment of the day", 0, 5, 1},
      {"after it", 0, 7, 5},
      {"used after it", 7, 11, 1},
      {"after midnight", 7, 13, 5},
      {"the same day of the next month", 7, 31 * 24 + 1, 5},
  };
  for (auto& [name, used, looked, count] : cases) {
    SCOPED_TRACE(name);
    Excel::BossRaidMain season;
    // The season closes at 14:00 and the next opens at 18:00. The later moment decides, so at
    // 17:00 the tickets are still not refilled.
    season.OpenDay = noon - day, season.CloseDay = noon + 2 * hour;
    live().Raid->CurrentSheet = &season, live().Raid->NextOpenRaidDay = noon + 6 * hour;
    clock(noon + used * hour);
    // Leaves one, so a count of 1 means no refill and 5 means a full one.
    use(raid(), raid().Count() - 1);
    clock(noon + looked * hour + 1);
    EXPECT_EQ(raid().Count(), count);
    // Gives the next case unused tickets, and replaces the account while the season that it points
    // to still exists.
    account.emplace();
  }
}

TEST_F(Tickets, EveryStoredFormLoads) {
  pass(day);
  std::int64_t now = TimeControl::Secs();
  struct {
    const char *name, *stored, *shown;
  } cases[] = {
      {"today's form", R"({"baseTicket":"2","PriceTicket":"1","_g":%,"TotalUseCount":9})", "2/5[00FF7C](+1)[-]"},
      {"numbers and texts exchanged", R"({"baseTicket":2,"PriceTicket":1,"_g":"%","TotalUseCount":"9"})",
       "2/5[00FF7C](+1)[-]"},
      {"an old count", R"({"_c":3,"_g":%})", "3/5"},
      {"an old count above the most", R"({"_c":"8","_g":%})", "0/5[00FF7C](+8)[-]"},
      {"one has grown back meanwhile", R"({"baseTicket":"2","_g":0})", "3/5"},
  };
  for (auto& [name, stored, shown] : cases) {
    SCOPED_TRACE(name);
    std::string json = stored;
    // The mark stands for the present moment, so nothing is due. The last case stores 0 instead,
    // and one ticket grows from 2 to 3 on loading.
    if (auto place = json.find('%'); place != json.npos) json.replace(place, 1, std::to_string(now));
    changed();
    TicketBaseMap loaded("ticket", {{"DUNGEON_TICKET", fromJson(json)}, {"MOON_TICKET", Map()}});
    // Not even the ticket that grew while loading may mark the live account as changed.
    EXPECT_FALSE(changed());
    EXPECT_EQ(loaded.DungeonTicket().TicketString(), shown);
    EXPECT_EQ(loaded.PvPTicket().TicketString(), "5/5");  // what is missing comes full
    // The five known kinds, though one was stored. The unknown MOON_TICKET leaves no trace.
    EXPECT_EQ(loaded.GetAllData().size(), 5u);
  }
  // Pins the written form: both counts as texts, the moment and the total as numbers.
  EXPECT_EQ(toJson(TicketBaseMap("ticket").GetAllData()["PVP_TICKET"]),
            fmt::format(R"({{"baseTicket":"5","PriceTicket":"0","_g":{},"TotalUseCount":0}})", now));
}

TEST_F(Tickets, AKindWithoutARowKeepsTheAccountFromLoading) {
  // The sheet exists but has no rows, so the first kind already fails.
  tables->dic_ContentPrice = std::make_shared<Excel::ContentPriceDic>();
  EXPECT_THROW(TicketBaseMap("ticket"), std::invalid_argument);
}

}  // namespace
