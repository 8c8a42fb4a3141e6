#pragma once
#include "engine/widgets/Button.h"

namespace engine {

/// A button that is on or off. The widget below it with the id `tick` shows while it is on.
class Toggle : public Button {
 public:
  Toggle();
  LINK_OPTIONAL(Node, tick);
  SETTING(int, group, 0);  ///< of the toggles of one group and panel at most one is on, and a press cannot switch it off

  // In files: value="true"
  bool value() const { return value_; }
  void setValue(bool on);  ///< tells onChange when it changed
  void setValueSilently(bool on);
  Notice<> onChange;

  void created() override;
  void destroyed() override;

 private:
  bool value_ = false;
};

}  // namespace engine
