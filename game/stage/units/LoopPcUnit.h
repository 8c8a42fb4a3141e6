#pragma once
#include "game/battle/party/EventHandlePcUnit.h"
#include "game/stage/units/RoadHero.h"

/// A party hero of the main stage. He takes his new place when the party is set up anew.
class LoopPcUnit : public EventHandlePcUnit {
 public:
  void PlayNextAction() override;
  void reSetTerminated() override;
  void ReleaseEvent() override;
  void ResetValue() override;

 protected:
  virtual void CHARACTER_REPOSITION_SET(GameEvent& ge);

 private:
  RoadHero road{*this};
  Hearings hearsParty{{GameEventType::CHARACTER_REPOSITION_SET, {this, &LoopPcUnit::CHARACTER_REPOSITION_SET}}};
};
