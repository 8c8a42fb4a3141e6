#include "game/dungeons/roulette/MainBattle_RouletteDungeon.h"

#include <algorithm>
#include <limits>

#include "game/account/Account.h"
#include "game/battle/party/PartyOf.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataTouchAttack.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/RouletteTables.h"
#include "game/dungeons/roulette/DungeonHeroes.h"
#include "game/dungeons/roulette/QX_DungeonPanel.h"
#include "game/dungeons/roulette/RoulettePrize.h"
#include "game/quests/GuideQuestControl.h"
#include "game/shop/AccountShopMap.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Battlefields.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/QX_StageFadeOut.h"
#include "game/ui/UICtrl.h"

using Excel::SheetList;
using Group = CharacterSpawn::State;
using enum GameEventType;

BATTLE_CONTROLLER(Dungeon, MainBattle_RouletteDungeon);

// --- The field -------------------------------------------------------------------------------------------------------

/// Points of the monsters are known by their row's own number, in whichever group they stand.
std::optional<MainBattle::PointPlan> MainBattle_RouletteDungeon::PlanPoint(const Excel::Spwan& point) const {
  Group group = Group(point.Group);
  if (group != Group::Npc && group != Group::AroundTouchAtk && group != Group::DungeonBoss)
    return MainBattle::PlanPoint(point);
  constexpr float aside = 4;
  bool comesIn = point.PosType == 2 || point.PosType == 3;
  return PointPlan{Group::Npc, point.Idx, true, comesIn ? cameraWidth + aside : point.posX};
}

/// The monsters' line begins with the first of their own points: other modes have theirs much nearer.
float MainBattle_RouletteDungeon::PointShift(bool monsters, float leftmost) const {
  if (!monsters) return MainBattle::PointShift(false, leftmost);
  float first = std::numeric_limits<float>::max();
  for (const Excel::Spwan& point : SheetList::Inst->dic_Spwan->Values())
    if (Group(point.Group) == Group::Npc && point.PosType != 2 && point.PosType != 3)
      first = std::min(first, point.posX);
  return MainBattle::PointShift(true, first);
}

/// Heroes strike behind them, too, and monsters may come from there. The shots of monsters are drawn as they fly to the
/// left.
bool MainBattle_RouletteDungeon::IsShotMirrored(const GameUnit& sender, const Excel::Active&,
                                                const GameUnit* target) const {
  bool toTheLeft = target && target->TargetPosition.x < sender.TargetPosition.x;
  return toTheLeft == (sender.GENERIC() == UNIT_GENERIC::PC_UNIT);
}

/// He runs to the middle of the view; from there on the camera goes along, up to the gate. When he comes back to the
/// entrance it goes back with him.
void MainBattle_RouletteDungeon::CameraMove() {
  if (!TouchAttack::Ins) return;
  constexpr float behindGate = 4, part = 0.2f;
  float x = field.CameraX(), hero = TouchAttack::Ins->TargetPosition.x;
  bool showsGate = x + cameraWidth >= GatePosition().x + behindGate;
  if (!showsGate || hero <= x - cameraWidth) field.Follow(std::max(hero, 0.f), part);
}

// --- The beginning ---------------------------------------------------------------------------------------------------

void MainBattle_RouletteDungeon::AddHandleGameEvent() {
  MainBattle::AddHandleGameEvent();
  hearsDungeon.Open();
}

void MainBattle_RouletteDungeon::RemoveHandleGameEvent() {
  MainBattle::RemoveHandleGameEvent();
  hearsDungeon.Close();
}

RouletteLadder& MainBattle_RouletteDungeon::Ladder() const { return Account::Inst->rouletteDungeon->Ladder(isEvent); }

float MainBattle_RouletteDungeon::FullTime() {
  float more =
      Account::isSetInst() ? Account::Inst->AccountState[App::Enum::STATS::AC_DUNGEON_LIMITE_TIME_UP].ToFloat() : 0;
  return SheetList::Inst->dic_CONST->Dungeon_TimeLimit + std::max(more, 0.f);
}

void MainBattle_RouletteDungeon::firstUpdate() {
  if (!Account::isSetInst()) return;
  isEvent = QX_DungeonPanel::IsEvent();
  level = Ladder().NowLevel;
  row = Ladder().Row(level);
  std::string missing = LoadDungeonStart();
  if (!missing.empty()) {
    QX_NoticePanel::ViewPopupPanel(missing, [] { GameManager::Inst->LoadMainScene(); });
    return;
  }
  if (UICtrl::Inst)
    UICtrl::Inst->StartStackPanel(
        UI_PANEL::QX_RouletteDungeonEnterPanel,
        {UI_PANEL::QX_BottomPanel, UI_PANEL::QX_TouchPanel, UI_PANEL::QX_DungeonMainPanel, UI_PANEL::QX_SeverNotifi});
}

