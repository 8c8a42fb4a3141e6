/*
 * Keeps the tree of nodes with its order and activity, and works out world transforms only when
 * asked. A change of place marks a node and all below it stale through moved; transform then
 * computes the parent first and clears the mark. Changes of activity, new components and
 * destruction are handed to the world, which also holds the list of nodes without a parent.
 */
#include "engine/frame/Node.h"

#include <algorithm>
#include <numbers>

#include "engine/frame/World.h"

namespace engine {

Node::~Node() = default;

void Node::setTag(std::string tag) { tag_ = std::move(tag); }

void Node::setParent(Node* parent, Keep keep) {
  if (parent == parent_ || gone()) return;
  if (parent && parent->below(*this)) {
    log::error("{} cannot stand below itself", name_);
    return;
  }
  if (parent && parent->gone()) return destroy();
  Ref<Node> self(this);
  // Taken before parent_ changes; afterwards it would be computed from the new parent.
  Transform place = transform();
  Node* before = parent_;
  auto& from = parent_ ? parent_->children_ : world_.roots_;
  from.erase(std::find(from.begin(), from.end(), self));
  parent_ = parent;
  (parent ? parent->children_ : world_.roots_).push_back(self);
  moved();
  if (keep == Keep::world) {
    const Transform outer = parent ? parent->transform() : Transform();
    if (outer.a * outer.d != outer.b * outer.c) {  // below a flattened one there is nothing to keep
      // The origin and the two unit axes are carried into the new parent's space. The x axis gives
      // the angle, the lengths give the scale; a slant between the axes cannot be expressed and is
      // lost.
      Vec2 at = outer.back(place * Vec2{0, 0}), right = outer.back(place * Vec2{1, 0}) - at,
           up = outer.back(place * Vec2{0, 1}) - at;
      // A negative cross product means mirrored, which is put into the x scale. With right (-2, 0)
      // and up (0, 1) it is -2, so the angle becomes 0 and the x scale -2.
      float side = right.x * up.y < right.y * up.x ? -1.f : 1.f;  // what was mirrored stays mirrored
      if (right != Vec2{}) setRotation(std::atan2(side * right.y, side * right.x) * 180 / std::numbers::pi_v<float>);
      setScale({side * right.length(), up.length(), scale_.z});
    }
    setWorldPosition(place.position());
  }
  // Comes before regrouped, which looks at active_ and stays silent for an inactive node.
  refreshActive();
  regrouped(before);
}

void Node::regrouped(Node* before) {
  if (active_)
    for (auto& call : world_.regrouped_) call(*this, before);
}

Node* Node::child(std::string_view path) const {
  size_t slash = path.find('/');
  std::string_view first = path.substr(0, slash);
  for (auto& one : children_)
    if (!one->gone() && one->name_ == first) {
      if (slash == path.npos) return one.held();
      // When the rest of the path is not found here, a later sibling of the same name is tried.
      if (Node* deeper = one->child(path.substr(slash + 1))) return deeper;
    }
  return nullptr;
}

size_t Node::index() const {
  auto& among = parent_ ? parent_->children_ : world_.roots_;
  return size_t(std::find(among.begin(), among.end(), this) - among.begin());
}

void Node::setIndex(size_t to) {
  auto& among = parent_ ? parent_->children_ : world_.roots_;
  size_t from = index();
  if (from == among.size()) return;  // it was freed
  to = std::min(to, among.size() - 1);
  // Moving A from 0 to 2 in A B C D gives B C A D; the others keep their order.
  if (from < to) std::rotate(among.begin() + from, among.begin() + from + 1, among.begin() + to + 1);
  if (to < from) std::rotate(among.begin() + to, among.begin() + from, among.begin() + from + 1);
  if (to != from) regrouped(parent_);
}

bool Node::below(const Node& ancestor) const {
  for (const Node* node = this; node; node = node->parent_)
    if (node == &ancestor) return true;
  return false;
}

void Node::setActive(bool active) {
  if (active == activeSelf_) return;
  activeSelf_ = active;
  refreshActive();
}

void Node::refreshActive() {
  // Only a change of the combined state reaches the world: a node switched on below an inactive
  // parent stays inactive for now.
  bool now = activeSelf_ && (!parent_ || parent_->active_) && !gone();
  if (now == active_) return;
  if (now)
    world_.enable(*this);
  else
    world_.disable(*this);
}

void Node::setPosition(Vec3 position) {
  if (position == position_) return;
  position_ = position;
  moved();
}

void Node::setScale(Vec3 scale) {
  if (scale == scale_) return;
  scale_ = scale;
  moved();
}

void Node::setRotation(float degrees) {
  if (degrees == rotation_) return;
  rotation_ = degrees;
  moved();
}

void Node::setWorldPosition(Vec3 p) {
  if (!parent_) return setPosition(p);
  const Transform& outer = parent_->transform();
  Vec2 inside = outer.back(p.flat());
  // z is added up and never scaled, so a subtraction undoes it.
  setPosition({inside.x, inside.y, p.z - outer.z});
}

void Node::moved() {
  // Holds because transform refreshes the parents first: a fresh node never stands below a stale
  // one.
  if (stale_) return;  // then everything below is stale too
  stale_ = true;
  for (auto& child : children_) child->moved();
}

const Transform& Node::transform() const {
  if (stale_) {
    Transform own = Transform::of(position_, rotation_, scale_);
    transform_ = parent_ ? parent_->transform() * own : own;
    stale_ = false;
    // Counts recomputations, not changes: several moves between two readings add one.
    moves_++;
  }
  return transform_;
}

bool Node::walk(const std::function<bool(Node&)>& call) const {
  if (gone()) return false;
  if (call(const_cast<Node&>(*this))) return true;
  // The call may change the children, so the size is read again each round and the child is copied
  // out of the list.
  for (size_t i = 0; i < children_.size(); i++) {
    Ref<Node> child = children_[i];
    if (child->walk(call)) return true;
  }
  return false;
}

void Node::attach(Component* component, Rank rank) {
  // Set before enlist, so that the world receives a component that knows its node. The component's
  // constructor has already run by then and cannot rely on either field.
  component->node_ = this;
  component->time_ = &world_.time();
  components_.emplace_back(component);
  world_.enlist(*component, rank);
}

void Node::destroy() { world_.destroy(*this); }

}  // namespace engine
