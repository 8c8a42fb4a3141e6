// Rules of the account that span several of its parts.
#include "engine/frame/Routine.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/combat/stats/Status_Calculator.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/quests/AchievementManager.h"
#include "game/run/RunStageNum.h"
#include "game/shop/TicketBaseMap.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/heroes/Abilities.h"
#include "game/tables/heroes/SkillCosts.h"
#include "game/tables/sheets/SheetList.h"

using Excel::SheetList;

namespace {

/// The action that the use of a ticket counts as.
std::optional<AchievementManager::State> ActionOf(REWARD_TYPE ticketType) {
  switch (ticketType) {
    case REWARD_TYPE::DUNGEON_TICKET:
      return AchievementManager::Battle_Dungeon;
    case REWARD_TYPE::PVP_TICKET:
      return AchievementManager::Battle_PvP;
    case REWARD_TYPE::CK_Ticket:
      return AchievementManager::Battle_Elevator;
    default:
      return {};
  }
}

/// Draws a row by its share of all ratios; none when they add up to 0.
template <class Rows>
auto Drawn(Rows&& rows) -> decltype(&*std::begin(rows)) {
  int sum = 0;
  for (auto& row : rows) sum += row.Ratio;
  int drawn = Game::World().random().looks.range(0, sum);
  for (auto& row : rows)
    if ((drawn -= row.Ratio) < 0) return &row;
  return nullptr;
}

template <class Passives>
int RandomPassive(const Passives& passives) {
  auto* ratio = Drawn(SheetList::Inst->dic_AbilityGradeRatio->Values());
  int grade = ratio ? ratio->AbilityGrade : 1;
  auto* passive =
      Drawn(passives.Values() | std::views::filter([grade](auto& row) { return row.AbilityGrade == grade; }));
  return passive ? passive->Idx : 1;
}

}  // namespace

// --- tickets ---------------------------------------------------------------------------------------------------------

int Account::GetTicketCount(REWARD_TYPE ticketType) {
  TicketBase* kind = ticket->TryGetValue(ticketType);
  return kind ? kind->Count() : 0;
}

bool Account::TryUseTicket(REWARD_TYPE ticketType) {
  if (GetTicketCount(ticketType) < 1) return false;
  ticket->TryGetValue(ticketType)->UseTicketCount();
  if (auto action = ActionOf(ticketType)) Inst->achievement->UpdateQuestData(*action, 1, -1, true);
  return true;
}

// --- the way through the stages --------------------------------------------------------------------------------------

/// A stored area that does not exist becomes the first. Answers whether it was one.
bool Account::RepairRunArea() {
  if (accountLV->runAreaStageType >= 1 && accountLV->runAreaStageType <= 5) return true;
  accountLV->SetRunAreaType(1);
  return false;
}

RunStageNum& Account::RunTrack() {
  RepairRunArea();
  return RunStageNum::Of(*this, accountLV->runAreaStageType);
}

/// Does the same to the track that is being played, of whichever kind.
template <class F>
auto Account::OnTrack(F action) {
  return GameManager::IsRun() ? action(RunTrack()) : action(*loopStageNum);
}

int Account::GetMaxClearStage() {
  return OnTrack([](auto& track) { return track.MaxClearStage; });
}
int Account::GetCurrentStage() {
  return OnTrack([](auto& track) { return track.CurrentStage; });
}
int Account::GetTakedStageMaxRewardStep() {
  return OnTrack([](auto& track) { return track.TakedStageMaxRewardStep; });
}
void Account::TakeRewardStageIndex() {
  OnTrack([](auto& track) { track.TakeRewardStageIndex(); });
}
void Account::ChangeStage(int idx) {
  OnTrack([idx](auto& track) { track.ChangeStage(idx); });
}
void Account::SetDieRollBackStageId() {
  OnTrack([](auto& track) { track.SetDieRollBackStageId(); });
}
void Account::UpdateMaxRun(bool isWin) { RunTrack().UpdateMaxStage(isWin); }

void Account::SetBossStage(int stageID) {
  bool known = RepairRunArea();
  RunTrack().SetBossStage(known ? stageID : -1);
}

// --- stats -----------------------------------------------------------------------------------------------------------

void Account::ModifyStats() {
  statsAsked = true;
  if (statusUpdate) return;
  statusUpdate = true;
  GameManager::Inst->start(CalculateStats(shared_from_this()));
}

Routine Account::CalculateStats(std::shared_ptr<Account> account) {
  // Whatever still waits for an answer holds this. A request goes with its answer, with an answer that failed, and
  // unanswered when a scene change drops the battle's work: none of them may keep stats from being calculated again.
  std::shared_ptr<bool> served;
  do {
    served = std::make_shared<bool>(false);
    Status_Calculator::AddCalcStatus(*account, [account, served](auto characters, auto bonuses) {
      account->charStatus = std::move(characters);
      account->AccountState = std::move(bonuses);
      account->statsAsked = false;
      *served = true;
    });
    for (auto& [id, character] : *account->characters)
      if (character->Tag) Status_Calculator::AddCalcStatus(*character->Tag, [served](Status_Unit&) {});
    co_await until([&served] { return served.use_count() == 1; });
  } while (!*served);

  AccountLevel::UpdateGoldLevel(*account);
  bool again = account->statsAsked;  // something has changed since the bonuses were calculated
  account->UpdateInvoke();
  if (again) account->ModifyStats();
}

void Account::UpdateInvoke() {
  statusUpdate = false;
  GameEventSubject::SendGameEvent(GameEventType::CHARACTER_STATUS_UPDATE);
}

// --- draws and look-ups ----------------------------------------------------------------------------------------------

int Account::GetRandomCharAbilityPassiveIndex() { return RandomPassive(*SheetList::Inst->dic_AbilityPassiveList); }
int Account::GetRandomCostumeAbilityPassiveIndex() {
  return RandomPassive(*SheetList::Inst->dic_AbilityPassiveList_Costume);
}

const Excel::ActiveSkillUnlock* Account::GetS2_ActiveSkillUnlock(int skillID) {
  for (auto& row : SheetList::Inst->dic_ActiveSkillUnlock->Values())
    if (row.GroupID == skillID) return &row;
  return nullptr;
}

const Excel::ActiveSkillLvUp* Account::GetS2_ActiveSkillLvUp(int unitID, int skillID) {
  Character* character = Inst->characters->TryGetValue(unitID);
  if (!character) return nullptr;
  auto level = character->active.find(std::to_string(skillID));
  if (level == character->active.end()) return nullptr;
  for (auto& row : SheetList::Inst->dic_ActiveSkillLvUp->Values())
    if (row.GroupID == skillID && row.SkillLv == level->second) return &row;
  return nullptr;
}
