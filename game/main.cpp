// The game in its window. It has no command line; ./drive plays it from a script.
#include <SDL_main.h>

#include <chrono>
#include <cstdio>
#include <exception>
#include <thread>

#include "engine/device/Files.h"
#include "engine/device/WindowDevice.h"
#include "engine/frame/World.h"
#include "game/Start.h"

// The device is made before the world that uses it, and as locals they go in the opposite order,
// so the world has its device to the last.
int main(int, char**) {
  try {
    const auto built = engine::programFolder();
    engine::WindowDevice device({.name = "Torvale",
                                 .version = gameVersion,
                                 .content = built / "../../content",
                                 .data = built / "data",
                                 .icon = built / "../../content/Atlas/Start/Icon_App.svg"});
    if (device.player() > 1)
      std::printf("Torvale is running already. This is player %d, who has a game of his own.\n", device.player());
    engine::World world(device);
    startGame(world);
    device.run(world, [&world] {
      // leaveGame gets a step that runs one frame and then sleeps a millisecond, so whoever
      // repeats it while waiting does not keep a processor core busy.
      leaveGame([&world] {
        world.frame(false);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
      });
    });
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "Torvale cannot start: %s\n", error.what());
    return 1;
  }
}
