/*
 * Shows the player's fights from Mine().battleLogs. No list is fetched here: TryGetPvPList sends
 * null, and SetRankingList ignores its argument and copies the logs.
 */
#include "game/pvp/lobby/QX_PvpInfoLog.h"

#include <algorithm>

#include "game/pvp/PvPInfo.h"
#include "game/pvp/lobby/QX_PvPRankingItem.h"

REGISTER_COMPONENT(QX_PvpInfoLog);

void QX_PvpInfoLog::TryGetPvPList() {
  CheckSeason();
  SendCompleteCallback(nullptr);
}

void QX_PvpInfoLog::SetInterface(TabItemList tab) {
  QX_PvPInfoBase::SetInterface(tab);
  NothingHere->setActive(false);
}

void QX_PvpInfoLog::SetRankingList(List) {
  battleLog = Mine().battleLogs;
  NothingHere->setActive(battleLog.empty());
  if (battleLog.empty()) return;
  // Keeps the account chosen before, at its first fight in the list; if it has none, the first
  // fight of all is chosen.
  auto same = std::ranges::find(battleLog, LastSelectUserId, [](auto& log) -> auto& { return log->account; });
  const PvpBattleLog& chosen = same == battleLog.end() ? *battleLog.front() : **same;
  LastSelectUserId = chosen.account;
  LastSelectTime = chosen.CurrentTime;
  CallSelectDetailInfo(std::string(LastSelectUserId), LastSelectTime);
}

void QX_PvpInfoLog::OnInitializeItem(QX_PvPRankingItem& row, int, int realIndex) {
  row.SetPvPBattleLog(*battleLog[std::size_t(realIndex)], LastSelectUserId, LastSelectTime);
}

// Prefers the fight at exactly this time. Failing that, the answer is the last one in the list
// with this account, or null when there is none.
QX_PvPInfoBase::Chosen QX_PvpInfoLog::FindRankingSelect(const std::string& account, std::int64_t time) {
  std::shared_ptr<PvpBattleLog> found;
  for (auto& log : battleLog) {
    if (log->account != account) continue;
    found = log;
    if (log->CurrentTime == time) break;
  }
  return {nullptr, found};
}
