/*
 * Checks finished texts: good formats, bad ones that have to come back unchanged, and the signs of
 * another language. The cases of the first test expect the default signs, so the language test
 * puts its table into the shared SheetList::Localization only while it runs.
 */
#include "game/core/text/FormatText.h"

#include <gtest/gtest.h>

#include <limits>

#include "game/tables/sheets/SheetList.h"
#include "game/tables/sheets/TableReader.h"
#include "game/tables/texts/LanguageDic.h"

TEST(FormatText, FillsPlaces) {
  // Among these, 0.295f is slightly less than 0.295 when widened to a double, so "30%" comes out
  // only if rounding starts from the float's own digits.
  const std::pair<std::string, std::string> cases[] = {
      {FormatText("{1}/{0} {1}", 5, "a"), "a/5 a"},
      {FormatText("{{{0}}}", 5), "{5}"},
      {FormatText("{0:D2} : {1:D2} {2:d}", 7, -7, 123), "07 : -07 123"},
      {FormatText("{0:F2} {0:f0} {0:F}", 2.345f), "2.35 2 2.35"},
      {FormatText("{0:F1}", -0.04), "0.0"},
      {FormatText("{0:F2}", 9.999), "10.00"},
      {FormatText("{0:F1}", 12), "12.0"},
      {FormatText("{0:P0} {1:p1}", 0.295f, 1.5), "30% 150.0%"},
      {FormatText("{0:P0} {1:P1} {2:P0}", 0, 0.0, 0.004), "0% 0.0% 0%"},
      {FormatText("{0:N0}", 1234567), "1,234,567"},
      {FormatText("{0} {1} {2}", 0.1f, 1e8f, 1.0 / 3), "0.1 100000000 0.333333333333333"},
      {FormatText("{0}", std::numeric_limits<std::int64_t>::min()), "-9223372036854775808"},
      {FormatText("{0:D2}", "text"), "text"},
      {FormatNumber(1234567, "0,0"), "1,234,567"},
      {FormatNumber(5, "0,0"), "05"},
      {FormatNumber(0.456, "0%"), "46%"},
      {FormatNumber(0.45678, "0.00%"), "45.68%"},
      {FormatNumber(1.5, "#.##"), "1.5"},
      {FormatNumber(0.5, "#.##"), ".5"},
      {FormatNumber(-7.0, "~00.0#s"), "-~07.0s"},
      {FormatNumber(std::numeric_limits<float>::infinity(), "F2"), "Infinity"},
  };
  for (auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST(FormatText, ShowsABadFormatAsItStands) {
  // Each format gets the single value 1, so "{1}" already points past the last one.
  for (const char* format : {"{0", "0}", "{}", "{x}", "{0:D2", "{1}", "a {0} {99999999999999999999}", "{-1}", "{0 }",
                             "{0:Q}", "{0:0-0}", "{0:,}", "{", "}", "{0:F2}{"})
    EXPECT_EQ(FormatText(format, 1), format);
  // D takes integer types only, so a double makes the format unfit.
  EXPECT_EQ(FormatText("{0:D2}", 1.5), "{0:D2}");
  EXPECT_EQ(FormatText("{0}"), "{0}");
}

TEST(FormatText, WritesNumbersAsTheLanguageDoes) {
  // The example number is the source of the signs: a point between groups, a comma before the
  // fraction and a no-break space before the percent sign.
  Excel::SheetList::Localization =
      Excel::TableReader::Read<Excel::LanguageDic>("Number_Example\t1.234,5\u00A0%", "texts");
  const std::pair<std::string, std::string> cases[] = {
      {FormatText("{0:F2} {1} {2}", 1.5, 0.25, 1234), "1,50 0,25 1234"},
      {FormatText("{0:N0} {1:N1}", 1234567, 1000), "1.234.567 1.000,0"},
      {FormatText("{0:P1} {1:F1}% {2}{3}", 0.125, 3, 40, "%"), "12,5\u00A0% 3,0\u00A0% 40\u00A0%"},
      {FormatText("{0:0%} {1}, 50%", 0.5, "1.53a"), "50\u00A0% 1.53a, 50%"},  // texts are what they are
  };
  for (auto& [text, expected] : cases) EXPECT_EQ(text, expected);
  // The table is static and would otherwise change the signs in tests that run later.
  Excel::SheetList::Localization = nullptr;
}
