/*
 * Runs a monster on a dungeon tile from its entry pose to its death. The battle's production event
 * makes it show the barrier and pose; when the pose ends, it tells the battle and begins to act.
 * From then on each action either fires the tile's special skill or falls back to the usual attack
 * of the base class. A blow goes first to the barrier, whose count lives in the battle and is
 * shared by all monsters, and then to the health. What the health loses is handed to the battle,
 * which keeps it for later attempts.
 */
#include "game/infinity/battle/InfinityNpcUnit.h"

#include "game/account/Account.h"
#include "game/battle/party/SkillMoments.h"
#include "game/battle/units/ShieldEffectManager.h"
#include "game/battle/view/ShakeCamera.h"
#include "game/core/MyExtensions.h"
#include "game/core/Resource.h"
#include "game/core/time/TimeControl.h"
#include "game/infinity/Blessings.h"
#include "game/infinity/InfinityTables.h"
#include "game/infinity/battle/MainBattle_Infinity.h"
#include "game/services/options/GameOption.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/SheetList.h"

using Excel::InfDungeonBuff;
using Excel::SheetList;

namespace {

/// Each boss has one of his own, behind the clips of his leap.
std::string_view poseOf(const Excel::Ani& row) {
  // Index 6 is the seventh clip, so a row needs at least seven to have a pose of its own;
  // otherwise the shared one plays.
  constexpr std::size_t own = 6;
  return row.Skills.size() > own ? std::string_view(row.Skills[own]) : "pose01";
}

}  // namespace

// The cast is unchecked: this unit may be created by MainBattle_Infinity and no other battle.
MainBattle_Infinity& InfinityNpcUnit::Infinity() const { return static_cast<MainBattle_Infinity&>(*manager); }

// --- Life ------------------------------------------------------------------------------------------------------------

void InfinityNpcUnit::reSetTerminated() {
  Leaping::reSetTerminated();
  // Pairs with Close() in ReleaseEvent; the pose and the boss kill are heard between the two.
  hearsInfinity.Open();
}

void InfinityNpcUnit::ReleaseEvent() {
  Leaping::ReleaseEvent();
  hearsInfinity.Close();
}

void InfinityNpcUnit::DestoryGameObject() {
  // The barrier's view was loaded onto this unit's node, so it is let go before the base takes the
  // unit down.
  BreakBarrier();
  Leaping::DestoryGameObject();
}

/// No two of a kind are equally tall.
void InfinityNpcUnit::ChildInit() {
  Leaping::ChildInit();
  const Excel::InfDungeonTile& tile = Infinity().Tile();
  tmpSkill = SheetList::Inst->dic_Active->TryGetValue(tile.BossActiveIndex);
  // With three clips, number 3 is kept and number 4 is dropped. A null tmpSkill simply means that
  // FiresSpecial declines each time.
  if (tmpSkill && std::size_t(tmpSkill->GetSeqNo()) > unit->Ani->Skills.size()) tmpSkill = nullptr;  // it can't do that
  // The first wait comes from the tile; later ones come from the skill's own Cooltime.
  cooldownTime = tile.BossActiveStartTime;
  isStart = false;
  if (!goUnit) return;
  constexpr float sizes[] = {1, 1.1f, 1.2f};
  float by = sizes[RandonSeed().range(0, 3)];
  Vec3 size = goUnit->scale();
  // Multiplying keeps the sign of x, so a mirrored figure stays mirrored.
  goUnit->setScale({size.x * by, size.y * by, 1});
}

void InfinityNpcUnit::Spawn(int pos) {
  Leaping::Spawn(pos);
  // Its goal is the spot where it already stands, so it has nowhere to walk.
  TargetPosition = MainTF().position();
  const CharacterSpawn* point = manager->GetSpawnNPC(pos);
  if (!point || !point->isAppearAni) return;
  SetLayer(engine::Layer::TopUnit);
  SetAni(UNIT_ANI::FALL);
}

void InfinityNpcUnit::SuicideSelf(GameEvent&) {
  // This way round DisplayOnDamaged there is no sender, and no damage is counted for a hero here.
  if (isDieUnit) return;
  setNowHpBlank();
  SetUnitDieStatus();
}

// --- The entry -------------------------------------------------------------------------------------------------------

void InfinityNpcUnit::PlayProduction(GameEvent& ge) {
  // The same event is sent again when the entry is over, and that one must not start a second
  // pose.
  if (ge.ReadInt() != int(MainBattle_Infinity::Entry::monstersPose)) return;
  ShowBarrier();
  Play(UNIT_ANI::SPAWN, {poseOf(*unit->Ani)});
}

