/*
 * Plays the waves of one area, one after the other. LoadWave asks the area's progress for the wave
 * and fills the field, update runs the standstill and the skills, and OnBattleEnd books the result
 * and sends the party on, round again or into the fade. Two things tell where the battle is: pDesc
 * is the wave that was loaded, and Progress() already points to the next one as soon as the result
 * is booked. Code that runs after Book has to know which of the two it means.
 */
#include "game/run/MainBattle_Run.h"

#include "game/account/Account.h"
#include "game/account/panels/QX_Review.h"
#include "game/battle/party/PartyOf.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataTouchAttack.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/SaveNow.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/AchievementManager.h"
#include "game/run/AppDataRun.h"
#include "game/run/RunAreas.h"
#include "game/run/RunNpcUnit.h"
#include "game/run/RunPcUnit.h"
#include "game/run/RunStageNum.h"
#include "game/run/RunTouchAttackUnit.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/stage/tutorial/DefeatAdvice.h"
#include "game/stage/tutorial/MenuNotifi.h"
#include "game/stage/tutorial/QX_TutorialObject.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/stages/RunStages.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/stages/StageIncome.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/ToastMessage.h"
#include "game/ui/UICtrl.h"

using Excel::SheetList;
using enum GameEventType;

BATTLE_CONTROLLER(Scenario_Run, MainBattle_Run);

namespace {

bool hasLostCoin = false;  // to a boss; told when he is back on the way
FORGET([] { hasLostCoin = false; });

}  // namespace

// --- who and where ---------------------------------------------------------------------------------------------------

RunStageNum& MainBattle_Run::Progress() const { return RunStageNum::Of(*Account::Inst, area); }
int MainBattle_Run::CurStage() const { return Progress().CurrentStage; }
// The stage is 0 as long as no wave is loaded.
int MainBattle_Run::GetWaveInfo() const { return pDesc ? Road::run.StageOf(pDesc->Stage) : 0; }
std::vector<int> MainBattle_Run::CreateUnitList() const {
  return Account::Inst ? Account::Inst->characters->S2_SpawnPosition : std::vector<int>();
}

AppUnitPc* MainBattle_Run::CreatePC(int idx) {
  return PartyOf<RunPcUnit, RunTouchAttackUnit, BarricadeUnit, RunPcUnit>::Create(idx, *this);
}
AppUnitNPC* MainBattle_Run::CreateNPC(int idx) { return BaseUnit::CreateObject<RunNpcUnit>(idx, *this); }

// The touch hero has a record of his own, and it has to be turned to the season 2 sequence before
// it is handed out. Everybody else gets the record with the shorter reach.
std::shared_ptr<Status_Unit> MainBattle_Run::CreateRecord(Character& character, int) {
  if (character.ID != Excel::CharacterDic::TouchAttackIdx) return std::make_shared<AppDataRunPc>(character);
  auto record = std::make_shared<AppDataTouchAttack>(character);
  record->ChangeToSeason2Seq();
  return record;
}

// With nothing loaded this counts as the first wave of a stage, but not as the last.
bool MainBattle_Run::IsFirstOfStage() const { return !pDesc || Road::run.PlaceOf(pDesc->Stage) == 1; }
bool MainBattle_Run::IsLastOfStage() const {
  return pDesc && Road::run.LastWaveOf(Road::run.StageOf(pDesc->Stage)) == pDesc->Stage;
}

int MainBattle_Run::Background() const { return RunAreas::Landscape(area); }

// --- the camera ------------------------------------------------------------------------------------------------------

void MainBattle_Run::AdjustCameraScale(engine::Camera& camera) {
  StageBattle::AdjustCameraScale(camera);
  field.Settle();
}

void MainBattle_Run::PutCameraBack() {
  cameraPosition.x = 0;
  field.MoveCamera(0);
}

// The goal lies 2 ahead of the touch hero and never left of 0. With him at 10 the goal is 12, and
// a camera at 0 goes a tenth of the way, to 1.2, in the first frame. The share is taken per frame,
// not per second.
void MainBattle_Run::BattleState_BATTLE() {
  constexpr float ahead = 2, part = 0.1f;
  if (TouchAttack::Ins) field.Follow(std::max(0.f, TouchAttack::Ins->TargetPosition.x + ahead), part);
}

