#pragma once
// The components of one kind that take part in a step of the frame.
#include <algorithm>
#include <vector>

#include "engine/frame/Log.h"
#include "engine/frame/World.h"

namespace engine {

/// `world.part<Active<Tween>>()`: calls T::advance once a frame on each that joined, in the order in which they joined.
/// T has `static constexpr Step step`. It joins in enabled() and leaves in disabled(), also while the step runs.
template <class T>
class Active {
 public:
  explicit Active(World& world) {
    world.during(T::step, [this] { advance(); });
  }
  void join(T& one) { all_.push_back(&one); }
  void leave(T& one) {
    auto place = std::find(all_.begin(), all_.end(), &one);
    if (place != all_.end()) *place = nullptr;
  }
  size_t count() const {
    return size_t(std::count_if(all_.begin(), all_.end(), [](T* one) { return one; }));
  }

 private:
  /// In one go: there are dozens in every frame of a battle, and a step of one is a few additions. Whoever fails is
  /// left out, and the next one goes on.
  void advance() {
    const size_t count = all_.size();
    size_t i = 0;
    while (i < count)
      guarded(nameOf(T::step), [&] {
        while (i < count)
          if (T* one = all_[i++]; one && !one->gone()) one->advance();
      });
    std::erase(all_, nullptr);
  }
  std::vector<T*> all_;
};

}  // namespace engine
