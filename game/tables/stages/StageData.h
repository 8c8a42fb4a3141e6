#pragma once
// The waves of the main stages and of the run mode. A wave is named by one running number from 1; its stage and its
// place in the stage follow from it.
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/stages/Road.h"

namespace Excel {

struct StageData {
  COLUMNS((int, Stage), (int, A), (int, B))

  // The stage of the wave on the main road, and the wave within it. Who may be on the other one asks Road::Now.
  int STAGE_ID() const { return Road::main.StageOf(Stage); }
  int WAVE_ID() const { return Road::main.PlaceOf(Stage); }
};

class StageDataDic : public CustomDic<int, StageData> {};

// The level of a wave's monsters.
class StageData_LevelDic : public CustomDic<int, float> {};
class StageData_Level_S2Dic : public CustomDic<int, float> {};

/// The level designs that come in a wave, one after another.
struct StageData_LevelID {
  COLUMNS((int, Stage), (int, StageID), (int, WaveID), (std::vector<int>, LevelID))
};
class StageData_LevelIDDic : public CustomDic<int, StageData_LevelID> {
 public:
  /// A wave without a row follows a pattern; one that does not exist has none.
  std::vector<int> GetLevelIdLists(int Stage) const;
  /// In the player's present run area, by pattern alone.
  std::vector<int> GetLevelIdListsRun(int Stage) const;
};

/// What monsters are multiplied with and divided by, from a wave on. Empty and "0" leave a stat as it is.
struct StageData_StatBonus {
  COLUMNS((int, Stage), (std::string, HP_Multi), (std::string, HP_Div), (std::string, ATK_Multi),
          (std::string, ATK_Div), (std::string, DEF_Multi), (std::string, DEF_Div))

  /// The same as numbers; 1 for what is not there or worth nothing.
  struct Factor {
    BigIntegerExtend Multi = 1, Div = 1;
  };
  Factor HP, ATK, DEF;
};
class StageData_StatBonusDic : public CustomDic<int, StageData_StatBonus> {
 public:
  const StageData_StatBonus* GetStatBonus(int stageIdx) const;  ///< none before the first row's wave

 private:
  void GenerateTableParse() override;
};

}  // namespace Excel