// The first push stops the time for 0.075 or 0.025 seconds. One that lands while it still stands
// adds half its own length, up to 1 second in all: two heavy ones make 0.075 + 0.0375 = 0.1125.
// Only the first calls StopTimeScale, to match the single ResetTimeScale in update.
void MainBattle_Run::HitStop(bool isCrit) {
  constexpr float heavy = 0.075f, light = 0.025f, longest = 1, shake = 3;
  float length = isCrit ? heavy : light;
  bool isNew = maxStoppedTime == 0;
  if (isNew) {
    hitStoppedTime = 0;
    maxStoppedTime = length;
    StopTimeScale(*this);
  }
  // Sent before the hold is lengthened, so a further push shakes for what was left until then. A
  // first heavy one sends 0.075 seconds and a strength of 3 * 0.075 = 0.225.
  GameEventSubject::SendGameEvent(SHAKE_CAMERA, maxStoppedTime - hitStoppedTime, shake * maxStoppedTime, 0);
  if (!isNew) maxStoppedTime = std::min(maxStoppedTime + 0.5f * length, longest);
}

void MainBattle_Run::update() {
  // The time is added only while a hold lasts, since the left side of the condition is asked
  // first. CurrentDeltaTime has to go on while the time scale is stopped, or the hold would never
  // end.
  if (maxStoppedTime > 0 && (hitStoppedTime += TimeControl::CurrentDeltaTime) >= maxStoppedTime) {
    maxStoppedTime = 0;
    ResetTimeScale(*this);
  }
  skills.Step();
  StageBattle::update();
}

// --- a wave ----------------------------------------------------------------------------------------------------------

void MainBattle_Run::AddHandleGameEvent() {
  StageBattle::AddHandleGameEvent();
  hearsRun.Open();
  skills.Open();
}

void MainBattle_Run::RemoveHandleGameEvent() {
  StageBattle::RemoveHandleGameEvent();
  hearsRun.Close();
  skills.Close();
}

/// Until he runs for the first time nobody can choose who comes along: it is who fights for him by then, and not who
/// did on his first day.
void MainBattle_Run::BringThePartyAlong() {
  // This key marks that the question was settled. It is written before the areas are looked at, so
  // that an early return below settles it as well.
  constexpr const char* hasRun = "RunParty";
  if (Account::Inst->menuNotifi->ContainsKey(hasRun)) return;
  Account::Inst->menuNotifi->UpdateMenunotifi(hasRun);
  // A cleared wave beyond the first or a lost try in one of the areas shows that he has run
  // before, and then his party stays as he chose it.
  for (int each = 1; each <= RunStageNum::areas; each++)
    if (RunStageNum& way = RunStageNum::Of(*Account::Inst, each); way.MaxClearStage > 1 || way.StageTry > 0) return;
  Account::Inst->characters->RunLikeTheRoad();
}

void MainBattle_Run::LoadWave() {
  SheetList& sheets = *SheetList::Inst;
  Account& account = *Account::Inst;
  // Once firstCall is set the area stays, even if the player has chosen another one since;
  // progress, monsters and prizes go on belonging to the same road.
  if (!firstCall) {
    area = RunAreas::Present();
    BringThePartyAlong();
  }
  // The store is asked about by the way in the first area, whichever is played.
  QX_Review::AskAt(account.runStageNum1->CurrentStage, Progress().StageTry);
  account.shops->ResetShopBuff();
  // If the progress points to a wave that the sheet does not have, it is rolled back and asked
  // again. If that finds nothing either, pDesc stays null and no monsters are added.
  if (!sheets.dic_StageData->ContainsKey(CurStage())) Progress().SetDieRollBackStageId();
  pDesc = sheets.dic_StageData->TryGetValue(CurStage());
  if (!pDesc) return;

  int wave = pDesc->Stage;
  float level = LevelOf(wave, Road::run.PlaceOf(wave), *sheets.dic_StageData_Level_S2);
  // Level and temper are worked out once for the whole wave. The records keep a reference to this
  // row, so it has to stay in place as long as the monsters do.
  auto* temper = sheets.dic_StageData_AreaStat_S2->Of(area, Road::run.StageOf(wave));
  AddWaves(
      sheets.dic_StageData_LevelID->GetLevelIdListsRun(wave), sheets.dic_StageData_Gold->GetDropGoldRun(wave),
      sheets.dic_StageData_Soul->GetRatioRun(wave),
      [=](int monster) { return std::make_shared<AppDataRunNPC>(temper, monster, level); },
      [](int idx, MainBattle& battle) { return battle.CreateNPC(idx); });
}

void MainBattle_Run::WaveIsThere() {
  StageBattle::WaveIsThere();
  if (std::exchange(hasLostCoin, false))
    ToastMessage::ShowMessage(
        FormatText(LocalizationUI::GetUiText("RUN_COIN_LOST"), Purse(REWARD_TYPE::S2_BOSS_COIN).Value().ToDisplay()),
        3);
  if (IsFirstOfStage()) QX_TutorialObject::ShowTutorialObject(DefeatAdvice::InTheRun());
}

