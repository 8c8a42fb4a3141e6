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
    if (action) keys_.push_back({key, actions_.add(std::move(action)), nullptr});
  }
  void add(Component* owner, Action action) {
    if (!action) return;
    // Else those that came and went would gather here for as long as the widget stands.
    drop([](const Key& one) { return one.owner && one.owner->gone(); });
    int id = actions_.add([owner = Ref<Component>(owner), action = std::move(action)](A... a) {
      if (owner) action(a...);
    });
    keys_.push_back({owner, id, owner});
  }
  /// In place of all that were there.
  void set(Action action) { clear(), add(std::move(action)); }
  void set(const void* key, Action action) { clear(), add(key, std::move(action)); }
  void set(Component* owner, Action action) { clear(), add(owner, std::move(action)); }
  void remove(const void* key) {
    drop([key](const Key& one) { return one.key == key; });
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
  struct Key {
    const void* key;
    int id;
    const Component* owner;  // held by its action
  };
  template <class F>
  void drop(F which) {
    std::erase_if(keys_, [&](const Key& one) { return which(one) && (actions_.remove(one.id), true); });
  }
  Actions<A...> actions_;
  std::vector<Key> keys_;
};

}  // namespace engine
