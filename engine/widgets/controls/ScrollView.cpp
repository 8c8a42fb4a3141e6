/*
 * Scrolls a panel's content by moving the node and shifting its clip offset by the opposite
 * amount. Drags, the wheel, momentum, resets and the linked bar all go through moveRelative, which
 * also updates that bar; the spring moves the node itself. While a drag lasts, advance only
 * measures its speed; afterwards it spends that speed, lets a spring bring back content that
 * stands past its end, and then reports the stop. The content's bounds are cached, so whatever
 * changes the content has to call invalidateBounds before they are used again.
 */
#include "engine/widgets/controls/ScrollView.h"

#include "engine/motion/Active.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Setting.h"
#include "engine/widgets/controls/ProgressBar.h"

namespace engine {

REGISTER_ELEMENT(ScrollView, "scroll");
REGISTER_COMPONENT(PanelSpring);

bool readSetting(std::string_view text, Movement& movement) {
  return readWord(text, movement,
                  {{"horizontal", Movement::horizontal}, {"vertical", Movement::vertical}, {"free", Movement::free}});
}

namespace {
constexpr float backStrength = 13;  // of the spring that brings content back
constexpr float slowdown = 3;       // momentum lost each second, as a power of e
constexpr float hardSlowdown = 14;  // the same past the content's end
constexpr float slowest = 12;       // pixels a second at which momentum ends
constexpr float nearlyThere = 8;    // pixels that a spring may still go while its content counts as at rest
constexpr float pastEnd = 0.4f;     // how much of a drag the content follows past its end
}  // namespace

ScrollView::ScrollView() {
  setClips(true);
  setting<&ScrollView::setEnabled>(*this, "enabled");
}

void ScrollView::setEnabled(bool on) {
  on_ = on;
  if (!on && dragging_) endDrag();
}

Vec2 ScrollView::along(Vec2 by) const {
  return {movement == Movement::vertical ? 0 : by.x, movement == Movement::horizontal ? 0 : by.y};
}

Rect ScrollView::bounds() const {
  // The flag is set before measuring, and both members are mutable, so this const call measures
  // once until the next invalidateBounds.
  if (!std::exchange(measured_, true)) {
    bounds_ = {};
    for (auto& child : node().children()) bounds_ = bounds_.joined(boundsOf(*child, node()));
  }
  return bounds_;
}

void ScrollView::moveRelative(Vec2 by) {
  // Even a move by nothing counts as touched. contentArranged relies on this flag to know whether
  // it may still go to the start.
  touched_ = true;
  if (by == Vec2{}) return;
  Vec3 at = node().position();
  node().setPosition({at.x + by.x, at.y + by.y, at.z});
  setClipOffset(clipOffset() - by);
  tellMoves();
  showBar();
}

Vec2 ScrollView::overshoot() const {
  Rect content = bounds(), view = clip();
  if (content.empty()) return {};
  // How far the content has to move so that it covers the view, or stands at its pivot when it cannot.
  auto axis = [](float low, float length, float viewLow, float viewLength, float pivot) {
    // Content of 100 in a view of 300 with a pivot of 0.5 belongs 100 above the view's low end.
    if (length <= viewLength) return viewLow + pivot * (viewLength - length) - low;
    // In a view from 0 to 300, content from 50 to 1050 gives -50 here, and content from -750 to
    // 250 gives 50 on the next line.
    if (low > viewLow) return viewLow - low;
    if (low + length < viewLow + viewLength) return viewLow + viewLength - low - length;
    return 0.f;
  };
  Vec2 past = along({axis(content.x, content.w, view.x, view.w, contentPivot.x),
                     axis(content.y, content.h, view.y, view.h, contentPivot.y)});
  // Less than half a pixel counts as in place, so that rounding does not start another spring.
  return {std::abs(past.x) < 0.5f ? 0 : past.x, std::abs(past.y) < 0.5f ? 0 : past.y};
}

bool ScrollView::restrictWithinBounds(bool instant) {
  Vec2 past = overshoot();
  if (past == Vec2{}) return false;
  if (instant) {
    moveRelative(past);
  } else {
    Vec3 at = node().position();
    PanelSpring::begin(*this, {at.x + past.x, at.y + past.y, at.z}, backStrength);
  }
  return true;
}

void ScrollView::stop() {
  PanelSpring::stop(*this);
  speed_ = {};
}

bool ScrollView::hold() {
  if (dragging_) return false;
  // A spring goes on: where it leads, the content is to stand.
  auto spring = node().get<PanelSpring>();
  bool springs = spring && spring->running() && spring->left().length() > nearlyThere;
  // The exchange stands first so that momentum ends even when the spring alone would make the
  // answer true.
  return std::exchange(speed_, {}) != Vec2{} || springs;
}

void ScrollView::resetPosition() {
  stop();
  // With this flag down, advance does not report a stop for a reset.
  moving_ = false;
  invalidateBounds();
  toStart();
}

void ScrollView::contentArranged() {
  invalidateBounds();
  if (touched_) return;
  toStart();
  // toStart goes through moveRelative, which marks the view as touched. Taking that back lets the
  // next arrangement return to the start too.
  touched_ = false;
}

void ScrollView::toStart() {
  Rect content = bounds(), view = clip();
  // Moving by the whole clip offset brings that offset to zero.
  if (content.empty()) return moveRelative(clipOffset());  // back to where the file has it
  Vec2 to{view.x + contentPivot.x * (view.w - content.w), view.y + contentPivot.y * (view.h - content.h)};
  moveRelative(along(to - Vec2{content.x, content.y}));
  // moveRelative returns early when there is nothing to move, but the content's size may have
  // changed, and with it the bar.
  showBar();
}

void ScrollView::setDragAmount(float x, float y, bool updateBars) {
  PanelSpring::stop(*this);
  speed_ = {};
  Rect content = bounds(), view = clip();
  if (content.empty()) return;
  // What fits stays at its pivot, also when somebody touches the bar beside it.
  auto share = [](float room, float asked, float pivot) { return room * (room > 0 ? pivot : asked); };
  // A view of 300 over content of 1000 has a room of -700. The y axis points up while the amount
  // counts down, hence 1 - y: amount 0 puts the content 700 below the view's low end, which aligns
  // the tops, and amount 1 aligns the low ends.
  Vec2 to{view.x + share(view.w - content.w, x, contentPivot.x),
          view.y + share(view.h - content.h, 1 - y, contentPivot.y)};
  Ref<ProgressBar> kept = bar_;
  // Without a bar, the showBar inside moveRelative does nothing. The link is restored right after
  // the move.
  if (!updateBars) bar_.reset();
  moveRelative(along(to - Vec2{content.x, content.y}));
  bar_ = kept;
}

Vec2 ScrollView::dragAmount() const {
  Rect content = bounds(), view = clip();
  // With 700 pixels to scroll and 350 of them above the view, this gives 0.5. Content that fits
  // gives 0.
  auto share = [](float hidden, float all) { return all > 0.5f ? std::clamp(hidden / all, 0.f, 1.f) : 0.f; };
  return {share(view.x - content.x, content.w - view.w), share(content.top() - view.top(), content.h - view.h)};
}

void ScrollView::setBar(ProgressBar* to) {
  if (bar_) bar_->onChange.remove(this);
  bar_ = to;
  if (!bar_) return;
  // The bar moves the content, and showBar then writes back with the silent setter, so the two do
  // not call each other in a circle.
  bar_->onChange.add(this, [this] {
    movement == Movement::horizontal ? setDragAmount(bar_->value(), 0) : setDragAmount(0, bar_->value());
  });
  showBar();
}

void ScrollView::showBar() {
  if (!bar_) return;
  Vec2 amount = dragAmount();
  Rect content = bounds(), view = clip();
  bool across = movement == Movement::horizontal;
  if (auto scrollBar = dynamic_cast<ScrollBar*>(bar_.get()))
    scrollBar->setBarSize(across ? view.w / std::max(content.w, 1.f) : view.h / std::max(content.h, 1.f));
  bar_->setValueSilently(across ? amount.x : amount.y);
}

// --- the player's hand -----------------------------------------------------------------------------------------------

bool ScrollView::canMove(Vec2 direction) const {
  if (!on_) return false;
  Vec2 followed = along(direction);
  // A vertical view follows a direction of (1, 1), as 1 is more than half of 1.41, but not (3, 1),
  // as 1 is less than half of 3.16.
  return followed.length() >= 0.5f * direction.length();
}

void ScrollView::startDrag() {
  stop();
  // moving_ outlasts the drag: it keeps advance going after the release until onStoppedMoving has
  // been told.
  dragging_ = moving_ = true;
  draggedNow_ = {};
  invalidateBounds();
  onDragStarted();
}

void ScrollView::drag(Vec2 by) {
  by = along(by);
  if (restrictWithinPanel) {
    invalidateBounds();  // its rows may have changed places
    Vec2 past = overshoot();
    // past points back to where the content belongs, so opposite signs mean that the drag leads
    // further out. 10 pixels then become 4, while the way back is followed in full.
    if (past.x * by.x < 0) by.x *= pastEnd;
    if (past.y * by.y < 0) by.y *= pastEnd;
  }
  // Several drags may come between two frames. advance takes their sum and empties it.
  draggedNow_ = draggedNow_ + by;
  moveRelative(by);
}

void ScrollView::endDrag() {
  if (!std::exchange(dragging_, false)) return;
  if (momentum <= 0) speed_ = {};
  if (restrictWithinPanel) restrictWithinBounds(false);
  onDragFinished();
}

void ScrollView::wheel(float notches) {
  if (!on_ || dragging_) return;
  stop();
  invalidateBounds();
  float by = notches * wheelStep;
  moving_ = true;
  // The y axis points up, so a notch of -1 moves vertical content up by wheelStep and shows what
  // lies further down.
  moveRelative(along(movement == Movement::horizontal ? Vec2{by, 0} : Vec2{0, -by}));
  if (restrictWithinPanel) restrictWithinBounds(true);
}

void ScrollView::advance() {
  float seconds = time().delta;
  // The drag speed below is divided by this time.
  if (seconds <= 0) return;
  if (dragging_) {
    // The speed at which the finger lets go, without the tremble of single frames.
    float share = 1 - std::exp(-seconds * 30);
    // At 60 frames a second the share is about 0.39: a drag of 10 pixels in one frame, or 600 a
    // second, adds about 236 to the smoothed speed.
    speed_ = speed_ * (1 - share) + std::exchange(draggedNow_, {}) * (share / seconds);
    return;
  }
  if (!moving_) return;
  if (speed_ != Vec2{}) {
    if (restrictWithinPanel) invalidateBounds();
    bool past = restrictWithinPanel && overshoot() != Vec2{};
    // The way covered is exact, so that one long frame goes as far as many short ones.
    float loss = (past ? hardSlowdown : slowdown) / std::max(momentum, 0.01f), left = std::exp(-loss * seconds);
    moveRelative(speed_ * ((1 - left) / loss));
    speed_ = speed_ * left;
    // Past the end momentum is dropped below 240 pixels a second already, so that the spring can
    // take over in a later frame.
    if (speed_.length() < slowest || (past && speed_.length() < 20 * slowest)) speed_ = {};
    return;
  }
  auto spring = node().get<PanelSpring>();
  if (spring && spring->running()) return;
  // The stop is reported only when no spring runs and none has to start.
  if (restrictWithinPanel && restrictWithinBounds(false)) return;
  moving_ = false;
  onStoppedMoving();
}

void ScrollView::shown() {
  Panel::shown();
  world().part<Active<ScrollView>>().join(*this);
  invalidateBounds();
  if (!touched_) contentArranged();
  if (!bar_ && !bar.empty()) {
    Node* found = node().parent() ? findNear(*node().parent(), bar) : nullptr;
    if (auto progress = found ? found->get<ProgressBar>() : nullptr)
      setBar(progress);
    else
      log::warning("{} has no bar named {}", node().name(), bar);
  }
}

void ScrollView::hidden() {
  world().part<Active<ScrollView>>().leave(*this);
  // Cleared directly and not through endDrag, so hiding the view tells neither onDragFinished nor
  // onStoppedMoving.
  dragging_ = moving_ = false;
  stop();
  Panel::hidden();
}

void ScrollView::destroyed() {
  onDragStarted.clear(), onStoppedMoving.clear(), onDragFinished.clear();
  Panel::destroyed();
}

// --- the spring ------------------------------------------------------------------------------------------------------

PanelSpring& PanelSpring::begin(Panel& panel, Vec3 target, float strength) {
  // A node keeps one spring. Beginning again while it runs redirects it and keeps the actions
  // already waiting in onFinished; stop drops them without running them.
  auto spring = panel.node().get<PanelSpring>();
  if (!spring) spring = &panel.node().add<PanelSpring>();
  spring->panel_ = panel;
  spring->target = target;
  spring->strength = strength;
  spring->running_ = true;
  return *spring;
}

void PanelSpring::stop(Panel& panel) {
  if (auto spring = panel.node().get<PanelSpring>()) {
    spring->running_ = false;
    spring->onFinished.clear();
  }
}

void PanelSpring::enabled() { world().part<Active<PanelSpring>>().join(*this); }
void PanelSpring::disabled() {
  world().part<Active<PanelSpring>>().leave(*this);
  running_ = false;
}

void PanelSpring::advance() {
  if (!running_ || !panel_) return;
  Vec3 at = node().position(), left = target - at;
  float share = 1 - std::exp(-strength * time().delta);
  // Each step covers only a share of the gap and would not quite arrive, so the last half pixel is
  // taken whole. The depth changes only then.
  bool over = std::hypot(left.x, left.y) < 0.5f;
  Vec2 by = Vec2{left.x, left.y} * (over ? 1 : share);
  node().setPosition({at.x + by.x, at.y + by.y, over ? target.z : at.z});
  panel_->setClipOffset(panel_->clipOffset() - by);
  panel_->tellMoves();
  if (!over) return;
  running_ = false;
  // An action may start the next motion with an action of its own.
  auto finished = std::move(onFinished);
  onFinished = {};
  finished();
}

}  // namespace engine
