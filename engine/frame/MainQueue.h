#pragma once
// How answers from other threads reach the main thread.
#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {

/// Completions wait here until the frame's second step runs them on the main thread, in the order of their arrival.
/// Copies share one queue.
class MainQueue {
  struct Shared;

 public:
  /// One piece of work under way on another thread. Whoever starts such work holds one until the answer is posted, so
  /// that a driven run can wait for it: without that, two runs would differ. Not for waiting on a person or a network.
  class Work {
   public:
    Work() = default;
    Work(Work&& other) noexcept = default;
    Work& operator=(Work&& other) noexcept;
    ~Work() { end(); }
    void end();

   private:
    friend class MainQueue;
    std::shared_ptr<Shared> queue_;
    std::uint64_t number_ = 0;
  };

  MainQueue();

  /// From any thread. The call never runs inside post. `of` is the work that it answers.
  void post(std::function<void()> call, const Work* of = nullptr) const;
  Work begin() const;

  /// Runs what has arrived until now; what arrives meanwhile waits for the next frame.
  void run() const;
  /// Waits until no work is under way, then answers come in the order in which their work began. Who is about to leave
  /// gives up after a while: a hanging disk must not keep a window open.
  void settle(std::chrono::seconds patience = std::chrono::hours(1)) const;
  /// While on, answers wait and settle does not wait for them: a test looks at the game in between.
  void hold(bool on) const;
  /// Drops what waits and refuses the rest: the world is going away.
  void close() const;
  bool closed() const;

 private:
  struct Item {
    std::uint64_t work;
    std::function<void()> call;
  };
  struct Shared {
    std::mutex lock;
    std::condition_variable idle;
    std::vector<Item> items;
    std::uint64_t started = 0;
    int underWay = 0;
    bool closed = false, held = false;
  };
  std::shared_ptr<Shared> shared_;
};

}  // namespace engine
