#pragma once
#include "game/ui/BasePanel.h"

/// Asks before the player signs out.
class QX_LogOutControl : public BasePanel {
 public:
  void OnClickLogOut();
  CLICK(QX_LogOutControl, OnClickLogOut);

 private:
  Task<> LogOut();
};
