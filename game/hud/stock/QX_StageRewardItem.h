#pragma once
#include <optional>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/hud/stock/QX_RewardItem.h"

/// A step of a track of rewards: the goal, the way there from the one before it, and the reward that waits at its end,
/// which is a row of its own from the pool.
class QX_StageRewardItem : public RWUIContents {
 public:
  /// `curSt`: where the player is, none when that does not matter here. `NexSt`: what the goal is called. The way to it
  /// goes from `OldNext`, or from 0 when it is the first one.
  void SetRewardItem(const std::string& curSt, const std::string& NexSt, float current, float next,
                     std::optional<float> OldNext);
  void setScale(float scale) { GuageSprite->setAmount(scale); }  ///< how much of the way is done, to 1
  void ChangeGuageColor(Color color) { GuageSprite->setColor(color); }
  QX_RewardItem& RewardItem() { return *rewardItem; }

  std::vector<GameEventType> EventList() override { return {}; }
  void HandleGameEvent(GameEvent&) override {}
  void ChildUpdateAllInfo() override;
  void ChildUnregisterGameEvent() override;

 private:
  LINK(Sprite, GuageSprite);
  LINK(Label, LB_Num);
  LINK(Label, LB_Current_Num);
  LINK(Node, Icon_Reward);  ///< shows while the player is on this way
  SETTING(Color, GuageColor, (Color{254 / 255.f, 171 / 255.f, 48 / 255.f, 1}));
  SETTING(Vec3, RewardPosition, (Vec3{147, 29, 0}));
  Ref<QX_RewardItem> rewardItem;
};
