#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

/// The options of the game. What can be set, and where it stands, is the template's: each entry is a widget of its own
/// (QX_OptionBtnBasic.h).
class QX_OptionPanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  void OnClickIdCopy();
  void OnClickLogOutBtn();
  CLICK(QX_OptionPanel, OnClickIdCopy);
  CLICK(QX_OptionPanel, OnClickLogOutBtn);

 private:
  LINK(Label, LB_Version);
  LINK(Label, LB_PlayerID);
  LINK(QX_Game_TabList, TabList);
  LINK(Node, BtnTF);  ///< where it says that the id was copied
  LINK_OPTIONAL(Node, LogOutBtn);
  LINK(Arrangement, UserIdControl);
  LINK_OPTIONAL(Node, CouponObject);
};
