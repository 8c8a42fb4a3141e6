/*
 * Builds the player's account from stored data, puts it in service and takes it out again. One
 * table of places drives saving, loading and creating the parts, so these agree on keys and
 * members. AccountSetAsync loads the parts found in the document, and CreateAccountAsync then
 * makes the rest and brings them up to date. InitDataAsync needs those parts: it makes the account
 * the current one, and GoLive starts its saving on events until ReleaseAccountEvent. Steps that
 * wait for the server check afterwards that the session is still the same.
 */
#include "game/account/Account.h"

#include <algorithm>
#include <stdexcept>

#include "game/account/LastDocument.h"
#include "game/account/NotifiCation.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/Game.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/start/AppMainTitle.h"
#include "game/dungeons/DungeonRankingControl.h"
#include "game/guild/GuildControl.h"
#include "game/quests/AchievementManager.h"
#include "game/quests/AttendEventManager.h"
#include "game/quests/wheel/EventRouletteManager.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/run/skills/Season2SkillCooltimeControl.h"
#include "game/services/chat/ChattingControl.h"
#include "game/services/mail/MailBoxManager.h"
#include "game/services/playtime/AdvertAttendent.h"
#include "game/shop/monthly/MonthlyManager.h"

namespace {

FORGET(Account::AccountInstRelease);

// Registering and unregistering both walk this list, so an event added here is handled at both
// ends.
constexpr GameEventType saveEvents[] = {
    GameEventType::Firebase_Data_ForceUpdate, GameEventType::FirebaseData_NotRedis_ForceUpdate,
    GameEventType::FirebaseData_ForceUpdate_DiceUseResult, GameEventType::FirebaseData_ForceUpdate_ShowBoxOpenResult};

/// Stands in the scene whose battle still points at an old account, and goes with it.
struct OldAccount : Component {
  // Shared ownership keeps the old account alive at least as long as this component.
  std::shared_ptr<Account> account;
};

}  // namespace

struct Account::Place {
  // The class name finds the maker in AccountPartClass; the key finds the part in the document.
  const char *className, *key;
  int created;  ///< its place in the order in which a new account makes them
  const char* shown;
  // Returns the account's own pointer by reference, so one function serves both to read a part and
  // to replace it.
  std::unique_ptr<FireBaseStorageControl>& (*of)(Account&);
};

