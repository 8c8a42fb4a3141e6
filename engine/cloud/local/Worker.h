#pragma once
// One thread that does jobs in their order and finishes them before the process leaves.
#include <chrono>
#include <memory>

namespace engine::cloud::local {

class Worker {
 public:
  struct Job {
    virtual ~Job() = default;
    virtual void run() noexcept = 0;
  };

  Worker();
  /// Waits until all jobs are done, but no longer than `patience`: a hanging disk must not keep a window open.
  ~Worker();
  Worker(const Worker&) = delete;

  void add(std::unique_ptr<Job> job);
  template <class F>
  void add(F work) {
    struct Call : Job {
      F work;
      explicit Call(F w) : work(std::move(w)) {}
      void run() noexcept override { work(); }
    };
    add(std::unique_ptr<Job>(new Call(std::move(work))));
  }

  static constexpr std::chrono::seconds patience{5};

 private:
  struct Shared;
  static void loop(std::shared_ptr<Shared> shared);
  std::shared_ptr<Shared> shared_;
};

}  // namespace engine::cloud::local
