#pragma once
#include <map>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/core/events/GameEventHandler.h"

namespace Excel {
struct Costume;
}
class BasePanel;

/// A look of a hero, with its price or what else there is to say about it.
class QX_CostumeItem : public GameEventHandler {
 public:
  /// Without a costume: the look that he was born with. Answers whether he wears it.
  bool SetCostumeItem(int charIdx, const Excel::Costume* costumeIdx);
  void HideObject();
  void OnClick();
  CLICK(QX_CostumeItem, OnClick);
  void HandleGameEvent(GameEvent& ge) override;
  std::vector<GameEventType> EventList() override { return {GameEventType::COSTUME_SELECT}; }
  void ChildUnregisterGameEvent() override { HideObject(); }

 private:
  int Id() const;
  Routine SendClick();

  LINK(Sprite, SelectSprite);
  LINK(Sprite, sprite);
  LINK(Label, CostumeName);
  LINK(Arrangement, TableObj);
  LINK(Sprite, PriceIcon);
  LINK(Label, PriceText);
  SETTING(Color, NomalColor, Color::white());
  SETTING(Color, SelectColor, Color::white());
  bool isHide = true, isClicked = false;
  const Excel::Costume* costumeIdx = nullptr;
  int charIdx = -1;
};

/// All looks of the chosen hero. It remembers which one was tried on him last.
class QX_CostumeList : public GameEventHandler {
 public:
  void HandleGameEvent(GameEvent& ge) override;
  std::vector<GameEventType> EventList() override {
    return {GameEventType::CHARACTER_SELECT_BOTTOM_LIST, GameEventType::COSTUME_SELECT};
  }
  void OnDestroyed() override { createItemlist.clear(); }

 private:
  QX_CostumeItem* CreateItem(std::size_t index);
  void ShowLooks(int hero);

  OWNER(BasePanel, parentPanel);
  LINK(Arrangement, grid);
  LINK(ScrollView, scrollView);
  std::map<int, int> lastSelectCaracterSkin;
  std::vector<Ref<QX_CostumeItem>> createItemlist;
};
