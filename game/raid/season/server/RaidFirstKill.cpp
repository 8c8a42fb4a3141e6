/*
 * Records who killed a season's last boss first, announces him, and sees to it that he gets his
 * prize by mail. TimeOf writes the one record a season has and the news, of which each branch
 * holds a single one. A record without a prize is a debt, and three ways settle it: the killer's
 * request from his wheel, the deadline, and the first kill of another season. They all end in
 * SendPrize, which marks the record so that later calls pass over it.
 */
#include "game/raid/season/server/RaidFirstKill.h"

#include "engine/cloud/local/Errand.h"
#include "engine/cloud/local/ServerWork.h"
#include "engine/value/Json.h"
#include "game/account/cloud/LiveBranches.h"
#include "game/account/cloud/RankingPorts.h"
#include "game/raid/season/RaidRecords.h"
#include "game/raid/season/RaidTables.h"
#include "game/raid/season/firstkill/RaidInfoNotifi.h"
#include "game/services/mail/OwedMail.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/ServerTable.h"

using engine::Map;
using engine::cloud::local::Records;
using engine::cloud::local::ServerCommand;
using engine::cloud::local::ServerMoment;
using engine::cloud::local::ServerRequest;
using engine::cloud::local::ServerWork;
using Excel::BossRaid_FirstKillRoulette;

namespace {

constexpr std::int64_t newsLasts = 7 * 86400;  // seconds
constexpr std::int64_t lastSpin = 60;          // so much later a wheel that turned at its end has stopped
constexpr float onTheStrip = 20;               // seconds

constexpr const char *Killer = "account", *KilledAt = "time", *Prize = "prize";  // of a kill; without a prize he waits

// How long after the kill a prize may wait: with a limit of 3600 seconds in the table, 3660.
std::int64_t Lasts(const ServerMoment& moment) {
  return std::int64_t(ServerTable<Excel::CONSTDic>(moment, "CONST")->FirstKillRoulleteTimeLimit) + lastSpin;
}

}  // namespace

std::string RaidFirstKill::Collection() const { return branch + "_RAID_FIRST_KILL"; }
std::string RaidFirstKill::News() const { return fmt::format("{}/{}", branch, RaidInfoNotifi::Record); }

std::int64_t RaidFirstKill::TimeOf(const Excel::BossRaidMain& season, const CurrentUserRaidData& player,
                                   bool hasKilled) const {
  std::string path = fmt::format("{}/{}", Collection(), season.idx);
  // Once the season has its record, that alone decides, whatever `hasKilled` says: the killer gets
  // his time and others get 0.
  if (auto kill = records.get(path)) return (*kill)[Killer] == player.account ? (*kill)[KilledAt].integer() : 0;
  if (!hasKilled) return 0;
  // This must also come before the new record is written. The new kill bears the same time, which
  // SendPrizesBefore includes, so it would be paid before its wheel had turned.
  SendPrizesBefore(moment.time);  // his news takes the place of the last, which holds the other's prize
  records.set(path, {{Killer, player.account}, {KilledAt, moment.time}});
  Announce(player);
  return moment.time;
}

void RaidFirstKill::Announce(const CurrentUserRaidData& killer) const {
  RaidInfoNotifi news;
  news.UINotifiMsg.EntranceText = "RaidNotifi_Enter", news.UINotifiMsg.FirstKillText = "RaidNotifi_FirstKill";
  news.UINotifiMsg.RemainTime = onTheStrip;
  news.UserInfo.UID = killer.account, news.UserInfo.nick = killer.nick, news.UserInfo.iconNum = killer.iconNum;
  // The time must equal that of the record, for SendPrize knows the news of a kill by account and
  // time together.
  news.KillBossTime = moment.time, news.EndLoginNotifiTime = moment.time + newsLasts;
  records.setLive(News(), NJson::Encode(news));
}

// --- the prize -------------------------------------------------------------------------------------------------------

std::int64_t RaidFirstKill::NextDeadline() const {
  // Looks for the oldest kill still without a prize; 0 stands for none so far. Unpaid kills at
  // 1000 and 5000 with a wait of 3660 give 4660.
  std::int64_t first = 0;
  for (auto& kill : records.find(Collection()))
    if (!kill.fields.contains(Prize) && (!first || kill.fields[KilledAt].integer() < first))
      first = kill.fields[KilledAt].integer();
  return first ? first + Lasts(moment) : 0;
}

void RaidFirstKill::SendPrizes(std::string_view killer) const {
  for (auto& kill : records.find(Collection()))
    if (kill.fields[Killer] == killer) SendPrize(kill.id, kill.fields);
}

void RaidFirstKill::SendPrizesBefore(std::int64_t time) const {
  for (auto& kill : records.find(Collection()))
    if (kill.fields[KilledAt].integer() <= time) SendPrize(kill.id, kill.fields);
}

