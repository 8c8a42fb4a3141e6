#pragma once
#include <functional>
#include <string>

#include "engine/motion/Tween.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/InputField.h"
#include "game/ui/BasePanel.h"

namespace Excel {
enum class LanguageEnum : int;
}
class ConfirmBtnControl;

/// Asks for a line of text. The opener sets the values below, then opens QX_INPUTPANEL.
class QX_InputPanel : public BasePanel {
 public:
  static constexpr int UsualLetters = 24;
  static inline std::string TitleText, DescText, ButtonText;
  static inline int MaxLetters = UsualLetters;                     ///< for the next opening only
  static inline std::function<void(std::string)> CompletedAction;  ///< gets the text when it is confirmed

  void ViewErrorMsg(Excel::LanguageEnum message);
  void OnClick();
  CLICK(QX_InputPanel, OnClick);

  void InitChild(const PanelData& data) override;

 private:
  LINK(Label, TitleLabel);
  LINK(Label, DescLabel);
  LINK(Label, LB_Error_Message);
  LINK(TweenAlpha, ErrorMsgTween);
  LINK(InputField, inputField);
  LINK(Node, closeBtnObj);
  LINK(ConfirmBtnControl, confirmBtn);
};
