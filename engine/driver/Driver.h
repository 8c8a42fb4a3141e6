#pragma once
// Plays a world on a driven device by commands, one a line: what ./drive reads, and what tests may use as well.
//
//   Driver driver(world, device);
//   driver.run("click PriceButton");
//   EXPECT_EQ(driver.run("text GoldLabel"), "1200");
//
// A room adds commands of its own beside the code that they look at, outside of any function in a .cpp:
//
//   static const DriverCommand wallet("wallet KIND", [](Driver& driver, Words words) -> Answer {
//     return balanceText(words.next());
//   });
#include <chrono>
#include <functional>
#include <mutex>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/frame/Log.h"

namespace engine {

class DrivenDevice;
class World;
class Driver;

/// A command that cannot be carried out, or an expectation that does not hold. It ends the script.
struct DriverError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// What follows a command. Words are separated by spaces; "quotes" keep one together.
class Words {
 public:
  explicit Words(std::string_view rest) : rest_(rest) {}
  bool empty();
  std::string next();  ///< a DriverError when there is none, as for the others
  double number();
  bool onOrOff();
  std::string rest();  ///< all that is left, which may be nothing
 private:
  std::string_view rest_;
};

/// One line, or a block that is printed with a full stop on a line of its own behind it.
using Answer = std::variant<std::string, std::vector<std::string>>;

struct DriverCommand {
  using Run = Answer (*)(Driver& driver, Words words);
  const char* usage;  ///< the first word is its name
  Run run;
  DriverCommand(const char* usage, Run run);
};

class Driver {
 public:
  /// `start` is called once, right before the first frame, so that commands before it can still set up the device.
  Driver(World& world, DrivenDevice& device, std::function<void(World&)> start = {});
  ~Driver();
  Driver(const Driver&) = delete;

  /// Carries out one line and answers what it has to say. Throws DriverError.
  std::string run(std::string_view line);
  /// The game asked to be closed, or `quit` did.
  bool ended() const;

  // What commands are made of.
  World& world() const { return world_; }
  DrivenDevice& device() const { return device_; }
  /// Steps of 1/60 second, as fast as the machine can. While the focus is off, time passes without frames.
  void frames(int count);
  /// Runs `command` and then so many frames, all of them drawn and in real time, as in a window. Answers the
  /// milliseconds that this thread worked for each frame.
  std::vector<double> watch(std::string_view command, int frames);
  /// What was logged since the last call, by any thread. While a driver stands, the log goes here and nowhere else.
  std::vector<log::Entry> takeLog();

 private:
  World& world_;
  DrivenDevice& device_;
  std::function<void(World&)> start_;
  std::vector<double>* watched_ = nullptr;
  double workedBefore_ = 0;
  std::chrono::steady_clock::time_point nextFrame_;
  std::mutex lock_;
  std::vector<log::Entry> logged_;
};

}  // namespace engine
