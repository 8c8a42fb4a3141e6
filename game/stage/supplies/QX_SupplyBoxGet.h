#pragma once
#include <functional>
#include <memory>

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/hud/rewards/opening/QX_RewardItemInfo.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// What was in the box on the field. It is the player's as soon as the panel opens; an advert brings as much again.
class QX_SupplyBoxGet : public BasePanel {
 public:
  using RewardKeyList = QX_RewardGetPanel::RewardKeyList;

  /// The box hands itself over. NetSendEnd opens it when the player has chosen.
  void SetBaseObj(std::function<void()> NetSendEnd, Node& baseParent);
  /// They fly up from a point of the interface, one after another.
  static Routine FlyingRewardObj(Vec3 position, RewardKeyList rewards);

  void InitChild(const PanelData& data) override;
  void ChildClearObj() override { rewardInfo->ClearResource(); }
  bool BackButtonControl() override;

 private:
  /// One box, also for the advert that outlasts the panel.
  struct Box {
    std::function<void()> NetSendEnd;
    Vec3 position;  // on the interface
    int BoxID = 0;  // 0: the sheets do not know it
    RewardKeyList RewardKeyList;
    bool isTaken = false;
    void Draw();
    void AddReweardItemView();  // the end of every way
  };
  void NormalViewSupply();
  void AddViewSupply();
  Routine Reposition();

  LINK(ConfirmBtnControl, leftBtn);
  LINK(ConfirmBtnControl, RightBtn);
  LINK(Label, LBUid);
  LINK(Label, hint);
  LINK(QX_RewardItemInfo, rewardInfo);
  LINK(ScrollView, scrollView);
  std::shared_ptr<Box> box;
};
