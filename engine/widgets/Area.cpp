/*
 * Measures rectangles across the node tree and moves or stretches those whose sides are tied to
 * others. Settings are read into Anchor values, and the first call of anchors() makes room for
 * them and enters an active component in the list of the world's Layout. applyAnchors() then asks
 * each side for its place in the space of the node's parent and writes the rectangle back only if
 * it changed. Targets given by name are looked up on first use and remembered in the anchor.
 */
#include "engine/widgets/Area.h"

#include <charconv>

#include "engine/widgets/Layout.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Setting.h"
#include "engine/widgets/Widget.h"

namespace engine {

bool readSetting(std::string_view text, Place& place) {
  if (readWord(text, place,
               {{"centre", Place::centre},
                {"left", Place::left},
                {"right", Place::right},
                {"top", Place::top},
                {"bottom", Place::bottom},
                {"topLeft", Place::topLeft},
                {"topRight", Place::topRight},
                {"bottomLeft", Place::bottomLeft},
                {"bottomRight", Place::bottomRight}}))
    return true;
  Vec2 numbers;
  if (!readSetting(text, numbers)) return false;
  place = {numbers.x, numbers.y};
  return true;
}

bool readSetting(std::string_view text, Anchor& anchor) {
  Anchor read;
  read.on = true;
  // A first word that is no number is a name.
  float ignored;
  // "Title 0 -8" gives the name Title and leaves "0 -8"; in "0.5 -10" the first word is a number,
  // so the name stays empty and the text whole.
  if (size_t space = text.find(' '); space != text.npos && !readSetting(text.substr(0, space), ignored)) {
    read.name = text.substr(0, space);
    text.remove_prefix(space + 1);
  }
  Vec2 both;
  if (readSetting(text, both)) {
    read.relative = both.x;
    read.offset = both.y;
  } else if (readSetting(text, read.offset))
    read.relative = NAN;  // the same side of the target
  else
    return false;
  // Written only after everything was read, so a bad text leaves the old anchor as it was. A good
  // one replaces all of it, with any target found earlier.
  anchor = read;
  return true;
}

Rect Area::outerArea() const {
  Rect inner = area();
  Vec3 at = areaNode().position();
  return {inner.x + at.x, inner.y + at.y, inner.w, inner.h};
}

Anchors& Area::anchors() {
  if (!anchors_) {
    anchors_ = std::make_unique<Anchors>();
    // Not by its node: what is switched off before it was ever enabled would never leave.
    if (auto* self = dynamic_cast<Component*>(this); self && self->active()) joinLayout();
  }
  return *anchors_;
}

void Area::joinLayout() {
  if (!anchors_) return;
  auto& all = areaNode().world().part<Layout>().anchored;
  if (std::find(all.begin(), all.end(), this) == all.end()) all.push_back(this);
}
// Has to run before dropAnchors(): once anchors_ is gone, this returns without taking the entry
// out of the list.
void Area::leaveLayout() {
  if (anchors_) std::erase(areaNode().world().part<Layout>().anchored, this);
}

void Area::declareSides(Component& owner) {
  setting<&Area::setLeft>(owner, *this, "left");
  setting<&Area::setRight>(owner, *this, "right");
  setting<&Area::setBottom>(owner, *this, "bottom");
  setting<&Area::setTop>(owner, *this, "top");
}

/// Where the side has to be, in the space of the node's parent.
std::optional<float> Anchor::place(const Node& node, bool upright, bool farSide) {
  Node* parent = node.parent();
  if (!on || !parent) return {};
  if (!target && !name.empty()) {
    target = findNear(*parent, name);
    // Switching the side off keeps the search and the warning from coming back in every frame.
    if (!target) {
      log::warning("{} is tied to {}, which does not exist", node.name(), name);
      name.clear(), on = false;
      return {};
    }
  }
  Node* from = target ? target.get() : parent;
  // The area is looked up again when the target changes or the component that owned it is gone;
  // area_ is a plain pointer and must not be used without this test. An area that is no Component
  // leaves owner_ empty and is looked up each time.
  if (found_ != from || !owner_) {
    area_ = Area::of(from);
    found_ = from;
    owner_ = dynamic_cast<Component*>(area_);
    if (!area_) return {};
  }
  Rect there = area_->area();
  if (Node& its = area_->areaNode(); &its != parent) {
    auto way = between(its, *parent);
    if (!way) return {};
    there = *way * there;
  }
  // For a parent from x = -50 with width 100, right="-10" has no relative part, takes the far side
  // and gives -50 + 100 - 10 = 40; left="0.5 -10" gives -50 + 50 - 10 = -10.
  float where = std::isnan(relative) ? (farSide ? 1.f : 0.f) : relative;
  return (upright ? there.y + where * there.h : there.x + where * there.w) + offset;
}

void Area::applyAnchors() {
  if (!anchors_) return;
  Rect now = outerArea(), next = now;
  auto along = [&](Anchor& low, Anchor& high, bool upright, float Rect::* start, float Rect::* length) {
    auto from = low.place(areaNode(), upright, false), to = high.place(areaNode(), upright, true);
    // Sides that cross, say from 10 to 4, give length 0 and not -6. The length must be set before
    // the start, which is counted back from it when only the far side is tied.
    if (from && to) next.*length = std::max(*to - *from, 0.f);
    if (from)
      next.*start = *from;
    else if (to)
      next.*start = *to - next.*length;
  };
  along(anchors_->left, anchors_->right, false, &Rect::x, &Rect::w);
  along(anchors_->bottom, anchors_->top, true, &Rect::y, &Rect::h);
  // Differences up to a thousandth of a pixel count as none, so rounding does not set the
  // rectangle anew in each frame.
  auto differs = [](float p, float q) { return std::abs(p - q) > 0.001f; };
  if (differs(now.x, next.x) || differs(now.y, next.y) || differs(now.w, next.w) || differs(now.h, next.h))
    setOuterArea(next);
}

Area* Area::of(const Node* node) {
  for (; node; node = node->parent())
    if (Area* found = node->get<Area>()) return found;
  return nullptr;
}

void applyAnchors(Node& tree) {
  tree.walk([](Node& node) {
    for (auto& component : node.components())
      if (auto area = dynamic_cast<Area*>(component.get())) area->applyAnchors();
    return false;
  });
}

Rect boundsOf(const Node& tree, const Node& relativeTo, bool inactiveToo) {
  auto start = between(tree, relativeTo);
  if (!start) return {};
  Rect all;
  auto gather = [&](auto& self, const Node& node, const Transform& way) -> void {
    if (node.gone() || !(inactiveToo || node.active())) return;
    for (auto& component : node.components()) {
      if (!component) continue;
      if (auto widget = dynamic_cast<const Widget*>(component.held())) {
        if (widget->solid()) all = all.joined(way * widget->area());
      } else if (auto panel = dynamic_cast<const Panel*>(component.held())) {
        // Its clip stands for everything inside, so the children are not visited. The starting
        // node is exempt: there the contents are what is asked for.
        if (panel->clips() && &node != &tree) {
          all = all.joined(way * panel->clip());
          return;
        }
      }
    }
    for (auto& child : node.children())
      self(self, *child, way * Transform::of(child->position(), child->rotation(), child->scale()));
  };
  gather(gather, tree, *start);
  return all;
}

Node* findNear(const Node& from, std::string_view name) {
  const Node* searched = nullptr;
  for (const Node* above = &from; above; searched = above, above = above->parent()) {
    Node* found = nullptr;
    auto look = [&](auto& self, const Node& node) -> bool {
      // The branch climbed out of was searched in the round before, so it is skipped and each node
      // is compared at most once.
      if (&node == searched || node.gone()) return false;
      if (node.name() == name) {
        found = const_cast<Node*>(&node);
        return true;
      }
      for (auto& child : node.children())
        if (self(self, *child)) return true;
      return false;
    };
    if (look(look, *above)) return found;
  }
  return nullptr;
}

}  // namespace engine
