#pragma once
// How a reward looks, whatever it is and wherever it shows: its picture, how many, and what it is called.
//
//   <widget class="QX_RewardItemView"> <sprite id="iconSprite"/> <label id="CountLabel"/> <label id="ItemNameLabel"/>
//
//   view->SetReward(RewardItem(int(REWARD_TYPE::GOLD), 0, 500), false, false, false);
#include <string>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"
#include "game/tables/RewardItem.h"

namespace Excel {
struct rewards;
}

class QX_RewardItemView : public Component {
 public:
  /// `Snap`: the picture takes its own size. `hideText`: no count. `useOriginalicon`: no fuller pile for larger amounts.
  bool SetReward(const RewardItem& item, bool Snap, bool hideText, bool useOriginalicon);
  bool SetReward(int type, int value, int count) { return SetReward({type, value, count}, false, false, false); }
  /// `adder`: a number that is shown as a bonus behind the count. False for a kind of reward that the sheets don't know.
  virtual bool SetReward(REWARD_TYPE itemtype, int rewardValue, BigIntegerExtend bigInt, bool Snap, bool hideText,
                         bool useOriginalicon, float iconScale, const std::string& adder);
  void SetNameFontColor(Color color);

  // For screens with widgets of their own. Rewards that have no row of their own, such as gold, have neither: they show
  // what the sheet of rewards says.
  static bool GetItemIcon(REWARD_TYPE assetType, int value, Sprite& sprite);
  static std::string GetItemName(REWARD_TYPE assetType, int value);
  static void SetIconSprite(const BigIntegerExtend& bigInt, const Excel::rewards& value, bool useOriginalicon,
                            Sprite& sprite);

 protected:
  LINK(Sprite, iconSprite);
  LINK(Label, CountLabel);
  LINK_OPTIONAL(Sprite, CharacterSprite);  ///< for those who are taller than wide
  LINK_OPTIONAL(Label, ItemNameLabel);
  SETTING(bool, ViewItemName, false);           ///< without a label for the name it stands before the count
  SETTING(bool, NotViewEnableItemName, false);  ///< only what has a name of its own shows one
};