void InfinityNpcUnit::OnAniComplete(engine::PuppetEntry& track) {
  if (aniNow != UNIT_ANI::SPAWN) return Leaping::OnAniComplete(track);
  // Other tracks may end during the pose, and isStart keeps a second report from coming through.
  if (track.name != aniName || isStart) return;
  isStart = true;
  SetAni(UNIT_ANI::IDLE);
  // Each monster reports, but the battle begins with the first. The others still wait for their
  // own isStart.
  Infinity().MonsterHasPosed();
}

// --- What it does ----------------------------------------------------------------------------------------------------

void InfinityNpcUnit::SetState(UNIT_STATE value) {
  // The base class marches; turning MOVE into IDLE keeps this one in its place.
  Leaping::SetState(value == UNIT_STATE::MOVE ? UNIT_STATE::IDLE : value);
}

bool InfinityNpcUnit::MayStrike() { return manager->State == STAGE_STATE::BATTLE && Leaping::MayStrike(); }

void InfinityNpcUnit::PlayNextAction() {
  // A blow on one monster can use up the shared count, so the others drop their own view here, at
  // their next action.
  if (barrier && !Infinity().IsShieldOn()) BreakBarrier();  // all share one
  if (!isStart) return;
  // The special skill takes the place of the usual action, but buffs still have to be updated in
  // that turn.
  if (FiresSpecial())
    UpdateBuff();
  else
    Leaping::PlayNextAction();
}

/// One that reaches nobody is tried again soon.
bool InfinityNpcUnit::FiresSpecial() {
  constexpr float again = 3;
  if (!tmpSkill || manager->State != STAGE_STATE::BATTLE) return false;
  // The countdown comes before the checks for a leap, a blow or a stun, so these hold the skill
  // back without stopping its clock. Below 0 it stays ready until the monster is free.
  if (cooldownTime >= 0) cooldownTime -= TimeControl::CurrentDeltaTime * manager->TimeScale();
  if (cooldownTime >= 0 || Leaps() || State() == UNIT_STATE::ATTACK_ING || unit->Buffs.isStun) return false;
  SetAni(UNIT_ANI::IDLE);
  AttackTargets found = FindUnitTarget::FindTargetUnit(*this, tmpSkill);
  cooldownTime = FindThreadTarget(tmpSkill, found) ? float(tmpSkill->Cooltime) : again;
  // The turn is spent even when nobody was found; the next try then comes after 3 instead of the
  // full Cooltime.
  return true;
}

/// Who leaps does so through the dark: it ends when he strikes.
void InfinityNpcUnit::AniKeyEvent(std::string_view name) {
  SkillMoments& moments = SkillMoments::Of(*manager);
  if (name == "skill_start") {
    moments.Begin(*this, SkillMoments::ofBoss, true, {});
    if (pSkill && IsLeap(*pSkill)) SetLayer(engine::Layer::SkillUnit);  // until the leap is over
  }
  if (name == "skill_text" && pSkill) SkillMoments::Speak(*this, *pSkill);
  Leaping::AniKeyEvent(name);
  if (name != "skill_end") return;
  // Asked after the base class has handled the event, so the answer is the state that the event
  // left behind.
  if (Leaps())
    moments.GoOn(*this);
  else
    moments.End(*this);
}

// --- Blows -----------------------------------------------------------------------------------------------------------

void InfinityNpcUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                                       const EffectTarget& effectTarget, bool isIgnoreProtect) {
  if (isDieUnit) return;
  manager->hasDamagedSomeOne = true;
  // Comes before the barrier, so a blow that is guarded can still heal the hero who struck it.
  if (damage > 0) HealByBlessing(Sender);
  // A guarded blow ends here: no health is lost, no damage counted, no life stolen. A miss has
  // damage 0 and does not use the barrier up.
  if (damage > 0 && Infinity().IsShieldOn()) return Guard(Sender);
  AniDamageEffect(effectTarget);
  BigIntegerExtend taken = damage;
  if (!isIgnoreProtect) {
    // The cap comes first, then the share: 500 capped to 200 with a decrease of 0.3 gives 140. A
    // decrease above 1 gives 0, so a blow cannot heal.
    taken = CapDamage(taken);
    if (float decrease = DamageDecrease(); decrease != 0) taken *= std::max(0.f, 1 - decrease);
  }
  // Has to be taken before LoseHp changes NowHP. A blow of 500 on 120 health counts as 121 for the
  // hero.
  BigIntegerExtend counted = std::min(taken, NowHP + 1);
  LoseHp(taken);
  DisplayDamage(isSkill, taken, bCritical);
  Sender.TryStealLife(taken, *this);
  Infinity().SaveDamaged(counted, Sender);
  CheckDeath();
  // With 1000 at most and 400 left, 600 is stored. At 0 it is 1001, and PlaceMonsters leaves that
  // monster out next time.
  if (uniqueIdx != 0) {
    // One more than it had: only whole numbers are stored, and the dead stay dead.
    Infinity().SaveWounds(uniqueIdx, NowHP > 0 ? MaxHP() - NowHP : MaxHP() + 1);
    manager->GameEventTypeAddQue(GameEventType::UNIT_UPDATE_HP);
  }
  TellKill(Sender);
  if (!isDieUnit) Stagger(Sender);
}

