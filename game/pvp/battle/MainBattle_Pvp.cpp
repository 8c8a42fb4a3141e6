/*
 * Runs one arena fight from its booking to the result screen. firstUpdate books it as begun and
 * loads both teams, or goes home when there is no opponent to build. Then update and
 * BattleState_BATTLE move the clock and the opponent's skill pattern and watch for a side without
 * heroes; Book fixes the result once, and GameEnd leads to the screen. Both reports to the server
 * carry the same NewBattleLog, so it must be set before anything can call Book.
 */
#include "game/pvp/battle/MainBattle_Pvp.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/Status_Calculator.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/pvp/PvPInfo.h"
#include "game/pvp/PvpTables.h"
#include "game/pvp/battle/AppDataPvpPc.h"
#include "game/pvp/battle/PvPBackGround.h"
#include "game/pvp/battle/PvpPcUnit.h"
#include "game/quests/GuideQuestControl.h"
#include "game/shop/AccountShopMap.h"
#include "game/tables/AccountLv.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

using Excel::SheetList;
using enum GameEventType;

BATTLE_CONTROLLER(PvP, MainBattle_Pvp);

namespace {

constexpr int arena = 401;           // the row of its landscape
constexpr double longestReport = 3;  // real seconds: nobody waits longer for his points
constexpr int noHero = -1;

FORGET([] { MainBattle_Pvp::CurrentRanking = nullptr; });

}  // namespace

int MainBattle_Pvp::BgmSoundId() const { return SoundEnum::BGM_Pvp; }

// --- The field -------------------------------------------------------------------------------------------------------

void MainBattle_Pvp::GetBarricadePosition() {
  const SpawnPoints* points = GetSpawn(CharacterSpawn::State::Barricade);
  if (points && !points->empty()) FlagPosition = points->begin()->second.SpawnMove.x;
  BarricadePosition = cameraWidth;
  BombingPosition = 0.8f * cameraWidth;
}

bool MainBattle_Pvp::IsShotMirrored(const GameUnit& sender, const Excel::Active&, const GameUnit*) const {
  return sender.GENERIC() == UNIT_GENERIC::NPC_UNIT;
}

// --- The beginning ---------------------------------------------------------------------------------------------------

void MainBattle_Pvp::firstUpdate() {
  if (Account::isSetInst() && SetStartDumyData()) return Load();
  if (GameManager::Inst) LoadStageScene();
}

/// False when there is nobody to fight against; then nothing is booked.
bool MainBattle_Pvp::SetStartDumyData() {
  Account& account = *Account::Inst;
  opponent = CurrentRanking;
  opponentAccount = opponent ? opponent->GetAcount() : nullptr;
  if (!opponentAccount) return false;
  auto log = std::make_shared<PvpBattleLog>();
  // Only the summary part is copied from the opponent. His place is kept in BattleRanking_ThisUse,
  // so ranking is cleared.
  static_cast<RankingSummary&>(*log) = *opponent;
  log->ranking = 0;
  log->BattleRanking_Mine = account.pvp->MyPvPRankingInfo ? account.pvp->MyPvPRankingInfo->ranking : 0;
  log->BattleRanking_ThisUse = opponent->ranking;
  log->CurrentTime = TimeControl::Secs();
  log->team = *opponent->team;
  log->TeamAttack = opponent->getTeamAttack();
  for (auto& [id, hero] : *opponentAccount->characters) {
    log->CharacterGrade[id] = hero->Grade();
    log->CharacterCostume[id] = hero->costume;
  }
  NewBattleLog = log;
  // Sent before the first blow with BattleResult still at its default of -1, so a fight that is
  // broken off stays a defeat. NewBattleLog holds on to the same record for Book.
  account.pvp->AsyncPvPData(std::move(log), true);
  return true;
}

