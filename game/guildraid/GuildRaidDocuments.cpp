// What the guilds write about their raid, for all to see: where they fight, and what their members have won.
#include <algorithm>

#include "game/account/Account.h"
#include "game/account/AccountLevel.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/GameManager.h"
#include "game/core/SaveNow.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guild/records/GuildMoves.h"
#include "game/guildraid/GuildBattle.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/guildraid/GuildRaidTables.h"
#include "game/quests/AchievementManager.h"
#include "game/services/mail/MailBoxManager.h"
#include "game/tables/sheets/SheetList.h"

using engine::Map;
using engine::Task;
using Result = FirebaseManager;

namespace {

engine::cloud::Documents& Documents() { return FirebaseManager::Inst->Cloud().documents(); }

}  // namespace

/// A new choice begins a new log.
Task<int> GuildRaidControl::DBUpdateData_GuildRaid_AreaJoin(int raidOrder, int areaIndex) {
  // These checks go by what the game knows and spare a question to the cloud. CheckMaster asks
  // again within the moves, because the rank may have changed since.
  if (!guild.IsMembershipRegular() || !guild.isGuildMaster() || !IsRaidAvailableArea(areaIndex))
    co_return Result::DBResult_ErrorUnknown;
  // Made once before the wait, so that the stored choice and the one in memory have the same time.
  RaidArea choice{guild.GuildUID(), TimeControl::Secs(), raidOrder, areaIndex, std::string(FirebaseManager::Branch())};
  // The raid belongs to the account's guild. Holding the account keeps this object alive if
  // another one is loaded during the wait.
  auto keepAlive = Account::Inst;
  int outcome =
      co_await guild.Do([=, area = FirebaseManager::GetDocument_GuildRaidArea(guild.GuildUID()),
                         log = FirebaseManager::GetDocument_GuildRaidMember(guild.GuildUID())](GuildMoves& moves) {
        if (int refusal = moves.CheckMaster()) return refusal;
        // The area is merged, which leaves other fields of that document alone, while the log is
        // set, which throws its old lines away.
        moves.Documents().merge(area, {{"time", choice.JoinTime},
                                       {"order", choice.RaidOrder},
                                       {"area", choice.AreaIndex},
                                       {"brunch", choice.ServerBrunch}});
        moves.Documents().set(log, {{"list", engine::List()}});
        return 0;
      });
  if (outcome) co_return outcome;
  // Memory follows only once the cloud has agreed. The old entry goes first, whatever its season,
  // because the list has one entry a guild and searches stop at the first match.
  std::erase_if(TotalRaidJoingGuilds, [&](auto& one) { return one.GuildUID == choice.GuildUID; });
  TotalRaidJoingGuilds.push_back(std::move(choice));
  TotalGuildRaidMembers.clear();
  co_return outcome;
}

// Takes back the choice but leaves the members' log as it is; that is emptied when an area is next
// chosen.
Task<int> GuildRaidControl::DBUpdateData_GuildRaid_AreaCancel() {
  if (!guild.IsMembershipRegular() || !guild.isGuildMaster()) co_return Result::DBResult_ErrorUnknown;
  auto keepAlive = Account::Inst;
  // Copied before the wait, so that the entry taken out afterwards is that of the guild whose
  // document was removed.
  std::string uid = guild.GuildUID();
  int outcome = co_await guild.Do([area = FirebaseManager::GetDocument_GuildRaidArea(uid)](GuildMoves& moves) {
    if (int refusal = moves.CheckMaster()) return refusal;
    moves.Documents().remove(area);
    return 0;
  });
  if (!outcome) std::erase_if(TotalRaidJoingGuilds, [&](auto& one) { return one.GuildUID == uid; });
  co_return outcome;
}

Task<int> GuildRaidControl::DBGetData_GuildRaid_AreaGuildList() {
  if (!guild.IsMembershipRegular()) co_return Result::DBResult_ErrorUnknown;
  auto keepAlive = Account::Inst;
  auto found = co_await Documents().find(FirebaseManager::GetDocument_GuildRaidAreaAll());
  // Cleared only after the answer. When the cloud raises an error, the old list is still there,
  // and nobody sees an empty one during the wait.
  TotalRaidJoingGuilds.clear();
  // The document's id is the guild's. Choices of other seasons are taken in too, since the queries
  // sort them out by order.
  for (auto& [id, fields] : found)
    if (fields.contains("time") && fields.contains("order") && fields.contains("area"))
      TotalRaidJoingGuilds.push_back({id, GameManager::GetParse_Long(fields["time"]),
                                      GameManager::GetParse_Int(fields["order"]),
                                      GameManager::GetParse_Int(fields["area"]), fields["brunch"].text()});
  co_return Result::DBResult_Success;
}

