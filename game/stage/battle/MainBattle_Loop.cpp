/*
 * Leads the party along the road wave by wave. LoadWave takes the row of the current wave and
 * hands its monsters to the spawn lists; WaveIsThere shows messages, tutorial and story before the
 * fight begins. At the end EndWaits may hold a victory back for the tutorial, Book enters the
 * result in the stage record, and OnBattleEnd goes on to Won or Lost. LoadWave reads that record,
 * so a result has to be booked before the next wave is loaded.
 */
#include "game/stage/battle/MainBattle_Loop.h"

#include <algorithm>
#include <cmath>

#include "game/account/Account.h"
#include "game/account/panels/QX_Review.h"
#include "game/battle/party/PartyOf.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataNPC.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/SaveNow.h"
#include "game/core/UnitID.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/guild/GuildControl.h"
#include "game/quests/AchievementManager.h"
#include "game/quests/GuideQuestControl.h"
#include "game/shop/AccountShopMap.h"
#include "game/stage/LoopParty.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/stage/supplies/SupplyBoxObj.h"
#include "game/stage/tutorial/DefeatAdvice.h"
#include "game/stage/tutorial/QX_TutorialObject.h"
#include "game/stage/units/LoopNpcUnit.h"
#include "game/stage/units/LoopPcSpineMoveUnit.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Battlefields.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/stages/StageIncome.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/ToastMessage.h"
#include "game/ui/UICtrl.h"
#include "game/ui/menu/btnOpenPopup.h"
#include "game/ui/screens/QX_Cartoon.h"

using Excel::CharacterDic;
using Excel::SheetList;
using Excel::StageDataDic;
using Quest = AchievementManager;
using enum GameEventType;

BATTLE_CONTROLLER(Scenario_Loop, MainBattle_Loop);

