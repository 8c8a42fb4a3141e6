#include "game/characters/collections/weapons/WeaponInven.h"

#include <gmock/gmock.h>

#include "game/characters/collections/TestBelongings.h"
#include "game/quests/TestQuests.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/TestTable.h"

namespace {

using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using State = WeaponItem::levelUpSate;

struct WeaponTest : testing::Test, TestBelongings {
  WeaponInven& weapons() { return *live().weaponInven; }
  WeaponItem& weapon(int id) { return *weapons().TryGetValue(id); }
  TranscendenceData& today() { return weapons().transcendenceData; }
  const Excel::ArmsLvUp& costs(int grade) { return (*shipped.tables->dic_ArmsLvUp)[grade]; }
};

TEST_F(WeaponTest, CopiesPayLevelsUpToTheLimit) {
  purse(REWARD_TYPE::STONE).AddCost(100000, true);
  give(REWARD_TYPE::WEAPON, 1001, 1);
  WeaponItem& one = weapon(1001);
  EXPECT_FALSE(one.IsAdded());
  for (int i = 0; i < 19; i++) ASSERT_EQ(one.SetUpLevel(&costs(1), 1), State::Complete) << i;
  EXPECT_EQ(one.Count, 1) << "the first levels cost stones alone";
  EXPECT_EQ(purse(REWARD_TYPE::STONE).Value(), 100000 - 2445);
  EXPECT_EQ(one.SetUpLevel(&costs(1), 1), State::isMaxLevel);
  purse(REWARD_TYPE::DIAMOND).AddCost(50, true);
  EXPECT_TRUE(one.TryTranscendenceLvUp());
  EXPECT_EQ(purse(REWARD_TYPE::DIAMOND).Value(), 0);
  EXPECT_EQ(one.SetUpLevel(&costs(1), 1), State::Complete);
  EXPECT_EQ(one.Count, 0);
  EXPECT_EQ(one.SetUpLevel(&costs(1), 1), State::NotEnoughWeapon);

  give(REWARD_TYPE::WEAPON, 1001, 5000);
  purse(REWARD_TYPE::STONE).ResetRemainingAmount(true);
  EXPECT_EQ(one.SetUpLevel(&costs(1), 1), State::NotEnoughStone);
  EXPECT_EQ(one.SetUpLevel(&costs(1), 0), State::Complete);  // free
  EXPECT_EQ(one.Level, 22);
}

TEST_F(WeaponTest, APriceIsCutAndMayBeHigh) {
  Excel::ArmsLvUp row = costs(1);
  row.Lv_Cap = {100}, row.ArmsCost = {1, 2, 3}, row.StoneCost = {15, 300000};
  EXPECT_EQ(WeaponItem::UpgradeWeaponNeedCost(row, 7), 3);
  purse(REWARD_TYPE::STONE).AddCost(13, true);
  give(REWARD_TYPE::WEAPON, 1001, 9);
  weapon(1001).Level = 0;  // stored without its level: it pays the first
  EXPECT_EQ(weapon(1001).SetUpLevel(&row, 0.9f), State::Complete);
  EXPECT_EQ(purse(REWARD_TYPE::STONE).Value(), 0);
  weapon(1001).Level = 5;
  EXPECT_EQ(weapon(1001).SetUpLevel(&row, 0.9f), State::NotEnoughStone);
  purse(REWARD_TYPE::STONE).AddCost(270000, true);
  EXPECT_EQ(weapon(1001).SetUpLevel(&row, 0.9f), State::Complete);
}

TEST_F(WeaponTest, CountsEndWhereTheirFieldDoes) {
  give(REWARD_TYPE::WEAPON, 1001, 300000);  // more than a big number turns into an int
  EXPECT_EQ(weapons().GetHaveWeaponCount(1001), 300000);
  give(REWARD_TYPE::WEAPON, 1001, "99999999999999999999999999");
  EXPECT_EQ(weapons().GetHaveWeaponCount(1001), 2147483647);
  give(REWARD_TYPE::WEAPON, 1001, 5);
  EXPECT_EQ(weapons().GetHaveWeaponCount(1001), 2147483647);
}

TEST_F(WeaponTest, OnlyWhatIsGainedCountsForTheQuestsAndTheWorld) {
  auto& counted = TestReports::Listen().LastUpdate;
  give(REWARD_TYPE::WEAPON, 1017, 3);
  frames(5);
  EXPECT_EQ(counted, (TestReports::Update{AchievementManager::GetWeapon, 3, 5, true}));
  auto news = [&] { return faults->count("live.set"); };
  int told = news();
  EXPECT_GT(told, 0);
  counted = {};
  weapons().AddWeaponInven(1017, -2, false, true);
  frames(5);
  EXPECT_EQ(weapons().GetHaveWeaponCount(1017), 1);
  EXPECT_EQ(counted, TestReports::Update{});
  EXPECT_EQ(news(), told);
  EXPECT_THAT(weapons().GetCharaterItem(1001).TryGetValue(3), testing::Pointee(1));
}

TEST_F(WeaponTest, AreStoredAsOtherReadersExpect) {
  Map stored = fromJson(R"({"1001":{"_l":"3","_c":"7","_e":1,"_g":0,"_t":"3"},"1002":{"_l":"2","_c":"1"},)"
                        R"("9999":{"_c":"4"},"CountList":{"8":2},"IsSort":true,"IsSkip":"False",)"
                        R"("Trenscendence":{"weaponId":"[1,2]","Time":"soon","count":"4","disableList":[7]}})")
                   .map();
  TimeControl::CurTime = 0;  // the day of a time that cannot be read
  WeaponInven read("weaponInven", stored, false, live());
  EXPECT_EQ(toJson(read.GetAllData()),
            R"({"1001":{"_l":"3","_c":"7","_e":1,"_g":0,"_t":"3"},"1002":{"_l":"2","_c":"1","_e":0,"_g":1,"_t":"0"},)"
            R"("9999":{"_l":"0","_c":"4","_e":0,"_g":1,"_t":"0"},"CountList":{"8":2},"IsSort":true,"IsSkip":false,)"
            R"("Trenscendence":{"weaponId":[1,2],"Time":0,"price":0,"ad":0,"count":4,"disableList":[7]}})");
  Map texts;
  for (auto& [key, value] : stored) texts.set(key, value.isMap() ? engine::Value(toJson(value)) : value);
  WeaponInven other("weaponInven", texts, true, live());  // another player's
  EXPECT_EQ(other.GetHaveWeaponCount(1001), 7);
  EXPECT_THAT(other.transcendenceData.weaponId, IsEmpty());
  EXPECT_EQ(read.TryGetValue(9999)->ArmsData, nullptr);
  EXPECT_THAT(read.TryGetValue(1001)->List, Not(IsEmpty()));
  EXPECT_THROW(WeaponInven("weaponInven", fromJson(R"({"1001":{"_l":"x"}})").map(), false, live()),
               StoredFields::Error);
}

TEST_F(WeaponTest, FourAreOfferedEachDay) {
  std::vector<int> offer = today().weaponId;
  ASSERT_EQ(offer.size(), 4u);
  EXPECT_THAT(offer, Each(Not(-1)));
  EXPECT_EQ(std::set(offer.begin(), offer.end()).size(), 4u);
  today().priceRefreshCount = 2;
  loadAnew();
  EXPECT_EQ(today().weaponId, offer);
  EXPECT_EQ(today().priceRefreshCount, 2);

  // Five a day, each once until the next draw.
  purse(REWARD_TYPE::DIAMOND).AddCost(1000000, true);
  for (int id : {1001, 1002, 1003, 1004, 1005, 1006}) give(REWARD_TYPE::WEAPON, id);
  EXPECT_TRUE(weapon(1001).TryTranscendenceLvUp());
  EXPECT_FALSE(weapon(1001).TryTranscendenceLvUp());
  today().ForceRefresh();
  EXPECT_TRUE(weapon(1001).TryTranscendenceLvUp());
  for (int id : {1002, 1003, 1004}) EXPECT_TRUE(weapon(id).TryTranscendenceLvUp());
  EXPECT_FALSE(weapon(1005).TryTranscendenceLvUp());

  save();
  device.pass(86400ll * 1000000000);
  frames();
  wait(manager().GetUserDB());
  EXPECT_EQ(today().transcendenceCount + today().priceRefreshCount + today().adRefreshCount, 0);
  EXPECT_THAT(today().disableList, IsEmpty());
  EXPECT_TRUE(weapon(1001).TryTranscendenceLvUp());
  EXPECT_EQ(weapon(1001).transcendenceLv, TranscendenceData::TopLevel);
  for (int i = 0; i < 300; i++) {  // from here on it is never offered again
    today().ForceRefresh();
    ASSERT_THAT(today().weaponId, Each(Not(1001)));
  }
}

TEST_F(WeaponTest, AStepWithoutAPriceIsFreeAndNoCurrency) {
  shipped.tables->dic_ArmsTranscendence = TestTable<Excel::ArmsTranscendenceDic>({});
  give(REWARD_TYPE::WEAPON, 1001);
  EXPECT_TRUE(weapon(1001).TryTranscendenceLvUp());
  EXPECT_FALSE(live().assets->Data().contains(REWARD_TYPE::NONE));
}

}  // namespace
