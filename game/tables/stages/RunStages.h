#pragma once
// What the run mode adds to the waves of StageData.h.
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// What the monsters of a run area gain from a stage on. The three texts are factors; empty and "0" change nothing.
struct StageData_AreaStat_S2 {
  COLUMNS((int, idx), (int, Area), (int, Stage), (std::string, Atk), (std::string, Def), (std::string, HP),
          (float, DOD), (float, HIT), (float, CRI), (float, CRIPOW), (float, CRIDOD), (float, CRIDEF))

  BigIntegerExtend AtkFactor = 1, DefFactor = 1, HPFactor = 1;  ///< the texts as numbers
};
class StageData_AreaStat_S2Dic : public CustomDic<int, StageData_AreaStat_S2> {
 public:
  /// None before the first row of an area.
  const StageData_AreaStat_S2* Of(int area, int stage) const;

 private:
  void GenerateTableParse() override;
};

/// A step of a run boss's sequence of skills.
struct S2_BossAttackAI {
  COLUMNS((int, ID), (int, MonID), (int, ActiveID))
};
class S2_BossAttackAIDic : public CustomDic<int, S2_BossAttackAI> {
 public:
  /// The skills of a boss in the order of the sheet; none for a monster that keeps its own sequence.
  const std::vector<int>* TryGetNewSeq(int monID) const;

 private:
  void GenerateTableParse() override;
  std::unordered_map<int, std::vector<int>> newSeq;
};

}  // namespace Excel
