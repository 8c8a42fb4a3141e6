#pragma once
#include "game/characters/details/abilities/Item_Tab_Ability.h"
#include "game/characters/details/accessories/Item_Accessory.h"
#include "game/characters/details/accessories/QX_Game_AccessoryUpdate.h"
#include "game/characters/team/QX_ViewSpineCharacter.h"
#include "game/ui/lists/QX_TapItemScroll.h"

/// The accessories of one land at a time: who comes from there, what they are worth against each other land, and each
/// accessory to be reinforced.
class QX_Game_AccessoryList : public QX_TapItemScroll<RWUIWrapContent, QX_Game_AccessoryUpdate> {
 public:
  TabItemList SelectTap() override { return TabItemList::Upgrade_AccessoryList; }
  bool ContainThisGroup(const Tabs& group) override { return Contains(group, SelectTap()); }
  int MaxItemCount() override { return int(shown.size()); }
  std::string OriginItem() override { return "UI/UIContent/Item_AccessoryUpgrade"; }
  void SetScrollSetting(bool isChangeTap) override;
  void SetItem(QX_Game_AccessoryUpdate& row, int realIndex) override;
  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;

 private:
  int Land() const;  // 0 for a tab that is none of them
  void ShowTabs();
  void RefreshTabMenu();
  void RefreshAbilityList();
  void RefreshRows();

  OWNER(BasePanel, parentPanel);
  LINKS(Item_Tab_Ability, TabBtnList);
  LINK(Sprite, SymbolTexture);
  LINK(Arrangement, GridCharacter);
  LINKS(QX_ViewSpineCharacter, SpineChars);
  LINKS(Item_Accessory, AddAbilitys);
  int selectTabIndex = Item_Tab_Ability::Dadazizoz;
  std::vector<const Excel::AccessoryList*> shown;
};
