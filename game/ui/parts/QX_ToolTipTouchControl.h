#pragma once
#include <string>

#include "engine/widgets/pointer/EventTrigger.h"
#include "game/core/Prelude.h"

class QX_ToolTip;

/// Shows a text beside its widget while the widget is pressed, and then for as long as it takes to read.
class QX_ToolTipTouchControl : public Component {
 public:
  void setDescription(std::string text) { Description = std::move(text); }
  const std::string& description() const { return Description; }
  bool isSetDesc() const { return !Description.empty(); }

  void created() override;
  void disabled() override;

 private:
  void Press(bool on);
  Routine Follow();
  void Close();

  LINK_OPTIONAL(EventTrigger, uIEvent);
  SETTING(std::string, Description, "");
  bool isHeld = false;   // by the finger
  bool isPress = false;  // as the tooltip shows it
  RoutineHandle iemu;
  Ref<QX_ToolTip> isToolTIpPanel;  // the one that it opened
};
