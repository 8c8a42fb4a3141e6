#pragma once
#include <cstdint>
#include <string>

#include "engine/motion/Animator.h"
#include "game/hud/ranking/RaidRewardStatus.h"
#include "game/hud/result/BattleResultPanel.h"

/// The end of a raid battle: who dealt how much, and what the player's place has earned. Whoever ends one opens it:
///
///   UICtrl::Inst->ShowPanel(UI_PANEL::QX_RaidResultPanel, {isNpcWin, damage, place, total, secondsLeft});
///
/// `damage` is a std::map<int, BigIntegerExtend> by the character's id; no seconds left: the time was up. A total of 0:
/// the server did not answer; below 0: nobody asked it.
class QX_RaidResultPanel : public BattleResultPanel {
 public:
  /// What a battle or a sweep earns at a place, which counts from 1; none when that is nothing.
  static const RaidRewardStatus* SendRewardList(std::int64_t MyRank, std::int64_t TotalRank);

  void InitChild(const PanelData& data) override;

 private:
  void ShowTouchHero(const Damage& damage);
  LINK(Sprite, sr);
  LINK(Animator, ani);
  LINK(Label, rankLabel);
  LINK(Label, staysLabel);
  LINK(Label, touchHeroLabel);           ///< what the list leaves out
  SETTING(std::string, loseSprite, "");  ///< the heroes fell
  SETTING(std::string, failSprite, "");  ///< the time was up
};
