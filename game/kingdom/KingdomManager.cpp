/*
 * Keeps the player's record on both ladders, pays for victories and stores the result. A fight is
 * booked from CKStatus::Now: BookVictory collects the prizes, takes the ticket, moves the record
 * on and saves once at the end. The party is kept in two lists, those who go and those sent home,
 * which Chosen joins again for the lobby and the save.
 */
#include "game/kingdom/KingdomManager.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/SaveNow.h"
#include "game/hud/result/FightPrizes.h"
#include "game/kingdom/CKRewardBonus.h"
#include "game/kingdom/KingdomLadder.h"
#include "game/kingdom/KingdomTables.h"

bool Kingdom::CanElevateLv(GAME_MODE ladder) const {
  // Compares with the number of floors, so it relies on their being numbered from 1 without a gap.
  return curLv <= lastClearLv && curLv < KingdomLadder(ladder).Count();
}

bool Kingdom::TryLvUp(GAME_MODE ladder) {
  if (!IsFirstCall()) return false;
  lastClearLv = curLv;
  // The cellar has no part in this log.
  if (ladder != GAME_MODE::Basement && FirebaseManager::Inst) FirebaseManager::Inst->ClearNineSnakeLog(lastClearLv);
  if (CanElevateLv(ladder)) curLv++;
  return true;
}

std::vector<int> Kingdom::Chosen() const {
  std::vector<int> party = *joins;
  // With places {1001, -1} and 1002 sent home from the second, the result is {1001, 1002}. If 1002
  // has meanwhile been put elsewhere he is not added twice.
  for (std::size_t i = 0; i < std::min(party.size(), sentHome.size()); i++)
    if (party[i] < 0 && !std::ranges::count(party, sentHome[i])) party[i] = sentHome[i];
  return party;
}

void Kingdom::LetIn(const std::vector<int>& banned) {
  constexpr int nobody = -1;
  *joins = Chosen();
  sentHome.assign(joins->size(), nobody);
  // The swap moves the hero to sentHome and leaves -1 in his place, so the others keep theirs.
  for (std::size_t i = 0; i < joins->size(); i++)
    if (std::ranges::count(banned, (*joins)[i])) std::swap((*joins)[i], sentHome[i]);
}

void Kingdom::ChooseExisting(GAME_MODE ladder) {
  KingdomLadder floors(ladder);
  // An empty sheet gives 0 as its highest, and floors begin at 1.
  if (!floors.Stage(curLv)) curLv = std::max(floors.Highest(), 1);
}

KingdomManager::KingdomManager(std::string key, const engine::Map& userData) : KingdomManager(std::move(key)) {
  engine::Map stored = userData;
  // A party that is no list is replaced by an empty one before Load reads it.
  if (auto* party = stored.find("_bj"); party && !party->isList()) stored.set("_bj", engine::List());
  Load(stored);
}

void KingdomManager::Fields(StoredFields& stored) {
  // Whoever stays at home today goes to other floors again, also after a restart.
  auto party = [&](const char* key, Kingdom& ladder) {
    const std::vector<int> chosen = ladder.Chosen();
    std::vector<int> kept = chosen;
    stored(key, kept);
    // Storing leaves `kept` alone, so the live party stays without those sent home; loading
    // changes it and the list is taken over.
    if (kept != chosen) *ladder.joins = std::move(kept);
  };
  stored.AsText("_m", kingdom.lastClearLv);
  stored.AsText("_c", kingdom.curLv);
  party("_j", kingdom);
  stored("_i", initMonth);
  stored.AsText("_bm", basement.lastClearLv);
  stored.AsText("_bc", basement.curLv);
  party("_bj", basement);
}

void KingdomManager::BookVictory() {
  CKStatus& floor = CKStatus::Now;
  // The flag falls before anything is paid, so a second call ends here.
  if (!std::exchange(floor.isFought, false)) return;
  Kingdom& record = Of(floor.mode);
  // IsFirstCall and TryLvUp judge by curLv, which may have been changed since the fight began.
  record.curLv = floor.Stage;
  std::vector<RewardItem> items = CKRewards(floor.mode, floor.Stage, 1);
  // Asked before TryLvUp, after which the floor counts as cleared.
  const Excel::KingdomReward* prize =
      record.IsFirstCall() ? KingdomLadder(floor.mode).FirstReward(floor.Stage) : nullptr;
  if (prize) items.emplace_back(prize->EventType, prize->Class_Type, prize->RewardCount);
  floor.hasFirstPrize = prize;
  Account::Inst->prizes->Give(items);
  Account::Inst->TryUseTicket(REWARD_TYPE::CK_Ticket);
  record.TryLvUp(floor.mode);
  SaveNow();
}

void KingdomManager::BookSkips(int count) {
  CKStatus::Now.hasFirstPrize = false;
  Account::Inst->prizes->Give(CKRewards(CKStatus::Now.mode, CKStatus::Now.Stage, count));
  for (int i = 0; i < count; i++) Account::Inst->TryUseTicket(REWARD_TYPE::CK_Ticket);
  SaveNow();
}

void KingdomManager::InitMonthFirstDay() {
  constexpr int done = 300;
  if (initMonth == done) return;
  // Stored as `_i`, so a restart does not begin the ladder again. The cellar and the party are
  // left alone.
  initMonth = done;
  kingdom.lastClearLv = 0;
  kingdom.curLv = 1;
  UpdateFlagSet();
}
