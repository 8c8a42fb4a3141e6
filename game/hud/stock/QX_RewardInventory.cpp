/*
 * Lists the player's closed boxes as rows and opens them on request. SetScrollSetting copies the
 * account's boxes into armsBoxList, from which SetItem fills the rows. A row's button sends
 * ACHIVEMENT_GET_ITEM, which comes back to ChildHandleGameEvent and is passed on to boxInven. If
 * boxes are still there afterwards, a toast tells the player why.
 */
#include "game/hud/stock/QX_RewardInventory.h"

#include "game/account/Account.h"
#include "game/characters/collections/weapons/BoxInvenList.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/stage/tutorial/pointers/TutorialMagnet.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/ToastMessage.h"
#include "game/ui/lists/QX_Game_TabList.h"

REGISTER_COMPONENT(QX_RewardInventory);

using enum GameEventType;

namespace {

/// None for a box that the sheets no longer know: it can be neither shown nor opened.
const Excel::ArmsBox* FirstRowOf(int box) {
  auto* rows = Excel::SheetList::Inst->dic_ArmsBox->GetBox(box);
  return rows && !rows->empty() ? rows->front() : nullptr;
}

bool HasClosedBox() {
  // The tab's badge uses this as well, so it asks for the account before it looks into it.
  return Account::isSetInst() && std::ranges::any_of(*Account::Inst->boxInven, [](auto& entry) {
           return entry.second.nowValue > 0 && FirstRowOf(entry.first);
         });
}

bool IsClosed(int id) {
  return std::ranges::any_of(*Account::Inst->boxInven,
                             [id](auto& entry) { return entry.first == id && entry.second.nowValue > 0; });
}

/// Only weapons that nobody could take keep their box closed.
void TellWhy() {
  Resource::LoadAudioClip(SoundEnum::UI_REFUSED, true);
  ToastMessage::ShowMessage(LocalizationUI::GetUiText("UI_BOX_NO_HERO"), 1.5f);
}

const QX_Game_TabItem::Badge inventoryBadge(TabItemList::Reward_Inventory, HasClosedBox);

}  // namespace

void QX_RewardInventory::SetScrollSetting(bool) {
  armsBoxList.clear();
  for (auto& [id, box] : *Account::Inst->boxInven) {
    auto* row = FirstRowOf(id);
    if (!row || box.nowValue <= 0) continue;
    // A row shows either the box itself or the first thing named in Class_Type. Three boxes of id
    // 7 with UseBoxDesc 0 and Class_Type {42} show as {EventType, 42, 3}; with UseBoxDesc 1 as
    // {ARMS_BOX, 7, 3}. An empty Class_Type counts as a box, which keeps the [0] valid.
    bool isBox = row->UseBoxDesc == 1 || row->Class_Type.empty();
    int type = isBox ? int(REWARD_TYPE::ARMS_BOX) : row->EventType;
    armsBoxList.push_back({id, box.nowValue, {type, isBox ? id : row->Class_Type[0], box.nowValue}});
  }
  NotRewardHave->setActive(armsBoxList.empty());
  AllReceiveBtn->setActive(!armsBoxList.empty());
  if (todaysBoxes) todaysBoxes->setActive(true);
  GameEventSubject::SendGameEvent(REFRESH_TABITEM_NOTI);
  // Comes last, as the scroll view takes its number of rows from armsBoxList.
  SetScrollView();
}

void QX_RewardInventory::SetItem(QX_RewardItem& row, int realIndex) {
  const InventoyItem& item = armsBoxList[std::size_t(realIndex)];
  row.SetRewardItem(QX_RewardItem::Status::InventoyItem, item.box, item.shown, QX_RewardItem::State::Takeable);
  row.SetButtonText("UI_BOX_OPEN");
  // The first row filled after IsTutorialOn(true) uses up the flag. The box's id is remembered,
  // not its place, so the mark stays with that kind when rows are filled again; the others get an
  // empty mark.
  if (std::exchange(isTutorialFlag, false)) pointedAt = item.box;
  TutorialMagnet::Mark(row.node(), *basePanel(), item.box == pointedAt ? "InvenReward_Get" : "");
}

void QX_RewardInventory::ClearChild() {
  QX_TapItemScroll::ClearChild();
  NotRewardHave->setActive(false);
  AllReceiveBtn->setActive(false);
  if (todaysBoxes) todaysBoxes->setActive(false);
}

std::vector<GameEventType> QX_RewardInventory::ChildEventList(std::vector<GameEventType> list) {
  list.insert(list.end(), {ACHIVEMENT_GET_ITEM, GAMEINVENTORY_RECEIVE_ALLITEM});
  return list;
}

void QX_RewardInventory::ChildHandleGameEvent(GameEvent& ge) {
  if (ge == GAMEINVENTORY_RECEIVE_ALLITEM) return OnClick_ReceiveAll();
  // Other lists send the same event, so the kind is read first and the id second, in the order in
  // which QX_RewardItem sends them.
  if (ge != ACHIVEMENT_GET_ITEM || ge.ReadInt() != int(QX_RewardItem::Status::InventoyItem)) return;
  int id = ge.ReadInt();
  Account::Inst->boxInven->GetAchiReward(id, SelectTap());
  if (IsClosed(id)) TellWhy();
}

void QX_RewardInventory::OnClick_ReceiveAll() {
  Account::Inst->boxInven->GetAchiReward(SelectTap());
  if (HasClosedBox()) TellWhy();
}
