/*
 * Plays the wall that shields the party and takes its strength from the heroes. Its life hangs on
 * isSpawnstart: empty means it has not risen, false that it is about to, true that it stands.
 * SetBaricateOpen asks it to rise, the next SetAni plays the clip, and the end of the clip makes
 * it stand. Falling runs the same way, through a last clip whose end terminates it. Changes in the
 * heroes' stats lead back to SetBaricateStatus, which works out defence and HP anew.
 */
#include "game/battle/party/BarricadeUnit.h"

#include "game/battle/MainBattle.h"
#include "game/battle/party/TouchAttack.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/Game.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

using STATS = App::Enum::STATS;

FORGET([] { BarricadeUnit::inst.reset(); });

// --- Life ------------------------------------------------------------------------------------------------------------

void BarricadeUnit::reSetTerminated() {
  TerminatedReset();
  isSpawnstart.reset();
  // Opens what ReleaseEvent closes, so a wall that is used again hears events again.
  hears.Open();
}

void BarricadeUnit::ReleaseEvent() { hears.Close(); }

/// One that stands keeps its HP for the next battle.
void BarricadeUnit::ResetValue() {
  AppUnitPc::ResetValue();
  // Marks the HP as set, so the next SetBaricateStatus does not fill it up for that reason alone.
  FirstCallHpSet = true;
  TargetPosition = node().position();
}

void BarricadeUnit::SetTerminated() {
  AppUnitPc::SetTerminated();
  ReleaseEvent();
}

void BarricadeUnit::DestoryGameObject() {
  if (inst.held() == this) inst.reset();  // the next one may stand already
  AppUnitPc::DestoryGameObject();
  // Closed here as well, for a wall that is removed without having been terminated.
  ReleaseEvent();
}

void BarricadeUnit::ChildInit() {
  AppUnitPc::ChildInit();
  inst = this;
}

void BarricadeUnit::Spawn() {
  const MainBattle::SpawnPoints* points = manager->GetSpawn(CharacterSpawn::State::Barricade);
  if (!points || points->empty()) return;
  // The first barricade point serves; unlike for heroes, the order of the party plays no part.
  spawn = points->begin()->second.Spawn;
  SpawnMove = points->begin()->second.SpawnMove;
}

void BarricadeUnit::UNIT_TOUCHATTACK_IS_DIE(GameEvent&) { SetHideUnit_ToCar(); }
/// The touch hero leans on the strongest of the others as the wall does on all of them: both follow at once.
void BarricadeUnit::FollowParty() {
  if (TouchAttack::Ins) TouchAttack::Ins->SetAdditional();
  SetBaricateStatus();
}
void BarricadeUnit::CHARACTER_STATUS_UPDATE(GameEvent&) { FollowParty(); }
void BarricadeUnit::CHARACTER_CAR_REBATCH_POSITION(GameEvent&) { SetBaricateOpen(); }

void BarricadeUnit::RaidEnterStaging(GameEvent& ge) {
  // Shows the clip and leaves isSpawnstart and aniNow alone, so the wall is hidden without
  // counting as fallen.
  if (ge.ReadInt() == 0) Show("disappear", false);
}

void BarricadeUnit::SetHideUnit_ToCar() {
  OnGameEnd();
  // A wall does not walk to the car. With HP left, this plays the vanishing clip and not the
  // defeat.
  SetAni(UNIT_ANI::DIE);
}

/// It rises with its next step.
void BarricadeUnit::SetBaricateOpen() {
  if (isDieUnit) return;
  // Asks whether there is a value at all, not whether it is true. A wall that has been opened
  // before keeps its stage.
  if (isSpawnstart)
    SetIdleAni();
  else
    isSpawnstart = false;
  AppUnitPc::ReviveSpawn();
}

void BarricadeUnit::ForceDie() {
  // The HP must be 0 first, because SetAni chooses between defeat and vanishing by it.
  setNowHp(0);
  SetUnitDieStatus();
}

