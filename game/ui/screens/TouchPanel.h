#pragma once
#include "engine/widgets/pointer/EventTrigger.h"
#include "game/ui/BasePanel.h"

/// Turns touches on the battlefield into places there.
class TouchPanel : public BasePanel {
 public:
  // TouchPanel::MousePress.add(this, [this](Vec3 at) { ... });
  static inline Notice<Vec3> MousePress, MouseRelease;
  static inline Notice<Vec3> TouchDrag;  ///< while the finger is on the battlefield

  void created() override;

 private:
  Vec3 Place() const;
  LINK(EventTrigger, uIEvent);
  bool PressOn = false;
};
