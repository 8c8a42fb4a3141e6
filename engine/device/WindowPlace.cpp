/*
 * Works out where the window opens and keeps that in a small text file. What was read is used only
 * if it still fits a screen, else the usual place is. Settling measures how far the window manager
 * shifted the window, and following takes that off again, so it has to come later.
 */
#include "engine/device/WindowPlace.h"

#include <SDL.h>

#include <fstream>

namespace engine {

WindowPlace WindowPlace::usual() {
  SDL_Rect screen{0, 0, 1280, 720};
  SDL_GetDisplayUsableBounds(0, &screen);
  // The height limits the width too: 3440 by 1440 gives 1706 by 959, not 2293 wide.
  int width = std::min(screen.w * 2 / 3, screen.h * 2 / 3 * 16 / 9);
  width = std::clamp(width, std::min(leastWidth, screen.w), screen.w);
  return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, width * 9 / 16};
}

static bool isOnScreen(const WindowPlace& place) {
  constexpr int handle = 100;  // so much of it must be seen to be taken
  SDL_Rect window{place.x, place.y, place.width, place.height}, screen, shown;
  for (int i = 0; i < SDL_GetNumVideoDisplays(); i++)
    if (SDL_GetDisplayUsableBounds(i, &screen) == 0 && place.width <= screen.w && place.height <= screen.h &&
        place.y >= screen.y && SDL_IntersectRect(&window, &screen, &shown) && shown.w >= handle && shown.h >= handle)
      return true;
  return false;
}

WindowPlace WindowPlace::read(const std::filesystem::path& file) {
  WindowPlace kept = usual(), made = kept;
  std::ifstream stream(file);
  if (!(stream >> kept.x >> kept.y >> kept.width >> kept.height >> kept.full >> kept.maximised)) return made;
  if (kept.width >= leastWidth && kept.height >= leastHeight && isOnScreen(kept)) return kept;
  // A refused place still passes on whether the window was full or maximised.
  made.full = kept.full, made.maximised = kept.maximised;
  return made;
}

void WindowPlace::write(const std::filesystem::path& file) const {
  std::ofstream(file) << x << ' ' << y << ' ' << width << ' ' << height << ' ' << full << ' ' << maximised << '\n';
}

// The first call turns "centred" into real coordinates, against which the second measures the
// shift: asked for 100 and found at 108, it is 8.
void WindowPlace::settle(SDL_Window* window) {
  if (SDL_GetWindowFlags(window) & (SDL_WINDOW_FULLSCREEN | SDL_WINDOW_MAXIMIZED)) return;
  int beforeX = x, beforeY = y;
  SDL_GetWindowPosition(window, &x, &y);
  offX = x - beforeX, offY = y - beforeY;
}

void WindowPlace::follow(SDL_Window* window) {
  Uint32 flags = SDL_GetWindowFlags(window);
  full = flags & SDL_WINDOW_FULLSCREEN;
  if (full || flags & SDL_WINDOW_MINIMIZED) return;
  maximised = flags & SDL_WINDOW_MAXIMIZED;
  if (maximised) return;
  SDL_GetWindowPosition(window, &x, &y);
  x -= offX, y -= offY;
  SDL_GetWindowSize(window, &width, &height);
}

}  // namespace engine