// Stands in for the hero's version and does not call it, so a wall has no last words and notes no
// death for a character.
void BarricadeUnit::OnDeadEvent() {
  GameEventSubject::SendGameEvent(GameEventType::GRAYSCALE_CAMERA, true);
  manager->SetTimeScale();
  GameEventSubject::SendGameEvent(GameEventType::UNIT_TOUCHATTACK_IS_DIE);
  GameEventSubject::SendGameEvent(GameEventType::GRAYSCALE_CAMERA, true);  // whoever ran off may have lit it
  HasFallen();
  // Sent last, to lift any darkness that a skill has left over the field.
  GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL_DARK_APPEAR, false, unit->Idx());
}

// --- Looks -----------------------------------------------------------------------------------------------------------

void BarricadeUnit::SetSkinSystem() {
  // Calls the version of GameUnit directly and so passes over costume and weapon.
  GameUnit::SetSkinSystem();
  Show("disappear", false);
}

void BarricadeUnit::Show(std::string_view clip, bool loop) {
  // OnAniComplete compares finished clips with this name, so clips have to be started through
  // here.
  aniName = clip;
  if (aniMgr) aniMgr->set(0, clip, loop);
}

void BarricadeUnit::SetIdleAni() {
  if (!isSpawnstart) return;
  // Exactly at the threshold it already looks damaged. With a damagedValue of 2 and 1000 HP that
  // would be from 500 down.
  std::string_view clip = NowHP <= MaxHP() / damagedValue ? "idle2" : "idle";
  // A loop that is running already is not started afresh.
  if (aniName != clip) Show(clip, true);
}

void BarricadeUnit::PlayNextAction() {
  // The flag gathers all hits since the last action into one clip, and the exchange clears it.
  if (std::exchange(setDamaged, false)) Show("damaged", false);
  AppUnitPc::PlayNextAction();
}

void BarricadeUnit::SetAni(UNIT_ANI ani, int, GameUnit*) {
  if (ani == aniNow) return;
  if (ani == UNIT_ANI::DIE) {
    aniNow = ani;
    // Set before either way out, so that it counts as dead while its last clip still plays.
    isDieUnitStateSet();
    if (!isSpawnstart) return SetTerminated();  // nothing of it shows
    OnTimeScale();
    return Show(NowHP <= 0 ? "defeat" : "disappear", false);
  }
  if (!isSpawnstart) return;
  if (!*isSpawnstart) {
    // Further calls during the rise must not start the clip over.
    if (aniNow == UNIT_ANI::SPAWN) return;
    aniNow = UNIT_ANI::SPAWN;
    OnTimeScale();
    Show("appear", false);
    if (BattleQueues::IsSeen()) Resource::LoadAudioClip(SoundEnum::BARRICADE_APPEAR, false);
    GameEventSubject::SendGameEvent(GameEventType::CHARACTER_BARRICADE_SPAWN_COMPLETE);
  } else if (ani == UNIT_ANI::IDLE) {
    // Once it stands, idling is the one state besides dying that it takes on; other animations are
    // ignored.
    aniNow = ani;
    OnTimeScale();
    SetIdleAni();
  }
}

void BarricadeUnit::OnAniComplete(engine::PuppetEntry& track) {
  // A clip that has been replaced may still report its end. Its name no longer matches, so it
  // changes nothing.
  if (!isSpawnstart || track.name != aniName) return;
  if (aniNow == UNIT_ANI::DIE) {
    isSpawnstart.reset();
    SetTerminated();
  } else if (aniNow == UNIT_ANI::SPAWN) {
    // Must be true before SetAni is called, or that call would still take the wall for one that is
    // rising.
    isSpawnstart = true;
    SetAni(UNIT_ANI::IDLE);
  } else if (track.name == "damaged") {
    // Picks the loop by the HP left after the blow.
    SetIdleAni();
  }
}

