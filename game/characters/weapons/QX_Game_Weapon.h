#pragma once
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "game/characters/weapons/GradeStars.h"
#include "game/characters/weapons/QX_Game_InfoWeapon.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/lists/TabItemList.h"

/// The card of a weapon. The chosen one offers to equip it, and to make the next better one of it, or to raise a holy
/// one. It equips nothing itself: the page of the open tab hears GAMEINFO_EQUIP_WEAPON and does it.
///
/// On other screens a card only shows a weapon: UI/UIContent/Item_Weapon_Plain.
class QX_Game_Weapon : public GameEventHandler {
 public:
  void SetWeapon(int character, const Excel::Arms& row, TabItemList tab, bool isSelected);
  void SetSelectBg(bool isSimple);  ///< the bright frame of what is chosen, or a small mark
  void SetCharacterIcon(int character) { weaponInfo->SetCharacterIcon(character); }

  void OnClicK_SelectWeapon();
  void OnClick_EquipWeapon();
  void OnClick_SyntheWeapon();
  CLICK(QX_Game_Weapon, OnClicK_SelectWeapon);
  CLICK(QX_Game_Weapon, OnClick_EquipWeapon);
  CLICK(QX_Game_Weapon, OnClick_SyntheWeapon);

  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;

 private:
  void setNewUIPanel(bool isActive);
  void EquipStateUpate();
  void BecomeTarget();
  void ShowHolyUpgrade(int level);

  LINK(QX_Game_InfoWeapon, weaponInfo);
  LINK(GradeStars, stars);
  LINK(Node, Bg_Select);
  LINK(Node, Bg_Select_Simple);
  LINK_OPTIONAL(Node, betterSign);  ///< its hero would strike hardest with this one, and holds another
  LINK_OPTIONAL(Node, EquipBtn);
  LINK_OPTIONAL(Node, SyntheBtn);
  LINK_OPTIONAL(Arrangement, btnGrid);
  LINK_OPTIONAL(Node, Holy_Select);
  LINK_OPTIONAL(Node, Holy_SelectSimple);
  LINK_OPTIONAL(Node, Holy_WeaponEquipBtn);
  LINK_OPTIONAL(Button, Holy_WeaponUpgradeBtn);
  LINK_OPTIONAL(Label, Holy_WeaponUpgradeLb);
  LINK_OPTIONAL(Arrangement, Holy_btnGrid);

  const Excel::Arms* Arms = nullptr;
  int ArmsIndex = -1, WeponSelectCharacterIndex = 0;
  TabItemList currentTapItem{};
  bool isActiveUI = false;
};

void ShowNode(const engine::Ref<engine::Node>& node, bool on);  ///< of a template that may lack it
