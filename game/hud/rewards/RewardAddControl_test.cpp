/*
 * Checks that each kind of reward reaches the place that stores it, survives saving and loading,
 * and leaves the account alone when the id or kind is unknown. The tests give rewards to a live
 * test account, then read the owners directly or compare the whole stored document as JSON.
 * Further tests cover amounts beyond an int, a costume given twice, and the reading of older
 * stored forms.
 */
#include "game/hud/rewards/RewardAddControl.h"

#include <gmock/gmock.h>

#include "game/characters/collections/TestBelongings.h"
#include "game/characters/collections/bonuses/AccessoryControl.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/characters/collections/heroes/Season2SkillCard.h"
#include "game/characters/collections/weapons/BoxInvenList.h"
#include "game/characters/collections/weapons/StoneInven.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/TicketBaseMap.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/TestTable.h"

namespace {

using enum REWARD_TYPE;
using testing::SizeIs;

// The costume sheet is replaced by a single row, so 501 is the one costume that exists here and
// its price is known to the tests.
struct Grants : testing::Test, TestBelongings {
  Grants() {
    shipped.tables->dic_Costume = TestTable<Excel::CostumeDic>({"Costume_ID=501 Character=1001 Price_Type=4 Price=70"});
  }
  /// Everything that is stored, but for what changes by itself.
  std::string everything() {
    Map all = live().GetAllData();
    // These entries can differ between two readings without any reward, which would spoil the
    // comparison of texts.
    for (const char* clock : {"loopStageNum", "advert", "ticket"}) all.remove(clock);
    return toJson(all);
  }
};

TEST_F(Grants, ReachTheirOwnerOnceAndForGood) {
  loadAnew();  // whoever comes back has automatic touches
  // Owning a costume is yes or no, so it is turned into 1 or 0.
  auto costumes = [&](int id) { return live().costumeMap->ContainsKey(id) ? BigIntegerExtend(1) : 0; };
  auto shards = [&](int id) {
    return live().accountSkill->TryGetValue(id) ? *live().accountSkill->TryGetValue(id) : 0;
  };
  auto boxes = [&](int id) {
    for (auto& [box, held] : *live().boxInven)
      if (box == id) return held.nowValue;
    return 0;
  };
  // Each row names a kind, an id to give, an id that must do nothing, and a way to read what is
  // held. KARMA is read from KARMA_ACCUM, and the 5 tickets that are there from the start are
  // taken off. Kinds that share an inventory have different ids, such as ARMS 1002 and WEAPON
  // 1003, so that each still holds exactly 3 at the end.
  struct {
    REWARD_TYPE type;
    int id, unknown;  // what the sheets do not know; 0: there is no such thing
    std::function<BigIntegerExtend(int)> held;
  } kinds[] = {
      {GOLD, 0, 0, [&](int) { return purse(GOLD).Value(); }},
      {ACCOUNT_LEVEL_POINT, 1, 0, [&](int) { return purse(ACCOUNT_LEVEL_POINT).Value(); }},
      {KARMA, 0, 0, [&](int) { return purse(KARMA_ACCUM).Value(); }},
      {PVP_TICKET, 0, 0, [&](int) { return live().ticket->PvPTicket().Count() - 5; }},
      {ARMS, 1002, 77, [&](int id) { return live().weaponInven->GetHaveWeaponCount(id); }},
      {WEAPON, 1003, 77, [&](int id) { return live().weaponInven->GetHaveWeaponCount(id); }},
      {CONVER_STONE, 20101, 9999, [&](int id) { return live().stoneInven->GetHaveCount(id); }},
      {CONVER_STONE_PACK, 20102, 9999, [&](int id) { return live().stoneInven->GetHaveCount(id); }},
      {ARMS_BOX, 1, 9999, boxes},
      {PartyPassive_Piece, 7, 0, shards},
      {ACCESSORY_COST, 7, 0, [&](int id) { return live().Accessory->GetHaveMoney(id); }},
      {INFINITY_STAR_POINT, 0, 0, [&](int) { return live().InfinityDG->HaveStarPoint; }},
      {S2_SKILL_CARD, 7, 0, [&](int id) { return live().s2SkillCard->GetHaveCount(id); }},
  };
  for (auto& kind : kinds) {
    SCOPED_TRACE(NameOf(kind.type));
    // The answer is dropped on purpose: it clears what earlier steps left, so that the check below
    // speaks of this gift alone.
    changed();
    give(kind.type, kind.id, 3);
    EXPECT_EQ(kind.held(kind.id), 3);
    EXPECT_TRUE(changed());
    if (!kind.unknown) continue;
    std::string before = everything();
    give(kind.type, kind.unknown, 3);
    EXPECT_EQ(everything(), before);
  }
  // Costumes, heroes and boosts come in pairs, the second with an id that the sheets lack. They
  // stand outside the table because they are not held as an amount of 3.
  give(COSTUME, 501);
  give(COSTUME, 502);
  give(CHARACTER, 1003);
  give(CHARACTER, 1099);
  give(SHOP_BUFF, 10, 600);
  give(SHOP_BUFF, 99, 600);
  std::string before = everything();
  // Kinds without an owner, among them a number cast to the enum. Each must answer false, and
  // together they must leave the stored text as it was.
  for (REWARD_TYPE never :
       {ARMS_TOTAL, OLD_GOODS, View_Ad, GUILD_SKILLPOINT, KARMA_ACCUM, S2_SKILL_CARD_SET, CashPayment, REWARD_TYPE(7)})
    EXPECT_FALSE(RewardAddControl::ApplyRewardItem({int(never), 1, 3})) << NameOf(never);
  EXPECT_EQ(everything(), before);

  // Everything is read back from what was stored, so a gift that lived only in memory would fail
  // below.
  loadAnew();
  EXPECT_EQ(everything(), before);
  for (auto& kind : kinds) EXPECT_EQ(kind.held(kind.id), 3) << NameOf(kind.type);
  // The sum is 1 because 501 is owned and 502 is not.
  EXPECT_EQ(costumes(501) + costumes(502), 1);
  EXPECT_EQ(live().characters->Count(), 3u);
  EXPECT_TRUE(live().shops->TryGetValue(10));
}

TEST_F(Grants, WhatIsTooMuchDoesNotStopTheRest) {
  const char* endless = "999999999999999999999999";
  std::vector<RewardItem> list;
  // Each owner first gets 300000 and then a number far beyond an int, so the second gift has to
  // stop at the limit instead of wrapping round.
  for (auto [type, id] : {std::pair(WEAPON, 1002), {CONVER_STONE, 20101}, {ACCESSORY_COST, 7}, {ARMS_BOX, 1}})
    for (BigIntegerExtend count : {BigIntegerExtend(300000), BigIntegerExtend(endless)})
      list.emplace_back(int(type), id, count);
  // Stands last, so the 5 diamonds show that the loop got past all eight oversized gifts.
  list.emplace_back(int(DIAMOND), 0, 5);
  RewardAddControl::ApplyRewardList(list);
  constexpr int most = std::numeric_limits<int>::max();
  EXPECT_EQ(live().weaponInven->GetHaveWeaponCount(1002), most);
  EXPECT_EQ(live().stoneInven->GetHaveCount(20101), most);
  EXPECT_EQ(live().Accessory->GetHaveMoney(7), most);
  EXPECT_EQ(live().boxInven->begin()->second.nowValue, most);
  // What is held stops at the int limit, but the total keeps the exact sum of both gifts.
  EXPECT_EQ(live().boxInven->begin()->second.totalValue, BigIntegerExtend(endless) + 300000);
  EXPECT_EQ(purse(DIAMOND).Value(), 5);
}

TEST_F(Grants, ACostumeIsOwnedOnce) {
  give(COSTUME, 501);
  give(COSTUME, 501);
  // Some frames have to pass before the letter is looked for.
  frames(5);
  auto sent = letters();
  ASSERT_THAT(sent, SizeIs(1));
  // The second 501 comes back as its price: the 70 and the type 4 are those of the test row.
  EXPECT_EQ(toJson(sent[0].fields["items"]), R"([{"count":"70","type":"4","value":"0"}])");
  EXPECT_EQ(live().costumeMap->Count(), 1);
  // One that is damaged in the document must not disappear.
  auto read = [](const char* stored) { return CostumeMap("costumeMap", fromJson(stored).map(), false).GetAllData(); };
  // A value of -1 is kept, though it changes from text to a number. A key or value that is no
  // number throws instead of being dropped.
  EXPECT_EQ(toJson(read(R"({"501":"-1"})")), R"({"501":-1})");
  for (const char* damaged : {R"({"x":-1})", R"({"502":"x"})"}) EXPECT_THROW(read(damaged), StoredFields::Error);
}

TEST_F(Grants, OlderBoxesAndStonesAreRead) {
  // A plain count, as number or text, is filled up to the full form: 5 becomes T 5, N 5, U 0. An
  // entry already in that form stays the same.
  BoxInvenList boxes("boxInven", fromJson(R"({"1":5,"2":"6","3":{"T":"7","N":"1","U":"6"}})").map());
  EXPECT_EQ(toJson(boxes.GetAllData()), R"({"1":{"T":"5","N":"5","U":"0"},"2":{"T":"6","N":"6","U":"0"},)"
                                        R"("3":{"T":"7","N":"1","U":"6"}})");
  StoneInven stones("stoneInven", fromJson(R"({"1":{"_c":5},"2":{"_c":"6","_g":0}})").map(), false);
  // A missing _g is written as 1, while a stored 0 stays 0.
  EXPECT_EQ(toJson(stones.GetAllData()), R"({"1":{"_c":"5","_g":1},"2":{"_c":"6","_g":0}})");
  Season2SkillCard cards("skillCard", fromJson(R"({"9":{"total":"7.5"}})").map());
  // 7.5 less 5 leaves 2.5 in memory, but the document gets the whole part, 2.
  cards.GetCard(9).AddCost(-5);
  EXPECT_EQ(cards.GetHaveCount(9), "2.5");
  EXPECT_EQ(toJson(cards.GetAllData()), R"({"9":{"total":"2","used":"0"}})");
}

}  // namespace
