#pragma once
#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Button.h"
#include "game/core/events/Hearings.h"
#include "game/ui/BasePanel.h"

/// A new character says hello; the battle waits, unless nobody looks any more. Opened with the line, the name, the path
/// of the picture, the character's id and whether it joined the party.
class QX_SpeechPanel : public BasePanel {
 public:
  static inline bool SpeechPanelView = false;  ///< one shows: monsters stand still and timers hold

  void OnClickNext() { EndPanel(); }
  CLICK(QX_SpeechPanel, OnClickNext);

  void InitChild(const PanelData& data) override;
  void ChildClearObj() override;
  void EndPanel() override;

 private:
  /// What happens when the animator comes to a state; nothing at all others.
  void When(std::string_view state, std::function<void()> then);
  void OnStandby(GameEvent&) { EndPanel(); }

  LINK(Animator, ani);
  LINK(Sprite, Left_Illust);
  LINK(Label, LB_Title);
  LINK(Label, LB_Comment);
  LINK(Button, button);
  Hearings standby{{GameEventType::SLEEP_TIME_OUT_CAMERA_CONTROL, {this, &QX_SpeechPanel::OnStandby}}};
};
