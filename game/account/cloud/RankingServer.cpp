// The ranking server inside the local cloud, as far as the account needs it. Each feature with a ranking brings the
// commands of its own.
#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/Server.h"
#include "engine/value/Json.h"
#include "game/account/cloud/RankingPorts.h"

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

/// News of a rare weapon. The other players hear of it through the live record that its finder writes.
static const ServerCommand weaponNotice({RankingPorts::weaponNotice}, "WeaponHave",
                                        [](Records&, const ServerRequest&) -> std::string { return "{}"; });