float InfinityNpcUnit::DamageDecrease() const {
  return unit->Buffs.isDecreaseDamageOn() ? unit->Buffs.GetDecreaseDamage() : 0;
}

void InfinityNpcUnit::HealByBlessing(GameUnit& Sender) {
  for (auto [card, count] : Blessings(InfDungeonBuff::LifeSteal))
    if (MyExtensions::Next(RandonSeed(), 0, 1) <= card->Parameter(0) * float(count))
      manager->AddLifeStealQueue(Sender, *this, Sender.Data().Final_MaxHp() * card->Parameter(1));
}

// --- The barrier -----------------------------------------------------------------------------------------------------

/// It takes the whole blow. The fewer it still takes, the larger it says so.
void InfinityNpcUnit::Guard(GameUnit& Sender) {
  MainBattle_Infinity& fight = Infinity();
  // Counted down first, so the questions below are about what is left after this blow, and the
  // last one reads "BREAK!!".
  fight.DecreaseCountShieldValue();
  constexpr float few = 0.3f;
  // Measured against the tile's full count, before blessings: of 10, 4 left is normal and 2 is
  // weak.
  bool isWeak = float(fight.RemainCountShieldValue) < few * float(fight.MaxCountShieldValue);
  auto& color = *SheetList::Inst->dic_CONST_STRING;
  auto& constant = *SheetList::Inst->dic_CONST;
  float size = isWeak ? constant.DAMAGED_SKILL : constant.DAMAGED_Normal;
  if (GameOption::ShowEffect() && BattleQueues::IsSeen()) {
    if (fight.IsShieldOn())
      DisplayText(isWeak ? color.FONTCOLOR_PLAYER : color.FONTCOLOR_PLAYER_MISS, "GUARD", size, false);
    else
      DisplayText(color.FONTCOLOR_PLAYER_CRI, "BREAK!!", 1.5f * size, false);
  }
  // Stands before the check for being seen, because it is part of the fight and not of the
  // picture.
  Reflect(Sender);
  if (!BattleQueues::IsSeen()) return;
  if (Node* ripple = ShakeCamera::CreateNewEffect("Effects/Monster/eff_mon_inf_berrier_N_t", node(), 10))
    ripple->setPosition(MarkInside(&PuppetMarks::fx_particle));
}

void InfinityNpcUnit::Reflect(GameUnit& Sender) {
  const Excel::InfDungeonTile& tile = Infinity().Tile();
  const Excel::Active* skill = SheetList::Inst->dic_Active->TryGetValue(tile.Monster_Buff_Reflect);
  // With >=, a ratio of 0 never reflects, as the roll is at least 0.
  if (!skill || MyExtensions::Next(RandonSeed(), 0, 1) >= tile.Monster_Buff_Reflect_Ratio) return;
  BattleSides onlyHim;
  // The search gets a field with the striker alone, so the skill can pick nobody else among the
  // heroes.
  onlyHim.heroes = {&Sender};
  AttackTargets found;
  FindUnitTarget::FindTargetUnit(*this, skill, onlyHim, found);
  if (!found.empty()) Projectile::CreateProjectile(*this, *skill, found[0].targetList, found[0].activeGroup, nullptr);
}

void InfinityNpcUnit::ShowBarrier() {
  if (!Infinity().IsShieldOn() || !BattleQueues::IsSeen()) return;
  // A barrier that can strike back looks different from a plain one.
  bool reflects = Infinity().Tile().Monster_Buff_Reflect != 0;
  Node* view = Resource::LoadResource(
      reflects ? "Effects/Monster/eff_mon_inf_barrier_2" : "Effects/Monster/eff_mon_inf_barrier_1",
      ResourceState::PoolObject, &node());
  if (!view) return;
  float size = unit->Ani->Char8_Shield_SpineSize;
  Vec3 middle = MarkInside(&PuppetMarks::fx_particle);
  view->setScale({size, size, 1});
  view->setPosition({middle.x, middle.y, middle.y});
  barrier = view->get<ShieldEffectManager>();
}

void InfinityNpcUnit::BreakBarrier() {
  if (barrier) barrier->BreakShield();
  // Once it is empty, a second call does nothing; both the next action and the removal of the unit
  // come here.
  barrier.reset();
}
