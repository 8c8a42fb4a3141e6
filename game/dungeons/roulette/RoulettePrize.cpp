/*
 * Turns the windows drawn for a level into goods on the account. BookVictory and BookSkips both
 * draw weapons with RandomSelectRouletteReward, let PrizesOf add the stones, take the tickets,
 * clear the windows and end with SaveNow. A level without a row changes nothing. Show books
 * nothing itself, so that is up to its caller.
 */
#include "game/dungeons/roulette/RoulettePrize.h"

#include "game/account/Account.h"
#include "game/core/SaveNow.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/RouletteTables.h"
#include "game/hud/result/FightPrizes.h"
#include "game/tables/RewardItem.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/BasePanel.h"
#include "game/ui/UICtrl.h"

RoulettePrize::Weapons RoulettePrize::RandomSelectRouletteReward(const RouletteLadder& ladder, int level) {
  Weapons weapons;
  auto* row = ladder.Row(level);
  if (!row) return weapons;
  int times = ladder.IsJackpot(level) ? 2 : 1;
  // Pairs beyond the shorter list are ignored. Each weapon is drawn on its own: a count of 3 with
  // three of a kind makes 6 draws, which may bring 6 different ones. A draw that finds no weapon
  // (0) is dropped.
  for (std::size_t slot = 0; slot < std::min(row->RewardCharIndex.size(), row->RewardCount.size()); slot++)
    for (int i = 0; i < row->RewardCount[slot] * times; i++)
      if (int id = Excel::SheetList::Inst->dic_Arms->TryGetRandomArmsByCharacterID(
              ladder.GetRewardType(int(slot), level), row->RewardCharIndex[slot]))
        weapons[id]++;
  return weapons;
}

static std::vector<RewardItem> PrizesOf(const Excel::RouletteDungeonData& row, int times,
                                        const RoulettePrize::Weapons& weapons) {
  std::vector<RewardItem> items{RewardItem(int(REWARD_TYPE::STONE), 0, row.FixedRewardCount * times)};
  for (auto& [id, count] : weapons) items.emplace_back(int(REWARD_TYPE::WEAPON), id, count);
  return items;
}

void RoulettePrize::BookVictory(bool isEvent, int level) {
  RouletteLadder& ladder = Account::Inst->rouletteDungeon->Ladder(isEvent);
  auto* row = ladder.Row(level);
  if (!row) return;
  // Drawn while the windows still stand: the loop below clears them. The first-clear check must
  // likewise come before FirstRewardAcquired, or its prize would never be added.
  std::vector<RewardItem> items = PrizesOf(*row, 1, RandomSelectRouletteReward(ladder, level));
  if (!ladder.IsFirstRewardAcquired(level))
    items.emplace(items.begin(), row->FirstClearRewardType, row->FirstClearValue, row->FirstClearCount);
  Account::Inst->prizes->Give(items);
  Account::Inst->TryUseTicket(REWARD_TYPE::DUNGEON_TICKET);
  ladder.FirstRewardAcquired(level);
  ladder.NowLevel = level;
  for (int i = 0; i < 2; i++) {  // this level's windows are used up, and the next one's turn before they are entered
    ladder.ResetRouletteReward(ladder.NowLevel);
    ladder.ResetRouletteHelper(ladder.NowLevel);
    if (i == 0) ladder.LevelUp();
  }
  SaveNow();
}

void RoulettePrize::BookSkips(bool isEvent, int level, int count) {
  RouletteLadder& ladder = Account::Inst->rouletteDungeon->Ladder(isEvent);
  auto* row = ladder.Row(level);
  if (!row) return;
  Weapons weapons;
  // The windows stay the same, yet each skip draws its own weapons. Neither the first-clear prize
  // nor the level is touched here.
  for (int i = 0; i < count; i++)
    for (auto& [id, drawn] : RandomSelectRouletteReward(ladder, level)) weapons[id] += drawn;
  Account::Inst->prizes->Give(PrizesOf(*row, count, weapons));
  for (int i = 0; i < count; i++) Account::Inst->TryUseTicket(REWARD_TYPE::DUNGEON_TICKET);
  ladder.ResetRouletteReward(level);  // used up now: who ends the game before they turn again must not keep them
  ladder.ResetRouletteHelper(level);
  SaveNow();
}

void RoulettePrize::Show(int level, std::function<void()> onFinished) {
  // Without a panel the callback runs at once, so a caller that waits for the closing is not left
  // hanging.
  BasePanel* shown = UICtrl::Inst ? UICtrl::Inst->ShowPanel(UI_PANEL::QX_RouletteDungeonClearPanel, {level}) : nullptr;
  if (shown)
    shown->onFinshed = std::move(onFinished);
  else if (onFinished)
    onFinished();
}
