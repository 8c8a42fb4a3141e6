#pragma once
#include "game/core/GameEventType.h"
#include "game/core/Prelude.h"

/// Stand-in until the wipe is built: the screen is black a frame later, and open again at once.
class QX_StageFadeOut {
 public:
  /// Opens the wipe, or starts the open one anew. Once the screen is black `start` is sent with the result, and after
  /// the scene has changed `End` with the same.
  static void CoverScreen(int SendResult, GameEventType start, GameEventType End);
};
