/*
 * Runs one battle from its creation to its end. In each frame, update follows the camera, carries
 * out queued work, tests who has won, clears away whoever has left and then lets the current state
 * act. CheckClear leads through EndBattle and OnBattleEnd into a delay state, whose countdown sets
 * END or FAIL. Waves feed into the same test: an empty field calls the next wave before it can
 * mean a victory. The gauge of the monsters' HP runs beside this on a timer of its own.
 */
#include "game/battle/MainBattle.h"

#include "engine/device/Device.h"
#include "game/account/Account.h"
#include "game/battle/march/ScrollingField.h"
#include "game/battle/units/GameUnit.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/SleepTimeoutPanel.h"

FORGET([] { MainBattle::Inst.reset(); });

// --- Life ------------------------------------------------------------------------------------------------------------

void MainBattle::created() {
  Inst = this;
  if (GameManager::Inst) GameManager::Inst->PlayBGM(BgmSoundId());
  AddHandleGameEvent();
  world().device().keepAwake(true);
}

void MainBattle::destroyed() {
  RemoveHandleGameEvent();
  // Another battle may have entered itself in Inst by now, and the end of this one must not clear
  // that one away.
  if (Inst.held() == this) isClearInst();
  ctrlList.Clear();
  delList.clear();
  holds.clear();
  if (scrollingField) scrollingField->Clear();
  AllCelarQue();
}

void MainBattle::isClearInst() {
  if (!Inst.held()) return;
  Ref<MainBattle> ending = Inst;
  ending->RemoveAll();
  ending->AllCelarQue();
  if (ending) {
    ending->stopRoutines();
    ending->setUpdating(false);
  }
  ending->ClearSpawnList();
  Inst.reset();
  BattleRules::SetNow(nullptr);
}

void MainBattle::AddHandleGameEvent() { hears.Open(); }
void MainBattle::RemoveHandleGameEvent() { hears.Close(); }

// --- The frame -------------------------------------------------------------------------------------------------------

void MainBattle::update() {
  if (!Account::isSetInst()) return;
  if (MainCamera) {
    cameraPosition = MainCamera->node().worldPosition();
    FollowScreen();
  }
  Refresh();
  UpdateThreadObject(node());
  Account::Inst->TimeUpdate();
  // This has to come before the switch: a delay state that is set here already loses its first
  // slice of time in the same frame.
  CheckClear();
  DeleteAllUnit();
  ctrlList.Tidy();
  switch (State) {
    case STAGE_STATE::IDLE:
      break;
    case STAGE_STATE::BATTLE:
      BattleState_BATTLE();
      break;
    case STAGE_STATE::END:
      BattleState_END();
      break;
    case STAGE_STATE::FAIL:
      BattleState_FAIL();
      break;
    case STAGE_STATE::DELAY_WAVE_END:
      BattleState_DELAY_WAVE_END();
      break;
    case STAGE_STATE::DELAY_BATTLE_END:
      BattleState_DELAY_BATTLE_END();
      break;
    case STAGE_STATE::DELAY_BATTLE_FAIL:
      BattleState_DELAY_BATTLE_FAIL();
      break;
  }
  // The timer rests below 0. Falling past 0 triggers the sum and leaves the timer negative, so it
  // stays quiet until UNIT_UPDATE_HP sets it again.
  if (untilTotalHp >= 0 && (untilTotalHp -= TimeControl::CurrentDeltaTime) < 0) UpdateNPCUNIT_HP();
  if (spawnLists) spawnLists->Step();
  SleepTimeoutPanel::SleepTimeOutControl();
}

void MainBattle::BattleState_DELAY_BATTLE_END() {
  if ((EndDelayTime -= TimeControl::CurrentDeltaTime) <= 0) SetBattleStatus(STAGE_STATE::END);
}

void MainBattle::BattleState_DELAY_BATTLE_FAIL() {
  if ((EndDelayTime -= TimeControl::CurrentDeltaTime) <= 0) SetBattleStatus(STAGE_STATE::FAIL);
}

// --- Won or lost? ----------------------------------------------------------------------------------------------------

void MainBattle::SetBattleStatus(STAGE_STATE state) {
  State = state;
  if (state == STAGE_STATE::BATTLE) isEnded = false;
}

// Heroes count whatever their state, as long as the list yields them. A monster that is DEAD drops
// out, unless it is a boss.
static bool Counts(const GameUnit& unit, UNIT_GENERIC side) {
  return side != UNIT_GENERIC::NPC_UNIT || unit.State() != UNIT_STATE::DEAD || unit.Data().isBoss;
}

