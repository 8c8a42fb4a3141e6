#pragma once
// One step of transcendence: the question, and what came of it. Both are opened with the id of a weapon that is owned.
#include "engine/widgets/controls/ScrollView.h"
#include "game/characters/weapons/GradeStars.h"
#include "game/characters/weapons/QX_Game_InfoWeapon.h"
#include "game/characters/weapons/QX_WeaponSkillText.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

class QX_TranscendenceView : public BasePanel {
 public:
  void ChildClearObj() override { QX_WeaponSkillText::Release(tmpList2); }
  void OnDestroyed() override { tmpList2.clear(); }

 protected:
  WeaponItem* Weapon() const;
  /// The steps that it has made at a level, and what they bring its hero.
  void ShowSteps(const WeaponItem& weapon, int level);
  void ShowLines(QX_WeaponSkillText::Lines lines);
  Node& LineParent() const { return StatGrid->node(); }
  static int CapAt(const WeaponItem& weapon, int level);  ///< the highest level that it can be raised to

  LINK(Label, CapLabel);
  LINK(ConfirmBtnControl, ConfirmBtn);
  int weaponId = 0;

 private:
  LINK(Arrangement, StatGrid);
  LINK(ScrollView, Scroll);
  LINKS(Node, TranscendenceIcon);
  LINK(Label, BonusLabel);
  QX_WeaponSkillText::Lines tmpList2;
};

class QX_TranscendencePanel : public QX_TranscendenceView {
 public:
  void InitChild(const PanelData& data) override;
  void InitUI();
  void OnClickConfirm();

 private:
  LINK(QX_Game_InfoWeapon, BeforeInfo);
  LINK(QX_Game_InfoWeapon, AfterInfo);
  LINKS(GradeStars, Stars);
  LINK(Label, CapIncreaseLabel);
};

class QX_TranscendenceRewardPanel : public QX_TranscendenceView {
 public:
  void InitChild(const PanelData& data) override;

 private:
  LINK(QX_Game_InfoWeapon, Info);
  LINK(GradeStars, Stars);
};
