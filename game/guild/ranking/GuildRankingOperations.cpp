// How far the guild's members have come together, and how far those of all others.
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guild/records/GuildMoves.h"

using engine::Task;

/// The first time after a start only begins the ten minutes.
Task<> GuildControl::DBUpdateDataGuildTPoint(bool timeGapCheck) {
  constexpr std::int64_t rest = 600;  // seconds
  // Holds the account through the wait, since this object goes on using it afterwards.
  auto keepAlive = account.shared_from_this();
  if (!IsMembershipRegular()) co_return;
  // The new time is set before the wait, so a gated call that comes during it already finds the
  // rest begun. A gated call within the rest puts the old time back, or frequent calls would push
  // the next count off forever: last at 1000, a call at 1300 restores 1000, and one at 1600
  // counts.
  std::int64_t now = TimeControl::Secs(), last = std::exchange(TPUpdateLastTime, now), since = now - last;
  if (timeGapCheck && last == 0) co_return;
  // A clock that was put back must not keep the guild waiting.
  if (timeGapCheck && since >= 0 && since < rest) co_return void(TPUpdateLastTime = last);
  // The gate is passed on because the guild has a rest of its own in the store, which another
  // member may have begun.
  co_await Do([=](GuildMoves& moves) { return moves.CountPoints(timeGapCheck); });
  // Another account may have taken this one's place during the wait, and then its screens have
  // nothing to refresh.
  if (Account::Inst.get() == &account) GameEventSubject::SendGameEvent(GameEventType::Refresh_GuildFlag);
}

Task<int> GuildControl::DBGetDataGuildRankTotalList() {
  constexpr auto number = GameManager::GetParse_Int;
  auto keepAlive = account.shared_from_this();
  auto found = co_await FirebaseManager::Inst->Cloud().documents().find(FirebaseManager::GuildRaidRankCollection());
  std::vector<RankingInfo> all;
  for (auto& [id, fields] : found) {
    // A line that lacks one of these fields is left out of the list. The master's name and the
    // branch may be missing.
    bool isWhole = true;
    for (const char* needed : {FIELD_GUILDRANK_NAME, FIELD_GUILDRANK_EXP, FIELD_GUILDRANK_TPOINT, FIELD_FLAGBG,
                               FIELD_FLAGICON, FIELD_FLAGCOLOR})
      isWhole = isWhole && fields.contains(needed);
    if (!isWhole) continue;
    all.push_back({.ServerBrunch = fields["brunch"].text(),
                   .GuildUID = id,
                   .GuildName = fields[FIELD_GUILDRANK_NAME].text(),
                   .MasterName = fields[FIELD_MASTER_NAME].text(),
                   .GuildExp = number(fields[FIELD_GUILDRANK_EXP]),
                   .FlagBg = number(fields[FIELD_FLAGBG]),
                   .FlagIcon = number(fields[FIELD_FLAGICON]),
                   .FlagColor = number(fields[FIELD_FLAGCOLOR]),
                   .TribePoint = number(fields[FIELD_GUILDRANK_TPOINT])});
  }
  // Replaced in one go after the wait, so the page can show the earlier list until then. The order
  // is still that of the store; the page sorts.
  TotalGuildRankings = std::move(all);
  co_return FirebaseManager::DBResult_Success;
}
