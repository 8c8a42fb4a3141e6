#pragma once
#include <map>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/hud/result/FightResultPanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A hero in the result of a battle, and the damage that he has dealt.
class RaidResultCharacter : public Component {
 public:
  /// False, and nothing shown, for an id that is no character's.
  virtual bool SetCharacterInfo(int id, const BigIntegerExtend& damage, const BigIntegerExtend& total);
  virtual void MoveGuage(float /*progress*/) {}

 protected:
  LINK(Sprite, CharacterIcon);
  LINK(Label, bigIntLabel);
};

/// With his share of what all have dealt, as a bar that grows.
class RaidResultCharacterPercent : public RaidResultCharacter {
 public:
  bool SetCharacterInfo(int id, const BigIntegerExtend& damage, const BigIntegerExtend& total) override;
  void MoveGuage(float progress) override;

 private:
  LINK(Label, percentLabel);
  LINK(Node, percentGauge);
  float GoalPosition = 0;
};

/// Shows what a battle has earned, each reward as a view of its own in the grid.
void ShowPrizes(Arrangement& grid, const std::vector<RewardItem>& items);

/// The end of a battle against one who is strong: which hero has dealt how much, and what it has earned.
class BattleResultPanel : public FightResultPanel {
 public:
  using Damage = std::map<int, BigIntegerExtend>;  ///< by the character's id

  void created() override;
  void update() override;

 protected:
  void ShowDamage(const Damage& damage);
  LINK(Arrangement, rewardGrid);

 private:
  static constexpr float TargetTime = 1.5f;  // seconds in which the bars grow
  LINKS(RaidResultCharacter, AttackRate);
  LINK(ConfirmBtnControl, ConfirBtn);
  float t = TargetTime;
};
