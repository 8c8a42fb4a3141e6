/*
 * Checks both tables of named values by reading sheets built in memory. Sheet writes every name
 * from the matching .inc file with a default value, so each test states just the names it changes.
 * Fault turns a failed read into its message.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ConstStringDic.h"

namespace Excel {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

/// A sheet with every name that a table needs, but for the changed ones.
std::string Sheet(std::initializer_list<const char*> names, std::string_view value,
                  std::map<std::string, std::string> changed) {
  std::string text;
  for (std::string name : names) {
    auto other = changed.find(name);
    // An empty replacement drops the name together with its value, which is how a test makes a
    // constant missing.
    if (other != changed.end() && other->second.empty()) continue;
    // Each value ends with a tab, so a test can append further cells directly to the result.
    text += name + '\t' + std::string(other == changed.end() ? value : other->second) + '\t';
  }
  return text;
}
std::string Numbers(std::map<std::string, std::string> changed) {
  return Sheet(
      {
#define CONSTANT(name) #name,
#include "game/tables/sheets/Constants.inc"
      },
      "1", std::move(changed));
}
std::string Texts(std::map<std::string, std::string> changed) {
  return Sheet(
      {
#define CONSTANT(name) #name,
#include "game/tables/sheets/TextConstants.inc"
      },
      "ff0000", std::move(changed));
}
template <class Table>
std::string Fault(std::string text) {
  try {
    TableReader::Read<Table>(text, "S");
  } catch (const SheetError& error) {
    return error.what();
  }
  // A read that succeeds gives empty text, which fails the HasSubstr checks.
  return "";
}

TEST(Constants, Numbers) {
  // The appended name is unknown and skipped with its value; the single cell after it makes no
  // pair and is not read.
  auto constants = TableReader::Read<CONSTDic>(
      Numbers({{"game_speed", "0.3"}, {"Char_Slot_Travel", "4.5"}, {"Char_Slot_Travel_S2", "5.5"}}) +
      "no such name\t7\todd");
  EXPECT_EQ(constants->game_speed, .3f);
  // Halves go to the even neighbour: 4.5 becomes 4 and 5.5 becomes 6.
  EXPECT_EQ(constants->nChar_Slot_Travel, 4);
  EXPECT_EQ(constants->nChar_Slot_Travel_S2, 6);

  EXPECT_THAT(Fault<CONSTDic>(Numbers({{"Stage_Max", ""}})), HasSubstr("Stage_Max is missing"));
  EXPECT_THAT(Fault<CONSTDic>(Numbers({}) + "Stage_Max\t7\t"), HasSubstr("second time"));
  // 3e9 is a valid float but lies above the largest int, 2147483647, so the rounding step rejects
  // it.
  EXPECT_THAT(Fault<CONSTDic>(Numbers({{"PvP_StartLevel", "3e9"}})), HasSubstr("PvP_StartLevel is out of range"));
  EXPECT_THAT(Fault<CONSTDic>(""), HasSubstr("missing"));
}

TEST(Constants, SoulProduct) {
  auto constants = TableReader::Read<CONSTDic>(Numbers({{"BlackTicket_Rate", "1.5"}}));
  // 0 is raised to 10000; both it and 99999.9 count five digits, giving 100 * 1.5. The sixth digit
  // of 123456 makes that ten times as much.
  for (auto& [owned, karma] :
       std::vector<std::pair<BigIntegerExtend, int>>{{0, 150}, {10000, 150}, {99999.9, 150}, {123456, 1500}})
    EXPECT_EQ(constants->GetProductSoul(owned), karma);
}

TEST(Constants, Texts) {
  auto texts = TableReader::Read<CONST_STRINGDic>(Texts(
      {{"rate_noti_stage", "10, 20,x , 30,"}, {"Boss_AppearTalk", "01,,0 3"}, {"Weapon_Hero_BgColor", "00ff00"}}));
  EXPECT_THAT(texts->rateNotiStage, ElementsAre(10, 20, 30));
  EXPECT_THAT(texts->bossAppearTalk, ElementsAre("01", "", "03"));

  engine::Color color;
  EXPECT_TRUE(texts->TryParseHtmlString("Weapon_Hero_BgColor", color));
  EXPECT_EQ(color, (engine::Color{0, 1, 0, 1}));
  // An unknown name comes back unchanged, and with "#" before it is no colour.
  EXPECT_FALSE(texts->TryParseHtmlString("Weapon_Mythic_Tint", color));
  // Boss_AppearTalk is a constant but no grade colour, so its name is returned and not its value.
  EXPECT_EQ(texts->GetWeaponGradeColorString("Boss_AppearTalk"), "Boss_AppearTalk");
}

}  // namespace
}  // namespace Excel
