#pragma once
#include <string>
#include <vector>

#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "game/services/options/QX_OptionBtnBasic.h"

/// A button with a list of choices: <use path="UI/UIContent/OptionList" Toggle="FrameRate"/>
class QX_OptionPopupList : public QX_OptionBtnBasic {
 public:
  void OnClickToggle() override;
  CLICK(QX_OptionPopupList, OnClickToggle);

 protected:
  void SetToggle(const OptionbtnAttribute& attribute) override;

 private:
  void CreateChoices();
  void CreateBtn(const std::string& text, int tag, bool enabled);
  void SelectBtn(Label& label, Button& chosen, int tag);
  void SetIsEnable(Label& label, Button& button, bool enabled);
  void Open(bool on);
  std::string Present() const;

  LINK(Arrangement, tableOption);
  LINK(Button, OriginBtn);
  LINK(Label, btnLabel);
  LINK(Node, Bg);
  SETTING(Color, ShadowColor, Color::white());
  SETTING(Color, EnableColor, Color::white());
  SETTING(Color, DisableColor, Color::black());
  bool FirstCall = false;   // the choices are made
  bool TableOnOff = false;  // the list is open
  std::vector<Ref<Button>> BtnList;
  std::vector<Ref<Label>> LabelList;
  std::vector<bool> isOffered;  // false for what can never be chosen
};
