/*
 * Sells blessings for star points on a buff tile. InitChild shows the offer kept in the account's
 * ShowBuffList, drawing it first if there is none. Each card click arrives as a game event in
 * UpdateSelectChangeCard, which updates the choice, the price and the cards that can still be paid
 * for. OnClick_Ok pays, activates the choice and clears the offer.
 */
#include "game/infinity/tiles/QX_InfinityDGBuffRewardPanel.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/SaveNow.h"
#include "game/core/SoundEnum.h"
#include "game/core/UnitID.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityLog.h"
#include "game/infinity/tiles/InfinityDraw.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_InfinityDGBuffRewardPanel);

using Excel::InfDungeonBuff;
using Excel::SheetList;

void QX_InfinityDGBuffRewardPanel::InitChild(const PanelData& data) {
  auto* tile = TileOf(data, App::Enum::InfDGTileType::Buff);
  if (!tile) return;
  InfinityDGControl& dungeon = *Account::Inst->InfinityDG;
  _choiceBuffList.clear();
  // An offer already drawn is shown again, so closing and reopening changes nothing. Saving at
  // once keeps it over a restart too.
  if (dungeon.ShowBuffList.empty()) {
    for (auto* buff : DrawOfGroup(world().random().looks, *SheetList::Inst->dic_InfDungeonBuff, tile->Tile_Buff,
                                  &InfDungeonBuff::BuffRatio))
      dungeon.ShowBuffList.push_back(buff->idx);
    SaveNow();
  }
  _showBuffList = dungeon.ShowBuffList;
  for (std::size_t i = 0; i < Cards.size(); i++) {
    Cards[i]->node().setActive(i < _showBuffList.size());
    if (i < _showBuffList.size()) Cards[i]->SetData_Buff(_showBuffList[i], dungeon.HaveStarPoint);
  }
  // A refresh only: 0 flips nothing unless a blessing with that id is on show.
  UpdateSelectChangeCard(0);
  ConfirmOkBtn->SetEventDelegate([this] { OnClick_Ok(); });
  ConfirmClosedBtn->SetText(LocalizationUI::GetUiText("Text_Cancel"));
  ConfirmClosedBtn->SetEventDelegate([this] { EndPanel(); });
}

int QX_InfinityDGBuffRewardPanel::Price() const {
  int sum = 0;
  for (int id : _choiceBuffList)
    if (auto* buff = SheetList::Inst->dic_InfDungeonBuff->TryGetValue(id)) sum += buff->BuffPrice;
  return sum;
}

void QX_InfinityDGBuffRewardPanel::UpdateSelectChangeCard(int changeBuffIdx) {
  // erase returns how many it removed, so a chosen id is taken out and any other is added. Ids
  // that are not on show are ignored.
  if (std::ranges::count(_showBuffList, changeBuffIdx) && !std::erase(_choiceBuffList, changeBuffIdx))
    _choiceBuffList.push_back(changeBuffIdx);
  // Holding 10 with a choice of 3 and 4 leaves 3, and an unchosen card at 4 is then disabled.
  int price = Price(), remaining = Account::Inst->InfinityDG->HaveStarPoint - price;
  for (auto& card : Cards) card->SetRemainStarPoint(remaining);
  RemainStarLabel->setText(std::to_string(remaining));
  if (price > 0)
    ConfirmOkBtn->SetPrice(REWARD_TYPE::INFINITY_STAR_POINT, std::to_string(price));
  else
    ConfirmOkBtn->SetText(LocalizationUI::GetUiText("InfDungeon_Shop_Leave"));
}

void QX_InfinityDGBuffRewardPanel::OnClick_Ok() {
  if (!IsOpen() || !Account::isSetInst()) return;
  InfinityDGControl& dungeon = *Account::Inst->InfinityDG;
  // With nothing chosen the price is 0, which still ends the offer and takes the step. If the
  // stars fall short, the panel just closes and the offer stays.
  if (int price = Price(); price <= dungeon.HaveStarPoint) {
    dungeon.AddStarPoint(-price);
    for (int id : _choiceBuffList) dungeon.AddActiveBuff(id);
    InfinityLog::Write({{"buyBuff", engine::List(_choiceBuffList.begin(), _choiceBuffList.end())}});
    // An empty list is what makes the next InitChild draw anew.
    dungeon.ShowBuffList.clear();
    TakeStep();
    if (price > 0) PlayEffectSound(SoundEnum::UI_LEVELUP);
  }
  EndPanel();
}
