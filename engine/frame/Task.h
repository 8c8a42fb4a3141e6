#pragma once
// Work whose answer comes later: Task<T> as a coroutine, TaskSource<T> for what another thread finishes.
//
//   Task<Account> Loader::load(Path path) {                // starts at once, awaited or not
//     optional<Map> found = co_await documents.get(path);  // goes on here, on the main thread, in a later frame
//     if (!found) throw LoadError("no document");          // reaches whoever awaits this task, else the log
//     co_return Account(*found);
//   }
//
// Take arguments by value: a reference may be gone after the first co_await. A lambda that captures must not itself be
// a coroutine, since its captures go with the lambda; call a function that is one. A task that is an operation of a
// component (or of any Counted) holds it until the task ends; ask gone() after a wait.
#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include <stdexcept>
#include <thread>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/frame/Log.h"
#include "engine/frame/MainQueue.h"
#include "engine/frame/Ref.h"

namespace engine {

/// The error of a task whose source was dropped without an answer.
struct Abandoned : std::runtime_error {
  Abandoned() : std::runtime_error("the work was dropped without an answer") {}
};

struct Nothing {};

namespace detail {

template <class T>
using Kept = std::conditional_t<std::is_void_v<T>, Nothing, T>;

/// What the two ends of a task share. Main thread only.
template <class T>
struct TaskState {
  std::optional<Kept<T>> value;
  std::exception_ptr error;
  log::Stack thrownAt;
  std::vector<std::coroutine_handle<>> waiting;
  bool done = false;
  bool seen = false;  ///< somebody awaited it, so its error is not for the log

  ~TaskState() {
    if (error && !seen) log::exception("task", error, thrownAt);
  }
  void finish() {
    done = true;
    for (auto next : std::exchange(waiting, {})) next.resume();
  }
  /// Nobody will ever answer: the waiting coroutines go, with all they hold.
  void bury() {
    for (auto next : std::exchange(waiting, {})) next.destroy();
  }
};

}  // namespace detail

template <class T = void>
class [[nodiscard]] Task {
 public:
  using State = detail::TaskState<T>;

  Task() = default;  ///< an empty task: awaiting it is misuse
  explicit Task(std::shared_ptr<State> state) : state_(std::move(state)) {}

  static Task ready(detail::Kept<T> value = {}) {
    auto state = std::make_shared<State>();
    state->value.emplace(std::move(value));
    state->done = true;
    return Task(std::move(state));
  }

  bool done() const { return state_ && state_->done; }
  /// Answers now, with an error, unless it is done. Whatever the work itself answers later is dropped.
  void giveUp(std::exception_ptr error) const {
    if (state_->done) return;
    state_->error = std::move(error);
    state_->finish();
  }
  /// Lets the task run on by itself. Its error goes to the log.
  void forget() const {}

  /// After done(): the answer, or the error raised. Copies, so that several may ask.
  T result() const {
    state_->seen = true;
    if (state_->error) log::throwAgain(state_->error, state_->thrownAt);
    if constexpr (!std::is_void_v<T>) return *state_->value;
  }
  /// The same, moved out: for the only one who asks.
  T take() {
    state_->seen = true;
    if (state_->error) log::throwAgain(state_->error, state_->thrownAt);
    if constexpr (!std::is_void_v<T>) return std::move(*state_->value);
  }

  struct Awaiter {
    std::shared_ptr<State> state;
    bool move;
    bool await_ready() const { return state->done; }
    void await_suspend(std::coroutine_handle<> waiting) {
      state->seen = true;
      state->waiting.push_back(waiting);
    }
    T await_resume() { return move ? Task(state).take() : Task(state).result(); }
  };
  Awaiter operator co_await() && { return {state_, true}; }
  Awaiter operator co_await() const& { return {state_, false}; }

  // The coroutine's side.
  struct Promise;
  using promise_type = Promise;

 private:
  std::shared_ptr<State> state_;
};

namespace detail {

template <class T>
struct TaskPromiseBase {
  std::shared_ptr<TaskState<T>> state = std::make_shared<TaskState<T>>();
  Ref<Counted> owner;

