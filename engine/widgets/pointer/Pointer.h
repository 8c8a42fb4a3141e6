#pragma once
// Who gets a press: the top-most widget by layer, order and depth that takes presses and is not clipped away there.
#include "engine/widgets/Panel.h"
#include "engine/widgets/pointer/EventTrigger.h"

namespace engine {

class InputField;
class ScrollView;
class Widget;

/// What takes a press at a point of the screen.
struct Hit {
  Ref<Node> node;  ///< of a widget, or of a scroll view between its widgets
  Ref<Panel> panel;
  explicit operator bool() const { return bool(node); }
};

/// `world.part<Pointer>()`. Works through what the player's hand did, in the input step.
class Pointer {
 public:
  explicit Pointer(World& world);

  /// At a point in pixels of the screen.
  Hit at(Vec2 screen) const;

  /// Whoever taps twice at once means what the first tap met: when another panel shows there for less than so many
  /// seconds, nobody can have seen it yet, and it takes no press at that place.
  float secondTap = 0;
  /// Whether a press there would go nowhere for that reason.
  bool isSecondTap(Vec2 screen) const;
  /// The last press followed the one before so soon. Whoever taps his way through something does not mean a button that
  /// costs and has just come below his finger: it asks this.
  bool isHurried() const { return hurried_; }

  // While an event is told: the place of that event, though others of the same frame may follow.
  Vec2 screen() const { return screen_; }  ///< in pixels
  Vec2 position() const { return here_; }  ///< in the world of the interface
  Vec2 moved() const { return moved_; }    ///< since the event before, there too
  Node* pressed() const { return pressed_.get(); }

  /// Enter presses what has the first of these tags, when exactly one such node can be touched; when none can, the same
  /// goes for the second one. So does a space for what lies over the whole screen.
  static constexpr std::string_view mainTags[] = {"main", "otherwise"};

  // Around each click that does something: for what goes with all of them, as their sound does.
  Notice<> beforeClick;
  Notice<bool> afterClick;  ///< true: the widget was disabled

  /// The input field that gets what is typed.
  InputField* selected() const;
  void select(InputField* field);

 private:
  void run();
  void press();
  Node* caught(Node* under) const;
  void move();
  void release();
  void enter(Ref<Node>& place, Node* node, PointerEvent out, PointerEvent over);
  void tell(Node* node, PointerEvent event);
  void pressMain(bool overTheScreen);
  void notePress();  // of a finger or a key
  void click(Node& node);

  World& world_;
  Ref<Node> hovered_, pressed_, over_;
  Ref<ScrollView> scroll_;
  Ref<Component> selected_;
  Vec2 screen_, here_, moved_, start_;
  struct {
    Vec2 place;
    double time = -1e9;
    Ref<Panel> panel;
  } tap_;  ///< the last one that was taken
  double pressedAt_ = -1e9;
  bool down_ = false, dragged_ = false, hurried_ = false;
};

}  // namespace engine
