#pragma once
#include <string>

#include "engine/motion/Tween.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/InputField.h"
#include "game/ui/BasePanel.h"

class ConfirmBtnControl;
namespace engine::cloud {
class Transaction;
}

/// Asks for the player's name. The first one is free, and nobody gets past it; each further one has a price.
class QX_NickNamePanel : public BasePanel {
 public:
  void OnClick();
  void InitChild(const PanelData& data) override;
  bool BackButtonControl() override;

  /// What is wrong with a name, as the key of a text; empty for a good one.
  static std::string FaultOf(const std::string& name, const std::string& present);

  /// Writes a name into a player's document ("LIVE_USER/id") unless somebody else has it, on either live server.
  /// Answers whether it is his. Looking and writing are one, so of two who ask in the same moment one gets it.
  static bool Claim(cloud::Transaction& documents, const std::string& user, const std::string& name);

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
