/*
 * Pays out what fights have earned and keeps a stored list of it until the player has seen it.
 * Give credits the items and appends them; Show returns the list and notes its length; Seen then
 * removes that many from the front. As new items go to the end, those that arrive between Show and
 * Seen are kept for the next result.
 */
#include "game/hud/result/FightPrizes.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/account/StoredItems.h"
#include "game/core/SaveNow.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/ui/UICtrl.h"

void AddTo(std::vector<RewardItem>& items, const RewardItem& more) {
  // Items are alike when type and value agree; the count plays no part.
  auto alike = std::ranges::find_if(
      items, [&](const RewardItem& one) { return one.type == more.type && one.value == more.value; });
  if (alike == items.end())
    items.push_back(more);
  else
    alike->count += more.count;
}

void FightPrizes::Fields(StoredFields& stored) { StoreItems(stored, "unseen", unseen); }

void FightPrizes::Give(const std::vector<RewardItem>& items) {
  RewardAddControl::ApplyRewardList(items);
  unseen.insert(unseen.end(), items.begin(), items.end());
  UpdateFlagSet();
}

const std::vector<RewardItem>& FightPrizes::Show() {
  shown = unseen.size();
  return unseen;
}

void FightPrizes::Seen() {
  if (shown == 0) return;
  // With 3 shown and 1 given since, the first 3 go and 1 stays. The exchange sets shown to 0, so a
  // second call removes nothing.
  unseen.erase(unseen.begin(), unseen.begin() + std::ptrdiff_t(std::exchange(shown, 0)));
  UpdateFlagSet();
  SaveNow();  // a game that is killed within the next minute would tell it again
}

void FightPrizes::ShowLeft() {
  if (unseen.empty() || !UICtrl::Inst || !UICtrl::Inst->IsMainScreenFree()) return;
  QX_RewardGetPanel::ShowRewardPopup(Show(), "", "Prize_OfLastFight");
  // The popup marks the prizes as seen when it is finished, and asks for the account again because
  // it may be gone by then. If no popup is there, they count as seen at once, or this would be
  // tried again and again.
  if (auto* popup = UICtrl::Inst->GetComponetPanel(UI_PANEL::QX_RewardGetPanel))
    popup->onFinshed = [] {
      if (Account::isSetInst()) Account::Inst->prizes->Seen();
    };
  else
    Seen();
}
