// The arena for scripts.
#include "engine/driver/Driver.h"
#include "engine/frame/World.h"
#include "game/account/Account.h"
#include "game/core/GameManager.h"
#include "game/core/time/TimeControl.h"
#include "game/pvp/PvPInfo.h"
#include "game/pvp/PvpSeason.h"
#include "game/pvp/battle/MainBattle_Pvp.h"
#include "game/pvp/lobby/QX_PvPInfoBase.h"

using engine::Answer;
using engine::Driver;
using engine::DriverError;
using engine::Words;

namespace {

// One line for a row: place, nick, strength, points, then wins, ties and defeats in this order,
// and the ids of the team.
std::string RowOf(PvPRanking& row) {
  return fmt::format("{:4}  {:<18} strength {:>8}  {} points, {}/{}/{}  team {}", row.ranking, row.nick,
                     row.getTeamAttack(), row.pvpPoint, row.win, row.tie, row.lose, fmt::join(*row.team, ","));
}

const engine::DriverCommand commands[] = {
    // The season, the player's own row, and whoever the lobby has fetched; during a fight, both sides.
    {"pvp",
     [](Driver&, Words) -> Answer {
       // Everything below reads the live account or its season, so a script gets an error instead
       // of a half-filled answer.
       if (!Account::isSetInst()) throw DriverError("no account is loaded");
       PvpSeason season = PvpSeason::Now();
       // The key of a season is the second at which it ends, so the difference to now is the time
       // left.
       std::vector<std::string> rows = {fmt::format("season {}, week {}, {} seconds left", season.Key(), season.Week(),
                                                    season.Key() - TimeControl::Secs())};
       // Null outside of a battle and in any other kind of battle; the two lines about the fight
       // are then left out.
       if (auto* fight = dynamic_cast<MainBattle_Pvp*>(MainBattle::Inst.get())) {
         rows.push_back(
             fmt::format("against {}, {:.1f} seconds left", MainBattle_Pvp::CurrentRanking->nick, fight->RemainTime()));
         rows.push_back(fmt::format("{} of {} against {} of {}", fight->PlayerCurrentHP.ToDisplay(),
                                    fight->PlayerMaxHP.ToDisplay(), fight->EnemyCurrentHP.ToDisplay(),
                                    fight->EnemyMaxHP.ToDisplay()));
       }
       // There is none until the lobby has asked, or after a change of season.
       auto& mine = Account::Inst->pvp->MyPvPRankingInfo;
       rows.push_back(mine ? "mine " + RowOf(*mine) : "no row of mine");
       // Without a fetched list the answer ends with the player's own row.
       if (auto& list = QX_PvPInfoBase::pvpBattleInst)
         for (auto& row : *list) rows.push_back(RowOf(*row));
       return rows;
     }},
};

}  // namespace
