#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Button.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/lists/TabItemList.h"

enum class ShopLeftTap : int;

/// A category of the shop, on its left. It wears a dot while something in it is free, or costs an ad, and goes when
/// nothing of it would show.
class QX_ShopLeftTap : public GameEventHandler {
 public:
  void SetTap(TabItemList thisTab, ShopLeftTap tap, bool firstOfOne);
  void isSelectTap(bool isSelect);
  void UpdateNotification();
  void OnClick_Tap();
  CLICK(QX_ShopLeftTap, OnClick_Tap);
  bool isNotiOn = false;

  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;

 private:
  LINK(Button, TabBtn);
  LINK(Label, TapLabel);
  LINK(Sprite, tabIcon);
  LINK(Sprite, leftTopLabelIcon);
  LINK(Node, notification);
  SETTING(Color, Color_SelectTap, (Color{33 / 255.f, 36 / 255.f, 52 / 255.f, 1}));
  SETTING(Color, Color_UnSelectTap, (Color::white()));
  ShopLeftTap CurrentTap{};
  TabItemList lastSelectTap = TabItemList::NONE;
};
