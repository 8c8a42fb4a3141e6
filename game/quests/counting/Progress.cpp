// What is stored of the player's progress, and how it grows.
#include <algorithm>
#include <limits>

#include "game/account/FireBaseStorageControl.h"
#include "game/core/text/NJson.h"
#include "game/quests/counting/Achievement.h"
#include "game/quests/counting/DailyQuestMap.h"
#include "game/quests/counting/Quests.h"
#include "game/tables/sheets/SheetList.h"

using Excel::AchievementDic;
using Excel::SheetList;

namespace {

void Mark(bool updateNetwork) {
  if (updateNetwork) FireBaseStorageControl::UpdateFlagSet();
}

// Adds in 64 bits, because an overflowing int is undefined, and stops at the limits: 2147483647
// and 5 stay 2147483647.
int Sum(int one, int other) {
  using Int = std::numeric_limits<int>;
  return int(std::clamp<std::int64_t>(std::int64_t(one) + other, Int::min(), Int::max()));
}

}  // namespace

// --- achievements ----------------------------------------------------------------------------------------------------

void Achievement::Fields(StoredFields& stored) {
  stored.AsText("_v", _v);
  stored.AsText("_l", _l);
  stored.AsText("_c", _c);
  // A negative count can come from storage, and is raised to 0 only when reading.
  if (stored.IsReading()) _v = std::max(_v, 0);
}

int Achievement::value(const Excel::Achievement& row) const {
  // For steps _c holds the thresholds already paid: 30 reached with 10 paid leaves 20.
  return AchievementDic::IsStep(row.Type) ? Sum(_v, -_c) : _v;
}

bool Achievement::CanReceive(const Excel::Achievement& row) const {
  // HasNext must come first, as it keeps the index inside both lists.
  return row.HasNext(_l) && value(row) >= row.Ach_Level[std::size_t(_l)];
}

void Achievement::UpdateAddCount(int value, bool updateNetwork) {
  _v = Sum(_v, value);
  Mark(updateNetwork && value != 0);
}

bool Achievement::UppendCount(int value, bool updateNetwork) {
  // An unchanged total asks for no save, so a report made while saving does not cause another.
  if (_v == value) return false;
  _v = value;
  Mark(updateNetwork);
  return true;
}

void Achievement::SetNextLevel(int value, bool updateNetwork) {
  // For counts that are added up: the threshold is used up, and 60 less 10 carries 50 on. The
  // caller must not pass more than _v.
  _v -= value, _l++;
  Mark(updateNetwork);
}

void Achievement::SetAppendNextLevel(bool updateNetwork, int c) {
  // For totals: the next report overwrites _v, so a subtraction there would be lost, and the price
  // is added up in _c instead.
  _l++, _c = Sum(_c, c);
  Mark(updateNetwork);
}

int AchievementMap::GetReceiveItem() const {
  if (!SheetList::Inst) return 0;
  return int(std::ranges::count_if(Data, [&table = *SheetList::Inst->dic_Achievement](auto& entry) {
    // Progress whose row is no longer in the table is skipped.
    auto* row = table.TryGetValue(entry.first);
    return row && entry.second.CanReceive(*row);
  }));
}

// --- the quests of a day ---------------------------------------------------------------------------------------------

namespace {

const Excel::DailyQuestDic* Quests() { return SheetList::Inst ? SheetList::Inst->dic_DailyQuest.get() : nullptr; }

}  // namespace

void DailyQuest::ForceSet(int value, State type, bool updateNetwork) {
  _v = value, _s = type;
  Mark(updateNetwork);
}

DailyQuestMap::DailyQuestMap(const engine::Map& objDic) {
  for (auto& [key, value] : objDic) {
    int id = 0;
    std::int64_t began = 0;
    // Besides the moment under "_T", each key must be a number with a map as its value; anything
    // else throws.
    if (key == "_T" ? !NJson::FromValue(value, began) : !value.isMap() || !NJson::FromValue(engine::Value(key), id))
      throw StoredFields::Error(key + ": no such quest of a day");
    if (key == "_T")
      _T = began;
    else
      StoredFields::Read(value.map(), Data[id]);
  }
  // Runs after reading, so stored quests of an earlier day are dropped and quests that were not
  // stored are added.
  Init(false);
}

engine::Map DailyQuestMap::GetAllData() {
  engine::Map all{{"_T", _T.Secs()}};
  for (auto& [id, quest] : Data) all.set(std::to_string(id), StoredFields::Write(quest));
  return all;
}

void DailyQuestMap::Init(bool NetworkUpdate) {
  if (_T == 0) _T = PastMoment::Now();
  // A reset fills the quests itself; otherwise just the missing ones are added.
  if (!ResetCurrentTime(NetworkUpdate)) DataResetting();
  // Comes last, since it counts the states of the others.
  FinalDailyQuestObjectSet(NetworkUpdate);
}

bool DailyQuestMap::ResetCurrentTime(bool NetworkUpdate) {
  if (_T.IsToday()) return false;
  _T = PastMoment::Now();
  // Must precede the filling, which keeps entries that exist.
  Data.clear();
  DataResetting();
  Mark(NetworkUpdate);
  return true;
}

void DailyQuestMap::DataResetting() {
  if (!Quests()) return;
  for (int id : Quests()->Keys()) Data.try_emplace(id);
}

/// One report may complete several quests at once, so more than it asks for count, too.
void DailyQuestMap::FinalDailyQuestObjectSet(bool updateNetwork) {
  using enum DailyQuest::State;
  auto* row = Quests() ? Quests()->FinalDailyQuest : nullptr;
  if (!row) return;
  DailyQuest& last = Data[row->Idx];
  // Once it can be claimed or has been, it stays so; going on could make a claimed reward
  // claimable again. Being idle here, it also does not count itself.
  if (last.state() != Idle) return;
  int done = int(std::ranges::count_if(Data, [](auto& entry) { return entry.second.state() != Idle; }));
  auto state = done >= row->QuestParameter ? RewardGetEnable : Idle;
  // Writes only a difference, so repeated calls ask for no save.
  if (done != last.value() || state != last.state()) last.ForceSet(done, state, updateNetwork);
}

int DailyQuestMap::GetReceiveItem() const {
  return int(std::ranges::count_if(
      Data, [](auto& entry) { return entry.second.state() == DailyQuest::State::RewardGetEnable; }));
}