void MainBattle_Pvp::Load() {
  SetBattleStatus(STAGE_STATE::IDLE);
  RemoveAll();
  BackGroundSet(arena);
  remain = SheetList::Inst->dic_CONST->PvP_Time;
  TakeParty(SceneList::PvP, *Account::Inst->pvp->team);
  ClearAiValue();
  int level = Account::Inst->accountLV->CurrentLV;
  // Takes the first row at or above the player's level, in the order of the sheet; past the end
  // the last row stays. With rows for 10 and 20, level 15 gets 20, and so does level 25. Both
  // teams are built with this row, so it must be chosen before InitPC and InitOpponent.
  for (auto& row : SheetList::Inst->dic_AccountLv->Values()) {
    adjust = &row;
    if (row.AccountLevel >= level) break;
  }
  InitPC(true);
  InitOpponent();
  // Until now update leaves the fight alone: IsOut calls an empty side beaten, which would end it
  // at once.
  isLoaded = true;
  if (!UICtrl::Inst) return;
  UICtrl::Inst->StartStackPanel(UI_PANEL::QX_PvPInfoPanel,
                                {UI_PANEL::QX_BottomPanel, UI_PANEL::QX_PvPMainPanel, UI_PANEL::QX_SeverNotifi});
  startRoutine(TellTheScreen());
}

/// Its countdown begins the fight.
Routine MainBattle_Pvp::TellTheScreen() {
  while (!UICtrl::Inst->IsActivePanel(UI_PANEL::QX_PvPMainPanel)) co_await nextFrame();
  GameEventSubject::SendGameEvent(PVP_UPDATE, opponent->nick.empty() ? "Unknown" : opponent->nick);
}

// --- Who fights ------------------------------------------------------------------------------------------------------

AppUnitPc* MainBattle_Pvp::CreatePC(int idx) {
  // InitPC casts what comes back to PvpPcUnit, so whatever class is created here must derive from
  // it.
  if (IsLeapingHero(idx)) return BaseUnit::CreateObject<PvpPcSpineMoveUnit>(idx, *this);
  return BaseUnit::CreateObject<PvpPcUnit>(idx, *this);
}

namespace {

/// Brings a hero to his place. Nobody comes without a point to stand on.
GameUnit* Enter(PvpPcUnit& hero, Character& owned, const StatusDetail& bonuses, int place,
                const Excel::AccountLv* adjust, MainBattle& battle) {
  hero.CustomSpawn(place);
  auto record = std::make_shared<AppDataPvpPc>(owned, bonuses, SheetList::Inst->dic_PvPCorrect->Of(place), adjust);
  hero.Init(std::move(record), battle, true);
  return &hero;
}

}  // namespace

void MainBattle_Pvp::InitPC(bool) {
  Account& account = *Account::Inst;
  auto bonuses = Status_Calculator::ClacStatus(account).characters;
  int place = 0;
  PlayerMaxHP = 0;
  for (int id : CreateUnitList()) {
    // Counted before anybody is skipped, so heroes behind a gap keep their own places: in the team
    // {7, -1, 9} hero 9 enters at place 3.
    place++;
    Character* owned = account.characters->TryGetValue(id);
    if (!owned || !GetSpawnPvpOpponent(place)) continue;
    auto* hero = static_cast<PvpPcUnit*>(CreatePC(id));
    PlayerMaxHP += Enter(*hero, *owned, bonuses[id], place, adjust, *this)->Data().Final_MaxHp();
  }
  PlayerCurrentHP = PlayerMaxHP;
}

void MainBattle_Pvp::InitOpponent() {
  auto bonuses = Status_Calculator::ClacStatus(*opponentAccount).characters;
  int place = 0;
  EnemyMaxHP = 0;
  EnemyTeamPosition.clear();
  for (int id : *opponent->team) {
    place++;
    // Reserved first and overwritten only when the hero really enters, so that index place - 1
    // fits the places of the pattern. The team {7, -1, 9} with 9 not owned leaves {7, -1, -1}.
    EnemyTeamPosition.push_back(noHero);
    Character* owned = opponentAccount->characters->TryGetValue(id);
    if (!owned || !GetSpawnPvpOpponent(place)) continue;
    PvpPcUnit* hero = nullptr;
    if (IsLeapingHero(id))
      hero = BaseUnit::CreateObject<PvpNpcSpineMoveUnit>(id, *this);
    else
      hero = BaseUnit::CreateObject<PvpNpcUnit>(id, *this);
    EnemyMaxHP += Enter(*hero, *owned, bonuses[id], place, adjust, *this)->Data().Final_MaxHp();
    EnemyTeamPosition.back() = id;
  }
  EnemyCurrentHP = EnemyMaxHP;
}

