// What the game asks the documents of the guilds. Each move of the player is one transaction; this is where it starts,
// and where the game learns what has become of it.
#include <algorithm>

#include "game/account/Account.h"
#include "game/account/AccountLevel.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/SameName.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildTables.h"
#include "game/guild/records/GuildMoves.h"
#include "game/hud/ranking/QX_ScenarioRanking.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"

using engine::Map;
using engine::Task;

namespace {

// The collection that holds the guilds of one branch. Transactions name it as their path, so a
// fault or lock on a player's document does not concern them.
std::string GuildsOfBranch() { return fmt::format("{}_GUILD", FirebaseManager::Branch()); }

engine::cloud::Documents& Documents() { return FirebaseManager::Inst->Cloud().documents(); }

}  // namespace

// A copy by value of all that a move needs from the game, taken before the transaction starts, so
// that the move need not touch the account or the tables while it runs.
GuildActor GuildControl::Me() const {
  const Excel::SheetList& sheets = *Excel::SheetList::Inst;
  GuildActor me;
  me.branch = FirebaseManager::Branch();
  me.uid = FirebaseManager::Inst->UserUid();
  me.name = account.accountLV->Nick;
  me.icon = account.accountLV->PartyIcon;
  // As of the last look, so it may be outdated by the time the move runs.
  me.isMember = IsMembershipRegular();
  // Without a loaded ranking the rank keeps the default of GuildActor; the same goes for the stage
  // and the time of signing in below.
  if (auto& mine = QX_ScenarioRanking::myRankingData) me.rank = mine->ranking;
  me.clearWave = account.loopStageNum->MaxClearStage;
  if (auto* wave = sheets.dic_StageData->TryGetValue(me.clearWave)) me.clearStage = wave->STAGE_ID();
  if (auto signedIn = FirebaseManager::Inst->LastConnectTime) me.signedIn = *signedIn;
  me.now = TimeControl::Secs();
  me.exitCooltime = sheets.dic_CONST->GuildExitCooltime;
  // The first row is the level a new guild starts with; an empty table has no begin() to read.
  if (sheets.dic_GuildBase->Count()) me.firstSkillPoints = sheets.dic_GuildBase->begin()->second.GuildLvGetSkillPoint;
  me.limits = GuildLimits(*sheets.dic_GuildBase);
  return me;
}

// Falls below 0 once the time is over, so callers compare with 0. With a cooltime of 86400 and a
// leave 3600 seconds ago it gives 82800. A leaveTime of 0 means there is nothing to wait for.
double GuildControl::ExitCooltimeLeft() const {
  return leaveTime <= 0 ? 0
                        : Excel::SheetList::Inst->dic_CONST->GuildExitCooltime - (TimeControl::toSecs() - leaveTime);
}

/// The answers come in the order of the calls, so the newest look decides what is known here.
Task<Map> GuildControl::Transact(std::function<Map(GuildMoves&)> work) {
  // The account owns this object; holding it keeps both alive if another account is signed in
  // during the wait.
  auto keepAlive = account.shared_from_this();
  // Captures no `this`, only copies. The GuildMoves is made inside, so a run that had to be
  // repeated would start afresh.
  auto transaction = [me = Me(), work = std::move(work)](engine::cloud::Transaction& documents) -> engine::Value {
    GuildMoves moves(documents, me);
    return work(moves);
  };
  Map answer = (co_await Documents().transact(GuildsOfBranch(), std::move(transaction))).map();
  // Link and leave time are taken over whatever the outcome, so every work given to Transact must
  // build its map with moves.Answer.
  leaveTime = answer[FIELD_LEAVETIME].integer();
  const std::string link = answer[FIELD_UID].text();
  // Compared before SetGuildUID overwrites the old link, since the event at the end depends on it.
  const bool isAnother = link != guildUid;
  // Only an answer that carries a loss changes it; otherwise one that no screen has told yet
  // stays.
  if (answer.contains(FIELD_LOSS)) loss = int(answer[FIELD_LOSS].integer());
  if (isAnother) SetGuildUID(link);
  // The link is already the new one here, which the info needs for its id: the parser fills in
  // neither id nor members.
  if (answer.contains("guild")) {
    MyGuildInfo = CreateGuildInfoParsing(answer["guild"].map());
    MyGuildInfo->GuildUID = guildUid;
    for (const engine::Value& member : answer["members"].list())
      MyGuildInfo->MemberList.push_back(ParseMemberInfo(member.map()));
  }
  // Sent last, when listeners can read the finished state, and not for an account that is still
  // loading or has been replaced.
  if (isAnother && Account::Inst.get() == &account) GameEventSubject::SendGameEvent(GameEventType::Refresh_GuildFlag);
  co_return answer;
}

