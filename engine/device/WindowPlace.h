#pragma once
#include <filesystem>

struct SDL_Window;

namespace engine {

/// Where a window stood when the game ended, and whether it filled the screen: the next start finds it there again.
struct WindowPlace {
  static constexpr int leastWidth = 640, leastHeight = 360;

  int x, y, width, height;
  bool full = false, maximised = false;
  /// Window managers differ in whether a place is that of the frame or of what it frames: how far off the window came
  /// to stand. Without that it would wander a little with each start.
  int offX = 0, offY = 0;

  /// In the middle, two thirds of the screen.
  static WindowPlace usual();
  /// As it was written, unless there is no such file, or no screen there any more.
  static WindowPlace read(const std::filesystem::path& file);
  void write(const std::filesystem::path& file) const;
  /// To be called with a new window, and again when it stands.
  void settle(SDL_Window* window);
  /// Takes what the window shows now. A full one keeps the size that it has otherwise.
  void follow(SDL_Window* window);
};

}  // namespace engine
