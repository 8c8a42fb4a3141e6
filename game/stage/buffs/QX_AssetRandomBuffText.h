#pragma once
#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Button.h"
#include "game/core/events/Hearings.h"
#include "game/ui/BasePanel.h"

namespace Excel {
struct StageTimerBuff;
}

/// The buffs of the road on the main screen: the offer as it ripens, the time of the one that runs, and a hero who
/// announces it. It also ends the buff, and has the next offer drawn; so it runs whether somebody looks or not.
class QX_AssetRandomBuffText : public BasePanel {
 public:
  static void ViewBuffText();  ///< another buff is in force

  void OnClickButtonControl();
  CLICK(QX_AssetRandomBuffText, OnClickButtonControl);

  void created() override;
  void InitChild(const PanelData& data) override;
  void ChildClearObj() override;
  void update() override;

 private:
  bool UpdateBuffListView();  // false: the player is not that far yet
  void UpdateBuff();
  void Announce();
  void DisAppearText();
  void ASSETPANEL_STAGE(GameEvent& ge);
  Hearings untilShown{{GameEventType::ASSETPANEL_STAGE, {this, &QX_AssetRandomBuffText::ASSETPANEL_STAGE}}};

  /// Off at the start, or the first offer would ripen before it can be seen.
  SETTING(bool, isUpdate, false);
  LINK(Node, infoArea);
  LINK(Button, buffButton);
  LINK(Sprite, buttonIcon);
  LINK(Sprite, coolShadow);
  LINK(Label, LB_CoolTime);
  LINK(Label, LB_Enable);
  LINK(Label, LB_Desc);
  LINK(Label, LB_RemainTime);
  LINK(Sprite, remainIcon);
  LINK(Animator, textAnimator);
  LINK(Sprite, buffBackground);
  LINK(Sprite, buffIcon);
  LINK(Label, LB_BuffSum);
  LINK(Sprite, heroPicture);
  LINK(Label, LB_Main);
  LINK(Label, LB_Sub);
  bool isBuffOn = false;   // the announcement shows
  bool isTextDue = false;  // it follows the hero who speaks
  double nameUntil = 0;    // the offer is named beside its button

  // What the texts say now; they are written when it changes.
  struct Shown {
    const Label* label = nullptr;
    std::int64_t seconds = 0;
    const Excel::StageTimerBuff* row = nullptr;
    bool operator==(const Shown&) const = default;
  };
  Shown shown;
  bool IsNew(Shown now) { return std::exchange(shown, now) != now; }
};

/// The running buff on screens of other modes.
class QX_AssetRandomBuffTextInfo : public Component {
 public:
  void enabled() override;
  void update() override;

 private:
  LINK(Node, infoObj);
  LINK(Label, LB_Name);
  LINK(Label, LB_Time);
  LINK(Sprite, icon);
};