  TaskPromiseBase() = default;
  template <class Owner, class... A>
  explicit TaskPromiseBase(Owner& self, A&&...) {
    if constexpr (std::is_base_of_v<Counted, std::remove_cvref_t<Owner>>)
      owner = const_cast<std::remove_cvref_t<Owner>*>(&self);
  }
  ~TaskPromiseBase() {
    if (state && !state->done) state->bury();
  }
  Task<T> get_return_object() { return Task<T>(state); }
  std::suspend_never initial_suspend() noexcept { return {}; }
  /// The coroutine's own frame goes before those who wait are told, so that they find all of it released.
  auto final_suspend() noexcept {
    struct End {
      bool await_ready() noexcept { return false; }
      void await_suspend(std::coroutine_handle<typename Task<T>::Promise> self) noexcept {
        auto ended = std::move(self.promise().state);
        self.destroy();
        ended->finish();
      }
      void await_resume() noexcept {}
    };
    return End{};
  }
  void unhandled_exception() {
    state->error = std::current_exception();
    state->thrownAt = log::lastThrow();
  }
};

}  // namespace detail

template <class T>
struct Task<T>::Promise : detail::TaskPromiseBase<T> {
  using detail::TaskPromiseBase<T>::TaskPromiseBase;
  template <class U>
  void return_value(U&& value) {
    this->state->value.emplace(std::forward<U>(value));
  }
};
template <>
struct Task<void>::Promise : detail::TaskPromiseBase<void> {
  using detail::TaskPromiseBase<void>::TaskPromiseBase;
  void return_void() { state->value.emplace(); }
};

/// The end that is finished from outside, on any thread, once. The answer always travels through the main queue, so no
/// call ever completes inside itself. Copies share one end; dropping the last without an answer fails the task.
template <class T = void>
class TaskSource {
  using State = detail::TaskState<T>;
  struct End {
    MainQueue queue;
    std::shared_ptr<State> state;
    MainQueue::Work work;
    End(MainQueue q) : queue(std::move(q)), state(std::make_shared<State>()) {}
    ~End() {
      if (!state) return;
      if (queue.closed()) {
        state->done = true;
        state->bury();
      } else {
        fail(std::make_exception_ptr(Abandoned()));
      }
    }
    void deliver(std::function<void(State&)> fill) {
      if (!state) return;  // the first answer counts
      // The state leaves this thread with the call: from here on the main thread alone may touch it.
      struct Carried {
        std::shared_ptr<State> state;
        ~Carried() {
          if (state && !state->done) state->done = true, state->bury();
        }
      };
      auto carried = std::make_shared<Carried>();
      carried->state = std::exchange(state, nullptr);
      queue.post(
          [carried = std::move(carried), fill = std::move(fill)] {
            if (carried->state->done) return;  // it was given up
            fill(*carried->state);
            carried->state->finish();
          },
          &work);
      work.end();
    }
    void fail(std::exception_ptr error) {
      bool thrown = std::current_exception() == error;  // else it was only made, and nothing tells where
      deliver([error, thrownAt = thrown ? log::lastThrow() : log::Stack()](State& to) {
        to.error = error;
        to.thrownAt = thrownAt;
      });
    }
  };

 public:
  /// `waited`: the answer is on its way from a worker thread of ours, and a driven run waits for it.
  explicit TaskSource(MainQueue queue, bool waited = false) : end_(std::make_shared<End>(queue)) {
    if (waited) end_->work = queue.begin();
    task_ = Task<T>(end_->state);
  }
  /// Once, on the main thread, before the work starts.
  Task<T> task() { return std::exchange(task_, {}); }

  void finish(detail::Kept<T> value = {}) const {
    auto kept = std::make_shared<detail::Kept<T>>(std::move(value));
    end_->deliver([kept](State& to) { to.value.emplace(std::move(*kept)); });
  }
  void fail(std::exception_ptr error) const { end_->fail(std::move(error)); }
  template <class E>
    requires std::derived_from<E, std::exception>
  void fail(E error) const {
    fail(std::make_exception_ptr(std::move(error)));
  }
  /// With what `work` returns or throws.
  template <class F>
  void finishWith(F& work) const noexcept {
    try {
      if constexpr (std::is_void_v<T>) {
        work();
        finish();
      } else {
        finish(work());
      }
    } catch (...) {
      fail(std::current_exception());
    }
  }

 private:
  std::shared_ptr<End> end_;
  Task<T> task_;
};

/// Runs `work` on a thread of its own and answers what it returns or throws.
template <class F, class T = std::invoke_result_t<F>>
Task<T> inBackground(MainQueue queue, F work) {
  TaskSource<T> source(queue, true);
  Task<T> task = source.task();
  std::thread([source = std::move(source), work = std::move(work)]() mutable { source.finishWith(work); }).detach();
  return task;
}

}  // namespace engine
