// The commands for time, the machine and the log.
#include <ctime>

#include "engine/device/DrivenDevice.h"
#include "engine/driver/Driver.h"
#include "engine/frame/World.h"

namespace engine {
namespace {

// Writes the device's clock in UTC, cut down to the full second: 7262999 milliseconds become 7262
// seconds, shown as 1970-01-01 02:01:02. gmtime_r keeps the time zone of the machine that runs
// this out of the answer.
std::string clockText(const DrivenDevice& device) {
  std::time_t seconds = device.clockMilliseconds() / 1000;
  std::tm parts{};
  gmtime_r(&seconds, &parts);
  char text[40];
  std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", &parts);
  return text;
}

// Both `frames` and `run` end here, the latter with its seconds multiplied by 60, so "run 0.5"
// steps 30 frames. A fraction is rounded: 2.6 frames become 3. The frame number in the answer is
// the world's, which stands still while the focus is off, though the clock goes on.
Answer stepped(Driver& driver, double frames) {
  // Checked before anything moves. The upper limit also keeps the rounded count within an int.
  if (frames < 0 || frames > 1e9) throw DriverError("that is no length of time");
  driver.frames(int(std::llround(frames)));
  return fmt::format("frame {}, {}", driver.world().time().frame, clockText(driver.device()));
}

// Each element registers its own address while the array is initialised, so the array needs static
// lifetime. Its order is also the order in which these names appear when an unknown command is
// refused.
const DriverCommand deviceCommands[] = {
    {"frames N\nlets the game run for so many frames of 1/60 second",
     [](Driver& driver, Words words) { return stepped(driver, words.number()); }},
    {"run SECONDS\nlets the game run",
     [](Driver& driver, Words words) { return stepped(driver, words.number() * 60); }},
    {"repeat N COMMAND; COMMAND; ...\nthe same again and again",
     [](Driver& driver, Words words) -> Answer {
       int times = int(words.number());
       // Quotes around the whole list are taken off here, so the list may be given with or without
       // them.
       std::string all = words.rest();
       for (int i = 0; i < times && !driver.ended(); i++)
         for (std::size_t at = 0, end; at < all.size(); at = end + 1) {
           // After the last semicolon find() answers npos, which min() turns into the end of the
           // text; `at` then lies behind it and the loop stops. "a; b" gives "a" and " b", whose
           // leading space Words skips. A semicolon as the very last character adds no empty
           // command.
           end = std::min(all.find(';', at), all.size());
           // The answers of the inner commands are dropped. A DriverError from one of them leaves
           // both loops, so the remaining rounds do not run.
           driver.run(std::string_view(all).substr(at, end - at));
         }
       return fmt::format("{} times", times);
     }},
    {"clock [+SECONDS]\nthe device's clock; it goes on in the next run in the same folder",
     [](Driver& driver, Words words) -> Answer {
       // Adds to the clock without running a frame. "clock +1.5" moves it by 1500 milliseconds,
       // and a negative number sets it back.
       if (!words.empty()) driver.device().clock += std::llround(words.number() * 1000);
       return clockText(driver.device());
     }},
    {"zone HOURS\nby how much the player's own clock runs ahead of UTC",
     [](Driver& driver, Words words) -> Answer {
       // Kept in minutes because some zones are not whole hours: 5.5 becomes 330, and -3.5 becomes
       // -210.
       driver.device().zone = int(std::lround(words.number() * 60));
       return fmt::format("{} minutes ahead of UTC", driver.device().zone);
     }},
    {"move X Y\nthe finger that is down goes there, in pixels from the lower left corner",
     [](Driver& driver, Words words) -> Answer {
       // Declarators are evaluated from left to right, so x takes the first word and y the second.
       // As arguments of one function call their order would not be fixed.
       auto x = float(words.number()), y = float(words.number());
       driver.device().events.push_back({InputEvent::Kind::move, {x, y}});
       driver.frames(1);
       return "moved";
     }},
    {"release\nthe finger leaves the screen",
     [](Driver& driver, Words) -> Answer {
       // The finger leaves where the world last saw the pointer, so a release after a move needs
       // no position of its own.
       driver.device().events.push_back({InputEvent::Kind::release, driver.world().input().pointer});
       driver.frames(1);
       return "released";
     }},
    {"back [SECONDS]\npresses the back key, or holds it",
     [](Driver& driver, Words words) -> Answer {
       double held = words.empty() ? 0 : words.number();
       driver.device().events.push_back({InputEvent::Kind::backDown});
       // At least one frame lies between down and up, even for a hold of 0 seconds, so that the
       // two do not fall into the same frame. "back 0.5" holds the key for 30 frames.
       driver.frames(std::max(1, int(std::llround(held * 60))));
       driver.device().events.push_back({InputEvent::Kind::backUp});
       driver.frames(1);
       return "pressed back";
     }},
    {"network on|off\nthe device's way into the internet",
     [](Driver& driver, Words words) -> Answer {
       driver.device().hasInternet = words.onOrOff();
       return driver.device().hasInternet ? "network on" : "network off";
     }},
    {"hold on|off\nwhether answers of the cloud wait",
     [](Driver& driver, Words words) -> Answer {
       bool on = words.onOrOff();
       // This only sets the queue. After "hold off" a waiting answer still needs a frame to
       // arrive.
       driver.world().queue().hold(on);
       return on ? "answers wait" : "answers arrive";
     }},
    {"battery F\nhow full the device's battery is, from 0 to 1",
     [](Driver& driver, Words words) -> Answer {
       // A value out of range is not refused but moved to the nearer end: 1.5 counts as 1.
       driver.device().batteryLevel = std::clamp(float(words.number()), 0.f, 1.f);
       return fmt::format("battery {}", driver.device().batteryLevel);
     }},
    {"language CODE\nthe device's language: ko, ja, vi, zh_CN, zh_TW and so on",
     [](Driver& driver, Words words) -> Answer {
       std::string code = words.next();
       Language language = languageOf(code);
       // The game would show English, and whoever looks through its pictures would find no fault.
       if (language == Language::other) throw DriverError("no device has the language " + code);
       driver.device().systemLanguage = language;
       return "language " + code;
     }},
    {"size W H\nthe size of the screen",
     [](Driver& driver, Words words) -> Answer {
       auto width = float(words.number()), height = float(words.number());
       if (width < 1 || height < 1) throw DriverError("a screen has at least one pixel");
       driver.device().size = {width, height};
       // A safe area set for the old size might reach beyond the new one, so `safe` has to be
       // given after `size`.
       driver.device().safe = {};
       return fmt::format("size {} {}", width, height);
     }},
    {"safe X Y W H\nwhat of the screen its notch leaves free",
     [](Driver& driver, Words words) -> Answer {
       auto x = float(words.number()), y = float(words.number()), w = float(words.number()), h = float(words.number());
       Vec2 size = driver.device().screenSize();
       // Touching the edge is allowed: on a screen 1280 wide, x 80 with w 1200 fits, and w 1201
       // does not.
       if (w < 1 || h < 1 || x < 0 || y < 0 || x + w > size.x || y + h > size.y)
         throw DriverError("that is no part of the screen");
       driver.device().safe = {x, y, w, h};
       return fmt::format("safe {} {} {} {}", x, y, w, h);
     }},
    {"focus on|off\nwhile the focus is off, time passes without frames",
     [](Driver& driver, Words words) -> Answer {
       bool on = words.onOrOff();
       driver.world().setFocus(on);
       return on ? "focus on" : "focus off";
     }},
    {"seed N\nmakes chance repeat itself",
     [](Driver& driver, Words words) -> Answer {
       // The step through a signed integer gives negative input a defined result, which a direct
       // conversion to unsigned would not. "seed -1" is answered as 18446744073709551615, and a
       // fraction is cut off.
       auto seed = std::uint64_t(std::int64_t(words.number()));
       driver.world().random().seed(seed);
       return fmt::format("seed {}", seed);
     }},
    {"log\nwhat was logged since the last time",
     [](Driver& driver, Words) -> Answer {
       // Taking the log empties it, so an entry is shown once. The vector makes the answer a
       // block, and with nothing logged only its closing full stop is left.
       std::vector<std::string> lines;
       for (auto& entry : driver.takeLog()) lines.push_back(log::textOf(entry));
       return lines;
     }},
    {"quit\ncloses the game",
     [](Driver& driver, Words) -> Answer {
       driver.device().quit();
       return "quit";
     }},
};

}  // namespace
}  // namespace engine
