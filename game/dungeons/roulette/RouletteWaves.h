#pragma once
// Who stands in the way of a level, and who else comes: at a second of the fight, from the gate again and again, and
// around the touch hero where he passes.
#include <vector>

#include "game/battle/waves/SpawnList.h"
#include "game/core/Prelude.h"

class MainBattle_RouletteDungeon;
namespace Excel {
struct DungeonLevelData;
struct LevelDesign;
struct RouletteDungeonData;
}  // namespace Excel

class RouletteWaves {
 public:
  explicit RouletteWaves(MainBattle_RouletteDungeon& of) : battle(of) {}

  /// Takes over a level. False when it has no gate at a point of the field.
  bool Set(const Excel::RouletteDungeonData& row, const Excel::DungeonLevelData& level);
  Vec3 GatePosition() const { return gate; }
  void CallLevel();  ///< all who stand there from the beginning
  void Step();       ///< once in each frame of the fight
  double FightTime() const { return fightTime; }

 private:
  struct Group {
    const Excel::LevelDesign* design;
    int at;  ///< a second, or a place
  };
  std::vector<Group> Matched(const std::vector<int>& designs, const std::vector<int>& at) const;
  template <class Kind>
  void CallPassed(std::vector<Group>& groups, double now);
  SpawnList Wave(const Excel::LevelDesign& design) const;

  MainBattle_RouletteDungeon& battle;
  const Excel::RouletteDungeonData* row = nullptr;
  std::vector<const Excel::LevelDesign*> inTheWay, fromGate;
  std::vector<Group> timed, placed;
  std::size_t nextFromGate = 0;
  double fightTime = 0, sinceGate = 0;  // in battle seconds
  Vec3 gate;
};
