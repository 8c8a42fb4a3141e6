// torvale-drive [FOLDER]: plays the game by commands from standard input, without a window.
#include <fcntl.h>
#include <unistd.h>

#include <charconv>
#include <fstream>
#include <iostream>
#include <system_error>

#include "engine/cloud/Cloud.h"
#include "engine/cloud/Faults.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/device/DrivenDevice.h"
#include "engine/device/Files.h"
#include "engine/device/HeldFolder.h"
#include "engine/driver/Driver.h"
#include "engine/frame/World.h"
#include "game/Start.h"

namespace {

using namespace engine;

/// The device's clock goes on where the last run in this folder left it, however that run ended.
class KeptClock {
 public:
  explicit KeptClock(DrivenDevice& device) : device_(device) {
    std::filesystem::create_directories(device.playerFolder());
    auto path = device.playerFolder() / "driven-clock";
    // Opened without O_TRUNC, since the time of the last run is still to be read from it. The file
    // stays open until the destructor.
    file_ = ::open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    if (file_ < 0) throw std::system_error(errno, std::generic_category(), path.string());
    char text[width + 1] = {};
    ssize_t read = ::pread(file_, text, width, 0);
    // A second player beside the first one lives in the same time.
    if (read <= 0)
      if (std::ifstream first(engine::HeldFolder::shared(device.playerFolder()) / "driven-clock"); first)
        read = first.read(text, width).gcount();
    // Reading stops at the first character that is no digit, so the padding does no harm. A text
    // without a number leaves the clock as it was.
    if (read > 0) std::from_chars(text, text + read, device.clock);
  }
  ~KeptClock() { ::close(file_); }
  void keep() {
    // Padded to 19 characters plus a line end, so each write covers the one before completely and
    // the file needs no truncating: 5000 is followed by 15 spaces.
    std::string text = fmt::format("{:<{}}\n", device_.clockMilliseconds(), width - 1);
    if (::pwrite(file_, text.data(), text.size(), 0) != ssize_t(text.size()))
      throw std::system_error(errno, std::generic_category(), "driven-clock");
  }

 private:
  static constexpr int width = 20;
  DrivenDevice& device_;
  int file_;
};

/// As if the battery were taken out: nothing is closed, saved or told.
const DriverCommand kill("kill\nends the game as a dead battery would", [](Driver& driver, Words) -> Answer {
  std::error_code ignored;
  // Only the folder of a run that named none is removed. A named one stays as it is, so that the
  // next run can go on from there.
  if (driver.device().player.empty()) std::filesystem::remove_all(driver.device().playerFolder(), ignored);
  // Flushed here, because _exit runs no destructors and flushes no streams.
  std::cout << "killed" << std::endl;
  _exit(0);
});

int play(DrivenDevice& device) {
  // Comes before the world, which therefore starts with the clock already set to the kept time.
  KeptClock clock(device);
  World world(device);
  world.part<cloud::Cloud>().use(
      std::make_shared<cloud::Faults>(world, std::make_shared<cloud::local::LocalBackend>(world)));
  Driver driver(world, device, startGame);
  int number = 0, result = 0;
  for (std::string line; !driver.ended() && std::getline(std::cin, line);) {
    // Counts blank lines and comments too, so the number in an error matches the line of the
    // input.
    number++;
    if (line.empty() || line[0] == '#') continue;
    try {
      std::cout << driver.run(line) << std::endl;
    } catch (const std::exception& error) {
      // Sends out the answers so far before the error, which goes to another stream.
      std::cout << std::flush;
      std::cerr << "line " << number << ": " << line << ": " << error.what() << std::endl;
      result = 1;
      break;
    }
    // Written after each command that succeeds and not just at the end, so a run that is cut off
    // loses no more than the time of its last command.
    clock.keep();
  }
  world.setFocus(false);  // what a phone does first, too
  world.queue().hold(false);
  // The game is left step by step: each call of this function passes the device's frames, settles
  // the queue and runs one frame of the world.
  leaveGame([&] {
    device.passFrames();
    world.queue().settle();
    world.frame(false);
  });
  // Logged errors are printed but do not change the result; only a failed command does.
  for (auto& entry : driver.takeLog())
    if (entry.level == log::Level::error) std::cerr << log::textOf(entry) << std::endl;
  return result;
}

}  // namespace

int main(int count, char** words) {
  // A first letter of '-' is taken for an option, so a folder named that way has to be written as
  // ./-name.
  if (count > 2 || (count == 2 && (words[1][0] == '-' || std::string_view(words[1]) == "help"))) {
    std::cerr << "usage: ./drive [FOLDER]; it reads commands from standard input, and \"help\" lists them\n";
    return 2;
  }
  try {
    DrivenDevice device;
    device.applicationVersion = gameVersion;
    device.content = programFolder() / "../../content";
    device.data = programFolder() / "data";
    // Declared outside the if, so that the folder is held until play has returned.
    std::optional<engine::HeldFolder> held;
    // Without an argument player stays empty, and that is how kill tells a run without a named
    // folder.
    if (count == 2) device.player = held.emplace(words[1]).path();
    return play(device);
  } catch (const std::exception& error) {
    std::cerr << error.what() << std::endl;
    return 1;
  }
}
