/*
 * Holds the player's side of his guild: what is stored with his account, what is loaded about the
 * guild, and the questions that other code asks of both. The stored part is read by the
 * constructor and written by GetAllData, while the loaded part sits in MyGuildInfo, Passives and
 * ActiveStorys and may be missing. Questions therefore fall back to plain values such as level 1,
 * no name or no bonus. SetGuildUID is where a change of guild clears what belonged to the old one.
 */
#include "game/guild/GuildControl.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/GameManager.h"
#include "game/core/SaveNow.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildMission.h"
#include "game/guild/GuildTables.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/stage/tutorial/DefeatAdvice.h"
#include "game/tables/sheets/SheetList.h"

using engine::Map;

namespace {

constexpr auto ParseInt = GameManager::GetParse_Int;
constexpr auto ParseLong = GameManager::GetParse_Long;

const DefeatAdvice::Condition hasNoGuild("HasNoGuild", [] { return !Account::Inst->Guild->IsMembershipGuild(); });

// An empty id stands for the signed-in player. With nobody signed in it stays empty.
std::string_view OrPlayer(std::string_view userUid) {
  if (!userUid.empty() || !FirebaseManager::Inst || !FirebaseManager::Inst->user) return userUid;
  return FirebaseManager::Inst->UserUid();
}

}  // namespace

// --- as it is stored -------------------------------------------------------------------------------------------------

GuildControl::GuildControl(std::string key, const Map& userData, bool, Account& account)
    : GuildControl(std::move(key), account) {
  guildUid = userData[FIELD_UID].text();
  leaveTime = ParseLong(userData[FIELD_LEAVETIME]);
  loss = ParseInt(userData[FIELD_LOSS]);
  lastSupportTime = ParseLong(userData[FIELD_LAST_SUPPORT_TIME]);
  lastCostSupportTime = ParseLong(userData[FIELD_LAST_COST_SUPPORT_TIME]);
  lastNewsItemReceivedTime = ParseLong(userData[FIELD_LAST_NEWS_ITEM_RECEIVED_TIME]);
  // The map's keys are texts, so the mission numbers are parsed back from what GetAllData wrote
  // with to_string.
  for (auto& [mission, day] : userData[FIELD_CLAIMS].map()) claims[ParseInt(mission)] = ParseLong(day);
  // What was done for another guild is nothing to this one.
  if (!Account::Inst || Account::Inst->Guild->guildUid != guildUid) Excel::GuildMissionDic::ClearUpdateParameter();
}

// `loss` is left out on purpose of the record's shape: TakeLoss clears it in the document by
// itself.
Map GuildControl::GetAllData() {
  Map data{{FIELD_UID, guildUid},
           {FIELD_LEAVETIME, leaveTime},
           {FIELD_LAST_SUPPORT_TIME, std::to_string(lastSupportTime)},
           {FIELD_LAST_COST_SUPPORT_TIME, std::to_string(lastCostSupportTime)},
           {FIELD_LAST_NEWS_ITEM_RECEIVED_TIME, std::to_string(lastNewsItemReceivedTime)}};
  Map taken;
  for (auto& [mission, day] : claims) taken.set(std::to_string(mission), day);
  if (!taken.empty()) data.set(FIELD_CLAIMS, std::move(taken));
  return data;
}

// Picks the guild fields out of a user document and returns them under the same key, or nothing
// when there is no document, no guild part or no guild id in it. Claims and the time of the news
// item are not carried over.
Map GuildControl::LinkIn(const std::optional<Map>& userDocument) {
  const engine::Value* part = userDocument ? userDocument->find(Key) : nullptr;
  if (!part || !part->map().contains(FIELD_UID)) return {};
  Map stored{{FIELD_UID, (*part)[FIELD_UID]}, {FIELD_LEAVETIME, (*part)[FIELD_LEAVETIME]}};
  for (const char* given : {FIELD_LAST_SUPPORT_TIME, FIELD_LAST_COST_SUPPORT_TIME})
    if (part->map().contains(given)) stored.set(given, (*part)[given]);
  // A loss of 0 is the same as none and is not written.
  if (ParseInt((*part)[FIELD_LOSS])) stored.set(FIELD_LOSS, (*part)[FIELD_LOSS]);
  return {{Key, std::move(stored)}};
}

