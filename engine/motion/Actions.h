#pragma once
// Actions that others add and remove, also while they run.
#include <functional>
#include <memory>
#include <vector>

#include "engine/frame/Log.h"

namespace engine {

/// One that is removed during a run is not called any more; one that is added waits for the next run.
template <class... Args>
class Actions {
 public:
  using Action = std::function<void(Args...)>;

  /// Answers what `remove` takes; never 0.
  int add(Action action) {
    all_.push_back(std::make_unique<Entry>(Entry{++last_, std::move(action), false}));
    return last_;
  }
  void remove(int id) {
    for (auto& entry : all_)
      if (entry->id == id) entry->gone = true;
    tidy();
  }
  void clear() {
    for (auto& entry : all_) entry->gone = true;
    tidy();
  }
  bool empty() const {
    for (auto& entry : all_)
      if (!entry->gone) return false;
    return true;
  }

  void run(const char* where, Args... args) {
    running_++;
    for (size_t i = 0, count = all_.size(); i < count; i++) {
      Entry* entry = all_[i].get();
      if (!entry->gone) guarded(where, [&] { entry->action(args...); });
    }
    running_--;
    tidy();
  }

 private:
  struct Entry {
    int id;
    Action action;
    bool gone;
  };
  void tidy() {
    if (running_ == 0) std::erase_if(all_, [](auto& entry) { return entry->gone; });
  }
  std::vector<std::unique_ptr<Entry>> all_;
  int last_ = 0, running_ = 0;
};

}  // namespace engine
