/*
 * Finds whom units aim at. Requests queue up during a frame; ThreadingThread then takes one
 * snapshot of the battlefield, answers them through Serve and moves the shots with the same
 * snapshot. For each part of a skill, FindTargetUnit describes the search in a Look, and a
 * Searcher filters the side with MayTake and takes everybody, one at random or the best. Snapshot,
 * answer and result list are shared and used again, so this belongs to one thread. ClearList also
 * ends the round that is running.
 */
#include "game/combat/search/FindUnitTarget.h"

#include "game/battle/MainBattle.h"
#include "game/battle/units/GameUnit.h"
#include "game/combat/ThreadQue.h"
#include "game/combat/shots/Projectile.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/Game.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"

namespace {

using App::Enum::STATS;

constexpr int HpRatio = 100001;  // orders by the part of its HP that a unit has left

bool IsEnemy(TARGET_INDICATOR indicator) {
  // NONE counts as a search for enemies. The range relies on the order of the enum's values.
  return indicator == TARGET_INDICATOR::NONE ||
         (indicator >= TARGET_INDICATOR::ENEMY_SINGLE && indicator <= TARGET_INDICATOR::ENEMY_RIGHT_DIRECTION);
}
bool IsOwn(TARGET_INDICATOR indicator) {
  return indicator == TARGET_INDICATOR::PLAYER_SINGLE || indicator == TARGET_INDICATOR::PLAYER_ALL;
}
bool HasDirection(TARGET_INDICATOR indicator) {
  return indicator == TARGET_INDICATOR::ENEMY_LEFT_DIRECTION || indicator == TARGET_INDICATOR::ENEMY_RIGHT_DIRECTION;
}

/// One search. Whoever it may take it meets in the order of the battle's list.
class Searcher {
 public:
  Searcher(const FindUnitTarget::Look& of, std::vector<GameUnit*>& into)
      : look(of),
        group(of.activeGroup),
        indicator(TARGET_INDICATOR(group.Target_Indicator)),
        order(TARGET_ORDER(group.Target_Order)),
        againstHeroes(IsEnemy(indicator) && of.AttackGroup == UNIT_GENERIC::PC_UNIT),
        line(MainBattle::Inst->BarricadePosition),
        found(into) {
    // Zero and negative kinds name nobody; with no others, Rank has nothing to tell apart.
    for (int kind : group.Target) hasFavourites |= kind > 0;
  }

  void Search(const BattleSides& units) {
    if (!IsEnemy(indicator) && !IsOwn(indicator)) return;
    auto& side = units.Of(IsOwn(indicator) ? look.SelfGroup : look.AttackGroup);
    // Asked before the order, so a part that takes everybody does so even if its order is RANDOM.
    if (indicator == TARGET_INDICATOR::PLAYER_ALL || indicator == TARGET_INDICATOR::ENEMY_ALL) return All(side);
    if (order == TARGET_ORDER::RANDOM) return Drawn(side);
    if (GameUnit* best = Best(side)) found.push_back(best);
  }

 private:
  void All(const std::vector<GameUnit*>& side) {
    float distance;
    for (GameUnit* unit : side)
      if (MayTake(*unit, distance)) found.push_back(unit);
  }

  void Drawn(const std::vector<GameUnit*>& side) {
    All(side);
    if (found.empty()) return;
    // The winner moves to the front and the rest is cut off. With nobody found no number is drawn,
    // which leaves the random sequence where it was.
    found[0] = found[std::size_t(BaseUnit::RandonSeed().range(0, int(found.size())))];
    found.resize(1);
  }

  GameUnit* Best(const std::vector<GameUnit*>& side) const {
    GameUnit* best = nullptr;
    float bestDistance = 0;
    // Where only the distance decides, whoever is further aside than the best so far need not be looked at.
    bool nearestWins =
        !againstHeroes && !hasFavourites && order != TARGET_ORDER::ASCENDING && order != TARGET_ORDER::DESCENDING;
    for (GameUnit* unit : side) {
      // A full distance is at least the sideways one: with the best at 5, a unit 6 aside cannot be
      // nearer, and at exactly 5 it would lose the tie.
      if (nearestWins && best && std::abs(unit->TargetPosition.x - look.from.x) >= bestDistance) continue;
      float distance = 0;
      if (!MayTake(*unit, distance)) continue;
      // Taken at once, even over a better one found earlier. MayTake lets it through only for a
      // searcher that is taunted.
      if (againstHeroes && unit->GetDummyType() == UNIT_DUMMY_TYPE::PC) return unit;
      if (best && !Beats(*unit, distance, *best, bestDistance)) continue;
      best = unit;
      bestDistance = distance;
    }
    return best;
  }

