// What reaches a running game from outside: the operators' records, what other players found, and whether there is a
// connection at all. Every record stands in the live values of the branch and holds only the last thing that was said.
#include "engine/cloud/Live.h"
#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/RankingPorts.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/account/notices/MaintenanceNotifi.h"
#include "game/account/notices/ServerNotifi.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/NJson.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildBattle.h"
#include "game/raid/season/firstkill/RaidInfoNotifi.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/WeaponGrade.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"

using enum GameEventType;

namespace {

FORGET([] { FirebaseManager::IsConnected = true; });

constexpr int announcedGrade = int(App::Enum::WEAPON_GRADE::Legend);  // of weapons, and the same of skills
constexpr double listenAgainSeconds = 5;

// The members are optional so that the handler can tell a missing one and drop the record.
struct WeaponFound {
  std::optional<std::string> nick;
  std::optional<int> arm_idx;
  JSON_MEMBERS(nick, arm_idx)
};
struct SkillFound {
  std::optional<std::string> nick;
  std::optional<int> skill_id;
  JSON_MEMBERS(nick, skill_id)
};

}  // namespace

// --- which records ---------------------------------------------------------------------------------------------------

cloud::Subscription FirebaseManager::Listen(std::string_view record,
                                            void (FirebaseManager::*handler)(const cloud::LiveChange&)) {
  // The path is fixed here: when BRUNCH changes later, the watch still hears the old branch until
  // Listen is called again. The callback holds a bare this, so no watch may outlive the manager.
  return Cloud().live().watch(fmt::format("{}/{}", BRUNCH, record),
                              [this, handler](cloud::LiveChange change) { (this->*handler)(change); });
}

// Old watches are stopped first, or a second call would have every message handled twice. This
// also stops the one for the first kill, which is not started again here: that takes
// AddFirstKillInfoListen.
void FirebaseManager::FireStoreInit() {
  RemoveListeners();
  NoticeGetArms = Listen("NoticeGetArms", &FirebaseManager::DocumentSnapShot_NoticeGetArms);
  NoticeGetSkill = Listen("NoticeGetSkill", &FirebaseManager::DocumentSnapShot_NoticeGetSkill);
  NoticeGuildNews = Listen("NoticeGuildNews", &FirebaseManager::DocumentSnapShot_NoticeGuildNews);
  ListenToConnection();
  NoticeManagement = Listen("NoticeMessage", &FirebaseManager::DocumentSnapShot_NoticeManagement);
  NoticeMaintenace = Listen("Maintenance", &FirebaseManager::DocumentSnapShot_NoticeNoticeMaintenace);
}

void FirebaseManager::RemoveListeners() {
  // A new subscription has to be added to this list, or it goes on after the others have stopped.
  for (auto* one : {&NoticeGetArms, &NoticeGetSkill, &NoticeGuildNews, &connectedState, &NoticeManagement,
                    &NoticeMaintenace, &FirstKillGetData})
    one->stop();
}

/// A record that cannot be heard any longer ends the game: whoever plays on would miss a maintenance.
bool FirebaseManager::IsFailure(const cloud::LiveChange& change) {
  // Answers true after the popup, so that a handler leaves the content of a failed change alone.
  if (change.error) UpdateNewVersionCallPopup(change.message);
  return change.error;
}

// --- the operators ---------------------------------------------------------------------------------------------------

void FirebaseManager::DocumentSnapShot_NoticeManagement(const cloud::LiveChange& change) {
  if (!IsFailure(change)) ServerNotifi::ServerNotifiCreate(change.json);
}

void FirebaseManager::DocumentSnapShot_NoticeNoticeMaintenace(const cloud::LiveChange& change) {
  if (!IsFailure(change)) MaintenanceNotifi::ServerNotifiCreate(change.json);
}

