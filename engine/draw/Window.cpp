#include "engine/draw/Window.h"

#include <stdexcept>

#include <SDL.h>

#if __has_feature(address_sanitizer)
#include <sanitizer/lsan_interface.h>
#else
static void __lsan_disable() {}
static void __lsan_enable() {}
#endif

namespace engine {
namespace {

/// Graphics drivers never give back what they take at their start; nothing of ours is made in here.
struct WithoutLeakTracking {
  WithoutLeakTracking() { __lsan_disable(); }
  ~WithoutLeakTracking() { __lsan_enable(); }
};

}  // namespace

Window::Window(const Options& options) {
  WithoutLeakTracking guard;
  auto fail = [](const char* what) { throw std::runtime_error(fmt::format("{}: {}", what, SDL_GetError())); };
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("no screen");
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
  unsigned flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  if (options.fullScreen) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
  if (options.hidden) flags |= SDL_WINDOW_HIDDEN;
  window_ = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(options.size.x),
                             int(options.size.y), flags);
  if (window_) context_ = SDL_GL_CreateContext(window_);
  if (!context_) {
    if (window_) SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    fail("nothing can be drawn");
  }
}

Window::~Window() {
  SDL_GL_DeleteContext(context_);
  SDL_DestroyWindow(window_);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

Vec2 Window::size() const {
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(window_, &width, &height);
  return {float(width), float(height)};
}

void Window::setVerticalSync(bool on) { SDL_GL_SetSwapInterval(on ? 1 : 0); }
void Window::swap() { SDL_GL_SwapWindow(window_); }

void Window::ensureDrawing() {
  if (SDL_GL_GetCurrentContext()) return;
  // SDL's "offscreen" driver draws through EGL without a display; its "dummy" driver cannot draw at all.
  // It is never closed: unloading a driver at the end of the program does more harm than good.
  static Window* hidden = [] {
    const char* wanted = SDL_getenv("SDL_VIDEODRIVER");
    if (!SDL_WasInit(SDL_INIT_VIDEO) && (!wanted || std::string_view(wanted) == "dummy"))
      SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    try {
      return new Window({.hidden = true});
    } catch (const std::runtime_error&) {
      SDL_ResetHint(SDL_HINT_VIDEODRIVER);  // a system without that driver may have a display
      return new Window({.hidden = true});
    }
  }();
  SDL_GL_MakeCurrent(hidden->window_, hidden->context_);
}

}  // namespace engine
