#pragma once
// The interface for tests: the real templates, pictures and texts, and a hand that presses. Templates of the test's own
// are added beside them with addTemplate.
#include "engine/device/Files.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/pointer/Inspect.h"
#include "game/core/TestGame.h"
#include "game/core/text/ReadLocalJsonData.h"
#include "game/ui/BasePanel.h"
#include "game/ui/UICtrl.h"

/// A panel of which a test only wants to know that it is open.
struct PlainTestPanel : BasePanel {};
REGISTER_COMPONENT(PlainTestPanel);

struct TestPanels : TestGame {
  TestPanels() {
    namespace fs = std::filesystem;
    fs::path content = programFolder() / "../../content";
    device.data = programFolder() / "data";
    for (auto& entry : fs::directory_iterator(content))
      if (entry.path().filename() != "UI")
        fs::create_directory_symlink(fs::canonical(entry), folder / entry.path().filename());
    fs::copy(content / "UI", folder / "UI", fs::copy_options::recursive);
    ReadLocalJsonData::CreateSheetList();
    world.part<Templates>().make("UI/UICtrl");
    frames();
    logged.clear();
  }

  /// A template that replaces another one is newer, however quick the test is.
  void addTemplate(const std::string& path, std::string_view xml = "<node/>") {
    TestGame::addTemplate(path, xml);
    std::filesystem::last_write_time(folder / (path + ".xml"),
                                     std::filesystem::file_time_type::clock::now() + std::chrono::seconds(++templates));
  }
  int templates = 0;
  /// Builds a panel that the test needs, in place of the real one if there is any.
  void addPanel(UI_PANEL panel, std::string_view inside = {}) {
    addTemplate(std::string(PanelControl::GetDescription(panel)->path),
                fmt::format("<panel class='PlainTestPanel'>{}</panel>", inside));
  }

  UICtrl& ui() { return *UICtrl::Inst; }
  bool isOpen(UI_PANEL panel) { return ui().IsActivePanel(panel); }

  // What a player does, by the names that Inspect.h knows.
  Vec2 placeOf(const std::string& name) {
    auto found = findShown(world, name);
    if (found.empty()) throw std::runtime_error(name + " does not show:\n" + describe(allShown(world)));
    if (std::string cover = whatCovers(found[0]); !cover.empty())
      throw std::runtime_error(name + " lies below " + cover);
    return found[0].rect.centre();
  }
  void hand(InputEvent::Kind kind, Vec2 at) {
    device.events.push_back({kind, at});
    frames();
  }
  void press(const std::string& name) { hand(InputEvent::Kind::press, placeOf(name)); }
  void release() { hand(InputEvent::Kind::release, world.input().pointer); }
  void click(const std::string& name) { press(name), release(), frames(); }
  void back() { ui().BackBtnCtrl(), frames(); }
  /// In whole frames.
  void run(double seconds) { frames(int(std::lround(seconds * 60))); }
  /// What it says, as a player reads it; empty when it does not show.
  std::string textOf(const std::string& name) {
    auto found = findShown(world, name);
    return found.empty() ? "" : found[0].text;
  }
  std::vector<std::string> errors() {
    std::vector<std::string> all;
    for (auto& entry : logged)
      if (entry.level != log::Level::info) all.push_back(entry.message);
    return all;
  }
};
