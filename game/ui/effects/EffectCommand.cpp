// Effects on one sheet, for whoever makes them: each template of a folder in a row of its own, moment after moment, in
// the measure of the battle.
#include <algorithm>

#include "engine/device/DrivenDevice.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Text.h"
#include "engine/driver/Driver.h"
#include "engine/motion/Particles.h"
#include "engine/templates/Templates.h"
#include "game/core/Prelude.h"

namespace {

// The list has to ascend: its last entry sets how long the sheet runs, and at 60 frames a second
// 96 of them are 1.6 s.
constexpr int moments[] = {2, 5, 9, 15, 26, 42, 66, 96};  // frames since the beginning
constexpr int last = moments[std::size(moments) - 1], longest = 600;
constexpr Vec2 cell{3.2f, 3.2f};

struct Ground : Drawable {
  std::vector<std::string> names;
  void draw(Canvas& canvas) override {
    const char* lands[] = {"Atlas/Background/Meadow_Ground", "Atlas/Background/Canyon_Ground",
                           "Atlas/Background/Ruins_Ground"};
    TextStyle style{.size = 24, .outline = Color::black(), .outlineWidth = 2, .inlineColors = false};
    const Transform& place = node().transform();
    for (size_t row = 0; row < names.size(); row++) {
      // Rows go down from 0, as y grows upward: the second begins at -3.2, the third at -6.4.
      float top = -float(row) * cell.y;
      canvas.picture(world().part<Pictures>().get(lands[row % 3]), place,
                     {0, top - cell.y, cell.x * float(std::size(moments)), cell.y}, Color::white(),
                     {0, 0.5f, 0.9f, 0.4f});
      canvas.text(world().part<Fonts>().layout(names[row], style),
                  place * Transform::of({0.1f, top - 0.05f, 0}, 0, {0.01f, 0.01f, 1}), Color::white());
    }
  }
};

size_t particlesOf(const Node& effect) {
  size_t count = 0;
  for (auto& particles : effect.findAll<Particles>(false)) count += particles->count();
  return count;
}

/// How long it lives, and how much of it there is at once.
std::string measured(const std::filesystem::path& content, const std::string& path) {
  // Each template gets a device and a world of its own, so that nothing but this effect is timed
  // and counted.
  DrivenDevice device;
  device.content = content;
  World world(device);
  Ref<Node> effect = world.part<Templates>().make(path);
  size_t most = 0;
  int frames = 0;
  // The reference turns empty once the effect is gone, which ends the loop. One that goes in its
  // 30th frame leaves frames at 30, so 0.50 s; one still there after 600 frames counts as staying.
  for (; effect && frames < longest; frames++) {
    device.passFrames();
    world.frame(false);
    // The frame just passed may have ended the effect, so it is looked at again before counting.
    if (effect) most = std::max(most, particlesOf(*effect));
  }
  return fmt::format("{} {}, {} particles", path,
                     effect ? "stays" : fmt::format("ends after {:.2f} s", float(frames) / 60), most);
}

const DriverCommand sheet(
    "effects PATH FILE [SPEED]\nan effect of the battle, or all of a folder (Effects/Hit), moment after moment",
    [](Driver& driver, Words words) -> Answer {
      std::string wanted = words.next(), file = words.next();
      float speed = words.empty() ? 0 : float(words.number());
      DrivenDevice device;
      device.content = driver.device().contentFolder();
      World world(device);
      auto& templates = world.part<Templates>();
      auto& ground = world.make("ground").add<Ground>();
      ground.layer = Layer::BottomEffect;
      // The slash keeps a folder from matching others that only begin alike: Effects/Hit takes
      // Effects/Hit/A but not Effects/Hits/A.
      for (auto& path : templates.paths())
        if (path == wanted || path.starts_with(wanted + "/")) ground.names.push_back(path);
      if (ground.names.empty()) throw DriverError("there is no template " + wanted);

      struct Shown {
        Ref<Node> node;
        Vec2 end;
      };
      std::vector<Shown> shown;
      // All columns share one run and are seen at its last frame, so the youngest are made last:
      // the column for 96 at frame 0, the column for 2 at frame 94.
      for (int frame = 0; frame <= last; frame++) {
        for (size_t column = 0; column < std::size(moments); column++)
          for (size_t row = 0; frame == last - moments[column] && row < ground.names.size(); row++)
            shown.push_back(
                {templates.make(ground.names[row]), {(float(column) + 0.5f) * cell.x, -(float(row) + 0.62f) * cell.y}});
        // Moving effects arrive in their cell just at the last frame. With a speed of 3, one
        // second before the end, at frame 36, they are 3 to the left of it. Those that ended
        // meanwhile are skipped.
        for (auto& one : shown)
          if (one.node) one.node->setPosition({one.end.x - speed * float(last - frame) / 60, one.end.y, -5});
        device.passFrames();
        world.frame(false);
      }

      Vec2 size{cell.x * float(std::size(moments)), cell.y * float(ground.names.size())};
      // 60 pixels to a unit: one row of eight cells is 25.6 by 3.2 units, so 1536 by 192 pixels.
      // The camera stands in the middle of the sheet and takes half its height as size.
      device.size = size * 60;
      Node& eye = world.make("camera");
      eye.setPosition({size.x / 2, -size.y / 2, 0});
      eye.add<Camera>().size = size.y / 2;
      if (!world.part<Screen>().save(file)) throw DriverError("the picture cannot be written");

      std::vector<std::string> lines;
      for (auto& path : ground.names) {
        lines.push_back(measured(device.content, path));
        for (auto& problem : templates.check(path)) lines.push_back("mistake: " + problem);
      }
      return lines;
    });

}  // namespace
