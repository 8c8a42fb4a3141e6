#pragma once
// What a widget tells others: a list of actions that code adds and removes.
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/frame/Component.h"

namespace engine {

/// `button->onClick.set(this, [this] { buy(); });` An action that belongs to a component ends with it. A key may be any
/// other address too; what is added without one stays until clear. Actions may add and remove others while they run.
template <class... A>
class Notice {
 public:
  using Action = std::function<void(A...)>;

  void add(Action action) { push(nullptr, nullptr, std::move(action)); }
  void add(Component* owner, Action action) { push(owner, owner, std::move(action)); }
  void add(const void* key, Action action) { push(key, nullptr, std::move(action)); }
  /// In place of all that were there.
  void set(Action action) { clear(), add(std::move(action)); }
  void set(Component* owner, Action action) { clear(), add(owner, std::move(action)); }
  void set(const void* key, Action action) { clear(), add(key, std::move(action)); }
  void remove(const void* key) {
    std::erase_if(list_, [key](auto& one) { return one->key == key && (one->removed = true); });
  }
  void remove(Component* owner) { remove(static_cast<const void*>(owner)); }
  void clear() {
    for (auto& one : list_) one->removed = true;
    list_.clear();
  }
  bool empty() const { return list_.empty(); }

  void operator()(A... a) const {
    if (list_.empty()) return;
    for (auto& one : std::vector(list_))
      if (!one->removed && (!one->owned || one->owner)) one->action(a...);
  }

 private:
  struct One {
    const void* key;
    bool owned;
    Ref<Component> owner;
    Action action;
    bool removed = false;
  };
  void push(const void* key, Component* owner, Action action) {
    if (action) list_.push_back(std::make_shared<One>(One{key, owner != nullptr, Ref<Component>(owner), std::move(action)}));
  }
  std::vector<std::shared_ptr<One>> list_;
};

}  // namespace engine
