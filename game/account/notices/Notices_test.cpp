/*
 * Tests what players are told by the news strip and by the records behind it. The Strip tests open
 * the panel with a few tables, send game events and read its labels after a short run. The Notices
 * tests need no panel: they move the device's clock and question the maintenance and news records
 * directly. Tables, records, language and the pause flag are shared by the whole program, so some
 * tests put them back at their end.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/account/notices/MaintenanceNotifi.h"
#include "game/account/notices/ServerNotifi.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/ReadLocalJsonData.h"
#include "game/core/time/TimeControl.h"
#include "game/raid/season/firstkill/RaidInfoNotifi.h"
#include "game/tables/AccountLv.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageList.h"
#include "game/ui/TestPanels.h"

namespace {

using testing::IsEmpty;

/// The strip of news, open as in a battle.
struct Strip : testing::Test, TestPanels {
  Strip() {
    auto tables = std::make_shared<Excel::SheetList>();
    // The weapon with the number 7, which found() sends; its name is what the strip has to show.
    tables->dic_Arms =
        Excel::TableReader::Read<Excel::ArmsDic>("7\tDawnbreaker\t1\t5\t17\t0\t0\t\tAtlas/Weapon\t[Sword_5]\t0\t1");
    tables->dic_CONST = std::make_shared<Excel::CONSTDic>();
    tables->dic_CONST->UI_BROADCAST_ARMS = 5;
    tables->dic_CONST_STRING = std::make_shared<Excel::CONST_STRINGDic>();
    // Comes back in the expected texts as the colour mark before the weapon's name.
    tables->dic_CONST_STRING->Weapon_Legend_TextColor = "FFC44D";
    tables->dic_AccountPortrait = std::make_shared<Excel::AccountPortraitDic>();
    Excel::SheetList::Publish(tables);
    // news() takes its times from this clock, so it has to be set before.
    TimeControl::UpdateTime();
    ui().ShowPanel(UI_PANEL::QX_SeverNotifi);
    run(0.1);
  }
  ~Strip() override { Excel::SheetList::Publish(nullptr); }

  // The event only tells the strip; the short run gives the panel time to show it.
  void found(const char* nick) {
    GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_NOTIFI_ARMS, nick, 7), run(0.1);
  }
  void news(const std::string& text) {
    // The news begin and end in the same second, the shortest that can still show since both ends
    // count. The ticker goes on with them after that.
    std::int64_t now = TimeControl::Secs();
    ServerNotifi::ServerNotifiCreate(fmt::format(
        R"({{"NoticeStartTime":{},"NoticeEndTime":{},"InGame":{{"CustomLocalize":{{"EN":"{}"}}}}}})", now, now, text));
    run(0.1);
  }
  std::string comment() { return textOf("Lb_commentObj"); }
  std::string ticker() { return textOf("LB_NotifiObj"); }
};

TEST_F(Strip, WhatPlayersFindStandsBehindTheOperatorsNews) {
  found("Lena");
  EXPECT_EQ(comment(), "Lena found [FFC44D]Dawnbreaker[-]!");
  // News drive out the comment that shows, and the find that comes while they run does not show
  // either.
  news("Cake for all");
  EXPECT_EQ(comment(), "");
  EXPECT_EQ(ticker(), "Cake for all");
  found("Bo");
  EXPECT_EQ(comment(), "");
  // Long enough for the ticker to end; after that a new find shows again.
  run(10);
  EXPECT_EQ(ticker(), "");
  found("Bo");
  EXPECT_EQ(comment(), "Bo found [FFC44D]Dawnbreaker[-]!");
}

TEST_F(Strip, NewsThatAreTakenBackBlockNothing) {
  news("Cake for all");
  // This is a whole record with an empty text, not an absent record, which would change nothing.
  news("");
  EXPECT_EQ(ticker(), "");
  found("Lena");
  EXPECT_NE(comment(), "");

  // Nor does what showed when the strip was closed.
  news("Cake for all");
  // Closed while the ticker still runs: the strip that opens next must not wait for those news.
  ui().EndPanel(UI_PANEL::QX_SeverNotifi);
  ui().ShowPanel(UI_PANEL::QX_SeverNotifi);
  found("Lena");
  EXPECT_NE(comment(), "");
}

TEST_F(Strip, AStuckBattleCountsDown) {
  auto warn = [&](const char* text) {
    GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_RESET_BATTLE, 1.2f, text), run(0.1);
  };
  warn("The battle got stuck.");
  EXPECT_EQ(textOf("descLabel"), "The battle got stuck.");
  // A text that is a number shows as the countdown picture, and the words before it go.
  warn("5");
  EXPECT_EQ(textOf("descLabel"), "");
  EXPECT_FALSE(findShown(world, "grayScreenCountdownSprite").empty());
  // With the 0.1 within warn() that makes 1.4 seconds, more than the 1.2 that the event carries.
  run(1.3);
  EXPECT_TRUE(findShown(world, "grayScreenCountdownSprite").empty());
}

TEST_F(Strip, TheFirstKillOfARaidBoss) {
  auto kill = std::make_shared<RaidInfoNotifi>();
  kill->UserInfo.nick = "Lena";
  // Filled in as well, so that the test sees which of the two texts is taken.
  kill->UINotifiMsg.EntranceText = "{0} is here";
  kill->UINotifiMsg.FirstKillText = "{0} did it";
  kill->UINotifiMsg.RemainTime = 10;
  // The event carries no kill; the strip has to find it in RaidNotifi, which is still empty here.
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_NOTIFI_FIRSTKILL);
  run(0.1);
  EXPECT_EQ(ticker(), "");  // none is known
  RaidInfoNotifi::RaidNotifi = kill;
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_NOTIFI_FIRSTKILL);
  run(0.1);
  EXPECT_EQ(ticker(), "Lena did it");
  // The kill is shared by the whole program and would otherwise be there for later tests.
  RaidInfoNotifi::RaidNotifi.reset();
}

struct Notices : testing::Test, TestGame {
  std::int64_t now = 0;
  Notices() {
    TimeControl::UpdateTime();
    now = TimeControl::Secs();
  }
  // Moves the device's clock, given in nanoseconds, before the frames run, and reads the time anew
  // at the end; Secs() is what the records compare with.
  void pass(double seconds) {
    device.pass(std::int64_t(seconds * 1e9));
    frames();
    TimeControl::UpdateTime();
  }
  // Both times are counted from `now`, so a test that lets time pass has to renew it first.
  void maintenance(std::int64_t from, std::int64_t to) {
    MaintenanceNotifi::ServerNotifiCreate(fmt::format(R"({{"StartTime":{},"EndTime":{}}})", now + from, now + to));
  }
};

TEST_F(Notices, AMaintenanceWhileNobodyLooksCountsWhenItIsOver) {
  struct {
    const char* what;
    int from, to, away;
    bool looking, frozen;  // whether it counts at the end for who looked all the time, and for who was away
  } cases[] = {
      {"long over", -100, -50, 10, false, false},    {"began and ended meanwhile", 5, 10, 20, false, true},
      {"still runs", 5, 100, 20, true, false},       {"began before", -5, 10, 20, false, false},
      {"to its last second", 5, 20, 20, true, true}, {"from its first second", 20, 40, 20, true, false},
  };
  for (auto& one : cases) {
    // The case before has moved the clock.
    now = TimeControl::Secs();
    maintenance(one.from, one.to);
    MaintenanceNotifi::SetPauseTime();
    pass(1);
    MaintenanceNotifi::SetPauseTime();  // the first moment counts
    pass(one.away - 1);
    EXPECT_EQ(MaintenanceNotifi::isMainTenanceTime(), one.frozen) << one.what;
    // Asks the same record again by the ordinary rule. It also lets the next case pause anew,
    // since SetPauseTime does nothing while a pause lasts.
    MaintenanceNotifi::ResetPause();
    EXPECT_EQ(MaintenanceNotifi::isMainTenanceTime(), one.looking) << one.what;
  }
}

TEST_F(Notices, TextsNameTheTimeOfThePlayersOwnClock) {
  // In minutes: the start is 00:01 in universal time and 02:01 for the player, the end 01:00 and
  // 03:00.
  device.zone = 120;
  MaintenanceNotifi::ServerNotifiCreate(
      R"({"StartTime":1767225660,"EndTime":1767229200,"Message":{"EN":"{0}, in {1}"},"EndMessage":{"EN":"until {0}","KO":"?"}})");
  EXPECT_EQ(MaintenanceNotifi::resultData->RemainString(), "2026-01-01 02:01, in 1UI_ETC_123");
  EXPECT_EQ(MaintenanceNotifi::MaintenancString(), "until 2026-01-01 03:00");
  // What is no record leaves the last one.
  MaintenanceNotifi::ServerNotifiCreate("<html>");
  EXPECT_EQ(MaintenanceNotifi::MaintenancString(), "until 2026-01-01 03:00");
}

TEST_F(Notices, WhatStandsInEnglishOnlyIsReadInEnglish) {
  // The player reads Korean from here on. The first record has no Korean text and falls back to
  // English; the second has both, and his own language wins.
  ReadLocalJsonData::ReadableLanguage = {Excel::LanguageList::EN, Excel::LanguageList::KO};
  Excel::SheetList::ChangeLanguage(Excel::LanguageList::KO);
  MaintenanceNotifi::ServerNotifiCreate(R"({"EndMessage":{"EN":"Back soon"}})");
  EXPECT_EQ(MaintenanceNotifi::MaintenancString(), "Back soon");
  MaintenanceNotifi::ServerNotifiCreate(R"({"EndMessage":{"EN":"Back soon","KO":"곧"}})");
  EXPECT_EQ(MaintenanceNotifi::MaintenancString(), "곧");
  // The language is shared, and other tests expect English texts.
  Excel::SheetList::ChangeLanguage(Excel::LanguageList::EN);
}

TEST_F(Notices, NewsShowFromTheirFirstToTheirLastSecond) {
  // Answers what the chat would show now of news with these times, counted in seconds from `now`.
  auto shown = [&](std::int64_t from, std::int64_t to) {
    ServerNotifi::ServerNotifiCreate(fmt::format(
        R"({{"NoticeStartTime":{},"NoticeEndTime":{},"Chatting":{{"CustomLocalize":{{"KO":"?","EN":"Hello"}}}}}})",
        now + from, now + to));
    return ServerNotifi::resultData->NoticeStringChatting();
  };
  // Not yet begun, then in the first second, in the last one, and a second too late.
  EXPECT_EQ(shown(1, 5), "");
  EXPECT_EQ(shown(0, 5), "Hello");
  EXPECT_EQ(shown(-5, 0), "Hello");
  EXPECT_EQ(shown(-5, -1), "");
  // Brings back news that run, since those of the last case are over and would give an empty text
  // anyway.
  shown(0, 5);
  ServerNotifi::ServerNotifiCreate("");  // an absent record changes nothing
  EXPECT_EQ(ServerNotifi::resultData->NoticeStringChatting(), "Hello");
}

}  // namespace
