/*
 * Checks a Value that may hold nothing, a boolean, a number, a text, a List or a Map: reading
 * along paths that break off, the order in which a Map keeps its keys, merging and comparison. The
 * tests share no state. Equality of maps ignores the order of keys, so that order is checked
 * through begin() and end() instead.
 */
#include "engine/value/Value.h"

#include <gtest/gtest.h>

#include <limits>

using namespace engine;

TEST(Value, AnswersTheDefaultWhereverThePathBreaks) {
  Value hero = Map{{"name", "Lena"}, {"pet", Map{{"level", 3}}}, {"rate", 2.9}, {"skills", List{7, "x"}}};
  EXPECT_EQ(hero["pet"]["level"].integer(1), 3);
  EXPECT_EQ(hero["pet"]["owner"]["age"].integer(1), 1);
  EXPECT_EQ(hero["name"]["first"].text("none"), "none");
  EXPECT_EQ(hero["name"].integer(5), 5);
  EXPECT_EQ(hero["pet"]["level"].number(), 3.0);
  EXPECT_EQ(hero["rate"].integer(), 2);
  EXPECT_EQ(hero["skills"][1].text(), "x");
  EXPECT_TRUE(hero["skills"][2].isNull());
  // 1e300 lies outside 64 bits and NaN has no integer, so both answer the default.
  EXPECT_EQ(Value(1e300).integer(-1), -1);
  EXPECT_EQ(Value(std::numeric_limits<double>::quiet_NaN()).integer(-1), -1);
  EXPECT_EQ(hero.map().size(), 4u) << "reading adds nothing";
}

TEST(Value, MapsKeepTheOrderOfTheirKeysAtAnySize) {
  Map map;
  // 37 and 100 share no factor, so this meets each number below 100 once and out of order: 0, 37,
  // 74, 11 and so on.
  for (int i = 0; i < 100; i++) map.set(std::to_string(i * 37 % 100), i);
  map.set("37", "changed");
  EXPECT_TRUE(map.remove("0"));
  EXPECT_TRUE(map.remove("50"));
  EXPECT_FALSE(map.remove("50"));
  // A removed key comes back at the end; "37" was only changed and kept its place.
  map.set("0", "last");

  EXPECT_EQ(map.size(), 99u);
  EXPECT_EQ(map.begin()->key, "37");
  EXPECT_EQ((map.end() - 1)->key, "0");
  EXPECT_FALSE(map.contains("50"));
  EXPECT_EQ(map["37"].text(), "changed");
  // Starts at 2 because the keys made by 0 and 1, "0" and "37", hold texts by now.
  for (int i = 2; i < 100; i++)
    if (i != 50) EXPECT_EQ(map[std::to_string(i * 37 % 100)].integer(i), i) << i;
}

TEST(Value, MergesMapsAtEveryDepthAndReplacesTheRest) {
  Map stored{{"a", Map{{"x", 1}, {"deep", Map{{"p", 1}}}}}, {"list", List{1, 2}}, {"was", Map{{"k", 1}}}};
  // Only a map meeting a map is merged; a list, or a number meeting a map, replaces what was
  // there, and null is stored like any other value.
  stored.merge({{"a", Map{{"y", 2}, {"deep", Map{{"q", 2}}}}}, {"list", List{3}}, {"was", 5}, {"new", nullptr}});
  EXPECT_EQ(stored, (Map{{"a", Map{{"x", 1}, {"deep", Map{{"p", 1}, {"q", 2}}}, {"y", 2}}},
                         {"list", List{3}},
                         {"was", 5},
                         {"new", nullptr}}));
}

TEST(Value, ComparesNumbersExactlyAndKindsInTheirOrder) {
  constexpr std::int64_t big = 9007199254740993;  // no double holds it
  constexpr auto nan = std::numeric_limits<double>::quiet_NaN(), infinite = std::numeric_limits<double>::infinity();
  // Strictly ascending, so the position alone tells the expected result for each pair. The large
  // neighbours would come out equal if the integer were first turned into a double.
  const Value ascending[] = {nullptr,
                             false,
                             true,
                             nan,
                             -infinite,
                             std::numeric_limits<std::int64_t>::min(),
                             -2.5,
                             -2,
                             -1.5,
                             0,
                             0.5,
                             1,
                             9007199254740992.0,
                             big,
                             std::numeric_limits<std::int64_t>::max(),
                             9223372036854775808.0,
                             infinite,
                             "",
                             "a",
                             "b",
                             List{},
                             List{1},
                             List{1, 0},
                             List{2},
                             Map{},
                             Map{{"a", 1}},
                             Map{{"a", 2}}};
  for (auto& a : ascending)
    for (auto& b : ascending) {
      EXPECT_EQ(a <=> b, std::weak_ordering(&a <=> &b)) << (&a - ascending) << " and " << (&b - ascending);
      EXPECT_EQ(a == b, &a == &b) << (&a - ascending) << " and " << (&b - ascending);
    }
  EXPECT_EQ(Value(1), Value(1.0));
  EXPECT_EQ((Map{{"a", 1}, {"b", 2}}), (Map{{"b", 2}, {"a", 1}}));
}
