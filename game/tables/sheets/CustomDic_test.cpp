/*
 * Checks CustomDic with two small tables, one with a row type and one of plain pairs. The sheets
 * are tab-separated text given straight to TableReader::Read. Covered are order, lookup, derived
 * values, incomplete rows and errors.
 */
#include "game/tables/sheets/CustomDic.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/tables/texts/LocalizeString.h"

using Excel::SheetError;
using Excel::TableReader;
using testing::ElementsAre;

namespace Excel {
namespace {

struct Beast {
  COLUMNS((int, ID), (LocalizeString, Name), (float, HP))
  bool strong = false;  // no column
};

class BeastDic : public CustomDic<int, Beast> {
 public:
  int strongest = 0;

 protected:
  void GenerateTableParse() override {
    for (Beast& row : Rows()) {
      row.strong = row.HP >= 100;
      // Zero means that no row has been chosen yet, so the lookup is skipped for the first row.
      // Looking up by key works here because Fill has entered all places before it calls this.
      if (!strongest || row.HP > (*this)[strongest].HP) strongest = row.ID;
    }
  }
};

class PriceDic : public CustomDic<int, float> {};

TEST(CustomDic, KeepsTheOrderOfTheSheet) {
  // Ten cells at three columns make three rows; the tenth cell is ignored.
  auto beasts = TableReader::Read<BeastDic>("30\twolf\t99.5\t10\tbear\t1,000.5\t20\tfox\t3\tleft over");
  EXPECT_THAT(std::vector<int>(beasts->Keys().begin(), beasts->Keys().end()), ElementsAre(30, 10, 20));
  EXPECT_EQ((*beasts)[10].HP, 1000.5f);
  EXPECT_EQ(beasts->TryGetValue(20)->Name.Text, "fox");
  EXPECT_EQ(beasts->TryGetValue(21), nullptr);
  EXPECT_EQ(beasts->strongest, 10);
  EXPECT_TRUE((*beasts)[10].strong);
  EXPECT_EQ(TableReader::Read<BeastDic>("")->Count(), 0u);
}

TEST(CustomDic, ReadsPairs) {
  auto prices = TableReader::Read<PriceDic>("2\t0.5\t1\t3\t7");
  EXPECT_THAT(std::vector<int>(prices->Keys().begin(), prices->Keys().end()), ElementsAre(2, 1));
  EXPECT_EQ((*prices)[1], 3);
  EXPECT_EQ(TableReader::Read<PriceDic>("7")->Count(), 0u);
}

TEST(CustomDic, ABadCellNamesItsPlace) {
  try {
    TableReader::Read<BeastDic>("1\ta\t1\t2\tb\t10x", "Beast");
    FAIL();
  } catch (const SheetError& error) {
    // Rows are counted from 1 in the message.
    EXPECT_STREQ(error.what(), "Beast, row 2, column HP: \"10x\" is no number");
  }
  // Key 1 stands in both rows, which Fill refuses.
  EXPECT_THROW(TableReader::Read<BeastDic>("1\ta\t1\t1\tb\t1"), SheetError);
}

}  // namespace
}  // namespace Excel
