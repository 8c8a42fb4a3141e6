/*
 * Declares the exchange page as an event handler with two hero slots, four tier buttons and a
 * price area. Clicks and events both end in the same slot setters, which keep the cards, the price
 * and the confirm button in step with the private fields.
 */
#pragma once
#include "engine/widgets/controls/Button.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/parts/ConfirmBtnControl.h"

class QX_Game_Weapon;

/// The exchange page: a legendary weapon of one hero for that of another. The portraits of the panel choose the two.
class QX_Game_LeftWeaponUp : public GameEventHandler {
 public:
  void SelectGradeButton(int star);  ///< 1 to 4
  // Passing a hero who already sits in a slot empties that slot; 0 does nothing.
  void SetCharacterSelectBottom(int character);
  // Pass 0, 0 to empty the slot. Hero and weapon belong together, as the price is worked out from
  // the weapon but emptiness is judged by the hero.
  void SetWeaponBefor(int character, int weapon);
  void SetWeaponAfter(int character, int weapon);
  void ViewUpdateConvertPrice();
  void ViewChangeWeaponGrade();  ///< looks for the weapons of both heroes anew

  void OnClick_WeaponGrade1() { Choose(1); }
  void OnClick_WeaponGrade2() { Choose(2); }
  void OnClick_WeaponGrade3() { Choose(3); }
  void OnClick_WeaponGrade4() { Choose(4); }
  void OnClick_BeforWeaponSlot() { SetWeaponBefor(0, 0); }
  void OnClick_AfterWeaponSlot() { SetWeaponAfter(0, 0); }
  void OnClick_Confirm();
  CLICK(QX_Game_LeftWeaponUp, OnClick_WeaponGrade1);
  CLICK(QX_Game_LeftWeaponUp, OnClick_WeaponGrade2);
  CLICK(QX_Game_LeftWeaponUp, OnClick_WeaponGrade3);
  CLICK(QX_Game_LeftWeaponUp, OnClick_WeaponGrade4);
  CLICK(QX_Game_LeftWeaponUp, OnClick_BeforWeaponSlot);
  CLICK(QX_Game_LeftWeaponUp, OnClick_AfterWeaponSlot);

  void ChildUpdateAllInfo() override;
  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;

 private:
  void Choose(int star);
  void EmptySlots();
  void ShowCard(const Ref<QX_Game_Weapon>& card, int character, int weapon, bool isSimple);
  void ShowComment(std::string text);
  int WeaponOf(int character) const;

  LINK(QX_Game_Weapon, BeforWeapon);
  LINK(QX_Game_Weapon, AfterWeapon);
  LINK(Label, CommentLabel);
  LINK(Node, PriceGroup);
  LINKS(Sprite, CostIcon);  ///< of the stones for the one and for the other
  LINKS(Label, CostLabel);
  LINK(ConfirmBtnControl, ConfirmBtn);
  LINKS(Button, GradeBtn);
  LINKS(Label, GradeLabel);
  SETTING(std::string, gradeBtnSprNameOn, "But_R_B");
  SETTING(std::string, gradeBtnSprNameOff, "But_R_DB");

  // A hero index of 0 marks an empty slot.
  int _beforSlotCharIndex = 0, _beforSlotWeaponIndex = 0, _afterSlotCharIndex = 0, _afterSlotWeaponIndex = 0;
  // Holds 17 to 20 for stars 1 to 4, or 0 when no tier is chosen.
  int _selectRealGrade = 0;
  // True until the first portrait event on this tab has reset the page, and again after any
  // handled event on another tab.
  bool _isViewFirstShow = true;
};
