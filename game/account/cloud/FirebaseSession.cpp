// Where the player's documents stand, the login session with its guard against a second device, and the backup.
#include <algorithm>

#include "engine/cloud/Live.h"
#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/LiveBranches.h"
#include "game/account/cloud/LoginSession.h"
#include "game/account/notices/GroupCloud.h"
#include "game/core/GameManager.h"
#include "game/core/SaveNow.h"
#include "game/core/start/AppMainTitle.h"
#include "game/core/text/FormatText.h"
#include "game/core/text/NJson.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"

using Excel::LanguageEnum;

namespace {

/// A stored number, or a text that is one.
std::optional<std::int64_t> LongOf(const Value& value) {
  // The number is filled by FromValue and counts only when that returns true; a text such as
  // "soon" gives nullopt, which callers must tell apart from a stored 0.
  std::int64_t number = 0;
  return NJson::FromValue(value, number) ? std::optional(number) : std::nullopt;
}

// Joins LIVE, _USER and u to LIVE_USER/u. With an empty rest the slash is left out too, so the
// result names the collection itself.
std::string Below(std::string_view branch, std::string_view suffix, std::string_view rest = {}) {
  return fmt::format("{}{}{}{}", branch, suffix, rest.empty() ? "" : "/", rest);
}

}  // namespace

// Guild raid and guild rank paths are built on this branch, the others on the player's own: on
// LIVEESA a guild lies in LIVEESA_GUILD but its rank in LIVE_GUILD_RANK.
std::string_view FirebaseManager::SharedBranch() { return LiveBranches::SharedBy(Branch()); }
std::string FirebaseManager::UserData() const { return Below(BRUNCH, "_USER"); }
std::string FirebaseManager::Origin() const { return Below(BRUNCH, "_USER", UserUid()); }
// LastConnectTime doubles as the sign that a session is running, so there is no path to the
// player's document before a login or after ResetData. Origin gives the path regardless.
std::optional<std::string> FirebaseManager::User() const {
  return LastConnectTime ? std::optional(Origin()) : std::nullopt;
}
std::string FirebaseManager::LastConnectTimeDoc() const {
  return fmt::format("{}/{}/{}", Origin(), sConnectTime, sLastConnectTime);
}
std::string FirebaseManager::LogData() const { return Below(BRUNCH, "_BATTLE_PAUSE_LOG"); }
std::string FirebaseManager::GetDocument_User(std::string_view uid) { return Below(Branch(), "_USER", uid); }
std::string FirebaseManager::GetDocument_Guild(std::string_view uid) { return Below(Branch(), "_GUILD", uid); }
std::string FirebaseManager::GuildRaidRankCollection() { return Below(SharedBranch(), "_GUILD_RANK"); }
std::string FirebaseManager::GetDocument_GuildRank(std::string_view uid) {
  return Below(SharedBranch(), "_GUILD_RANK", uid);
}
std::string FirebaseManager::GuildRaidCollection() { return Below(SharedBranch(), "_GUILD_RAID"); }
std::string FirebaseManager::GetDocument_GuildRaidAreaAll() { return GuildRaidCollection() + "/INFO/GUILD_AREA"; }
std::string FirebaseManager::GetDocument_GuildRaidArea(std::string_view guild_uid) {
  return fmt::format("{}/INFO/GUILD_AREA/{}", GuildRaidCollection(), guild_uid);
}
std::string FirebaseManager::GetDocument_GuildRaidMember(std::string_view guild_uid) {
  return fmt::format("{}/INFO/GUILD_MEMBER/{}", GuildRaidCollection(), guild_uid);
}

// --- the login session -----------------------------------------------------------------------------------------------

