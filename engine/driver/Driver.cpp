/*
 * Turns lines of text into calls of registered commands and steps the world on their behalf.
 * DriverCommand objects enter themselves in one shared list; run() looks a command up there, hands
 * it the remaining Words and makes one string of its Answer. Commands let time pass through
 * frames(), which moves the device first and then, if the world has the focus, the world. watch()
 * uses the same loop but points watched_ at a list, which switches it to drawn frames in real
 * time. Log entries may come from other threads, so they are gathered under lock_ until takeLog()
 * fetches them.
 */
#include "engine/driver/Driver.h"

#include <charconv>
#include <ctime>
#include <thread>

#include "engine/device/DrivenDevice.h"
#include "engine/frame/World.h"

namespace engine {
namespace {

std::vector<const DriverCommand*>& commands() {
  // Made at the first call, because commands register from static constructors in several source
  // files, whose order is not fixed.
  static std::vector<const DriverCommand*> all;
  return all;
}

std::string_view nameOf(const DriverCommand& command) {
  std::string_view usage = command.usage;
  return usage.substr(0, usage.find(' '));
}

std::string joined(const Answer& answer) {
  if (auto block = std::get_if<std::vector<std::string>>(&answer)) {
    std::string text;
    for (auto& line : *block) text += line + "\n";
    return text + ".";
  }
  std::string line;
  // A line break within a single answer is written as a backslash and an n, so that the answer
  // stays one line for its reader.
  for (char c : std::get<std::string>(answer))
    if (c == '\n')
      line += "\\n";
    else
      line += c;
  return line;
}

// CPU time of this thread alone: sleeping until the next frame adds nothing to it.
double threadMilliseconds() {
  timespec now{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) * 1e3 + double(now.tv_nsec) * 1e-6;
}

}  // namespace

DriverCommand::DriverCommand(const char* usage_, Run run_) : usage(usage_), run(run_) { commands().push_back(this); }

bool Words::empty() {
  // With nothing but spaces left, find_first_not_of answers npos, and min() then removes them all.
  rest_.remove_prefix(std::min(rest_.find_first_not_of(' '), rest_.size()));
  return rest_.empty();
}

std::string Words::next() {
  if (empty()) throw DriverError("a word is missing");
  bool quoted = rest_[0] == '"';
  if (quoted) rest_.remove_prefix(1);
  size_t end = rest_.find(quoted ? '"' : ' ');
  if (quoted && end == rest_.npos) throw DriverError("the closing quote is missing");
  std::string word(rest_.substr(0, end));
  // The one extra character is the space or closing quote behind the word; min() covers a word
  // that ends the line.
  rest_.remove_prefix(std::min(rest_.size(), word.size() + 1));
  return word;
}

double Words::number() {
  std::string word = next();
  double value = 0;
  // from_chars accepts no leading plus, so it is skipped here. The whole word must be used up,
  // which refuses "12px", and isfinite refuses "inf" and "nan".
  const char *begin = word.data() + (word.starts_with('+') ? 1 : 0), *end = word.data() + word.size();
  auto [stop, error] = std::from_chars(begin, end, value);
  if (error != std::errc() || stop != end || !std::isfinite(value)) throw DriverError(word + " is no number");
  return value;
}

bool Words::onOrOff() {
  std::string word = next();
  if (word != "on" && word != "off") throw DriverError(word + " is neither on nor off");
  return word == "on";
}

std::string Words::rest() {
  empty();
  std::string all(std::exchange(rest_, {}));
  return all.size() > 1 && all.front() == '"' && all.back() == '"' ? all.substr(1, all.size() - 2) : all;
}

Driver::Driver(World& world, DrivenDevice& device, std::function<void(World&)> start)
    : world_(world), device_(device), start_(std::move(start)) {
  log::setOutput([this](const log::Entry& entry) {
    std::lock_guard hold(lock_);
    logged_.push_back(entry);
  });
}

// The output function holds `this`, so it must be replaced before the members go.
Driver::~Driver() { log::setOutput({}); }

std::vector<log::Entry> Driver::takeLog() {
  std::lock_guard hold(lock_);
  return std::exchange(logged_, {});
}

std::string Driver::run(std::string_view line) {
  Words words(line);
  if (ended()) throw DriverError("the game has ended");
  std::string name = words.next(), known;
  for (auto command : commands()) {
    if (nameOf(*command) != name) {
      known += fmt::format("{}{}", known.empty() ? "" : ", ", nameOf(*command));
      continue;
    }
    try {
      return joined(command->run(*this, words));
    } catch (const DriverError& error) {
      // Adds the usage to the message. Errors raised outside this block, as for an empty line or
      // an unknown name, go without it.
      throw DriverError(fmt::format("{} ({})", error.what(), command->usage));
    }
  }
  throw DriverError(fmt::format("{} is no command; there are {}", name, known));
}

bool Driver::ended() const { return device_.quitAsked; }

void Driver::frames(int count) {
  // start_ is emptied before it is called, so it runs once even if it calls frames() itself.
  if (start_) std::exchange(start_, nullptr)(world_);
  for (int i = 0; i < count && !ended(); i++) {
    device_.passFrames();
    if (!world_.focused()) continue;
    if (!watched_) {
      world_.queue().settle();
      world_.frame(false);
      continue;
    }
    std::this_thread::sleep_until(nextFrame_);
    // A late frame does not make the following ones hurry: if one due at 100 ms begins at 150, the
    // next is due at about 167, not 117.
    nextFrame_ = std::max(nextFrame_, std::chrono::steady_clock::now()) + std::chrono::nanoseconds(1'000'000'000 / 60);
    world_.frame(true);
    double now = threadMilliseconds();
    watched_->push_back(now - std::exchange(workedBefore_, now));
  }
}

std::vector<double> Driver::watch(std::string_view command, int count) {
  std::vector<double> worked;
  watched_ = &worked;
  nextFrame_ = std::chrono::steady_clock::now();
  // Taken before the command runs, so the work of the command counts towards the first frame
  // measured.
  workedBefore_ = threadMilliseconds();
  try {
    if (!command.empty()) run(command);
    frames(count);
  } catch (...) {
    // watched_ points at a local list and must not outlive this call, whichever way it ends.
    watched_ = nullptr;
    throw;
  }
  watched_ = nullptr;
  return worked;
}

}  // namespace engine
