/*
 * Finds the widgets that belong to a panel, sorts them and draws those that show through the clips
 * around it. The list is kept until shown(), hidden() or forget() marks it stale, and widgets()
 * then gathers it anew from the node tree. While a widget stands in the list its panel_ points
 * back here, so the two have to change together. Layout's panelAt, filled in shown() and emptied
 * in hidden(), tells the gathering where another panel begins.
 */
#include "engine/widgets/Panel.h"

#include "engine/templates/Templates.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Setting.h"
#include "engine/widgets/Widget.h"

namespace engine {

REGISTER_ELEMENT(Panel, "panel");

Panel::Panel() {
  setting<&Panel::setRect>(*this, "rect");
  setting<&Panel::setPivot>(*this, "pivot");
  setting<&Panel::setClips>(*this, "clip");
  setting<&Panel::setAlpha>(*this, "alpha");
  setting<&Panel::setDepth>(*this, "depth");
  declareSides(*this);
}

void Panel::setRect(Rect rect) {
  node().setPosition({rect.x, rect.y, node().position().z});
  base_ = pivot_.around({rect.w, rect.h});
}

void Panel::setPivot(Place pivot) {
  pivot_ = pivot;
  // Worked out again from its size alone, so rect and pivot may be set in either order.
  if (base_) base_ = pivot_.around({base_->w, base_->h});
}

Rect Panel::baseClip() const { return base_ ? *base_ : Rect::around({0, 0}, InterfaceRoot::sizeAround(node())); }

Rect Panel::clip() const {
  Rect clip = baseClip();
  return {clip.x + offset_.x, clip.y + offset_.y, clip.w, clip.h};
}

void Panel::setOuterArea(Rect area) {
  base_ = pivot_.around({area.w, area.h});
  // What was scrolled stays scrolled.
  Vec2 at = Place(pivot_).in(area)-offset_;
  // With an offset of {0, 30} an unscaled node goes 30 below its place and clip() lies 30 higher
  // in it, so the region itself stays on the area.
  node().setPosition({at.x, at.y, node().position().z});
}

std::array<Vec2, 4> Panel::corners() const { return cornersOf(node().transform(), clip()); }

Panel* Panel::outer() const { return node().parent() ? world().part<Layout>().panelOf(*node().parent()) : nullptr; }

std::optional<Rect> Panel::shownRegion() const {
  std::optional<Rect> region;
  for (const Panel* panel = this; panel; panel = panel->outer())
    if (panel->clips_) {
      Rect own = panel->node().transform() * panel->clip();
      region = region ? region->cut(own) : own;
    }
  return region;
}

void Panel::tellMoves() {
  Vec3 at = node().position();
  if (told_ && at == toldPosition_ && offset_ == toldOffset_) return;
  bool first = !std::exchange(told_, true);
  // Noted before the actions run, so one that calls tellMoves() again without a further move ends
  // at the check above. The very first call, from shown() or earlier, only takes note and tells
  // nobody.
  toldPosition_ = at, toldOffset_ = offset_;
  if (!first) onMove(*this);
}

float Panel::shownAlpha() const {
  float alpha = alpha_;
  // Begins at the parent, so widgets on the panel's own node do not dim it.
  for (const Node* at = node().parent(); at; at = at->parent())
    for (auto& component : at->components())
      if (auto widget = dynamic_cast<const Widget*>(component.held()))
        alpha *= widget->alpha();
      else if (auto panel = dynamic_cast<const Panel*>(component.held()))
        alpha *= panel->alpha();
  return alpha;
}

bool Panel::shows(const Widget& widget) const {
  if (!widget.active()) return false;
  auto way = between(widget.node(), node());
  if (!way) return false;
  Rect seen = (*way * widget.area()).cut(clip());
  return !seen.empty();
}

const std::vector<Widget*>& Panel::widgets() {
  if (!stale_) return widgets_;
  stale_ = false;
  // A link left in place would make the gathering below call forget() on this same panel and mark
  // the new list stale at once.
  for (Widget* widget : widgets_)
    if (widget) widget->panel_ = nullptr;
  widgets_.clear();
  if (!active()) return widgets_;
  auto& layout = world().part<Layout>();
  auto gather = [&](auto& self, const Node& node, Widget* upper) -> void {
    for (auto& component : node.components())
      if (auto widget = dynamic_cast<Widget*>(component.get()); widget && widget->active()) {
        if (widget->panel_) widget->panel_->forget(*widget);  // it has moved here, and the other one has not looked yet
        widget->panel_ = this;
        widget->upper_ = upper;
        widgets_.push_back(widget);
        // Later widgets on this node and those below it take their alpha from this one. `upper` is
        // a copy, so sibling nodes still get the one above them.
        upper = widget;
      }
    for (auto& child : node.children())
      if (child->active() && !child->gone() && !layout.panelAt.contains(child.held())) self(self, *child, upper);
  };
  gather(gather, node(), nullptr);
  // Stable, so equal depths keep the order of the tree: depths 0, 1, 0 come out as first, third,
  // second.
  std::stable_sort(widgets_.begin(), widgets_.end(), [](Widget* p, Widget* q) { return p->depth() < q->depth(); });
  return widgets_;
}

void Panel::forget(Widget& widget) {
  auto place = std::find(widgets_.begin(), widgets_.end(), &widget);
  // A hole instead of an erase keeps the indexes right for a loop that is under way, which is why
  // draw() tests for null.
  if (place != widgets_.end()) *place = nullptr;
  widget.panel_ = nullptr;
  stale_ = true;
}

float Panel::shownAlpha(Widget& widget, std::uint64_t now) {
  // Worked out once per draw, however many children ask. A widget at 0.5 below one at 0.5, on a
  // panel shown at 0.8, gets 0.2.
  if (widget.shownAt_ != now) {
    widget.shownAt_ = now;
    widget.shown_ = widget.color_.a * (widget.upper_ ? shownAlpha(*widget.upper_, now) : ownShown_);
  }
  return widget.shown_;
}

void Panel::draw(Canvas& canvas) {
  if (widgets().empty()) return;
  ownShown_ = shownAlpha();
  if (ownShown_ <= 0) return;
  int clips = 0;
  std::optional<Rect> region = shownRegion();
  if (region) {
    if (region->empty()) return;
    // From the outermost inwards.
    std::vector<const Panel*> cutting;
    for (const Panel* panel = this; panel; panel = panel->outer())
      if (panel->clips_) cutting.push_back(panel);
    // `clips` counts what is laid on, to be taken off again at the end; the early returns all come
    // before the first clip.
    for (auto panel = cutting.rbegin(); panel != cutting.rend(); ++panel, clips++)
      canvas.clip((*panel)->node().transform(), (*panel)->clip());
  }
  draws_++;
  for (size_t i = 0; i < widgets_.size(); i++) {
    Widget* widget = widgets_[i];
    if (!widget || widget->gone()) continue;
    float alpha = shownAlpha(*widget, draws_);
    if (alpha <= 0) continue;
    if (region && (widget->node().transform() * widget->area()).cut(*region).empty()) continue;
    widget->draw(canvas, alpha);
  }
  while (clips-- > 0) canvas.unclip();
}

void Panel::shown() {
  // An order of 0 counts as not given.
  if (order == 0) order = depth_;
  auto& layout = world().part<Layout>();
  layout.panelChanged(node().parent());  // what stands below this one is no longer on the panel above
  layout.panels.push_back(this);
  layout.panelAt[&node()] = this;
  stale_ = true;
  if (!told_) tellMoves();
  joinLayout();
}

void Panel::hidden() {
  for (Widget* widget : widgets_)
    if (widget) widget->panel_ = nullptr;
  widgets_.clear();
  stale_ = true;
  auto& layout = world().part<Layout>();
  std::erase(layout.panels, this);
  layout.panelAt.erase(&node());
  layout.panelChanged(node().parent());
  leaveLayout();
}

void Panel::destroyed() {
  onMove.clear();
  dropAnchors();
}

}  // namespace engine