Task<> FirebaseManager::GetUserDB() {
  auto& status = AppMainTitle::ErrorMsg;
  auto& documents = Cloud().documents();
  status = "Get user database...";
  LastConnectTime = TimeControl::Secs();
  // The local copy belongs to this one login. A reset or a newer login can happen during any wait
  // below, and comparing the copy through IsSession tells this coroutine to stop before it touches
  // what is no longer its own.
  const std::string key = UserLoginRandomKey = AccountLevel::RandomString(60, false);

  status = "Get user database... connect data";
  // This is the collection around LastConnectTimeDoc, so one watch covers the login entry, the ban
  // and the operators' edit.
  const std::string guard = fmt::format("{}/{}", Origin(), sConnectTime);
  // The guard and the record of the last save change together, so no reader finds the new key
  // beside the save number of an earlier session. Session and time are captured by value and stay
  // those of this login while the transaction is under way.
  co_await documents.transact(
      LastConnectTimeDoc(), [session = LoginSession::Present(), time = *LastConnectTime](cloud::Transaction& stored) {
        stored.set(session.guard, {{sLastConnectTime, time}, {sUserLoginRandomKey, session.key}});
        stored.set(session.LastSave(), {{"session", session.key}, {"number", 0}});
        return Value();
      });
  if (!IsSession(key)) co_return;
  // It delivers the present content before the read below is answered: a ban ends the session before the account is
  // made.
  ConnectListen =
      documents.watch(guard, [this](std::vector<cloud::Document> found) { ConnectControlSnapShot_Listen(found); });

  status = "Get user database... user data";
  // A missing document and an empty one are treated alike: both lead to a new account. A failed
  // read raises instead, so it is not mistaken for a new player.
  std::optional<Map> stored = co_await documents.get(Origin());
  if (!IsSession(key)) co_return;
  auto account = std::make_shared<Account>();
  if (stored && !stored->empty())
    co_await account->AccountSetAsync(std::move(*stored));
  else
    co_await account->CreateAccountAsync(true);

  if (!IsSession(key)) co_return;
  status = "Check LastConnectTime...";
  co_await account->InitDataAsync();
  // InitDataAsync may have waited long enough for the session to end, and ModifyStats must not run
  // for an ended one.
  if (!IsSession(key)) co_return;
  status = "Modify Stats...";
  account->ModifyStats();
  status = "Get First Kill Info...";
  co_await GetFirstKillInfoAsync();
  if (!IsSession(key)) co_return;
  status = "Try Backup Data...";
  // The login does not wait for the backup, so it is finished before the backup has to be.
  TryBackup(account).forget();
}

void FirebaseManager::ResetData() {
  // Cleared first, because the listener and the guard check both return at once when it is empty.
  // UserLoginRandomKey keeps its old value here.
  LastConnectTime.reset();
  ConnectListen.stop();
  if (Account::Inst) Account::Inst->ReleaseAccountEvent();
}

void FirebaseManager::EndSession(std::string message) {
  StopBattle();
  QX_NoticePanel::ViewRestartPopup(std::move(message));
  ResetData();
}

/// It comes before the branch when it was found out by this start: then somebody new is about to sign in, and the login
/// tells him.
void FirebaseManager::HandleForgotten(const cloud::LiveChange& change) {
  if (change.error || change.json.empty()) return;
  // Only remembered at this point; the manager is taken down later, by LeaveIfForgotten.
  forgotten = fromJson(change.json).text();
  if (user || !BRUNCH.empty()) EndSession(LocalizationUI::GetUiText("GROUP_FORGOTTEN"));
}

void FirebaseManager::LeaveIfForgotten() {
  if (forgotten.empty()) return;
  // Leave runs while user and BRUNCH still have their values. Afterwards the text is cleared as
  // well, so a second call does nothing, and Inst is empty until a new manager is set.
  Leave();
  user.reset();
  BRUNCH.clear();
  forgotten.clear();
  Inst = nullptr;
}

