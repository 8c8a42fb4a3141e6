/*
 * Turns the input events of a frame into pointer events for nodes and into calls of the selected
 * input field. `run` sets the place of each event, `at` finds what lies there, and `press`, `move`
 * and `release` keep track of what is hovered, pressed and scrolled between them. Each told event
 * may run code that destroys nodes, so nodes are held in a `Ref` and the state is changed before
 * anybody is told. A press ends as a click, a drag or a scroll of a list around it.
 */
#include "engine/widgets/pointer/Pointer.h"

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/controls/InputField.h"
#include "engine/widgets/controls/ScrollView.h"

namespace engine {
namespace {

constexpr float trembling = 12;       // pixels of the design that a finger may move before it drags
// On a screen 720 pixels high that is 80 pixels.
constexpr float samePlace = 1 / 9.f;  // of the screen's height: within it a finger means to tap the same thing again

// Panels inside one another count as one for the second tap. Null stays null.
Panel* outermost(Panel* panel) {
  while (panel && panel->outer()) panel = panel->outer();
  return panel;
}

// A place squeezed to nothing cannot be turned back into its own coordinates, so it contains no
// point. A scale of 1/360 both ways still gives about 7.7e-6, far above the limit.
bool contains(const Node& node, const Rect& area, Vec2 point) {
  const Transform& place = node.transform();
  return std::abs(place.a * place.d - place.b * place.c) > 1e-12f && area.contains(place.back(point));
}

// A negative reach means that nothing here takes presses; otherwise the widest one counts. With a
// reach of 20, a widget 60 wide takes presses up to 50 from its middle.
bool takesPress(const Widget& widget, Vec2 point) {
  float reach = -1;
  if (widget.touch()) reach = 0;
  for (auto& component : widget.node().components())
    if (auto target = component && component->active() ? dynamic_cast<PointerTarget*>(component.held()) : nullptr)
      reach = std::max(reach, target->pointerReach());
  if (reach < 0) return false;
  Rect area = widget.area();
  return contains(widget.node(), {area.x - reach, area.y - reach, area.w + 2 * reach, area.h + 2 * reach}, point);
}

}  // namespace

Pointer::Pointer(World& world) : world_(world) {
  world.during(Step::input, [this] { run(); });
}

// Goes from the top-most panel down, and in each from the last widget to the first. The first that
// takes the press wins; without any, the hit is empty.
Hit Pointer::at(Vec2 screen) const {
  Vec2 point = world_.part<Cameras>().lens(View::interface).toWorld(screen);
  auto& layout = world_.part<Layout>();
  for (Panel* panel : layout.topMostFirst()) {
    bool cutAway = false;
    // A panel inside others is cut by the clip of each of them, not just by its own.
    for (const Panel* above = panel; above && !cutAway; above = above->outer())
      cutAway = above->clips() && !contains(above->node(), above->clip(), point);
    if (cutAway) continue;
    auto& widgets = panel->widgets();
    for (auto widget = widgets.rbegin(); widget != widgets.rend(); ++widget)
      if (*widget && !(*widget)->gone() && takesPress(**widget, point)) return {(*widget)->node(), *panel};
    // Asked after its widgets, so that a drag can also begin in the gap between two rows.
    if (auto scroll = dynamic_cast<ScrollView*>(panel); scroll && scroll->isEnabled()) return {panel->node(), *panel};
  }
  return {};
}

// A node that is gone or inactive hears nothing. `guarded` keeps an error of one component from
// the others.
void Pointer::tell(Node* node, PointerEvent event) {
  if (!node || !node->active()) return;
  // An action may destroy what others of the node still wait for.
  for (auto& component : std::vector(node->components()))
    if (component && component->active())
      if (auto target = dynamic_cast<PointerTarget*>(component.get()))
        guarded("a touch", [&] { target->pointer(event); });
}

// Sets the new place first, so that listeners already find it. `next` is a `Ref` because the one
// who is left may destroy it.
void Pointer::enter(Ref<Node>& place, Node* node, PointerEvent out, PointerEvent over) {
  if (place.get() == node) return;
  Ref<Node> next(node), left = std::exchange(place, next);
  tell(left.get(), out);
  tell(next.get(), over);
}

void Pointer::run() {
  using Kind = InputEvent::Kind;
  // A copy, so that nothing a listener does to the input disturbs the loop.
  const auto events = world_.input().events;
  for (size_t i = 0; i < events.size(); i++) {
    const InputEvent& event = events[i];
    // A mouse tells of more moves than anybody can see.
    if (event.kind == Kind::move && i + 1 < events.size() && events[i + 1].kind == Kind::move) continue;
    // Asked for each event, as the one before may have selected another field.
    InputField* field = selected();
    switch (event.kind) {
      case Kind::press:
      case Kind::move:
      case Kind::release: {
        Vec2 before = here_;
        screen_ = event.position;
        here_ = world_.part<Cameras>().lens(View::interface).toWorld(screen_);
        // Skipped moves leave `here_` alone, so this covers them too: of moves to 10 and to 30,
        // the one handled tells of 30.
        moved_ = here_ - before;
        if (event.kind == Kind::press)
          press();
        else if (event.kind == Kind::move)
          move();
        else
          release();
        break;
      }
      case Kind::wheel:
        for (Node* node = at(event.position).node.get(); node; node = node->parent())
          if (auto scroll = node->get<ScrollView>(); scroll && scroll->isEnabled()) {
            scroll->wheel(event.wheel);
            break;
          }
        break;
      case Kind::text:
        if (field) {
          // The finished text replaces what was being composed, which would otherwise stay beside
          // it.
          field->compose({});
          field->type(event.text);
        } else if (event.text == " ") {
          pressMain(true);
        }
        break;
      case Kind::editing:
        if (field) field->compose(event.text);
        break;
      case Kind::erase:
        if (field) field->erase(false);
        break;
      case Kind::eraseNext:
        if (field) field->erase(true);
        break;
      case Kind::left:
      case Kind::right:
        if (field) field->step(event.kind == Kind::left ? -1 : 1);
        break;
      case Kind::home:
      case Kind::end:
        if (field) field->jump(event.kind == Kind::end);
        break;
      case Kind::enter:
        // The field comes first; the main button is pressed only if there is no field or its
        // `enter` answers false.
        if (!field || !field->enter()) pressMain(false);
        break;
      default:
        break;
    }
  }
}

// Goes on to the second tag only when the first found nothing. Two that can be touched under one
// tag press neither.
void Pointer::pressMain(bool overTheScreen) {
  auto lens = world_.part<Cameras>().lens(View::interface);
  std::vector<Ref<Node>> found;
  for (auto tag : mainTags) {
    if (!found.empty()) break;
    for (auto& node : world_.tagged(tag)) {
      auto widget = node->get<Widget>();
      if (!widget) continue;
      auto corners = widget->corners();
      Vec2 low = lens.toPixel(corners[0]), high = lens.toPixel(corners[2]), size = high - low;
      // At 1280 by 720 a widget needs 829440 square pixels for the space.
      if (overTheScreen && size.x * size.y < 0.9f * lens.screen.x * lens.screen.y) continue;
      // What is covered at its middle does not count, as a finger could not press it either.
      if (at((low + high) * 0.5f).node.get() == node.get()) found.push_back(node);
    }
  }
  if (found.size() != 1) return;
  notePress();
  Ref<Node> target = found[0];
  tell(target.get(), PointerEvent::press);
  tell(target.get(), PointerEvent::release);
  // Those who heard the press or the release may have destroyed it.
  if (target) click(*target);
}

/// Rows that pass under a finger must not be pressed by it: a press on a list that still moves stops the list, and goes
/// to nothing that stands in it.
Node* Pointer::caught(Node* under) const {
  // Asks from the inside out. The first list that holds becomes the target itself, so that the
  // finger can still drag it on.
  for (Node* node = under; node; node = node->parent())
    if (auto scroll = node->get<ScrollView>(); scroll && scroll->hold()) return node;
  return under;
}

// Refuses a press only if it is soon, near, and another panel shows both here and where the last
// tap was. If the old panel still shows there, the new place was in sight all along. With
// `secondTap` at 0 nothing is refused.
bool Pointer::isSecondTap(Vec2 screen) const {
  if (world_.time().real - tap_.time >= secondTap) return false;
  float height = world_.part<Cameras>().lens(View::interface).screen.y;
  auto isAnother = [this](Vec2 place) { return outermost(at(place).panel.get()) != tap_.panel.get(); };
  return (screen - tap_.place).length() < samePlace * height && isAnother(screen) && isAnother(tap_.place);
}

// Has to run before the press is told, so that listeners get the answer for this press and not for
// the last.
void Pointer::notePress() {
  const double now = world_.time().real;
  hurried_ = now - std::exchange(pressedAt_, now) < secondTap;
}

void Pointer::press() {
  down_ = true;
  notePress();
  // A refused press goes to nothing and leaves `tap_` as it is, so it does not lengthen the wait.
  Hit hit = isSecondTap(screen_) ? Hit() : at(screen_);
  if (hit) tap_ = {screen_, world_.time().real, Ref<Panel>(outermost(hit.panel.get()))};
  Ref<Node> under = caught(hit.node.get());
  InputField* field = selected();
  if (field && under != &field->node()) select(nullptr);
  enter(hovered_, under.get(), PointerEvent::hoverOut, PointerEvent::hoverOver);
  pressed_ = over_ = under;
  start_ = here_;
  dragged_ = false;
  scroll_.reset();
  tell(pressed_.get(), PointerEvent::press);
}

void Pointer::move() {
  if (!down_) {
    enter(hovered_, at(screen_).node.get(), PointerEvent::hoverOut, PointerEvent::hoverOver);
    return;
  }
  if (scroll_) {
    Node* around = scroll_->node().parent();
    // The list is moved within its parent, so the way is measured there. The difference of two
    // points drops the parent's own position.
    Vec2 by = around ? around->transform().back(here_) - around->transform().back(here_ - moved_) : moved_;
    scroll_->drag(by);
    return;
  }
  if (!pressed_) return;
  if (!dragged_) {
    Vec2 way = here_ - start_;
    auto root = InterfaceRoot::above(*pressed_);
    // At a scale of 1/360 the finger has to go 12/360, about 0.033, in the world of the interface.
    if (way.length() < trembling * (root ? root->node().transform().scale().x : 1 / 360.f)) return;
    dragged_ = true;
    bool kept = false;
    for (auto& component : pressed_->components())
      if (auto target = dynamic_cast<PointerTarget*>(component.get())) kept |= target->wantsDrags();
    ScrollView* follows = nullptr;
    // The innermost list that can move this way gets the drag, unless the pressed node wants drags
    // itself, as a slider does.
    for (Node* node = pressed_.get(); node && !kept && !follows; node = node->parent())
      if (auto scroll = node->get<ScrollView>(); scroll && scroll->canMove(way)) follows = scroll;
    if (follows) {
      // The press has become a scroll: for what was pressed it is over.
      scroll_ = follows;
      Ref<Node> was = std::exchange(pressed_, {});
      enter(over_, nullptr, PointerEvent::dragOut, PointerEvent::dragOver);
      tell(was.get(), PointerEvent::release);
      // The listeners told just before may have destroyed the list.
      if (scroll_) scroll_->startDrag();
      return;
    }
    tell(pressed_.get(), PointerEvent::dragStart);
  }
  enter(over_, at(screen_).node.get(), PointerEvent::dragOut, PointerEvent::dragOver);
  tell(pressed_.get(), PointerEvent::drag);
}

void Pointer::release() {
  down_ = false;
  if (auto scroll = std::exchange(scroll_, {})) scroll->endDrag();
  Ref<Node> was = std::exchange(pressed_, {}), under = at(screen_).node;
  over_.reset();
  if (was) {
    tell(was.get(), PointerEvent::release);
    if (dragged_) tell(was.get(), PointerEvent::dragEnd);
    // A drag that ends on the node where it began is still a click, unless it became a scroll,
    // which has emptied `pressed_`.
    if (was && under == was) click(*was);
  }
  dragged_ = false;
  // Looks again, as the click may have opened or closed something here.
  enter(hovered_, at(screen_).node.get(), PointerEvent::hoverOut, PointerEvent::hoverOver);
}

void Pointer::click(Node& node) {
  bool isTaken = false, isDisabled = false;
  // Asked before the click is told, which may destroy the node or change its state.
  for (auto& component : node.components())
    if (auto* target = dynamic_cast<PointerTarget*>(component.get())) {
      isTaken |= target->takesClicks();
      isDisabled |= target->disabledNow();
    }
  if (isTaken) beforeClick();
  tell(&node, PointerEvent::click);
  if (isTaken) afterClick(isDisabled);
}

// The cast holds because `select` is what fills `selected_`, with an `InputField` or null.
InputField* Pointer::selected() const { return static_cast<InputField*>(selected_.get()); }

void Pointer::select(InputField* field) {
  InputField* before = selected();
  if (field == before) return;
  selected_ = field;
  // Half composed text is kept as typed when the field is left. It is emptied first, so that it
  // cannot be entered twice.
  if (before && !before->composing_.empty()) before->type(std::exchange(before->composing_, {}));
  for (InputField* shown : {before, field})
    if (shown && shown->active()) shown->show();
  if (!field) return world_.device().setTyping(false, {});
  auto lens = world_.part<Cameras>().lens(View::interface);
  auto corners = field->corners();
  Vec2 low = lens.toPixel(corners[0]), high = lens.toPixel(corners[2]);
  world_.device().setTyping(true, {low.x, low.y, high.x - low.x, high.y - low.y});
}

}  // namespace engine
