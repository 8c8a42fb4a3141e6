/*
 * Keeps published objects in one map by kind and key: publishing again replaces the earlier
 * object, withdrawing an absent one does nothing, and Find points into the map or gives null.
 */
#include "game/core/events/GameObjectSubject.h"

#include <map>

#include "game/core/Game.h"

namespace {
std::map<std::pair<GameObjectType, int>, std::any> published;
FORGET([] { published.clear(); });
}  // namespace

void GameObjectSubject::RegisterValue(GameObjectType objectType, std::any object, int key) {
  published[{objectType, key}] = std::move(object);
}

void GameObjectSubject::UnregisterHandler(GameObjectType objectType, int key) { published.erase({objectType, key}); }

std::any* GameObjectSubject::Find(GameObjectType objectType, int key) {
  auto found = published.find({objectType, key});
  return found == published.end() ? nullptr : &found->second;
}
