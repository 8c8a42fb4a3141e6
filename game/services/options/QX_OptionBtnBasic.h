#pragma once
#include <string_view>

#include "engine/widgets/Label.h"
#include "game/core/Prelude.h"
#include "game/services/options/OptionToggle.h"

bool readSetting(std::string_view text, OptionToggle& entry);

/// An entry of the options screen. The template says which one: Toggle="Bgm".
class QX_OptionBtnBasic : public Component {
 public:
  void SetToggle();  ///< shows its texts, and how things stand
  virtual void OnClickToggle() = 0;

 protected:
  virtual void SetToggle(const OptionbtnAttribute& attribute) = 0;
  void ShowInfo() { BtnLabel->node().setActive(!BtnLabel->text().empty()); }

  SETTING(OptionToggle, Toggle, OptionToggle::blank);
  LINK(Label, TitleLabel);
  LINK(Label, BtnLabel);
};
