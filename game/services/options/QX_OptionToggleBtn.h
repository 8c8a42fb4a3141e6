/*
 * Declares the switch entry of the options screen, which paints itself from the stored option and
 * flips that on a click.
 */
#pragma once
#include "game/services/options/QX_OptionBtnBasic.h"

/// A switch: <use path="UI/UIContent/OptionSwitch" Toggle="Bgm"/>
class QX_OptionToggleBtn : public QX_OptionBtnBasic {
 public:
  void OnClickToggle() override;
  CLICK(QX_OptionToggleBtn, OnClickToggle);

 protected:
  void SetToggle(const OptionbtnAttribute& attribute) override;

 private:
  bool IsOn() const;
  void OnOffControl(bool on);

  LINK(Node, Bg_On);
  LINK(Node, Bg_Off);
  LINK(Label, LB_On);
  LINK(Label, LB_Off);
  // The shadow of whichever label is active; the other one gets a clear shadow.
  SETTING(Color, EffectColor, Color::white().withAlpha(0.6f));
  SETTING(Color, EnableColor, Color::black());
  SETTING(Color, DisableColor, Color::white());
};
