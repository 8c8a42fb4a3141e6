#include "engine/device/WindowDevice.h"

#include <SDL.h>
#include <SDL_image.h>

#include <atomic>
#include <clocale>
#include <csignal>
#include <ctime>
#include <fstream>
#include <thread>

#include "engine/device/FramePace.h"
#include "engine/device/HeldFolder.h"
#include "engine/device/LostScreen.h"
#include "engine/device/WindowPlace.h"
#include "engine/frame/Log.h"
#include "engine/frame/World.h"

// The graphics driver keeps memory of its own until the end; the leak checker must not count it.
extern "C" void __lsan_disable() __attribute__((weak));
extern "C" void __lsan_enable() __attribute__((weak));

namespace engine {

static constexpr std::int64_t second = 1'000'000'000;

/// The terminal that the game was started in was closed. The other signals that ask a program to end reach SDL.
static volatile std::sig_atomic_t hungUp = 0;

struct WindowDevice::Machine {
  Settings settings;
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  std::optional<HeldFolder> player;
  WindowPlace place = {};
  bool placeKept = false;  ///< whether the next start finds it again
  std::vector<InputEvent> events;
  FramePace pace;
  int frameRate = 60;
  bool visible = true, quit = false, typing = false;
  bool pressed = false, backHeld = false, keepsPicture = false;
  Vec2 pointer;
  SDL_AudioDeviceID sound = 0;
  int samplesPerSecond = 0;
  std::atomic<bool> isQuiet = false;
  std::atomic<float> loudness = 0;  // follows it, on the device's thread
  std::int64_t nextSound = 0;       // when to look for another device, while none plays
  std::int64_t unheard = 0;         // until when what nobody hears was mixed
  std::function<void(std::span<float>)> fill;

  ~Machine() {
    if (sound) SDL_CloseAudioDevice(sound);
    if (context) SDL_GL_DeleteContext(context);
    if (window) SDL_DestroyWindow(window);
  }

  /// SDL counts from the upper left corner, on some screens in larger units than pixels.
  Vec2 pixel(int x, int y) const {
    int width = 1, height = 1, across = 1, down = 1;
    SDL_GetWindowSize(window, &width, &height);
    SDL_GL_GetDrawableSize(window, &across, &down);
    return {float(x) * float(across) / float(width), float(down) - float(y) * float(down) / float(height)};
  }

  void add(InputEvent::Kind kind, Vec2 at = {}, std::string text = {}) {
    events.push_back({kind, at, 0, std::move(text)});
  }

  void show(bool on) {
    if (visible == on) return;
    visible = on;
    // Nobody tells us about a release that happens out of sight.
    if (!on && std::exchange(pressed, false)) add(InputEvent::Kind::release, pointer);
    if (!on && std::exchange(backHeld, false)) add(InputEvent::Kind::backUp);
    if (!sound) return;
    on ? void(isQuiet = false) : fade();
    SDL_PauseAudioDevice(sound, !on);
  }

  /// Broken off in the middle of a wave, sound clicks. Takes two hundredths of a second; nobody waits for a dead
  /// device.
  void fade() {
    isQuiet = true;
    for (int tries = 60; loudness > 0 && tries > 0; tries--) SDL_Delay(5);
  }

  /// On the device's thread.
  void hear(std::span<float> stereo) {
    fill(stereo);
    const float step = 100.f / float(samplesPerSecond);  // a hundredth of a second from full to silent
    const float wanted = isQuiet ? 0 : 1;
    float now = loudness;
    for (size_t i = 0; i < stereo.size(); i += 2) {
      now += std::clamp(wanted - now, -step, step);
      stereo[i] *= now, stereo[i + 1] *= now;
    }
    loudness = now;
  }

  /// It waits to be let go on; 0 without a device.
  SDL_AudioDeviceID openSound() {
    SDL_AudioSpec wanted{};
    wanted.freq = samplesPerSecond;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.userdata = this;
    wanted.callback = [](void* machine, Uint8* bytes, int size) {
      static_cast<Machine*>(machine)->hear({reinterpret_cast<float*>(bytes), size_t(size) / sizeof(float)});
    };
    return SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  }

