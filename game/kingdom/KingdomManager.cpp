#include "game/kingdom/KingdomManager.h"

#include <algorithm>

#include "game/account/cloud/FirebaseManager.h"
#include "game/kingdom/KingdomLadder.h"

bool Kingdom::CanElevateLv(GAME_MODE ladder) const {
  return curLv <= lastClearLv && curLv < KingdomLadder(ladder).Count();
}

bool Kingdom::TryLvUp(GAME_MODE ladder) {
  if (!IsFirstCall()) return false;
  lastClearLv = curLv;
  if (ladder != GAME_MODE::Basement && FirebaseManager::Inst) FirebaseManager::Inst->ClearNineSnakeLog(lastClearLv);
  if (CanElevateLv(ladder)) curLv++;
  return true;
}

void Kingdom::ChooseExisting(GAME_MODE ladder) {
  KingdomLadder floors(ladder);
  if (!floors.Stage(curLv)) curLv = std::max(floors.Highest(), 1);
}

KingdomManager::KingdomManager(std::string key, const engine::Map& userData) : KingdomManager(std::move(key)) {
  engine::Map stored = userData;
  if (auto* party = stored.find("_bj"); party && !party->isList()) stored.set("_bj", engine::List());
  Load(stored);
}

void KingdomManager::Fields(StoredFields& stored) {
  stored.AsText("_m", kingdom.lastClearLv);
  stored.AsText("_c", kingdom.curLv);
  stored("_j", *kingdom.joins);
  stored("_i", initMonth);
  stored.AsText("_bm", basement.lastClearLv);
  stored.AsText("_bc", basement.curLv);
  stored("_bj", *basement.joins);
}

void KingdomManager::InitMonthFirstDay() {
  constexpr int done = 300;
  if (initMonth == done) return;
  initMonth = done;
  kingdom.lastClearLv = 0;
  kingdom.curLv = 1;
  UpdateFlagSet();
}
