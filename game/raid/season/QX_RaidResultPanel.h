#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/hud/ranking/RaidRewardStatus.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A hero in the result of a battle, and the damage that he has dealt.
class RaidResultCharacter : public Component {
 public:
  /// False, and nothing shown, for an id that is no character's.
  virtual bool SetCharacterInfo(int id, const BigIntegerExtend& damage, const BigIntegerExtend& total);
  virtual void MoveGuage(float /*progress*/) {}
  void ShowContent(bool show);

 protected:
  LINK_OPTIONAL(Node, UIContent);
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

/// The end of a raid battle: who dealt how much, and what the player's place has earned. Whoever ends one opens it:
///
///   UICtrl::Inst->ShowPanel(UI_PANEL::QX_RaidResultPanel, {isNpcWin, damage, place + 1, total, secondsLeft});
///
/// `damage` is a std::map<int, BigIntegerExtend> by the character's id; no seconds left: the time was up. A total of 0:
/// the server did not answer; below 0: nobody asked it.
class QX_RaidResultPanel : public BasePanel {
 public:
  using Damage = std::map<int, BigIntegerExtend>;

  /// What a battle or a sweep earns at a place, which counts from 1; none when that is nothing.
  static const RaidRewardStatus* SendRewardList(std::int64_t MyRank, std::int64_t TotalRank);

  bool isTerminated() const override { return true; }
  void created() override;
  void InitChild(const PanelData& data) override;
  void EndPanel() override;
  void update() override;

 private:
  void SetUI(const Damage& damage);
  void SetReward();

  static constexpr float TargetTime = 1.5f;  // seconds in which the bars grow
  LINK(Sprite, sr);
  LINK(Animator, ani);
  LINKS(RaidResultCharacter, AttackRate);
  LINK(Arrangement, rewardGrid);
  LINK(Label, rankLabel);
  LINK(ConfirmBtnControl, ConfirBtn);
  SETTING(std::string, loseSprite, "");  ///< the heroes fell
  SETTING(std::string, failSprite, "");  ///< the time was up
  std::int64_t MyRank = 0, TotalRank = 0;
  float t = TargetTime;
};
