/*
 * Runs a fight in the lift from the ride up to the result panel. firstUpdate takes the floor and
 * the party from CKStatus::Now, sets up the boss and the waves and starts the animator, whose
 * marks call back when the door is open and when it has closed. In between BattleState_BATTLE
 * spends the start delay and then the clock, while CheckClear looks for the win. OnBattleEnd shows
 * the result; after a win the state END waits for the door.
 */
#include "game/kingdom/battle/MainBattle_Elevator.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/battle/party/PartyOf.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataNPC.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/kingdom/CKStatus.h"
#include "game/kingdom/KingdomManager.h"
#include "game/kingdom/KingdomTables.h"
#include "game/kingdom/battle/ElevatorUnits.h"
#include "game/quests/GuideQuestControl.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Monsters.h"
#include "game/ui/UICtrl.h"

using Excel::CharacterDic;
using Excel::SheetList;
using STATS = App::Enum::STATS;
using enum GameEventType;

BATTLE_CONTROLLER(Elevator, MainBattle_Elevator);

// --- The beginning ---------------------------------------------------------------------------------------------------

void MainBattle_Elevator::AddHandleGameEvent() {
  MainBattle::AddHandleGameEvent();
  hearsInLift.Open();
}

void MainBattle_Elevator::RemoveHandleGameEvent() {
  MainBattle::RemoveHandleGameEvent();
  hearsInLift.Close();
}

float MainBattle_Elevator::FullTime() {
  // A bonus below zero is ignored: with a Kingdom_Time of 180, a bonus of 20 gives 200 and one of
  // -20 leaves 180. Without an account the plain time counts.
  float more = Account::isSetInst() ? Account::Inst->AccountState[STATS::AC_ELEVATOR_LIMITE_TIME_UP].ToFloat() : 0;
  return SheetList::Inst->dic_CONST->Kingdom_Time + std::max(more, 0.f);
}

void MainBattle_Elevator::firstUpdate() {
  const CKStatus& floor = CKStatus::Now;
  // Without an account, a party or a known boss there is nothing to fight, so the main scene is
  // loaded before anything is set up.
  if (!Account::isSetInst() || !floor.joins || !SheetList::Inst->dic_Monster->ContainsKey(floor.BossID)) {
    if (GameManager::Inst) GameManager::Inst->LoadMainScene();
    return;
  }
  clock.Set(FullTime());
  // A copy, since two more ids are added below and the list in CKStatus is shared.
  std::vector<int> party = *floor.joins;
  // Only heroes the account owns are awaited, so an empty place with -1 gets no entry. The loop
  // comes before the touch hero and the barricade are added, which keeps them out of it.
  for (int id : party)
    if (Account::Inst->characters->ContainsKey(id)) damage.Await(id);
  party.push_back(CharacterDic::TouchAttackIdx);
  party.push_back(CharacterDic::BarricadeIndex);
  TakeParty(SceneList::Elevator, std::move(party));
  InitBoss();
  ClearMaxHp();  // his stats come with the work of this frame, and count
  AddWaves();
  // ElevatorAni must be there by now; AdjustCameraScale is what sets it.
  CK_EV_MOVE_START();
  if (UICtrl::Inst)
    UICtrl::Inst->StartStackPanel(UI_PANEL::QX_CKPanel, {UI_PANEL::QX_BottomPanel, UI_PANEL::QX_TouchPanel,
                                                         UI_PANEL::QX_CKAssetPanel, UI_PANEL::QX_SeverNotifi});
}

std::shared_ptr<Status_Unit> MainBattle_Elevator::CreateAppDataNpc(int id) const {
  const CKStatus& floor = CKStatus::Now;
  // Boss and waves both get their record here, so the floor's rates and its added level hold for
  // all of them alike.
  return std::make_shared<AppDataNPC>(AppDataNPC::Rates{floor.HIT, floor.CRIT, floor.CPOW, floor.DOD}, id,
                                      float(floor.MonsterLevelInc));
}

/// A special power makes him another one.
void MainBattle_Elevator::InitBoss() {
  const CKStatus& floor = CKStatus::Now;
  std::shared_ptr<Status_Unit> record = CreateAppDataNpc(floor.BossID);
  ElevatorBossUnit* boss = nullptr;
  // The power is asked first: without one even a boss in the cellar is the plain kind, and the
  // mode only chooses between the two special ones.
  if (floor.buffProjectile == 0)
    boss = BaseUnit::CreateObject<ElevatorBossUnit>(record->Ani->Idx, *this);
  else if (floor.mode == CKStatus::GAME_MODE::Basement)
    boss = BaseUnit::CreateObject<ElevatorSpecialBossUnit>(record->Ani->Idx, *this);
  else
    boss = BaseUnit::CreateObject<ElevatorSkillBossUnit>(record->Ani->Idx, *this);
  if (!boss) return;
  // The record is moved away here, so whatever is needed from it, such as Ani->Idx, must be read
  // earlier.
  boss->Init(std::move(record), *this, false);
  boss->Spawn(floor.BossSpawnPos);
}

void MainBattle_Elevator::AddWaves() {
  spawnLists = std::make_unique<SpawnAllList>(*this, BaseUnit::CreateObject<ElevatorNpcUnit>);
  auto* plan = SheetList::Inst->dic_BuildingStageData->TryGetValue(CKStatus::Now.LevelDesign);
  if (!plan) return;
  // The shorter list decides: three levels with two spawn times give two waves. A level without a
  // design is left out, and the others keep their own times.
  for (std::size_t i = 0; i < std::min(plan->LevelID.size(), plan->LevelSpawnTime.size()); i++)
    if (auto* design = SheetList::Inst->dic_LevelDesign->TryGetValue(plan->LevelID[i]))
      spawnLists->Add(SpawnList(*design, [this](int id) { return CreateAppDataNpc(id); }, plan->LevelSpawnTime[i]));
}

