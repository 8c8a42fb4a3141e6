/*
 * Ties both roulette ladders to their sheets, draws the guests and carries the whole state to and
 * from the account. A new account only sizes its lists; a stored one is read first, then repaired
 * where levels are missing, opened further if the sheet has grown, and only then sized. That order
 * matters, because the length of the stored lists tells how many levels the ladder had when it was
 * saved.
 */
#include "game/dungeons/RouletteDungeon.h"

#include "engine/frame/World.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/Game.h"
#include "game/core/UnitID.h"
#include "game/dungeons/LenientField.h"
#include "game/dungeons/RouletteTables.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

using App::Enum::UnitID::HukJo;
using Excel::SheetList;

/// Tests may do without the sheet.
template <class Table>
static const Excel::RouletteDungeonData* RowOf(const std::shared_ptr<Table>& table, int level) {
  return table ? table->TryGetValue(level) : nullptr;
}
template <class Table>
static int CountOf(const std::shared_ptr<Table>& table) {
  return table ? int(table->Count()) : 0;
}

// --- the ladder of the event -----------------------------------------------------------------------------------------

int EventRouletteLadder::LevelCount() const { return CountOf(SheetList::Inst->dic_EventRouletteDungeonData); }
const Excel::RouletteDungeonData* EventRouletteLadder::Row(int level) const {
  return RowOf(SheetList::Inst->dic_EventRouletteDungeonData, level);
}
int EventRouletteLadder::TryGetHelper(int) const { return HukJo; }
void EventRouletteLadder::ClearLog(int level) const {
  if (FirebaseManager::Inst) FirebaseManager::Inst->ClearEventDungeonLog(level);
}

// --- that of the dungeon ---------------------------------------------------------------------------------------------

int RouletteDungeon::LevelCount() const { return CountOf(SheetList::Inst->dic_RouletteDungeonData); }
const Excel::RouletteDungeonData* RouletteDungeon::Row(int level) const {
  return RowOf(SheetList::Inst->dic_RouletteDungeonData, level);
}
void RouletteDungeon::ClearLog(int level) const {
  if (FirebaseManager::Inst) FirebaseManager::Inst->ClearDungeonLog(level);
}

int RouletteDungeon::TryGetHelper(int level) const {
  return level >= 1 && level <= int(RouletteHelperList.size()) ? RouletteHelperList[std::size_t(level) - 1] : 0;
}

void RouletteDungeon::ResetRouletteHelper(int level) {
  if (level < 1) return;
  if (int(RouletteHelperList.size()) < level) RouletteHelperList.resize(std::size_t(level));
  // A list that already reaches further keeps its length; only this level's guest is forgotten.
  RouletteHelperList[std::size_t(level) - 1] = 0;
}

std::vector<int> RouletteDungeon::Guests(bool owned) {
  using Heroes = Excel::CharacterDic;
  std::vector<int> ids;
  for (int id : SheetList::Inst->dic_Character->Keys())
    if (id != Heroes::TouchAttackIdx && id != Heroes::BarricadeIndex &&
        (!owned || Account::Inst->characters->ContainsKey(id)))
      ids.push_back(id);
  return ids;
}

int RouletteDungeon::SetHelper(int level) {
  constexpr int anybodyFrom = 20;
  // Collected by the first call, whatever its level, and then kept: a hero won later does not join
  // the draw below level 20 while this object lives.
  if (chCandidatesUnder20.empty()) chCandidatesUnder20 = Guests(true);
  // This also grows the list to the level, which the write at the end relies on. If nobody can be
  // drawn, the level is left with 0, no guest.
  ResetRouletteHelper(level);
  const std::vector<int> candidates = level < anybodyFrom ? chCandidatesUnder20 : Guests(false);
  if (level < 1 || candidates.empty()) return 0;
  int place = Game::World().random().looks.range(0, int(candidates.size()));
  return RouletteHelperList[std::size_t(level) - 1] = candidates[std::size_t(place)];
}

// --- storing ---------------------------------------------------------------------------------------------------------

RouletteDungeon::RouletteDungeon(std::string baseKey)
    : FireBaseStorageControl(std::move(baseKey)), currentEventTarget(HukJo) {
  // LevelCount is virtual and pure in the base, so the lists can be sized here at the earliest,
  // not in the constructor of RouletteLadder.
  FillLists();
  Event.FillLists();
}

RouletteDungeon::RouletteDungeon(std::string baseKey, const engine::Map& userData)
    : FireBaseStorageControl(std::move(baseKey)), currentEventTarget(0) {
  RouletteLadder* ladders[] = {this, &Event};
  for (auto* ladder : ladders) ladder->MaxLevel = ladder->NowLevel = 0;  // what is missing follows from the other
  Load(userData);
  for (auto* ladder : ladders) {
    // With only "_c":7 stored, MaxLevel is still 0 and becomes 7. With neither stored, both become
    // 1, so NowLevel has to be settled first.
    if (ladder->NowLevel == 0) ladder->NowLevel = 1;
    if (ladder->MaxLevel == 0) ladder->MaxLevel = ladder->NowLevel;
  }
  // Must come before FillLists, which would stretch the lists to the present ladder and hide that
  // it has grown.
  OpenGrownLadder();
  FillLists();
  if (currentEventTarget != HukJo) {
    currentEventTarget = HukJo;
    Event.MaxLevel = Event.NowLevel = 1;
    // FillLists only lengthens, so the old results have to go before it puts zeros in their place.
    Event.RouletteResultList.clear(), Event.RouletteFirstRewardList.clear();
  }
  Event.FillLists();
}

/// Who had won the last level before others were added goes on with the first of them.
void RouletteDungeon::OpenGrownLadder() {
  int known = int(RouletteResultList.size());
  // With 20 stored results, a sheet of 25 and level 20 won, MaxLevel goes from 20 to 21. An empty
  // list opens nothing, since level 0 is never won.
  if (known < LevelCount() && IsFirstRewardAcquired(known) && !IsFirstRewardAcquired(known + 1)) NowLevel = ++MaxLevel;
}

// The same list serves reading and writing. The keys are the stored format: under another name, a
// field of an existing account would no longer be found.
void RouletteDungeon::Fields(StoredFields& stored) {
  stored("_m", MaxLevel);
  stored("_c", NowLevel);
  stored("_r", RouletteResultList);
  stored("_f", RouletteFirstRewardList);
  stored("_h", RouletteHelperList);
  stored("_em", Event.MaxLevel);
  stored("_ec", Event.NowLevel);
  stored("_er", Event.RouletteResultList);
  stored("_ef", Event.RouletteFirstRewardList);
  // A guest that cannot be read counts as 0, which is not HukJo, so the event begins anew instead
  // of the whole load failing.
  LenientField(stored, "_et", currentEventTarget);
  StoneDay::Fields(stored);
}
