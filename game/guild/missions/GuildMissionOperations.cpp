// What the game tells the guild of its missions, and what the player gets for them.
#include <algorithm>

#include "game/account/Account.h"
#include "game/account/AccountLevel.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildMission.h"
#include "game/guild/GuildTables.h"
#include "game/guild/missions/GuildMissionRecords.h"
#include "game/guild/records/GuildRecords.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/tables/sheets/SheetList.h"

using engine::Map;
using engine::Task;
using Result = FirebaseManager;

namespace {

// Copied out of the tables once and shared, so that the transaction functions below can hold the
// aims while their coroutine waits.
std::shared_ptr<const GuildAims> Aims() {
  const Excel::SheetList& sheets = *Excel::SheetList::Inst;
  return std::make_shared<const GuildAims>(*sheets.dic_GuildMission, *sheets.dic_GuildBase);
}

bool HasTaken(const GuildControl::MissionReward& mission, std::string_view uid) {
  return std::ranges::count(mission.RewardMembers, uid) > 0;
}

}  // namespace

// Sends what the player has done since the last call and replaces MissionRewards with the guild's
// answer. Both membership tests come before the pending counts are taken, so a refusal there loses
// none of them.
Task<int> GuildControl::DBUpdateDataGuildMissionParameter() {
  // Holds the account while the coroutine is suspended; the code after the wait still uses its
  // members.
  auto keepAlive = account.shared_from_this();
  if (!IsMembershipGuild()) co_return Result::DBResult_ErrorGuildNotJoin;
  if (!IsMembershipRegular()) co_return Result::DBResult_ErrorGuildNotMember;
  auto& pending = Excel::GuildMissionDic::UpdateParameter;
  // What he does while this is on its way goes with the next one.
  const std::map<int, int> done = std::exchange(pending, {});
  // guildUid can change during the wait. The copy tells afterwards whether answer and counts still
  // belong to the player's guild.
  const std::string guildThen = guildUid, me(FirebaseManager::Inst->UserUid());
  // `done` is captured by copy, as the catch below needs the counts too.
  auto tell = [done, aims = Aims()](engine::cloud::Transaction& documents, GuildRecords& guild) {
    GuildMissionRecords missions(documents, guild, *aims);
    // Has to run before Add, or new counts would land on the old day's. When it ends a day,
    // nothing is added and the answer carries an empty list, which leaves MissionRewards empty.
    bool isNewDay = missions.EndDay();
    return Map{{"missions", isNewDay ? engine::List() : missions.Add(done)}, {"day", missions.DayEnd()}};
  };
  Map answer;
  try {
    answer = co_await AsMember(std::move(tell));
  } catch (...) {
    // Adds instead of assigning, because more may have been done meanwhile: 3 that failed and 2
    // new ones make 5. After a change of guild they are dropped.
    if (guildUid == guildThen)
      for (auto& [mission, count] : done) pending[mission] += count;
    throw;
  }
  if (int outcome = int(answer["outcome"].integer())) co_return outcome;
  if (guildUid != guildThen) co_return Result::DBResult_ErrorGuildNotMember;
  std::vector<MissionReward> all;
  // Each entry is laid out as Add builds it: index, count, uids of those who have the reward.
  for (const engine::Value& one : answer["missions"].list()) {
    MissionReward& mission = all.emplace_back(int(one[0].integer()), int(one[1].integer()));
    for (const engine::Value& member : one[2].list()) mission.RewardMembers.push_back(member.text());
    // What he has taken may be on its way to the store.
    auto claim = claims.find(mission.Index);
    // Without this a mission just claimed would look ready to take again until the save is
    // through. The day must match, so that a claim from yesterday does not mark today's mission as
    // taken.
    if (claim != claims.end() && claim->second == answer["day"].integer() && !HasTaken(mission, me))
      mission.RewardMembers.push_back(me);
  }
  MissionRewards = std::move(all);
  co_return Result::DBResult_Success;
}

// Asks the store whether the reward is due, gives it on the device, and leaves the note of it to
// the next save. Nothing is awaited after the check, so the steps from there on are not
// interleaved with another call's.
Task<int> GuildControl::DBUpdateDataGuildMissionGetReward(int missionIndex) {
  auto keepAlive = account.shared_from_this();
  const std::string guildThen = guildUid, me(FirebaseManager::Inst->UserUid());
  auto aims = Aims();
  // This transaction function only reads. It also brings back the day, to which the later claim is
  // bound.
  auto check = [=](engine::cloud::Transaction& documents, GuildRecords& guild) {
    GuildMissionRecords missions(documents, guild, *aims);
    return Map{{"outcome", missions.Check(missionIndex, me)}, {"day", missions.DayEnd()}};
  };
  Map answer = co_await AsMember(check);
  if (int outcome = int(answer["outcome"].integer())) co_return outcome;
  if (Account::Inst.get() != &account || guildUid != guildThen) co_return Result::DBResult_ErrorUnknown;
  auto* row = Excel::SheetList::Inst->dic_GuildMission->TryGetValue(missionIndex);
  auto mission = std::ranges::find(MissionRewards, missionIndex, &MissionReward::Index);
  if (!row || mission == MissionRewards.end()) co_return Result::DBResult_ErrorGuildLackValue;
  // A second call may have passed the store's check before the first one's claim was saved; the
  // first has already entered the uid here.
  if (HasTaken(*mission, me)) co_return Result::DBResult_ErrorGuildRewardGet;

  std::int64_t day = answer["day"].integer();
  mission->RewardMembers.push_back(me);
  claims[missionIndex] = day;
  RewardAddControl::ApplyRewardItem({row->MissionRewardType, row->MissionRewardValue, row->MissionRewardCount});
  // Reward and claim go out with the same save. By then the player may have left the guild or its
  // day may be over, so membership is tested here, and day and taker once more in Claim.
  account.WithNextSave([=, branch = std::string(FirebaseManager::Branch()), name = account.accountLV->Nick,
                        now = TimeControl::Secs()](engine::cloud::Transaction& documents) {
    GuildRecords guild(documents, branch, guildThen, now);
    if (guild.IsMember(me)) GuildMissionRecords(documents, guild, *aims).Claim(missionIndex, day, me, name);
  });
  if (MyGuildInfo) {
    // Mirrors on the device what Claim does in the store. The points are worked out before
    // GuildExp grows; -1, for no new level, is turned into 0 below.
    int before = MyGuildInfo->GuildExp, points = aims->PointsBetween(before, before + row->MissionRewardGuildExp);
    MyGuildInfo->GuildExp += row->MissionRewardGuildExp;
    MyGuildInfo->GuildSkillPoint += std::max(points, 0);
  }
  co_return Result::DBResult_Success;
}
