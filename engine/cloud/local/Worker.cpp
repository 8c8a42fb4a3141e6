/*
 * Runs queued jobs one after another on a detached thread, which owns the lock, queue and flags
 * together with the `Worker`, so they outlive a destructor that gave up waiting.
 */
#include "engine/cloud/local/Worker.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/frame/Log.h"

namespace engine::cloud::local {

struct Worker::Shared {
  std::mutex lock;
  std::condition_variable more, ended;
  std::deque<std::unique_ptr<Job>> jobs;
  bool closing = false, gone = false;
};

Worker::Worker() : shared_(std::make_shared<Shared>()) { std::thread(loop, shared_).detach(); }

Worker::~Worker() {
  std::unique_lock hold(shared_->lock);
  shared_->closing = true;
  shared_->more.notify_one();
  if (!shared_->ended.wait_for(hold, patience, [&] { return shared_->gone; }))
    log::error("left with {} writes undone: the disk does not answer", shared_->jobs.size() + 1);
}

void Worker::add(std::unique_ptr<Job> job) {
  std::lock_guard hold(shared_->lock);
  shared_->jobs.push_back(std::move(job));
  shared_->more.notify_one();
}

void Worker::loop(std::shared_ptr<Shared> shared) {
  std::unique_lock hold(shared->lock);
  for (;;) {
    shared->more.wait(hold, [&] { return shared->closing || !shared->jobs.empty(); });
    // Closing ends the loop only when the queue is empty, so jobs added before are still run.
    if (shared->jobs.empty()) break;
    auto job = std::move(shared->jobs.front());
    shared->jobs.pop_front();
    hold.unlock();
    job->run();
    // Destroys what the job holds while the lock is free, so that its destructors may call `add`.
    job = nullptr;
    hold.lock();
  }
  shared->gone = true;
  shared->ended.notify_all();
}

}  // namespace engine::cloud::local
