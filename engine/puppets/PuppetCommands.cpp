// What the driver can show of a puppet: skins side by side, or all clips of one skin, moment after moment.
#include "engine/device/DrivenDevice.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Text.h"
#include "engine/driver/Driver.h"
#include "engine/frame/World.h"
#include "engine/motion/DataFiles.h"
#include "engine/puppets/Puppet.h"

namespace engine {
namespace {

struct Ground : Drawable {
  float width = 0, height = 0;
  std::vector<std::pair<std::string, Vec2>> names;
  void draw(Canvas& canvas) override {
    const Transform& place = node().transform();
    // Cells run downwards from the node, row by row, so the rectangle starts at minus height and
    // its upper edge lies at 0.
    canvas.picture(world().part<Pictures>().get("Atlas/Common/White"), place, {0, -height, width, height},
                   *Color::parse("8A9A7B"));
    TextStyle style{.size = 24, .outline = Color::black(), .outlineWidth = 2, .inlineColors = false};
    for (auto& [name, at] : names)
      canvas.text(world().part<Fonts>().layout(name, style),
                  place * Transform::of({at.x, at.y, 0}, 0, {0.01f, 0.01f, 1}), Color::white());
  }
};

const DriverCommand sheet("puppet PATH FILE [SKIN...]", [](Driver& driver, Words words) -> Answer {
  std::string path = words.next(), file = words.next();
  std::vector<std::string> skins;
  while (!words.empty()) skins.push_back(words.next());
  constexpr int moments = 8;
  constexpr Vec2 cell{3.2f, 3.2f};
  DrivenDevice device;
  device.content = driver.device().contentFolder();
  World world(device);
  auto& ground = world.make("ground").add<Ground>();
  ground.layer = Layer::BottomEffect;
  auto data = world.part<DataFiles<PuppetData>>().get(path);
  // Problems in the file do not stop the picture: they come back as lines of the answer once it is
  // saved.
  std::vector<std::string> lines = world.part<DataFiles<PuppetData>>().problems(path);
  // A comma list such as "red,dyed" counts as one skin here and passes as soon as one of its names
  // exists.
  for (auto& skin : skins)
    if (!data->skinOf(skin)) throw DriverError(path + " has no skin " + skin);
  if (skins.empty())
    for (auto& one : data->skins) skins.push_back(one->name());
  // Puts one puppet into the cell with this index, eight to a row. Index 10 gives column 2 and row
  // 1, so the corner is at 6.4, -3.2 and the puppet stands at 8.0, -6.05, in the middle and a
  // little above the lower edge.
  auto add = [&](size_t index, const std::string& name, const std::string& looks, std::string_view clip, float time) {
    Vec2 corner{float(index % moments) * cell.x, -float(index / moments) * cell.y};
    World::Building building(world);
    Node& node = world.make("puppet");
    node.setPosition({corner.x + cell.x / 2, corner.y - cell.y + 0.35f, 0});
    auto& puppet = node.add<Puppet>();
    puppet.file = path;
    puppet.layer = Layer::Unit;
    puppet.skinNames = looks;
    puppet.firstClip = clip;
    puppet.firstLoops = false;
    // For a moment at 0.5 s the speed is 30, and a frame of a sixtieth of a second then moves the
    // clip by 0.5 s. At 0 the puppet keeps its first pose.
    puppet.speed = time * 60;  // reached in the one frame that runs
    if (!name.empty()) ground.names.emplace_back(name, Vec2{corner.x + 0.1f, corner.y - 0.05f});
  };
  size_t count = 0;
  // Several skins get one cell each, at the start of "idle". With one skin or none, each clip
  // fills a row of its own.
  if (skins.size() > 1)
    for (auto& skin : skins) add(count++, skin, skin, "idle", 0);
  else
    for (auto& clip : data->clips)
      for (int i = 0; i < moments; i++, count++) {
        // Dividing by 7 puts the last cell exactly on the end: a clip of 0.7 s is shown at 0, 0.1
        // and so on up to 0.7.
        float time = clip.seconds() * float(i) / float(moments - 1);
        add(count, i ? fmt::format("{:.2f}", time) : clip.name, skins.empty() ? "" : skins[0], clip.name, time);
      }
  if (!count) throw DriverError(path + " has nothing to show");
  ground.width = cell.x * float(std::min<size_t>(count, moments));
  // Rounds up to whole rows: 10 cells give 17 / 8, which is 2.
  ground.height = cell.y * float((count + moments - 1) / moments);
  device.size = Vec2{ground.width, ground.height} * 62;
  Node& eye = world.make("camera");
  eye.setPosition({ground.width / 2, -ground.height / 2, 0});
  eye.add<Camera>().size = ground.height / 2;
  device.passFrames();
  world.frame(false);
  if (!world.part<Screen>().save(file)) throw DriverError("the picture cannot be written");
  return lines;
});

}  // namespace
}  // namespace engine
