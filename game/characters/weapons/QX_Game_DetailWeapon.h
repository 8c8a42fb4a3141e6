/*
 * Declares the detail view that follows the weapon chosen in the list. SetWeaponInfo is the way in
 * for a new weapon, and the click handlers and RefreshTooltip then work on the hero and weapon
 * that it stored. The bonus lines in CreateObjList are released whenever the view is disabled or
 * stops listening, and simply dropped when it is destroyed.
 */
#pragma once
#include "engine/motion/Particles.h"
#include "engine/widgets/controls/ScrollView.h"
#include "engine/widgets/controls/Toggle.h"
#include "game/characters/weapons/QX_Game_InfoWeapon.h"
#include "game/characters/weapons/QX_WeaponSkillText.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/parts/ConfirmBtnControl.h"

class BasePanel;

/// The chosen weapon beside the list: what it gives, and its next level for copies and stones.
class QX_Game_DetailWeapon : public GameEventHandler {
 public:
  void SetWeaponInfo(int character, int weapon);
  // Works on the stored weapon and hero, and shows zeros where the player owns neither.
  void RefreshTooltip();

  void OnClick_Upgrade();
  void OnClickToolTip();
  void ChangeWeaponStatusView();
  CLICK(QX_Game_DetailWeapon, OnClickToolTip);
  CLICK(QX_Game_DetailWeapon, ChangeWeaponStatusView);

  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override { Reset(); }
  void ChildUnregisterGameEvent() override { QX_WeaponSkillText::Release(CreateObjList); }
  // The tooltip starts closed each time the view appears.
  void enabled() override { ShowTooltip(false); }
  void disabled() override { QX_WeaponSkillText::Release(CreateObjList); }
  void OnDestroyed() override { CreateObjList.clear(); }

 private:
  void Reset();
  void ShowTooltip(bool on);
  void ShowCharacter(int character);
  // Changes nothing itself; 0 means that there is no weapon to show.
  int WeaponToShow(int character) const;
  void ShowLines(QX_WeaponSkillText::Lines lines);
  void ShowOwned(WeaponItem& weapon, const Excel::ArmsLvUp& costs);
  const Excel::ArmsLvUp* LevelUpDesc() const;  // of the weapon's grade; none for what rises in another way

  OWNER(BasePanel, parentPanel);
  LINK_OPTIONAL(Particles, LevelUp);
  LINK(QX_Game_InfoWeapon, InfoWeapon);
  LINK(ConfirmBtnControl, ConfirBtn);
  LINK(Label, LB_Equipped);
  LINK(Toggle, WeaponSelectView);
  LINK(Arrangement, statusGrid);
  LINK(ScrollView, Scroll);
  LINK(Node, TooltipButtonObj);
  LINK(Node, tooltip);
  LINK(Label, transcendenceLvLabel);
  LINK(Label, bonusLvLabel);
  LINK(Label, totalBonusLvLabel);
  SETTING(int, lineWidth, 248);

  // Table ids, looked up anew at each use, so no pointer to an owned weapon is kept between
  // events.
  int WeaponSelectIndex = 0, WeponSelectCharacterIndex = 0;
  QX_WeaponSkillText::Lines CreateObjList;
  // Goes back to false with each weapon shown, so the other view of the lines never carries over.
  bool isTooltipOn = false, ChangeViewWeaponStatus = false;
};
