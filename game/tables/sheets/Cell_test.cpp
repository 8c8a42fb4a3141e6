/*
 * Checks for the kinds of cells what ReadCell takes and what it refuses. Expect runs through pairs
 * of a cell and the value it should give, and a case without a value has to end in a CellError.
 */
#include "game/tables/sheets/Cell.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {
namespace {

using testing::ElementsAre;

template <class T>
struct Case {
  const char* cell;
  std::optional<T> value;  // none: refused
};

template <class T>
void Expect(std::initializer_list<Case<T>> cases) {
  for (auto& [cell, value] : cases) {
    // Names the cell when a case fails, as all cases share the same lines.
    SCOPED_TRACE(cell);
    if (value) {
      EXPECT_EQ(ReadCell<T>(cell), *value);
    } else {
      EXPECT_THROW(ReadCell<T>(cell), CellError);
    }
  }
}

TEST(Cell, WholeNumbers) {
  // 42.0 is refused here, though a list takes it. 2147483648 is one more than an int holds.
  Expect<int>({{" 42 ", 42},
               {"+3", 3},
               {"-2147483648", std::numeric_limits<int>::min()},
               {"2147483648", {}},
               {"4 2", {}},
               {"42.0", {}},
               {"1,000", {}},
               {"+-3", {}},
               {"", {}}});
  Expect<std::uint64_t>({{"18446744073709551615", ~0ull}, {"-1", {}}, {"-0", 0}});
}

TEST(Cell, WholeNumbersOfAnyLength) {
  std::string digits = "123456789012345678901234567890";
  EXPECT_EQ(ReadCell<BigIntegerExtend>(" -" + digits), BigIntegerExtend("-" + digits));
  EXPECT_EQ(ReadCell<std::vector<BigIntegerExtend>>("[12e30,+" + digits + "]")[0],
            BigIntegerExtend("12" + std::string(30, '0')));
  EXPECT_THROW(ReadCell<BigIntegerExtend>("1.5"), CellError);
}

TEST(Cell, Fractions) {
  // 1e39 is beyond the largest float, about 3.4e38, and is refused; the two tiny values become 0
  // instead.
  Expect<float>({{" 1,000.5 ", 1000.5f},
                 {"+.5", .5f},
                 {"-2E-3", -0.002f},
                 {"1e-60", 0.f},
                 {"0.0000000000000000000000000000000000000000000000000000000000001", 0.f},
                 {"1e39", {}},
                 {"nan", {}},
                 {"inf", {}},
                 {"10x", {}},
                 {"1.5.2", {}},
                 {"1.0,5", {}},
                 {"", {}}});
}

TEST(Cell, Lists) {
  Expect<std::vector<int>>({{"[7]", {{7}}},
                            {"[42.0,3e2,-50e-1]", {{42, 300, -5}}},
                            {"[3.5]", {}},
                            {"[1, 2]", {}},
                            {"[]", {}},
                            {"7", {}},
                            {"", {}}});
  // A double would make 2^53 of it.
  Expect<std::vector<std::uint64_t>>({{"[9007199254740993]", {{9007199254740993u}}}});
  // The space after a comma belongs to the element, so a number refuses it. The comma in [1,000]
  // separates, and 000 reads as 0.
  Expect<std::vector<double>>({{"[1.5,2]", {{1.5, 2}}}, {"[1.5, 2]", {}}, {"[1,000]", {{1, 0}}}});
  // é takes two bytes and is dropped whole in the place of a bracket. Alone it would have to be
  // both brackets, so it is refused.
  Expect<std::vector<std::string>>({{"[]", {{""}}}, {"[a, b,]", {{"a", " b", ""}}}, {"é", {}}, {"éaé", {{"a"}}}});
  EXPECT_EQ(ReadCell<std::vector<LocalizeString>>("[a,b]")[1].Text, "b");
}

}  // namespace
}  // namespace Excel
