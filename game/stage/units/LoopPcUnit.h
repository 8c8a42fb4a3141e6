#pragma once
#include "game/battle/party/EventHandlePcUnit.h"

class ParticleLifeCycle;

/// A party hero of the main stage. He shows at once what the player changes about him, takes his new place when the
/// party is set up anew, and marches into the raid gate.
class LoopPcUnit : public EventHandlePcUnit {
 public:
  void PlayNextAction() override;
  void reSetTerminated() override;
  void ReleaseEvent() override;
  void ResetValue() override;

 protected:
  virtual void CHARACTER_REPOSITION_SET(GameEvent& ge);

 private:
  struct Hearing;
  static const Hearing hearings[];
  void CHARACTER_UPDATE_LEVELUP(GameEvent& ge);
  void GAMEINFO_EQUIP_WEAPON(GameEvent& ge);
  void COSTUME_IS_SET(GameEvent& ge);
  void RaidEnterStaging(GameEvent& ge);
  void WaitAtTheGate();
  void GoToGate();

  Ref<ParticleLifeCycle> LastAttachment;  // the light of a new level, while it shows
  // The way to the raid gate.
  float delay = 0, t = 0.1f;
  Vec3 destination;
};
