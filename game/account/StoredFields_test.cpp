/*
 * Writes and reads two small records, one held in a map of the other, to pin down the stored form
 * and what reading accepts. The helper read starts from a new Team each time, so a field missing
 * from the JSON shows its default. The error cases check the path to the bad field, not the whole
 * message.
 */
#include "game/account/StoredFields.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdint>
#include <map>
#include <vector>

#include "engine/value/Json.h"

namespace {

struct Hero {
  int level = 1;
  bool away = false;
  void Fields(StoredFields& stored) {
    stored.AsText("_l", level);
    stored("_a", away);
  }
};

struct Team {
  std::int64_t time = 0;
  BigIntegerExtend gold;
  std::string name = "new";
  std::vector<bool> taken;
  std::map<int, Hero> heroes;
  std::vector<int> cards;
  void Fields(StoredFields& stored) {
    stored("_t", time);
    stored("gold", gold);
    stored("name", name);
    stored("taken", taken);
    stored("heroes", heroes);
    stored.IfAny("cards", cards);
  }
};

Team read(std::string_view json) {
  Team team;
  StoredFields::Read(engine::fromJson(json).map(), team);
  return team;
}

TEST(StoredFields, WhatIsWrittenIsReadAgain) {
  Team team;
  // This is 2^53 + 1, which a double cannot hold: it survives only if whole numbers stay whole all
  // the way through JSON. The gold below loses its ".5", because only the whole part is stored.
  team.time = 9007199254740993;
  team.gold = "123456789012345678901234567890.5";
  team.taken = {true, false};
  team.heroes[1001] = {.level = 7, .away = true};
  std::string json = engine::toJson(StoredFields::Write(team));
  // The level is a text because of AsText, and the empty cards are missing because of IfAny.
  EXPECT_EQ(json, R"({"_t":9007199254740993,"gold":"123456789012345678901234567890","name":"new","taken":[true,false],)"
                  R"("heroes":{"1001":{"_l":"7","_a":true}}})");
  Team again = read(json);
  EXPECT_EQ(engine::toJson(StoredFields::Write(again)), json);
}

TEST(StoredFields, NumbersAndBooleansMayBeTextsAndMissingFieldsKeepTheirValue) {
  // Numbers and texts are swapped against the written form on purpose. The field "unknown" does no
  // harm, as reading only looks up the keys that a record names.
  Team team =
      read(R"({"_t":"5","gold":7,"taken":["True","false"],"heroes":{"3":{"_l":4,"unknown":{}}},"cards":["1",2]})");
  EXPECT_EQ(team.time, 5);
  EXPECT_EQ(team.gold, 7);
  EXPECT_EQ(team.name, "new");
  EXPECT_EQ(team.taken, (std::vector<bool>{true, false}));
  EXPECT_EQ(team.heroes[3].level, 4);
  EXPECT_EQ(team.cards, (std::vector<int>{1, 2}));
  // A number in exponent form, too big for 64 bits, still has to arrive exactly.
  EXPECT_EQ(read(R"({"gold":1e20})").gold, BigIntegerExtend("100000000000000000000"));
  EXPECT_EQ(read(R"({"gold":""})").gold, 0);
}

TEST(StoredFields, WhatDoesNotFitIsAnErrorThatNamesItsPlace) {
  // Each place is the way down to the field, such as "heroes/3/_l". There 3000000000 is too big
  // for an int, and "Lena" cannot be a key of a map by number.
  for (auto [json, place] : std::initializer_list<std::pair<const char*, const char*>>{
           {R"({"_t":"soon"})", "_t"},
           {R"({"_t":1.5})", "_t"},
           {R"({"gold":"many"})", "gold"},
           {R"({"gold":"1,500"})", "gold"},
           {R"({"gold":"1."})", "gold"},
           {R"({"heroes":[]})", "heroes"},
           {R"({"heroes":{"3":{"_l":3000000000}}})", "heroes/3/_l"},
           {R"({"heroes":{"Lena":{}}})", "heroes/Lena"},
           {R"({"heroes":{"3":{"_a":"maybe"}}})", "heroes/3/_a"},
       }) {
    try {
      read(json);
      // Reached only when the read did not throw, which is the failure here.
      ADD_FAILURE() << json;
    } catch (const StoredFields::Error& error) {
      EXPECT_THAT(error.what(), testing::StartsWith(place)) << json;
    }
  }
}

}  // namespace
