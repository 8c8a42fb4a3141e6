// For scripts: how things stand in the infinity dungeon, and fights that end without being fought.
#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/UnitID.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityFight.h"
#include "game/infinity/InfinityTables.h"
#include "game/infinity/battle/MainBattle_Infinity.h"
#include "game/infinity/ranking/InfinityRanking.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/BasePanel.h"
#include "game/ui/UICtrl.h"

using Excel::SheetList;

namespace {

// Throws while no account is loaded, so a command given too early gets an error text instead of
// following a null Account::Inst. The reference belongs to the account, so fetch it anew for each
// command.
InfinityDGControl& InfinityOrError() {
  if (!Account::isSetInst()) throw engine::DriverError("no account is loaded");
  return *Account::Inst->InfinityDG;
}

// The floor number is the count of cleared floors: records 1 and 2 give "floor 2, way 1 2", while
// the next fight is on floor 3.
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
  std::string wounds = "nobody wounded";
  if (auto& fight = dungeon.battleInfo; !fight.npcNowHp.empty()) {
    // currentIndex counts the floors cleared before this fight, hence the 1 added: 2 cleared means
    // floor 3.
    wounds = fmt::format("wounded on floor {}, tile {}:", fight.currentIndex + 1, fight.tileNum);
    for (auto& [place, damage] : fight.npcNowHp) wounds += fmt::format(" {} by {}", place, damage.ToDisplay());
  }
  return {
      way,
      team,
      blessings,
      wounds,
      fmt::format("points {}, place {} of {}", dungeon.ranking->score(), dungeon.ranking->myRank(),
                  dungeon.ranking->totalRankingCount()),
      fmt::format("the week ends in {} s, healing in {} s", dungeon.GetInitializeTimeSpan(), dungeon.UntilHealed())};
}

/// As a battle would end the fight whose screen is open. Each of the team loses this part of his whole health.
void EndBattle(engine::Driver& driver, bool isWon, float lost) {
  InfinityDGControl& dungeon = InfinityOrError();
  // Both checks come before a panel is closed, so a refused command changes nothing.
  auto* tile = SheetList::Inst->dic_InfDungeonTile->TryGetValue(dungeon.choiceTileIndex);
  if (!UICtrl::Inst->IsActivePanel(UI_PANEL::QX_InfinityDGBattlePanel) || !tile)
    throw engine::DriverError("no fight is chosen");
  UICtrl::Inst->EndPanel(UI_PANEL::QX_InfinityDGBattlePanel);
  UICtrl::Inst->StartStackPanel(UI_PANEL::QX_InfinityDGLobbyPanel, {});  // where the result leads back to
  // Fills the fight's cooldowns from the stored ones. Otherwise what an earlier fight left there
  // could be written back by copyTempToOrigin.
  dungeon.copyOriginToTemp();
  InfinityFight fight;
  fight.isWon = isWon;
  int share = 1;
  for (int id : dungeon.TeamSetUnits) {
    if (id <= 0) continue;
    // The loss is a part of full health, not of what is left: at 0.5, losing 0.2 leaves 0.3, and
    // losing 0.7 is held at 0, which is dead.
    fight.rates[id] = std::max(dungeon.HpRate(id) - lost, 0.f);
    // Only filled places count: a team of 1001, -1, 1002 gets 1000 and 2000, so no two heroes have
    // the same damage.
    fight.damage[id] = 1000 * share++;
  }
  fight.Book();
  fight.Show();
  // There was no battle to come home from, and the map below is the one from before.
  if (auto* result = UICtrl::Inst->GetComponetPanel(UI_PANEL::QX_InfinityDGClearPanel))
    result->onFinshed = [] { GameManager::Inst->LoadMainScene(); };
  driver.frames(1);
}

// A copy of the sheet's row, so changed levels and debuffs never reach the sheet. It lives outside
// Enter because tmpTileData goes on pointing at it after Enter has returned.
Excel::InfDungeonTile trial;
std::map<int, float> weights;  // on the next one, by the kind of debuff
// Resets the row in place: a tmpTileData that still points there stays valid, but reads an empty
// row.
FORGET([] { trial = {}, weights.clear(); });

// Takes the first card of the kind in the order of the sheet and sets its count instead of adding
// to it: 2 and then 1 leaves 1.
void Bless(int type, int count) {
  for (auto& card : SheetList::Inst->dic_InfDungeonBuff->Values())
    if (card.BuffType == type) {
      InfinityOrError().ActiveBuffs[card.idx] = count;
      return;
    }
  throw engine::DriverError("there is no such blessing");
}