  bool MayTake(GameUnit& unit, float& distance) const {
    // Most are too far away, however one measures. Decoys count from everywhere.
    if (!againstHeroes && std::abs(unit.TargetPosition.x - look.from.x) > group.Detect) return false;
    if (unit.isDieUnit || !unit.FirstCallHpSet || &unit == look.except) return false;
    if (look.withoutFlyers && unit.unit->IsAirGround()) return false;
    // A draw asks for Distance as well as Detect: with 10 and 100, a unit 50 away can be the
    // nearest target but is not drawn.
    if (order == TARGET_ORDER::RANDOM && Away(unit, rules.distance == Distance::sideways) > group.Distance)
      return false;
    UNIT_STATE state = unit.State();
    if (!rules.findsArriving && (state == UNIT_STATE::FALL || state == UNIT_STATE::SPAWN_MOVE)) return false;
    if (againstHeroes) {
      if (unit.GetDummyType() != UNIT_DUMMY_TYPE::NONE) {
        if (!look.isTaunt) return false;
        // Skips the line and the range and leaves `distance` unset, which is why Best starts it at
        // 0.
        if (unit.GetDummyType() == UNIT_DUMMY_TYPE::PC) return true;  // wherever it stands
      }
      // A search in a direction is exempt from both rules about the barricade and the touch hero.
      if (!HasDirection(indicator)) {
        if (rules.barricadeIsTheAim && unit.unit->Idx() != Excel::CharacterDic::BarricadeIndex) return false;
        if (rules.touchHeroIsNoTarget && unit.unit->Idx() == Excel::CharacterDic::TouchAttackIdx) return false;
      }
    }
    if (!rules.beyondBarricade && unit.TargetPosition.x > line) return false;
    distance = Away(unit, rules.distance != Distance::full);
    return distance <= group.Detect;
  }

  float Away(const GameUnit& unit, bool sideways) const {
    Vec3 way = unit.TargetPosition - look.from;
    return sideways ? std::abs(way.x) : way.length();
  }

  /// Who is equal in what the part goes by comes no further: the earlier one stays.
  bool Beats(GameUnit& unit, float distance, GameUnit& best, float bestDistance) const {
    // A known stat settles it even when equal: of two units with 50 HP the earlier stays, though
    // the other may be nearer. Rank and then distance decide when the stat says nothing.
    if (order == TARGET_ORDER::ASCENDING || order == TARGET_ORDER::DESCENDING)
      if (auto decided = BeatsByStat(unit, best)) return *decided;
    int rank = Rank(unit), bestRank = Rank(best);
    return rank != bestRank ? rank < bestRank : distance < bestDistance;
  }

  /// None when the part's key says nothing about the two.
  std::optional<bool> BeatsByStat(GameUnit& unit, GameUnit& best) const {
    auto beats = [this](const auto& a, const auto& b) { return order == TARGET_ORDER::ASCENDING ? a < b : a > b; };
    const Status_Unit &a = *unit.unit, &b = *best.unit;
    switch (group.Target_Rf_Stat) {
      case int(STATS::HP):
        return beats(unit.NowHP, best.NowHP);
      case int(STATS::ATK):
        return beats(a.Final_ATK(), b.Final_ATK());
      case int(STATS::DEF):
        return beats(a.Final_Def(), b.Final_Def());
      case int(STATS::CRIT):
        return beats(a.Final_Crit(), b.Final_Crit());
      case int(STATS::CPOW):
        return beats(a.Final_CPOW(), b.Final_CPOW());
      case int(STATS::HIT):
        return beats(a.Final_HIT(), b.Final_HIT());
      case int(STATS::DOD):
        return beats(a.Final_DOD(), b.Final_DOD());
      case int(STATS::ATTSPEED):
        return beats(a.Final_ATTSPEED(), b.Final_ATTSPEED());
      case int(STATS::MOVSPD):
        return beats(a.Final_MOVSPD(), b.Final_MOVSPD());
      case HpRatio: {
        BigIntegerExtend full = unit.MaxHP(), bestFull = best.MaxHP();
        // Unless all four numbers pass, nothing is divided and the choice falls to rank and
        // distance.
        if (!unit.NowHP.isSigned() || !best.NowHP.isSigned() || !full.isSigned() || !bestFull.isSigned()) return {};
        // With the best at 0.3 of its HP and the unit at 0.8, ASCENDING asks whether 0.3 < 0.8,
        // and the unit takes over.
        return beats(best.NowHP / bestFull,
                     unit.NowHP / full);  // it runs the other way: ASCENDING takes the healthiest
      }
      default:
        return {};
    }
  }

  /// Lower is better. What the part names comes last, the closer the later.
  int Rank(const GameUnit& unit) const {
    if (!hasFavourites) return 0;
    const Status_Unit& record = *unit.unit;
    // The first kind that matches decides. For 203, a TargetType of 203 gives 3, else a Type2 of 3
    // gives 1, else a Type1 of 200 gives 2. Whoever matches nothing gets 0 and is preferred.
    for (int kind : group.Target) {
      if (kind <= 0) continue;
      if (kind == record.TargetType()) return 3;
      if (kind % 100 == record.Type2()) return 1;
      if (kind - kind % 100 == record.Type1()) return 2;
    }
    return 0;
  }

