#pragma once
// Puts a world on the screen. Only this room calls the graphics library.
#include <filesystem>
#include <memory>

#include "engine/draw/Textures.h"

namespace engine {

class World;

/// Where the time of the last drawn frame went, in microseconds of this thread.
struct DrawTimes {
  float collect = 0;  ///< which drawables a camera shows
  float sort = 0;
  float build = 0;   ///< their draw calls, cutting, outlines
  float submit = 0;  ///< handing the triangles to the driver, which draws them on its own time
  int drawables = 0, triangles = 0, calls = 0;
};

/// `world.part<Screen>()`. The draw step of a frame makes and uses it; without a window it draws into memory.
class Screen {
 public:
  explicit Screen(World& world);
  ~Screen();

  /// Draws the world as it stands into the window whose context is current. The draw step calls it. False while a
  /// picture is still being painted that was never seen before: what the window shows is better than this frame.
  bool draw();
  /// The same into memory, with or without a window. Four bytes for each pixel, the upper row first.
  Pixels shot();
  /// Writes a shot as PNG; false, and a log line, when the file cannot be written.
  bool save(const std::filesystem::path& file);

  const DrawTimes& times() const;
  Textures::Use textures() const;
  /// Pictures are read anew from their files, for a designer at work.
  void reload();

 private:
  struct Store;
  std::unique_ptr<Store> store_;
};

}  // namespace engine
