/*
 * Checks the layouts of ConvertSecToTimeTypeString from a table of types and seconds, and the
 * filling of places by ToRichTextFmt. Text swaps the unit words for fixed letters, so the table
 * holds for whatever language is loaded.
 */
#include <gtest/gtest.h>

#include <limits>

#include "game/core/time/TimeControl.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

namespace {

/// With d, h, m and s for the unit words of whatever language is loaded, and "ages" for the text of a very long time.
std::string Text(double seconds, int type) {
  std::string text = TimeControl::ConvertSecToTimeTypeString(seconds, type);
  using enum Excel::LanguageEnum;
  const std::pair<Excel::LanguageEnum, const char*> words[] = {
      {UI_ETC_120, "ages"}, {UI_ETC_121, "d"}, {UI_ETC_122, "h"}, {UI_ETC_123, "m"}, {UI_Character_024, "s"}};
  for (auto& [id, word] : words) {
    const std::string full = LocalizationUI::GetUiText(id);
    // Replacing the first match is enough, since no layout writes the same unit twice.
    if (auto at = text.find(full); at != text.npos) text.replace(at, full.size(), word);
  }
  return text;
}

TEST(DurationText, HasALayoutForEveryType) {
  // Infinity is clamped to the largest whole number and so counts as more than 31 days.
  const double huge = std::numeric_limits<double>::infinity();
  struct Case {
    int type;
    double seconds;
    const char* text;
  };
  // The inputs are sums of units: 90061 is a day, an hour, a minute and a second; 3725 is 1 h 2 m
  // 5 s; 125 is 2 m 5 s. The pair 90060 and 90061 shows the colon on an even second and the blank
  // on an odd one, and 2678399 lies one second below 31 days.
  const Case cases[] = {
      {0, 90061, "1d"},
      {0, 3725, "1h"},
      {0, 125, "2m"},
      {0, 59, "59s"},
      {99, 3725, "1h"},
      {-1, 0, "0s"},
      {1, 90061, "1d 1h"},
      {1, 3725, "1h 2m"},
      {1, 125, "2m 5s"},
      {1, 59, "59s"},
      {7, 90061, "1 : 01"},
      {7, 3725, "01 : 02"},
      {7, 125, "02 : 05"},
      {7, 9, "9"},
      {7, 0.45, "0.45"},
      {8, 90060, "1 : 01"},
      {8, 90061, "1   01"},
      {8, 3725, "01   02"},
      {8, 125, "02 : 05"},
      {8, 0.45, "0.45"},
      {10, 3725, "1h 2m"},
      {10, 125, "2m"},
      {10, 0.45, "0m"},
      {11, 3725.5, "02 : 05 : 50"},
      {13, 90060, "1 : 01 : 01"},
      {13, 90061, "1   01   01"},
      {13, 3725, "01   02"},
      {13, 125, "02 : 05"},
      {13, 9, "00 : 09"},
      {13, 0.45, "00 : 00"},
      {14, 90061, "1d 1h"},
      {14, 125, "2m"},
      {14, 9, "9s"},
      {14, -5, "-5s"},
      {15, 90061, "1d 1h 1m"},
      {15, 3725, "1h 2m"},
      {15, 59, "0m"},
      {16, 3000000, "ages"},
      {16, 2678399, "30d"},
      {16, 3725, "1h"},
      {16, 59, "0m"},
      {16, huge, "ages"},
      {17, 90061, "25 : 01 : 01"},
      {17, 9, "00 : 00 : 09"},
  };
  for (auto& [type, seconds, text] : cases) EXPECT_EQ(Text(seconds, type), text) << type << ", " << seconds;
  // The later moment comes first here, so the difference is -7200, yet the text has to match that
  // of 7200.
  EXPECT_EQ(TimeControl::ConvertLaterTimeToLang({7200}, {0}), TimeControl::ConvertSecToTimeTypeString(7200, 0));
}

TEST(DurationText, FillsThePlaceOfAText) {
  EXPECT_EQ(TimeControl::ToRichTextFmt("{0:F1}", "up {0:F1}", 2.5), "up 2.5");
  // 0.0525 is 5.25 percent, below 10, so it keeps its decimals, and both places are filled.
  EXPECT_EQ(TimeControl::ToRichTextFmt("{0:P}", "up {0:P}%, {0:P}%", 0.0525), "up 5.25%, 5.25%");
  // 12.34 percent reaches 10 and loses its decimals.
  EXPECT_EQ(TimeControl::ToRichTextFmt("{0:P}", "up {0:P}%", 0.1234), "up 12%");
  // 5.00 loses its decimals because they are zeros.
  EXPECT_EQ(TimeControl::ToRichTextFmt("{0:P}", "up {0:P}%", 0.05), "up 5%");
}

}  // namespace
