#pragma once
// Boxes with weapons that lie about: those that bosses drop, and those on the field of the main stages.
#include "game/core/SceneList.h"
#include "game/tables/sheets/CustomDic.h"

namespace Excel {

struct BossRandomBox {
  COLUMNS((int, Idx), (int, Type), (int, CountMin), (int, CountMax), (int, RandomBoxRatio), (int, BoxGroupID),
          (std::string, BoxImgPath), (std::string, BoxImg))
};
class BossRandomBoxDic : public CustomDic<int, BossRandomBox> {
 public:
  using CustomDic::TryGetValue;
  /// The box of a boss that falls at this point of the mode's way, one of those possible there; none when there is
  /// none.
  const BossRandomBox* TryGetValue(::SceneList mode, int findIndex) const;

 private:
  void GenerateTableParse() override;
  std::unordered_map<::SceneList, std::vector<const BossRandomBox*>> boxes;  // by mode
};

struct BossRandomBoxGroup {
  COLUMNS((int, Idx), (int, GroupID), (int, BoxID), (int, Rarity), (int, Ratio))
};
class BossRandomBoxGroupDic : public CustomDic<int, BossRandomBoxGroup> {
 public:
  const std::vector<const BossRandomBoxGroup*>& GetList(int BoxGroupID) const;
  /// By weight out of 10,000; what the weights leave falls to the last row. None for an empty group.
  const BossRandomBoxGroup* FindTryGetBox(int BoxGroupID) const;

 private:
  void GenerateTableParse() override;
  std::unordered_map<int, std::vector<const BossRandomBoxGroup*>> GroupBoxList;
};

/// The box on the field. The first row whose SpendTime, in seconds since the last box, is not yet over applies.
struct FieldSupplyBox {
  COLUMNS((int, ID), (int, BoxID), (int, SpendTime), (float, SupplyBoxAppearRate), (int, BoxRemainTime),
          (std::string, BoxImage), (std::vector<float>, BoxDropPosX), (std::vector<float>, BoxDropPosY))
};
class FieldSupplyBoxDic : public CustomDic<int, FieldSupplyBox> {};

}  // namespace Excel
