#pragma once
#include <string>

#include "engine/motion/Tween.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/InputField.h"
#include "game/ui/BasePanel.h"

class ConfirmBtnControl;

/// Asks for the player's name. The first one is free, and nobody gets past it; each further one has a price.
class QX_NickNamePanel : public BasePanel {
 public:
  void OnClick();
  void InitChild(const PanelData& data) override;
  bool BackButtonControl() override;

  /// What is wrong with a name, as the key of a text; empty for a good one.
  static std::string FaultOf(const std::string& name, const std::string& present);

 private:
  Task<> FindEqualNickName(std::string name, bool isFirst);
  void Ask(const std::string& name);
  void UpdateNickName(const std::string& name);
  void ViewErrorMsg(std::string_view key);
  Routine CloseSoon();

  LINK(Label, TitleLabel);
  LINK(InputField, TextLabel);
  LINK(ConfirmBtnControl, ConfirmBtn);
  LINK(Node, closeBtnObj);
  LINK(Label, LB_Error_Message);
  LINK(TweenAlpha, ErrorMsgTween);
  bool isAsking = false;  // the cloud, whether the name is taken
};