AppUnitPc* MainBattle_Elevator::CreatePC(int idx) { return PartyOf<EventHandlePcUnit>::Create(idx, *this); }
AppUnitNPC* MainBattle_Elevator::CreateNPC(int idx) { return BaseUnit::CreateObject<ElevatorNpcUnit>(idx, *this); }
int MainBattle_Elevator::GetWaveInfo() const { return CKStatus::Now.Stage; }

// --- The ride --------------------------------------------------------------------------------------------------------

void MainBattle_Elevator::AdjustCameraScale(engine::Camera& camera) {
  if (!BackGroundObj) {
    // The hall is made on the first call only, and before the base call, so that the same call can
    // fit it to the view.
    bool isCellar = CKStatus::Now.mode == CKStatus::GAME_MODE::Basement;
    BackGroundObj = world().part<Templates>().make(isCellar ? "Background/EV_boss" : "Background/EV", &node());
    ElevatorAni = BackGroundObj ? BackGroundObj->find<engine::Animator>() : nullptr;
    if (ElevatorAni) ElevatorAni->play("idle");
  }
  MainBattle::AdjustCameraScale(camera);  // which also fits what lies behind the field
}

/// Only one state is waited for at a time.
void MainBattle_Elevator::WhenRideReaches(std::string_view state, void (MainBattle_Elevator::*then)()) {
  for (auto& mark : ElevatorAni->marks()) {
    // Old callbacks are removed from all marks, or a state waited for earlier would call its
    // operation again when the animator passes it once more.
    mark.entered = nullptr;
    if (mark.name == state)
      mark.entered = [self = Ref<MainBattle_Elevator>(this), then](const std::string&) {
        if (self) (*self.*then)();
      };
  }
}

void MainBattle_Elevator::CK_EV_MOVE_START() {
  WhenRideReaches("Ev_door_idle", &MainBattle_Elevator::CK_EV_MOVE_STARTANI);
  ElevatorAni->setFlag("isTop", CKStatus::Now.buffProjectile != 0);
  ElevatorAni->setTrigger("Start");
}

/// The door is open.
void MainBattle_Elevator::CK_EV_MOVE_STARTANI() {
  constexpr float delay = 5;
  // The party comes in now, and for the next 5 battle seconds HasStarted is false: wave monsters
  // stand and the clock waits.
  InitPC(true);
  StartDelayTime = delay;
}

void MainBattle_Elevator::CK_EV_MOVE_END() {
  WhenRideReaches("idle", &MainBattle_Elevator::CK_EV_MOVE_ENDANI);
  ElevatorAni->setTrigger("End");
}

// --- The fight -------------------------------------------------------------------------------------------------------

/// Nobody loses time while there is nobody to fight.
void MainBattle_Elevator::BattleState_BATTLE() {
  if (StartDelayTime > 0) {
    // The delay follows the battle's speed: at a TimeScale of 2, the 5 are used up after 2.5
    // seconds of CurrentDeltaTime.
    StartDelayTime -= TimeControl::CurrentDeltaTime * TimeScale();
    return;
  }
  // Step must stay last: the tests before it keep it from running, so the clock stands until the
  // touch hero has arrived and whenever no monster stands, as between two waves.
  if (!isStartCountDown || Standing(UNIT_GENERIC::NPC_UNIT) == 0 || !clock.Step(*this)) return;
  // Time is up. The fight is lost by the fall of these two, not by setting a state here.
  if (TouchAttack::Ins) TouchAttack::Ins->ForceDie();
  if (BarricadeUnit::inst) BarricadeUnit::inst->ForceDie();
}

// --- The end ---------------------------------------------------------------------------------------------------------

/// With the last blow: the game may end while the boss falls, and so may a hero.
bool MainBattle_Elevator::CheckClear() {
  // An empty field is not enough, since waves may be waiting in spawnLists. LiveHeroes gives the
  // true count here as long as isWon is false; from then on it gives 1, so a hero who falls later
  // cannot turn the win into a loss.
  bool isOver = State == STAGE_STATE::BATTLE && !OnPauseTime() && Standing(UNIT_GENERIC::NPC_UNIT) == 0 &&
                (!spawnLists || spawnLists->Empty()) && LiveHeroes() > 0;
  if (isOver && !std::exchange(isWon, true)) Account::Inst->kingdom->BookVictory();
  return MainBattle::CheckClear();
}

void MainBattle_Elevator::OnBattleEnd(bool pcWin) {
  GameEventSubject::SendGameEvent(BATTLE_END, pcWin);
  if (pcWin) {
    ClearSpawnList();
    // The battle rests in IDLE while the door closes; END is set by CK_EV_MOVE_ENDANI when the
    // animator reaches idle.
    SetBattleStatus(STAGE_STATE::IDLE);
    CK_EV_MOVE_END();
    // CheckClear may have booked this win already, so BookVictory has to bear a second call for
    // the same fight.
    Account::Inst->kingdom->BookVictory();
    Account::Inst->GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_040, 1, 0);
  } else {
    GameEventSubject::SendGameEvent(GRAYSCALE_CAMERA, true);
    MainBattle::OnBattleEnd(false);
  }
  // The panel opens at once in both cases and does not wait for the door.
  if (UICtrl::Inst) UICtrl::Inst->ShowPanel(UI_PANEL::QX_CKResultPanel, {pcWin, damage.All()});
}