bool MainBattle::CheckClear() {
  if (State != STAGE_STATE::BATTLE || OnPauseTime() || TouchHeroDrivesIn()) return false;
  int npc = 0;  // one is enough
  for (GameUnit& unit : ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
    if (Counts(unit, UNIT_GENERIC::NPC_UNIT)) {
      npc = 1;
      break;
    }
  int pc = LiveHeroes();
  // Nobody has come yet, so nobody can have won.
  if (npc == 0 && pc == 0 && spawnLists && spawnLists->Empty() && !spawnLists->HasCalled()) return false;
  // The heroes' count alone decides, so a field with nobody left on either side is a defeat.
  isNpcWin = pc == 0;
  if (npc > 0 && pc > 0) return true;
  // A further wave keeps the battle going when the monsters are out and heroes still stand. A
  // defeat is not put off by waves that are still to come.
  if (isNextSpawnFind(npc == 0 && pc > 0, isNpcWin)) return true;
  RemoveProjecTile();
  EndBattle(!isNpcWin);
  return false;
}

/// A dead boss counts until it is gone: its fall is part of the battle.
int MainBattle::CheckClearGroup(UNIT_GENERIC side) const {
  int count = 0;
  for (GameUnit& unit : ctrlList.GetUnit(side))
    if (Counts(unit, side)) count++;
  return count;
}

int MainBattle::Standing(UNIT_GENERIC side) const {
  int count = 0;
  for (GameUnit& unit : ctrlList.GetUnit(side))
    count += !unit.isDieUnit && unit.GetDummyType() == UNIT_DUMMY_TYPE::NONE;
  return count;
}

int MainBattle::LiveHeroes() const {
  switch (BattleRules::Now().lostWithout) {
    case ::Anchor::never:
      // A constant 1 keeps CheckClear from finding the heroes out, even when none is on the field.
      return 1;
    case ::Anchor::barricade:  // as long as it stands nobody need count the others
      return HeroOfType(UNIT_TYPE::Barricade) ? 1 : 0;
    case ::Anchor::car:
      // The group's count includes the car, so it is taken off again: the car and one fighter give
      // 2 - 1 = 1, while the car alone gives 0, which is a defeat.
      return HeroOfType(UNIT_TYPE::Car) ? CheckClearGroup(UNIT_GENERIC::PC_UNIT) - 1 : 0;  // the car is no fighter
    case ::Anchor::anyHero:
      break;
  }
  return CheckClearGroup(UNIT_GENERIC::PC_UNIT);
}

bool MainBattle::isNextSpawnFind(bool pcWin, bool) {
  // False lets CheckClear end the battle: the mode has no waves, the monsters have won, or the
  // last wave has been called already.
  if (!spawnLists || !pcWin || spawnLists->Empty()) return false;
  CallSpawnList();
  return true;
}

void MainBattle::EndBattle(bool pcWin) {
  // The flag is set after EndWaits has let the end through, so an end that was put off can be
  // called again. Once it is set, further calls are dropped, even with the other outcome.
  if (isEnded || EndWaits(pcWin)) return;
  isEnded = true;
  OnBattleEnd(pcWin);
}

void MainBattle::OnBattleEnd(bool pcWin) {
  hasDamagedSomeOne = false;
  RemoveProjecTile();
  EndDelayTime = 0.5f;
  SetBattleStatus(pcWin ? STAGE_STATE::DELAY_BATTLE_END : STAGE_STATE::DELAY_BATTLE_FAIL);
}

GameUnit* MainBattle::HeroOfType(UNIT_TYPE type) const {
  // Types other than Car share the barricade's slot. The type is tested again below, so a
  // remembered unit of another type leads to a new search and not to a wrong answer.
  Ref<GameUnit>& known = type == UNIT_TYPE::Car ? knownCar : knownBarricade;
  auto isHe = [&](const GameUnit& unit) { return unit.unit && unit.Data().charType == type; };
  if (known && known->OnField() && isHe(*known)) return known.get();
  for (GameUnit& unit : ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT))
    if (isHe(unit)) return (known = unit).get();
  return nullptr;
}

