// Who is hit: the one that was struck, and whoever stands around.
#include "game/battle/MainBattle.h"
#include "game/battle/units/GameUnit.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/shots/Blow.h"
#include "game/combat/shots/Projectile.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"

using enum PROJECTILE_PARAM;

namespace {

/// Excel::Projectile::RangeType
enum RangeType {
  Struck = 1,         ///< only who was struck
  StruckAndNear = 2,  ///< who was struck, and those beside him with a part of it
  Box = 3,
  Ring = 4,
  Strip = 5,  ///< in front of the shot
};
constexpr int HitsStruckToo = 10;  // the Type of shots whose ring includes its middle

}  // namespace

/// Its edges count.
struct Blow::Area {
  float left = 0, right = 0, bottom = 0, top = 0;
  Vec2 middle;
  float hole = 0;  ///< so far to each side of the middle nobody is hit

  // What the first two range values mean depends on RangeType: length and height for a strip, half
  // the width and the hole for a ring, near and far edge for the others.
  Area(const Blow& blow, Vec3 target, Vec3 shot) {
    auto& range = blow.desc.RangeValue;
    float from = AtOr0(range, 0), to = AtOr0(range, 1);
    if (blow.desc.RangeType == Strip) {
      // The strip begins at the shot and runs the way the sender looks. With a length of 5 and a
      // height of 2, a shot at x = 2 covers -3 to 2 to the left, and 1 up and down.
      bool right_ = blow.sender.LastLookAt;
      Set(right_ ? shot.x : shot.x - from, right_ ? shot.x + from : shot.x, shot.y - to * 0.5f, shot.y + to * 0.5f);
    } else if (blow.desc.RangeType == Ring) {
      // Reaches equally far in x and y, so the outline is a square.
      float wide = from + float(blow.Param(ATK_RANGE_0));
      Set(target.x - wide, target.x + wide, target.y - wide, target.y + wide);
      middle = target.flat();
      hole = to;
    } else if (target.x > shot.x) {
      Set(target.x + from, target.x + to, target.y + from, target.y + to);
    } else {
      // Mirrored when the target is not to the right of the shot, in height as well. From -1 to 2
      // around a target at x = 10 is 9 to 12 for a shot coming from the left, and 8 to 11
      // otherwise.
      Set(target.x - to, target.x - from, target.y - to, target.y - from);
    }
  }
  void Set(float l, float r, float b, float t) { left = l, right = r, bottom = b, top = t; }

  bool Contains(Vec3 at) const {
    if (at.x < left || at.x > right || at.y < bottom || at.y > top) return false;
    return hole <= 0 || (std::abs(at.x - middle.x) > hole && std::abs(at.y - middle.y) > hole);
  }
};

UNIT_GENERIC Blow::AttackGroup() const {
  return Projectile::GetTargetGroup(indicator, sender.AttackGroup(), sender.GENERIC());
}

bool Blow::ApplySendTargetDamage(GameUnit* pTarget, Vec3 targetPosition, Vec3 ProjectilePosition,
                                 const BattleSides& units, bool applyEffect) const {
  const BattleRules& rules = BattleRules::Now();
  UNIT_GENERIC side = AttackGroup();
  // Only for blows against the sender's enemies; what heroes do for their own side still reaches
  // everybody.
  bool onlyBarricade = side == UNIT_GENERIC::PC_UNIT && rules.barricadeIsTheAim && side == sender.AttackGroup();
  bool isPartyHero =
      sender.GENERIC() == UNIT_GENERIC::PC_UNIT && sender.Data().Idx() != Excel::CharacterDic::TouchAttackIdx;
  // With a rate of 0 nothing is left of the attack, and an ordinary hit comes down to the floor of
  // 1 in OnDamaged.
  float rate = rules.weakNormalAttacks && isPartyHero && NowSkill.IsSkill == 0
                   ? 0
                   : Projectile::GetAtkRate(sender, desc, NowSkill, skillLevel, param);

  bool effect = applyEffect;
  auto hit = [&](GameUnit& unit, const Rate& unitRate) {
    bool taken = OnDamaged(unit, unitRate, ProjectilePosition, effect, onlyBarricade);
    if (taken) effect = false;
    return taken;
  };

  Area area(*this, targetPosition, ProjectilePosition);
  // Whoever stands at this x or beyond is not hit by an area. Strips have no such limit.
  float edge = desc.RangeType == Strip ? std::numeric_limits<float>::max()
               : rules.scrolls         ? manager.BarricadePosition + 2
                                       : manager.cameraWidth;
  // A value of 2.6 is rounded to 3, and an ATK_RANGE_2 of 1 makes it 4.
  int most = int(std::nearbyint(AtOr0(desc.RangeValue, 2))) + int(Param(ATK_RANGE_2));  // below 2: no limit
  // Takes one Rate for the whole loop, so that the damage remembered in it serves all who are hit.
  // The answer tells whether anyone stood in the area, not whether anyone took the blow.
  auto hitArea = [&](const Rate& areaRate, const GameUnit* except) {
    int count = 0;
    for (GameUnit* unit : units.Of(side)) {
      if (!unit->OnField() || unit == except || !(unit->NowHP > 0) || unit->TargetPosition.x >= edge) continue;
      if (onlyBarricade && unit->Data().Idx() != Excel::CharacterDic::BarricadeIndex) continue;
      if (!area.Contains(unit->TargetPosition)) continue;
      hit(*unit, areaRate);
      // Whoever dodges uses up a place too.
      if (++count == most && most >= 2) break;
    }
    return count > 0;
  };

  switch (desc.RangeType) {
    case Struck:
      if (pTarget) hit(*pTarget, rate);
      break;
    case StruckAndNear:
      if (pTarget) hit(*pTarget, rate);
      // The one struck is left out, or he would be hit twice. The others get a share: 0.4 of a
      // rate of 1.5 is 0.6, and without a parameter it is 0.
      hitArea(rate * AtOr0(desc.Parameter, 0), pTarget);
      break;
    case Box:
    case Strip:
      hitArea(rate, nullptr);
      break;
    case Ring:
      if (desc.Type == HitsStruckToo && pTarget) hit(*pTarget, rate);
      // With nobody in the ring, the blow falls on the one who was struck.
      if (!hitArea(rate, nullptr) && pTarget) hit(*pTarget, rate);
      break;
  }
  if (!effect) return true;
  Projectile::ProjectileEffectCall(manager, desc, ProjectilePosition, ProjectilePosition, sender.TargetPosition);
  return false;
}
