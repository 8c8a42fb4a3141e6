#pragma once
// Where battles take place: the backgrounds, and the points at which units appear.
#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// A point, by its Group (CharacterSpawn::State) and its number in it.
struct Spwan {
  COLUMNS((int, Idx), (int, Group), (int, Pos), (float, posX), (float, posY), (float, posZ), (int, PosType))
};
class SpwanDic : public CustomDic<int, Spwan> {};

struct StageBG {
  COLUMNS((int, MapID), (std::string, MapPrefab), (std::string, MapEffect), (std::string, MapDirect),
          (std::vector<std::string>, KeyName), (std::vector<int>, KeyTime), (int, UseStage))
};
class StageBGDic : public CustomDic<int, StageBG> {
 public:
  /// The map of a main stage: those with UseStage take turns. 0 when there is none.
  int GetStageBGID(int stageID) const;

 private:
  void GenerateTableParse() override;
  std::vector<int> stageBGList;
};

}  // namespace Excel
