#pragma once
// Whom a skill means: each part of it names a side, how far it reaches, and who of those is taken.
//
//   FindUnitTarget::AddFindTargetObj(unit, skill);                      // the unit's FindThreadTarget hears the answer
//   AttackTargets found = FindUnitTarget::FindTargetUnit(unit, skill);  // at once
#include "engine/frame/Geometry.h"
#include "game/battle/blows/AttackTargets.h"
#include "game/combat/search/BattleSides.h"

namespace Excel {
struct Active;
struct ActiveDataGroup;
}  // namespace Excel

/// Whom a part of a skill means.
enum class TARGET_INDICATOR : int {
  NONE = 0,  ///< as ENEMY_SINGLE
  SELF = 1,
  PLAYER_SINGLE = 2,  ///< of one's own side
  PLAYER_ALL = 3,
  ENEMY_SINGLE = 4,
  ENEMY_ALL = 5,
  ENEMY_LEFT_DIRECTION = 6,
  ENEMY_RIGHT_DIRECTION = 7,
  THORNES = 8,  ///< whoever struck the unit: nobody is searched for
};

/// Who of several is taken.
enum class TARGET_ORDER : int {
  NONE = 0,       ///< of the kind that the part prefers, the nearest
  ASCENDING = 1,  ///< by the part's Target_Rf_Stat
  DESCENDING = 2,
  RANDOM = 3,
};

class FindUnitTarget {
 public:
  using AttackTarget = ::AttackTarget;

  /// The battle work of this frame answers the unit's FindThreadTarget; with nothing when it is dead by then. A request
  /// that is dropped or fails ends the unit's waiting (isCallThread) and changes nothing else.
  static void AddFindTargetObj(GameUnit& gameUnit, const Excel::Active* NowSkill);

  /// An entry for each part of the skill, some perhaps without targets; none for no skill. Into `found`, which is
  /// emptied first, or as a new list.
  static void FindTargetUnit(GameUnit& self, const Excel::Active* NowSkill, const BattleSides& units,
                             AttackTargets& found);
  static AttackTargets FindTargetUnit(GameUnit& self, const Excel::Active* NowSkill);

  /// One part of a skill, looking around from anywhere.
  struct Look {
    const Excel::ActiveDataGroup& activeGroup;
    engine::Vec3 from;
    UNIT_GENERIC SelfGroup, AttackGroup;
    bool isTaunt = false;  ///< it goes for decoys
    bool withoutFlyers = false;
    const GameUnit* except = nullptr;  ///< not him
  };
  /// Good until the next search.
  static const std::vector<GameUnit*>& FindTargetUnit(const Look& look, const BattleSides& units);

  /// Serves the requests, then moves every shot one step. Once a frame.
  static void ThreadingThread();
  /// Drops the requests. Called from inside, nobody else is served in this frame and no shot moves any more.
  static void ClearList();
};
