/*
 * Finds the node under which the marks of a battle hang, and puts such a mark over a point of the
 * field. The node given to SetParent goes first; otherwise a panel is made once and kept.
 */
#include "game/battle/view/BattleInterface.h"

#include "engine/draw/Camera.h"
#include "game/core/Game.h"
#include "game/ui/UICtrl.h"

namespace {

Ref<Node> parent, ownPanel;
FORGET([] {
  parent.reset();
  ownPanel.reset();
});

}  // namespace

void BattleInterface::SetParent(Node* hud) { parent = hud; }

Node& BattleInterface::Parent() {
  if (parent) return *parent;
  if (!ownPanel) ownPanel = UICtrl::Inst ? UICtrl::Inst->CreateResource("UI/Character/BattleMarks") : nullptr;
  // Parent returns a reference, so a bare node steps in when the interface gives no panel.
  if (!ownPanel) ownPanel = Game::World().make("BattleMarks");
  return *ownPanel;
}

void BattleInterface::Place(Node& shown, Vec3 battlePoint) {
  Vec2 at = shown.world().part<engine::Cameras>().onInterface(battlePoint.flat());
  shown.setWorldPosition({at.x, at.y, 0});
}
