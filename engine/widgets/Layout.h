#pragma once
// Who takes part in the layout step of a world: `world.part<Layout>()`. Inside of this room only.
#include <array>
#include <optional>
#include <unordered_map>
#include <vector>

#include "engine/frame/World.h"

namespace engine {

class Area;
class Arrangement;
class InterfaceRoot;
class Panel;
class Pin;

class Layout {
 public:
  explicit Layout(World& world);

  /// That of the node's world. The layout step asks for it thousands of times, and has it at hand.
  static Layout& of(const Node& node) { return stepping ? *stepping : node.world().part<Layout>(); }

  /// The panel that draws what stands at the node.
  Panel* panelOf(const Node& node) const;
  /// Its list of widgets is no longer right.
  void panelChanged(const Node* at) const;
  void ask(Arrangement& arrangement);
  /// Those that the interface camera shows, in the order in which they cover each other.
  std::vector<Panel*> topMostFirst() const;

  std::vector<InterfaceRoot*> roots;
  std::vector<Pin*> pins;
  std::vector<Area*> anchored;
  std::vector<Panel*> panels;  ///< in the order in which they appeared
  std::unordered_map<const Node*, Panel*> panelAt;

 private:
  void run();
  void follow();
  std::vector<Ref<Arrangement>> asked_;
  static inline thread_local Layout* stepping = nullptr;
};

/// From the space of one node to that of another, by way of what stands above both. Without one when the way back leads
/// through a node that is flattened to nothing.
std::optional<Transform> between(const Node& from, const Node& to);
Rect operator*(const Transform& transform, const Rect& area);  ///< the rectangle around what it becomes
/// Lower left, upper left, upper right, lower right.
std::array<Vec2, 4> cornersOf(const Transform& place, const Rect& area);

}  // namespace engine
