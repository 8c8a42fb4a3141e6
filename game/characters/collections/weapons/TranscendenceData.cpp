/*
 * Draws the weapons on offer for a day and counts what was done with them. The candidates are the
 * pool of the draw: SetCandidates has to fill it, and weapons at the top have to leave it, before
 * TryRefresh may draw. Done then books each success, and Init and GetAllData carry the state
 * through the stored account, without the pool.
 */
#include "game/characters/collections/weapons/TranscendenceData.h"

#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/core/UnitID.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

using Excel::SheetList;

void TranscendenceData::SetCandidates() {
  constexpr int firstOwn = 1000;  // the ids below belong to nobody
  // A weapon joins the pool only if its type, added to the base id, gives a hero whom the sheet
  // knows.
  for (auto& row : SheetList::Inst->dic_Arms->Values())
    if (row.ID >= firstOwn && SheetList::Inst->dic_Character->ContainsKey(row.Type + App::Enum::UnitID::RuzoRazirIvi))
      candidates[row.Grade].push_back(row.ID);
}

void TranscendenceData::RemoveCandidate(int weapon) {
  for (auto& [grade, weapons] : candidates) std::erase(weapons, weapon);
}

void TranscendenceData::TryRefresh() {
  // On the same day nothing changes, so this may be called as often as one likes.
  if (lastRefreshTime.IsToday()) return;
  ForceRefresh();
  lastRefreshTime = PastMoment::Now();
  transcendenceCount = priceRefreshCount = adRefreshCount = 0;
}

// Leaves the day's counts alone: a new draw within the day gives back no attempts. It does empty
// the disableList, so a weapon that went beyond earlier can do so again.
void TranscendenceData::ForceRefresh() {
  picked.clear();
  weaponId.clear();
  disableList.clear();
  for (int i = 0; i < Offers; i++) {
    int grade = SheetList::Inst->dic_ArmsGradeRatio->GetRandomArmsGrade(picked, candidates);
    int weapon = grade == -1 ? -1 : SheetList::Inst->dic_ArmsListRatio->GetArmsId(grade, candidates, picked);
    // An empty offer is kept as -1, so the list has four entries after every draw.
    weaponId.push_back(weapon);
    if (weapon != -1) picked[grade].push_back(weapon);
  }
  account.UpdateCall = true;
}

bool TranscendenceData::CanTranscendence(int weapon) const {
  // Counts of 0 to 4 let another one through; the fifth success ends the day.
  return transcendenceCount < MostADay && std::ranges::find(disableList, weapon) == disableList.end();
}

void TranscendenceData::Done(int weapon, int level) {
  transcendenceCount++;
  disableList.push_back(weapon);
  // At level 3 it leaves the pool for later draws; the present offer stays as drawn.
  if (level == TopLevel) RemoveCandidate(weapon);
}

engine::Map TranscendenceData::GetAllData() const {
  return {{"weaponId", NJson::ToValue(weaponId)}, {"Time", lastRefreshTime.Secs()},
          {"price", priceRefreshCount},           {"ad", adRefreshCount},
          {"count", transcendenceCount},          {"disableList", NJson::ToValue(disableList)}};
}

/// What does not fit is 0: a day's offers are no reason to lose an account.
void TranscendenceData::Init(const engine::Map& stored) {
  engine::Map opened = StoredFields::Opened(stored);
  auto read = [&](const char* key, auto& field) {
    const engine::Value* value = opened.find(key);
    // A missing key leaves the field as it was; only a value of the wrong kind resets it.
    if (value && !NJson::FromValue(*value, field)) field = {};
  };
  read("weaponId", weaponId);
  std::int64_t refreshed = 0;
  read("Time", refreshed);
  // Without a stored time this is 0, which is not today, so the next TryRefresh draws and counts
  // anew.
  lastRefreshTime = refreshed;
  read("price", priceRefreshCount);
  read("ad", adRefreshCount);
  read("count", transcendenceCount);
  read("disableList", disableList);
}
