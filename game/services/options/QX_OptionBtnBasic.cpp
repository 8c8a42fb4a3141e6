/*
 * Turns the Toggle text of a template into its OptionToggle and fills the two labels of an entry.
 * The public SetToggle() finds the attribute of the entry, writes its texts and then calls the
 * overload of the subclass, which shows the present state.
 */
#include "game/services/options/QX_OptionBtnBasic.h"

#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

bool readSetting(std::string_view text, OptionToggle& entry) {
  using enum OptionToggle;
  static constexpr std::pair<OptionToggle, std::string_view> all[] = {
      {Bgm, "Bgm"},
      {EffectSount, "EffectSount"},
      {Push, "Push"},
      {VSync, "VSync"},
      {SleepTimeOutOnOff, "SleepTimeOutOnOff"},
      {Language, "Language"},
      {FrameRate, "FrameRate"},
      {Support, "Support"},
      {Reward_Help, "Reward_Help"},
      {CouponCode, "CouponCode"},
      {Cafe, "Cafe"},
      {FacebookLink, "FacebookLink"},
      {StoreLink, "StoreLink"},
      {ShowEffect, "ShowEffect"},
      {Save, "Save"},
  };
  auto found = std::ranges::find(all, text, &std::pair<OptionToggle, std::string_view>::second);
  // An unknown text leaves entry untouched.
  if (found == std::end(all)) return false;
  entry = found->first;
  return true;
}

void QX_OptionBtnBasic::SetToggle() {
  const OptionbtnAttribute* attribute = AttributeOf(Toggle);
  if (!attribute) return;
  auto textOf = [](Excel::LanguageEnum text) {
    return text == Excel::LanguageEnum::none ? std::string() : LocalizationUI::GetUiText(text);
  };
  TitleLabel->setText(textOf(attribute->TitleText));
  BtnLabel->setText(textOf(attribute->InfoText));
  // Has to come last: the switch and the list call ShowInfo() in it, which hides BtnLabel when the
  // text set above is empty.
  SetToggle(*attribute);
}
