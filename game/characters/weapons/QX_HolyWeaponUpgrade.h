#pragma once
#include "engine/motion/Particles.h"
#include "engine/widgets/Sprite.h"
#include "game/characters/weapons/QX_WeaponSkillText.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

namespace Excel {
struct ArmsLvUp_God;
}

/// Raises a holy weapon, level by level: experience opens the step, and stones of its hero's kind pay it. Opened with
/// its id.
class QX_HolyWeaponUpgrade : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  void ChildClearObj() override { QX_WeaponSkillText::Release(createObjList); }
  void RefreshUIView();
  void OnClick_Confirm();
  void OnDestroyed() override { createObjList.clear(); }

 private:
  void ShowButton(bool hasExperience);

  LINK(Widget, GradeWidget);
  LINK(Widget, GradeBGWidget);
  LINK(Sprite, Icon);
  LINK(Sprite, IconShadow);
  LINK(Label, Name);
  LINK(Label, LevelBefor);
  LINK(Label, LevelAfter);
  LINK(Sprite, UpGuageBar);
  LINK(Node, IconUpgrade);
  LINK(Label, HaveCntLabel);
  LINK(Label, NeedCntLabel);
  LINK(Arrangement, StatusGrid);
  LINK(Particles, UpgradeEffect);
  LINK(ConfirmBtnControl, ConfirmBtn);

  int holyWeaponID = 0;
  QX_WeaponSkillText::Lines createObjList;
  const Excel::ArmsLvUp_God* tableArmsLvUpGod = nullptr;  // the next step; none at the highest level
};
