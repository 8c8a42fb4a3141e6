#pragma once
#include "game/battle/view/SpineAnimPlayer.h"

/// The gate through which the heroes of a stage go into the raid. It opens, tells them so, takes them in one by one,
/// and closes behind the last; then the raid begins. Its clips: opening, standing open, somebody enters, closing.
class RaidGateAnimPlayer : public SpineAnimPlayer {
 public:
  static inline Vec3 position;  ///< where it stands in the run mode, whose touch hero walks there

  std::vector<GameEventType> EventList() override { return {GameEventType::RAID_ENTER_STAGING}; }
  void HandleGameEvent(GameEvent& ge) override;
  void AnimationState_End() override { EnterRaid(); }
  void enabled() override;
  void disabled() override;
  void update() override;

 private:
  void Listen(bool isOn);
  void EnterRaid();  // once, whoever is still outside

  float forceT = 0;        // since it appeared
  float t = 0;             // until it is open
  int characterCount = 0;  // heroes still to come
  bool isInit = false;     // it has told that it is open
  bool isOver = true;
};
