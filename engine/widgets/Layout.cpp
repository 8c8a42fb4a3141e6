/*
 * Runs the layout step of a world and answers which panel a node belongs to and how panels cover
 * each other. A step refreshes the roots first, then anchors and pins that depend on their size,
 * then the arrangements that asked, and at last lets the panels tell their moves. The functions at
 * the end convert between the spaces of nodes; pins use them to reach their targets.
 */
#include "engine/widgets/Layout.h"

#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/controls/Arrangement.h"

namespace engine {

Layout::Layout(World& world) {
  world.during(Step::layout, [this] { run(); });
  // Both panels have a wrong list after a move: the one that lost the node and the one that got
  // it.
  world.onRegrouped([this](Node& node, Node* before) {
    panelChanged(before);
    panelChanged(node.parent());
  });
}

Panel* Layout::panelOf(const Node& node) const {
  for (const Node* at = &node; at; at = at->parent())
    if (auto found = panelAt.find(at); found != panelAt.end()) return found->second;
  return nullptr;
}

void Layout::panelChanged(const Node* at) const {
  if (Panel* panel = at ? panelOf(*at) : nullptr) panel->stale_ = true;
}

void Layout::ask(Arrangement& arrangement) { asked_.emplace_back(arrangement); }

std::vector<Panel*> Layout::topMostFirst() const {
  std::vector<Panel*> shown;
  for (Panel* panel : panels)
    if (!panel->gone() && InterfaceRoot::above(panel->node())) shown.push_back(panel);
  // Higher layer first, then higher order, then smaller z; the greater age() decides what is still
  // equal.
  std::sort(shown.begin(), shown.end(), [](Panel* p, Panel* q) {
    if (p->layer != q->layer) return p->layer > q->layer;
    if (p->order != q->order) return p->order > q->order;
    float pz = p->node().worldPosition().z, qz = q->node().worldPosition().z;
    return pz != qz ? pz < qz : p->age() > q->age();
  });
  return shown;
}

void Layout::run() {
  // Lets Layout::of() skip the search for the world's part during the step; the destructor clears
  // it on every way out.
  struct Stepping {
    explicit Stepping(Layout* now) { stepping = now; }
    ~Stepping() { stepping = nullptr; }
  } now(this);
  // Counting by index stays valid if a call appends to the list, where an iterator would not.
  for (size_t i = 0; i < roots.size(); i++) roots[i]->refresh();
  follow();
  if (!asked_.empty()) {
    // The list is emptied before the loop, so what asks during arrange() waits for the next step.
    // Arrangements that are gone, inactive or no longer wanted are passed over.
    for (auto& arrangement : std::exchange(asked_, {}))
      if (arrangement && arrangement->active() && arrangement->wanted_) arrangement->arrange();
    follow();  // what is tied to something that was just placed
  }
  for (size_t i = 0; i < panels.size(); i++) panels[i]->tellMoves();
}

void Layout::follow() {
  for (size_t i = 0; i < anchored.size(); i++) anchored[i]->applyAnchors();
  for (size_t i = 0; i < pins.size(); i++) pins[i]->apply();
}

namespace {

Transform placeOf(const Node& node) { return Transform::of(node.position(), node.rotation(), node.scale()); }

std::optional<Transform> inverse(const Transform& t) {
  float size = t.a * t.d - t.b * t.c;
  // A node scaled to nothing has no way back. Otherwise a scale of 2 with x 10 turns into a scale
  // of 0.5 with x -5.
  if (std::abs(size) < 1e-12f) return {};
  Transform back;
  back.a = t.d / size, back.b = -t.b / size, back.c = -t.c / size, back.d = t.a / size;
  back.x = -(back.a * t.x + back.b * t.y), back.y = -(back.c * t.x + back.d * t.y);
  back.z = -t.z;
  return back;
}

}  // namespace

std::optional<Transform> between(const Node& from, const Node& to) {
  if (&from == &to) return Transform();
  // Nearly always one stands above the other, or both below one node: few steps, and no rounding through the world.
  Transform down;
  // For each node from `to` outward, searches the way up from `from` for the same one. `up` then
  // leads from `from` into the shared node and `down` from `to` into it, so inverse(down) * up is
  // the answer. Each leaves out the shared node's own place, which would cancel.
  for (const Node* above = &to; above; above = above->parent()) {
    Transform up;
    for (const Node* at = &from; at; at = at->parent()) {
      if (at == above) {
        auto back = inverse(down);
        return back ? std::optional(*back * up) : std::nullopt;
      }
      up = placeOf(*at) * up;
    }
    down = placeOf(*above) * down;
  }
  // Without a shared node, the way leads through the world.
  auto back = inverse(to.transform());
  return back ? std::optional(*back * from.transform()) : std::nullopt;
}

std::array<Vec2, 4> cornersOf(const Transform& place, const Rect& a) {
  return {place * Vec2{a.x, a.y}, place * Vec2{a.x, a.top()}, place * Vec2{a.right(), a.top()},
          place * Vec2{a.right(), a.y}};
}

Rect operator*(const Transform& transform, const Rect& area) {
  auto corners = cornersOf(transform, area);
  // All four corners count, since after a turn or a mirroring any of them can be the outermost.
  auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
  auto [bottom, top] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
  return {left, bottom, right - left, top - bottom};
}

}  // namespace engine
