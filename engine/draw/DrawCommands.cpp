// What the driver can show: the screen as it stands, and the pictures of a folder on one sheet.
#include <set>

#include "engine/device/DrivenDevice.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Screen.h"
#include "engine/driver/Driver.h"
#include "engine/frame/World.h"

namespace engine {
namespace {

void save(World& world, const std::string& file) {
  if (!world.part<Screen>().save(file)) throw DriverError("the picture cannot be written");
}

/// Pictures side by side at their natural size, each above its name.
struct Sheet : Drawable {
  std::vector<std::string> paths;
  void draw(Canvas& canvas) override {
    auto& pictures = world().part<Pictures>();
    auto& fonts = world().part<Fonts>();
    const Transform& place = node().transform();
    Vec2 screen = visibleDesign(world().device().screenSize());
    canvas.picture(pictures.get("Atlas/Common/White"), place, Rect::around({0, 0}, screen), *Color::parse("8A9A7B"));
    TextStyle style{.size = 13, .outline = Color::black(), .outlineWidth = 1.5f, .inlineColors = false};
    float left = 16 - screen.x / 2, x = left, y = screen.y / 2 - 12, row = 0;
    for (auto& path : paths) {
      auto& picture = pictures.get(path);
      TextLayout name = fonts.layout(path.substr(path.rfind('/') + 1), style);
      float width = std::max(picture.size.x, name.size.x);
      if (x + width > -left && x > left) x = left, y -= row + 26, row = 0;
      canvas.picture(picture, place, {x, y - picture.size.y, picture.size.x, picture.size.y});
      canvas.text(name, place * Transform{.x = x, .y = y - picture.size.y}, Color::white());
      x += width + 16;
      row = std::max(row, picture.size.y);
    }
  }
};

const DriverCommand shot("shot FILE", [](Driver& driver, Words words) -> Answer {
  std::string file = words.rest();
  save(driver.world(), file);
  return "drawn into " + file;
});

const DriverCommand sheet("pictures FOLDER FILE", [](Driver& driver, Words words) -> Answer {
  std::string folder = words.next(), file = words.rest();
  DrivenDevice device;
  device.content = driver.device().contentFolder();
  device.size = driver.device().screenSize();
  World world(device);
  auto& shown = world.make("sheet").add<Sheet>();
  std::error_code error;
  std::set<std::string> paths;
  for (auto& entry : std::filesystem::directory_iterator(device.content / folder, error))
    if (entry.path().extension() == ".svg") paths.insert(folder + "/" + entry.path().stem().string());
  if (paths.empty()) throw DriverError("there are no pictures in " + folder);
  shown.paths.assign(paths.begin(), paths.end());
  shown.node().setScale(Vec3{1, 1, 1} * (2 / visibleDesign(device.size).y));
  world.part<Cameras>().addRoot(shown.node());
  save(world, file);
  return std::vector<std::string>(paths.begin(), paths.end());
});

}  // namespace
}  // namespace engine