namespace {

// An id without a row and a row full of zeros both count as nobody, and an empty list gives false.
bool SomebodyComes(const std::vector<int>& designs) {
  return std::ranges::any_of(designs, [](int id) {
    auto* design = SheetList::Inst->dic_LevelDesign->TryGetValue(id);
    return design && std::ranges::any_of(design->ID, [](int monster) { return monster != 0; });
  });
}
int greatBossLeft = 0;        // percent of him who has just won, until the road stands again
bool mayTellOfReplay = true;  // the player has just come: he may have forgotten it over night
FORGET([] { greatBossLeft = 0, mayTellOfReplay = true; });

/// What the party has left of the wave's boss, in percent.
int LeftOfBoss(const MainBattle& battle) {
  BigIntegerExtend hp, most;
  for (GameUnit& unit : battle.ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
    if (unit.Data().isBoss) hp += unit.NowHP, most += unit.MaxHP();
  // Rounded up and held between 1 and 100, so that a boss who barely lives is never told as 0: 3
  // of 1000 points make 0.3, and that becomes 1. Without a boss on the field the answer is 100.
  return most > 0 ? std::clamp(int(std::ceil(100 * (hp / most).ToFloat())), 1, 100) : 100;
}
void Count(Quest::State what, int count = 1) { Account::Inst->achievement->UpdateQuestData(what, count, -1, true); }

}  // namespace

// --- who and where ---------------------------------------------------------------------------------------------------

int MainBattle_Loop::CurStage() const { return MyStages().CurrentStage; }
// Goes by the loaded row, while CurStage goes by the stage record, which Book may already have
// changed. 0 means that no row is loaded.
int MainBattle_Loop::GetWaveInfo() const { return pDesc ? pDesc->STAGE_ID() : 0; }
std::vector<int> MainBattle_Loop::CreateUnitList() const {
  return Account::Inst ? Account::Inst->characters->S1_SpawnPosition : std::vector<int>();
}

AppUnitPc* MainBattle_Loop::CreatePC(int idx) {
  return PartyOf<LoopPcUnit, LoopTouchAttack, LoopBarricadeUnit, LoopPcSpineMoveUnit>::Create(idx, *this);
}
AppUnitNPC* MainBattle_Loop::CreateNPC(int idx) { return BaseUnit::CreateObject<LoopNpcUnit>(idx, *this); }

int MainBattle_Loop::Background() const { return SheetList::Inst->dic_StageBG->GetStageBGID(GetWaveInfo()); }
// Looks one wave ahead of the record. 0 means that there is none, and the landscape then stays as
// it is.
int MainBattle_Loop::NextBackground() const {
  auto* next = SheetList::Inst->dic_StageData->TryGetValue(CurStage() + 1);
  return next ? SheetList::Inst->dic_StageBG->GetStageBGID(next->STAGE_ID()) : 0;
}
// Without a loaded row a wave counts as the first of its stage, but in IsLastOfStage not as the
// last.
bool MainBattle_Loop::IsFirstOfStage() const { return !pDesc || pDesc->WAVE_ID() == 1; }
bool MainBattle_Loop::IsLastOfStage() const {
  return pDesc && pDesc->WAVE_ID() == Road::main.WavesOf(pDesc->STAGE_ID());
}

// --- a wave ----------------------------------------------------------------------------------------------------------

void MainBattle_Loop::LoadWave() {
  SheetList& sheets = *SheetList::Inst;
  Account& account = *Account::Inst;
  QX_Review::AskAt(CurStage(), MyStages().StageTry);
  MyStages().AddNewStageReward();
  account.shops->ResetShopBuff();
  // Steps left over from the wave before would hold back this victory in EndWaits. WaveIsThere has
  // the list filled again.
  FindWaveEndTutorial.clear();
  // The tables may have changed since the account was loaded; it then begins anew where they begin.
  if (!sheets.dic_StageData->ContainsKey(CurStage())) MyStages().SetDieRollBackStageId();
  // Looked up after the check above, since the rollback may have changed the current stage.
  // Without a row no monsters are added.
  pDesc = sheets.dic_StageData->TryGetValue(CurStage());
  if (!pDesc) return;
  if (pDesc->WAVE_ID() == 1)
    if (Character* barricade = account.characters->TryGetValue(CharacterDic::BarricadeIndex))
      barricade->ResetDieDate(Scene());

  int wave = CurStage();
  float level = LevelOf(wave, pDesc->WAVE_ID(), *sheets.dic_StageData_Level);
  // A downloaded sheet may lack somebody to fight. An empty wave would be won at once, and so the whole road.
  std::vector<int> designs = sheets.dic_StageData_LevelID->GetLevelIdLists(wave);
  // Goes back one wave at a time until somebody comes: if waves 3 and 2 are empty, the designs of
  // wave 1 are used, whatever they hold. Only the monsters are borrowed; level, gold and soul
  // ratio remain those of the wave itself.
  for (int earlier = wave; !SomebodyComes(designs) && earlier > 1;) {
    log::error("nobody comes in wave {}", earlier);
    designs = sheets.dic_StageData_LevelID->GetLevelIdLists(--earlier);
  }
  AddWaves(
      designs, sheets.dic_StageData_Gold->GetDropGold(wave), sheets.dic_StageData_Soul->GetRatio(wave),
      [level](int monster) { return std::make_shared<AppDataNPC>(monster, level); },
      [](int idx, MainBattle& battle) { return battle.CreateNPC(idx); });
}

void MainBattle_Loop::WaveIsThere() {
  SupplyBoxObj::SupplyBoxAppear();
  // The exchange empties the note, so that the message appears once, with the first wave after the
  // lost try.
  if (int left = std::exchange(greatBossLeft, 0))
    ToastMessage::ShowMessage(FormatText(LocalizationUI::GetUiText("ROAD_GREAT_BOSS_LEFT"), left), 4);
  std::vector<const Excel::Tutorial*> now;
  if (btnOpenPopupTutorial::FindTutorialData(CurStage(), now, FindWaveEndTutorial))
    QX_TutorialObject::ShowTutorialObject(now);
  // The story holds the battle until its end, and until the player has a name.
  StopTimeScale(*this);
  // The story may outlast this battle. The reference is then empty and nobody starts to fight, but
  // the game is saved all the same.
  auto goOn = [self = Ref<MainBattle_Loop>(this)] {
    if (self) self->endViewCarttonAction();
    // The first speech waits below the story already. It must not keep the new name from being saved.
    QX_TutorialObject::ResetIsStopSaveData();
    SaveNowAndRank();
  };
  // False means that the story is on show: goOn starts the battle when it ends, and the rest of
  // this method is left out for this wave.
  if (!QX_Cartoon::ViewCartoon(QX_Cartoon::CartoonList::IntroCartton, goOn)) return;
  endViewCarttonAction();
  CameBack();
  // Reached becomes told even when a tutorial takes the place of the message, so that repeats of
  // the last wave do not announce the end again.
  if (roadEnd == RoadEnd::reached) {
    roadEnd = RoadEnd::told;
    if (now.empty()) ToastMessage::ShowMessage(LocalizationUI::GetUiText("ROAD_ENDS"), 4);
  }
}

void MainBattle_Loop::CameBack() {
  StageBattle::CameBack();
  // Asked after the base call, which may open that panel. The |= keeps a reminder that is still
  // waiting.
  mayTellOfReplay |= UICtrl::Inst->IsActivePanel(UI_PANEL::QX_OfflineReward);
}

/// The same stage repeats all night, and looks like one on the way.
void MainBattle_Loop::update() {
  StageBattle::update();
  // While something covers the main screen the flag stays set, so the reminder is put off and not
  // lost.
  if (!mayTellOfReplay || !Account::Inst || !UICtrl::Inst->IsMainScreenFree()) return;
  // Spent even when no replay is running, so that one started later by the player himself is not
  // explained to him.
  mayTellOfReplay = false;
  if (SandClockManager& clock = *Account::Inst->sandClock; clock.isActivate && !clock.isBossTryActive)
    ToastMessage::ShowMessage(FormatText(LocalizationUI::GetUiText("ROAD_REPLAYS"), GetWaveInfo()), 5);
}

// Undoes the StopTimeScale of WaveIsThere. The watch for a standstill begins at 0, for the time
// spent on the story is none.
void MainBattle_Loop::endViewCarttonAction() {
  ResetTimeScale(*this);
  StartFighting();
}

// --- its end ---------------------------------------------------------------------------------------------------------

/// Steps of the tutorial that belong to this victory come before it counts.
bool MainBattle_Loop::EndWaits(bool pcWin) {
  if (!pcWin || FindWaveEndTutorial.empty()) return false;
  QX_TutorialObject::BattleIsOver(true);  // who points at monsters would wait for ever, and these steps behind him
  SetBattleStatus(STAGE_STATE::IDLE);
  // The list is emptied before the panel opens. When the panel finishes it calls EndBattle again,
  // which must find nothing left to wait for, or the same steps would come back without end.
  BasePanel* tutorial = QX_TutorialObject::ShowTutorialObject(std::exchange(FindWaveEndTutorial, {}));
  // Without a panel nobody would call EndBattle later, so the victory counts now.
  if (!tutorial) return false;
  tutorial->onFinshed = [self = Ref<MainBattle_Loop>(this)] {
    if (self) self->EndBattle(true);
  };
  return true;
}

void MainBattle_Loop::Book(bool pcWin) {
  // Has to come first: the count for the highest stage below reads the MaxClearStage that this
  // leaves behind. If that wave lies in stage 51, 50 is reported.
  MyStages().UpdateMaxStage(pcWin);
  if (!pcWin) return Count(Quest::CharacterKilled);
  if (IsLastOfStage()) Count(Quest::StageClear);
  if (auto* highest = SheetList::Inst->dic_StageData->TryGetValue(MyStages().MaxClearStage))
    Count(Quest::Stage_50_100_Clear, highest->STAGE_ID() - 1);
  Count(Quest::WaveClear);
}

void MainBattle_Loop::OnBattleEnd(bool pcWin) {
  // The next wave may be loaded before this operation is over.
  if (!pDesc) return;
  const Excel::StageData wave = *pDesc;
  // Kept in a variable because Won needs it after Load, which sets isBossView back to -1.
  const bool hadBoss = isBossView >= 0;
  pcWin |= isBossBooked;  // whoever fell after him
  // Read from the units on the field, and therefore before the base class ends the battle.
  if (!pcWin && Account::Inst->sandClock->isBossTryActive) greatBossLeft = LeftOfBoss(*this);
  QX_TutorialObject::BattleIsOver(pcWin);
  StageBattle::OnBattleEnd(pcWin);
  // While the scene is being changed no result is booked here and no further wave is loaded.
  if (GameManager::isSwitching) return;
  // BookBoss has already sent an early victory through Book; a second time would count the same
  // wave twice.
  if (!isBossBooked) Book(pcWin);
  Account::Inst->GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_028, 1, 0);
  if (pcWin)
    Won(wave, hadBoss);
  else
    Lost();
  for (auto& [id, character] : *Account::Inst->characters) character->UpdateChracterTime();
  Account::Inst->Guild->DBUpdateDataGuildTPoint(true).forget();
  GameEventSubject::SendGameEvent(BATTLE_END, pcWin);
}

void MainBattle_Loop::Won(const Excel::StageData& wave, bool hadBoss) {
  HealParty();
  // At the end of a stage the party marches off behind the banner, and the next load comes when
  // the field is clear. Within a stage the next wave is loaded right here, in the same frame.
  if (wave.WAVE_ID() == Road::main.WavesOf(wave.STAGE_ID())) {
    bool goesOn = SheetList::Inst->dic_StageData->ContainsKey(wave.Stage + 1);
    if (!goesOn && roadEnd == RoadEnd::ahead) roadEnd = RoadEnd::reached;
    RunAwayPcAniCall(std::to_string(wave.STAGE_ID()));
  } else {
    SetBattleStatus(STAGE_STATE::IDLE);
    Load();
  }
  if (hadBoss) SaveNowAndRank();
}

void MainBattle_Loop::Lost() {
  // BattleState_FAIL starts no second fade while this one is open.
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_StageFadeOut, {-1});
  QX_TutorialObject::ShowTutorialObject(DefeatAdvice::After(MyStages().StageTry));
}
