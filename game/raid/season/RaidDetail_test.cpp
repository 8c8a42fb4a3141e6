#include "game/raid/season/RaidDetail.h"

#include <gmock/gmock.h>

#include "game/characters/collections/TestBelongings.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"

using testing::UnorderedElementsAre;

namespace {

struct RaidTeam : testing::Test, TestBelongings {
  RaidTeam() { device.data = programFolder() / "data"; }
  std::vector<RaidPartyUnit> Repaired(std::vector<int> ids) {
    std::vector<RaidPartyUnit> team;
    for (int id : ids) team.emplace_back(hero(id));
    RaidDetail::Repair(team);
    return team;
  }
  static std::vector<int> Ids(const std::vector<RaidPartyUnit>& team) {
    std::vector<int> ids;
    for (auto& member : team) ids.push_back(member.CharacterIdx);
    return ids;
  }
};

TEST_F(RaidTeam, IsFullWithoutDoublesAndKnowsHowFarItsHeroesAreNow) {
  for (int id : {1001, 1002, 1003}) live().characters->AddPC(id, nullptr, false);
  std::vector<int> ids = Ids(Repaired({1002, 1003, 1003, 1000}));
  EXPECT_EQ(ids[0], 1000) << "the touch hero leads";
  EXPECT_THAT(ids, UnorderedElementsAre(1000, 1001, 1002, 1003));
  std::vector<RaidPartyUnit> team = Repaired({1000, 1002});
  hero(1002).OriginGrade = 5;
  RaidDetail::Repair(team);
  EXPECT_EQ(team[1].CharacterGrade, 5);
}

}  // namespace