// The outcome returned is that of the move, even when LookAfter has to look again because the
// guild or the membership was not found.
Task<int> GuildControl::Do(std::function<int(GuildMoves&)> move) {
  auto keepAlive = account.shared_from_this();
  Map answer = co_await Transact([move = std::move(move)](GuildMoves& moves) { return moves.Answer(move(moves)); });
  int outcome = int(answer["outcome"].integer());
  co_await LookAfter(outcome);
  co_return outcome;
}

/// Who hears that he is no member, or that there is no guild, has lost his own, perhaps.
Task<> GuildControl::LookAfter(int outcome) {
  bool isOut = outcome == FirebaseManager::DBResult_ErrorGuildNotExists ||
               outcome == FirebaseManager::DBResult_ErrorGuildNotMember;
  // The outcome may concern another guild, such as one he tried to join, so a fresh look decides
  // about his own. It goes through Transact and not Do, so it cannot lead back here. If the move's
  // answer has already cleared the link, there is nothing left to look at.
  if (isOut && IsMembershipGuild()) co_await DBGetDataGuildMyGuildInfo(false);
}

// Unlike Transact, this takes nothing from the answer into the fields here: the map of `work` goes
// to the caller as it is. Only an outcome that says he is out changes what is known, through
// LookAfter. Existence and membership are checked in the same transaction as the work, so neither
// can change in between.
Task<Map> GuildControl::AsMember(Visit work) {
  auto keepAlive = account.shared_from_this();
  if (!IsMembershipGuild()) co_return Map{{"outcome", FirebaseManager::DBResult_ErrorGuildNotJoin}};
  // The link is copied now; the transaction works on the guild he had at the call, even if
  // guildUid changes while it waits.
  auto transaction = [work = std::move(work), branch = std::string(FirebaseManager::Branch()), link = guildUid,
                      uid = std::string(FirebaseManager::Inst->UserUid()),
                      now = TimeControl::Secs()](engine::cloud::Transaction& documents) -> engine::Value {
    GuildRecords guild(documents, branch, link, now);
    if (!guild.Exists()) return Map{{"outcome", FirebaseManager::DBResult_ErrorGuildNotExists}};
    if (!guild.IsMember(uid)) return Map{{"outcome", FirebaseManager::DBResult_ErrorGuildNotMember}};
    return work(documents, guild);
  };
  Map answer = (co_await Documents().transact(GuildsOfBranch(), std::move(transaction))).map();
  co_await LookAfter(int(answer["outcome"].integer()));
  co_return answer;
}

// --- looking ---------------------------------------------------------------------------------------------------------

Task<int> GuildControl::DBGetDataGuildMyGuildInfo(bool checkMasterUnconnect) {
  // Without a link no request is made. Nothing of this object is used after the wait, so the hold
  // that Transact keeps on the account is enough.
  if (!IsMembershipGuild()) co_return FirebaseManager::DBResult_ErrorGuildNotJoin;
  Map answer = co_await Transact([=](GuildMoves& moves) { return moves.Answer(moves.Look(checkMasterUnconnect)); });
  co_return int(answer["outcome"].integer());
}

