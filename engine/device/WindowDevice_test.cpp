/*
 * Drives a real WindowDevice without a screen or sound card and checks what the game gets to
 * notice. Made-up SDL events go into SDL's queue, mostly from steps that run inside a frame, and a
 * component records what reaches a later one. For sound, SDL's disk driver writes the samples to a
 * file, which the tests measure or read back. The environment variables choose the drivers and
 * folders, so they must be set before the device is built.
 */
#include "engine/device/WindowDevice.h"

#include <SDL.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <atomic>
#include <fstream>
#include <thread>

#include "engine/device/DrivenDevice.h"
#include "engine/frame/World.h"

namespace engine::window_test {

/// Writes down what a frame hears, and runs one scripted step in each.
struct Player : Component {
  std::vector<std::string> heard;
  // One step runs per frame, after that frame's events were written down, so what a step pushes is
  // heard in a later frame.
  std::deque<std::function<void()>> steps;
  void update() override {
    using Kind = InputEvent::Kind;
    for (auto& event : world().input().events) {
      auto at = [&] { return fmt::format(" {} {}", event.position.x, event.position.y); };
      switch (event.kind) {
        case Kind::press:
          heard.push_back("press" + at());
          break;
        case Kind::move:
          heard.push_back("move" + at());
          break;
        case Kind::release:
          heard.push_back("release" + at());
          break;
        case Kind::wheel:
          heard.push_back(fmt::format("wheel {}", event.wheel));
          break;
        case Kind::backDown:
          heard.push_back("back");
          break;
        case Kind::backUp:
          heard.push_back("back up");
          break;
        case Kind::text:
          heard.push_back("text " + event.text);
          break;
        case Kind::editing:
          heard.push_back("editing " + event.text);
          break;
        case Kind::erase:
          heard.push_back("erase");
          break;
        case Kind::eraseNext:
          heard.push_back("erase next");
          break;
        case Kind::left:
          heard.push_back("left");
          break;
        case Kind::right:
          heard.push_back("right");
          break;
        case Kind::home:
          heard.push_back("home");
          break;
        case Kind::end:
          heard.push_back("end");
          break;
        case Kind::enter:
          heard.push_back("enter");
          break;
      }
    }
    // An empty queue is the way out: the frame after the last step ends the run.
    if (steps.empty()) return world().device().quit();
    std::exchange(steps.front(), nullptr)();
    steps.pop_front();
  }
  // Atomic because the main thread sets it while the helper thread of the first test polls it.
  std::atomic<bool> away = false;
  void focusLost() override { heard.push_back("focus lost"), away = true; }
  void focusRegained() override { heard.push_back("focus regained"); }
};

// Motion and button events are different members of SDL's union, so only the one that the type
// names is filled. The y counts from the top, as SDL has it.
void mouse(Uint32 type, int button, int x, int y) {
  SDL_Event event{};
  event.type = type;
  if (type == SDL_MOUSEMOTION) {
    event.motion.x = x;
    event.motion.y = y;
  } else {
    event.button.button = Uint8(button);
    event.button.x = x;
    event.button.y = y;
  }
  SDL_PushEvent(&event);
}
void key(Uint32 type, SDL_Keycode code) {
  SDL_Event event{};
  event.type = type;
  event.key.keysym.sym = code;
  SDL_PushEvent(&event);
}
void text(const char* what) {
  SDL_Event event{};
  event.type = SDL_TEXTINPUT;
  SDL_strlcpy(event.text.text, what, sizeof event.text.text);
  SDL_PushEvent(&event);
}
// This only queues the message, which SDL allows from another thread too, so the helper threads
// can call it while the main thread waits.
void window(Uint8 what) {
  SDL_Event event{};
  event.type = SDL_WINDOWEVENT;
  event.window.event = what;
  SDL_PushEvent(&event);
}

TEST(WindowDevice, turnsWhatTheSystemTellsIntoInputAndFocus) {
  DrivenDevice other;  // lends its folder
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  setenv("XDG_DATA_HOME", other.playerFolder().c_str(), 1);
  WindowDevice device(
      {.name = "Test", .version = "1.2.3", .content = "content", .data = {}, .width = 800, .height = 600});
  // The name of the game becomes a folder of its own below XDG_DATA_HOME.
  EXPECT_EQ(device.playerFolder(), other.playerFolder() / "Test/");
  World world(device);
  auto& player = world.make("player").add<Player>();
  std::uint64_t hiddenAt = 0;
  player.steps = {
      [] { mouse(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 10, 20), mouse(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_RIGHT, 5, 5); },
      [] {
        // Two moves in one frame come out as one, at the last place: only "move 50 540" is
        // expected.
        mouse(SDL_MOUSEMOTION, 0, 30, 40), mouse(SDL_MOUSEMOTION, 0, 50, 60),
            mouse(SDL_MOUSEBUTTONUP, SDL_BUTTON_LEFT, 50, 60);
      },
      [] { key(SDL_KEYDOWN, SDLK_ESCAPE), key(SDL_KEYDOWN, SDLK_ESCAPE), key(SDL_KEYUP, SDLK_ESCAPE), text("lost"); },
      [] { key(SDL_KEYDOWN, SDLK_SPACE); },
      [&] {
        // Typing is switched on here, so this text arrives, while "lost" two steps earlier was
        // dropped.
        device.setTyping(true, {0, 0, 100, 30}), text("Ä"), key(SDL_KEYDOWN, SDLK_BACKSPACE),
            key(SDL_KEYDOWN, SDLK_RETURN);
      },
      [&] { device.setTyping(false, {}), mouse(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 1, 1); },
      [&] { hiddenAt = world.time().frame, window(SDL_WINDOWEVENT_MINIMIZED); },
      [] {},
  };
  // Nothing runs while the window is away, so somebody else has to bring it back.
  std::thread friendly([&player] {
    while (!player.away) std::this_thread::sleep_for(std::chrono::milliseconds(5));
    // Time in which frames would run if hiding did not stop them. They would use up the script and
    // quit before the window is back, and "focus regained" would be missing.
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    window(SDL_WINDOWEVENT_RESTORED);
  });
  device.run(world);
  friendly.join();
  // Heights are turned over, as the window is 600 high: 20 from the top is 580 from the bottom.
  // The right button leaves no trace, and the second Escape without a release adds no second
  // "back". The button pressed at 1 599 is still down when the window goes away, so its release is
  // supplied after the return. Quitting counts as losing focus once more.
  EXPECT_THAT(player.heard, testing::ElementsAre("press 10 580", "move 50 540", "release 50 540", "back", "back up",
                                                 "text  ", "text Ä", "erase", "enter", "press 1 599", "focus lost",
                                                 "focus regained", "release 1 599", "focus lost"));
  // After the frame that hid the window come just two: one for the empty step and one that finds
  // no step left and quits.
  EXPECT_EQ(world.time().frame, hiddenAt + 2);
}

/// While it lives, a window's sound goes into a file.
struct SoundFile {
  DrivenDevice other;  // lends its folder
  // Members are initialised in the order of their declaration, so the device that lends the folder
  // has to stand above this.
  std::filesystem::path path = other.playerFolder() / "heard";
  SoundFile() {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("XDG_DATA_HOME", other.playerFolder().c_str(), 1);
    setenv("SDL_AUDIODRIVER", "disk", 1);
    take(path);
  }
  ~SoundFile() {
    unsetenv("SDL_DISKAUDIOFILE");
    // The variables belong to the whole process, so a later test would otherwise write its sound
    // to a file as well.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
  }
  // SDL reads the name when it opens the sound device. A change does not touch a device that is
  // already open, only the next one.
  static void take(const std::filesystem::path& file) { setenv("SDL_DISKAUDIOFILE", file.c_str(), 1); }
};

TEST(WindowDevice, playsOnWhereTheSoundWentWhenItsDeviceHasGone) {
  SoundFile file;
  SoundFile::take("/dev/full");  // takes nothing, which SDL understands as a device that was unplugged
  WindowDevice device({.name = "Test", .version = "1.2.3", .content = "content", .data = {}});
  World world(device);
  ASSERT_TRUE(device.startSound(44100, [](std::span<float> stereo) { std::ranges::fill(stereo, 0.25f); }));
  // Sound was started on the other file, so bytes can turn up in this one only if the device was
  // opened anew.
  SoundFile::take(file.path);
  std::uintmax_t heard = 0;
  world.during(Step::update, [&] {
    std::error_code none;
    heard = std::filesystem::exists(file.path) ? std::filesystem::file_size(file.path, none) : 0;
    // The ten seconds keep a failure from hanging: the run ends and the size of zero fails below.
    if (heard > 0 || world.time().real > 10) device.quit();
  });
  device.run(world);
  device.stopSound();
  EXPECT_GT(heard, 0u);
}

// Broken off in the middle of a wave, music clicks whenever the window is put away.
TEST(WindowDevice, fadesWhileItsWindowIsAway) {
  SoundFile file;
  std::vector<float> samples;
  {
    // The inner block ends the device, and with it the writing, before the file is read.
    WindowDevice device({.name = "Test", .version = "1.2.3", .content = "content", .data = {}});
    World world(device);
    // A constant tone has no steps of its own, so a jump in the file comes from starting, stopping
    // or fading.
    ASSERT_TRUE(device.startSound(44100, [](std::span<float> stereo) { std::ranges::fill(stereo, 0.25f); }));
    std::atomic<bool> isAway = false, isBack = false;
    double back = 0;
    world.during(Step::update, [&] {
      // The exchange lets the message go out once, though the condition holds in later frames too.
      if (world.time().real > 0.2 && !isAway.exchange(true)) window(SDL_WINDOWEVENT_MINIMIZED);
      if (isBack && back == 0) back = world.time().real;
      // Half a second after the return leaves time to fade in again.
      if (back > 0 && world.time().real > back + 0.5) device.quit();
    });
    std::thread friendly([&] {
      while (!isAway) std::this_thread::sleep_for(std::chrono::milliseconds(5));
      std::this_thread::sleep_for(std::chrono::milliseconds(300));
      window(SDL_WINDOWEVENT_RESTORED);
      isBack = true;
    });
    device.run(world);
    friendly.join();
    device.stopSound();
  }
  samples.resize(std::filesystem::file_size(file.path) / sizeof(float));
  std::ifstream(file.path, std::ios::binary)
      .read(reinterpret_cast<char*>(samples.data()), std::streamsize(samples.size() * sizeof(float)));
  float step = 0;
  // Left and right samples alternate, so the one before in the same channel lies two back.
  for (size_t i = 2; i < samples.size(); i++) step = std::max(step, std::abs(samples[i] - samples[i - 2]));
  // From 0.25 to silence in steps below 0.01 takes more than 25 samples of a channel.
  EXPECT_LT(step, 0.01f);
  // The window is away for about 300 ms, some 26000 samples at 44100 a second in stereo, so 1000
  // asks for little.
  EXPECT_GT(std::ranges::count(samples, 0.f), 1000) << "it was heard all the time";
  // The search for the full tone begins at the first silence, so what was loud before it does not
  // count.
  const auto silence = std::ranges::find(samples, 0.f);
  EXPECT_NE(std::find(silence, samples.end(), 0.25f), samples.end()) << "it did not come back";
}

}  // namespace engine::window_test
