/*
 * Counts the tickets of each kind as free ones, which grow back up to a maximum, and bought ones
 * on top. There is no timer: reading, adding and using go through UpdateRemainTime first, which
 * compares the clock with the moment from DueMoment and lets grow what is due. Changes to the live
 * account raise its update flag, and raid tickets are logged as well. TicketBaseMap loads the
 * stored kinds, lets them grow quietly and then fills in the missing ones.
 */
#include "game/shop/TicketBaseMap.h"

#include <limits>
#include <stdexcept>

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_PART(TicketBaseMap);

namespace {

/// Copied: an account may outlive the tables that it was made with.
Excel::ContentPrice RowOf(REWARD_TYPE type) {
  auto tables = Excel::SheetList::Inst;
  auto* row = tables && tables->dic_ContentPrice ? tables->dic_ContentPrice->TryGetValue(int(type)) : nullptr;
  // Missing sheets, a missing ContentPrice sheet and a missing row all end here, so no ticket
  // exists without its rules.
  if (!row) throw std::invalid_argument(fmt::format("잘못된 Ticket Type 입니다 - {}", NameOf(type)));
  return *row;
}

/// What does not fit becomes the nearest number that does.
int Clamped(std::int64_t number) {
  return int(std::clamp<std::int64_t>(number, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}
int Clamped(const BigIntegerExtend& number) {
  constexpr int most = std::numeric_limits<int>::max();
  // The comparisons come first, so ToLong is asked just for numbers that fit an int.
  return number > most ? most : number < -most ? -most : Clamped(number.ToLong());
}

}  // namespace

// --- one kind --------------------------------------------------------------------------------------------------------

TicketBase::TicketBase(REWARD_TYPE ticketType) : desc(RowOf(ticketType)), baseTicket(desc.Max), _g(PastMoment::Now()) {}

void TicketBase::Fields(StoredFields& stored) {
  constexpr int absent = -1;
  // A field that is not stored keeps the value it has, so reading starts from known ones. The -1
  // shows afterwards whether baseTicket was there.
  if (stored.IsReading()) {
    baseTicket = absent;
    PriceTicket = 0;
    TotalUseCount = 0;
    _g = 0;
  }
  stored.AsText("baseTicket", baseTicket);
  if (stored.IsReading() && baseTicket == absent) {
    // An older form held a single count: up to the maximum they are free ones.
    baseTicket = 0;
    // With a maximum of 5, an old count of 3 becomes 3 free ones, and 8 becomes 8 bought ones and
    // no free one. This has to come before PriceTicket is read: the old form lacks that field, so
    // the value set here stays.
    stored("_c", PriceTicket);
    if (PriceTicket <= desc.Max) baseTicket = std::exchange(PriceTicket, 0);
  }
  stored.AsText("PriceTicket", PriceTicket);
  stored("_g", _g);
  stored("TotalUseCount", TotalUseCount);
}

int TicketBase::Count() {
  UpdateRemainTime(true);
  // Added in 64 bits, because 5 free ones and the largest int of bought ones would overflow.
  return Clamped(std::int64_t(baseTicket) + PriceTicket);
}
int TicketBase::GetBaseCount() {
  UpdateRemainTime(true);
  return baseTicket;
}
std::int64_t TicketBase::Remain() { return UpdateRemainTime(true); }

std::string TicketBase::TicketString() {
  UpdateRemainTime(true);
  std::string text = fmt::format("{}/{}", baseTicket, desc.Max);
  return PriceTicket < 1 ? text : fmt::format("{}[00FF7C](+{})[-]", text, PriceTicket);
}

void TicketBase::AddTicket(const BigIntegerExtend& count) {
  UpdateRemainTime(true);
  // Clamped twice: first the gift, which may be far beyond an int, then the sum.
  int added = Clamped(count);
  PriceTicket = Clamped(std::int64_t(PriceTicket) + added);
  FireBaseStorageControl::UpdateFlagSet();
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_UPDATEASSET, desc.Index);
  // Comes after the change, because the log also stores the new counts.
  SetLog(added, true);
}

void TicketBase::UseTicketCount() {
  // Has to come before the clock is restarted below, or a ticket that was already due would be
  // lost.
  UpdateRemainTime(true);
  (baseTicket >= 1 ? baseTicket : PriceTicket)--;
  // Each use restarts the wait: with one hour per ticket, a use after half an hour makes it a full
  // hour again.
  _g = TimeControl::Secs();
  TotalUseCount++;
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_UPDATEASSET, desc.Index);
  FireBaseStorageControl::UpdateFlagSet();
  SetLog(-1, false);
}

