// For scripts: how things stand in the infinity dungeon, and fights that end without being fought.
#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/UnitID.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityFight.h"
#include "game/infinity/InfinityRanking.h"
#include "game/infinity/InfinityTables.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"

using Excel::SheetList;

namespace {

InfinityDGControl& Dungeon() {
  if (!Account::isSetInst()) throw engine::DriverError("no account is loaded");
  return *Account::Inst->InfinityDG;
}

std::vector<std::string> HowItStands(const InfinityDGControl& dungeon) {
  std::string way = fmt::format("floor {}, way", dungeon.StageRecordCount());
  for (int tile : dungeon.StepRecords) way += fmt::format(" {}", tile);
  if (dungeon.FailedStageTileNum) way += fmt::format(" (tile {} was lost)", dungeon.FailedStageTileNum);
  std::string team = "team";
  for (int id : dungeon.TeamSetUnits)
    if (id > 0) team += fmt::format(" {} {:.0f}%", id, dungeon.HpRate(id) * 100);
  team += fmt::format("; {} dead", dungeon.DieUnitCount());
  std::string blessings = "blessings";
  for (auto& [id, count] : dungeon.ActiveBuffs) blessings += fmt::format(" {}x{}", id, count);
  blessings += fmt::format("; stars {}", dungeon.HaveStarPoint);
  return {
      way, team, blessings,
      fmt::format("points {}, place {} of {}", dungeon.ranking->score(), dungeon.ranking->myRank(),
                  dungeon.ranking->totalRankingCount()),
      fmt::format("the week ends in {} s, healing in {} s", dungeon.GetInitializeTimeSpan(), dungeon.UntilHealed())};
}

/// As a battle would end the fight whose screen is open. Each of the team loses this part of his whole health.
void End(engine::Driver& driver, bool isWon, float lost) {
  InfinityDGControl& dungeon = Dungeon();
  auto* tile = SheetList::Inst->dic_InfDungeonTile->TryGetValue(dungeon.choiceTileIndex);
  if (!UICtrl::Inst->IsActivePanel(UI_PANEL::QX_InfinityDGBattlePanel) || !tile)
    throw engine::DriverError("no fight is chosen");
  UICtrl::Inst->EndPanel(UI_PANEL::QX_InfinityDGBattlePanel);
  UICtrl::Inst->StartStackPanel(UI_PANEL::QX_InfinityDGLobbyPanel, {});  // where the result leads back to
  dungeon.copyOriginToTemp();
  InfinityFight fight;
  fight.isWon = isWon;
  int share = 1;
  for (int id : dungeon.TeamSetUnits) {
    if (id <= 0) continue;
    fight.rates[id] = std::max(dungeon.HpRate(id) - lost, 0.f);
    fight.damage[id] = 1000 * share++;
  }
  fight.End();
  driver.frames(1);
}

const engine::DriverCommand infinity("infinity [WORD] [LOST]",
                                     [](engine::Driver& driver, engine::Words words) -> engine::Answer {
                                       if (words.empty()) return HowItStands(Dungeon());
                                       std::string what = words.next();
                                       if (what != "win" && what != "lose")
                                         throw engine::DriverError("infinity, infinity win or infinity lose");
                                       End(driver, what == "win", words.empty() ? 0.f : float(words.number()));
                                       return HowItStands(Dungeon());
                                     });

}  // namespace