// --- The fight -------------------------------------------------------------------------------------------------------

/// A side of which nobody stands or falls any more has lost, whatever the clips of its heroes have told.
bool MainBattle_Pvp::IsOut(UNIT_GENERIC side) const {
  // Unlike Side, this does not ask for isDieUnit: a hero who is still falling holds the end back.
  // A decoy does not.
  for (GameUnit& unit : ctrlList.GetUnit(side))
    if (unit.GetDummyType() == UNIT_DUMMY_TYPE::NONE) return false;
  return true;
}

void MainBattle_Pvp::update() {
  MainBattle::update();
  if (!isLoaded || isEnd) return;
  bool isOver = Standing(UNIT_GENERIC::PC_UNIT) == 0 || Standing(UNIT_GENERIC::NPC_UNIT) == 0;
  // The result is fixed with the last blow, while GameEnd waits until IsOut agrees. What changes
  // in between no longer counts.
  if (isOver && State == STAGE_STATE::BATTLE) Book();
  if (IsOut(UNIT_GENERIC::PC_UNIT) || IsOut(UNIT_GENERIC::NPC_UNIT)) GameEnd();
}

void MainBattle_Pvp::BattleState_BATTLE() {
  // One step drives both the clock and the pattern, so a changed time scale keeps them together:
  // 0.02 seconds at scale 2 count as 0.04 for both.
  double step = double(TimeControl::CurrentDeltaTime) * TimeScale();
  remain -= step;
  PvPAISkilControl(step);
  if (remain > 0) return;
  remain = 0;
  GameEnd();
}

void MainBattle_Pvp::ClearAiValue() {
  PvPAISkilCurrentTime = 0;
  CurrentAiPartten = 0;
  isFirstDelayCoolTime = false;
  auto patterns = SheetList::Inst->dic_PvPAI->Values();
  int count = int(SheetList::Inst->dic_PvPAI->Count());
  selectAiPartten = count ? &*std::next(patterns.begin(), BaseUnit::RandonSeed().range(0, count)) : nullptr;
}

