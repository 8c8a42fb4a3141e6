#pragma once
// Every box of the game, whatever it is won or bought as: what it holds, and how it looks. A box may have other rows
// for each box level of the account.
#include <unordered_map>
#include <vector>

#include "game/core/Icon.h"
#include "game/tables/RewardItem.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

enum class ArsmBoxRatioType : int {
  OrderOpen = 1,    ///< every row by itself
  TotalRandom = 2,  ///< one row, by weight
};

/// A row of a box. Ratio is its weight, or its chance in millionths. Class_Type: which one of the kind EventType; for a
/// boost also its seconds. Counts run from RewardCount_Min up to RewardCount_Max - 1, and are RewardCount_Min when both
/// are equal or it is above a billion. RewardCount_Total, from 1 on, is the most that all rows of the kind give
/// together.
struct ArmsBox {
  COLUMNS((int, EventID), (int, BoxID), (int, BoxLv), (int, BoxRatioType), (int, UseBoxDesc), (int, EventType),
          (int, Ratio), (int, Rarity), (int, Holy_Season), (std::vector<int>, Class_Type),
          (BigIntegerExtend, RewardCount_Min), (BigIntegerExtend, RewardCount_Max), (int, RewardCount_Total),
          (int, FirstApplePlusCheck))
};

class ArmsBoxDic : public CustomDic<int, ArmsBox> {
 public:
  using Rows = std::vector<const ArmsBox*>;

  /// The rows for the player's box level, or else of the box's first level; none when there is no such box.
  const Rows* GetBox(int boxID) const;
  bool ContainsBox(int boxID) const { return keyValuePairs.contains(boxID); }
  /// Opens a box: what the player wins, which the caller grants. Only a monthly product begins by itself.
  std::vector<RewardItem> GetBoxReward(int boxID) const;

  struct Level {
    int level;
    Rows rows;
  };
  /// The levels of each box, in the order of the sheet.
  const std::unordered_map<int, std::vector<Level>>& Boxes() const { return keyValuePairs; }

 protected:
  void GenerateTableParse() override;

 private:
  std::unordered_map<int, std::vector<Level>> keyValuePairs;
};

struct ArmsBoxDesc {
  COLUMNS((int, idx), (int, BoxID), (int, BoxLv), (int, BoxLvBonus), (int, DisplaySequence), (LocalizeString, Name),
          (std::string, ItemAtlas), (std::vector<std::string>, ItemIcon), (std::vector<LocalizeString>, ItemDesc),
          (float, IconScale), (int, MaxCt), (int, RefundJewel))
};
inline Icon IconOf(const ArmsBoxDesc& row) { return {row.ItemAtlas, row.ItemIcon[0]}; }

class ArmsBoxDescDic : public CustomDic<int, ArmsBoxDesc> {
 public:
  /// By the box and the player's box level, or else for level 1; none when neither is there.
  const ArmsBoxDesc* TryGetValue(int boxID) const;
  bool HasBox(int boxID) const { return keyValuePairs.contains(boxID); }

 protected:
  void GenerateTableParse() override;

 private:
  std::unordered_map<int, std::unordered_map<int, const ArmsBoxDesc*>> keyValuePairs;  // by box and level
};

}  // namespace Excel
