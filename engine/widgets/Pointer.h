#pragma once
// Who gets a press: the top-most widget by layer, order and depth that takes presses and is not clipped away there.
#include "engine/widgets/EventTrigger.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"

namespace engine {

class InputField;
class ScrollView;

/// What lies under a point of the screen.
struct Hit {
  Ref<Node> node;      ///< of the widget, or of the scroll view when there is none on top of it
  Ref<Widget> widget;
  Ref<Panel> panel;
  explicit operator bool() const { return bool(node); }
};

/// `world.part<Pointer>()`. Works through the events of the player's hand in the input step.
class Pointer {
 public:
  explicit Pointer(World& world);

  Hit at(Vec2 screen) const;
  /// The same, as if nothing at or below `without` took presses.
  Hit at(Vec2 screen, const Node* without) const;

  Node* pressed() const { return pressed_.get(); }
  Node* hovered() const { return hovered_.get(); }
  /// Whether the present press went to the interface. The battlefield is a widget too: this is for code without one.
  bool taken() const { return bool(pressed_); }
  /// How far the pointer moved in this event, in the world of the interface.
  Vec2 moved() const { return moved_; }
  Vec2 world() const { return here_; }  ///< where the pointer is

  InputField* selected() const;
  void select(InputField* field);

 private:
  void run();
  void press(Vec2 at);
  void move(Vec2 at);
  void release(Vec2 at);
  void hover(Node* node);
  void over(Node* node);
  void tell(Node* node, PointerEvent event);

  World& world_;
  Ref<Node> hovered_, pressed_, over_;
  Ref<ScrollView> scroll_;
  Ref<Component> selected_;
  Vec2 here_, moved_, start_, startScreen_;
  bool dragged_ = false, scrolled_ = false;
};

}  // namespace engine
