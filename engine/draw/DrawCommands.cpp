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

/// Pictures side by side, each above its name. However many there are, the sheet is long enough for all of them.
struct Sheet : Drawable {
  // add leaves the place empty and arrange fills it in, which has to happen before draw.
  struct Entry {
    const Picture* picture;
    TextLayout name;
    Rect place;  // from the sheet's upper left corner, downwards
  };
  static constexpr float width = 1280, longest = 4000, margin = 16;
  std::vector<Entry> entries;
  float height = 0;

  void add(const std::string& path, const std::string& name) {
    TextStyle style{.size = 13, .outline = Color::black(), .outlineWidth = 1.5f, .inlineColors = false};
    entries.push_back({&world().part<Pictures>().get(path), world().part<Fonts>().layout(name, style), {}});
  }
  /// At their natural size, or as large as leaves room for the others.
  void arrange() {
    // Halves the longest side allowed to a picture, from 1248 down to 9.75, until the sheet is no
    // higher than `longest`. If even the last try is too high, its layout and height stand.
    for (float most = width - 2 * margin; most > 8; most /= 2) {
      float x = margin, y = margin, row = 0;
      for (auto& [picture, name, place] : entries) {
        Vec2 size = picture->size * std::min(1.f, most / std::max(picture->size.x, picture->size.y));
        float wide = std::max(size.x, name.size.x);
        // An entry too wide for the sheet stays where it is when it is first in its row, as a
        // break there would only add an empty one.
        if (x + wide > width - margin && x > margin) {
          x = margin;
          y += row + 26;
          row = 0;
        }
        place = {x, y, size.x, size.y};
        x += wide + margin;
        row = std::max(row, size.y);
      }
      height = y + row + 26;
      if (height <= longest) return;
    }
  }
  void draw(Canvas& canvas) override {
    const Transform& place = node().transform();
    Vec2 screen = visibleDesign(world().device().screenSize());
    canvas.picture(world().part<Pictures>().get("Atlas/Common/White"), place, Rect::around({0, 0}, screen),
                   *Color::parse("8A9A7B"));
    for (auto& [picture, name, at] : entries) {
      // From the sheet's upper left corner, downwards, to the node's middle, upwards: on 1280 x
      // 720 a place of {16, 16, 100, 50} gives x = -624 and low = 294.
      float x = at.x - screen.x / 2, low = screen.y / 2 - at.y - at.h;
      canvas.picture(*picture, place, {x, low, at.w, at.h});
      canvas.text(name, place * Transform{.x = x, .y = low}, Color::white());
    }
  }
};

const DriverCommand shot("shot FILE\nthe screen as a picture", [](Driver& driver, Words words) -> Answer {
  std::string file = words.rest();
  save(driver.world(), file);
  return "drawn into " + file;
});

const DriverCommand watch(
    "watch SECONDS [COMMAND]\nruns the command, then the game, every frame drawn as in a window: how long the frame's "
    "thread worked for each, in milliseconds, and how many frames passed without a new picture",
    [](Driver& driver, Words words) -> Answer {
      // Half a second is 30 frames; even 0 seconds give one, as `*slowest` below needs an entry to
      // read. `kept` is noted before the run, so that only its growth is reported.
      int frames = std::max(int(std::llround(words.number() * 60)), 1), kept = driver.device().kept;
      auto worked = driver.watch(words.rest(), frames);
      auto slowest = std::ranges::max_element(worked);
      std::string all;
      for (double one : worked) all += fmt::format(" {:.1f}", one);
      return fmt::format("slowest {:.1f} ms, kept {} frames,{}", *slowest, driver.device().kept - kept, all);
    });

const DriverCommand sheet("pictures FOLDER FILE\nall pictures below a folder (Atlas/Common) on one sheet",
                          [](Driver& driver, Words words) -> Answer {
                            std::string folder = words.next(), file = words.rest();
                            // A device and a world of their own keep the sheet out of the running
                            // game, which lends only its content folder.
                            DrivenDevice device;
                            device.content = driver.device().contentFolder();
                            World world(device);
                            auto& shown = world.make("sheet").add<Sheet>();
                            std::error_code error;
                            std::set<std::string> names;
                            auto top = device.content / folder;
                            // With `error` given, a folder that is not there yields no entries in
                            // place of an exception, and so ends in the DriverError below.
                            for (auto& entry : std::filesystem::recursive_directory_iterator(top, error))
                              if (entry.path().extension() == ".svg")
                                names.insert(entry.path().lexically_relative(top).replace_extension().generic_string());
                            if (names.empty()) throw DriverError("there are no pictures in " + folder);
                            for (auto& name : names) shown.add(folder + "/" + name, name);
                            shown.arrange();
                            // Has to follow arrange, which sets the height. With a width of 1280
                            // and at least 720 in height, visibleDesign returns the size itself,
                            // so one unit of the layout is one pixel.
                            device.size = {Sheet::width, std::max(720.f, std::ceil(shown.height))};
                            // Without a camera the interface sees 2 units in height, so at 1280 x
                            // 1500 a scale of 2 / 1500 makes the sheet fill the screen.
                            shown.node().setScale(Vec3{1, 1, 1} * (2 / visibleDesign(device.size).y));
                            // Otherwise the sheet would count as part of the battle, whose 12
                            // units in height would show it at a sixth of its size.
                            world.part<Cameras>().addRoot(shown.node());
                            save(world, file);
                            return std::vector<std::string>(names.begin(), names.end());
                          });

}  // namespace
}  // namespace engine
