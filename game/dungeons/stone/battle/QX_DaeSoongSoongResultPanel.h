#pragma once
#include "engine/widgets/controls/Arrangement.h"
#include "game/raid/season/QX_RaidResultPanel.h"

/// The end of a battle in the stone dungeon: who dealt how much, and the day's stones. It opens with
/// {std::map<int, BigIntegerExtend> by hero, BigIntegerExtend total}; then they are paid, the damage goes to the
/// ranking, and the roll is used up.
class QX_DaeSoongSoongResultPanel : public BasePanel {
 public:
  using Damage = std::map<int, BigIntegerExtend>;
  bool isTerminated() const override { return true; }
  void created() override;
  void InitChild(const PanelData& data) override;
  void EndPanel() override;
  void update() override;

 private:
  void SetUI(const Damage& damage);
  void SetReward();

  static constexpr float TargetTime = 1.5f;  // seconds in which the bars grow
  LINKS(RaidResultCharacter, AttackRate);
  LINK(Arrangement, rewardGrid);
  LINK(Label, totalLabel);
  LINK(Label, prizeLabel);
  LINK(ConfirmBtnControl, ConfirBtn);
  float t = TargetTime;
};
