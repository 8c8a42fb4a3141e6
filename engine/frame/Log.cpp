/*
 * Passes log entries to one output and to hooks, and keeps the stack of a throw so that the catch
 * can still report it. The __cxa_throw here stores raw addresses in a variable of the throwing
 * thread before the runtime unwinds; exception later puts them into words and calls write. write
 * serves the output under a lock from any thread, then the hooks without one, on the main thread
 * only. Until setMainThread has run, no hook is called.
 */
#include "engine/frame/Log.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <filesystem>

#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <thread>
#include <typeinfo>
#include <vector>

namespace {

using engine::log::Stack;
constexpr int depth = std::size(Stack().frames);
// One for each thread, so that a throw elsewhere cannot replace it between a throw and its catch
// here.
thread_local Stack last;

std::string demangled(const char* name) {
  int status = 0;
  // The result is allocated with malloc and is ours to free. On failure it is null, which free
  // accepts, and the raw name is used.
  char* plain = abi::__cxa_demangle(name, nullptr, nullptr, &status);
  std::string text = status == 0 ? plain : name;
  std::free(plain);
  return text;
}

// skip leaves out the innermost frames, which belong to the logging itself. Frames with neither a
// symbol nor a file name are left out as well.
std::string describe(const Stack& trace, int skip) {
  std::string text;
  for (int i = skip; i < trace.count; i++) {
    Dl_info info{};
    if (dladdr(trace.frames[i], &info) && info.dli_sname)
      text += fmt::format("  {} +{:#x}\n", demangled(info.dli_sname),
                          static_cast<char*>(trace.frames[i]) - static_cast<char*>(info.dli_saddr));
    else if (info.dli_fname)
      // Without its folder, which may hold the name of the person whose machine this is.
      text += fmt::format("  {} +{:#x}\n", std::filesystem::path(info.dli_fname).filename().string(),
                          static_cast<char*>(trace.frames[i]) - static_cast<char*>(info.dli_fbase));
  }
  return text;
}

}  // namespace

/// Stands in front of the runtime's own throw and keeps the stack.
extern "C" __attribute__((noreturn, visibility("default"))) void __cxa_throw(void* thrown, std::type_info* type,
                                                                             void (*destroy)(void*)) {
  // This must come before the real throw, which unwinds the frames. Frame 0 is this function,
  // which is why exception skips one.
  last.count = backtrace(last.frames, depth);
  using Throw = void (*)(void*, std::type_info*, void (*)(void*));
  // RTLD_NEXT finds the definition behind this one in load order; a plain lookup could find this
  // function again and recurse.
  static const Throw real = reinterpret_cast<Throw>(dlsym(RTLD_NEXT, "__cxa_throw"));
  real(thrown, type, destroy);
  std::abort();
}

namespace engine::log {
namespace {

struct Hook {
  int number;
  std::function<void(const Entry&)> call;
};

// Held while output runs, so an output function must not log or call setOutput: it would wait for
// itself.
std::mutex outputLock;
std::function<void(const Entry&)> output;
std::vector<Hook> hooks;  // main thread only
int nextHook = 1;
bool inHook = false;
// Equal to no running thread until it is set.
std::thread::id mainThread;

void toStandardError(const Entry& entry) { std::fprintf(stderr, "%s\n", textOf(entry).c_str()); }

}  // namespace

std::string textOf(const Entry& entry) {
  // Indexed by Level, so the order must follow the enumeration.
  static constexpr const char* names[] = {"info", "warning", "error"};
  std::string text = fmt::format("{}: {}\n{}", names[int(entry.level)], entry.message, entry.stack);
  // An entry without a stack ends in the newline of the format, and each stack line ends in one
  // too: "info: ready\n" becomes "info: ready".
  text.erase(text.find_last_not_of('\n') + 1);
  return text;
}

void setMainThread() { mainThread = std::this_thread::get_id(); }
bool onMainThread() { return mainThread == std::this_thread::get_id(); }

void setOutput(std::function<void(const Entry&)> to) {
  std::lock_guard hold(outputLock);
  output = std::move(to);
}

int addHook(std::function<void(const Entry&)> hook) {
  hooks.push_back({nextHook, std::move(hook)});
  return nextHook++;
}

void removeHook(int number) {
  std::erase_if(hooks, [&](const Hook& hook) { return hook.number == number; });
}

void write(Level level, std::string message, std::string stack) {
  // An exception that is logged as an error normally brings the stack of its throw, which must not
  // be replaced by the stack of this call.
  if (level == Level::error && stack.empty()) {
    Stack here;
    here.count = backtrace(here.frames, depth);
    stack = describe(here, 2);
  }
  Entry entry{level, std::move(message), std::move(stack)};
  {
    std::lock_guard hold(outputLock);
    if (output)
      output(entry);
    else
      toStandardError(entry);
  }
  if (!onMainThread() || inHook) return;
  inHook = true;
  // Because of the copy, a hook that another one removes during this round is still called for
  // this entry.
  auto calls = hooks;  // a hook may remove itself
  for (auto& hook : calls) {
    try {
      hook.call(entry);
    } catch (const std::exception& error) {
      // Goes straight to standard error and not through write, and the remaining hooks still get
      // the entry. Nothing may escape the loop, or inHook would stay set and silence the hooks.
      toStandardError({Level::error, fmt::format("a log hook failed: {}", error.what()), {}});
    } catch (...) {
      toStandardError({Level::error, "a log hook failed", {}});
    }
  }
  inHook = false;
}

const Stack& lastThrow() { return last; }

void throwAgain(std::exception_ptr error, const Stack& thrownAt) {
  // rethrow_exception does not pass through __cxa_throw, so the stack set here survives until the
  // catch.
  last = thrownAt;
  std::rethrow_exception(std::move(error));
}

void exception(std::string_view where, std::exception_ptr error, const Stack& thrownAt) {
  // Put into words first, because thrownAt is by default this thread's last, which any further
  // throw overwrites.
  std::string stack = describe(thrownAt, 1);
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& e) {
    std::string what = fmt::format("{}: {}: {}", where, demangled(typeid(e).name()), e.what());
    // Ordinary is no std::exception, so the cast looks sideways for a class that derives from
    // both.
    if (dynamic_cast<const Ordinary*>(&e))
      write(Level::warning, std::move(what));
    else
      write(Level::error, std::move(what), std::move(stack));
  } catch (...) {
    // Null for an exception that did not come from C++.
    auto type = abi::__cxa_current_exception_type();
    write(Level::error, fmt::format("{}: {}", where, type ? demangled(type->name()) : "unknown exception"), stack);
  }
}

}  // namespace engine::log
