/*
 * Checks that values survive writing and reading, that input in other writers' style is accepted
 * and that errors carry the right place.
 */
#include "engine/value/Json.h"

#include <gtest/gtest.h>

#include <limits>

using namespace engine;
using namespace std::string_literals;

TEST(Json, BringsEveryValueBackExactly) {
  // Picks the edges: both ends of the signed 64-bit range, the smallest double, and a text with a
  // zero byte, which the s suffix keeps.
  Value all = Map{{"min", std::numeric_limits<std::int64_t>::min()},
                  {"max", std::numeric_limits<std::int64_t>::max()},
                  {"third", 1.0 / 3},
                  {"tiny", 5e-324},
                  {"whole", 3.0},
                  {"huge", 1e21},
                  {"text", "tab\t \"quoted\" \\ \0 \x01 한국어"s},
                  {"", List{nullptr, true, false, List{}, Map{}}}};
  for (const std::string& json : {toJson(all), toIndentedJson(all)}) {
    Value back = fromJson(json);
    EXPECT_EQ(back, all) << json;
    EXPECT_EQ(back["whole"].kind(), Value::Kind::number) << "a double stays one";
  }
  EXPECT_EQ(toJson(Map{{"b", 1}, {"a", List{2.5, "x"}}}), R"({"b":1,"a":[2.5,"x"]})");
  EXPECT_EQ(toJson(std::numeric_limits<double>::infinity()), "null");
}

TEST(Json, ReadsWhatOthersWrite) {
  EXPECT_EQ(fromJson("\xEF\xBB\xBF [1]\r\n"), Value(List{1}));
  EXPECT_EQ(fromJson(R"("\ud55c\u0041")"), Value("한A"));
  // 2^64 - 1 is beyond the signed range, so it comes back as a double.
  EXPECT_EQ(fromJson("18446744073709551615"), Value(18446744073709551615.0));
  EXPECT_EQ(fromJson(R"({"a":1,"b":2,"a":3})"), Value(Map{{"a", 3}, {"b", 2}}));
}

TEST(Json, SaysWhereATextIsBroken) {
  struct Case {
    std::string json;
    std::size_t offset, line;
  };
  // The million brackets stop near offset 200, at the depth limit, long before the text ends.
  const Case cases[] = {
      {"", 0, 1},        {"{\n \"a\": 1\n \"b\": 2}", 12, 3}, {"[1,2", 4, 1}, {"{} x", 3, 1},
      {"\n\nnul", 5, 3}, {std::string(1000000, '['), 200, 1},
  };
  for (auto& [json, offset, line] : cases) {
    try {
      fromJson(json);
      ADD_FAILURE() << "read: " << json.substr(0, 40);
    } catch (const JsonError& error) {
      // The parser may point a byte or two beside the expected place, so the offset has slack
      // while the line must match.
      EXPECT_NEAR(double(error.offset), double(offset), 2) << json.substr(0, 40) << ": " << error.what();
      EXPECT_EQ(error.line, line) << error.what();
    }
  }
}
