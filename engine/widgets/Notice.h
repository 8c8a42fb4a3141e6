#pragma once
#include <utility>
#include <vector>

#include "engine/frame/Component.h"
#include "engine/motion/Actions.h"

namespace engine {

/// What a widget tells others: `button->onClick.set(this, [this] { buy(); });`
/// An action that belongs to a component ends with it. Its key may be any other address too; what is added without one
/// stays until clear. Actions may add and remove others while they run.
template <class... A>
class Notice {
 public:
  using Action = std::function<void(A...)>;

  void add(Action action) { add(static_cast<const void*>(nullptr), std::move(action)); }
  void add(const void* key, Action action) {
    if (action) keys_.emplace_back(key, actions_.add(std::move(action)));
  }
  void add(Component* owner, Action action) {
    if (!action) return;
    add(static_cast<const void*>(owner), [owner = Ref<Component>(owner), action = std::move(action)](A... a) {
      if (owner) action(a...);
    });
  }
  /// In place of all that were there.
  void set(Action action) { clear(), add(std::move(action)); }
  void set(const void* key, Action action) { clear(), add(key, std::move(action)); }
  void set(Component* owner, Action action) { clear(), add(owner, std::move(action)); }
  void remove(const void* key) {
    std::erase_if(keys_, [&](auto& one) { return one.first == key && (actions_.remove(one.second), true); });
  }
  void remove(Component* owner) { remove(static_cast<const void*>(owner)); }
  void clear() {
    actions_.clear();
    keys_.clear();
  }
  bool empty() const { return keys_.empty(); }

  void operator()(A... a) {
    if (!keys_.empty()) actions_.run("a widget's action", a...);
  }

 private:
  Actions<A...> actions_;
  std::vector<std::pair<const void*, int>> keys_;
};

}  // namespace engine
