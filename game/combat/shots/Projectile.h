#pragma once
// What carries a blow from its sender to its targets.
//
//   Projectile::CreateProjectile(*this, *pSkill, part.targetList, part.activeGroup, projectileParam());
//
// How each kind flies stands in Flight.cpp, whom it hits in BlowArea.cpp, what that does in Blow.cpp.
#include <cstdint>
#include <vector>

#include "game/battle/blows/ProjectileParam.h"
#include "game/battle/units/BaseUnit.h"
#include "game/combat/search/BattleSides.h"
#include "game/combat/shots/Bezier.h"

class GameUnit;
enum class TARGET_INDICATOR : int;
struct Blow;
namespace engine {
class Puppet;
}
namespace Excel {
struct Active;
struct ActiveDataGroup;
struct Projectile;
}  // namespace Excel

class Projectile final : public BaseUnit {
 public:
  using Targets = std::vector<Ref<GameUnit>>;

  /// Fires a part of a skill at its targets: a shot for each, or at once what does not fly. The row of shots is that of
  /// the part, or the one of `projectileKey`; nothing happens when there is no such row.
  static void CreateProjectile(GameUnit& sender, const Excel::Active& NowSkill, const Targets& targetList,
                               const Excel::ActiveDataGroup* activeGroup, ProjectileParam* param,
                               int projectileKey = 0);
  /// The same without any flight, for heroes who dash into their targets.
  static void HitAtOnce(GameUnit& sender, const Excel::Active& NowSkill, const Targets& targetList,
                        const Excel::ActiveDataGroup& activeGroup, ProjectileParam* param);

  /// What a skill multiplies the sender's attack with at a level, with what buffs it; that of one row of shots.
  static float GetAtkRate(GameUnit& sender, const Excel::Active& NowSkill, int skillLevel,
                          const ProjectileParam* param);
  static float GetAtkRate(GameUnit& sender, const Excel::Projectile& desc, const Excel::Active& NowSkill,
                          int skillLevel, const ProjectileParam* param);

  /// Whether the player wants to see the effects of a row's hits. Those of some skills always show.
  static bool ShowsEffect(const Excel::Projectile& row);
  /// The sound and the effect with which a shot ends.
  static void ProjectileEffectCall(MainBattle& manager, const Excel::Projectile& projectile, Vec3 ProjectilePosition,
                                   Vec3 TargetPosition, Vec3 ParentPosition);
  /// The side that a part of a skill means.
  static UNIT_GENERIC GetTargetGroup(TARGET_INDICATOR indicator, UNIT_GENERIC AttackGroup, UNIT_GENERIC SelfGroup);

  /// One step of its flight, in the battle work.
  void CallMoveNext(const BattleSides& units);

  // A shot outlives its sender: ask sender->unit, not whether there is a sender.
  Ref<GameUnit> sender, target;
  const Excel::Projectile* desc = nullptr;
  const Excel::Active* NowSkill = nullptr;
  const Excel::ActiveDataGroup* activeGroup = nullptr;  ///< none only when the skill has no parts
  int skillLevel = 1;
  ProjectileParam projectileParam;

  UNIT_GENERIC GENERIC() const override { return UNIT_GENERIC::PROJECTILE; }
  void Spawn() override { SetTerminated(); }
  void PlayNextAction() override;
  void OnTimeScale() override;
  void DestoryGameObject() override;

 private:
  enum class Flight { none, straight, curve, glaive, rocket, delayedRocket, fixedRocket };
  enum class TargetState { normal, ReFind, FindFail };
  /// Of a delayed rocket, whose clip says when it hits.
  enum class RocketState { IDLE, HIT, COLLISION, WAITING_ANICOMPLETE };

  // Its beginning.
  static Flight FlightOf(const Excel::Projectile& desc, const GameUnit& sender, const GameUnit& target);
  static void CreatePuppet(GameUnit& sender, const Excel::Active& NowSkill, const Excel::Projectile& desc,
                           int skillLevel, const ProjectileParam* param);
  void Init(GameUnit& from, GameUnit& to, Flight kind);
  void PutLooksOn();
  void WearSkin();

  // Its way.
  float Parameter(std::size_t index) const;  ///< of its row; what is missing there is 0
  void SetBezierP3(const GameUnit& unit);
  void Prepare();
  void StartAhead();
  void Arch(float peak);
  void FaceEnd();
  void PrepareRocket();
  void PrepareFixedRocket();

  // A step of each flight.
  void Straight(const BattleSides& units);
  void Curve(const BattleSides& units);
  void Glaive(const BattleSides& units);
  void Rocket(const BattleSides& units);
  void DelayedRocket(const BattleSides& units);
  void FixedPositionRocket(const BattleSides& units);
  void MoveOn();
  bool Reached(float x) const;
  bool RotateAt(Vec3 move);
  void Rotate(Vec3 move);
  bool CanBurst() const;
  void Burst();

  // The end of a flight.
  void Finish(bool hit, const BattleSides& units);
  void EndFlight(const BattleSides& units);
  void FlyOn(const BattleSides& units);
  void ShowEnd();

  // Whom it meets.
  TARGET_INDICATOR Indicator() const;
  Blow NowBlow();
  TargetState FindNewTarget(const BattleSides& units);
  const std::vector<GameUnit*>& Seek(const BattleSides& units, const GameUnit* except = nullptr) const;
  void OnCollision(const BattleSides& units);
  bool CheckCollision(const BattleSides& units, bool onlyFirst, bool findY);
  void ApplySendTargetDamage(GameUnit* pTarget, const BattleSides& units);

  Flight flight = Flight::none;
  Bezier bezier;
  bool bReverse = false;  // flies to the right
  bool endsByHeight = false;
  float t = 0;     // along the curve
  float turn = 0;  // degrees
  Vec2 lastVector;
  std::vector<std::uint64_t> attacked;  // records that this flight does not touch (again)
  int countToLimit = 0, lifeCount = 0;  // flights of a glaive after the first: how many there are, how many are begun
  RocketState rocketState = RocketState::IDLE;
  bool clipIsOver = false;
  Ref<engine::Puppet> aniMgr;
  int onKey = 0, onComplete = 0;
};
