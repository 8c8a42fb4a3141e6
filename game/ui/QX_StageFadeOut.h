#pragma once
#include "engine/motion/Tween.h"
#include "engine/widgets/Sprite.h"
#include "game/core/events/GameEventType.h"
#include "game/ui/BasePanel.h"

/// The black wipe that covers the screen while a scene changes or a battle starts anew.
class QX_StageFadeOut : public BasePanel {
 public:
  /// Opens the wipe, or starts the open one anew. Once the screen is black `start` is sent with the result, and `End`
  /// when the new battle stands and the black slides away.
  static void CoverScreen(int SendResult, GameEventType start, GameEventType End);
  /// For a battle that starts anew, with FadeInOut_BlckScreen and FadeInOut_HideScreen. A wipe that is under way goes
  /// on as it is: the player may be on the way to another scene.
  static void CoverBattle(int SendResult);

  void SetFadeInOutControl(int SendResult, GameEventType start, GameEventType End, bool isSceneChange);

  void InitChild(const PanelData& data) override;
  void SilentEndPanel(bool returnLogo) override;
  void update() override;

 private:
  enum class Status { Off, Ready, Covering, Covered, Black, Leave, Uncovering, Over };
  void Size();
  void Slide(float from, float to);
  float Width() const;
  void ClearBattle();
  bool IsNewOneReady() const;

  LINK(Widget, TouchStopBox);
  LINK(Sprite, HideSprite);
  LINK(TweenPosition, tweenPosition);

  Status status = Status::Off;
  bool isSceneChange = false;
  Ref<Component> cleared;  // the battle whose field it has emptied
  int SendResult = 0;
  GameEventType callStartEvent = GameEventType::FadeInOut_BlckScreen,
                callEndEvent = GameEventType::FadeInOut_HideScreen;
};
