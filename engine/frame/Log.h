#pragma once
// The log, and the boundary at which an escaped exception stops.
#include <exception>
#include <functional>
#include <string>
#include <string_view>

#include <fmt/format.h>

namespace engine::log {

enum class Level { info, warning, error };

struct Entry {
  Level level;
  std::string message;
  std::string stack;  ///< of the throw, for an escaped exception; else of the call; empty for info and warning
};

/// "error: what happened", with the stack on lines of its own.
std::string textOf(const Entry& entry);

void write(Level level, std::string message, std::string stack = {});

template <class... A>
void info(fmt::format_string<A...> text, A&&... a) {
  write(Level::info, fmt::format(text, std::forward<A>(a)...));
}
template <class... A>
void warning(fmt::format_string<A...> text, A&&... a) {
  write(Level::warning, fmt::format(text, std::forward<A>(a)...));
}
template <class... A>
void error(fmt::format_string<A...> text, A&&... a) {
  write(Level::error, fmt::format(text, std::forward<A>(a)...));
}

/// Called at once, inside the call that logs, for entries of the main thread only. A hook that logs is not called again
/// for its own entry. Answers a number for removeHook.
int addHook(std::function<void(const Entry&)> hook);
void removeHook(int number);

/// The thread that runs frames; the first thread that asks for a world.
void setMainThread();
bool onMainThread();

/// Where entries go besides the hooks; standard error until told otherwise (the driver keeps them to itself).
void setOutput(std::function<void(const Entry&)> output);

/// The raw stack of a throw: cheap to keep, put into words only when it is logged.
struct Stack {
  void* frames[24];
  int count = 0;
};
/// Of the last throw on this thread. By the time of the catch the stack itself is gone.
const Stack& lastThrow();
/// Throws once more what was thrown elsewhere: whoever logs it finds the first throw.
[[noreturn]] void throwAgain(std::exception_ptr error, const Stack& thrownAt);

/// Marks exceptions for what happens to everybody at times, such as a lost connection: they are worth a warning.
struct Ordinary {};

/// Logs an exception with its type and message, and the stack of its throw unless it is an ordinary one.
void exception(std::string_view where, std::exception_ptr error, const Stack& thrownAt = lastThrow());

}  // namespace engine::log

namespace engine {

/// Runs one callback, routine step, queue item or task: whatever escapes it is logged and ends only this call.
template <class F>
bool guarded(std::string_view where, F&& call) {
  try {
    call();
    return true;
  } catch (...) {
    log::exception(where, std::current_exception());
    return false;
  }
}

}  // namespace engine
