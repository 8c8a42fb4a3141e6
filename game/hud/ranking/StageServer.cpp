// The stage ranking's part of the ranking server inside the local cloud: who has come farthest, on one server or on
// both live ones.
#include <algorithm>

#include "engine/cloud/local/Server.h"
#include "engine/value/Json.h"
#include "game/account/cloud/LiveBranches.h"
#include "game/account/cloud/RankingPorts.h"
#include "game/guild/records/RivalGuilds.h"
#include "game/hud/ranking/StageRanking.h"
#include "game/hud/ranking/Standings.h"

using engine::cloud::local::Records;
using engine::cloud::local::ServerCommand;
using engine::cloud::local::ServerRequest;

namespace {

// It has no isRival, which Standings reads only in TakeGuilds. That member is not used here and so
// is not compiled for this type.
struct OnTheRoad {
  StageRanking record;
};
using Travellers = Standings<OnTheRoad>;

// Gathers the players and rivals of the given branches into one list, best wave first. Places are
// handed out in list order, so numbering must come after sorting. The sort is stable and players
// are added first, so at the same wave a player stands before a rival. Unlike Standings::Order it
// drops nobody, so a NowMax of 0 still gets a place.
Travellers OfBranches(Records& records, const std::vector<std::string_view>& branches) {
  Travellers all;
  for (std::string_view branch : branches) all.AddPlayers(records, fmt::format("{}_RANKING", branch));
  for (const engine::Value& rival : RivalGuilds::Rows(records, branches))
    NJson::FromValue(rival, all.emplace_back().record);
  std::ranges::stable_sort(all, std::greater(), [](const OnTheRoad& one) { return one.record.NowMax; });
  all.Number([](OnTheRoad& one, std::int64_t place) { one.record.ranking = std::uint64_t(place); });
  return all;
}
Travellers OfOne(Records& records, const ServerRequest& request) { return OfBranches(records, {request.branch()}); }
// Takes the request, though it needs nothing from it, to have the same signature as OfOne and fit
// the templates below.
Travellers OfAll(Records& records, const ServerRequest&) {
  return OfBranches(records, {LiveBranches::All.begin(), LiveBranches::All.end()});
}

// The ranking is a template argument, so each instance is a plain function that the command table
// can hold.
template <Travellers (*ranking)(Records&, const ServerRequest&)>
std::string GetBest(Records& records, const ServerRequest& request) {
  constexpr std::size_t most = 100;
  return NJson::Encode(ranking(records, request).Best(most));
}

/// Nothing for somebody who is not on the list.
template <Travellers (*ranking)(Records&, const ServerRequest&)>
std::string GetOne(Records& records, const ServerRequest& request) {
  // The whole ranking is built even for one player, because his place depends on all others.
  Travellers all = ranking(records, request);
  RankedPlace place = all.PlaceOf(engine::fromJson(request.body)["account"].text());
  // Places count from 1 and the list from 0: place 3 is all[2], and Answer sends it as 2.
  return place.own < 1 ? "" : all[std::size_t(place.own - 1)].record.Answer();
}

// Both kinds of port know the same two commands; the port decides whether the request's own branch
// or all live branches are ranked together.
const ServerCommand stageServerCommands[] = {
    {RankingPorts::All(&RankingPorts::general), "SCRGet", GetBest<OfOne>},
    {RankingPorts::All(&RankingPorts::general), "SCRGetMy", GetOne<OfOne>},
    {RankingPorts::All(&RankingPorts::unify), "SCRGet", GetBest<OfAll>},
    {RankingPorts::All(&RankingPorts::unify), "SCRGetMy", GetOne<OfAll>},
};

}  // namespace
