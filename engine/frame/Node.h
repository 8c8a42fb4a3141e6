#pragma once
// A place in the tree: name, tag, position, children, and the components that do the work.
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/frame/Component.h"
#include "engine/frame/Geometry.h"
#include "engine/frame/Ref.h"

namespace engine {

/// Where a node came from: the template room derives from it.
class Source {
 public:
  virtual ~Source() = default;
};

class Node final : public Counted {
 public:
  World& world() const { return world_; }
  const std::string& name() const { return name_; }
  void rename(std::string name) { name_ = std::move(name); }
  const std::string& tag() const { return tag_; }
  void setTag(std::string tag);

  // The tree. Children keep their order; a destroyed child stands until the end of the frame.
  Node* parent() const { return parent_; }
  /// Keeps the place in the parent (`local`), or the place in the world.
  enum class Keep { local, world };
  /// Below a destroyed node it goes with that one.
  void setParent(Node* parent, Keep keep = Keep::local);
  const std::vector<Ref<Node>>& children() const { return children_; }
  Node* child(size_t index) const { return index < children_.size() ? children_[index].held() : nullptr; }
  /// A descendant by "name" among the children, or by "name/name" down the tree; inactive ones too.
  Node* child(std::string_view path) const;
  size_t index() const;                    ///< among the parent's children
  void setIndex(size_t index);             ///< moves it there among its siblings
  bool below(const Node& ancestor) const;  ///< the ancestor itself counts

  // Activity.
  bool activeSelf() const { return activeSelf_; }
  bool active() const { return active_; }  ///< with all its parents
  void setActive(bool active);

  // Place. Scales may be 0 in any direction.
  Vec3 position() const { return position_; }
  Vec3 scale() const { return scale_; }
  float rotation() const { return rotation_; }  ///< degrees, counter-clockwise
  void setPosition(Vec3 position);
  void setScale(Vec3 scale);
  void setRotation(float degrees);
  const Transform& transform() const;  ///< to the world
  Vec3 worldPosition() const { return transform().position(); }
  void setWorldPosition(Vec3 position);
  /// Changes whenever this node or one above it moves, turns, scales or gets another parent.
  std::uint32_t moves() const { return transform(), moves_; }

  // Components.
  template <class T>
  T& add();
  const std::vector<Ref<Component>>& components() const { return components_; }
  template <class T>
  T* get() const;  ///< of this node; none when there is none or it is destroyed
  template <class T>
  T* find(bool inactiveToo = true) const;  ///< here or below, depth first
  template <class T>
  std::vector<Ref<T>> findAll(bool inactiveToo = true) const;
  template <class T>
  T* findUp() const;  ///< here or above
  /// Every node here and below, depth first, without destroyed ones; stops when the call answers true.
  bool walk(const std::function<bool(Node&)>& call) const;

  void destroy();
  /// Stays when another scene is loaded. For nodes without a parent.
  void keepAcrossScenes() { keep_ = true; }
  bool kept() const { return keep_; }

  /// Where it was built from, for copies and for messages.
  const std::shared_ptr<const Source>& source() const { return source_; }
  void setSource(std::shared_ptr<const Source> source) { source_ = std::move(source); }

 private:
  friend class World;
  Node(World& world, std::string name) : world_(world), name_(std::move(name)) {}
  ~Node() override;
  void moved();
  void regrouped(Node* before);
  void attach(Component* component, Rank rank);
  void refreshActive();

  World& world_;
  Node* parent_ = nullptr;
  std::string name_, tag_;
  std::vector<Ref<Node>> children_;
  std::vector<Ref<Component>> components_;
  std::shared_ptr<const Source> source_;
  Vec3 position_, scale_{1, 1, 1};
  float rotation_ = 0;
  bool activeSelf_ = true, active_ = false, keep_ = false, freed_ = false;
  mutable bool stale_ = true;
  mutable std::uint32_t moves_ = 0;
  mutable Transform transform_;
};

// ---------------------------------------------------------------------------------------------------------------------

inline Node& Component::node() const { return *node_.held(); }

template <class T>
T& Node::add() {
  static_assert(std::is_base_of_v<Component, T>);
  static_assert(alignof(T) <= __STDCPP_DEFAULT_NEW_ALIGNMENT__);
  void* memory = ::operator new(sizeof(T));
  auto outer = std::exchange(RefBase::construction,
                             RefBase::Construction{reinterpret_cast<std::uintptr_t>(memory), sizeof(T), nullptr});
  T* made;
  try {
    made = new (memory) T;
  } catch (...) {
    RefBase::construction = outer;
    ::operator delete(memory, sizeof(T));
    throw;
  }
  auto refs = std::exchange(RefBase::construction, outer).first;
  Component* component = made;
  component->firstRef_ = refs;
  // A pointer to an operation has the type of the class that overrides it, which tells what T cares for.
  using Plain = void (Component::*)();
  if (!std::is_same_v<decltype(&T::firstUpdate), Plain>) component->flags_ |= Component::hasFirstUpdate;
  if (!std::is_same_v<decltype(&T::update), Plain>) component->flags_ |= Component::hasUpdate;
  if (!std::is_same_v<decltype(&T::afterUpdate), Plain>) component->flags_ |= Component::hasAfterUpdate;
  attach(component, T::updateRank);
  return *made;
}

template <class T>
T* Node::get() const {
  for (auto& component : components_)
    if (component)
      if (T* found = dynamic_cast<T*>(component.held())) return found;
  return nullptr;
}

template <class T>
T* Node::find(bool inactiveToo) const {
  T* found = nullptr;
  walk([&](Node& node) { return (inactiveToo || node.active()) && (found = node.get<T>()); });
  return found;
}

template <class T>
std::vector<Ref<T>> Node::findAll(bool inactiveToo) const {
  std::vector<Ref<T>> found;
  walk([&](Node& node) {
    if (inactiveToo || node.active())
      for (auto& component : node.components_)
        if (component)
          if (T* one = dynamic_cast<T*>(component.held())) found.emplace_back(one);
    return false;
  });
  return found;
}

template <class T>
T* Node::findUp() const {
  for (const Node* node = this; node; node = node->parent_)
    if (T* found = node->get<T>()) return found;
  return nullptr;
}

namespace detail {
template <class T>
T* takenFrom(Node& node) {
  if constexpr (std::is_same_v<T, Node>)
    return &node;
  else
    return node.get<T>();
}
}  // namespace detail

}  // namespace engine
