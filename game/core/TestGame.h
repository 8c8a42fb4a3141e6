#pragma once
// A small game for tests: a world in which the game's statics work, and a content folder of its own for templates.
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/frame/TestWorld.h"
#include "game/core/Game.h"

/// Outlives the world, which may write into it until its end.
struct TestGameFolder {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("torvale-test-{}", getpid());
  TestGameFolder() {
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
  }
  ~TestGameFolder() { std::filesystem::remove_all(folder); }
};

struct TestGame : TestGameFolder, engine::TestWorld {
  Game* game = nullptr;

  TestGame() {
    device.content = folder;
    device.player = folder / "player";
    game = &world.part<Game>();
  }

  /// Writes the template file of a resource path.
  void addTemplate(const std::string& path, std::string_view xml = "<node/>") {
    std::filesystem::path file = folder / (path + ".xml");
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file) << xml;
  }
};