namespace {

const engine::cloud::local::Errand prizeOfOne("RaidFirstKill", [](Records& records, const ServerMoment& now,
                                                                  const Map& what) {
  // The errand carries only branch and account and reads the records afresh when it runs. If the
  // killer has had his prize by then, nothing is sent.
  RaidFirstKill(records, now, what["branch"].text()).SendPrizes(what[Killer].text());
});

}  // namespace

void RaidFirstKill::OwePrizesBefore(std::int64_t time) const {
  for (auto& kill : records.find(Collection()))
    if (kill.fields[KilledAt].integer() <= time && !kill.fields.contains(Prize))
      prizeOfOne.owe(records, fmt::format("{} {}", branch, kill.fields[Killer].text()),
                     {{"branch", branch}, {Killer, kill.fields[Killer]}});
}

void RaidFirstKill::SendPrize(const std::string& season, const Map& kill) const {
  auto prizes = ServerTable<Excel::BossRaid_FirstKillRouletteDic>(moment, "BossRaid_FirstKillRoulette");
  // With an empty prize table the record stays unmarked, so the prize is still owed and a later
  // call can send it.
  if (kill.contains(Prize) || prizes->Values().empty()) return;
  std::string account = kill[Killer].text();
  auto news = NJson::Decode<RaidInfoNotifi>(records.live(News()).value_or(""));
  // By now the news may be about another kill. Then it can neither name this prize nor be changed
  // for it.
  bool isNews = news && news->UserInfo.UID == account && news->KillBossTime == kill[KilledAt].integer();
  const BossRaid_FirstKillRoulette* prize = nullptr;
  // The last entry is what the wheel showed last. If the table does not know it, `prize` stays
  // null and one is drawn below.
  if (isNews && !news->UserInfo.RewardSelectList.empty())
    prize = prizes->TryGetValue(news->UserInfo.RewardSelectList.back());
  if (!prize) {
    // Drawn from the time of the kill, not at random, so the same table gives the same prize each
    // time. A kill at 1000003 with 8 prizes leaves 3, the fourth in the table.
    auto drawn = std::size_t(kill[KilledAt].integer()) % prizes->Values().size();
    prize = &*std::next(prizes->Values().begin(), std::ptrdiff_t(drawn));
    // The news is given the drawn prize too, so that its last entry agrees with the mail.
    if (isNews) news->UserInfo.RewardSelectList.push_back(prize->idx);
  }
  MailBoxManager::Mail mail;
  mail.MailName = "RaidFirstKill_" + season;
  mail.date = moment.time;
  mail.title = prize->FirstKillRewardMailTitle.Text, mail.body = prize->FirstKillRewardMailBody.Text;
  mail.items.emplace_back(prize->FirstKillRoulette_Type, prize->FirstKillRoulette_Value,
                          prize->FirstKillRoulette_Count);
  OweMail(records, fmt::format("{}_USER/{}", branch, account), std::move(mail));
  // The mark that ends the debt. Merging adds it beside the killer and the time, which TimeOf goes
  // on reading.
  records.merge(fmt::format("{}/{}", Collection(), season), {{Prize, prize->idx}});
  if (!isNews) return;
  news->UserInfo.isRewardSetComplete = true;
  records.setLive(News(), NJson::Encode(*news));
}

namespace {

/// From the killer's wheel, when he is content or has no spin left. Whoever else asks gets nothing.
const ServerCommand rewardSet(RankingPorts::All(&RankingPorts::raid), "RaidFirstKillRewardSet",
                              [](Records& records, const ServerRequest& request) {
                                std::string killer = engine::fromJson(request.body)["account"].text();
                                RaidFirstKill(records, request, request.branch()).SendPrizes(killer);
                                // The answer is the same whether or not a prize was due.
                                return std::string("{}");
                              });

/// For who never said that he is content.
const ServerWork deadline(
    "RaidFirstKillPrize",
    [](Records& records, const ServerMoment& now, std::int64_t before) {
      // The earliest deadline of all branches. A branch where nobody waits answers 0 and is passed
      // over; if all do, the result stays empty.
      std::optional<std::int64_t> first;
      for (std::string_view branch : LiveBranches::All)
        if (std::int64_t ends = RaidFirstKill(records, now, branch).NextDeadline(); ends && (!first || ends < *first))
          first = ends;
      // A deadline of 9000 against a `before` of 10000 would not lie ahead, so it gives way to
      // 614800, a week after `before`.
      if (first && *first <= before) first = before + newsLasts;  // a clock was put back meanwhile
      return first;
    },
    [](Records& records, const ServerWork::Turn& turn) {
      for (std::string_view branch : LiveBranches::All)
        RaidFirstKill(records, turn, branch).OwePrizesBefore(turn.time - Lasts(turn));
    });

}  // namespace
