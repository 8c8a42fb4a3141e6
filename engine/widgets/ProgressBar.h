#pragma once
#include "engine/widgets/Notice.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Sprite.h"

namespace engine {

/// Shows a value from 0 to 1 with the widget below it that has the id `fill`: a sprite with a `fill` shows its part of
/// the picture, any other widget is made as long as the value says.
class ProgressBar : public Sprite {
 public:
  ProgressBar();
  LINK_OPTIONAL(Widget, fillWidget);
  LINK_OPTIONAL(Widget, thumb);  ///< moves along
  SETTING(bool, vertical, false);  ///< from the top down, as lists do

  // In files: value="0.5"
  float value() const { return value_; }
  void setValue(float value);  ///< tells onChange when it changed
  void setValueSilently(float value);
  Notice<> onChange;

  void created() override;
  void enabled() override;
  void destroyed() override;

 protected:
  virtual void show();
  void changed() override;
  float value_ = 0;

 private:
  Vec2 full_;
};

/// A progress bar that the player moves.
class Slider : public ProgressBar, public PointerTarget {
 public:
  SETTING(int, steps, 0);  ///< 0: any value; 11: tenths
  void pointer(PointerEvent event) override;
  Notice<> onDragFinished;
  void destroyed() override;

 protected:
  void follow();
};

/// A slider whose thumb is as long as what is seen of the content.
class ScrollBar : public Slider {
 public:
  float barSize() const { return barSize_; }
  void setBarSize(float size);  ///< 0 to 1

 protected:
  void show() override;

 private:
  float barSize_ = 1;
};

}  // namespace engine
