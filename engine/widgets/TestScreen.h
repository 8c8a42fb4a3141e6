#pragma once
// A small interface for tests: panels from texts, and a hand that presses and drags in pixels of the design, counted
// from the middle of the screen.
#include <unistd.h>

#include <fstream>

#include "engine/frame/TestWorld.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/pointer/Inspect.h"

namespace engine {

struct TestScreen : TestWorld {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("screen{}", getpid());
  Node& ui = node("UI");
  InterfaceRoot& root = ui.add<InterfaceRoot>();
  int files = 0;

  TestScreen() {
    device.content = folder;
    std::filesystem::create_directories(folder);
  }
  ~TestScreen() { std::filesystem::remove_all(folder); }

  /// Builds a panel from the text of a template file, shows it and runs the layout.
  Node& open(const std::string& xml) {
    std::string path = "Screen" + std::to_string(files++);
    std::ofstream(folder / (path + ".xml")) << xml;
    Node* made = world.part<Templates>().make(path, &ui);
    if (!made) throw std::runtime_error("the template cannot be built");
    frames();
    return *made;
  }
  /// A small picture: one plain rectangle.
  void picture(const std::string& path, int width, int height) {
    std::filesystem::create_directories((folder / path).parent_path());
    std::ofstream(folder / (path + ".svg")) << fmt::format(
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{1}" viewBox="0 0 {0} {1}"><rect width="{0}" height="{1}" fill="#fff"/></svg>)",
        width, height);
  }

  Vec2 pixel(Vec2 at) const { return device.size * 0.5f + at * (device.size.y / root.size().y); }
  void hand(InputEvent::Kind kind, Vec2 at) {
    device.events.push_back({kind, pixel(at)});
    frames();
  }
  void press(Vec2 at) { hand(InputEvent::Kind::press, at); }
  void move(Vec2 at) { hand(InputEvent::Kind::move, at); }
  void release(Vec2 at) { hand(InputEvent::Kind::release, at); }
  void click(Vec2 at) { press(at), release(at); }
  /// In steps of one frame each, without letting go.
  void drag(Vec2 from, Vec2 to, int steps = 10) {
    press(from);
    for (int i = 1; i <= steps; i++) move(from + (to - from) * (float(i) / float(steps)));
  }
  void type(InputEvent::Kind kind, std::string text = {}) {
    device.events.push_back({kind, {}, 0, std::move(text)});
    frames();
  }
};

}  // namespace engine
