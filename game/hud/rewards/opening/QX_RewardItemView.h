#pragma once
#include <string>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"
#include "game/tables/RewardItem.h"

namespace Excel {
struct Active;
struct Arms;
struct rewards;
}  // namespace Excel

/// One reward: its picture, how many, and what it is. The cards of opened boxes derive from it.
class QX_RewardItemView : public Component {
 public:
  bool SetReward(const RewardItem& item, bool Snap, bool hideText, bool useOriginalicon);
  bool SetReward(int type, int value, int count);
  /// `Snap`: the icon takes its picture's size, times `iconScale`. `adder`: what a bonus brings, shown behind the
  /// count. False for a kind that the sheet does not know.
  virtual bool SetReward(REWARD_TYPE itemtype, int rewardValue, const BigIntegerExtend& bigInt, bool Snap,
                         bool hideText, bool useOriginalicon, float iconScale, const std::string& adder);
  void SetNameFontColor(Color color);
  virtual void SetGrayScale(bool OnOff);  ///< without its colours: what was taken already, or is not to be had

  /// The picture of the very thing; false, and nothing changed, when its kind has only one for all.
  static bool GetItemIcon(REWARD_TYPE assetType, int value, Sprite& sprite);
  static std::string GetItemName(REWARD_TYPE assetType, int value);  ///< of the very thing; none when it has none
  /// For a text that says what was won: its own name, or else that of its kind.
  static std::string NameOf(REWARD_TYPE type, int value);
  /// The picture of the kind: a fuller pile for more of it, unless `useOriginalicon`.
  static void SetIconSprite(const BigIntegerExtend& count, const Excel::rewards& row, bool useOriginalicon,
                            Sprite& sprite);

  // What a reward is judged by. Heroes and weapons share numbers, so its kind decides first.
  static const Excel::Arms* WeaponOf(REWARD_TYPE type, int value);       ///< none for what is no weapon
  static const Excel::Active* SkillCardOf(REWARD_TYPE type, int value);  ///< none for what is no skill card
  static int GradeOf(const RewardItem& item);                            ///< 1 for what has none
  /// Nothing at all, and no boost either: 0 seconds of a boost are for ever.
  static bool IsNothing(const RewardItem& item);

 protected:
  LINK(Sprite, iconSprite);
  LINK(Label, CountLabel);
  LINK_OPTIONAL(Sprite, CharacterSprite);
  LINK_OPTIONAL(Label, ItemNameLabel);
  SETTING(bool, ViewItemName, false);           ///< the name stands before the count when it has no label of its own
  SETTING(bool, NotViewEnableItemName, false);  ///< no name where the thing itself has none
};
