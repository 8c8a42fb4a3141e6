// What the battle scene begins with: the controller of the present mode, and the camera.
#include <map>

#include "engine/draw/Camera.h"
#include "engine/templates/Templates.h"
#include "game/battle/MainBattle.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"

namespace {

std::map<SceneList, BattleControllers::Add>& controllers() {
  // Built at the first call, so that static initializers of other files can register whatever
  // their order.
  static std::map<SceneList, BattleControllers::Add> all;
  return all;
}

BattleControllers::Add next = nullptr;
FORGET([] { next = nullptr; });

}  // namespace

// The first controller of a mode stays; a second one changes nothing and gets false.
bool BattleControllers::Register(SceneList mode, Add add) { return controllers().emplace(mode, add).second; }

void BattleControllers::Next(Add add) { next = add; }

BattleControllers::Add BattleControllers::Of(SceneList mode) {
  // Counts for one battle only and goes before the mode's own controller, whatever the mode;
  // taking it empties it.
  if (next) return std::exchange(next, nullptr);
  auto found = controllers().find(mode);
  return found == controllers().end() ? nullptr : found->second;
}

/// Stands in the battle scene until the battle does.
class MainBattleAdd : public Component {
 public:
  LINK(engine::Camera, mainCamera);

  void created() override {
    SceneList mode = GameManager::Mode;
    if (auto add = BattleControllers::Of(mode)) {
      // Set before the controller is made, so that Now() already gives this mode's rules while add
      // runs.
      BattleRules::SetNow(&BattleRules::Of(mode));
      Node& battle = world().make(nameOf(mode));
      add(battle).AdjustCameraScale(*mainCamera);
    } else if (mode == SceneList::GrayScreen) {
      GameManager::Inst->LoadMainScene();
    } else {
      log::error("the mode {} has no BATTLE_CONTROLLER", nameOf(mode));
      // Scenario_Loop is the way out for other modes; without a controller of its own, loading it
      // again would only lead back here.
      if (GameManager::Inst && mode != SceneList::Scenario_Loop)
        GameManager::Inst->LoadScene(SceneList::Scenario_Loop, false);
    }
    destroy();
  }
};
REGISTER_COMPONENT(MainBattleAdd);
