/*
 * Keeps the size, pivot, colour and depth of a rectangle that a panel draws, and adds a blocker
 * that covers the whole screen. The setters for size, pivot and colour compare with the old value
 * first and tell subclasses through changed() only when something differs. A size is kept as a
 * wanted width and height, and size() fills a negative side from naturalSize(). Enabling and
 * disabling tie the widget to the layout and to its panel.
 */
#include "engine/widgets/Widget.h"

#include "engine/templates/Templates.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Setting.h"

namespace engine {

REGISTER_ELEMENT(Widget, "widget");
REGISTER_ELEMENT(Blocker, "blocker");

// Splits at the first space. The result is copied only when both colours were read, so a failed
// read leaves the caller's gradient as it was. A single colour is refused.
bool readSetting(std::string_view text, Gradient& gradient) {
  size_t space = text.find(' ');
  Gradient read;
  if (space == text.npos || !readSetting(text.substr(0, space), read.top) ||
      !readSetting(text.substr(space + 1), read.bottom))
    return false;
  gradient = read;
  return true;
}

Widget::Widget() {
  setting<&Widget::setRect>(*this, "rect");
  setting<&Widget::setWidth>(*this, "width");
  setting<&Widget::setHeight>(*this, "height");
  setting<&Widget::setPivot>(*this, "pivot");
  setting<&Widget::setColor>(*this, "color");
  setting<&Widget::setAlpha>(*this, "alpha");
  setting<&Widget::setDepth>(*this, "depth");
  setting<&Widget::setTouch>(*this, "touch");
  declareSides(*this);
}

Vec2 Widget::size() const {
  if (wanted_.x >= 0 && wanted_.y >= 0) return wanted_;
  Vec2 natural = naturalSize();
  return {wanted_.x >= 0 ? wanted_.x : natural.x, wanted_.y >= 0 ? wanted_.y : natural.y};
}

void Widget::want(Vec2 size) {
  if (size == wanted_) return;
  wanted_ = size;
  changed();
}

void Widget::setRect(Rect rect) {
  placed_ = true;
  // A width or height of 0 or less becomes -1, which size() takes as natural: "10 20 0 50" wants
  // {-1, 50}.
  want({rect.w > 0 ? rect.w : -1, rect.h > 0 ? rect.h : -1});
  Vec2 centre;
  // The position counts from the parent's node, which is its middle only with a centred pivot. A
  // parent of 200 by 100 hanging by topLeft has its centre at (100, -50), and that is added.
  if (Node* parent = node().parent())
    if (Widget* around = parent->get<Widget>(); around && around->pivot_ != Place::centre)
      centre = around->area().centre();
  node().setPosition({centre.x + rect.x, centre.y + rect.y, node().position().z});
}

void Widget::setPivot(Place pivot) {
  if (pivot == pivot_) return;
  pivot_ = pivot;
  changed();
}

void Widget::setColor(Color color) {
  if (color == color_) return;
  color_ = color;
  changed();
}

float Widget::shownAlpha() const {
  float alpha = 1;
  // The walk starts at its own node, so its own alpha is in the product: 0.5 under a panel of 0.5
  // gives 0.25.
  for (const Node* at = &node(); at; at = at->parent())
    for (auto& component : at->components())
      if (auto widget = dynamic_cast<const Widget*>(component.held()))
        alpha *= widget->alpha();
      else if (auto panel = dynamic_cast<const Panel*>(component.held()))
        alpha *= panel->alpha();
  return alpha;
}

void Widget::setDepth(int depth) {
  if (depth == depth_) return;
  depth_ = depth;
  // Depth changes neither size nor look, so the panel is marked and changed() is not called.
  if (panel_) panel_->stale_ = true;
}

void Widget::setOuterArea(Rect area) {
  // A label that is only moved goes on growing with its text.
  Vec2 now = size();
  if (std::abs(area.w - now.x) > 0.001f) setWidth(area.w);
  if (std::abs(area.h - now.y) > 0.001f) setHeight(area.h);
  // With x 10, width 200 and a pivot.x of 0.5 the node stands at 110.
  node().setPosition({area.x + pivot_.x * area.w, area.y + pivot_.y * area.h, node().position().z});
}

std::array<Vec2, 4> Widget::corners() const { return cornersOf(node().transform(), area()); }

Panel* Widget::panel() const { return active() ? world().part<Layout>().panelOf(node()) : nullptr; }

void Widget::enabled() {
  world().part<Layout>().panelChanged(&node());
  joinLayout();
}
void Widget::disabled() {
  if (panel_) panel_->forget(*this);
  leaveLayout();
}
void Widget::destroyed() { dropAnchors(); }

// --- the blocker -----------------------------------------------------------------------------------------------------

Blocker::Blocker() {
  setTouch(true);
  setColor(Color::clear());
}

Vec2 Blocker::naturalSize() const { return InterfaceRoot::sizeAround(node()); }

Rect Blocker::area() const {
  // Whatever moves or scales the panel around it, it goes on covering the screen.
  if (auto root = InterfaceRoot::above(node()))
    if (auto way = between(root->node(), node())) return *way * root->area();
  return Widget::area();
}

void Blocker::draw(Canvas& canvas, float alpha) {
  if (color().a <= 0) return;
  Rect a = area();
  // The alpha passed in already contains that of the colour, so it replaces it; multiplying would
  // count it twice.
  Color shade = color().withAlpha(alpha);
  Vertex corners[] = {{{a.x, a.y}, {}, shade},
                      {{a.right(), a.y}, {}, shade},
                      {{a.right(), a.top()}, {}, shade},
                      {{a.x, a.top()}, {}, shade}};
  static constexpr std::uint16_t order[] = {0, 1, 2, 0, 2, 3};
  canvas.triangles(nullptr, node().transform(), corners, order);
}

}  // namespace engine
