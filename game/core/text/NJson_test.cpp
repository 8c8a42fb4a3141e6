/*
 * Checks the JSON encoding and decoding of structs that name their members with JSON_MEMBERS. A
 * team with nested heroes is written, compared with the exact text and read back. The second test
 * shows that a value that does not fit leaves its member at the default, while text that is broken
 * or of the wrong kind gives no result at all.
 */
#include "game/core/text/NJson.h"

#include <gtest/gtest.h>

#include <map>

#include "game/core/numbers/BigIntegerExtend.h"

namespace {

enum class Mark { none, gold = 7 };

struct Hero {
  int idx = -1;
  std::string name = "nobody";
  float rate = 0.5f;
  BigIntegerExtend power = 3;
  JSON_MEMBERS(idx, name, rate, power)

  bool operator==(const Hero&) const = default;
};

struct Team {
  std::uint64_t ranking = 0;
  bool open = false;
  Mark mark = Mark::none;
  std::vector<Hero> heroes;
  std::map<int, std::string> places;
  std::optional<std::string> guild;
  engine::Value extra;
  int secret = 0;  // stays here
  JSON_MEMBERS(ranking, open, mark, heroes, places, guild, extra)

  bool operator==(const Team&) const = default;
};

TEST(NJson, WritesTheNamedMembersAndReadsThemBack) {
  Team team{12, true, Mark::gold, {{1, "Lena", 0.1f, "12.5"}}, {{3, "left"}}, {}, engine::List{1}, 5};
  const std::string json = NJson::Encode(team);
  EXPECT_EQ(json, R"({"ranking":12,"open":true,"mark":7,"heroes":[{"idx":1,"name":"Lena","rate":0.1,"power":"12"}],)"
                  R"("places":{"3":"left"},"guild":null,"extra":[1]})");
  // The text cannot bring back two things: secret is not among the named members and returns as 0,
  // and power went out as "12" without its fraction.
  team.secret = 0;
  team.heroes[0].power = 12;
  EXPECT_EQ(NJson::Decode<Team>(json), team);
}

TEST(NJson, LeavesOutWhatDoesNotFit) {
  // A failed decode shows as idx -100, unlike the default of -1, so a match with Hero() proves
  // that the decode itself succeeded.
  auto hero = [](const char* json) { return NJson::Decode<Hero>(json).value_or(Hero{-100}); };
  EXPECT_EQ(hero(R"({"idx":"x","name":"Lena","unknown":{"a":[]},"rate":[],"power":5})"), (Hero{-1, "Lena"}));
  EXPECT_EQ(hero(R"({"idx":3000000000})"), Hero());
  EXPECT_EQ(hero(R"({"idx":1.5})"), Hero());
  EXPECT_EQ(hero(R"({"power":"1."})"), Hero());
  EXPECT_EQ(hero(R"({"IDX":4,"name":7,"rate":"0.25","power":"12.5"})"), (Hero{4, "7", 0.25f, "12.5"}));
  EXPECT_EQ(NJson::Decode<std::vector<int>>(R"([1,"a",3])"), (std::vector{1, 3}));

  for (const char* json : {"", "<html>", R"({"idx":1)", "[]", "5"}) EXPECT_FALSE(NJson::Decode<Hero>(json)) << json;
  EXPECT_FALSE(NJson::Decode<std::vector<Hero>>("{}"));
}

}  // namespace
