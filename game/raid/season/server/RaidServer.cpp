#include "game/raid/season/server/RaidServer.h"

#include <algorithm>

#include "engine/cloud/Errors.h"
#include "engine/value/Json.h"
#include "game/account/cloud/RankingPorts.h"
#include "game/guild/records/RivalGuilds.h"
#include "game/raid/season/RaidProgress.h"
#include "game/raid/season/RaidTables.h"
#include "game/raid/season/server/RaidFirstKill.h"
#include "game/raid/season/server/RaidRivals.h"
#include "game/services/mail/OwedMail.h"
#include "game/tables/sheets/ServerTable.h"

using engine::Value;
using engine::cloud::local::Records;
using engine::cloud::local::ServerCommand;
using engine::cloud::local::ServerRequest;
using Excel::BossRaidGroup;
using Excel::BossRaidMain;

namespace {

constexpr const char* LogField = "battleLog";
constexpr std::int64_t lastBattles = 3600;  // seconds

std::vector<const BossRaidGroup*> ChainOf(const BossRaidMain& season,
                                          const engine::cloud::local::ServerMoment& moment) {
  std::vector<const BossRaidGroup*> chain;
  for (const BossRaidGroup& boss : ServerTable<Excel::BossRaidGroupDic>(moment, "BossRaidGroup")->Values())
    if (boss.GroupID == season.GroupID) chain.push_back(&boss);
  return chain;
}

}  // namespace

// --- seasons and places ----------------------------------------------------------------------------------------------

const BossRaidMain& RaidServer::PresentSeason() const {
  const BossRaidMain* present = nullptr;
  for (const BossRaidMain& season : ServerTable<Excel::BossRaidMainDic>(moment, "BossRaidMain")->Values())
    if (season.OpenDay <= moment.time) present = &season;
  if (!present) throw engine::cloud::Error("no raid has ever been open");
  return *present;
}

const BossRaidMain& RaidServer::Season(int idx) const {
  if (auto* season = ServerTable<Excel::BossRaidMainDic>(moment, "BossRaidMain")->TryGetValue(idx)) return *season;
  throw engine::cloud::Error(fmt::format("there is no raid season {}", idx));
}

std::int64_t RaidServer::EndOf(const BossRaidMain& season) { return season.CloseDay + lastBattles; }

std::string RaidServer::Folder(const BossRaidMain& season) const {
  return fmt::format("{}_RAID_RECORD/{}/PLAYERS", branch, season.idx);
}
std::string RaidServer::RecordPath(const BossRaidMain& season, std::string_view account) const {
  return fmt::format("{}/{}", Folder(season), account);
}

Standings<RaidServer::Entry> RaidServer::Ranking(const BossRaidMain& season) const {
  Standings<Entry> all(Rivals(season));
  all.AddPlayers(records, Folder(season));
  all.TakeGuilds(records, branch);
  all.Order([](const Entry& entry) { return RaidProgress::Number(entry.record.TotalRemainData); });
  all.Number([](Entry& entry, std::int64_t place) { entry.record.rank = int(place); });
  return all;
}

std::vector<RaidServer::Entry> RaidServer::Rivals(const BossRaidMain& season) const {
  RaidRivals rivals(season, ChainOf(season, moment), *ServerTable<Excel::CharacterDic>(moment, "Character"));
  std::vector<Entry> all;
  for (const Value& row : RivalGuilds::Rows(records, {branch}))
    all.push_back({rivals.At(row.map(), moment.time), true});
  return all;
}

// --- commands --------------------------------------------------------------------------------------------------------

