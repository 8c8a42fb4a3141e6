/*
 * Carries the outcome of a fight in the infinity dungeon into the account. Book reads the fields
 * that the battle filled in, takes the tile from the choice stored in the dungeon, and changes
 * way, health, prizes and ranking before it saves. Show only opens the result panel and changes
 * nothing in the account. Score and MonstersLeft work from a tile's row and need no fight.
 */
#include "game/infinity/InfinityFight.h"

#include <algorithm>
#include <cmath>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/SaveNow.h"
#include "game/hud/result/FightPrizes.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityLog.h"
#include "game/infinity/InfinityTables.h"
#include "game/infinity/battle/AppDataInfinity.h"
#include "game/infinity/ranking/InfinityRanking.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"

using Excel::InfDungeonTile;
using Excel::SheetList;

namespace {

constexpr float rest = 0.1f;  // of his health that every survivor regains after a fight

void WriteLog(const InfinityFight& fight, const InfinityDGControl& dungeon) {
  engine::Map health;
  for (auto& [id, rate] : fight.rates) health.set(std::to_string(id), fmt::format("{:g}", rate));
  // The prefix keeps the places of the enemies apart from the hero ids, which share this map.
  for (auto& [place, damage] : dungeon.battleInfo.npcNowHp)
    health.set(fmt::format("ENEMY_{}", place), damage.ToDisplay());
  InfinityLog::Write({{"HPNOW", std::move(health)},
                      {"barrier", fight.remainBarrier},
                      {"tileIdx", dungeon.choiceTileIndex},
                      {"isWin", fight.isWon}});
}

}  // namespace

int InfinityFight::Score(const InfDungeonTile& tile, bool isWon) {
  float penalty = SheetList::Inst->dic_CONST->InfDungeonScorePenaltyRatio;
  // lrint rounds to the nearest whole number, and a half to the even one: with a ratio of 0.5, a
  // tile of 25 points costs 12 after a defeat.
  return isWon ? tile.Tile_Battle_Point : -int(std::lrint(penalty * float(tile.Tile_Battle_Point)));
}

float InfinityFight::MonstersLeft(const InfDungeonTile& tile) {
  BigIntegerExtend all, left;
  for (auto& monster : InfinityWave(tile).spawnControls) {
    BigIntegerExtend most = monster.data->Calc_MaxHp(0, 0, false);
    all += most;
    // Cut off at 0 for each monster, so that too many wounds on one do not count against another.
    // With 100 and 300 HP and wounds of 120 and 60, 0 + 240 of 400 are left: 0.6.
    left += std::max(most - InfinityWounds(monster), BigIntegerExtend());
  }
  // A wave without any health counts as untouched, which also avoids a division by zero.
  return all > 0 ? (left / all).ToFloat() : 1;
}

/// What the tile pays, and the floor.
static void Pay(InfinityDGControl& dungeon, const InfDungeonTile& tile) {
  std::vector<RewardItem> prizes = SheetList::Inst->dic_ArmsBox->GetBoxReward(tile.Tile_Battle_Reward);
  // Book has already called SetStageClearAndMove, so the floor is looked up by the count as it
  // stands after the win. A floor without a row adds nothing to the tile's own prizes.
  if (auto* floor = SheetList::Inst->dic_InfDungeonBase->Floor(dungeon.StageRecordCount()))
    for (RewardItem& item : floor->Rewards()) prizes.push_back(std::move(item));
  Account::Inst->prizes->Give(prizes);
  if (tile.Tile_Battle_Star > 0) dungeon.AddStarPoint(tile.Tile_Battle_Star);
}

void InfinityFight::Book() const {
  InfinityDGControl& dungeon = *Account::Inst->InfinityDG;
  for (auto& [id, hero] : *Account::Inst->characters) hero->UpdateChracterTime();
  dungeon.battleInfo.SetRemainBarrier(remainBarrier);
  // Stands before the changes to the dungeon below, so that the log shows the enemies as the fight
  // left them, and the heroes without their rest.
  WriteLog(*this, dungeon);
  dungeon.copyTempToOrigin();
  if (isWon) {
    dungeon.SetStageClearAndMove(dungeon.choiceTileRoundNum);
    dungeon.battleInfo.ClearBattleData();
  } else {
    dungeon.SetStageBattleFailed(dungeon.choiceTileRoundNum);
  }
  // The fallen are stored with 0 even if they are also in `gone`, and they get no rest. A survivor
  // goes from 0.4 to 0.5, and from 0.95 to 1 at most.
  for (auto& [id, rate] : rates) {
    if (rate <= 0)
      dungeon.SetUnitHp(id, 0);
    else if (!gone.contains(id))
      dungeon.SetUnitHp(id, std::min(rate + rest, 1.f));
  }
  // Without a row for the tile there are neither prizes nor a ranking entry, but the rest is still
  // saved.
  if (auto* tile = SheetList::Inst->dic_InfDungeonTile->TryGetValue(dungeon.choiceTileIndex)) {
    if (isWon) Pay(dungeon, *tile);
    bool counts = dungeon.GetInitializeTimeSpan() > 0;  // or its week is over
    dungeon.ranking->SendRankingData(counts ? Score(*tile, isWon) : 0);
  }
  // Comes last, so that the save holds everything that was booked above.
  SaveNow();
}

void InfinityFight::Show() const {
  if (UICtrl::Inst) UICtrl::Inst->ShowPanel(UI_PANEL::QX_InfinityDGClearPanel, {isWon, damage});
}
