#pragma once
#include "engine/motion/Animator.h"
#include "engine/widgets/Sprite.h"
#include "game/core/events/GameEventHandler.h"

/// The touch pad: taps on the battlefield become blows of the touch hero. Each blow fills a gauge, and with a full one
/// the next tap fires his charged skill. With automatic touches, as every new account has them, it taps by itself.
class QX_AssetPanel_TouchAttack : public GameEventHandler {
 public:
  static inline bool addChargeFlag = false;  ///< the touch hero's next normal blow counts for the gauge

  /// A tap at a place of the battlefield.
  void TouchScreenPos(Vec3 pos, bool realTouch);

  void enabled() override;
  void update() override;
  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;
  void ChildUnregisterGameEvent() override;

 private:
  void ResetInterface();
  void UpdateShopBuffControl();
  void changeSpriteIcon();
  void ShowCharge();
  void ShowWhoFired(int id);
  void ShowOwnIcon();
  void CountTap();
  void FireCharged();

  LINK(Sprite, TouchAttackSkillSprite);  ///< the skill that is charged
  LINK_OPTIONAL(Sprite, TouchAttackSkillBG);
  LINK(Sprite, ChargeGuage);
  LINK_OPTIONAL(Node, ChargBG);
  LINK(Sprite, skillGuage);
  LINK(Node, SkillBG);
  LINK_OPTIONAL(Sprite, attackIcon);  ///< the face of another hero who has just fired his skill
  LINK_OPTIONAL(Animator, iconAni);   ///< turns from the skill to the face and back
  LINK_OPTIONAL(Animator, animator);  ///< its flag "isPlay": the gauge is full
  LINK_OPTIONAL(Node, s1Objs);        ///< not in the run
  SETTING(Color, TouchAttackBGColor, Color::white());
  SETTING(Color, TouchAttackUserSkillColor, (Color{0, 246 / 255.f, 1, 1}));  ///< while the skill fires
  bool isEnableAutoTouch = false, isEnableAutoTouchIncreaseGugage = false;
  bool isviewOntherCharacter = false;
  bool realTouchFlag = false;    // a tap of the player's own waits to be counted
  bool hasCounted = false;       // the blow under way has hit somebody after a tap
  bool ActiveInterFace = false;  // the gauge of a running skill shows
  int taps = 10;                 // that load the skill
};
