/*
 * Keeps the active drawables of a world and, in its draw step, either has the screen draw or lets
 * the device keep its picture. collect() fills entries_ anew from that list and sort() then orders
 * them, so they are called in this order. While only_ holds a node, rests() skips frames and
 * collect() drops interface drawables outside that node.
 */
#include "engine/draw/Drawables.h"

#include "engine/device/Device.h"
#include "engine/draw/Screen.h"
#include "engine/frame/World.h"

namespace engine {

Drawables::Drawables(World& world) : world_(world) {
  world.during(Step::draw, [this] {
    if (rests() || !world_.part<Screen>().draw()) world_.device().keepPicture();
  });
}

bool Drawables::rests() {
  constexpr double pause = 0.2;
  double now = world_.time().real;
  // After a frame drawn at 10.0, those before 10.2 rest; a clock that went back draws at once.
  if (only_ && !world_.input().pressed && now >= drawnAt_ && now < drawnAt_ + pause) return true;
  drawnAt_ = now;
  return false;
}

void Drawables::add(Drawable& drawable) {
  drawable.place_ = active_.size();
  active_.push_back(&drawable);
}

// The last one fills the gap, so nothing is searched or shifted. The drawable must be in the list,
// as its place_ is used unchecked.
void Drawables::remove(Drawable& drawable) {
  active_.back()->place_ = drawable.place_;
  active_[drawable.place_] = active_.back();
  active_.pop_back();
}

static bool isBelow(const Node* node, const Node* top) {
  while (node && node != top) node = node->parent();
  return node;
}

void Drawables::collect() {
  auto& cameras = world_.part<Cameras>();
  bool on[] = {cameras.lens(View::battle).on, cameras.lens(View::interface).on};
  entries_.clear();
  for (Drawable* one : active_) {
    View view = cameras.viewOf(one->node());
    if (!on[int(view)] || one->gone()) continue;
    if (only_ && view == View::interface && !isBelow(&one->node(), only_.get())) continue;
    // The sign of the order is turned, so that negative ones come first.
    std::uint64_t rank = std::uint64_t(one->layer) << 32 | (std::uint32_t(one->order) ^ 0x8000'0000u);
    entries_.push_back({one, rank, one->node().transform().z, view});
  }
}

void Drawables::sort() {
  std::sort(entries_.begin(), entries_.end(), [](const Entry& a, const Entry& b) {
    if (a.rank != b.rank) return a.rank < b.rank;
    if (a.z != b.z) return a.z > b.z;
    return a.drawable->age_ < b.drawable->age_;
  });
}

}  // namespace engine
