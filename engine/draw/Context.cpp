#include "engine/draw/Context.h"

#include <stdexcept>

#include <SDL.h>

// Graphics drivers never give back what they take at their start; the leak checker must not count it.
extern "C" void __lsan_disable() __attribute__((weak));
extern "C" void __lsan_enable() __attribute__((weak));

namespace engine {
namespace {

SDL_Window* window = nullptr;  // never closed: unloading a driver at the end of a program does more harm than good
SDL_GLContext context = nullptr;

bool open() {
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  window = SDL_CreateWindow("", 0, 0, 64, 64, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
  context = window ? SDL_GL_CreateContext(window) : nullptr;
  if (context) return true;
  if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  return false;
}

}  // namespace

void ensureDrawingContext() {
  if (SDL_GL_GetCurrentContext()) return;
  if (!context) {
    if (__lsan_disable) __lsan_disable();
    // SDL's "offscreen" driver draws through EGL without a display; its "dummy" driver cannot draw. A build of SDL
    // without the first may still find a display.
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    bool opened = open();
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    if (!opened) opened = open();
    if (__lsan_enable) __lsan_enable();
    if (!opened) throw std::runtime_error(fmt::format("nothing can be drawn: {}", SDL_GetError()));
  }
  SDL_GL_MakeCurrent(window, context);
}

}  // namespace engine
