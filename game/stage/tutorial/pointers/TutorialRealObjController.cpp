/*
 * Looks up the names at each showing and keeps the nodes it switched off in originState until it
 * is disabled.
 */
#include "game/stage/tutorial/pointers/TutorialRealObjController.h"

REGISTER_COMPONENT(TutorialRealObjController);

void TutorialRealObjController::enabled() {
  originState.clear();
  for (const std::string& name : objectNames)
    if (Node* found = world().find(name)) {
      originState.emplace_back(found);
      found->setActive(false);
    }
}

void TutorialRealObjController::disabled() {
  // The list is emptied first, and nodes that are gone by now are skipped.
  for (auto& hidden : std::exchange(originState, {}))
    if (hidden) hidden->setActive(true);
}