namespace {

/// "Above": the name of whoever is next to be overtaken.
engine::Map PlaceOf(const RaidServer& server, const BossRaidMain& season, std::string_view account) {
  auto ranking = server.Ranking(season);
  RankedPlace place = ranking.PlaceOf(account);
  engine::Map answer = place.Answer();
  if (place.own > 1) answer.set("Above", ranking[std::size_t(place.own - 2)].record.nick);
  return answer;
}

/// Whatever is new about the player is in what he sends, and how far he has come stands here.
std::string GetMy(Records& records, const ServerRequest& request) {
  RaidServer server(records, request, request.branch());
  Value sent = engine::fromJson(request.body);
  auto stored = records.get(server.RecordPath(server.PresentSeason(), sent["account"].text()));
  if (!stored) return request.body;
  stored->remove(LogField);
  for (const char* field : {"nick", "iconNum", "CurrentLV", "tribeName", "tribeFlag", "TeamAttak"})
    stored->set(field, sent[field]);
  return engine::toJson(*stored);
}

std::string GetMyLog(Records& records, const ServerRequest& request) {
  RaidServer server(records, request, request.branch());
  auto stored =
      records.get(server.RecordPath(server.PresentSeason(), engine::fromJson(request.body)["account"].text()));
  engine::List logs;
  if (stored && stored->contains(LogField)) logs.push_back((*stored)[LogField]);
  return engine::toJson(logs);
}

/// What the lobby has promised for each boss, once for ever.
void PayForKills(Records& records, const ServerRequest& request, const BossRaidMain& season,
                 CurrentUserRaidData& record) {
  for (const BossRaidGroup* boss : ChainOf(season, request)) {
    if (!record.ClearList().contains(boss->idx)) continue;
    MailBoxManager::Mail mail;
    mail.MailName = fmt::format("Raid_{}_{}", season.idx, boss->idx);
    mail.date = request.time;
    mail.title = boss->BossKillRewardMailTitle.Text, mail.body = boss->BossKillRewardMailBody.Text;
    std::size_t count =
        std::min({boss->BossKillRewardType.size(), boss->BossKillRewardValue.size(), boss->BossKillRewardCount.size()});
    for (std::size_t i = 0; i < count; i++)
      mail.items.emplace_back(boss->BossKillRewardType[i], boss->BossKillRewardValue[i], boss->BossKillRewardCount[i]);
    OweMail(records, fmt::format("{}_USER/{}", request.branch(), record.account), std::move(mail));
  }
}

/// The game sends a log until it is answered, so one may come twice, and late.
std::string SetMyLog(Records& records, const ServerRequest& request) {
  Value sent = engine::fromJson(request.body);
  std::string account = sent["account"].text();
  auto log = NJson::Decode<RaidBattleLog>(sent[LogField].text());
  auto record = NJson::Decode<CurrentUserRaidData>(sent["BattlePartyListData"].text());
  if (!log || !record || account.empty() || record->account != account)
    throw engine::cloud::Error("this is no log of a raid battle");

  RaidServer server(records, request, request.branch());
  const BossRaidMain& season = server.Season(log->LastCallMainRaid);
  // Whose clock is a little ahead reports again.
  if (season.OpenDay > request.time)
    throw engine::cloud::Error(fmt::format("the raid {} is still to come", season.idx));
  std::string path = server.RecordPath(season, account);
  auto stored = records.get(path);
  auto known = stored ? NJson::Decode<RaidBattleLog>((*stored)[LogField].text()) : std::nullopt;
  bool ranAhead = known && known->BattleTime > request.time;  // the player's clock, which is right again
  if (!known || known->BattleTime <= log->BattleTime || ranAhead) {
    bool endsChain = record->ClearList().contains(ChainOf(season, request).back()->idx);
    record->firstKillTime = RaidFirstKill(records, request, request.branch())
                                .TimeOf(season, *record, endsChain && request.time < RaidServer::EndOf(season));
    engine::Map fields = NJson::ToValue(*record).map();
    fields.set(LogField, sent[LogField]);
    records.set(path, fields);
    PayForKills(records, request, season, *record);
  }
  engine::Map place = PlaceOf(server, season, account);
  place.remove("Above");  // here the game takes nothing but numbers
  return engine::toJson(place);
}

std::string GetMyRanking(Records& records, const ServerRequest& request) {
  Value sent = engine::fromJson(request.body);
  RaidServer server(records, request, request.branch());
  const BossRaidMain& season = server.Season(int(sent["MainRaid"].integer()));
  engine::Map answer{{"ErrorCode", season.IsOpenAt(request.time) ? "" : "RaidErrorText_001"}};
  for (auto& [name, value] : PlaceOf(server, season, sent["account"].text())) answer.set(name, value);
  return engine::toJson(answer);
}

std::string GetRanking(Records& records, const ServerRequest& request) {
  RaidServer server(records, request, request.branch());
  return NJson::Encode(server.Ranking(server.PresentSeason()).Best(RaidServer::Best));
}

const auto ports = RankingPorts::All(&RankingPorts::raid);
const ServerCommand raidServerCommands[] = {
    {ports, "RaidGetMy", GetMy},           {ports, "RaidGetMyLog", GetMyLog},
    {ports, "RaidSetMyLog", SetMyLog},     {ports, "RaidGetMyRanking", GetMyRanking},
    {ports, "RaidGetRanking", GetRanking},
};

}  // namespace
