#pragma once
// Frame-stepped routines: coroutines that a component starts and that end with it.
//
//   Routine Door::open() {
//     for (int i = 0; i < 10; i++) {
//       step(i);
//       co_await nextFrame();
//     }
//     co_await seconds(0.5);
//     co_await ring();                       // a nested routine, or a task, whose error is raised here
//   }
//   ...
//   opening = start(open());                 // its first part runs inside start
//
// No wait ends in the frame in which it began, except endOfFrame(). Arguments are taken by value.
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/frame/Ref.h"
#include "engine/frame/Task.h"

namespace engine {

class Component;
class World;

struct NextFrame {};
struct EndOfFrame {};
struct Seconds {
  double length;
  bool real;
};
struct Until {
  std::function<bool()> condition;
};

inline NextFrame nextFrame() { return {}; }
/// After everything of this frame is drawn; in the frame after, when the wait begins that late.
inline EndOfFrame endOfFrame() { return {}; }
/// By the frames' own durations: a frame that took two seconds counts a third of a second.
inline Seconds seconds(double length) { return {length, false}; }
/// By the real time since the start.
inline Seconds realSeconds(double length) { return {length, true}; }
/// The condition is asked once a frame, the next frame at the earliest.
inline Until until(std::function<bool()> condition) { return {std::move(condition)}; }

class Routines;

class [[nodiscard]] Routine {
 public:
  struct Running;  ///< what a started routine and all nested in it share
  struct promise_type {
    Running* running = nullptr;
    std::coroutine_handle<promise_type> outer;
    std::exception_ptr error;
    log::Stack thrownAt;

    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    auto final_suspend() noexcept {
      struct End {
        bool await_ready() noexcept { return false; }
        std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> self) noexcept {
          return self.promise().leave();
        }
        void await_resume() noexcept {}
      };
      return End{};
    }
    void return_void() {}
    void unhandled_exception() {
      error = std::current_exception();
      thrownAt = log::lastThrow();
    }

    // What a routine can wait for.
    struct Wait {
      bool await_ready() const noexcept { return false; }
      void await_suspend(std::coroutine_handle<>) const noexcept {}
      void await_resume() const noexcept {}
    };
    Wait await_transform(NextFrame);
    Wait await_transform(EndOfFrame);
    Wait await_transform(Seconds wait);
    Wait await_transform(Until wait);
    struct Nested;
    Nested await_transform(Routine nested);
    template <class T>
    auto await_transform(Task<T>&& task) {
      return answerOf(std::move(task), true);
    }
    template <class T>
    auto await_transform(const Task<T>& task) {  // others may ask it too
      return answerOf(task, false);
    }

   private:
    template <class T>
    auto answerOf(Task<T> task, bool alone) {
      struct Answer : Wait {
        Task<T> task;
        bool alone;
        bool await_ready() const noexcept { return task.done(); }
        T await_resume() { return alone ? task.take() : task.result(); }
      };
      if (!task.done()) waitUntil([task] { return task.done(); });
      return Answer{{}, std::move(task), alone};
    }
    void waitUntil(std::function<bool()> condition);
    std::coroutine_handle<> leave() noexcept;  ///< back to the routine that this one is nested in
  };

  Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, {})) {}
  Routine& operator=(Routine&&) = delete;
  ~Routine() {
    if (handle_) handle_.destroy();
  }

 private:
  friend class Routines;
  using Handle = std::coroutine_handle<promise_type>;
  explicit Routine(Handle handle) : handle_(handle) {}
  Handle handle_;
};

/// A started routine. Tests as none once it has ended or was stopped.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit operator bool() const;
  /// Ends it with what is nested in it. On the routine that is running right now this takes effect at its next wait.
  void stop() const;

 private:
  friend class Routines;
  explicit RoutineHandle(std::weak_ptr<Routine::Running> running) : running_(std::move(running)) {}
  std::weak_ptr<Routine::Running> running_;
};

struct Routine::Running {
  enum class Wait { frame, frameEnd, time, realTime, condition };

  World* world = nullptr;
  Ref<Component> owner;
  std::unique_ptr<Routine> outermost;
  Handle current;
  Wait wait = Wait::frame;
  std::int64_t until = 0;  ///< nanoseconds of the world's time, or of real time
  std::function<bool()> condition;
  std::uint64_t since = 0;  ///< the frame in which the wait began
  bool late = false;
  bool stepping = false;
  bool ended = false;
};

/// All routines of a world.
class Routines {
 public:
  explicit Routines(World& world) : world_(world) {}
  RoutineHandle start(Component& owner, Routine routine, bool late);
  void stopAll(Component& owner);
  void stopAll();
  void resume();  ///< those that wait for frames, time and conditions: in the order of their start, late ones last
  void resumeFrameEnd();  ///< those that wait for the end of the frame
  size_t count() const;

 private:
  friend class RoutineHandle;
  void step(const std::shared_ptr<Routine::Running>& running);
  bool due(Routine::Running& running) const;
  static void stop(Routine::Running& running);
  static void release(Routine::Running& running);

  World& world_;
  std::vector<std::shared_ptr<Routine::Running>> all_;
};

struct Routine::promise_type::Nested {
  Routine routine;
  bool await_ready() const noexcept { return false; }
  std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> self) noexcept {
    auto& inner = routine.handle_.promise();
    inner.outer = self;
    inner.running = self.promise().running;
    inner.running->current = routine.handle_;
    return routine.handle_;
  }
  void await_resume() const {
    if (auto& inner = routine.handle_.promise(); inner.error) log::throwAgain(inner.error, inner.thrownAt);
  }
};
inline Routine::promise_type::Nested Routine::promise_type::await_transform(Routine nested) {
  return {std::move(nested)};
}

}  // namespace engine