  /// A device may come after the start, and a sound server that starts anew takes its devices with it. What played goes
  /// on in silence until another one opens.
  void keepSound(std::int64_t now) {
    if (!fill || (sound && SDL_GetAudioDeviceStatus(sound) != SDL_AUDIO_STOPPED)) return;
    if (!sound) passUnheard(now);
    if (now < nextSound) return;
    nextSound = now + 5 * second;
    if (!SDL_WasInit(SDL_INIT_AUDIO) && SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return;
    if (!sound && SDL_GetNumAudioDevices(0) == 0) return;
    SDL_AudioDeviceID fresh = openSound();
    if (!fresh) return;
    if (sound) SDL_CloseAudioDevice(sound);
    sound = fresh;
    SDL_PauseAudioDevice(sound, !visible);
  }
  void passUnheard(std::int64_t now) {
    std::int64_t before = std::exchange(unheard, now);
    if (before == 0) return;
    std::vector<float> samples(2 * size_t(std::min(now - before, second / 3) * samplesPerSecond / second));
    if (!samples.empty()) fill(samples);
  }

  void key(const SDL_KeyboardEvent& event) {
    using Kind = InputEvent::Kind;
    bool down = event.type == SDL_KEYDOWN;
    switch (event.keysym.sym) {
      case SDLK_ESCAPE:
      case SDLK_AC_BACK:
        if (down != backHeld) add((backHeld = down) ? Kind::backDown : Kind::backUp);
        break;
      case SDLK_BACKSPACE:
        if (down && typing) add(Kind::erase);
        break;
      case SDLK_F11:
        if (down && !event.repeat) fillScreen();
        break;
      case SDLK_RETURN:
      case SDLK_KP_ENTER:
        if (!down || event.repeat) break;
        event.keysym.mod& KMOD_ALT ? fillScreen() : add(Kind::enter);
        break;
      case SDLK_DELETE:
        if (down && typing) add(Kind::eraseNext);
        break;
      case SDLK_LEFT:
      case SDLK_RIGHT:
        if (down && typing) add(event.keysym.sym == SDLK_LEFT ? Kind::left : Kind::right);
        break;
      case SDLK_HOME:
      case SDLK_END:
        if (down && typing) add(event.keysym.sym == SDLK_HOME ? Kind::home : Kind::end);
        break;
      case SDLK_SPACE:  // also a shortcut of screens; who types gets it as text
        if (down && !typing && !event.repeat) add(Kind::text, {}, " ");
        break;
      case SDLK_v:
        if (down && typing && event.keysym.mod & KMOD_CTRL) add(Kind::text, {}, pasted());
        break;
      default:
        break;
    }
  }

  void fillScreen() {
    place.follow(window);  // to where it comes back
    bool full = SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN;
    SDL_SetWindowFullscreen(window, full ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
  }

  static std::string pasted() {
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
  }

  void take(const SDL_Event& event) {
    using Kind = InputEvent::Kind;
    switch (event.type) {
      case SDL_QUIT:
        quit = true;
        break;
      case SDL_APP_DIDENTERBACKGROUND:
        show(false);
        break;
      case SDL_APP_DIDENTERFOREGROUND:
        show(true);
        break;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED || event.window.event == SDL_WINDOWEVENT_HIDDEN)
          show(false);
        if (event.window.event == SDL_WINDOWEVENT_RESTORED || event.window.event == SDL_WINDOWEVENT_SHOWN) show(true);
        break;
      // Of several fingers SDL reports the first one as a mouse, and only that one.
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT && (event.type == SDL_MOUSEBUTTONDOWN) != pressed)
          add((pressed = !pressed) ? Kind::press : Kind::release, pointer = pixel(event.button.x, event.button.y));
        break;
      case SDL_MOUSEMOTION:
        pointer = pixel(event.motion.x, event.motion.y);
        if (!events.empty() && events.back().kind == Kind::move)
          events.back().position = pointer;
        else
          add(Kind::move, pointer);
        break;
      case SDL_MOUSEWHEEL:
        add(Kind::wheel, pixel(event.wheel.mouseX, event.wheel.mouseY));
        events.back().wheel = event.wheel.preciseY * (event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -1.f : 1.f);
        break;
      case SDL_KEYDOWN:
      case SDL_KEYUP:
        key(event.key);
        break;
      case SDL_TEXTINPUT:
        if (typing) add(Kind::text, {}, event.text.text);
        break;
      case SDL_TEXTEDITING:
        if (typing) add(Kind::editing, {}, event.edit.text);
        break;
      case SDL_AUDIODEVICEADDED:
        if (!event.adevice.iscapture) nextSound = 0;
        break;
      default:
        break;
    }
  }
};

WindowDevice::WindowDevice(Settings settings) : machine_(std::make_unique<Machine>()) {
  Machine& my = *machine_;
  my.settings = std::move(settings);
  auto fail = [](const char* what) { throw std::runtime_error(fmt::format("{}: {}", what, SDL_GetError())); };

  std::signal(SIGHUP, [](int) { hungUp = 1; });
  // The X library refuses a title with any but plain letters as long as the program has not said how it writes them.
  if (!std::setlocale(LC_CTYPE, "C.UTF-8")) std::setlocale(LC_CTYPE, "");
  SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
  if (__lsan_disable) __lsan_disable();
  bool screen = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
  // Without a display SDL falls back to a window that nobody sees. Only who asks for that gets it.
  if (screen && !SDL_getenv("SDL_VIDEODRIVER")) {
    std::string_view driver = SDL_GetCurrentVideoDriver();
    if (driver == "offscreen" || driver == "dummy") {
      screen = false;
      SDL_SetError("there is no display");
    }
  }
  char* folder = screen ? SDL_GetPrefPath("", my.settings.name.c_str()) : nullptr;
  if (screen && !folder) fail("there is no folder for what the player owns");
  if (folder) my.player.emplace(folder);
  SDL_free(folder);
  if (screen) {
    my.placeKept = my.settings.width == 0;
    if (my.placeKept)
      my.place = WindowPlace::read(my.player->path() / "window");
    else
      my.place.width = my.settings.width, my.place.height = my.settings.height;
    Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    if (my.place.maximised) flags |= SDL_WINDOW_MAXIMIZED;
    if (my.place.full) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    my.window =
        SDL_CreateWindow(my.settings.name.c_str(), my.place.x, my.place.y, my.place.width, my.place.height, flags);
    if (my.window) my.place.settle(my.window);
    if (my.window) my.context = SDL_GL_CreateContext(my.window);
    if (my.window) SDL_SetWindowMinimumSize(my.window, WindowPlace::leastWidth, WindowPlace::leastHeight);
    if (SDL_Surface* icon = my.window && !my.settings.icon.empty() ? IMG_Load(my.settings.icon.c_str()) : nullptr) {
      SDL_SetWindowIcon(my.window, icon);
      SDL_FreeSurface(icon);
    }
  }
  if (__lsan_enable) __lsan_enable();
  if (!my.context) fail("no window can be opened");
  SDL_StopTextInput();  // on desktops it is on from the start
  SDL_GL_SetSwapInterval(1);
}

WindowDevice::~WindowDevice() = default;

void WindowDevice::run(World& world, const std::function<void()>& leave) {
  Machine& my = *machine_;
  bool inFrame = false;
  auto end = [&] {
    my.place.follow(my.window);
    if (my.placeKept) my.place.write(my.player->path() / "window");
    world.setFocus(false);  // what a phone does before it closes a game
    if (leave) leave();
  };
  whenScreenIsLost([&] {
    if (!inFrame) end();  // a game in the middle of a frame is no state to save
  });
  SDL_Event event;
  constexpr std::int64_t asleep = 30 * second;  // no frame takes that long
  std::int64_t lastFrame = nanoseconds();
  while (!my.quit && !hungUp) {
    if (!my.visible && SDL_WaitEventTimeout(&event, 250)) my.take(event);
    while (SDL_PollEvent(&event)) my.take(event);
    std::int64_t now = nanoseconds();
    if (now - std::exchange(lastFrame, now) > asleep) world.setFocus(false);  // the machine slept with an open window
    world.setFocus(my.visible);
    if (!my.visible) continue;
    my.keepSound(now);
    constexpr std::uint64_t stands = 30;  // no window manager takes longer to place it
    if (world.time().frame == stands) my.place.settle(my.window);
    inFrame = true;
    world.frame(true);
    inFrame = false;
    if (!std::exchange(my.keepsPicture, false)) SDL_GL_SwapWindow(my.window);
    std::this_thread::sleep_for(std::chrono::nanoseconds(my.pace.wait(nanoseconds(), my.frameRate)));
  }
  whenScreenIsLost({});
  end();
}

// --- time ------------------------------------------------------------------------------------------------------------

std::int64_t WindowDevice::nanoseconds() const {
  timespec since{};
  clock_gettime(CLOCK_BOOTTIME, &since);  // it counts while the machine sleeps, too
  return since.tv_sec * std::int64_t(1'000'000'000) + since.tv_nsec;
}

std::int64_t WindowDevice::clockMilliseconds() const {
  return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch())
      .count();
}

int WindowDevice::zoneMinutes() const {
  std::time_t now = std::time(nullptr);
  std::tm parts{};
  localtime_r(&now, &parts);
  return int(parts.tm_gmtoff / 60);
}

// --- input -----------------------------------------------------------------------------------------------------------

std::vector<InputEvent> WindowDevice::takeEvents() { return std::exchange(machine_->events, {}); }

void WindowDevice::setTyping(bool on, Rect where) {
  machine_->typing = on;
  if (!on) return SDL_StopTextInput();
  int width = 1, height = 1;
  SDL_GetWindowSize(machine_->window, &width, &height);
  Vec2 size = screenSize();
  float across = float(width) / size.x, down = float(height) / size.y;
  SDL_Rect place{int(where.x * across), int((size.y - where.top()) * down), int(where.w * across), int(where.h * down)};
  SDL_StartTextInput();
  SDL_SetTextInputRect(&place);
}

std::string WindowDevice::clipboard() const { return Machine::pasted(); }
void WindowDevice::setClipboard(std::string_view text) { SDL_SetClipboardText(std::string(text).c_str()); }

// --- surroundings ----------------------------------------------------------------------------------------------------

float WindowDevice::battery() const {
  int percent = -1;
  SDL_GetPowerInfo(nullptr, &percent);
  return percent < 0 ? 1 : float(percent) / 100;
}

/// Who only says that he reads Chinese gets the script that most read.
Language WindowDevice::language() const {
  SDL_Locale* all = SDL_GetPreferredLocales();
  Language found = Language::english;
  if (all && all[0].language) {
    std::string locale = all[0].language;
    if (all[0].country) locale += fmt::format("_{}", all[0].country);
    found = locale == "zh" ? Language::chineseSimplified : languageOf(locale);
  }
  SDL_free(all);
  return found;
}

/// The first line that one of the files has; most machines have only some of them.
static std::string told(std::initializer_list<const char*> files) {
  std::string line;
  for (const char* file : files)
    if (std::ifstream stream(file); std::getline(stream, line) && !line.empty()) break;
  return line.substr(0, line.find('\0'));
}

std::string WindowDevice::model() const {
  std::string name = told({"/sys/devices/virtual/dmi/id/product_name", "/sys/firmware/devicetree/base/model"});
  return name.empty() ? SDL_GetPlatform() : name;
}

std::string WindowDevice::kind() const {
  std::string_view system = SDL_GetPlatform();
  // What the machine says of its case: 11 is a handheld one, 30 a tablet.
  std::string box = told({"/sys/devices/virtual/dmi/id/chassis_type"});
  return system == "Android" || system == "iOS" || box == "11" || box == "30" ? "Handheld" : "Desktop";
}

std::string WindowDevice::version() const { return machine_->settings.version; }

bool WindowDevice::openChecked(const std::string& address) { return SDL_OpenURL(address.c_str()) == 0; }
void WindowDevice::quit() { machine_->quit = true; }

// --- screen ----------------------------------------------------------------------------------------------------------

Vec2 WindowDevice::screenSize() const {
  int across = 1, down = 1;
  SDL_GL_GetDrawableSize(machine_->window, &across, &down);
  return {float(std::max(across, 1)), float(std::max(down, 1))};
}

Rect WindowDevice::safeArea() const {
  Vec2 size = screenSize();  // a window has no notch
  return {0, 0, size.x, size.y};
}

void WindowDevice::setFrameRate(int perSecond) { machine_->frameRate = perSecond; }
void WindowDevice::setVerticalSync(bool on) { SDL_GL_SetSwapInterval(on ? 1 : 0); }
void WindowDevice::keepAwake(bool on) { on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }
void WindowDevice::setTitle(const std::string& title) { SDL_SetWindowTitle(machine_->window, title.c_str()); }
int WindowDevice::player() const { return machine_->player->number(); }
void WindowDevice::keepPicture() { machine_->keepsPicture = true; }

// --- sound -----------------------------------------------------------------------------------------------------------

bool WindowDevice::startSound(int samplesPerSecond, std::function<void(std::span<float> stereo)> fill) {
  stopSound();
  machine_->fill = std::move(fill);
  machine_->samplesPerSecond = samplesPerSecond;
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) machine_->sound = machine_->openSound();
  if (!machine_->sound)
    log::info("no sound until there is a device: {}", SDL_GetError());
  else
    SDL_PauseAudioDevice(machine_->sound, !machine_->visible);
  return true;
}

void WindowDevice::stopSound() {
  if (machine_->sound && SDL_GetAudioDeviceStatus(machine_->sound) == SDL_AUDIO_PLAYING) machine_->fade();
  if (machine_->sound) SDL_CloseAudioDevice(std::exchange(machine_->sound, 0));
  machine_->isQuiet = false;
  machine_->fill = nullptr;
  machine_->unheard = 0;
}

// --- folders ---------------------------------------------------------------------------------------------------------

const std::filesystem::path& WindowDevice::playerFolder() const { return machine_->player->path(); }
const std::filesystem::path& WindowDevice::contentFolder() const { return machine_->settings.content; }
const std::filesystem::path& WindowDevice::dataFolder() const { return machine_->settings.data; }

}  // namespace engine