/// Lets grow back what is due. `CallNetwork`: the account is live. Answers the seconds until the next one, 0 when none
/// is to come.
std::int64_t TicketBase::UpdateRemainTime(bool CallNetwork) {
  if (!GrowsBack()) return 0;
  std::int64_t now = TimeControl::Secs(), remaining = DueMoment(CallNetwork) - now;
  // At the due second itself the answer is 0 and nothing grows yet. That happens from the next
  // second on.
  if (remaining >= 0) return remaining;
  int before = baseTicket;
  // A negative Recover_Time stands for a daily refill: 1 of 5 becomes 5. A positive one gives a
  // single ticket, 1 becomes 2, however long nobody has looked.
  baseTicket = desc.Recover_Time < 0 ? desc.Max : baseTicket + 1;
  _g = now;
  // While an account loads, growth is neither logged nor marked as a change.
  if (!CallNetwork) return 0;
  SetLog(baseTicket - before, false);
  FireBaseStorageControl::UpdateFlagSet();
  return 0;
}

std::int64_t TicketBase::DueMoment(bool CallNetwork) const {
  if (desc.Recover_Time > 0) return _g + desc.Recover_Time;
  DateTime today = TimeControl::UTCNOW().Date(), last = _g.Date();
  // The midnight after the last use or growth, in seconds since BaseTime like _g.
  std::int64_t due = last.AddDays(1) - TimeControl::BaseTime;
  // When the last use was on an earlier day, midnight has already made them due and the seasons
  // need no look.
  if (REWARD_TYPE(desc.Index) != REWARD_TYPE::Raid_Ticket || !CallNetwork || last != today) return due;
  // Raid tickets are full again whenever a season opens or closes, too.
  std::int64_t latest = _g;
  // The latest of today's moments after _g wins, even if it is still to come: with 14:00 and
  // 18:00, tickets used at noon wait for 18:00. Once they have grown, _g lies behind it and it
  // does not count again.
  for (std::int64_t moment : Account::Inst->Raid->SeasonMoments())
    if (moment > latest && TimeControl::BaseTime.AddSeconds(moment).Date() == today) latest = moment;
  return latest > _g ? latest : due;
}

/// For support: every raid ticket that comes or goes.
void TicketBase::SetLog(int GetCount, bool isPrice) {
  if (REWARD_TYPE(desc.Index) != REWARD_TYPE::Raid_Ticket) return;
  auto user = FirebaseManager::Inst ? FirebaseManager::Inst->User() : std::nullopt;
  if (!user) return;
  std::int64_t now = TimeControl::Secs();
  // The random tail keeps apart two entries of the same second.
  FirebaseManager::Inst->Cloud()
      .documents()
      .set(fmt::format("{}/RAID_TICKET_LOG/{}_{}", *user, now, AccountLevel::RandomString(5)),
           {{"GetCount", GetCount},
            {"priceTicket", PriceTicket},
            {"baseTicket", baseTicket},
            {"TotalUseTicket", TotalUseCount},
            {"Time", now},
            {"isPriceValue", isPrice}})
      .forget();
}

// --- all kinds -------------------------------------------------------------------------------------------------------

TicketBaseMap::TicketBaseMap(std::string baseKey) : FireBaseStorageControl(std::move(baseKey)) { FirstSetTicket(); }

TicketBaseMap::TicketBaseMap(std::string baseKey, const engine::Map& userData)
    : FireBaseStorageControl(std::move(baseKey)) {
  // Fields asks for NameOf of each kind, so the data is put under that name. Keys that are no
  // reward type are dropped.
  engine::Map known;
  for (auto& [key, ticket] : userData)
    if (auto type = RewardTypeOf(key)) {
      Ticket.try_emplace(*type, *type);
      known.set(NameOf(*type), ticket);
    }
  // Reads just the kinds that are in Ticket already, which is why the loop above makes them first.
  Load(known);
  for (auto& [type, ticket] : Ticket) ticket.UpdateRemainTime(false);
  // Comes after loading, so kinds without stored data are not read over and stay full.
  FirstSetTicket();
}

void TicketBaseMap::FirstSetTicket() {
  for (REWARD_TYPE type : kinds)
    if (!Ticket.contains(type)) Ticket.try_emplace(type, type);
}

void TicketBaseMap::Fields(StoredFields& stored) {
  for (auto& [type, ticket] : Ticket) stored(NameOf(type), ticket);
}

TicketBase* TicketBaseMap::TryGetValue(REWARD_TYPE type) {
  auto found = Ticket.find(type);
  return found == Ticket.end() ? nullptr : &found->second;
}
