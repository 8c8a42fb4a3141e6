#pragma once
#include <span>
#include <vector>

#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"

namespace engine {

class World;

/// All active drawables of a world: `world.part<Drawables>()`. From the first one on, the draw step shows them.
class Drawables {
 public:
  explicit Drawables(World& world);
  void add(Drawable& drawable);
  void remove(Drawable& drawable);

  struct Entry {
    Drawable* drawable;
    std::uint64_t rank;  ///< layer and order
    float z;
    View view;
  };
  /// As long as the node lives, all that the interface shows is what stands at and below it. Everything else goes on.
  /// It is there to save power: unless a finger is down, few of the frames are drawn.
  void showOnly(Node& node) { only_ = &node; }
  /// Those that a camera shows, in no order yet.
  void collect();
  /// Back to front.
  void sort();
  std::span<const Entry> entries() const { return entries_; }

 private:
  bool rests();
  World& world_;
  std::vector<Drawable*> active_;
  std::vector<Entry> entries_;
  Ref<Node> only_;
  double drawnAt_ = 0;  // in real seconds
};

}  // namespace engine
