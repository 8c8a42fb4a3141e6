#pragma once
#include "engine/widgets/Notice.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/pointer/EventTrigger.h"

namespace engine {

/// Shows a value from 0 to 1. The widget below it with the id `bar` grows with it: a sprite that has a `fill` by
/// showing more of its picture, any other by its length. Without one the progress bar's own picture is filled.
class ProgressBar : public Sprite {
 public:
  ProgressBar();
  LINK_OPTIONAL(Widget, bar);
  LINK_OPTIONAL(Widget, thumb);    ///< moves along
  SETTING(bool, vertical, false);  ///< from the top down, as lists do

  // In files: value="0.5"
  float value() const { return value_; }
  void setValue(float value);  ///< tells onChange when it changed
  virtual void setValueSilently(float value);
  Notice<> onChange;

  void created() override;
  void destroyed() override;

 protected:
  void changed() override;
  virtual void show();
  float value_ = 0;

 private:
  std::optional<Rect> full_;  // the bar's rectangle at 1
};

/// A progress bar that the player moves: its whole rectangle takes presses.
class Slider : public ProgressBar, public PointerTarget {
 public:
  Slider();
  SETTING(int, steps, 0);  ///< so many values from end to end; 0: any
  void setValueSilently(float value) override;
  bool isEnabled() const { return on_; }
  void setEnabled(bool on) { on_ = on; }
  Notice<> onReleased;  ///< the player has chosen

  void pointer(PointerEvent event) override;
  bool wantsDrags() const override { return true; }
  bool disabledNow() const override { return !on_; }
  void destroyed() override;

 private:
  void follow();
  bool on_ = true;
  float grip_ = 0;  // from the thumb's middle to where it was taken
};

/// A slider whose thumb is as long as what a view shows of its content.
class ScrollBar : public Slider {
 public:
  SETTING(bool, onlyNeeded, false);  ///< does not show while everything fits
  void setBarSize(float share);      ///< 0 to 1

 protected:
  void show() override;

 private:
  float barSize_ = 1;
};

}  // namespace engine
