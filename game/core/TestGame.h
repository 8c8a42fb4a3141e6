#pragma once
// A small game for tests: a world in which the game's statics work, and a content folder of its own for templates.
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/frame/TestWorld.h"
#include "game/core/Game.h"

struct TestGame : engine::TestWorld {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("torvale-test-{}", getpid());
  Game* game = nullptr;

  TestGame() {
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    device.content = folder;
    device.player = folder / "player";
    game = &world.part<Game>();
  }
  ~TestGame() {
    std::error_code ignored;  // a last save may still be writing there; the next game clears the rest
    std::filesystem::remove_all(folder, ignored);
  }

  /// Writes the template file of a resource path.
  void addTemplate(const std::string& path, std::string_view xml = "<node/>") {
    std::filesystem::path file = folder / (path + ".xml");
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file) << xml;
  }
};
