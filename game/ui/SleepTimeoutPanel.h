#pragma once
#include <cstdint>
#include <string>

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/ProgressBar.h"
#include "game/core/Prelude.h"
#include "game/ui/BackButton.h"

/// The dark screen with the time for a game that nobody touches. The battle goes on beneath it: only drawing and sound
/// stop. Its handle leads back to the game.
class SleepTimeoutPanel : public Component, public BackButton {
 public:
  static constexpr std::int64_t CallScreenOutTime = 300;  ///< seconds without a touch, a key or the mouse

  static inline bool isSleepTimeOutOnOff = false;  ///< it covers the game
  static inline bool rightnowSleepActive = false;  ///< it shall come with the battle's next frame

  static void ReSetLastTouchTime();   ///< the player has done something
  static void SleepTimeOutControl();  ///< once a frame, by the battle
  static void isOnSleepTimeOut();
  static void ResetTimeOutPanelData();  ///< back to the game

  void created() override;
  void update() override;
  void destroyed() override;
  bool BackButtonControl() override;
  int BackButtonOrder() override;

 private:
  static inline std::int64_t LastTouchTimeControl = 0;  // in seconds of the game clock; 0: never
  static inline Ref<Node> SleepTimeoutPanelObject;
  friend struct SleepTimeoutReset;
  void Released();
  Routine SliderReset();

  LINK(Slider, slider);
  LINK(Label, InfoLabel);
  LINK(Label, Text_Days);
  LINK(Label, TextTime);
  LINK(Label, BatteryPercent);
  LINK(Widget, BatteryGuage);
  SETTING(float, MaxBatteryWidth, 40);

  std::string StandbyScreenText_001, StandbyScreenText_002, cultureControl;
  RoutineHandle sliderReset;
  std::int64_t shownSecond = -1;  // of the clock
};
