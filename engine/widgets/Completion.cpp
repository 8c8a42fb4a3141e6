// Gives a place to what a template file leaves without one, so that a screen works before it is pretty: each such node
// stands below the one before it. The first ones of a panel begin at its top, those of a button or a picture share its
// middle.
#include "engine/templates/Element.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"

namespace engine {
namespace {

constexpr float gap = 8;

bool standsAtOrigin(const Node& node) { return node.position() == Vec3{}; }

/// Whether the file says where the node, or anything in a plain group, stands.
bool placed(const Node& node) {
  if (!standsAtOrigin(node) || saysAbout(node, "at") || node.get<Pin>() || node.get<Panel>()) return true;
  if (auto widget = node.get<Widget>()) return widget->placed() || dynamic_cast<Blocker*>(widget);
  return std::any_of(node.children().begin(), node.children().end(), [](auto& child) { return placed(*child); });
}

/// What the node takes of its parent. A label without a text yet takes a line.
Rect extent(const Node& child) {
  Rect bounds = boundsOf(child, *child.parent(), true);
  if (auto widget = child.get<Widget>(); bounds.empty() && widget && widget->solid()) {
    bounds = widget->outerArea();
    bounds.w = std::max(bounds.w, 1.f), bounds.h = std::max(bounds.h, 1.f);
  }
  return bounds;
}

void stack(const std::vector<Node*>& column, const Node& parent, const std::optional<Rect>& before) {
  float height = -gap;
  for (Node* node : column) height += extent(*node).h + gap;
  Area* around = parent.get<Area>();
  Rect room = around ? around->area() : Rect{};
  float top = room.centre().y + height / 2, middle = room.centre().x;
  if (before) {
    top = before->y - gap;
    middle = before->centre().x;
  } else if (parent.get<Panel>())
    top = room.top() - (parent.get<ScrollView>() ? 0 : 2 * gap);
  for (Node* node : column) {
    Rect now = extent(*node);
    Vec3 at = node->position();
    auto whole = [](float pixels) { return std::round(pixels * 16) / 16; };
    node->setPosition({whole(at.x + middle - now.centre().x), whole(at.y + top - now.top()), at.z});
    top -= now.h + gap;
  }
}

void complete(Node& parent) {
  std::vector<Node*> column;
  std::optional<Rect> before;
  auto flush = [&] {
    if (!column.empty()) stack(std::exchange(column, {}), parent, before);
  };
  auto arrangement = parent.get<Arrangement>();
  std::vector<bool> free;  // before anything below moves
  for (auto& child : parent.children()) free.push_back(!arrangement && !placed(*child));
  auto last = std::find(free.rbegin(), free.rend(), true);  // behind it nobody asks how much room another one takes
  const size_t lastFree = size_t(free.rend() - last);
  for (size_t i = 0; i < free.size(); i++) {
    Node& child = *parent.child(i);
    complete(child);
    auto scroll = free[i] ? parent.get<ScrollView>() : nullptr;
    if (auto inner = scroll ? child.get<Arrangement>() : nullptr) {
      // Rows will come: from the view's upper left corner, a full line of cells in its middle.
      Rect view = scroll->baseClip();
      Vec2 at = inner->pivot().in(view);
      if (auto grid = dynamic_cast<Grid*>(inner);
          grid && inner->pivot().x == 0 && scroll->movement == Movement::vertical)
        at.x += std::max(0.f, view.w - float(grid->columnsNow()) * grid->cell.x) / 2;
      child.setPosition({at.x, at.y, 0});
    } else if (free[i]) {
      if (!extent(child).empty()) column.push_back(&child);
    } else if (Rect taken = i < lastFree ? extent(child) : Rect{}; !taken.empty() && !child.get<Pin>()) {
      flush();
      before = taken;
    }
  }
  flush();
  if (arrangement) arrangement->arrange();
}

[[maybe_unused]] const bool registered = [] {
  completions().push_back([](Node& instance) {
    complete(instance);
    applyAnchors(instance);
  });
  return true;
}();

}  // namespace
}  // namespace engine
