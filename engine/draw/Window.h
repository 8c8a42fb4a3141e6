#pragma once
#include <string>

#include "engine/frame/Geometry.h"

struct SDL_Window;

namespace engine {

/// A window that can be drawn into with OpenGL ES 3.0. Its events are taken by whoever runs the application.
class Window {
 public:
  struct Options {
    std::string title = "Torvale";
    Vec2 size{1280, 720};
    bool fullScreen = false;
    bool hidden = false;
  };
  /// Throws std::runtime_error when the system has no screen, or none that can draw.
  explicit Window(const Options& options);
  ~Window();
  Window(const Window&) = delete;

  Vec2 size() const;  ///< in pixels
  void setVerticalSync(bool on);
  void swap();  ///< shows what has been drawn
  SDL_Window* handle() const { return window_; }

  /// Makes sure that something can be drawn into, if only a window that nobody sees: the first call without one opens it
  /// and keeps it until the program ends. It needs no display.
  static void ensureDrawing();

 private:
  SDL_Window* window_ = nullptr;
  void* context_ = nullptr;
};

}  // namespace engine