  const BattleRules& rules = BattleRules::Now();
  const FindUnitTarget::Look& look;
  const Excel::ActiveDataGroup& group;
  TARGET_INDICATOR indicator;
  TARGET_ORDER order;
  bool againstHeroes, hasFavourites = false;
  float line;
  std::vector<GameUnit*>& found;
};

/// Whether a search leaves flyers out for whoever searches.
bool MissesFlyers(const Status_Unit& record) {
  switch (BattleRules::Now().flyers) {
    case FlyersHiddenFrom::nobody:
      return false;
    case FlyersHiddenFrom::melee:
      return record.isMelee();
    case FlyersHiddenFrom::whoCannotHitThem:
      return !record.canAtkAirground();
  }
  return false;
}

// The unit may end while its request waits, which leaves the reference empty. The skill is a plain
// pointer and has to last until the answer.
struct TargetSetClass {
  Ref<GameUnit> gameUnit;
  const Excel::Active* NowSkill;
};

ThreadQue<TargetSetClass> GlobalTargetFindList;
AttackTargets answer;
BattleSides tick;
// Set by ClearList, so that ThreadingThread stops walking a snapshot whose shots may be gone.
bool LoopStop = false;

void Drop(const TargetSetClass& request) {
  // Takes back the mark of a waiting request, since no answer will come for it.
  if (request.gameUnit) request.gameUnit->isCallThread = false;
}

FORGET([] {
  GlobalTargetFindList.ClearList();
  answer = {};
  tick = {};
});

void Serve(const TargetSetClass& request) {
  if (!request.gameUnit) return;
  GameUnit& unit = *request.gameUnit;
  try {
    // A dead unit is answered too, with no skill and therefore no targets, instead of being left
    // waiting.
    bool dead = unit.isDieUnit;
    FindUnitTarget::FindTargetUnit(unit, dead ? nullptr : request.NowSkill, tick, answer);
    unit.FindThreadTarget(dead ? nullptr : request.NowSkill, answer);
  } catch (const std::exception& error) {
    log::error("a search of unit {}: {}", unit.node().name(), error.what());
    // The error may have come before FindThreadTarget cleared the mark.
    Drop(request);
  }
  answer.clear();  // the unit has left its old targets here
}

}  // namespace

void FindUnitTarget::AddFindTargetObj(GameUnit& gameUnit, const Excel::Active* NowSkill) {
  GlobalTargetFindList.Enqueue({gameUnit, NowSkill});
}

void FindUnitTarget::FindTargetUnit(GameUnit& self, const Excel::Active* NowSkill, const BattleSides& units,
                                    AttackTargets& found) {
  // Cleared before the early return, so that without a skill or a battle the caller gets no
  // leftovers.
  found.clear();
  if (!NowSkill || !MainBattle::isOnInst()) return;
  Status_Unit& record = self.Data();
  bool withoutFlyers = MissesFlyers(record);
  for (const Excel::ActiveDataGroup* group : NowSkill->Group()) {
    // Each part gets its entry even if nobody is found for it, so the entries follow the order of
    // the skill's parts.
    auto& targets = found.Add(*group).targetList;
    if (group->Target_Indicator == int(TARGET_INDICATOR::SELF)) {
      // Taken without a search: neither range nor state is looked at.
      targets.emplace_back(self);
      continue;
    }
    Look look{*group, self.TargetPosition, self.GENERIC(), self.AttackGroup(), record.Buffs.isTaunt, withoutFlyers};
    for (GameUnit* target : FindTargetUnit(look, units)) targets.emplace_back(target);
  }
}

AttackTargets FindUnitTarget::FindTargetUnit(GameUnit& self, const Excel::Active* NowSkill) {
  AttackTargets found;
  // Takes a snapshot of its own, so it can be called outside the battle work; it lasts until the
  // call returns.
  FindTargetUnit(self, NowSkill, SidesNow(), found);
  return found;
}

const std::vector<GameUnit*>& FindUnitTarget::FindTargetUnit(const Look& look, const BattleSides& units) {
  // One list for all calls: the result holds until the next search and has to be used or copied
  // before that.
  static std::vector<GameUnit*> found;
  found.clear();
  Searcher(look, found).Search(units);
  return found;
}

void FindUnitTarget::ThreadingThread() {
  if (!MainBattle::isOnInst()) return;  // who asks now is answered by the next battle
  LoopStop = false;
  tick.Take(MainBattle::Inst->ctrlList);
  // If an answer clears the lists, LoopStop is set as well, and the shots below do not move
  // either.
  GlobalTargetFindList.Serve(Serve);
  for (Projectile* shot : tick.shots) {
    if (LoopStop) break;
    // A shot may have left the field since the snapshot. One fired since then is not in it and
    // first moves in the next round.
    if (!shot->OnField()) continue;
    // Caught shot by shot, so that one that fails does not hold up the rest.
    try {
      shot->CallMoveNext(tick);
    } catch (const std::exception& error) {
      log::error("the shot {}: {}", shot->node().name(), error.what());
    }
  }
}

void FindUnitTarget::ClearList() {
  LoopStop = true;
  GlobalTargetFindList.ClearList(Drop);
}