void FirebaseManager::ConnectControlSnapShot_Listen(const std::vector<cloud::Document>& snapshots) {
  for (auto& [id, fields] : snapshots) {
    // Asked again for each document, since the check at the end of the loop can end the session
    // and the next comparison would read an empty optional.
    if (!LastConnectTime) return;
    if (id == sUserVAN) {
      auto end = LongOf(fields[sUserVAN]);
      // The end of the ban is compared with the time of the login, not with the present moment. A
      // ban ending exactly at the login is over, and one without a readable number is passed over.
      if (!end || *LastConnectTime >= *end) continue;
      DateTime date = OwnTime(*end);
      return EndSession(FormatText(LocalizationUI::GetUiText(LanguageEnum::FIREBASE_MANAGE_002), date.Year(),
                                   date.Month(), date.Day()));
    }
    if (id == sChangeManagent) {
      auto edited = LongOf(fields[sChangeManagent]);
      // An edit no later than the login is already part of what the login reads. With a login at
      // 1000, an edit at 1000 is ignored and one at 1001 ends the session.
      if (!edited || *LastConnectTime >= *edited) continue;
      // The save that this starts finds the session ended at its first wait, and leaves the operators' edit alone.
      SaveNowAndRank();
      return EndSession(LocalizationUI::GetUiText(LanguageEnum::FIREBASE_MANAGE_001));
    }
    if (id == sLastConnectTime) isMultiConnectDataChack(fields);
  }
}

bool FirebaseManager::isMultiConnectDataChack(const Map& obj) {
  if (!LastConnectTime) return false;
  auto latest = LongOf(obj[sLastConnectTime]);
  // The session goes on when the key is its own and the stored time is not later than its login; a
  // missing or unreadable time does no harm. The same key with a time one second later ends it,
  // and so does an empty document, whose key reads as an empty text.
  if (obj[sUserLoginRandomKey].text() == UserLoginRandomKey && (!latest || *LastConnectTime >= *latest)) return true;
  EndSession(OtherSignInText(latest.value_or(0), *LastConnectTime));
  return false;
}

// --- the backup ------------------------------------------------------------------------------------------------------

Task<> FirebaseManager::TryBackup(std::shared_ptr<Account> backupAccount) {
  if (!backupAccount) co_return;
  DateTime now = TimeControl::UTCNOW();
  // A login at 23:30 writes, a call at 23:50 returns here, and one at 0:10 writes again. The hour
  // is not put back after a failure, so a failed backup is not repeated within its hour.
  if (now.Hour() == hour) co_return;
  hour = now.Hour();  // before the write: two of the same hour would else both write
  static constexpr const char* days[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};
  Map parts = backupAccount->GetAllData();
  // The hour has no leading zero but the minute has: ten past midnight on 2 January 2026 is
  // 01/02/2026 0:10.
  parts.set("TimeStamp",
            fmt::format("{:02}/{:02}/{:04} {}:{:02}", now.Month(), now.Day(), now.Year(), now.Hour(), now.Minute()));
  // The weekday is the last part of the path, so a backup replaces the one from the same weekday
  // and at most seven stand side by side.
  std::string path = fmt::format("{}/BACKUP/{}", Below(BRUNCH, "_BACKUP", UserUid()), days[now.DayOfWeek()]);
  co_await Cloud().documents().transact(path, [path, parts, session = LoginSession::Present()](cloud::Transaction& to) {
    // Looked up inside the transaction, so a session that has been succeeded writes nothing over
    // the backup.
    if (!session.Successor(to)) to.set(path, parts);
    return Value();
  });
}

Task<bool> FirebaseManager::IsDuplicateNickName(std::string name) {
  // A copy, because BRUNCH can change while the searches below are waited for.
  const std::string own = BRUNCH;
  for (std::string_view branch : LiveBranches::WithNamesOf(own)) {
    // One match is enough to call the name taken. The comparison is exact, so lena is free while
    // Lena is in use.
    cloud::Query query{.where = {{"accountLV.nick", cloud::Compare::equal, name}}, .limit = 1};
    if (!(co_await Cloud().documents().find(Below(branch, "_USER"), query)).empty()) co_return true;
  }
  // The rivals of the rankings have no accounts. Nobody renames them, so they are asked about only here.
  const Value rivals = fromJson((co_await Cloud().live().get("RANKING_RIVALS")).value_or("[]"));
  // No stored rivals count as an empty list, which leaves the name free. A failed search or read
  // raises, so the caller does not take it for a free name.
  co_return std::ranges::any_of(rivals.list(), [&](const Value& rival) { return rival["nick"].text() == name; });
}
