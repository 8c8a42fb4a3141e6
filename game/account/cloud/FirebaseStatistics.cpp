// Which milestones the makers hear of.
#include "engine/cloud/Stats.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/core/time/TimeControl.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"

namespace {

/// The stage that a wave belongs to.
std::optional<int> StageOf(int wave) {
  // A wave that the table lacks gives no stage, which StageClearLog takes as a reason to send
  // nothing.
  const auto* row = Excel::SheetList::Inst->dic_StageData->TryGetValue(wave);
  return row ? std::optional(row->STAGE_ID()) : std::nullopt;
}

}  // namespace

// The play time goes along as a double under "play_time". Without an account the event still goes
// out, but with no parameter.
void FirebaseManager::SendLog(std::string name) {
  std::optional<cloud::Stats::Parameter> played;
  if (Account::Inst) played = {"play_time", double(Account::Inst->loopStageNum->CurrentPlayTime())};
  Cloud().stats().log(std::move(name), std::move(played));
}

void FirebaseManager::SendStageResultLog(std::string data) {
  Cloud().stats().log("StageResult", cloud::Stats::Parameter{"Data", std::move(data)});
}

// The number sent is one less than the count: 2 characters make Character_get1 and 10 make
// Character_get9, while 1 and 11 send nothing.
void FirebaseManager::GetCharacterLog(int charCount) {
  if (charCount >= 2 && charCount <= 10) SendLog(fmt::format("Character_get{}", charCount - 1));
}

void FirebaseManager::GetCostumeLog() {
  int count = Account::Inst->costumeMap->Count();
  if (count <= 10) SendLog(fmt::format("Costume_get{}", count));
}

void FirebaseManager::ClearDungeonLog(int level) {
  if (level <= 10) SendLog(fmt::format("Dungeon_step{}", level));
}

void FirebaseManager::ClearEventDungeonLog(int level) {
  if (level <= 10) SendLog(fmt::format("EventDungeon_step{}", level));
}

void FirebaseManager::ClearNineSnakeLog(int level) {
  if (level <= 10) SendLog(fmt::format("NineSnake_floor{}", level));
}

// `level` is a wave here, not a stage; the event carries the stage that StageOf finds for it.
void FirebaseManager::StageClearLog(int level) {
  constexpr int milestones[] = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 15, 20, 25, 30, 40, 45, 50, 100, 200, 300, 400, 500};
  constexpr std::int64_t firstDay = 86400;  // seconds
  // A stage is over when the next wave belongs to another one. Both rows must exist, so the last
  // wave of the table sends nothing.
  auto stage = StageOf(level), next = StageOf(level + 1);
  if (!stage || !next || *stage == *next) return;  // the stage goes on
  if (std::find(std::begin(milestones), std::end(milestones), *stage) == std::end(milestones)) return;
  // On the first day both events go out. Exactly 86400 seconds after the account was made, only
  // Stage_clear is left.
  if (TimeControl::Secs() - Account::Inst->accountLV->GetCreateAccountTime() < firstDay)
    SendLog(fmt::format("Day1_clearstage{}", *stage));
  SendLog(fmt::format("Stage_clear{}", *stage));
}
