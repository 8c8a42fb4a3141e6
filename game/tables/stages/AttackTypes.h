#pragma once
// Who hurts whom more: attack types against defence types, and factions against each other.
#include "game/core/Icon.h"
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/sheets/CustomDic.h"

class Status_Unit;

namespace Excel {

struct AttackTypeMatching {
  COLUMNS((int, Idx), (int, AttackType), (int, AttackedType), (float, DamageRatio))
};
class AttackTypeMatchingDic : public CustomDic<int, AttackTypeMatching> {
 public:
  /// What a hit is multiplied with; the sender's bonus raises only what is above 1. 1 for a pair that the sheet lacks.
  float GetDamageRatio(const Status_Unit& sender, const Status_Unit& receiver) const;

 private:
  void GenerateTableParse() override;
  std::unordered_map<int, std::unordered_map<int, float>> keyValuePairs;  // by attack type and defence type
};

/// The ratios with which the heroes of a faction begin. Hits go by the units' own stats, which accessories change.
struct AttackTypeMatching_Area {
  COLUMNS((int, Idx), (int, AttackType), (int, AttackedType), (float, DamageRatio))
};
class AttackTypeMatching_AreaDic : public CustomDic<int, AttackTypeMatching_Area> {
 public:
  BigIntegerExtend GetDamageRatio(const Status_Unit& sender, const Status_Unit& receiver) const;
  BigIntegerExtend GetDefDamageRatio(const Status_Unit& sender,
                                     const Status_Unit& receiver) const;  ///< the receiver's part
};

/// How an attack or defence type looks. Colours are written without "#".
struct AttackTypeUI {
  COLUMNS((int, Idx), (std::string, Atlas), (std::string, icon), (std::string, Color), (std::string, RingColor),
          (std::string, BossIcon))
};
class AttackTypeUIDic : public CustomDic<int, AttackTypeUI> {};
inline Icon IconOf(const AttackTypeUI& row) { return {row.Atlas, row.icon}; }

}  // namespace Excel