/// Answers what is missing. Nobody would come back from a field without monsters or without a gate.
std::string MainBattle_RouletteDungeon::LoadDungeonStart() {
  if (!row) return fmt::format("Dungeon Not Find : {}", level);
  auto* set = SheetList::Inst->dic_DungeonLevelData->TryGetValue(row->DungeonLevelSetID);
  if (!set || !waves.Set(*row, *set)) return fmt::format("Dungeon Leve Not Find : {}", row->DungeonLevelSetID);
  TakeParty(SceneList::Dungeon, {Excel::CharacterDic::TouchAttackIdx, Ladder().TryGetHelper(level)});
  field.BackGroundSet(set->MapID);
  ClearMaxHp();
  Load();
  waves.CallLevel();
  Resource::LoadAudioClip(SoundEnum::SCENARIO_WAVE_START, false);
  return {};
}

/// The heroes come to the entrance, and the clock is full.
void MainBattle_RouletteDungeon::Load() {
  GameEventSubject::SendGameEvent(GRAYSCALE_CAMERA, false);
  loads++;
  clock.Set(FullTime());
  for (int id : CreateUnitList())
    if (Character* hero = Account::Inst->characters->TryGetValue(id)) hero->ResetDieDate(SceneList::Dungeon);
  InitPC(true);
  SetTimeScale();
  GameEventSubject::SendGameEvent(UNIT_STAT_CHANGE);
  GameEventSubject::SendGameEvent(DUNGEON_INFOUPDATE);
  GameEventSubject::SendGameEvent(UNIT_UPDATE_TOTAL_HP, false);
}

void MainBattle_RouletteDungeon::Revive() {
  for (BaseUnit* unit : ctrlList.All())
    if (!unit->gone() && unit->GENERIC() == UNIT_GENERIC::PC_UNIT) DelUnit(*unit);
  Load();
  for (GameUnit& hero : ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT))
    GameEventSubject::SendGameEvent(UNIT_STAT_REVIVE, hero.Data().Idx());
  SetBattleStatus(STAGE_STATE::BATTLE);
}

AppUnitPc* MainBattle_RouletteDungeon::CreatePC(int idx) {
  return PartyOf<DungeonPcUnit, DungeonTouchAttackUnit>::Create(idx, *this);
}

/// Records of their own: what the touch hero takes over from the party must not stay with him.
std::shared_ptr<Status_Unit> MainBattle_RouletteDungeon::CreateRecord(Character& character, int) {
  if (character.ID == Excel::CharacterDic::TouchAttackIdx) return std::make_shared<AppDataTouchAttack>(character);
  return std::make_shared<AppDataPc>(character);
}

// --- The frame -------------------------------------------------------------------------------------------------------

/// The touch hero's arrival begins the fight, once.
void MainBattle_RouletteDungeon::update() {
  bool waits = loads == 1 && State == STAGE_STATE::IDLE && waves.FightTime() == 0;
  if (waits && TouchAttack::TouchAttackState() != UNIT_STATE::SPAWN_MOVE) SetBattleStatus(STAGE_STATE::BATTLE);
  MainBattle::update();
}

void MainBattle_RouletteDungeon::BattleState_BATTLE() {
  CameraMove();
  if (clock.Step(*this)) return;
  waves.Step();
}

// --- The end ---------------------------------------------------------------------------------------------------------

/// Its fall shows in the next frame. What happens until then comes too late.
bool MainBattle_RouletteDungeon::EndWaits(bool pcWin) {
  if (pcWin) return false;
  for (GameUnit& monster : ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
    if (monster.Data().isBoss && monster.isDieUnit) return true;
  return false;
}

void MainBattle_RouletteDungeon::OnBattleEnd(bool pcWin) {
  RemoveProjecTile();
  isNpcWin = !pcWin;
  Account::Inst->characters->ResetCoolTimeBase(SceneList::Dungeon, 0);
  GameEventSubject::SendGameEvent(BATTLE_END, pcWin);
  if (pcWin) {
    victory = Victory::gateFalls;
    RoulettePrize::BookVictory(isEvent, level);
    return SetBattleStatus(STAGE_STATE::DELAY_BATTLE_END);
  }
  SetBattleStatus(STAGE_STATE::FAIL);
  if (TouchAttack::Ins) TouchAttack::Ins->ForceDie();
}

void MainBattle_RouletteDungeon::BattleState_FAIL() {
  SetBattleStatus(STAGE_STATE::IDLE);
  if (UICtrl::Inst) UICtrl::Inst->ShowPanel(UI_PANEL::QX_DungeonFailPanel, {level, clock.RemainTime()});
}

void MainBattle_RouletteDungeon::GateFalls() { EndBattle(true); }

/// It has burst. The heroes run on into the dark, where the prize waits.
void MainBattle_RouletteDungeon::DUNGEON_BOSS_KILL(GameEvent&) {
  if (victory != Victory::gateFalls) return;
  victory = Victory::gateHasFallen;
  SetHideUnit_ToCar();
  QX_StageFadeOut::CoverBattle(1);
  Account::Inst->GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_033, 1, 0);
}

/// Others ask for the same darkness: only a victory is shown, and once.
void MainBattle_RouletteDungeon::FadeInOut_BlckScreen(GameEvent&) {
  if (victory != Victory::gateHasFallen || !Account::isSetInst()) return;
  victory = Victory::shown;
  SetBattleStatus(STAGE_STATE::END);
  RoulettePrize::Show(level);
}
