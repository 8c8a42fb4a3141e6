#pragma once
#include "game/core/Prelude.h"
#include "game/core/events/Hearings.h"

class AppUnitPc;
class ParticleLifeCycle;

/// What the heroes of both roads share, the main stage and the run mode: they show at once what the player changes
/// about them, and march into the raid gate. A hero holds one, and asks it first in each frame:
///
///   if (!road.GoesToGate()) ...
class RoadHero {
 public:
  /// `aside`: so far to the left of his place he waits for the gate.
  explicit RoadHero(AppUnitPc& of, float aside = 0) : hero(of), waitsAside(aside) {}

  void Listen(bool isOn);
  void Reset();
  bool GoesToGate();  ///< his frame, when he is on his way there

 private:
  bool IsHe(int id) const;
  void CHARACTER_UPDATE_LEVELUP(GameEvent& ge);
  void GAMEINFO_EQUIP_WEAPON(GameEvent& ge);
  void COSTUME_IS_SET(GameEvent& ge);
  void RaidEnterStaging(GameEvent& ge);
  void WaitAtTheGate();
  Hearings hears{{GameEventType::CHARACTER_UPDATE_LEVELUP, {this, &RoadHero::CHARACTER_UPDATE_LEVELUP}},
                 {GameEventType::COSTUME_IS_SET, {this, &RoadHero::COSTUME_IS_SET}},
                 {GameEventType::GAMEINFO_EQUIP_WEAPON, {this, &RoadHero::GAMEINFO_EQUIP_WEAPON}},
                 {GameEventType::RAID_ENTER_STAGING, {this, &RoadHero::RaidEnterStaging}}};

  AppUnitPc& hero;
  const float waitsAside;
  Ref<ParticleLifeCycle> LastAttachment;  // the light of a new level, while it shows
  // The way to the raid gate.
  float delay = 0, t = 0.1f;
  Vec3 destination;
};
