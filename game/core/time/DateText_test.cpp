/*
 * Checks date patterns, the player's clock and the fallbacks for missing names. Load builds the
 * texts of one language from the export pack in the program's data folder, so the expected names
 * depend on that pack; TestGame supplies the device whose zone the clock test changes.
 */
#include "game/core/time/DateText.h"

#include <gtest/gtest.h>

#include "engine/device/Files.h"
#include "engine/value/Json.h"
#include "game/core/TestGame.h"
#include "game/core/text/Base64Zip.h"
#include "game/core/text/FormatText.h"
#include "game/tables/sheets/SheetList.h"

namespace {

struct DateText : testing::Test, TestGame {
  // Friday lies just after midnight, with parts of one digit, to show zero filling and 12 for hour
  // 0; Saturday lies after noon, with a day and month of two digits.
  DateTime friday = DateTime::Of(2026, 5, 1, 0, 7, 9), saturday = DateTime::Of(2026, 12, 26, 13, 30, 0);
  void Load(const char* language) {
    engine::Map pack =
        engine::fromJson(Base64Zip::UnZip(*engine::readFile(engine::programFolder() / "data/export"))).map();
    // The result of find is used unchecked, so the language has to be in the pack.
    Excel::SheetList::CreateLocal(language, pack.find(language)->text());
  }
};

TEST_F(DateText, FollowsAPattern) {
  Load("EN");
  // Korean names are asked for while English is loaded, since the culture and not the loaded
  // language picks them; the unknown "xx-XX" gets those of en-US. The last case leaves its quote
  // open.
  const std::pair<std::string, std::string> cases[] = {
      {FormatText("{0:yyyy:MM:dd.HH:mm:ss}", friday), "2026:05:01.00:07:09"},
      {FormatText("{0:yyyy'-'MM'-'dd}~", friday), "2026-05-01~"},
      {FormatText("~{0:yyyy'.'MM'.'dd'T'}", saturday), "~2026.12.26T"},
      {FormatText("{1}: {0}", saturday, 7), "7: 12/26/2026 13:30"},
      {FormatDate(friday, "dddd, MMMM d"), "Friday, May 1"},
      {FormatDate(saturday, "ddd d MMM yy, h:mm tt"), "Sat 26 Dec 26, 1:30 PM"},
      {FormatDate(friday, "h \\h m", ""), "12 h 7"},
      {FormatDate(saturday, "d"), "12/26/2026"},
      {FormatDate(saturday, "M월 d일 dddd", "ko-KR"), "12월 26일 토요일"},
      {FormatDate(saturday, "MMMM", "xx-XX"), "December"},
      {FormatDate(saturday, "yyyy 'open"), "2026 open"},
  };
  for (auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST_F(DateText, ShowsMomentsOnThePlayersOwnClock) {
  // 15:50 in UTC is already 00:50 of the next day in Seoul, so the date has to move along with the
  // hour.
  std::int64_t moment = DateTime::Of(2026, 1, 1, 15, 50).Seconds;  // in UTC
  struct Case {
    const char* place;
    int hours;
    DateTime shown;
    const char* mark;
  };
  for (auto& one : {Case{"Berlin", 1, DateTime::Of(2026, 1, 1, 16, 50), " (UTC+9)"},
                    Case{"Sao Paulo", -3, DateTime::Of(2026, 1, 1, 12, 50), " (UTC+9)"},
                    Case{"Seoul", 9, DateTime::Of(2026, 1, 2, 0, 50), ""}}) {
    // The zone is held in minutes: Sao Paulo's -3 hours become -180.
    device.zone = one.hours * 60;
    EXPECT_EQ(OwnTime(moment), one.shown) << one.place;
    EXPECT_EQ(CalendarMark(), one.mark) << one.place;
  }
}

TEST_F(DateText, SpeaksThePresentLanguage) {
  Load("KO");
  EXPECT_EQ(FormatDate(friday, "MMMM d일 ddd tt"), "5월 1일 금 오전");
}

TEST_F(DateText, HasNumbersForNamesWhileThereAreNoTexts) {
  // With no sheet, "MMMM" falls back to the month's number and the short date to "yyyy-MM-dd".
  Excel::SheetList::Localization = nullptr;
  EXPECT_EQ(FormatDate(saturday, "d MMMM"), "26 12");
  EXPECT_EQ(FormatDate(saturday, "d"), "2026-12-26");
}

}  // namespace
