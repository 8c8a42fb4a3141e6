// Touches whatever is there, as somebody does who reads nothing: it finds the faults that nobody thought of.
#include "engine/device/DrivenDevice.h"
#include "engine/driver/Driver.h"
#include "engine/frame/Random.h"
#include "engine/frame/World.h"
#include "engine/widgets/pointer/Inspect.h"

namespace engine {
namespace {

using Kind = InputEvent::Kind;

// Looks at the screen anew before each act, as the last touch may have changed it. Its choices
// come from the seeded `random_`.
class Monkey {
 public:
  Monkey(Driver& driver, std::uint64_t seed) : driver_(driver), random_(seed) {}

  void act() {
    auto shown = allShown(driver_.world());
    // What is wholly out of sight has no place to touch.
    std::erase_if(shown, [](auto& one) { return one.rect.empty(); });
    // The upper bound is left out, as the index below needs it: one act in twelve goes back, as
    // does each one while nothing shows.
    if (shown.empty() || random_.range(0, 12) == 0) return back();
    std::vector<Shown> useful;
    std::ranges::copy_if(shown, std::back_inserter(useful), &Shown::takesPress);
    // One touch in six may also meet what takes no press.
    auto& all = useful.empty() || random_.range(0, 6) == 0 ? shown : useful;
    touch(all[std::size_t(random_.range(0, int(all.size())))]);
  }

 private:
  // Each event gets a frame of its own, so a press is worked through before its release.
  void hand(Kind kind, Vec2 at = {}) { driver_.device().events.push_back({kind, at}), step(1); }

  void touch(const Shown& one) {
    Vec2 at{one.rect.x + one.rect.w * random_.range(0.f, 1.f), one.rect.y + one.rect.h * random_.range(0.f, 1.f)};
    did_ = "touched " + one.path;
    hand(Kind::press, at);
    if (int way = random_.range(0, 8); way == 0)
      step(random_.range(1, 90));  // does not let go at once
    else if (way == 1)
      hand(Kind::move, at = at + Vec2{random_.range(-300.f, 300.f), random_.range(-300.f, 300.f)});
    hand(Kind::release, at);
    step(random_.range(0, 30));
  }
  void back() {
    did_ = "pressed back";
    hand(Kind::backDown), hand(Kind::backUp);
    step(random_.range(0, 60));
  }

  // Reads the log after each wait, so that an error is put down to the act in `did_`, which has to
  // be set before the first event.
  void step(int frames) {
    driver_.frames(frames);
    driver_.device().quitAsked = false;  // it stays
    for (auto& entry : driver_.takeLog())
      if (entry.level == log::Level::error) throw DriverError(did_ + ": " + log::textOf(entry));
  }

  Driver& driver_;
  Random random_;
  std::string did_;
};

const DriverCommand command("monkey SEED TIMES\ntouches whatever is there; fails at the first touch that logs an error",
                            [](Driver& driver, Words words) -> Answer {
                              // The seed has to be read before the count, as the words are taken
                              // in their order.
                              Monkey monkey(driver, std::uint64_t(std::int64_t(words.number())));
                              int times = int(words.number());
                              for (int i = 0; i < times; i++) monkey.act();
                              return fmt::format("{} times", times);
                            });

}  // namespace
}  // namespace engine