bool MainBattle::TouchHeroDrivesIn() const {
  GameUnit* touchHero = HeroOfType(UNIT_TYPE::Car);
  if (!touchHero) return false;
  UNIT_STATE state = touchHero->State();
  // This relies on the order of UNIT_STATE: whatever is declared from SPAWN_MOVE to SPAWN_CLOSE
  // counts as driving in.
  return state >= UNIT_STATE::SPAWN_MOVE && state <= UNIT_STATE::SPAWN_CLOSE;
}

// --- Who fights ------------------------------------------------------------------------------------------------------

void MainBattle::DeleteAllUnit() {
  // The size is read anew in each round, because DelUnit may append to the list. Each slot is
  // emptied before the call, so nothing in the vector is in use if it has to grow.
  for (std::size_t i = 0; i < delList.size(); i++)  // who is cleared may take others along
    if (Ref<BaseUnit> unit = std::exchange(delList[i], nullptr)) ctrlList.DelUnit(*unit);
  delList.clear();
}

void MainBattle::RemoveAll() {
  for (BaseUnit* unit : ctrlList.All()) ctrlList.DelUnit(*unit);
}

void MainBattle::RemoveAllNonTouchUnit() {
  // Without a touch hero on the field this is null, which matches nobody, and everyone is removed.
  GameUnit* touchHero = ctrlList.GetPC(Excel::CharacterDic::TouchAttackIdx);
  for (BaseUnit* unit : ctrlList.All())
    if (unit != touchHero) ctrlList.DelUnit(*unit);
}

void MainBattle::RemoveProjecTile() {
  for (BaseUnit* unit : ctrlList.All())
    if (!unit->gone() && unit->GENERIC() == UNIT_GENERIC::PROJECTILE) ctrlList.DelUnit(*unit);
}

// --- The gauge of all monsters' HP -----------------------------------------------------------------------------------

void MainBattle::ClearMaxHp() {
  TotalMaxHp = CurrentMaxHp = {};
  isClearMaxHp = isClearCurrentMaxHp = false;
}

void MainBattle::UpdateMaxHp(const BigIntegerExtend& addHp) {
  TotalMaxHp += addHp;
  isClearMaxHp = true;
}

void MainBattle::UpdateCurrentHP(const BigIntegerExtend& addHp) {
  CurrentMaxHp += addHp;
  isClearCurrentMaxHp = true;
}

/// Blows come in dozens, and the gauge moves ten times a second.
void MainBattle::UNIT_UPDATE_HP(GameEvent&) {
  // A blow that lands while the timer runs doesn't restart it; otherwise a steady hail of blows
  // would put the gauge off again and again.
  if (untilTotalHp < 0) untilTotalHp = 0.1f;
}

void MainBattle::UpdateNPCUNIT_HP() {
  BigIntegerExtend sum;
  for (GameUnit& unit : ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
    if (unit.FirstCallHpSet && !unit.isDieUnit && unit.NowHP > 0) sum += unit.NowHP;
  CallTotalNpcHp(sum);
  hasDamagedSomeOne = true;
}

void MainBattle::CallTotalNpcHp(const BigIntegerExtend& nowHP) {
  constexpr GameEventType gauge = GameEventType::UNIT_UPDATE_TOTAL_HP;
  // Both sums must have been reported since ClearMaxHp, and a total above 0 keeps the division
  // below from dividing by zero.
  if (!isClearMaxHp || !isClearCurrentMaxHp || TotalMaxHp <= 0) {
    GameEventSubject::SendGameEvent(gauge, false);
    return;
  }
  // Monsters still to come count with their full HP. With 1000 in all, 600 of it already brought
  // onto the field and 250 left there, this is 250 + (1000 - 600) = 650, and the gauge stands at
  // 0.65.
  BigIntegerExtend left = nowHP + (TotalMaxHp - CurrentMaxHp);
  if (left > 0)
    GameEventSubject::SendGameEvent(gauge, true, (left / TotalMaxHp).ToFloat(), left.ToDisplay());
  else
    GameEventSubject::SendGameEvent(gauge, true, 0.f, "");
}

// --- Waves -----------------------------------------------------------------------------------------------------------

void MainBattle::CallSpawObj() {
  if (spawnLists) spawnLists->CallSpawnObj();
}

void MainBattle::CallSpawnList() {
  if (spawnLists) spawnLists->CallSpawnList();
}

void MainBattle::ClearSpawnList() {
  if (spawnLists) spawnLists->StopAllSpawCorList();
}

void MainBattle::CHARACTER_CAR_REBATCH_POSITION(GameEvent&) { CallSpawObj(); }