/// One step a frame at most. A step that means nobody fires nothing.
void MainBattle_Pvp::PvPAISkilControl(double step) {
  if (!selectAiPartten || selectAiPartten->AISkillTiming.empty()) return;
  PvPAISkilCurrentTime += step;
  // The first delay passes once in a fight. The time then starts again from 0, so the moments
  // count from its end: with a delay of 3 and moments {2, 5}, skills come due at 5 and 8 seconds.
  if (!isFirstDelayCoolTime) {
    if (PvPAISkilCurrentTime < SheetList::Inst->dic_CONST->PvPAISkillCoolTime) return;
    isFirstDelayCoolTime = true;
    PvPAISkilCurrentTime = 0;
  }
  auto& places = selectAiPartten->AICharPosID;
  auto& moments = selectAiPartten->AISkillTiming;
  if (PvPAISkilCurrentTime < moments[CurrentAiPartten]) return;
  // A pattern with more moments than places yields place 0, which means nobody, as does a place
  // beyond the team.
  int place = CurrentAiPartten < places.size() ? places[CurrentAiPartten] : 0;
  int id = place >= 1 && place <= int(EnemyTeamPosition.size()) ? EnemyTeamPosition[std::size_t(place - 1)] : noHero;
  // The step is used up whether or not its hero can fire. After the last one the pattern begins
  // anew without the first delay: moments {2, 5} repeat about every 5 seconds.
  if (++CurrentAiPartten >= moments.size()) {
    CurrentAiPartten = 0;
    PvPAISkilCurrentTime = 0;
  }
  if (id < 0) return;
  for (GameUnit& unit : ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
    if (auto* hero = dynamic_cast<PvpNpcUnit*>(&unit); hero && !hero->isDieUnit && hero->Data().Idx() == id)
      hero->CallSkillAttack();
}

MainBattle_Pvp::Sum MainBattle_Pvp::Side(UNIT_GENERIC side) const {
  Sum sum;
  for (GameUnit& unit : ctrlList.GetUnit(side)) {
    if (unit.isDieUnit || unit.GetDummyType() != UNIT_DUMMY_TYPE::NONE) continue;
    sum.standing++;
    sum.hp += unit.NowHP;
  }
  return sum;
}

void MainBattle_Pvp::UpdateNPCUNIT_HP() {
  PlayerCurrentHP = Side(UNIT_GENERIC::PC_UNIT).hp;
  EnemyCurrentHP = Side(UNIT_GENERIC::NPC_UNIT).hp;
  hasDamagedSomeOne = true;
  GameEventSubject::SendGameEvent(UNIT_UPDATE_TOTAL_HP, false);
}

// --- The end ---------------------------------------------------------------------------------------------------------

int MainBattle_Pvp::Result() const {
  Sum mine = Side(UNIT_GENERIC::PC_UNIT), his = Side(UNIT_GENERIC::NPC_UNIT);
  // Numbers go before HP: two heroes with 10 HP together beat one with 1000. HP decides only
  // between equal numbers, and equal HP makes a tie.
  if (mine.standing != his.standing) return mine.standing > his.standing ? 1 : -1;
  return mine.hp == his.hp ? 0 : mine.hp > his.hp ? 1 : -1;
}

/// With the last blow: the game may end while somebody still falls.
void MainBattle_Pvp::Book() {
  // Reached from update at the last blow and again from GameEnd; the second call must neither
  // report nor count the quest twice.
  if (std::exchange(isBooked, true)) return;
  UpdateNPCUNIT_HP();
  outcome = Result();
  if (!Account::isSetInst()) return;
  Account& account = *Account::Inst;
  NewBattleLog->BattleResult = outcome;
  account.GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_047, 1, 0);
  account.pvp->AsyncPvPData(NewBattleLog, false);
}

void MainBattle_Pvp::GameEnd() {
  // The clock, a beaten side and the END and FAIL states all lead here, and only the first to come
  // may start the result screen.
  if (std::exchange(isEnd, true)) return;
  Book();
  SetBattleStatus(STAGE_STATE::IDLE);
  SetTimeScale();
  RemoveProjecTile();
  if (!Account::isSetInst()) return;
  Account& account = *Account::Inst;
  account.characters->ResetCoolTimeBase(SceneList::PvP, 0);
  account.shops->ResetShopBuff();
  startRoutine(ShowResult(outcome));
}

/// The judge raises his flag first, and meanwhile the server counts.
Routine MainBattle_Pvp::ShowResult(int result) {
  // Shared with the callback, which may still run when this routine is gone.
  auto isShown = std::make_shared<bool>(false);
  auto* ground = BackGroundObj ? BackGroundObj->find<PvPBackGround>() : nullptr;
  if (ground && result != 0) {
    ground->BattleEnd(result, [isShown] { *isShown = true; });
    co_await until([isShown] { return *isShown; });
  }
  // Counted from the end of the flag and in real seconds, so neither the time scale nor a silent
  // server holds the screen back longer.
  double latest = world().time().real + longestReport;
  while (Account::isSetInst() && Account::Inst->pvp->IsCounting() && world().time().real < latest) co_await nextFrame();
  if (UICtrl::Inst)
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_PvPResultPanel, {result, NewBattleLog->BattleRanking_Mine,
                                                          NewBattleLog->BattleRanking_ThisUse, TimeControl::Secs()});
}

void MainBattle_Pvp::OnConfirmGiveUp() {
  // Nothing is booked here: the log sent at the beginning already counts as a defeat.
  if (Account::isSetInst()) Account::Inst->shops->ResetShopBuff();
  LoadStageScene();
}

void MainBattle_Pvp::LoadStageScene() { GameManager::Inst->LoadMainScene(); }
