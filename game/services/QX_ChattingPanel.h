#pragma once
#include "game/ui/UI_PANEL.h"

/// Stand-in until the chat is built.
class QX_ChattingPanel {
 public:
  static inline UI_PANEL ChattingPanel = UI_PANEL::QX_ChattingPanel;  ///< the layout of the chat that was used last
};
