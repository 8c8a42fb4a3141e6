// How the server ends a week of the infinity dungeon by itself: on Monday at midnight everybody who has scored is paid
// for his place. Who stays away for long finds a letter for each week in which he has fought.
#include <algorithm>

#include "engine/cloud/local/ServerWork.h"
#include "game/infinity/InfinityRewardStatus.h"
#include "game/infinity/InfinityServer.h"
#include "game/infinity/InfinityWeek.h"
#include "game/services/mail/MailBoxManager.h"
#include "game/tables/sheets/ServerTable.h"
#include "game/tables/sheets/SheetList.h"

using engine::cloud::local::Records;
using engine::cloud::local::ServerMoment;
using engine::cloud::local::ServerWork;
using Excel::InfDungeonRakingReward;

namespace {

void End(Records& records, const ServerMoment& now, const char* branch, std::int64_t week) {
  auto rewards = ServerTable<Excel::InfDungeonRakingRewardDic>(now, "InfDungeonRakingReward");
  std::vector<const InfDungeonRakingReward*> tiers;
  for (const InfDungeonRakingReward& row : rewards->Values()) tiers.push_back(&row);
  std::ranges::stable_sort(tiers, [](auto* a, auto* b) { return Excel::SortRewardList(*a, *b); });

  auto ranking = InfinityServer(records, now, branch).Ranking(week, week + InfinityWeek::Length);
  for (auto& entry : ranking) {
    if (entry.isRival) continue;
    auto tier = std::ranges::find_if(tiers, [&](const InfDungeonRakingReward* row) {
      return InfinityDGRewardStatus(*row).IsFor(entry.record.rank, std::int64_t(ranking.size()));
    });
    if (tier == tiers.end()) continue;
    MailBoxManager::Mail mail;
    mail.MailName = fmt::format("InfinityWeek_{}", week);
    mail.date = now.time;
    mail.title = (*tier)->InfRewardMailTitle, mail.body = (*tier)->InfRewardMailBody;
    mail.items = InfinityDGRewardStatus(**tier).RewardType;
    MailBoxManager::PutMail(records, fmt::format("{}_USER/{}", branch, entry.record.account), std::move(mail));
  }
}

const ServerWork weekEnd(
    "InfinityWeekEnd",
    [](Records&, const ServerMoment&, std::int64_t before) { return std::optional(InfinityWeek::NextAfter(before)); },
    [](Records& records, const ServerWork::Turn& turn) {
      for (std::int64_t end = InfinityWeek::NextAfter(turn.since); end <= turn.moment; end += InfinityWeek::Length)
        for (const char* branch : {"LIVE", "LIVEESA"}) End(records, turn, branch, end - InfinityWeek::Length);
    });

}  // namespace
