#pragma once
#include "engine/widgets/Sprite.h"
#include "game/core/events/GameEventHandler.h"

/// The touch pad: taps on the battlefield become blows of the touch hero. Each blow fills a gauge, and with a full one
/// the next tap fires his charged skill. With automatic touches, as every new account has them, it taps by itself.
class QX_AssetPanel_TouchAttack : public GameEventHandler {
 public:
  static inline bool addChargeFlag = false;  ///< the touch hero's next normal blow counts for the gauge

  /// A tap at a place of the battlefield.
  void TouchScreenPos(Vec3 pos, bool realTouch);

  void created() override;
  void update() override;
  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;

 private:
  void ResetInterface();
  void UpdateShopBuffControl();
  void changeSpriteIcon();
  void CountTap();
  void FireCharged();

  LINK(Sprite, TouchAttackSkillSprite);  ///< the skill that is charged
  LINK(Sprite, ChargeGuage);
  LINK(Sprite, skillGuage);
  LINK(Node, SkillBG);
  bool isEnableAutoTouch = false, isEnableAutoTouchIncreaseGugage = false;
  bool realTouchFlag = false;    // a tap of the player's own waits to be counted
  bool ActiveInterFace = false;  // the gauge of a running skill shows
  float SkillUpdateGuage = 0.1f;
};
