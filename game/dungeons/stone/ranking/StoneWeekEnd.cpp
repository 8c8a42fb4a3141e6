// How the server ends a week of the stone dungeon by itself: on Monday at midnight everybody who has fought is paid for
// his place. Who stays away for long finds a letter for each week in which he has fought.
#include <algorithm>

#include "engine/cloud/local/ServerWork.h"
#include "game/dungeons/stone/StoneTables.h"
#include "game/dungeons/stone/ranking/StoneRewardStatus.h"
#include "game/dungeons/stone/ranking/StoneServer.h"
#include "game/services/mail/MailBoxManager.h"
#include "game/tables/sheets/ServerTable.h"
#include "game/tables/sheets/SheetList.h"

using engine::cloud::local::Records;
using engine::cloud::local::ServerMoment;
using engine::cloud::local::ServerWork;

namespace {

void End(Records& records, const ServerMoment& now, const char* branch, std::int64_t week) {
  auto rows = ServerTable<Excel::StoneDungeonRankingRewardDic>(now, "StoneDungeonRankingReward");
  std::vector<DaeSoongSoongRewardStatus> tiers;
  for (const Excel::StoneDungeonRankingReward& row : rows->Values()) tiers.emplace_back(row);
  std::ranges::stable_sort(tiers, Excel::SortRewardList<DaeSoongSoongRewardStatus>);

  auto ranking = StoneServer(records, branch).Ranking(week, week + StoneWeek::Length);
  for (auto& entry : ranking) {
    if (entry.isRival) continue;
    auto tier = std::ranges::find_if(tiers, [&](const DaeSoongSoongRewardStatus& one) {
      return one.IsFor(entry.record.rank + 1, std::int64_t(ranking.size()));
    });
    if (tier == tiers.end()) continue;
    MailBoxManager::Mail mail;
    mail.MailName = fmt::format("StoneWeek_{}", week);
    mail.date = now.time;
    mail.title = tier->RewardMailTitle, mail.body = tier->RewardMailBody;
    mail.items = tier->RewardType;
    MailBoxManager::PutMail(records, fmt::format("{}_USER/{}", branch, entry.record.account), std::move(mail));
  }
}

const ServerWork weekEnd(
    "StoneWeekEnd",
    [](Records&, const ServerMoment&, std::int64_t before) { return std::optional(StoneWeek::NextAfter(before)); },
    [](Records& records, const ServerWork::Turn& turn) {
      for (std::int64_t end = StoneWeek::NextAfter(turn.since); end <= turn.moment; end += StoneWeek::Length)
        for (const char* branch : {"LIVE", "LIVEESA"}) End(records, turn, branch, end - StoneWeek::Length);
    });

}  // namespace
