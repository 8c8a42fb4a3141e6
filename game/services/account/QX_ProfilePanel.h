/*
 * Declares the list of faces and its single icon. The icons belong to the panel's nodes and are
 * filled by SetSprite at each opening; their clicks come back to the panel as an event, not as a
 * call.
 */
#pragma once
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/ui/BasePanel.h"

namespace Excel {
struct AccountPortrait;
}

/// A face of the list.
class QX_ProfileIcon : public Component {
 public:
  void SetSprite(const Excel::AccountPortrait& row, bool isUnlocked, int idx);
  void OnClickProfile();
  CLICK(QX_ProfileIcon, OnClickProfile);

 private:
  LINK(Sprite, Charactericon);
  LINK(Sprite, backGround);
  LINK_OPTIONAL(Node, lockIcon);
  SETTING(Color, EnableColor, (Color{0.039f, 0.376f, 0.902f, 1}));
  SETTING(Color, DisableColor, (Color{0.49f, 0.49f, 0.49f, 1}));
  int lv = 0;               // the row of the face
  bool DisableObj = false;  // the player may choose it
};

/// The faces that the player can show to others.
class QX_ProfilePanel : public BasePanel {
 public:
  // Names the event that the icons send, for ChildHandleGameEvent.
  QX_ProfilePanel() { EventTypeList = {GameEventType::ASSETPANEL_USERICON_Click}; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void OnDestroyed() override { scrollList.clear(); }

  // Without an account, or for an unknown kind of condition, the face counts as locked.
  static bool IsUnlocked(const Excel::AccountPortrait& row);

 private:
  void Choose(int idx, const std::string& picture);
  void ExplainLock(int idx);
  Routine ResetScroll();
  Routine CloseSoon();

  LINK(QX_ProfileIcon, Origin);
  LINK(Arrangement, ScrollGrid);
  LINK(ScrollView, scrollView);
  LINK(Label, LimitedAccountlv);  ///< what unlocks a face
  LINK(TweenAlpha, tweenAlpha);
  // Grows to the number of different pictures and is reused from one opening to the next.
  std::vector<Ref<QX_ProfileIcon>> scrollList;
};