// --- Strength --------------------------------------------------------------------------------------------------------

void BarricadeUnit::SetBaricateStatus() {
  if (isDieUnit || !DataPc) return;  // one that falls is past help
  BigIntegerExtend defence, hp;
  for (GameUnit& hero : manager->ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT)) {
    // Heroes of the Normal type count; the wall is in the same list and must not add its own stats
    // to itself.
    if (!hero.unit || hero.unit->charType != UNIT_TYPE::Normal || !dynamic_cast<AppUnitPc*>(&hero)) continue;
    defence += hero.unit->Final_Def();
    hp += hero.unit->Final_MaxHp();
  }
  float moreDefence = 0, moreHp = 0;
  if (TouchAttack::Ins && TouchAttack::Ins->unit) {
    const StatusDetail& his = TouchAttack::Ins->unit->GetStats();
    moreDefence = his[STATS::Barricade_DEF].ToFloat();
    moreHp = his[STATS::Barricade_HP].ToFloat();
  }
  auto& constants = *Excel::SheetList::Inst->dic_CONST;
  // The touch hero's bonus adds to the ratio: defences of 100 and 200, a ratio of 0.5 and a bonus
  // of 0.1 give 300 * 0.6 = 180.
  DataPc->ReplaceDef(defence * (moreDefence + constants.BarricadeDefRatio));
  // Read before the maximum changes; afterwards a whole wall could no longer be told from a
  // damaged one.
  bool isWhole = NowHP == MaxHP();  // then it grows with who joins
  // The fixed part is added after the multiplication, so neither ratio nor bonus raises it.
  SetMaxHP(hp * (moreHp + constants.BarricadeHPRatio) + constants.BarricadeHPAdd);
  // Until it rises nobody can have struck it, but the heroes' own stats may still be on their way.
  if (!isSpawnstart || !FirstCallHpSet || isWhole || MaxHP() < NowHP || NowHP == 0) setNowHp(MaxHP());
  FirstCallHpSet = true;
}

void BarricadeUnit::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                                     const EffectTarget& effectTarget, bool isIgnoreProtect) {
  AppUnitPc::DisplayOnDamaged(Lessened(damage), bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
  // A wall that is still rising, or falling, plays no damage clip, which would cut off the one it
  // needs to finish.
  if (isSpawnstart == true && !isDieUnit) setDamaged = true;
}

void BarricadeUnit::RecoverHpValue(const BigIntegerExtend& value, const EffectTarget* effectTarget) {
  // The base class gets no effect, because the wall shows its own below.
  AppUnitPc::RecoverHpValue(value, nullptr);
  if (effectTarget && BattleQueues::IsSeen()) EffectStealer(*effectTarget);
}

void BarricadeUnit::EffectStealer(const EffectTarget& effectTarget) {
  std::string path;
  if (const Excel::Projectile* shot = effectTarget.Projectile) {
    // The healing effect is the shot's attack effect with a 2 after its name: a prefab X leads to
    // X2.
    if (const Excel::Effects* row = Excel::SheetList::Inst->dic_Effects->TryGetValue(shot->AttackEffect))
      path = row->Prefab + "2";
  } else if (effectTarget.hardCodeType == EffectTarget::stolenLife) {
    path = "Effects/Pc/eff_003_S2_t2";
  }
  // Healing from any other source shows nothing.
  if (path.empty()) return;
  // The effect is queued, and the wall may be gone when its turn comes, hence the reference and
  // the test.
  manager->AddQueAction([self = Ref<BarricadeUnit>(*this), path] {
    if (!self) return;
    Node* heal = Resource::LoadResource(path, ResourceState::PoolObject, &self->node());
    Vec3 at = self->MarkOf(&PuppetMarks::fx_particle);
    if (heal) heal->setPosition({at.x, at.y, at.y});
  });
}