void FirebaseManager::GetNewMaintenanceData() {
  struct Read {
    static Task<> run(Task<std::optional<std::string>> record) {
      MaintenanceNotifi::ServerNotifiCreate((co_await record).value_or(""));
    }
  };
  // Reads the record once, beside the watch, and only when isInitMaintenance is set. A record that
  // does not exist is passed on as an empty text.
  if (MaintenanceNotifi::isInitMaintenance) Read::run(Cloud().live().get(BRUNCH + "/Maintenance")).forget();
}

// --- other players ---------------------------------------------------------------------------------------------------

void FirebaseManager::DocumentSnapShot_NoticeGetArms(const cloud::LiveChange& change) {
  GameEventSubject::Handlers listeners;
  // Without a listener the change is dropped unseen, a failure included. The guild news asks in
  // the other order, so there a failure counts in any case.
  if (!GameEventSubject::GameEventCount(ASSETPANEL_NOTIFI_ARMS, listeners) || IsFailure(change)) return;
  auto found = NJson::Decode<WeaponFound>(change.json);
  if (!found || !found->nick || !found->arm_idx) return;
  GameEvent ge(ASSETPANEL_NOTIFI_ARMS, true);
  ge.Write(*found->nick);
  ge.Write(*found->arm_idx);
  GameEventSubject::SendGameEvent(ge, listeners);
  // The finder hears of his own weapon through this record as well, and that is when his guild's
  // story gets it. He is known by his nick alone, and the early returns above skip this step too.
  if (Account::Inst && Account::Inst->accountLV->Nick == *found->nick)
    Account::Inst->Guild
        ->DBUpdateDataGuildActiveStory(GuildControl::ActiveStoryType_Wepon, std::to_string(*found->arm_idx))
        .forget();
}

// The same path as for weapons, but without an entry in the guild's story.
void FirebaseManager::DocumentSnapShot_NoticeGetSkill(const cloud::LiveChange& change) {
  if (!GameEventSubject::GameEventCount(ASSETPANEL_NOTIFI_SKILL) || IsFailure(change)) return;
  auto found = NJson::Decode<SkillFound>(change.json);
  if (found && found->nick && found->skill_id)
    GameEventSubject::SendGameEvent(ASSETPANEL_NOTIFI_SKILL, *found->nick, *found->skill_id);
}

void FirebaseManager::DocumentSnapShot_NoticeGuildNews(const cloud::LiveChange& change) {
  if (IsFailure(change) || !GameEventSubject::GameEventCount(ASSETPANEL_NOTIFI_GUILDNEWS)) return;
  auto news = NJson::Decode<Map>(change.json);
  auto tables = Excel::SheetList::Inst;
  std::string guild;
  // All three members have to be there and the guild's name has to be readable; otherwise the news
  // is dropped without a word.
  if (!news || !tables || !news->contains("NoticeType") || !news->contains("RaidOpenTime") ||
      !news->contains("GuildName") || !NJson::FromValue((*news)["GuildName"], guild))
    return;
  // The record carries the time at which the season opened, while listeners get the season's Order
  // from the table. A time that fits no season sends nothing.
  auto* season = tables->dic_GuildBattle->GetRaidInfoFromOpenTime(GameManager::GetParse_Long((*news)["RaidOpenTime"]));
  if (season)
    GameEventSubject::SendGameEvent(ASSETPANEL_NOTIFI_GUILDNEWS, GameManager::GetParse_Int((*news)["NoticeType"]),
                                    guild, season->Order);
}

void FirebaseManager::SendWeaponNoticeGetArms(const Excel::Arms& weapon) {
  // Exactly this grade is announced; a higher one would be passed over as well.
  if (weapon.Grade != announcedGrade) return;
  // DocumentSnapShot_NoticeGetArms decodes this in every game that listens on the branch, this one
  // included, so the member names have to match WeaponFound.
  Cloud()
      .live()
      .set(BRUNCH + "/NoticeGetArms", Map{{"nick", Account::Inst->accountLV->NickOrNone()}, {"arm_idx", weapon.ID}})
      .forget();
  // The key "WeaponHave" goes out without a branch before it, so the body has to name the branch.
  Map body{{"account", UserUid()}, {"Brunch", BRUNCH}, {"arm_idx", weapon.ID}, {"Time", TimeControl::Secs()}};
  GameManager::Inst->serverConnect->RedisServerConnectData("WeaponHave", RankingPorts::weaponNotice,
                                                           toJson(std::move(body)), {});
}