Task<int> GuildControl::DBGetDataGuildTotalList() {
  auto keepAlive = account.shared_from_this();
  constexpr std::size_t most = 50;
  // Those first in which somebody was active last; of the same day those with most members.
  auto found = co_await Documents().find(GuildsOfBranch(), {.order = FIELD_MISSION_INITTIME, .descending = true});
  // The store has ordered by time only; the pair adds the number of members as second key, so (9,
  // 2) comes before (9, 1). Being stable, the sort keeps the store's order among equals.
  std::ranges::stable_sort(found, std::greater(), [](const engine::cloud::Document& one) {
    return std::pair(GameManager::GetParse_Long(one.fields[FIELD_MISSION_INITTIME]),
                     GameManager::GetParse_Int(one.fields[FIELD_MEMBERCNT]));
  });
  std::vector<GuildInfo> list;
  // His own guild leads the list, wherever it would have been sorted.
  if (IsMembershipGuild() && MyGuildInfo) list.push_back(*MyGuildInfo);
  std::size_t shown = 0;
  for (auto& [id, fields] : found) {
    if (shown == most) break;
    GuildInfo guild = CreateGuildInfoParsing(fields);
    // Documents that lack what a guild must have are passed over without counting, which is why
    // the query has no limit of 50 itself.
    if (!guild.CreateTime || guild.GuildName.empty() || guild.MasterName.empty() || guild.MasterUID.empty()) continue;
    // Counted before the check for his own guild: among the first 50 it takes one of their places,
    // and if it comes later the list has 51 entries.
    shown++;
    if (!list.empty() && list.front().GuildUID == id) continue;
    guild.GuildUID = id;
    list.push_back(std::move(guild));
  }
  // Replaced only now, so a query that fails leaves the former list. Even an empty list allows
  // founding, which asks only that there is one.
  TotalGuildList = std::move(list);
  co_return FirebaseManager::DBResult_Success;
}

Task<int> GuildControl::DBGetDataGuildByName(std::string name) {
  auto keepAlive = account.shared_from_this();
  // The exact name is asked for first, as the other way reads the whole collection. If it is
  // found, guilds with merely similar names are not listed.
  auto found =
      co_await Documents().find(GuildsOfBranch(), {.where = {{FIELD_NAME, engine::cloud::Compare::equal, name}}});
  if (found.empty()) {
    // Who writes it a little differently means it all the same.
    found = co_await Documents().find(GuildsOfBranch());
    std::erase_if(found, [&](auto& guild) { return !SameName(guild.fields[FIELD_NAME].text(), name); });
  }
  if (found.empty()) co_return FirebaseManager::DBResult_ErrorGuildNotExists;
  // Reached only with a result, so a search without one leaves the list on the screen.
  TotalGuildList.emplace();
  for (auto& [id, fields] : found) {
    TotalGuildList->push_back(CreateGuildInfoParsing(fields));
    TotalGuildList->back().GuildUID = id;
  }
  co_return FirebaseManager::DBResult_Success;
}

// --- founding and leading --------------------------------------------------------------------------------------------

Task<int> GuildControl::DBUpdateDataGuildMake(std::string guild_uid, std::string name, std::string notice, int stage,
                                              int joinType, GuildFlag flag) {
  // No coroutine, so the refusal is handed back as a finished task and nothing is sent.
  if (!TotalGuildList) return Task<int>::ready(FirebaseManager::DBResult_ErrorGuildNotTotalList);
  // Everything is captured by copy, because the parameters are gone when this function returns,
  // while the move may run later.
  return Do([=, settings = GuildMoves::Settings{notice, stage, joinType, flag}](GuildMoves& moves) {
    return moves.Found(guild_uid, name, settings);
  });
}

