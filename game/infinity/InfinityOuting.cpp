// How the player of `play` climbs: the nearest way, with whoever is in the best health, until nobody is fit to fight.
#include <algorithm>
#include <ranges>

#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/UnitID.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/screens/QX_InfinityDGMapSlot_tem.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/play/Outing.h"
#include "game/stage/play/ScreenPlay.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/BasePanel.h"
#include "game/ui/UICtrl.h"

using Excel::CharacterDic;
using ScreenPlay::IsOpen, ScreenPlay::WaitFor, ScreenPlay::FireSkills;

namespace {

// The outing needs a cleared stage beyond this one, so 9921 is the first that will do.
constexpr int opensBehind = 9920;
constexpr float fit = 0.3f;  // with less health he stays at home
constexpr std::size_t fewest = 3;

// Shared by NextTile and TakeTile. The `unblessed` command clears it, and the lambda below puts it
// back.
bool buysBlessings = true;
FORGET([] { buysBlessings = true; });

// Turns a failed click into false, so that callers can try a button that may not be there. Errors
// thrown elsewhere in the outing are not caught here.
bool Press(Driver& driver, const std::string& button) {
  try {
    driver.run("click " + button);
    driver.frames(10);
    return true;
  } catch (const DriverError&) {
    return false;
  }
}

/// The healthiest come along. False when too few are fit.
bool ChooseTeam() {
  std::vector<int> team;
  for (auto& [id, hero] : *Account::Inst->characters)
    if (id != CharacterDic::TouchAttackIdx && id != CharacterDic::BarricadeIndex && MyInfinity().HpRate(id) >= fit)
      team.push_back(id);
  // Equally healthy heroes keep the order of the account. With rates of 0.9, 0.2, 0.5 and 0.4, the
  // second is not fit and the other three go in the order 0.9, 0.5, 0.4.
  std::ranges::stable_sort(team, std::greater(), [](int id) { return MyInfinity().HpRate(id); });
  // The sort put the weakest last, so they are the ones cut off.
  if (team.size() > InfinityDGControl::MaxTeamSetUnit) team.resize(InfinityDGControl::MaxTeamSetUnit);
  // Returns before the team is set, so the earlier team stays as it was.
  if (team.size() < fewest) return false;
  MyInfinity().SetTeamSetting(team);
  return true;
}

// Expects the panel before the battle to be open. A fight that does not begin or end in time
// throws, which ends the whole climb, as neither TakeTile nor Climb catches it.
void Fight(Driver& driver) {
  Press(driver, "ConfirmOkBtn");
  if (!WaitFor(driver, 20, [] { return GameManager::Mode == SceneList::Infinity && MainBattle::isOnInst(); }))
    throw DriverError("the fight does not begin");
  bool isOver = WaitFor(
      driver, 200,
      [] {
        // The skills are fired from within the condition, so each check of whether the fight is
        // over also plays it on.
        FireSkills();
        return IsOpen(UI_PANEL::QX_InfinityDGClearPanel);
      },
      10);
  if (!isOver) throw DriverError("the fight does not end");
  driver.frames(120);
  Press(driver, "ConfrimBtn");
  WaitFor(driver, 20, [] { return IsOpen(UI_PANEL::QX_InfinityDGMapPanel); });
  driver.frames(30);
}

/// Which of those that he can take: a shrine where he can buy, else the first.
std::size_t NextTile() {
  // The result is a position among the tiles that can be taken, not a tile number, because
  // TakeTile uses it as an index into its filtered slots. If tiles 2 and 3 are open and 3 is the
  // shrine, `open` is 1 there and the result is 1. This relies on the slots standing in the order
  // of the tile numbers.
  auto& sheets = *Excel::SheetList::Inst;
  auto* floor = sheets.dic_InfDungeonBase->Floor(MyInfinity().StageRecordCount() + 1);
  InfinityWay way(*sheets.dic_InfDungeonBase, MyInfinity());
  std::size_t open = 0;
  for (int number = 1; floor && number <= floor->RoundCount; number++) {
    if (way.StateOf(*floor, number) != TileState::Next) continue;
    auto* tile = sheets.dic_InfDungeonTile->TryGetValue(floor->TileAt(number));
    if (buysBlessings && tile && tile->TileType == App::Enum::InfDGTileType::Buff) return open;
    open++;
  }
  // Also the answer when nothing is open or there is no next floor; TakeTile then finds no slot
  // for it and stops.
  return 0;
}

/// Whatever stands on the next tile. False when there is no next one.
bool TakeTile(Driver& driver) {
  if (IsOpen(UI_PANEL::QX_RewardGetPanel)) UICtrl::Inst->EndPanel(UI_PANEL::QX_RewardGetPanel);
  BasePanel* map = UICtrl::Inst->GetComponetPanel(UI_PANEL::QX_InfinityDGMapPanel);
  if (!map) return false;
  auto slots = map->node().findAll<QX_InfinityDGMapSlot_tem>();
  // Leaves just the slots that NextTile counts, so that both mean the same tile by one index.
  std::erase_if(slots, [](auto& slot) { return !slot->node().active() || !slot->IsNext(); });
  std::size_t wanted = NextTile();
  if (wanted >= slots.size()) return false;
  slots[wanted]->OnClick_NextSlot();
  driver.frames(30);
  // The panel that opened after the click tells what kind of tile it was.
  if (IsOpen(UI_PANEL::QX_InfinityDGBattlePanel)) {
    Fight(driver);
  } else if (IsOpen(UI_PANEL::QX_InfinityDGItemRewardPanel)) {
    Press(driver, "SlotButton:2");
    driver.frames(150);
    Press(driver, "ConfirmOkBtn");
  } else if (IsOpen(UI_PANEL::QX_InfinityDGBuffRewardPanel)) {
    // A card that cannot be clicked is passed over. Without blessings the loop does not run, but
    // the panel is still confirmed so that the climb goes on.
    for (int card = 1; card <= 3 && buysBlessings; card++) Press(driver, fmt::format("SlotButton:{}", card));
    Press(driver, "ConfirmOkBtn");
  } else if (IsOpen(UI_PANEL::QX_InfinityDGRecoveryPanel)) {
    Press(driver, "ConfirmOkBtn");
    driver.frames(150);
  } else if (IsOpen(UI_PANEL::QX_InfinityDGRevivePanel)) {
    Press(driver, "ConfirmOkBtn");
    driver.frames(400);
  }
  driver.frames(60);
  // True even if none of these panels opened; the step limit in Climb keeps that from going on
  // forever.
  return true;
}

// Returns an empty text when there was nothing to do, else a line that sums up the climb.
std::string Climb(Driver& driver) {
  if (Account::Inst->loopStageNum->MaxClearStage <= opensBehind || MyInfinity().GetSeasonCalculateRemainSec() > 0)
    return {};
  // Both checks run before the team is chosen and the floor is read, so that these work with what
  // the checks leave behind.
  MyInfinity().CheckNextInitializeTime();
  MyInfinity().CheckNextUnitRecoveTime();
  if (!ChooseTeam()) return {};
  // Floor 0 has a row too but needs no climbing: 32 rows make 31 the highest floor.
  int from = MyInfinity().StageRecordCount(), most = int(Excel::SheetList::Inst->dic_InfDungeonBase->Count()) - 1;
  if (from >= most) return {};
  driver.run("open QX_InfinityDGLobbyPanel");
  driver.frames(60);
  // The team is chosen anew before each tile, since fights and healers change the health. The
  // limit is needed because a lost fight takes a step without gaining a floor.
  for (int step = 0; step < 60 && MyInfinity().StageRecordCount() < most && ChooseTeam(); step++)
    if (!TakeTile(driver)) break;
  driver.run("close QX_InfinityDGLobbyPanel");
  WaitFor(driver, 20, [] { return GameManager::Mode != SceneList::Infinity && MainBattle::isOnInst(); });
  return fmt::format("infinity dungeon, from floor {} to {}, {} dead, {} blessings", from,
                     MyInfinity().StageRecordCount(), MyInfinity().DieUnitCount(), MyInfinity().ActiveBuffs.size());
}

const DriverCommand unblessed("unblessed", [](Driver&, Words) -> Answer {
  buysBlessings = false;
  return "the player of `play` buys no blessings";
});

}  // namespace

OUTING(Infinity, Climb);
