#include "game/Start.h"

#include "engine/frame/World.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/pointer/Pointer.h"
#include "game/account/Account.h"
#include "game/core/Game.h"
#include "game/tables/texts/LocalizationUI.h"

namespace {

/// What a scene is made of: template files, in this order. What outlives the scenes comes with the first one, and again
/// with every restart; then the new copies remove themselves.
struct Scene {
  const char* name;
  std::vector<const char*> templates;
};
const Scene scenes[] = {
    // The logo comes first: it clears the event bus, on which the copy of the application registers again.
    {"Logo", {"Scenes/Logo", "UI/UICtrl", "Scenes/Application"}},
    {"AppMain", {"Scenes/AppMain"}},
    {"MainBattle", {"Scenes/MainBattle"}},
    {"GuildRaidTest", {"Scenes/GuildRaidTest"}},  // for the makers: the game never goes there
};

}  // namespace

void startGame(engine::World& world) {
  world.part<Game>();
  world.part<engine::Pointer>().secondTap = 0.35f;
  world.part<engine::Texts>().setLookup([](const std::string& key) { return LocalizationUI::GetUiText(key); });
  for (const Scene& scene : scenes)
    world.addScene(scene.name, [&scene](engine::World& made) {
      for (const char* path : scene.templates) made.part<engine::Templates>().make(path);
    });
  world.loadScene("Logo");
}

void leaveGame(const std::function<void()>& frame) {
  engine::Task<> saved = Account::LastSave();
  while (!saved.done()) frame();
}
