/*
 * Sends a pooled icon across the interface and runs an action when it lands. The static calls
 * fetch the node from the pool and start both tweens; update then waits for the one that moves it,
 * gives the node back and runs the action.
 */
#include "game/stage/coins/DropGoldSendIcon.h"

#include "engine/templates/Templates.h"
#include "game/battle/view/BattleInterface.h"
#include "game/core/MyExtensions.h"
#include "game/core/Resource.h"
#include "game/core/events/GameObjectSubject.h"
#include "game/shop/tables/ArmsBox.h"

REGISTER_COMPONENT(DropGoldSendIcon);

DropGoldSendIcon* DropGoldSendIcon::PlayForward(std::string_view Path, Vec3 startPosition, GameObjectType endPosition,
                                                std::function<void()> Play) {
  auto* anchor = GameObjectSubject::GetObjectSubject<Ref<Node>>(endPosition, 0);
  // Without a published anchor the flight goes to the origin, the middle of the interface.
  return PlayForward(Path, startPosition, anchor && *anchor ? (*anchor)->worldPosition() : Vec3(), std::move(Play));
}

DropGoldSendIcon* DropGoldSendIcon::PlayForward(std::string_view Path, Vec3 startPosition, Vec3 endPosition,
                                                std::function<void()> Play) {
  Node* made = Resource::LoadResource(Path, ResourceState::PoolObject, &BattleInterface::Parent());
  auto* icon = made ? made->get<DropGoldSendIcon>() : nullptr;
  if (icon) icon->PlayForward(startPosition, endPosition, std::move(Play));
  return icon;
}

void DropGoldSendIcon::PlayForward(Vec3 startPosition, Vec3 endPosition, std::function<void()> Play) {
  node().setWorldPosition(startPosition);
  getTween->from = startPosition;
  getTween->to = endPosition;
  // A pooled icon may have flown before, so both tweens start over.
  twScale->playFromStart();
  getTween->playFromStart();
  PlayAction = std::move(Play);
  flying = true;
}

void DropGoldSendIcon::setSprite(const Excel::ArmsBoxDesc& armboxDesc) {
  if (IconSprite) MyExtensions::SetNewImg(*IconSprite, armboxDesc);
}

/// Who was switched off on his way, as by a change of modes, goes as soon as he is seen again.
void DropGoldSendIcon::update() {
  if (flying && getTween->running()) return;
  flying = false;
  // Taken out before the release, because disabled() empties PlayAction. The action runs last,
  // when the icon is already back in the pool.
  auto arrived = std::exchange(PlayAction, nullptr);
  Resource::Release(&node());
  if (arrived) arrived();
}
