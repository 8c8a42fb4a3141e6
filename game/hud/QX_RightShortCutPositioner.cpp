/*
 * Lays out the shortcuts from originPos downwards, giving a place only to those that show. Events
 * merely mark the layout as stale, and the next update does the work, once for however many events
 * came before. The boost belongs to another panel and is looked up each time.
 */
#include "game/hud/QX_RightShortCutPositioner.h"

#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Sprite.h"
#include "game/ui/BasePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_RightShortCutPositioner);

using enum GameEventType;

static bool Shows(Node& shortCut) { return shortCut.active() && shortCut.find<Sprite>(false); }

std::vector<GameEventType> QX_RightShortCutPositioner::EventList() {
  return {ASSETPANEL_SHORTCUT_POSITION_CONTROL_CALL, REFRESH_SHOP_ITEM, ASSETPANEL_SHORTCUT_POSITION_CONTROL,
          ASSETPANEL_STAGE, ASSETPANEL_TURBOMODE_ONOFF};
}

/// The boost. Its panel tells of itself while it opens, and is to be found from the next frame on.
static engine::Pin* BuffText() {
  // Any missing link in this chain gives null, and the stack is then laid out without the boost.
  BasePanel* buffs = UICtrl::Inst ? UICtrl::Inst->GetComponetPanel(UI_PANEL::QX_AssetRandomBuffText) : nullptr;
  Node* place = buffs ? buffs->node().child("Buff_InFo") : nullptr;
  return place ? place->get<engine::Pin>() : nullptr;
}

void QX_RightShortCutPositioner::update() {
  if (std::exchange(isStale, false)) Reposition();
}

void QX_RightShortCutPositioner::Reposition() {
  Vec2 next = originPos;
  // Hands out the current place and moves on by 76 + 6 = 82 with the default settings. It must be
  // called only for what shows, or a gap appears.
  auto take = [&] { return std::exchange(next, next - Vec2{0, height + padding}); };
  for (Node* shortCut : {questShortCut.get(), collectGold.get()})
    if (Shows(*shortCut)) {
      Vec2 place = take();
      shortCut->setPosition({place.x, place.y, 0});
    }
  engine::Pin* buffText = BuffText();
  if (buffText && Shows(buffText->node())) buffText->setOffset(take());
}
