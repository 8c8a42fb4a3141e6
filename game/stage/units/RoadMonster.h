#pragma once
// What the monsters of both roads share, the main stage and the run mode: each pays for its death, and a boss has a
// line, buffs and shots of its own. A road's kind of monster derives from it, with what it is besides in the brackets:
//
//   class RunNpcUnit : public RoadMonster<MarchingMonster> { ... };
#include <string_view>

#include "game/battle/units/AppUnitNPC.h"

class StageBattle;

/// The part of it that is the same whatever stands in the brackets.
struct OnTheRoad {
  static void BeginBoss(AppUnitNPC& monster);        ///< with the buffs that its stage gives it
  static bool IsWellInView(const AppUnitNPC& boss);  ///< it has come far enough into the view
  static void Speak(AppUnitNPC& boss);
  /// In place of its own shots a boss fires those that its stage gives it, but for its skill. False: it has none.
  static bool FireStageShots(AppUnitNPC& monster, std::string_view key);
  static StageBattle* RoadOf(const AppUnitNPC& monster);  ///< none where no clock runs
  /// The boss's clock runs from the first blow that it takes or deals, and stands when it falls. A wave in which nobody
  /// is harmed gets a clock, too.
  static void TellClock(StageBattle* road, const AppUnitNPC& monster, bool isHarmed);
  static void PayOut(const AppUnitNPC& fallen, bool withTurbo);
};

template <class Kind>
class RoadMonster : public Kind {
 public:
  using Kind::Spawn;
  void Spawn() override {
    isTalk = false;
    Kind::Spawn();
  }
  void ChildInit() override {
    Kind::ChildInit();
    road = OnTheRoad::RoadOf(*this);
    OnTheRoad::BeginBoss(*this);
  }
  using Kind::MoveTranslate;
  void MoveTranslate(float x, float y) override {
    if (this->unit->isBoss && !isTalk && OnTheRoad::IsWellInView(*this)) {
      isTalk = true;
      OnTheRoad::Speak(*this);
    }
    Kind::MoveTranslate(x, y);
  }
  void CreateProjectileHelper(std::string_view name) override {
    if (!OnTheRoad::FireStageShots(*this, name)) Kind::CreateProjectileHelper(name);
  }
  void DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                        const EffectTarget& effectTarget, bool isIgnoreProtect) override {
    BigIntegerExtend before = this->NowHP;
    Kind::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
    OnTheRoad::TellClock(road, *this, this->NowHP < before);
  }

 protected:
  StageBattle* road = nullptr;  // the battle that it stands in, and ends with

 private:
  bool isTalk = false;  // the boss has had its say
};
