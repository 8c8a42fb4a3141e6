#pragma once
#include "engine/widgets/controls/Button.h"

namespace engine {

/// A button that is on or off. The node below it with the id `tick` is active while it is on.
class Toggle : public Button {
 public:
  Toggle();
  LINK_OPTIONAL(Node, tick);
  SETTING(int, group, 0);  ///< above 0: of those below one parent at most one is on, and a press does not switch it off

  // In files: value="true"
  bool value() const { return value_; }
  void setValue(bool on);  ///< tells onChange when it changed
  void setValueSilently(bool on);
  Notice<> onChange;

  void pointer(PointerEvent event) override;
  bool takesClicks() const override { return true; }
  void created() override;
  void destroyed() override;

 private:
  bool value_ = false;
};

}  // namespace engine
