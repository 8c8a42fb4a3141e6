#pragma once
// A small game for tests: a world in which the game's statics work, and a content folder of its own for templates.
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/frame/TestWorld.h"
#include "game/core/Game.h"

/// Goes after the world, which may still write into it.
struct TestGameFolder {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("torvale-test-{}", getpid());
  TestGameFolder() {
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
  }
  ~TestGameFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
  }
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
