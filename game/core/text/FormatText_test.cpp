#include "game/core/text/FormatText.h"

#include <gtest/gtest.h>

#include <limits>

TEST(FormatText, FillsPlaces) {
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
  for (const char* format : {"{0", "0}", "{}", "{x}", "{0:D2", "{1}", "a {0} {99999999999999999999}", "{-1}", "{0 }",
                             "{0:Q}", "{0:0-0}", "{0:,}", "{", "}", "{0:F2}{"})
    EXPECT_EQ(FormatText(format, 1), format);
  EXPECT_EQ(FormatText("{0:D2}", 1.5), "{0:D2}");
  EXPECT_EQ(FormatText("{0}"), "{0}");
}