/// He alone decides: nothing hurts the others, and the player may exchange all of them at once.
int MainBattle_Run::LiveHeroes() const { return HeroOfType(UNIT_TYPE::Car) ? 1 : 0; }

// --- its end ---------------------------------------------------------------------------------------------------------

void MainBattle_Run::Book(bool pcWin) {
  // A defeat empties the prizes, so that those of an earlier wave are not shown again. Prizes and
  // the lost coin are settled before UpdateMaxStage moves the progress.
  prizes = pcWin ? Progress().AddNewStageReward(area) : std::vector<RewardItem>();
  hasLostCoin = !pcWin && Account::Inst->sandClock->isBossTryActive;
  Progress().UpdateMaxStage(pcWin);
}

void MainBattle_Run::OnBattleEnd(bool pcWin) {
  // The next wave may be loaded before this operation is over.
  if (!pDesc) return;
  const Excel::StageData wave = *pDesc;
  // Kept, like the copy of the wave, from before the base class ends the battle; Won needs both as
  // they were.
  const bool hadBoss = isBossView >= 0;
  StageBattle::OnBattleEnd(pcWin);
  if (GameManager::isSwitching) return;
  // A boss may have been booked already. Booking him twice would move the progress twice, and the
  // prizes of the first time are still there for the panel.
  if (!isBossBooked) Book(pcWin);
  if (!prizes.empty()) UICtrl::Inst->ShowPanel(UI_PANEL::QX_Season2ClearPanel, {Road::run.StageOf(wave.Stage), prizes});
  if (pcWin)  // else the boss may have been beaten all the same, and the next wave is behind him
    Won(wave, hadBoss);
  else
    Lost();
  for (auto& [id, character] : *Account::Inst->characters) character->UpdateChracterTime();
  GameEventSubject::SendGameEvent(BATTLE_END, pcWin);
}

void MainBattle_Run::Won(const Excel::StageData& wave, bool hadBoss) {
  HealParty();
  // CurStage() is the next wave by now, and wave the one just won. After wave 9 the next is 1: a
  // lap is over, but not the stage, whose last wave is 10. After wave 10 the next is 11: the stage
  // is over. Both times the party runs out of the field, but only a finished stage gives its
  // number to the banner.
  if (Road::run.PlaceOf(CurStage()) == 1) {
    int stage = Road::run.StageOf(wave.Stage);
    bool isStageOver = wave.Stage == Road::run.LastWaveOf(stage);  // otherwise only a lap
    if (!isStageOver && std::exchange(namedBoss, stage) != stage) TellOfBoss(stage);
    RunAwayPcAniCall(isStageOver ? std::to_string(stage) : "");
  } else {
    // Within a lap the next wave comes to the same field, without running out.
    SetBattleStatus(STAGE_STATE::IDLE);
    Load();
  }
  if (hadBoss) SaveNowAndRank();
}

// Speaks in two cases: the boss of this stage is unbeaten, or he is beaten and the sheet has no
// first wave for the next stage. If the road goes on behind a beaten boss, nothing is said.
void MainBattle_Run::TellOfBoss(int stage) {
  if (!Progress().HasBeatenBossOf(stage))
    ToastMessage::ShowMessage(FormatText(LocalizationUI::GetUiText("RUN_BOSS_WAITS"), stage), 3);
  else if (!SheetList::Inst->dic_StageData->ContainsKey(Road::run.FirstWaveOf(stage + 1)))
    ToastMessage::ShowMessage(LocalizationUI::GetUiText("ROAD_ENDS"), 4);
}

void MainBattle_Run::Lost() {
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_StageFadeOut, {-1});
  Account::Inst->achievement->UpdateQuestData(AchievementManager::CharacterKilled, 1, -1, true);
}

/// The touch hero stands; whoever comes to him calls the fade.
bool MainBattle_Run::SomebodyLeadsOut() const {
  for (GameUnit& hero : ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT))
    if (hero.Data().charType == UNIT_TYPE::Normal) return true;
  return false;
}

/// The day may have changed, and the area closed.
void MainBattle_Run::FieldIsClear() {
  // The area is asked about between two waves. If it has closed, no further wave is loaded and the
  // main scene takes over.
  if (RunAreas::IsOpen(area)) return StageBattle::FieldIsClear();
  SetBattleStatus(STAGE_STATE::IDLE);
  GameManager::Inst->LoadMainScene();
}
