/*
 * Exercises the roster of heroes through a live account: the tests give heroes as rewards or add
 * them directly, then compare who is owned, who stands where, which weapons are in hand and which
 * letters arrived. Several of them save the account, or tamper with its stored form, and load it
 * again, since the lists of places are then made anew from what the heroes remember. The last one
 * builds rosters from stored maps without a load, to see what is refused and what is kept.
 */
#include "game/characters/collections/heroes/StringMapCharacter.h"

#include <gmock/gmock.h>

#include "game/characters/collections/TestBelongings.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/quests/AchievementManager.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"

namespace {

using testing::ElementsAre;
using testing::SizeIs;

struct Roster : testing::Test, TestBelongings {
  StringMapCharacter& roster() { return *live().characters; }
  // The ids come out in the order of the roster, so ElementsAre checks the order of arrival along
  // with the members.
  std::vector<int> owned() {
    std::vector<int> ids;
    for (auto& [id, hero] : roster()) ids.push_back(id);
    return ids;
  }
};

TEST_F(Roster, BeginsWithTheTouchHeroAndTheBarricade) {
  EXPECT_THAT(owned(), ElementsAre(1000, 2000));
  EXPECT_THAT(roster().S1_SpawnPosition, ElementsAre(-1, -1, -1, -1, -1));
  EXPECT_EQ(roster().S1_SpawnCount, 0);
  EXPECT_EQ(hero(1000).pos, -1);
  EXPECT_TRUE(hero(1000).Tag);
}

TEST_F(Roster, ANewHeroComesArmedIntoTheFirstFreePlaces) {
  Character* first = roster().AddPC(1003, nullptr, true);
  EXPECT_EQ(roster().AddPC(77, nullptr, true), nullptr);
  EXPECT_EQ(first->pos, 0);
  EXPECT_EQ(first->pos_s2_bat, 0);
  EXPECT_EQ(first->weapon, 3001);
  ASSERT_TRUE(live().weaponInven->TryGetValue(3001));
  EXPECT_TRUE(live().weaponInven->TryGetValue(3001)->Equipped());
  // The hero brought this copy himself; nobody had given the weapon before.
  EXPECT_EQ(live().weaponInven->GetHaveWeaponCount(3001), 1);

  // One whose weapon is owned already takes that.
  give(REWARD_TYPE::WEAPON, 1001, 4);
  // Copies that come before their hero lie unused until he arrives.
  EXPECT_FALSE(live().weaponInven->TryGetValue(1001)->Equipped());
  give(REWARD_TYPE::CHARACTER, 1001);
  EXPECT_TRUE(live().weaponInven->TryGetValue(1001)->Equipped());
  // Four copies were given and the hero brings one more: 4 + 1 = 5.
  EXPECT_EQ(live().weaponInven->GetHaveWeaponCount(1001), 5);

  // 1003 and 1001 hold places 0 and 1, so these three fill 2 to 4. The next hero finds no free
  // place: he is owned, but his pos stays -1 and the count stays 5.
  for (int id : {1002, 1004, 1005}) give(REWARD_TYPE::CHARACTER, id);
  EXPECT_THAT(roster().S1_SpawnPosition, ElementsAre(1003, 1001, 1002, 1004, 1005));
  give(REWARD_TYPE::CHARACTER, 1006);
  EXPECT_EQ(hero(1006).pos, -1);
  EXPECT_EQ(roster().S1_SpawnCount, 5);

  // The order in which they came outlives a restart.
  loadAnew();
  EXPECT_THAT(owned(), ElementsAre(1000, 2000, 1003, 1001, 1002, 1004, 1005, 1006));
  EXPECT_THAT(roster().S1_SpawnPosition, ElementsAre(1003, 1001, 1002, 1004, 1005));
  EXPECT_TRUE(live().weaponInven->TryGetValue(1001)->Equipped());
}

/// One who stays behind holds up all others.
TEST_F(Roster, ANewHeroRisesByItselfWhereEverybodyDoes) {
  give(REWARD_TYPE::CHARACTER, 1001);
  EXPECT_FALSE(hero(1001).isAutoLevelUp);
  // 2000 is left as it is and yet does not hold up the hero who comes next.
  for (int id : {1000, 1001}) hero(id).SetAutoLevelUp(true);
  give(REWARD_TYPE::CHARACTER, 1002);
  EXPECT_TRUE(hero(1002).isAutoLevelUp);
  hero(1001).SetAutoLevelUp(false);
  give(REWARD_TYPE::CHARACTER, 1003);
  EXPECT_FALSE(hero(1003).isAutoLevelUp) << "the player chooses who does";
}

TEST_F(Roster, WhatIsOwnedAlreadyIsPaidBackByLetter) {
  give(REWARD_TYPE::CHARACTER, 1002);
  // Without `isPurchase` a hero who is owned already costs nothing, so no letter may follow, even
  // after some frames.
  roster().AddPC(1002, nullptr, false);
  frames(5);
  EXPECT_THAT(letters(), SizeIs(0));
  give(REWARD_TYPE::CHARACTER, 1002);
  give(REWARD_TYPE::CHARACTER, 1002);  // within the same second
  give(REWARD_TYPE::CHARACTER, 1000);  // nobody can buy him: he has no price
  frames(5);
  auto sent = letters();
  // One letter for each of the two later gifts of 1002, and none for 1000. Sharing a second must
  // not make them one.
  ASSERT_THAT(sent, SizeIs(2));
  for (auto& letter : sent) {
    EXPECT_TRUE(letter.id.ends_with("_Refund"));
    // The date differs from run to run, so it is taken out before the rest is compared as text.
    letter.fields.remove("date");
    EXPECT_EQ(toJson(letter.fields), R"({"body":"Refund_Character_Body_001","title":"Refund_Character_Title_001",)"
                                     R"("state":false,"items":[{"count":"400","type":"4","value":"0"}]})");
  }
  EXPECT_THAT(owned(), ElementsAre(1000, 2000, 1002));
}

TEST_F(Roster, PlacesThatDoNotFitAreGivenUp) {
  // On arrival they take places 0 to 3 in this order; 1004 therefore stands in place 3, which
  // nobody disputes below.
  for (int id : {1001, 1002, 1003, 1004}) roster().AddPC(id, nullptr, false);
  hero(1002).pos = 0;   // 1001 was there first
  hero(1003).pos = 99;  // beyond the end
  // With nobody left in the run mode, the load has to fill that party by itself.
  for (int id : {1001, 1002, 1003, 1004}) hero(id).pos_s2_bat = -1;
  // The places were changed on the heroes alone. Only the load compares them with each other and
  // makes the lists from them.
  save();
  wait(manager().GetUserDB());
  EXPECT_THAT(roster().S1_SpawnPosition, ElementsAre(1001, -1, -1, 1004, -1));
  EXPECT_EQ(hero(1002).pos, -1);
  // The run mode begins with those who stand on the main stage.
  EXPECT_EQ(roster().S2_SpawnPosition[0], 1001);
  EXPECT_EQ(roster().S2_SpawnPosition[1], 1004);
  EXPECT_EQ(roster().S2_SpawnCount, 2);

  // Here it goes the other way: the list is written, and the operation carries it to the heroes.
  // 1001 moves to index 2, and 1004, who is no longer listed, gets -1.
  roster().S1_SpawnPosition = {1003, -1, 1001, -1, -1};
  std::vector<int> abilities{1004, -1, -1, -1, 1002};
  roster().UpdateRealSpawnPosition_S1();
  roster().UpdateRealSpawnPosition_S2(&abilities);
  EXPECT_EQ(hero(1001).pos, 2);
  EXPECT_EQ(hero(1004).pos, -1);
  EXPECT_EQ(roster().S1_SpawnCount, 2);
  EXPECT_EQ(roster().GetS2_AbilityUnits(), abilities);
}

TEST_F(Roster, AnAccountOfBeforeKeepsWhatItHadAndGetsItsStartHeroes) {
  give(REWARD_TYPE::GOLD, 0, 500);
  save();
  Map stored = *wait(faults->documents().get(manager().Origin()));
  // Each key has to be there before it is taken out, or the test would pass without having removed
  // anything.
  for (const char* key :
       {"characters", "weaponInven", "stoneInven", "boxInven", "costumeMap", "accountSkill", "Accessory", "skillCard"})
    ASSERT_TRUE(stored.remove(key)) << key;
  // Kept before the load, to show that the same account comes back and not a new one in its place.
  std::string uid = live().UID();
  store(manager().Origin(), std::move(stored));
  wait(manager().GetUserDB());
  EXPECT_EQ(live().UID(), uid);
  EXPECT_EQ(purse(REWARD_TYPE::GOLD).Value(), 500);
  EXPECT_THAT(owned(), ElementsAre(1000, 2000));
  // The inventory was missing as well, so its four offers of the day were drawn anew.
  EXPECT_THAT(live().weaponInven->transcendenceData.weaponId, SizeIs(4));
}

TEST_F(Roster, ADamagedHeroStopsTheLoadAndWhoLeftTheSheetsStays) {
  Map stored = roster().GetAllData();
  // He has no more than a level: fields that are missing do not stop the load.
  stored.set("1077", Map{{"level", "12"}});
  StringMapCharacter known("characters", stored, false, live());
  EXPECT_EQ(known.TryGetValue(1077)->Level, 12);
  EXPECT_EQ(known.GetAllData()["1077"]["level"].text(), "12");
  // In turn: a hero who is no map, a level that is no number, a key that is no id, and relics of
  // the wrong kind.
  for (const char* damage : {R"({"1001":5})", R"({"1001":{"level":"x"}})", R"({"me":{}})", R"({"1001":{"relics":7}})"})
    EXPECT_THROW(StringMapCharacter("characters", fromJson(damage).map(), false, live()), StoredFields::Error)
        << damage;

  // Whoever still holds a hero when his roster is gone may go on asking him.
  std::shared_ptr<::Character> held;
  // The roster is a temporary that dies at the end of this statement; the copied shared_ptr alone
  // keeps the hero alive.
  held = std::make_unique<StringMapCharacter>("characters", stored, false, live())->Data[1000];
  // The answer is dropped, so that the last check speaks only of what the calls on the hero did.
  changed();
  held->UpdateChracterlevel(1);
  EXPECT_FALSE(held->isSkillCoolTime());
  EXPECT_FALSE(changed());

  // Another player's heroes come as texts.
  Map texts;
  // Each hero becomes a JSON text of his own, which the constructor opens when `isConverteJson` is
  // true.
  for (auto& [id, hero] : stored) texts.set(id, toJson(hero));
  EXPECT_EQ(StringMapCharacter("characters", texts, true, live()).GetAllData(), known.GetAllData());
}

}  // namespace
