// The arena for scripts.
#include <algorithm>

#include "engine/device/DrivenDevice.h"
#include "engine/device/Files.h"
#include "engine/driver/Driver.h"
#include "engine/frame/World.h"
#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/battle/units/GameUnit.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/GameManager.h"
#include "game/core/time/TimeControl.h"
#include "game/pvp/PvPInfo.h"
#include "game/pvp/PvpSeason.h"
#include "game/pvp/battle/MainBattle_Pvp.h"
#include "game/pvp/lobby/QX_PvPInfoPanel.h"
#include "game/pvp/play/PvpFighter.h"
#include "game/pvp/rivals/RivalTeams.h"
#include "game/ui/UICtrl.h"

using engine::Answer;
using engine::Driver;
using engine::DriverError;
using engine::Words;

namespace {

// The place fills at least four columns and the name eighteen, so that several rows line up: place
// 7 is written with three spaces before it.
std::string LineOf(PvPRanking& row) {
  return fmt::format("{:4}  {:<18} strength {:>8}  {} points, {}/{}/{}  team {}", row.ranking, row.nick,
                     row.getTeamAttack(), row.pvpPoint, row.win, row.tie, row.lose, fmt::join(*row.team, ","));
}

// Reads the units from MainBattle::Inst, so a battle must exist. The first figures are the side's
// totals as passed in, the others belong to single units.
std::string SideOf(UNIT_GENERIC side, const BigIntegerExtend& now, const BigIntegerExtend& full) {
  std::string line =
      fmt::format("{}: {} of {} HP", side == UNIT_GENERIC::PC_UNIT ? "mine" : "his", now.ToDisplay(), full.ToDisplay());
  for (GameUnit& unit : MainBattle::Inst->ctrlList.GetUnit(side))
    line += fmt::format("; {} HP {} ATK {} DEF {}", unit.Data().Idx(), unit.Data().Final_MaxHp().ToOriginString(false),
                        unit.Data().Final_ATK().ToOriginString(false), unit.Data().Final_Def().ToOriginString(false));
  return line;
}

// Takes the team whose stage lies nearest: with teams at 270 and 300, stage 280 gets the one at
// 270 (10 away against 20). On a tie min_element returns the earlier one in the file. A file that
// cannot be read leaves the list empty and ends in the same error.
RivalTeams::Team TeamAt(Driver& driver, int stage) {
  auto text = engine::readFile(driver.device().contentFolder() / "cloud/teams.json");
  std::vector<RivalTeams::Team> teams;
  if (text) NJson::FromValue(engine::fromJson(*text)[RivalTeams::Place], teams);
  if (teams.empty()) throw DriverError("there are no teams of rivals");
  return *std::ranges::min_element(teams, {}, [&](auto& one) { return std::abs(one.stage - stage); });
}

/// The player's own heroes are gone for good.
void Become(const RivalTeams::Team& team) {
  // Each top-level key of the snapshot replaces the account's part of that name. The team is set
  // apart, written through the existing pointer rather than by replacing it.
  engine::Value snapshot = engine::fromJson(team.Snapshot());
  for (auto& [key, part] : snapshot.map()) Account::Inst->SetPart(key, part.map());
  *Account::Inst->pvp->team = team.team;
}

const engine::DriverCommand pvpCommands[] = {
    // The season, the player's own row, and whoever the lobby has fetched; during a fight, both sides.
    {"pvp",
     [](Driver&, Words) -> Answer {
       if (!Account::isSetInst()) throw DriverError("no account is loaded");
       // The key doubles as the season's end in seconds: key 5000 at second 4400 leaves 600.
       PvpSeason season = PvpSeason::Now();
       std::vector<std::string> rows = {fmt::format("season {}, week {}, {} seconds left", season.Key(), season.Week(),
                                                    season.Key() - TimeControl::Secs())};
       // The cast gives null outside a battle and in battles of other kinds, so the two sides are
       // listed only in the arena.
       if (auto* fight = dynamic_cast<MainBattle_Pvp*>(MainBattle::Inst.get())) {
         rows.push_back(
             fmt::format("against {}, {:.1f} seconds left", MainBattle_Pvp::CurrentRanking->nick, fight->RemainTime()));
         rows.push_back(SideOf(UNIT_GENERIC::PC_UNIT, fight->PlayerCurrentHP, fight->PlayerMaxHP));
         rows.push_back(SideOf(UNIT_GENERIC::NPC_UNIT, fight->EnemyCurrentHP, fight->EnemyMaxHP));
       }
       auto& mine = Account::Inst->pvp->MyPvPRankingInfo;
       rows.push_back(mine ? "mine " + LineOf(*mine) : "no row of mine");
       auto* lobby = dynamic_cast<QX_PvPInfoPanel*>(UICtrl::Inst->GetComponetPanel(UI_PANEL::QX_PvPInfoPanel));
       // The player's own row is left out by comparing pointers, as it has been listed above.
       if (lobby)
         for (auto& row : lobby->Battle().Offered())
           if (row != mine) rows.push_back("     " + LineOf(*row));
       return rows;
     }},
    // "pvp-trial 300 10": the team that a player has at stage 300 against itself, with and without his hand; "pvp-trial
    // 300 10 280": against that of stage 280. The player keeps these heroes.
    {"pvp-trial STAGE FIGHTS [AGAINST]",
     [](Driver& driver, Words words) -> Answer {
       // The words are consumed in order, stage before fights, since each declarator is finished
       // before the next begins.
       int stage = int(words.number()), fights = int(words.number());
       if (!Account::isSetInst()) driver.run("enter closing");
       driver.run("skip-tutorial");
       // A word left after the first two numbers names the other stage; without one the team meets
       // its own copy.
       RivalTeams::Team team = TeamAt(driver, stage),
                        other = words.empty() ? team : TeamAt(driver, int(words.number()));
       std::vector<std::string> rows = {fmt::format("stage {} against {}", team.stage, other.stage)};
       for (bool fires : {true, false}) {
         std::string line = fires ? "with skills:" : "without:";
         for (int i = 0; i < fights; i++) {
           // Done before each fight, so that each begins with the heroes of the snapshot, whatever
           // the one before has changed in them.
           Become(team);
           auto opponent = std::make_shared<PvPRanking>();
           opponent->nick = "Mirror", opponent->account = "mirror";
           opponent->TeamAttack = other.TeamAttack, opponent->GetAllData = other.Snapshot();
           *opponent->team = other.team;
           // Set before the scene loads, as no lobby chooses the opponent here.
           MainBattle_Pvp::CurrentRanking = opponent;
           GameManager::Inst->LoadScene(SceneList::PvP, false);
           // Builds lines such as "with skills: won in 42 s, lost in 51 s,".
           line += " " + PvpFighter::Fight(driver, fires) + ",";
           driver.frames(120);
           driver.run("click QX_PvPResultPanel/EndPanel");
           driver.frames(30);
         }
         rows.push_back(line);
       }
       return rows;
     }},
};

}  // namespace
