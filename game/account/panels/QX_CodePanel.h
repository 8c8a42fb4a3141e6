#pragma once
#include <string>

#include "engine/motion/Tween.h"
#include "engine/widgets/Label.h"
#include "game/ui/BasePanel.h"

class ConfirmBtnControl;

/// For coupon codes. Confirming does nothing yet: nobody takes codes.
class QX_CodePanel : public BasePanel {
 public:
  void ViewErrorMsg(std::string msg);
  void OnClickBtn() {}

  void created() override;
  void InitChild(const PanelData& data) override;

 private:
  LINK(Label, inputTextLb);
  LINK(ConfirmBtnControl, confirmBtn);
  LINK(Label, errorMsgLb);
  LINK(TweenAlpha, errorMsgTween);
};