// An empty id means no guild and drops all that was loaded about the old one. Claims, box and
// mission progress go in either case, even when the id is the one already set, so call it only for
// a real change.
void GuildControl::SetGuildUID(const std::string& guild_uid) {
  guildUid = guild_uid;
  if (guildUid.empty()) {
    MyGuildInfo.reset();
    MissionRewards.clear();
    ActiveStorys.clear();
    Passives.clear();
  }
  claims.clear();
  Box.Forget();
  Excel::GuildMissionDic::ClearUpdateParameter();
}

// Hands out the loss once: the first call returns it and sets it to 0, and a second returns 0
// without saving.
int GuildControl::TakeLoss() {
  if (loss) {
    // Must be registered before SaveNow so that this save carries it. The path is captured by
    // value because the function may run after this one has returned.
    account.WithNextSave([user = FirebaseManager::Inst->Origin()](engine::cloud::Transaction& documents) {
      documents.merge(user, {{Key, Map{{FIELD_LOSS, 0}}}});
    });
    SaveNow();
  }
  return std::exchange(loss, 0);
}

GuildControl::GuildInfo GuildControl::CreateGuildInfoParsing(const Map& guild) {
  GuildInfo info;
  info.GuildName = guild[FIELD_NAME].text();
  info.GuildNotice = guild[FIELD_NOTICE].text();
  info.MasterUID = guild[FIELD_MASTER_UID].text();
  info.MasterName = guild[FIELD_MASTER_NAME].text();
  // A field that is absent leaves the default of GuildInfo in place instead of overwriting it.
  auto number = [&](const char* field, int& to) {
    if (auto* found = guild.find(field)) to = ParseInt(*found);
  };
  number(FIELD_MASTER_PARTYICON, info.MasterIcon);
  number(FIELD_EXP, info.GuildExp);
  number(FIELD_SKILLPOINT, info.GuildSkillPoint);
  number(FIELD_JOINSTAGE, info.JoinStage);
  number(FIELD_JOINTYPE, info.JoinType);
  number(FIELD_FLAGBG, info.FlagBg);
  number(FIELD_FLAGICON, info.FlagIcon);
  number(FIELD_FLAGCOLOR, info.FlagColor);
  number(FIELD_MEMBERCNT, info.MemberCount);
  info.CreateTime = ParseLong(guild[FIELD_CREATE]);
  info.TPInitTime = ParseLong(guild[FIELD_TPINITTIME]);
  return info;
}

GuildControl::GuildInfo::MemberInfo GuildControl::ParseMemberInfo(const Map& member) {
  GuildInfo::MemberInfo info;
  info.UID = member[FIELD_UID].text();
  info.Nickname = member[FIELD_MEMBER_NAME].text();
  // What is no number makes nobody a member.
  const engine::Value& membership = member[FIELD_MEMBERSHIP];
  // Zero is accepted both as a number and as the text "0"; anything else leaves the default
  // membership.
  if (membership == engine::Value(0) || membership.text() == "0") info.Membership = EMember;
  info.Ranking = ParseInt(member[FIELD_MEMBER_RANK]);
  info.ClearStage = ParseInt(member[FIELD_MEMBER_CLEARSTAGE]);
  info.ConnectTime = ParseLong(member[FIELD_MEMBER_TIME]);
  info.Since = ParseLong(member[FIELD_MEMBER_SINCE]);
  return info;
}

/// Messages may hold the sign between the parts, names cannot: the name begins behind the last one.
GuildControl::ActiveStory GuildControl::ActiveStory::Parse(std::int64_t time, std::string_view stored) {
  ActiveStory story;
  story.time = time;
  // "3_a_b_Kim" gives type 3, data "a_b" and nick "Kim". "3_text" has a single sign, so all behind
  // it is data and the nick stays empty.
  std::size_t first = stored.find('_'), last = stored.rfind('_');
  story.type = ParseInt(stored.substr(0, first));
  // Without a sign the whole text is the type.
  if (first == std::string_view::npos) return story;
  if (last > first) story.nick = stored.substr(last + 1);
  story.data = stored.substr(first + 1, last > first ? last - first - 1 : std::string_view::npos);
  return story;
}

// --- who belongs to it -----------------------------------------------------------------------------------------------

const GuildControl::GuildInfo::MemberInfo* GuildControl::GetMemberInfo(std::string_view userUid) const {
  // The pointer leads into MemberList and is good only until that list changes or MyGuildInfo is
  // reset.
  if (!MyGuildInfo) return nullptr;
  auto found = std::ranges::find(MyGuildInfo->MemberList, OrPlayer(userUid), &GuildInfo::MemberInfo::UID);
  return found == MyGuildInfo->MemberList.end() ? nullptr : &*found;
}

