#pragma once
#include <cstdint>

#include "engine/motion/Tween.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

namespace Excel {
struct BuffEncounterGroup;
}

/// One bonus of an offered buff: what the player has now, and with it.
class QX_ScenarioRandomBuffItem : public Component {
 public:
  void SetItemObj(const Excel::BuffEncounterGroup& row);

 private:
  LINK(Label, LB_Now);
  LINK(Label, LB_Next);
};

/// The offer of a buff on the road: take it, take it for longer after an advert, or see another one for diamonds.
class QX_ScenarioRandomBuff : public BasePanel {
 public:
  QX_ScenarioRandomBuff() { EventTypeList = {GameEventType::ASSETPANEL_UPDATEASSET}; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void update() override;
  void OnDestroyed() override { rows.clear(); }

 private:
  void InitButtons();
  void ShowRows(int group);
  Routine CloseSoon();
  void NormalViewBuff();
  void AddViewBuff();
  void OnClickRerollBtn();  ///< asks first
  void Reroll();
  bool CanReroll() const;
  void UpdateRerollBtn();
  void UpdateRerollBtnUI();
  bool IsRerollLocked() const;

  LINK(ConfirmBtnControl, leftBtn);
  LINK(ConfirmBtnControl, rightBtn);
  LINK(ConfirmBtnControl, rerollBtn);
  LINK(Label, LBUid);
  LINK(Label, LB_Title);
  LINK(Label, LB_ToolTip);
  LINK(Sprite, buffIcon);
  LINK(Grid, grid);
  LINK(QX_ScenarioRandomBuffItem, firstItem);
  LINK_OPTIONAL(TweenScale, rerollTween);
  std::vector<Ref<QX_ScenarioRandomBuffItem>> rows;
  std::int64_t lastRerollTime = 0;  // on this panel
  bool isUpdate = false;            // the reroll button counts down
};
