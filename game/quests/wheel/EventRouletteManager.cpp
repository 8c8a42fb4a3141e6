/*
 * Keeps the player's runs of wheel days and pays their prizes. Initialize reads the stored
 * documents and joins them to the sheets; TryGetValue then settles days that have passed, looks
 * for a run that still goes on and otherwise begins a new one. The days it hands out draw their
 * spins and send their prize themselves. Changes are queued with WithNextSave, so they reach the
 * store together with the account's next save. The days hold bare pointers into the sheets, which
 * the manager keeps alive through its shared pointer.
 */
#include "game/quests/wheel/EventRouletteManager.h"

#include <charconv>

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/Game.h"
#include "game/core/text/NJson.h"
#include "game/core/time/TimeControl.h"
#include "game/services/mail/MailBoxManager.h"
#include "game/tables/sheets/SheetList.h"

TABLE(EventRoulette_Main)
TABLE(EventRoulette_Group)

namespace {

/// Midnight of the game's calendar, so many days after the day that holds a moment.
std::int64_t StartOfDay(std::int64_t time, int days) {
  // The days are added before the time is cut off. At 15:00, 0 days gives the midnight that has
  // passed and 1 the coming one.
  return TimeControl::BaseTime.AddSeconds(time).AddDays(days).Date() - TimeControl::BaseTime;
}

std::string DocumentOf(int run) {
  return fmt::format("{}/{}/{}", FirebaseManager::Inst->Origin(), EventRouletteManager::sEventRoulette, run);
}

/// The day and its spins, as two fields of the run's document.
void Write(RouletteStatus& day, Map& to) {
  // The group is the key: group 12 fills the fields "12" and "SpinCount12". Two days of one run
  // must therefore not share a group, or one would overwrite the other.
  std::string group = std::to_string(day.CurrentGroup);
  to.set(group, StoredFields::Write(day));
  List spins;
  for (RouletteView& spin : day.SpinData) spins.push_back(StoredFields::Write(spin));
  to.set(EventRouletteManager::sSpinText + group, std::move(spins));
}

// The path is built now, but the fields are written when the account is next saved. Merging leaves
// the other days of the document as they are.
void Save(int run, Map fields) {
  Account::Inst->WithNextSave([path = DocumentOf(run), fields = std::move(fields)](cloud::Transaction& documents) {
    documents.merge(path, fields);
  });
}

}  // namespace

// --- a day -----------------------------------------------------------------------------------------------------------

void RouletteView::Fields(StoredFields& stored) {
  stored("viewTime", viewTime);
  stored("ViewReward", ViewReward);
  // The price is stored by its name. The same lines serve reading and writing: when reading, the
  // stored name replaces this one and is turned back, and an unknown name becomes NONE.
  std::string price = NameOf(UsePrice);
  stored("UsePrice", price);
  UsePrice = RewardTypeOf(price).value_or(REWARD_TYPE::NONE);
  stored("UseValue", UseValue);
}

// The number of days, the spins and the sheet pointers are not among these fields; Stored fills
// them in after reading.
void RouletteStatus::Fields(StoredFields& stored) {
  stored("Day", Day);
  stored("Received", Received);
  stored("CurrentGroup", CurrentGroup);
  stored("StartDate", StartDate);
  stored("EndDate", EndDate);
  stored("isLastData", isLastData);
  stored("isEnableTime", isEnableTime);
  stored("ReceiveTime", ReceiveTime);
  stored("ReceiveItem", ReceiveItem);
}

void RouletteStatus::Store() {
  Map fields;
  Write(*this, fields);
  Save(CurrentSheet->idx, std::move(fields));
}

int RouletteStatus::SpinCount(REWARD_TYPE price) const {
  return int(std::ranges::count(SpinData, price, &RouletteView::UsePrice));
}
int RouletteStatus::SpinsLeft(REWARD_TYPE price) const {
  // Whatever is not DIAMOND is measured against the limit for ads.
  int most = price == REWARD_TYPE::DIAMOND ? CurrentSheet->RouletteGemCount : CurrentSheet->RouletteAdCount;
  // A newer sheet may allow fewer spins than were already made, so the difference is kept from
  // going below 0.
  return std::max(most - SpinCount(price), 0);
}
int RouletteStatus::SpinPrice() const {
  // Just the spins paid in diamonds raise the price. With a base of 30 and a step of 20 the first
  // costs 30, the second 50.
  return CurrentSheet->RoulettePriceBase + SpinCount(REWARD_TYPE::DIAMOND) * CurrentSheet->RoulettePriceAdd;
}
int RouletteStatus::IndexOf(int reward) const {
  auto found = std::ranges::find(GroupSheet, reward, &Excel::EventRoulette_Group::idx);
  return found == GroupSheet.end() ? -1 : int(found - GroupSheet.begin());
}