/// Enters the fight of a floor, as if he had come so far. `levels`: of HP and of attack, in place of the tile's.
void Enter(engine::Driver& driver, int stage, engine::Words levels) {
  InfinityDGControl& dungeon = InfinityOrError();
  auto& sheets = *SheetList::Inst;
  auto* floor = sheets.dic_InfDungeonBase->Floor(stage);
  // A floor that is not in the sheet ends the loop at once and so reaches the same error as a
  // floor without a battle tile. The first battle tile wins.
  for (int number = 1; floor && number <= floor->RoundCount; number++) {
    auto* tile = sheets.dic_InfDungeonTile->TryGetValue(floor->TileAt(number));
    if (!tile || tile->TileType != App::Enum::InfDGTileType::Battle) continue;
    // One made-up step for each floor below: floor 3 gets two records of tile 1, so
    // StageRecordCount is 2 and floor 3 comes next.
    dungeon.StepRecords.assign(std::size_t(stage - 1), 1);
    dungeon.FailedStageTileNum = 0;
    dungeon.SetLastChoiceNextTile(number, tile->idx);
    trial = *tile;
    // The kinds and their values are two parallel lists, so both must grow together.
    for (auto& [type, value] : weights) trial.Debuff_Type.push_back(type), trial.DebuffParameter.push_back(value);
    // Each number() takes the next word. After "fight 12 30 40", floor 12 is already taken, 30
    // goes to HP and DEF, and 40 to ATK. With one level only, ATK stays as the tile has it.
    if (!levels.empty()) trial.Tile_Battle_HP = trial.Tile_Battle_DEF = int(levels.number());
    if (!levels.empty()) trial.Tile_Battle_ATK = int(levels.number());
    dungeon.tmpTileData = &trial;
    // Does nothing while somebody is in the team, so a team that was put together beforehand
    // fights as it is.
    dungeon.MakeTeam();
    GameManager::Inst->LoadScene(SceneList::Infinity, false);
    return driver.frames(3);
  }
  throw engine::DriverError(fmt::format("nobody waits on floor {}", stage));
}

/// How a fight goes that is being fought.
std::vector<std::string> Tell(const MainBattle_Infinity& fight) {
  std::vector<std::string> lines{fmt::format("{:.2f} s left, barrier {} of {}", fight.Clock().RemainTime(),
                                             fight.RemainCountShieldValue, fight.MaxCountShieldValue)};
  for (auto& [place, wounds] : InfinityOrError().battleInfo.npcNowHp)
    lines.push_back(fmt::format("monster {} has lost {}", place, wounds.ToDisplay()));
  for (auto& [id, damage] : fight.Damage().All()) lines.push_back(fmt::format("{} did {}", id, damage.ToDisplay()));
  return lines;
}

engine::Answer Obey(engine::Driver& driver, engine::Words words) {
  // Null without a battle and also in a battle of another kind; the bare command then tells of the
  // dungeon instead of a fight.
  auto* fight = dynamic_cast<MainBattle_Infinity*>(MainBattle::Inst.get());
  if (words.empty()) return fight ? Tell(*fight) : HowItStands(InfinityOrError());
  std::string what = words.next();
  // For numbers that may be left out. It holds the words by reference, so each call uses one up.
  auto number = [&](float otherwise) { return words.empty() ? otherwise : float(words.number()); };
  if (what == "win" || what == "lose") {
    EndBattle(driver, what == "win", number(0));
  } else if (what == "fight") {
    // Read in a statement of its own, so that the words handed to Enter surely begin after the
    // floor. The order in which arguments are evaluated is not fixed.
    int floor = int(words.number());
    Enter(driver, floor, words);
    return "they come in";
  } else if (what == "bless") {
    int type = int(words.number());
    Bless(type, int(number(1)));
  } else if (what == "weigh") {
    // Must stay apart from the next line: in a single assignment C++17 evaluates the right side
    // first, which would take the value for the kind.
    int type = int(words.number());
    weights[type] = float(words.number());
  } else {
    throw engine::DriverError("infinity knows win, lose, fight, bless and weigh");
  }
  return HowItStands(InfinityOrError());
}

// The words named in this text must match the branches of Obey and its closing error.
const engine::DriverCommand infinity(
    "infinity [WORD] [NUMBERS]\nthe infinity dungeon. win, lose [SHARE]: ends the fight whose screen is open, each "
    "hero loses this share of his health; fight FLOOR [HP ATTACK]: a floor's fight, its monsters of these levels; "
    "bless KIND [COUNT]; weigh DEBUFF VALUE: on the next fight that is entered by command",
    Obey);

}  // namespace