/// In the order of the document.
const std::vector<Account::Place>& Account::Places() {
  // The included list expands PART once for each entry. The lambdas capture nothing, which lets
  // them be stored as plain function pointers.
  static const std::vector<Place> all{
#define PART(Class, member, key, created, shown) \
  {#Class, key, created, shown, [](Account& account) -> auto& { return account.member.part; }},
#include "game/account/AccountParts.inc"
  };
  return all;
}

Account::Account() = default;
Account::~Account() {
  // The flag is set only by GoLive. An account that never got that far may lack the parts which
  // the release dereferences, and one already released is not released twice.
  if (isOnAutoUpdate) ReleaseAccountEvent();
}

void Account::AccountInstRelease() {
  // Released explicitly, since others may still share the account and dropping this pointer need
  // not destroy it.
  if (Inst) Inst->ReleaseAccountEvent();
  Inst = nullptr;
  InstDataSet = false;
}

void Account::ReleaseAccountEvent() {
  isOnAutoUpdate = false;
  mailBox->ReleaseListen();
  Raid->ReleaseListen();
  Chatting->DisConnectUser();
  Notifi->ReleaseFCMControl();
  // The pair of object and method has to be the same one that GoLive registered.
  for (GameEventType kind : saveEvents) GameEventSubject::UnregisterHandler(kind, {this, &Account::HandleGameEvent});
  // The list is emptied before the waiting stores are told that they failed, so whatever finish
  // sets off does not change the list being walked.
  for (auto& one : std::exchange(awaitedStores, {})) one.finish(false);
}

// --- the parts -------------------------------------------------------------------------------------------------------

std::vector<FireBaseStorageControl*> Account::TotalStorage() {
  std::vector<FireBaseStorageControl*> stored;
  // Parts not made yet and parts without a BaseKey are left out; the latter are not stored.
  for (const Place& place : Places())
    if (auto& part = place.of(*this); part && !part->BaseKey.empty()) stored.push_back(part.get());
  return stored;
}

engine::Map Account::GetAllData() {
  engine::Map all;
  for (FireBaseStorageControl* part : TotalStorage()) {
    // If the next steps throw, this text still names the part that was being worked on.
    AppMainTitle::ErrorMsg = fmt::format("GetAllData {} ...", part->BaseKey);
    if (part == accountLV.get()) continue;  // it is written on its own
    // Two parts under one key would overwrite each other's data, so this stops the save instead.
    if (all.contains(part->BaseKey)) throw std::logic_error("dictionary already contain key " + part->BaseKey);
    LastDocument::KeepNumbers(part->BaseKey, all.set(part->BaseKey, part->GetAllData()));
  }
  return all;
}

// Null means either that the key is unknown or that its part has not been made yet.
FireBaseStorageControl* Account::PartOf(std::string_view key) {
  auto place = std::ranges::find(Places(), key, &Place::key);
  return place == Places().end() ? nullptr : place->of(*this).get();
}

bool Account::SetPart(std::string_view key, const engine::Map& stored, bool isConverteJson) {
  auto place = std::ranges::find(Places(), key, &Place::key);
  if (place == Places().end()) return false;
  const AccountPartClass* made = AccountPartClass::Find(place->className);
  if (!made || !made->load) return false;
  // The part held before is destroyed here, so plain pointers from PartOf or TotalStorage must not
  // be kept across this call.
  place->of(*this) = made->load(place->key, stored, isConverteJson, *this);
  return true;
}

void Account::CreateParts() {
  // Sorted once and reused. Equal created numbers would have no fixed order, because this sort is
  // not stable.
  static const std::vector<Place> inOrder = [] {
    auto sorted = Places();
    std::ranges::sort(sorted, {}, &Place::created);
    return sorted;
  }();
  for (const Place& place : inOrder) {
    auto& part = place.of(*this);
    // Parts loaded from the document stay as they are; only the gaps are filled, so calling this
    // again replaces nothing.
    if (part) continue;
    const AccountPartClass* made = AccountPartClass::Find(place.className);
    if (!made) throw std::logic_error(fmt::format("REGISTER_PART({}) is missing", place.className));
    AppMainTitle::ErrorMsg = fmt::format("Create Account {}", place.shown);
    part = made->create(place.key, *this);
    // A part with a key that had to be made anew asks for an update.
    if (!part->BaseKey.empty()) UpdateCall = true;
  }
  if (!mailBox) mailBox = std::make_shared<MailBoxManager>(*this);
  if (!dungeonRanking) dungeonRanking = std::make_shared<DungeonRankingControl>();
}

// --- loading ---------------------------------------------------------------------------------------------------------

bool Account::IsCurrent() const { return FirebaseManager::Inst && FirebaseManager::Inst->IsSession(loginKey); }

Task<> Account::AccountSetAsync(engine::Map userData) {
  // Keeps the account alive while the coroutine waits, even if the caller lets go of it.
  auto self = shared_from_this();
  std::size_t number = 0;
  for (auto& [key, value] : userData) {
    AppMainTitle::ErrorMsg = fmt::format("Get user database... {} ({}/{})", key, ++number, userData.size());
    if (value.isMap())
      SetPart(key, value.map());
    else if (std::ranges::count(Places(), key, &Place::key))  // made anew it would replace what the player owns
      throw StoredFields::Error(key + " is no map");
  }
  // Comes after the loop, because the move empties the map the loop reads.
  LastDocument::Inst = std::make_shared<const engine::Map>(std::move(userData));
  co_await CreateAccountAsync(true);
}

Task<> Account::CreateAccountAsync(bool firstCall) {
  auto self = shared_from_this();
  auto& status = AppMainTitle::ErrorMsg;
  loginKey = FirebaseManager::Inst->UserLoginRandomKey;
  status = "Create Account ...";
  // Has to be read before CreateParts, which fills the gap that marks a new player.
  bool isNewId = !accountLV;
  if (isNewId) LastDocument::Inst = nullptr;
  CreateParts();
  status = "Update Data ...";
  co_await UpdateDataAsync(firstCall, isNewId);
  // Ends quietly, without an exception, so a caller has to ask IsCurrent itself to learn that the
  // session is over.
  if (!IsCurrent()) co_return;
  // A guild that cannot be read keeps nobody out of the game: his next look at it asks again.
  try {
    status = "Get Guild Data  ...";
    co_await Guild->DBGetDataGuildMyGuildInfo(true);
    if (!IsCurrent()) co_return;
    status = "Get Guild Passive ...";
    co_await Guild->DBGetDataGuildPassiveSkill();
  } catch (const std::exception& error) {
    log::error("the player's guild could not be read: {}", error.what());
  }
  // Reached even when the guild could not be read, but not when the session ended.
  ResetLastUpdateTime();
}

Task<> Account::InitDataAsync() {
  auto self = shared_from_this();
  auto& status = AppMainTitle::ErrorMsg;
  // The new account takes the place at once; the old one stops listening and is then handed to the
  // scene instead of dying here.
  if (auto old = std::exchange(Inst, self)) {
    old->ReleaseAccountEvent();
    Game::World().make("OldAccount").add<OldAccount>().account = std::move(old);
  }

  // When the session ends during a wait, this account must not come alive after all.
  status = "Init eventroulette Data...";
  EventRoulette = std::make_shared<EventRouletteManager>();
  co_await EventRoulette->Initialize();
  if (!IsCurrent()) co_return;
  status = "Init monthly Data...";
  // Only remembered for now: the update for the letters starts after GoLive.
  bool hasLetters = co_await monthly->Initialize();
  if (!IsCurrent()) co_return;
  status = "Init attend7D Data...";
  eventAttend_7D->InitializeAttendEvent();
  status = "Init advert Data...";
  advert->isResetCheck();
  status = "Init achieve Data...";
  achievement->DayGoblinAchieve();
  status = "Init s2CooltimeManager Data...";
  s2CooltimeManager->Initialize();
  // Nothing waits between the last session check and this call, so the account goes live in the
  // session just confirmed.
  GoLive();
  if (hasLetters) UpdateDataAsyncCall().forget();  // they are there when the player looks
  NotifiCation::SetFCMControl().forget();
}

void Account::GoLive() {
  isOnAutoUpdate = InstDataSet = true;
  for (GameEventType kind : saveEvents) GameEventSubject::RegisterHandler(kind, {this, &Account::HandleGameEvent});
}
