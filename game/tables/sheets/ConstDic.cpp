/*
 * Reads the CONST sheet into float members, one for each name in Constants.inc, and rounds four of
 * them to integers. FillNamed calls GenerateTableParse only after every name has been found, so
 * the rounding works on values from the sheet.
 */
#include "game/tables/sheets/ConstDic.h"

#include <cmath>

#include <fmt/format.h>

#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/sheets/SheetList.h"

TABLE(CONST)

namespace Excel {
namespace {
#pragma clang diagnostic ignored "-Winvalid-offsetof"
constexpr Column constants[] = {
#define CONSTANT(name) {#name, offsetof(CONSTDic, name), CellKind::Float},
#include "game/tables/sheets/Constants.inc"
};

int Rounded(const char* name, float value) {
  double whole = std::nearbyint(double(value));
  // The negated comparison also catches NaN, for which every comparison is false; converting it to
  // int would be undefined.
  if (!(std::abs(whole) <= std::numeric_limits<int>::max()))
    throw SheetError("CONST", 0, {}, fmt::format("{} is out of range", name));
  return int(whole);
}
}  // namespace

std::vector<Column> CONSTDic::Header() { return {{"key", 0, CellKind::Text}, {"value", 0, CellKind::Float}}; }

void CONSTDic::Fill(SheetText text) { FillNamed(text, constants, this); }

void CONSTDic::GenerateTableParse() {
  nChar_Slot_Travel = Rounded("Char_Slot_Travel", Char_Slot_Travel);
  nChar_Slot_Travel_S2 = Rounded("Char_Slot_Travel_S2", Char_Slot_Travel_S2);
  nCharacter_LevelGaugeValue = Rounded("Character_LevelGauge", Character_LevelGauge);
  nPvP_StartLevel = Rounded("PvP_StartLevel", PvP_StartLevel);
}

BigIntegerExtend CONSTDic::GetProductSoul(const BigIntegerExtend& owned) const {
  // The floor of 10000 guarantees five digits, so the subtraction below cannot wrap. With a rate
  // of 1.5, 123456 has six digits and gives 1000 * 1.5 = 1500.
  std::size_t digits = std::max(owned, BigIntegerExtend(10000)).ToOriginString(true).size();
  return BigIntegerExtend("1" + std::string(digits - 3, '0')) * BlackTicket_Rate;
}

}  // namespace Excel

const Excel::CONSTDic& Constants() { return *Excel::SheetList::Inst->dic_CONST; }
