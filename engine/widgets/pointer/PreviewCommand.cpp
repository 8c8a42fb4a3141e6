// Shows a template by itself after its first second, for whoever draws screens: only what the file says is seen, in the
// language of the game beside it.
#include "engine/device/DrivenDevice.h"
#include "engine/draw/Screen.h"
#include "engine/driver/Driver.h"
#include "engine/frame/World.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/pointer/Inspect.h"

namespace engine {
namespace {

bool belongsToScreen(Component& component) {
  return dynamic_cast<Area*>(&component) || dynamic_cast<Pin*>(&component) || dynamic_cast<Drawable*>(&component);
}

constexpr float finger = 76, letters = 19;  // in pixels of the design: what a phone's owner can hit, and read

/// What a phone's owner will have trouble with.
void remarks(World& world, std::vector<std::string>& lines) {
  for (auto& one : allShown(world)) {
    if (auto button = one.node->get<Button>()) {
      Vec2 size = button->size() + Vec2{2, 2} * button->reach;
      if (size.x < finger || size.y < finger)
        lines.push_back(fmt::format("remark: {} is {} x {}, a finger needs {}", one.path, size.x, size.y, finger));
    }
    if (auto label = one.node->get<Label>(); label && label->layout().style.size < letters)
      lines.push_back(fmt::format("remark: the letters of {} are {:.0f} high", one.path, label->layout().style.size));
  }
}

const DriverCommand preview("preview PATH FILE\na screen's file by itself", [](Driver& driver, Words words) -> Answer {
  std::string path = words.next(), file = words.rest();
  DrivenDevice device;
  device.content = driver.device().contentFolder();
  device.size = driver.device().screenSize();
  World world(device);
  driver.frames(10);  // the texts come with the game's first ones
  world.part<Texts>().setLookup([&texts = driver.world().part<Texts>()](auto& key) { return texts.find(key); });
  Node& ui = world.make("UI");
  ui.add<InterfaceRoot>();
  {
    World::Building building(world);
    Node* screen = world.part<Templates>().make(path, &ui);
    if (!screen) throw DriverError(fmt::format("{}", fmt::join(world.part<Templates>().check(path), "; ")));
    // The classes of the game would ask for an account, tables and a battle.
    for (auto& component : screen->findAll<Component>())
      if (!belongsToScreen(*component)) component->destroy();
    if (!screen->find<Panel>()) ui.add<Panel>();
    screen->setActive(true);
  }
  for (int i = 0; i < 60; i++) {
    device.passFrames();
    world.frame(false);
  }
  if (!world.part<Screen>().save(file)) throw DriverError("the picture cannot be written");
  std::vector<std::string> lines = world.part<Templates>().check(path);
  for (auto& line : lines) line = "mistake: " + line;
  remarks(world, lines);
  std::string shown = describe(allShown(world));
  for (size_t at = 0, end; (end = shown.find('\n', at)) != shown.npos; at = end + 1)
    lines.push_back(shown.substr(at, end - at));
  return lines;
});

}  // namespace
}  // namespace engine
