/*
 * Runs MakeRows on small recipes and compares the finished cells, then feeds it broken ones and
 * compares the line that the error names.
 */
#include "tools/sheetpack/Recipes.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace sheetpack {
namespace {

using testing::ElementsAre;

TEST(Recipes, MakeRowsByRule) {
  auto made = MakeRows(R"(
# a remark
last = 2 + 1

Prices: level = 1..last; when level != 2; price = 12 * 1.5^(level - 1)
$(level)	$(round(price))	[$(mod(level, 2)),$(-level / 4)]
$(level + 100:5)	$(pick(level, 'copper', 'tin', 'iron'))	$(if(level > 1, 30 * 3^38, 0))

Grid: a = 1..2; b = a..2
$(a)$(b)	{}
)");
  auto cells = [&](const char* sheet) {
    std::vector<std::vector<std::string>> all;
    for (auto& row : made.at(sheet)) all.push_back(row.cells);
    return all;
  };
  // Levels 1 and 3 pass the condition, and each makes both rows before the next begins. The price
  // of level 3 is 12 * 1.5^2 = 27. Exactly, 30 * 3^38 ends in 762670; the expected digits are
  // those of the nearby double, written out without an exponent.
  EXPECT_THAT(cells("Prices"),
              ElementsAre(ElementsAre("1", "12", "[1,-0.25]"), ElementsAre("00101", "copper", "0"),
                          ElementsAre("3", "27", "[1,-0.75]"), ElementsAre("00103", "iron", "40525551530189758464")));
  // b starts at a, so there is no 21. Braces without a $ stay as they are.
  EXPECT_THAT(cells("Grid"), ElementsAre(ElementsAre("11", "{}"), ElementsAre("12", "{}"), ElementsAre("22", "{}")));
}

TEST(Recipes, MistakesNameTheirLine) {
  // A bad cell is told at its own row, a bad step at the line of the recipe, and empty lines
  // count.
  for (auto [text, line] : std::vector<std::pair<const char*, int>>{{"A: x = 1..2\n1\n$(y)\n", 3},
                                                                    {"\nA: x = (1\n1\n", 2},
                                                                    {"what", 1},
                                                                    {"A: x = 1\n$(1/0)\n", 2},
                                                                    {"A: x = 1\n$(x\n", 2}}) {
    try {
      MakeRows(text);
      ADD_FAILURE() << text;
    } catch (const RecipeError& error) {
      EXPECT_EQ(error.line, line) << error.what();
    }
  }
}

}  // namespace
}  // namespace sheetpack