// The names nick and skill_id have to match SkillFound. Unlike a weapon, a skill is not posted to
// the server as well.
void FirebaseManager::SendWeaponNoticeGetSkill(const Excel::Active& skill) {
  if (skill.Grade != announcedGrade) return;
  Cloud()
      .live()
      .set(BRUNCH + "/NoticeGetSkill", Map{{"nick", Account::Inst->accountLV->NickOrNone()}, {"skill_id", skill.ID}})
      .forget();
}

// --- the first kill of a raid boss -----------------------------------------------------------------------------------

Task<> FirebaseManager::GetFirstKillInfoAsync() {
  RaidInfoNotifi::LastViewKillBossTime = 0;  // the present news was not seen yet
  // Listening starts before the read, so that a kill reported between the two is not missed. The
  // same news can therefore arrive twice, from the watch and from the read.
  AddFirstKillInfoListen();
  auto record = co_await Cloud().live().get(BRUNCH + "/RaidNotifi");
  RaidInfoNotifi::ServerNotifiCreate(record.value_or(""), true);
}

void FirebaseManager::AddFirstKillInfoListen() {
  FirstKillGetData = Listen("RaidNotifi", &FirebaseManager::DocumentSnapShot_FirstKillInfo);
}

void FirebaseManager::DocumentSnapShot_FirstKillInfo(const cloud::LiveChange& change) {
  if (IsFailure(change)) return;
  // Without a listener the news is kept and not shown. There is room for one: a later record
  // replaces the one that waits.
  if (GameEventSubject::GameEventCount(ASSETPANEL_NOTIFI_FIRSTKILL_ENTER))
    RaidInfoNotifi::ServerNotifiCreate(change.json, false);
  else
    RaidInfoNotifi::Unheard = change.json;
}

// --- the connection --------------------------------------------------------------------------------------------------

void FirebaseManager::ListenToConnection() {
  // This path belongs to the live values themselves, so it has no branch before it and does not go
  // through Listen.
  connectedState = Cloud().live().watch(cloud::Live::connected,
                                        [this](cloud::LiveChange change) { HandleConnectedChanged(change); });
}

/// An error ends a watch, and without this one the game would never learn that it is connected again.
Routine FirebaseManager::ListenAgain() {
  // The pause keeps a watch that fails at once from being renewed without end in the same moment.
  // If the new one fails too, HandleConnectedChanged starts this again, so the tries go on about
  // every five seconds.
  co_await realSeconds(listenAgainSeconds);
  ListenToConnection();
}

void FirebaseManager::HandleConnectedChanged(const cloud::LiveChange& change) {
  // Comes before the branches below, so that the watch is renewed after any error, whether or not
  // an account is there yet.
  if (change.error) start(ListenAgain());
  if (!Account::isSetInst()) {
    IsConnected = true;  // the start tells by itself what it cannot reach
  } else if (change.error == cloud::LiveChange::disconnected || change.error == cloud::LiveChange::networkError) {
    // Only these two errors mean that the connection is lost. After another one the state stays as
    // it was, unless the change still carries "true" or "false".
    IsConnected = false;
  } else if (change.json == "true" || change.json == "false") {
    IsConnected = change.json == "true";
    // Sent for each "true", even if the game was connected already, so a listener has to bear
    // hearing it more than once.
    if (IsConnected) GameEventSubject::SendGameEvent(NETWORK_CONNECTED);
  }
}
