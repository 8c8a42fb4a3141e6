#include "game/dungeons/roulette/RoulettePrize.h"

#include "game/account/Account.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/core/GameManager.h"
#include "game/core/SaveNow.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/RouletteTables.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/tables/RewardItem.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/BasePanel.h"
#include "game/ui/UICtrl.h"

static RewardItem Stones(const Excel::RouletteDungeonData& row, int times) {
  return RewardItem(int(REWARD_TYPE::STONE), 0, row.FixedRewardCount * times);
}

/// The screen takes the ticket.
static void Show(int level, bool isFirst, RoulettePrize::Weapons weapons, std::function<void()> onFinished) {
  BasePanel* shown = UICtrl::Inst ? UICtrl::Inst->ShowPanel(UI_PANEL::QX_RouletteDungeonClearPanel,
                                                            {level, isFirst, std::move(weapons)})
                                  : nullptr;
  if (shown)
    shown->onFinshed = std::move(onFinished);
  else
    onFinished();
}

/// At once: the player may look at his prize for as long as he likes, and the game may end meanwhile.
static void Save() {
  RouletteDungeon::SaveData();
  SaveNow();
}

RoulettePrize::Weapons RoulettePrize::RandomSelectRouletteReward(const RouletteLadder& ladder, int level) {
  Weapons weapons;
  auto* row = ladder.Row(level);
  if (!row) return weapons;
  int times = ladder.IsJackpot(level) ? 2 : 1;
  for (std::size_t slot = 0; slot < std::min(row->RewardCharIndex.size(), row->RewardCount.size()); slot++)
    for (int i = 0; i < row->RewardCount[slot] * times; i++)
      if (int id = Excel::SheetList::Inst->dic_Arms->TryGetRandomArmsByCharacterID(
              ladder.GetRewardType(int(slot), level), row->RewardCharIndex[slot]))
        weapons[id]++;
  return weapons;
}

void RoulettePrize::PayVictory(bool isEvent, int level) {
  auto home = [] { GameManager::Inst->LoadMainScene(); };
  RouletteLadder& ladder = Account::Inst->rouletteDungeon->Ladder(isEvent);
  auto* row = ladder.Row(level);
  if (!row) return home();
  bool isFirst = !ladder.IsFirstRewardAcquired(level);
  std::vector<RewardItem> items{Stones(*row, 1)};
  if (isFirst) items.emplace_back(row->FirstClearRewardType, row->FirstClearValue, row->FirstClearCount);
  Weapons weapons = RandomSelectRouletteReward(ladder, level);
  RewardAddControl::ApplyRewardList(items);
  for (auto& [id, count] : weapons) Account::Inst->weaponInven->AddWeaponInven(id, count, false, true);
  Show(level, isFirst, std::move(weapons), home);
  ladder.FirstRewardAcquired(level);
  ladder.NowLevel = level;
  for (int i = 0; i < 2; i++) {  // this level's windows are used up, and the next one's turn before they are entered
    ladder.ResetRouletteReward(ladder.NowLevel);
    ladder.ResetRouletteHelper(ladder.NowLevel);
    if (i == 0) ladder.LevelUp();
  }
  Save();
}

void RoulettePrize::PaySkips(bool isEvent, int level, int count, std::function<void()> onFinished) {
  RouletteLadder& ladder = Account::Inst->rouletteDungeon->Ladder(isEvent);
  auto* row = ladder.Row(level);
  if (!row) return;
  Weapons weapons;
  for (int i = 0; i < count; i++)
    for (auto& [id, drawn] : RandomSelectRouletteReward(ladder, level)) weapons[id] += drawn;
  for (auto& [id, drawn] : weapons) Account::Inst->weaponInven->AddWeaponInven(id, drawn, false, true);
  RewardAddControl::ApplyRewardList({Stones(*row, count)});
  for (int i = 1; i < count; i++) Account::Inst->TryUseTicket(REWARD_TYPE::DUNGEON_TICKET);
  if (count > 1) Account::Inst->rouletteDungeon->Set10TimeSkipReward();
  ladder.ResetRouletteReward(level);  // used up now: who ends the game before they turn again must not keep them
  ladder.ResetRouletteHelper(level);
  Show(level, false, std::move(weapons), std::move(onFinished));
  Save();
}
