/*
 * Keeps icon, amount and width of one cell in step with the account. SetNewRewardInfo() must come
 * first, since the rest depends on the kind it stores. Events and refreshes lead to
 * SetAssetCount(), which alone switches update() on, for a ticket that grows back. update() then
 * writes the time left until none remains and hands back to SetAssetCount().
 */
#include "game/shop/assetbar/QX_PriceAssetUpdate.h"

#include <algorithm>

#include "engine/widgets/controls/Arrangement.h"
#include "game/account/Account.h"
#include "game/core/MyExtensions.h"
#include "game/core/time/TimeControl.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/TicketBaseMap.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_PriceAssetUpdate);

namespace {

constexpr float usualWidth = 80, mostWidth = 178;   // of the amount; what is longer becomes smaller
constexpr std::int64_t longestTime = 59 * 60 + 59;  // that is shown behind it: "59m 59s"

bool IsForSale(REWARD_TYPE type) {
  return type == REWARD_TYPE::DUNGEON_TICKET || type == REWARD_TYPE::PVP_TICKET || type == REWARD_TYPE::CK_Ticket;
}

}  // namespace

bool QX_PriceAssetUpdate::AssetSpriteName(REWARD_TYPE type, Sprite& sprite) {
  auto tables = Excel::SheetList::Inst;
  auto* row = tables && tables->dic_rewards ? tables->dic_rewards->TryGetValue(int(type)) : nullptr;
  if (row) MyExtensions::SetNewImg(sprite, *row);
  return row;
}

void QX_PriceAssetUpdate::ViewTicketBuyPanel(REWARD_TYPE ticketType) {
  constexpr int normalShop = 0;
  if (auto* row = Excel::SheetList::Inst->dic_ContentPrice->TryGetValue(int(ticketType)))
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_BuyItemInfoPanel, {row->Product_Index, normalShop});
}

void QX_PriceAssetUpdate::OnClickBuyBtn() {
  if (IsForSale(aSSET)) ViewTicketBuyPanel(aSSET);
}

void QX_PriceAssetUpdate::SetNewRewardInfo(REWARD_TYPE type) {
  aSSET = type;
  AddNewAsset(int(type));
  if (BuyBtn) BuyBtn->setActive(IsForSale(type));
}

void QX_PriceAssetUpdate::ChildUpdateAllInfo() {
  SetAssetCount();
  AssetSpriteName(aSSET, *iconSprite);
  AddNewAsset(int(aSSET));
}

void QX_PriceAssetUpdate::HandleGameEvent(GameEvent& ge) {
  // An asset update carries its currency as a number and counts only when that is this cell's;
  // other events refresh without a look.
  if (ge != GameEventType::ASSETPANEL_UPDATEASSET || ge.ReadInt() == int(aSSET)) SetAssetCount();
}

TicketBase* QX_PriceAssetUpdate::CurrentTicket() const {
  return Account::Inst ? Account::Inst->ticket->TryGetValue(aSSET) : nullptr;
}

void QX_PriceAssetUpdate::SetAssetCount() {
  // Off first, so that the early returns and the kinds without a clock leave no update() running
  // from before.
  setUpdating(false);
  SetTextWidth(usualWidth);
  if (!Account::Inst) return;
  if (TicketBase* ticket = CurrentTicket()) {
    OriginString = ticket->TicketString();
    iconLabel->setText(OriginString);
    if (!ticket->GrowsBack()) return;
    // Makes room for the longest time at once, so the cell keeps its width while the seconds run
    // and the bar need not be laid out again.
    SetTextWidth(iconLabel->widthOf(WithTime(longestTime)));
    // Zero never equals a time that update() shows, so its first run writes the text.
    shownTime = 0;
    setUpdating(true);
  } else if (aSSET == REWARD_TYPE::INFINITY_STAR_POINT) {
    auto& dungeon = Account::Inst->InfinityDG;
    iconLabel->setText(std::to_string(dungeon ? dungeon->HaveStarPoint : 0));
  } else {
    // Gold and karma in letters, as their prices are; of all else each one counts.
    bool inLetters = aSSET == REWARD_TYPE::GOLD || aSSET == REWARD_TYPE::KARMA;
    iconLabel->setText(Account::Inst->assets->AssetsToDisplay(aSSET, inLetters));
  }
}

/// Runs only while a ticket grows back.
void QX_PriceAssetUpdate::update() {
  TicketBase* ticket = CurrentTicket();
  std::int64_t remain = ticket ? ticket->Remain() : 0;
  // Time is up or the ticket is gone: the text is built anew, and if the ticket still grows back,
  // the clock is switched on again.
  if (remain <= 0) return SetAssetCount();
  if (std::exchange(shownTime, remain) != remain) iconLabel->setText(WithTime(remain));
}

std::string QX_PriceAssetUpdate::WithTime(std::int64_t seconds) const {
  return fmt::format("{} ({})", OriginString, TimeControl::ConvertSecToTimeTypeString(double(seconds), 1));
}

void QX_PriceAssetUpdate::SetTextWidth(float width) {
  width = std::min(width, mostWidth);
  // Only a real change moves the neighbours. A width of 200 is cut to 178, and with an edge of 30
  // the frame becomes 208.
  if (width == iconLabel->width()) return;
  iconLabel->setWidth(width);
  if (auto* frame = node().get<Widget>()) frame->setWidth(width + edge);
  if (auto* around = node().findUp<Arrangement>()) around->reposition();
}
