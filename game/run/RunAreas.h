#pragma once
#include <cstdint>
#include <string>

namespace Excel {
struct StageData_OpenDay_S2;
}

/// The five areas of the run mode, from 1, and when they are open. Days change at midnight of the game's calendar.
struct RunAreas {
  static constexpr int count = 5;
  static int Present();                                     ///< the one that the player has chosen
  static const Excel::StageData_OpenDay_S2* Row(int area);  ///< none when there is no such area
  static bool IsOpen(int area);                             ///< today
  static int FirstOpen();                                   ///< 0: none is
  /// Seconds until the first midnight at which it is closed; 0 when it is closed already. One that never closes has a
  /// week.
  static std::int64_t SecondsLeft(int area);
  /// Back to the main stage, since the present one has closed. Whoever has paid for a boss and not met him, or not to
  /// the end, has his coin again.
  static void LeaveClosed();
  static int Landscape(int area);  ///< StageBG

  /// What the screens tell of a wave: ten times what comes at once in it.
  struct Income {
    std::string gold, karma;
  };
  static Income IncomeOf(int wave);
};