Task<int> GuildControl::DBUpdateDataGuildManager(std::string notice, int stage, int joinType, GuildFlag flag) {
  return Do([settings = GuildMoves::Settings{notice, stage, joinType, flag}](GuildMoves& moves) {
    return moves.Change(settings);
  });
}

Task<bool> GuildControl::DBDBUpdateDataGuildFlagInfo(GuildFlag flag) {
  int outcome = co_await Do([=](GuildMoves& moves) { return moves.ChangeFlag(flag); });
  // The flag known here follows only when the store has accepted it. Callers learn whether it
  // worked, not why it was refused.
  if (outcome == FirebaseManager::DBResult_Success) SetGuildFlagInfo(flag);
  co_return outcome == FirebaseManager::DBResult_Success;
}

// --- in and out ------------------------------------------------------------------------------------------------------

Task<int> GuildControl::DBUpdateDataGuildMemberJoin(std::string guild_uid) {
  // This and the moves below only choose the step; Do runs it, takes over the new state and
  // returns the outcome.
  return Do([=](GuildMoves& moves) { return moves.Join(guild_uid); });
}
Task<int> GuildControl::DBUpdateDataGuildMemberLeave() {
  return Do([](GuildMoves& moves) { return moves.Leave(); });
}
Task<int> GuildControl::DBUpdateDataGuildMemberWithdraw() {
  return Do([](GuildMoves& moves) { return moves.Withdraw(); });
}
Task<int> GuildControl::DBUpdateDataGuildMemberApprove(std::string user_uid) {
  return Do([=](GuildMoves& moves) { return moves.Approve(user_uid); });
}
Task<int> GuildControl::DBUpdateDataGuildMemberRefuse(std::string user_uid) {
  return Do([=](GuildMoves& moves) { return moves.Refuse(user_uid); });
}
Task<int> GuildControl::DBUpdateDataGuildMemberKick(std::string user_uid) {
  return Do([=](GuildMoves& moves) { return moves.Remove(user_uid); });
}

// --- news ------------------------------------------------------------------------------------------------------------

Task<int> GuildControl::DBGetDataGuildActiveStory() {
  auto keepAlive = account.shared_from_this();
  if (!IsMembershipGuild()) co_return FirebaseManager::DBResult_ErrorGuildNotJoin;
  Map answer = co_await Transact([](GuildMoves& moves) {
    engine::List stories = moves.Stories();
    Map all = moves.Answer(FirebaseManager::DBResult_Success);
    all.set("stories", std::move(stories));
    return all;
  });
  constexpr std::size_t most = 200;
  const engine::List& stories = answer["stories"].list();
  // Cleared after the answer has come, so a failed read keeps the old news.
  ActiveStorys.clear();
  // Keeps the last 200: of 250 stories it starts at index 50. The comparison guards the
  // subtraction, which would wrap around for fewer. Each story is a pair of time and stored text.
  for (std::size_t i = stories.size() > most ? stories.size() - most : 0; i < stories.size(); i++)
    ActiveStorys.push_back(ActiveStory::Parse(stories[i][0].integer(), stories[i][1].text()));
  co_return FirebaseManager::DBResult_Success;
}

Task<int> GuildControl::DBUpdateDataGuildActiveStory(int type, std::string data) {
  auto keepAlive = account.shared_from_this();
  if (!IsMembershipGuild()) co_return FirebaseManager::DBResult_ErrorGuildNotJoin;
  // Made before the wait, so time and nick are those of the call; `data` is copied, as the move
  // needs it too.
  ActiveStory story{TimeControl::Secs(), type, account.accountLV->Nick, data};
  int outcome = co_await Do([=](GuildMoves& moves) { return moves.Tell(type, data); });
  // Shows the story without another read. It goes to the end, where the newest stand, and may take
  // the list past 200 until the next read.
  if (outcome == FirebaseManager::DBResult_Success) ActiveStorys.push_back(std::move(story));
  co_return outcome;
}
