/*
 * Feeds small word tables through the table reader and checks what Filter masks, then checks
 * IsForbidden of the table itself.
 */
#include "game/core/text/FilterText.h"

#include <gtest/gtest.h>

#include "game/tables/texts/NickfilterDic.h"

namespace {

// Deriving opens the protected constructor and TableParseEnd of FilterText to the tests.
struct Words : FilterText {
  explicit Words(const char* sheet) {
    auto table = Excel::TableReader::Read<Excel::NickfilterDic>(sheet);
    TableParseEnd({table->begin(), table->end()});
  }
};

TEST(FilterText, MasksForbiddenWords) {
  const Words words("1\t[ab,0,]\t2\t[cd,AB,a b c,나쁜,Ünd]");
  const std::pair<const char*, const char*> cases[] = {
      {"a b", "***"},
      {"say A  B now", "say **** now"},
      {"say a bx", "say a bx"},  // spaces count only around a whole word
      {"xaby cdcd", "x**y ****"},
      {"a b c", "*** c"},  // the first word of the list wins
      {"a\tB.c", "***.c"},
      {"정말 나 쁜 말", "정말 *** 말"},
      {"참나쁜말", "참**말"},
      {"ünd ÜND", "*** ***"},
      {"0 \xFF *", "0 \xFF *"},
  };
  for (auto& [input, masked] : cases) EXPECT_EQ(words.Filter(input), masked) << input;
  // "0" is BlankString, so this list holds no words at all.
  EXPECT_EQ(Words("1\t[0,]").Filter("a 0 b"), "a 0 b");
}

TEST(NickfilterDic, RefusesNamesWithAForbiddenWord) {
  auto table = Excel::TableReader::Read<Excel::NickfilterDic>("1\t[]\t2\t[bad,worse]");
  EXPECT_TRUE(table->IsForbidden("xworsex"));
  // Unlike Filter, this check heeds letter case: the list holds "bad".
  EXPECT_FALSE(table->IsForbidden("Bad"));
  EXPECT_FALSE(table->IsForbidden(""));
}

}  // namespace
