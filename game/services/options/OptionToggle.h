#pragma once
#include "game/tables/texts/LanguageEnum.h"

/// The entries of the options screen.
enum class OptionToggle : int {
  blank = 0,
  Bgm = 1,
  EffectSount = 2,
  Push = 3,
  VSync = 4,
  SleepTimeOutOnOff = 5,
  Language = 6,
  FrameRate = 7,
  Support = 8,
  Reward_Help = 9,
  CouponCode = 10,
  Cafe = 11,
  FacebookLink = 12,
  StoreLink = 13,
  ShowEffect = 14,
  Save = 15,
};

/// What an entry shows; `none` and an empty icon for nothing.
struct OptionbtnAttribute {
  Excel::LanguageEnum TitleText, InfoText;
  const char* Icon;
};
/// None for the blank entry.
const OptionbtnAttribute* AttributeOf(OptionToggle entry);
