#pragma once
#include "game/combat/stats/AppDataPc.h"

/// A hero in a mode that says by his place how far he reaches, and whether he fights hand to hand. Whoever does has
/// the skills for it, and hits no flyer with a blow.
class AppDataPlacedPc : public AppDataPc {
 public:
  struct Place {
    bool melee = false;
    float RangeBonus = 0;  ///< beyond his skills' own reach; mostly below 0
  };
  AppDataPlacedPc(Character& unit, const Place& place);

  float distanceCorrector = 0;
  float addDistance() const override { return AppDataPc::addDistance() + distanceCorrector; }
  bool isMelee() const override { return melee; }
  bool canAtkAirground() const override { return !melee; }

 private:
  bool melee;
};