bool GuildControl::isGuildMaster(std::string_view userUid) const {
  return MyGuildInfo && MyGuildInfo->MasterUID == OrPlayer(userUid);
}

int GuildControl::GetMembership(std::string_view userUid) const {
  auto* member = GetMemberInfo(userUid);
  // Who is not in the list counts as waiting, so nobody becomes a member because data is missing.
  return member ? member->Membership : EWaiting;
}

// True only if the user was found in the loaded list, so MyGuildInfo is set whenever this holds.
// The name, flag and level below read it on that ground without a check of their own.
bool GuildControl::IsMembershipRegular(std::string_view userUid) const {
  return IsMembershipGuild() && GetMembership(userUid) == EMember;
}

std::string GuildControl::GetMyGuildName() const { return IsMembershipRegular() ? MyGuildInfo->GuildName : ""; }
int GuildControl::GetTribeFlagZip() const { return IsMembershipRegular() ? MyGuildInfo->Flag().Pack() : 0; }

// Applicants and players without a guild send an empty name and flag 0, which replace whatever the
// map held.
void GuildControl::SetRankingValyeAsync(Map& jNewData) const {
  jNewData.set("tribeName", GetMyGuildName());
  jNewData.set("tribeFlag", GetTribeFlagZip());
}

// --- what is known of it ---------------------------------------------------------------------------------------------

bool GuildControl::isSameFlagIcon(GuildFlag flag) const { return MyGuildInfo && MyGuildInfo->Flag() == flag; }

// Changes only the loaded copy; nothing is sent or saved from here.
void GuildControl::SetGuildFlagInfo(GuildFlag flag) {
  if (!MyGuildInfo) return;
  MyGuildInfo->FlagIcon = flag.icon, MyGuildInfo->FlagColor = flag.color, MyGuildInfo->FlagBg = flag.background;
}

void GuildControl::SetGuildSkillPoint(int newGuildSkillPoint) {
  if (MyGuildInfo) MyGuildInfo->GuildSkillPoint = newGuildSkillPoint;
}

// The level is not stored but looked up from the experience; without a matching row it is 1.
int GuildControl::GetLevelFromExp(int exp) {
  auto* row = Excel::SheetList::Inst->dic_GuildBase->At(exp).row;
  return row ? row->GuildLevel : 1;
}

int GuildControl::GetMaxMemberFromExp(int exp) {
  auto* row = Excel::SheetList::Inst->dic_GuildBase->At(exp).row;
  return row ? row->GuildMaxMember : 1;
}

// An applicant gets level 1 too, whatever the level of the guild he waits for.
int GuildControl::GuildLevel() const { return IsMembershipRegular() ? GetLevelFromExp(MyGuildInfo->GuildExp) : 1; }

// The first row of the wanted kind decides: if that passive has not been learned the answer is 0,
// and later rows are not tried.
float GuildControl::PassiveSkillValue(int stat) const {
  if (Passives.empty()) return 0;
  for (const Excel::GuildPassive& row : Excel::SheetList::Inst->dic_GuildPassive->Values()) {
    if (row.Type != stat) continue;
    auto learned = std::ranges::find(Passives, row.ID, &PassiveSkill::Index);
    return learned == Passives.end() ? 0 : row.ValueAt(learned->Level);
  }
  return 0;
}

// --- once a day ------------------------------------------------------------------------------------------------------

bool GuildControl::CanReceiveNewsItem() const {
  // Compares calendar days, not 24 hours: an item taken at 23:50 UTC can be had again ten minutes
  // later.
  return TimeControl::BaseTime.AddSeconds(lastNewsItemReceivedTime).Date() != TimeControl::UTCNOW().Date();
}

// Does not ask CanReceiveNewsItem itself, so the caller has to do so first.
void GuildControl::GetNewsItem(std::vector<RewardItem> rewards) {
  QX_RewardGetPanel::ViewRewardPopup(std::move(rewards), "", "");
  // Set before the event and the save: listeners then find the item taken, and the save holds the
  // new time.
  lastNewsItemReceivedTime = TimeControl::Secs();
  UpdateFlagSet();
  GameEventSubject::SendGameEvent(GameEventType::REFRESH_SHOP_ITEM);
  SaveNow();
}

// Needs a loaded account, since Account::Inst is followed without a check.
GuildControl& MyGuild() { return *Account::Inst->Guild; }
