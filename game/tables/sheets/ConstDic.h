#pragma once
// The game's tuning numbers, by name: Excel::SheetList::Inst->dic_CONST->TimeLimit. All of them are floats, also those
// that count or name something.
#include "game/tables/sheets/CustomExcel.h"

class BigIntegerExtend;

namespace Excel {

class CONSTDic : public CustomExcel {
 public:
#define CONSTANT(name) float name = 0;
#include "game/tables/sheets/Constants.inc"

  // The same as whole numbers; a half goes to the even neighbour.
  int nChar_Slot_Travel = 0;
  int nChar_Slot_Travel_S2 = 0;
  int nCharacter_LevelGaugeValue = 0;
  int nPvP_StartLevel = 0;

  /// The karma in one soul product, by what the player owns of BLACKTICKET_GOLD_PRICE.
  BigIntegerExtend GetProductSoul(const BigIntegerExtend& owned) const;

 private:
  friend class TableReader;
  static std::vector<Column> Header();
  void Fill(SheetText text);
  void GenerateTableParse() override;
};

}  // namespace Excel

const Excel::CONSTDic& Constants();  ///< those of the present sheets
