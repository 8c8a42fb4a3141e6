#pragma once
#include "engine/frame/World.h"
#include "engine/widgets/Panel.h"

namespace engine {

class ProgressBar;

enum class Movement { horizontal, vertical, free };
bool readSetting(std::string_view text, Movement& movement);

/// A panel whose content is dragged. It moves its node one way and the clip offset the other, so that the window onto
/// the content stays where it is.
class ScrollView : public Panel {
 public:
  static constexpr Step step = Step::tweens;

  ScrollView();
  SETTING(Movement, movement, Movement::vertical);
  SETTING(Place, contentPivot, Place::topLeft);  ///< where a reset puts the content, and content smaller than the view
  /// Springs back when the content stands past its end. Lists that recycle their rows rewrite it at every move.
  SETTING(bool, restrictWithinPanel, true);
  SETTING(float, momentum, 1);    ///< 0: stops with the finger
  SETTING(float, wheelStep, 90);  ///< pixels for one notch
  SETTING(std::string, bar, "");  ///< the name of a scroll or progress bar nearby

  bool isEnabled() const { return on_; }
  void setEnabled(bool on);  ///< off: neither drag nor wheel; code can still move it

  /// To the start of the content, by the content pivot. Ends springs and momentum.
  void resetPosition();
  /// 0 0 shows the content's left and upper end, 1 1 the right and lower one.
  void setDragAmount(float x, float y, bool updateBars = true);
  Vec2 dragAmount() const;
  /// Moves the content by pixels.
  void moveRelative(Vec2 by);
  /// The content's rectangle in the panel's space: measured once, and again after invalidateBounds.
  Rect bounds() const;
  void invalidateBounds() { measured_ = false; }
  /// Brings content that stands past its end back: at once, or by a spring. Says whether it had to.
  bool restrictWithinBounds(bool instant);
  void stop();  ///< momentum and spring
  /// A finger comes down on it: momentum ends. Says whether its content was moving by itself, and the press has thereby
  /// done its work.
  bool hold();
  bool dragging() const { return dragging_; }
  void setBar(ProgressBar* bar);

  Notice<> onDragStarted, onStoppedMoving, onDragFinished;

  /// From an arrangement inside. Until somebody has moved the view, it goes on showing the start.
  void contentArranged();

  void shown() override;
  void hidden() override;
  void destroyed() override;
  void advance();  ///< once a frame

 private:
  friend class Pointer;
  bool canMove(Vec2 direction) const;
  void startDrag();
  void drag(Vec2 by);
  void endDrag();
  void wheel(float notches);
  void showBar();
  void toStart();
  Vec2 overshoot() const;
  Vec2 along(Vec2 by) const;  ///< what of a movement this view follows

  Ref<ProgressBar> bar_;
  mutable Rect bounds_;
  mutable bool measured_ = false;
  bool on_ = true, dragging_ = false, moving_ = false, touched_ = false;
  Vec2 speed_, draggedNow_;
};

/// Moves a panel to a target and its clip offset the other way. A reset or a drag of a scroll view ends it.
class PanelSpring : public Component {
 public:
  static constexpr Step step = Step::tweens;

  /// Starts towards `target`, a position in the parent's space. The strength says how fast the gap closes.
  static PanelSpring& begin(Panel& panel, Vec3 target, float strength = 8);
  static void stop(Panel& panel);
  Vec3 target;
  float strength = 8;
  bool running() const { return running_; }
  Vec2 left() const { return (target - node().position()).flat(); }  ///< the way to go
  Notice<> onFinished;                                               ///< runs once and is forgotten

  void enabled() override;
  void disabled() override;
  void destroyed() override { onFinished.clear(); }
  void advance();

 private:
  Ref<Panel> panel_;
  bool running_ = false;
};

}  // namespace engine
