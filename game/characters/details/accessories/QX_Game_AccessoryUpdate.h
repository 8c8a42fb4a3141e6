#pragma once
#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/characters/team/QX_Press_Upgrade.h"
#include "game/ui/lists/RWUIWrapContentWraper.h"

namespace Excel {
struct AccessoryList;
}

/// An accessory, and the button that reinforces it. That may fail, and costs the same.
class QX_Game_AccessoryUpdate : public RWUIContents {
 public:
  /// `paid` runs after each attempt, whatever came of it.
  void SetSkillItem(const Excel::AccessoryList& row, std::function<void()> paid);
  void RefreshUIView();
  void OnClick_Upgrade();

  enum class Result { nothing, success, failure };  ///< nothing: it is at its end, or material is missing
  static Result Reinforce(const Excel::AccessoryList& row);

  void created() override;
  std::vector<GameEventType> EventList() override { return {}; }
  void HandleGameEvent(GameEvent&) override {}
  void ChildUpdateAllInfo() override;

 private:
  LINK(Particles, Upgrade);
  LINK(Animator, ani);
  LINK(QX_Press_Upgrade, uIEvent);
  LINK(Particles, FailUpgradeEff);
  LINK(Label, LB_Lv);
  LINK(Sprite, skillIcon);
  LINK(Label, LB_Title);
  LINK(Label, LBSkillInfo);
  LINK(Label, LBSkillType);
  LINK(Label, LB_Upgrade);
  const Excel::AccessoryList* tableAccessory = nullptr;
  std::function<void()> paidCallback;
};
