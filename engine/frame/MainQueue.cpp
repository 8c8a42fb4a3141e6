/*
 * Gathers callbacks from any thread under one lock and runs them in batches, outside that lock.
 * begin and Work::end count the work under way; settle waits for that count to reach zero and
 * sorts the answers by the number of their work. Each Work shares ownership of the state, so it
 * may end after the queue object is gone.
 */
#include "engine/frame/MainQueue.h"

#include <algorithm>

#include "engine/frame/Log.h"

namespace engine {

MainQueue::Work& MainQueue::Work::operator=(Work&& other) noexcept {
  if (this != &other) {
    end();
    queue_ = std::move(other.queue_);
    number_ = other.number_;
  }
  return *this;
}

void MainQueue::Work::end() {
  // Emptying queue_ makes a second end, or the destructor after it, do nothing.
  if (auto queue = std::move(queue_)) {
    std::lock_guard hold(queue->lock);
    if (--queue->underWay == 0) queue->idle.notify_all();
  }
}

MainQueue::MainQueue() : shared_(std::make_shared<Shared>()) {}

void MainQueue::post(std::function<void()> call, const Work* of) const {
  std::lock_guard hold(shared_->lock);
  // Calls without a work get the greatest number and so sort behind all numbered ones.
  if (!shared_->closed) shared_->items.push_back({of ? of->number_ : ~std::uint64_t(0), std::move(call)});
}

MainQueue::Work MainQueue::begin() const {
  std::lock_guard hold(shared_->lock);
  Work work;
  work.queue_ = shared_;
  work.number_ = ++shared_->started;
  shared_->underWay++;
  return work;
}

void MainQueue::run() const {
  std::vector<Item> items;
  {
    std::lock_guard hold(shared_->lock);
    if (shared_->held) return;
    // Calls may post again: that lands in the emptied list and waits for the next run.
    items.swap(shared_->items);
  }
  for (auto& item : items) {
    guarded("answer", item.call);
    item.call = nullptr;
  }
}

void MainQueue::settle(std::chrono::seconds patience) const {
  std::unique_lock hold(shared_->lock);
  shared_->idle.wait_for(hold, patience, [&] { return shared_->underWay == 0 || shared_->held; });
  // Stable, so calls of equal number keep their order of arrival.
  std::stable_sort(shared_->items.begin(), shared_->items.end(),
                   [](const Item& a, const Item& b) { return a.work < b.work; });
}

void MainQueue::hold(bool on) const {
  std::lock_guard hold(shared_->lock);
  shared_->held = on;
  shared_->idle.notify_all();
}

void MainQueue::close() const {
  // Outlives the lock below, since destroying a call may end a Work, which takes the same lock.
  std::vector<Item> items;
  {
    std::lock_guard hold(shared_->lock);
    shared_->closed = true;
    items.swap(shared_->items);
  }
}

bool MainQueue::closed() const {
  std::lock_guard hold(shared_->lock);
  return shared_->closed;
}

}  // namespace engine
