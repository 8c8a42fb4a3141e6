// The ranking server inside the local cloud, as far as the account needs it. Each feature with a ranking brings the
// commands of its own.
#include <algorithm>

#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/Server.h"
#include "engine/value/Json.h"
#include "game/account/cloud/LiveBranches.h"
#include "game/account/cloud/RankingPorts.h"
#include "game/guild/records/RivalGuilds.h"

using namespace engine;
using engine::cloud::local::Records;
using engine::cloud::local::ServerCommand;
using engine::cloud::local::ServerRequest;

/// The player's row of the stage ranking, as every save brings it.
static const ServerCommand stageRow(RankingPorts::All(&RankingPorts::general), "SCR",
                                    [](Records& records, const ServerRequest& request) -> std::string {
                                      engine::Value row = engine::fromJson(request.body);
                                      records.set(fmt::format("{}_RANKING/{}", request.branch(), row["account"].text()),
                                                  row.map());
                                      return "{}";
                                    });

namespace {

/// Everybody on the list of some branches, best first, together with the rivals that its operators put there.
List Ranked(Records& records, const std::vector<std::string_view>& branches) {
  List all;
  for (std::string_view branch : branches)
    for (auto& row : records.find(fmt::format("{}_RANKING", branch))) all.push_back(row.fields);
  for (Value& row : RivalGuilds::Rows(records, branches)) all.push_back(std::move(row));
  std::ranges::stable_sort(all, std::greater(), [](const Value& row) { return row["NowMax"].integer(); });
  return all;
}

std::string Best(List all) {
  constexpr std::size_t most = 100;
  if (all.size() > most) all.resize(most);
  return toJson(all);
}

/// The player's own row with its place, which counts from 0; nothing for somebody who is not on the list.
std::string Mine(const List& all, const ServerRequest& request) {
  std::string account = fromJson(request.body)["account"].text();
  auto found = std::ranges::find(all, account, [](const Value& row) { return row["account"].text(); });
  if (found == all.end()) return "";
  Map row = found->map();
  row.set("ranking", std::int64_t(found - all.begin()));
  return toJson(row);
}

List OfBranch(Records& records, const ServerRequest& request) { return Ranked(records, {request.branch()}); }
List OfAll(Records& records) { return Ranked(records, {LiveBranches::All.begin(), LiveBranches::All.end()}); }

const auto generalPorts = RankingPorts::All(&RankingPorts::general),
           unifyPorts = RankingPorts::All(&RankingPorts::unify);

const ServerCommand rankingServerCommands[] = {
    {generalPorts, "SCRGet", [](Records& r, const ServerRequest& request) { return Best(OfBranch(r, request)); }},
    {generalPorts, "SCRGetMy",
     [](Records& r, const ServerRequest& request) { return Mine(OfBranch(r, request), request); }},
    {unifyPorts, "SCRGet", [](Records& r, const ServerRequest&) { return Best(OfAll(r)); }},
    {unifyPorts, "SCRGetMy", [](Records& r, const ServerRequest& request) { return Mine(OfAll(r), request); }},
};

}  // namespace

/// News of a rare weapon. The other players hear of it through the live record that its finder writes.
static const ServerCommand weaponNotice({RankingPorts::weaponNotice}, "WeaponHave",
                                        [](Records&, const ServerRequest&) -> std::string { return "{}"; });