int RouletteStatus::PlaceOf(const std::vector<std::uint64_t>& weights, std::uint64_t number) {
  std::uint64_t sum = 0;
  // Weights 3, 0, 2 give the sums 3, 3, 5: numbers 0 to 3 stop at place 0 and number 4 at place 2.
  // A weight of 0 behind the first place is never hit, since the sum does not grow there.
  for (std::size_t place = 0; place < weights.size(); place++)
    if ((sum += weights[place]) >= number) return int(place);
  return int(weights.size()) - 1;
}

/// Without any weight all have equal chances.
int RouletteStatus::GetRandomIdx() const {
  // Needs at least one prize. GetCurrent and ReceivedRouletteData both turn away a day without
  // prizes.
  std::vector<std::uint64_t> weights;
  std::uint64_t total = 0;
  for (auto* row : GroupSheet) total += weights.emplace_back(row->EventRouletteRatio);
  Random& random = Game::World().random().looks;
  return total ? PlaceOf(weights, random.bits() % total) : random.range(0, int(weights.size()));
}

void RouletteStatus::isOpenRoulettePanel() {
  // The first opening within the day is the one that counts, so opening the panel again stores
  // nothing.
  if (Holds(isEnableTime)) return;
  isEnableTime = TimeControl::Secs();
  Store();
}

void RouletteStatus::Spin(REWARD_TYPE UsePrice, int UseValue) {
  // Marks the day as opened, without which ReceivedRouletteData would not pay, even for a spin
  // made without the panel.
  isOpenRoulettePanel();
  int place = GetRandomIdx();
  // The prize is settled here, before anything is shown. The newest spin goes to the end, where
  // the payment looks for it.
  SpinData.push_back({TimeControl::Secs(), GroupSheet[std::size_t(place)]->idx, UsePrice, UseValue});
  Store();
}

/// A prize that the sheets no longer know is drawn anew.
void RouletteStatus::ReceivedRouletteData() {
  if (Received || !Holds(isEnableTime) || GroupSheet.empty()) return;
  int place = SpinData.empty() ? -1 : IndexOf(SpinData.back().ViewReward);
  auto& prize = *GroupSheet[std::size_t(place < 0 ? GetRandomIdx() : place)];
  // Set before the letter goes out, so that a second call returns at the top. The mark is queued
  // for the same save of the account.
  Received = true;
  ReceiveTime = TimeControl::Secs();
  ReceiveItem = prize.idx;
  Store();
  MailBoxManager::Mail mail;
  mail.MailName = MailBoxManager::NewMailName(fmt::format("ROULETTE_{}", CurrentGroup));
  mail.title = prize.EventRouletteMailTitle.Text;
  mail.body = prize.EventRouletteMailBody.Text;
  mail.items = {prize.Reward()};
  Account::Inst->mailBox->SendMailForce(std::move(mail));
}

/// Newer sheets may lack the prizes of a run that goes on: such a day has no wheel.
RouletteStatus* EventRouletteData::GetCurrent(std::int64_t cur) {
  auto found = std::ranges::find_if(statuses, [cur](auto& day) { return day.Holds(cur) && !day.GroupSheet.empty(); });
  return found == statuses.end() ? nullptr : &*found;
}

// --- all runs --------------------------------------------------------------------------------------------------------

EventRouletteManager::EventRouletteManager() : tables(Excel::SheetList::Inst) {}

Task<> EventRouletteManager::Initialize() {
  auto account = Account::Inst;  // which keeps this one
  std::string collection = fmt::format("{}/{}", FirebaseManager::Inst->Origin(), sEventRoulette);
  for (auto& [id, fields] : co_await FirebaseManager::Inst->Cloud().documents().find(collection)) {
    int run = 0;
    // An id that does not begin with a number, or that names no row of the sheet, is passed over.
    auto [end, error] = std::from_chars(id.data(), id.data() + id.size(), run);
    auto* row = error == std::errc() ? tables->dic_EventRoulette_Main->TryGetValue(run) : nullptr;
    if (row) RouletteData[run] = Stored(*row, fields);
  }
  // While the documents were loading, another account may have taken the place of this one. Prizes
  // go to the mailbox of the current account, so they would then reach the wrong player.
  if (account == Account::Inst) ReceivePassedDays(TimeControl::Secs());
}

/// What cannot be read is left out. It must not keep the player from signing in.
template <class T>
static void ReadInto(std::vector<T>& records, const Map& stored) {
  T record;
  try {
    StoredFields::Read(stored, record);
    // Reached only when the whole record was read, so a half-filled one never gets into the list.
    records.push_back(std::move(record));
  } catch (const std::exception& error) {
    log::warning("a part of the bonus wheel cannot be read: {}", error.what());
  }
}