Task<int> GuildRaidControl::DBGetData_GuildRaid_MemberLogs() {
  if (!guild.IsMembershipRegular()) co_return Result::DBResult_ErrorUnknown;
  auto keepAlive = Account::Inst;
  auto found = co_await Documents().get(FirebaseManager::GetDocument_GuildRaidMember(guild.GuildUID()));
  TotalGuildRaidMembers.clear();
  // A guild without a log document has no wins, which is an empty list and a success, not an
  // error.
  if (found)
    for (const engine::Value& line : (*found)["list"].list())
      if (auto log = RaidMemberLog::Parse(line); log && log->Time <= TimeControl::Secs())  // rivals' are there earlier
        TotalGuildRaidMembers.push_back(std::move(*log));
  co_return Result::DBResult_Success;
}

/// The save may be written more than once: the same line stands there once, and so does a letter of the same name. Who
/// has been put out of his guild during the battle has won nothing for it, but the prize that he sees is his.
void GuildRaidControl::BookWin() {
  if (!CurrentBattle || !FirebaseManager::Inst) return;
  Account& account = *Account::Inst;
  // The win is fixed here, with its time, and copied into what is written later. By then
  // CurrentBattle and the clock may have moved on, and a line with another time would be a second
  // win.
  RaidMemberLog win{FirebaseManager::Inst->UserUid(),  account.accountLV->Nick, account.accountLV->PartyIcon,
                    CurrentBattle->BossKillTribeScore, CurrentBattle->Order,    TimeControl::Secs()};
  // In memory the win counts at once, so that the day's count is right before the save is through.
  if (guild.IsMembershipRegular()) TotalGuildRaidMembers.push_back(win);
  AllRankListTime = 0;

  MailBoxManager::Mail letter;
  auto& rewards = *Excel::SheetList::Inst->dic_GuildBattleBossKillReward;
  // Without a row for this reward the letter has no items, and then none is sent.
  if (auto* reward = rewards.TryGetValue(CurrentBattle->BossBattleRewardTable)) {
    // The name is drawn here and not while writing; a repeated write would otherwise put a second
    // letter in the box.
    letter.MailName = MailBoxManager::NewMailName("GuildSupport");
    letter.date = win.Time;
    letter.title = reward->BossKillRewardMailTitle.Text, letter.body = reward->BossKillRewardMailBody.Text;
    letter.items = reward->Items();
  }
  account.WithNextSave(
      [win, now = win.Time, branch = std::string(FirebaseManager::Branch()), uid = guild.GuildUID(),
       log = FirebaseManager::GetDocument_GuildRaidMember(guild.GuildUID())](engine::cloud::Transaction& documents) {
        // Membership is read in the transaction itself, because what the game knows may be older
        // than the battle. The union adds to the list, so lines that other members write meanwhile
        // stay.
        if (!uid.empty() && GuildRecords(documents, branch, uid, now).IsMember(win.UserUID))
          documents.merge(log, {{"list", engine::cloud::arrayUnion({win.Stored()})}});
      });
  // The prize is his also when the guild's list takes nothing.
  if (!letter.items.empty())
    account.WithNextSave(
        [letter, user = FirebaseManager::GetDocument_User(win.UserUID)](engine::cloud::Transaction& documents) {
          MailBoxManager::PutMail(documents, user, letter);
        });
  account.achievement->UpdateQuestData(AchievementManager::Battle_GuildRaid, 1, -1, true);
  // Comes after the two notes and the quest's count, so that they are in place when the save
  // begins.
  SaveNow();
  // Nobody waits for the ranking server. Its silence holds up neither the save nor the prize.
  SendBattleLog().forget();
  // So that he hears of it at his next visit to the guild.
  guild.DBGetDataGuildMyGuildInfo(false).forget();
}
