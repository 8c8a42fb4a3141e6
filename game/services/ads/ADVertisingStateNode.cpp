/*
 * Counts the ad views of each place and decides whether another is allowed. No timer runs:
 * UpdateLastUpdateTime works out from the clock what has come back whenever a count is read,
 * raised, stored or loaded. ADVertisingStateNode keeps the states by type and index, makes them on
 * demand and turns them into stored maps and back.
 */
#include "game/services/ads/ADVertisingStateNode.h"

#include <charconv>

#include "game/core/time/TimeControl.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_PART(ADVertisingStateNode);

// --- one place -------------------------------------------------------------------------------------------------------

AdState::AdState(Excel::ADType type, int index) : AdType(type), Index(index), recent_dt(PastMoment::Now()) {
  auto tables = Excel::SheetList::Inst;
  auto* row = tables && tables->dic_AdManager ? tables->dic_AdManager->TryGetValue(type, index) : nullptr;
  if (!row) return;
  AdManager = *row;
  Max = row->ViewMaxCount;
}

void AdState::Fields(StoredFields& stored) {
  if (!stored.IsReading()) UpdateLastUpdateTime(true);
  stored("curcnt", count);
  stored("recent_dt", recent_dt);
  stored("TotalViewCount", TotalViewCount);
  stored("LastChargeTime", LastChargeTime);
  if (stored.IsReading()) UpdateLastUpdateTime(false);
}

/// Views come back one by one, and all of them with a new day. When the last one is back, the pause between two views
/// begins anew, as it does in the morning.
void AdState::UpdateLastUpdateTime(bool updateNetWork) {
  std::int64_t now = TimeControl::Secs();
  if (recent_dt.IsToday()) {
    // Max is tested first: without a row it is -1 and AdManager is empty.
    if (Max < 1 || count < 1 || AdManager->ChargeTime < 1) return;
    // Three views, the first at 12:00, with a ChargeTime of 3600: at 13:30 back is 5400 / 3600 =
    // 1, so count falls to 2 and LastChargeTime moves to 13:00. The half hour left over counts
    // towards the next one.
    std::int64_t back = (now - LastChargeTime) / AdManager->ChargeTime;
    if (back < 1) return;
    if (back < count) {
      count -= int(back);
      LastChargeTime = LastChargeTime + back * AdManager->ChargeTime;
      if (updateNetWork) FireBaseStorageControl::UpdateFlagSet();
      return;
    }
  }
  recent_dt = LastChargeTime = now;
  count = 0;
  if (updateNetWork) FireBaseStorageControl::UpdateFlagSet();
}

int AdState::curcnt() {
  UpdateLastUpdateTime(true);
  return count;
}

bool AdState::IsViewable() {
  if (!AdManager) return false;
  if (Max < 1) return true;
  UpdateLastUpdateTime(true);
  // With a ViewInterval of 300 and a view at 12:00:00, 12:04:59 is refused and 12:05:00 passes.
  if (AdManager->ViewInterval >= 1 && TimeControl::Secs() < recent_dt + AdManager->ViewInterval) return false;
  return count < Max;
}

void AdState::UpViewCnt() {
  // Has to run before recent_dt is set: with that on today, a new day would go unnoticed and
  // yesterday's views would still count.
  UpdateLastUpdateTime(false);
  recent_dt = PastMoment::Now();
  // Only the first view starts the charge; later ones wait behind it.
  if (count == 0) LastChargeTime = recent_dt;
  count++;
  TotalViewCount++;
  FireBaseStorageControl::UpdateFlagSet();
}

// --- all of them -----------------------------------------------------------------------------------------------------

ADVertisingStateNode::ADVertisingStateNode(std::string key, const engine::Map& userData)
    : ADVertisingStateNode(std::move(key)) {
  for (auto& [name, places] : userData) {
    auto type = Excel::ADTypeOf(name);
    if (!type || !places.isMap()) continue;
    // Makes the entry even if no place follows, so the type is written again, if only as an empty
    // map.
    Data[*type];
    for (auto& [indexText, stored] : places.map()) {
      int index = 0;
      auto [end, error] = std::from_chars(indexText.data(), indexText.data() + indexText.size(), index);
      if (error == std::errc() && stored.isMap()) StoredFields::Read(stored.map(), GetAdStateNode(*type, index));
    }
  }
}

/// A place that no sheet knows any longer is not stored.
engine::Map ADVertisingStateNode::GetAllData() {
  engine::Map all;
  for (auto& [type, places] : Data) {
    engine::Map stored;
    for (auto& [index, state] : places)
      if (state.Max >= 0) stored.set(std::to_string(index), StoredFields::Write(state));
    all.set(Excel::NameOf(type), std::move(stored));
  }
  return all;
}

AdState& ADVertisingStateNode::GetAdStateNode(Excel::ADType type, int index) {
  // A std::map does not move its elements, so a pointer from isViewAdState survives later
  // insertions.
  return Data[type].try_emplace(index, type, index).first->second;
}

bool ADVertisingStateNode::isViewAdState(Excel::ADType type, int index, AdState*& state) {
  state = &GetAdStateNode(type, index);
  return state->IsViewable();
}
