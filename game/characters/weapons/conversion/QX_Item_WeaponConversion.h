/*
 * Declares the stone card, whose optional links let layouts without a name, grade colours or a
 * synthesis button use the same class.
 */
#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/characters/weapons/GradeStars.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/lists/TabItemList.h"

namespace Excel {
struct Stone;
}

/// The card of a stone that weapons are exchanged for: how many there are, and how many make the next better one.
class QX_Item_WeaponConversion : public GameEventHandler {
 public:
  void Set(const Excel::Stone* stone, TabItemList tab, bool isSelected);
  // Shows exactly one of the two backgrounds, the simple one for true. setNewUIPanel switches only
  // the other.
  void SetSelectBg(bool isSimple);
  void setNewUIPanel(bool isSelected);

  void OnClicK_SelectWeapon();
  void OnClick_SyntheWeapon();
  CLICK(QX_Item_WeaponConversion, OnClicK_SelectWeapon);
  CLICK(QX_Item_WeaponConversion, OnClick_SyntheWeapon);

  // The same event that a click on a card sends, so a card also hears its own click.
  std::vector<GameEventType> EventList() override { return {GameEventType::GAMEINFO_CONVESTONE_SELECT_LIST}; }
  void HandleGameEvent(GameEvent& ge) override;

 private:
  LINK(Sprite, Icon);
  LINK(GradeStars, stars);
  LINK_OPTIONAL(Label, Name);
  LINK_OPTIONAL(Widget, GradeWidget);
  LINK_OPTIONAL(Widget, GradeBGWidget);
  LINK(Sprite, UpGuage);
  LINK(Label, HaveCount);
  LINK(Label, NeedCount);
  LINK(Sprite, IconUpgrade);
  LINK(Node, Bg_Select);
  LINK(Node, Bg_Select_Simple);
  LINK_OPTIONAL(Node, SyntheBtn);

  // Points into the stone table and is not owned. It is null until Set is called, and the handlers
  // check for that.
  const Excel::Stone* _stoneSheetData = nullptr;
};