EventRouletteData EventRouletteManager::Stored(const Excel::EventRoulette_Main& row, const Map& document) const {
  EventRouletteData run;
  // A day and its spins are separate fields and may come in either order. The spins therefore wait
  // here under their group, "SpinCount12" under "12", until the days are complete.
  std::map<std::string, std::vector<RouletteView>> spins;
  std::string_view spinText = sSpinText;
  for (auto& [key, value] : document) {
    if (key == "StartRouletteDate") {
      NJson::FromValue(value, run.StartRouletteDate);
    } else if (key == "EndRouletteDate") {
      NJson::FromValue(value, run.EndRouletteDate);
    } else if (key.starts_with(spinText) && value.isList()) {
      for (auto& spin : value.list())
        if (spin.isMap()) ReadInto(spins[key.substr(spinText.size())], spin.map());
    } else if (value.isMap()) {
      ReadInto(run.statuses, value.map());
    }
  }
  std::ranges::sort(run.statuses, {}, &RouletteStatus::Day);
  for (RouletteStatus& day : run.statuses) {
    day.CurrentSheet = &row;
    day.TotalEventCount = int(run.statuses.size());
    day.GroupSheet = tables->dic_EventRoulette_Group->Group(day.CurrentGroup);
    day.SpinData = std::move(spins[std::to_string(day.CurrentGroup)]);
    // Two spins in the same second keep their stored order; this matters because the last one
    // decides the prize.
    std::ranges::stable_sort(day.SpinData, {}, &RouletteView::viewTime);
  }
  return run;
}

// A group without prizes takes up no day. With three groups of which the second is empty, the run
// has days 0 and 1, without a gap in the calendar.
EventRouletteData EventRouletteManager::NewRun(const Excel::EventRoulette_Main& row, std::int64_t now) const {
  EventRouletteData run;
  run.StartRouletteDate = now;
  for (int group : row.RouletteGroupID) {
    auto prizes = tables->dic_EventRoulette_Group->Group(group);
    if (prizes.empty()) continue;
    RouletteStatus& day = run.statuses.emplace_back();
    day.Day = int(run.statuses.size()) - 1;
    day.CurrentGroup = group;
    day.StartDate = StartOfDay(now, day.Day);
    // The same second is the start of the next day. GetCurrent takes the first day that fits, so
    // it still counts as the older one.
    day.EndDate = StartOfDay(now, day.Day + 1);
    day.GroupSheet = std::move(prizes);
    day.CurrentSheet = &row;
  }
  for (RouletteStatus& day : run.statuses) day.TotalEventCount = int(run.statuses.size());
  if (!run.statuses.empty()) run.statuses.back().isLastData = true;
  run.EndRouletteDate = StartOfDay(now, int(run.statuses.size()));
  return run;
}

/// Also those of a run that is over.
void EventRouletteManager::ReceivePassedDays(std::int64_t now) {
  for (auto& [id, run] : RouletteData)
    for (RouletteStatus& day : run.statuses)
      if (day.EndDate < now) day.ReceivedRouletteData();
}

RouletteStatus* EventRouletteManager::TryGetValue() {
  std::int64_t now = TimeControl::Secs();
  // The pointer leads into the list of days inside the map. It stays good as long as that list is
  // not changed in size or replaced.
  if (CurrentData && CurrentData->Holds(now)) return CurrentData;
  CurrentData = nullptr;
  ReceivePassedDays(now);
  auto& runs = *tables->dic_EventRoulette_Main;
  // A run under way goes first. If its day has no wheel, the answer is none, and no other run is
  // begun meanwhile.
  for (auto& [id, row] : runs)
    if (auto mine = RouletteData.find(id); mine != RouletteData.end())
      if (auto& run = mine->second; run.StartRouletteDate <= now && now <= run.EndRouletteDate)
        return CurrentData = run.GetCurrent(now);
  for (auto& [id, row] : runs) {
    // A record of any age counts as played, so a run begins once at most, and a breaker works even
    // after its own days are over.
    auto isPlayed = [this](int other) { return RouletteData.contains(other); };
    if (now < row.Start_date || now > row.End_date || isPlayed(id)) continue;
    if (std::ranges::any_of(row.RouletteBreakerIndex, isPlayed)) continue;
    EventRouletteData run = NewRun(row, now);
    if (run.statuses.empty()) return nullptr;
    Map document{{"StartRouletteDate", run.StartRouletteDate}, {"EndRouletteDate", run.EndRouletteDate}};
    for (RouletteStatus& day : run.statuses) Write(day, document);
    // Must come before the run is moved into the map, as the document is written from it.
    Save(id, std::move(document));
    // GetCurrent is asked on the run in the map, not on the local one, whose days would be gone
    // after the return.
    return CurrentData = (RouletteData[id] = std::move(run)).GetCurrent(now);
  }
  return nullptr;
}
