/*
 * Lets the player choose a dead hero and pay diamonds for his return, within a weekly limit.
 * InitChild fills the portraits and selects the first; OnClickComfirm does the whole deal at once,
 * after which only the animation in update and a delayed close remain. _selectSlotObj is both the
 * portrait that pops up and the sign that the deal is done: while it is set, selecting and
 * confirming are ignored.
 */
#include "game/infinity/screens/QX_InfinityDGPaidRevivePanel.h"

#include <algorithm>
#include <cmath>

#include "game/account/Account.h"
#include "game/characters/details/Lack.h"
#include "game/core/SaveNow.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityLog.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_InfinityDGPaidRevivePanel);

using Excel::SheetList;

namespace {

constexpr float untilClose = 1.5f;

int MostInAWeek() { return int(SheetList::Inst->dic_CONST->InfReviveConut); }

}  // namespace

int QX_InfinityDGPaidRevivePanel::Cost() {
  // The price rises by the base cost each time: with a base of 100 and two revivals already paid,
  // the next costs 3 * 100 = 300.
  return (MyInfinity().PaidRevievCount + 1) * int(SheetList::Inst->dic_CONST->InfReviveCost);
}

void QX_InfinityDGPaidRevivePanel::InitChild(const PanelData&) {
  // A delayed close left from an earlier showing would otherwise shut the panel that is opening
  // now.
  StopWatching();
  _selectSlotObj.reset();
  if (Account::isSetInst()) MyInfinity().CheckNextUnitRecoveTime();  // nobody pays for whom the night has healed
  _deathUnitList = Account::isSetInst() ? MyInfinity().DeadUnits() : std::vector<int>();
  if (_deathUnitList.empty()) return EndPanel();
  for (std::size_t i = 0; i < PortraitSlots.size(); i++) {
    auto& slot = PortraitSlots[i];
    slot->node().setActive(i < _deathUnitList.size());
    if (i >= _deathUnitList.size()) continue;
    slot->SetPcUnit(_deathUnitList[i], false, nullptr);
    // Must come after SetPcUnit, which leaves the button of a dead hero disabled; setting the
    // callback enables it again.
    slot->SetButtonCallback([this](int id) { OnCallbackClickSlot(id); });
    // An earlier pop may have been cut off halfway and left the portrait at another size.
    slot->node().setScale({1, 1, 1});
  }
  PortraitGrid->arrange();
  OnCallbackClickSlot(_deathUnitList[0]);
  ConfirmOkBtn->SetEventDelegate([this] { OnClickComfirm(); });
  ShowPrice();
}

void QX_InfinityDGPaidRevivePanel::ShowPrice() {
  int left = std::max(0, MostInAWeek() - MyInfinity().PaidRevievCount);
  RemainLabel->setText(
      FormatText(LocalizationUI::GetUiText("InfReviveText_004"),
                 fmt::format("{}{}[-] / {}", left > 0 ? "[FFFFFF]" : "[D20C00]", left, MostInAWeek())));
  if (left == 0) {
    ConfirmOkBtn->SetText(LocalizationUI::GetUiText("InfReviveText_003"));
    return ConfirmOkBtn->SetEnable(false);
  }
  ConfirmOkBtn->SetPrice(REWARD_TYPE::DIAMOND, std::to_string(Cost()));
  ConfirmOkBtn->EnableUnless(Purse(REWARD_TYPE::DIAMOND).CheckCost(Cost()) ? "" : TextOfLack(REWARD_TYPE::DIAMOND));
}

void QX_InfinityDGPaidRevivePanel::OnCallbackClickSlot(int unitID) {
  if (!std::ranges::count(_deathUnitList, unitID) || _selectSlotObj) return;
  _selectUnitID = unitID;
  for (auto& slot : PortraitSlots) {
    slot->ShowSelectRect(slot->UnitID() == unitID);
    slot->ShowOverBlind(slot->UnitID() != unitID);
  }
}

/// He is paid and alive in one frame, or nothing has happened.
void QX_InfinityDGPaidRevivePanel::OnClickComfirm() {
  // The account is asked again here instead of relying on the state of the button. The last
  // condition stops a second press from paying twice while the animation runs.
  if (!IsOpen() || !Account::isSetInst() || !std::ranges::count(MyInfinity().DeadUnits(), _selectUnitID) ||
      MyInfinity().PaidRevievCount >= MostInAWeek() || !Purse(REWARD_TYPE::DIAMOND).CheckCost(Cost()) || _selectSlotObj)
    return;
  // Taken before AddPaidReviev, because Cost() depends on that count: with a base of 100, a first
  // revival would otherwise be charged 200.
  int cost = Cost();
  InfinityLog::Write({{"ReviveID", _selectUnitID}, {"isPriceRevive", true}});
  MyInfinity().SetUnitRevive(_selectUnitID, 1);
  MyInfinity().AddPaidReviev(1);
  Purse(REWARD_TYPE::DIAMOND).Calculator(cost);
  SaveNow();
  ShowPrice();
  // Has to follow ShowPrice, which may just have enabled the button for the next revival.
  ConfirmOkBtn->SetEnable(false);
  Watch();
  for (auto& slot : PortraitSlots) {
    if (slot->UnitID() != _selectUnitID) continue;
    // The hero counts as alive by now, so this clears the grey, the blind and the selection. It
    // also sets the gauge to his present health, so the growth from 0 must be started afterwards.
    slot->RefreshUI();
    slot->PlayHpGaugeMove(0, 1);
    _selectSlotObj = slot;
    _playScale = 2;
  }
  After(untilClose, [this] { EndPanel(); });
}

/// He grows, shrinks, and stands still again.
void QX_InfinityDGPaidRevivePanel::update() {
  // _playScale is the size aimed at, and 1 means rest. From 2 the portrait grows until it passes
  // 1.5, then aims at 0.8, and once below 0.9 it snaps back to 1. Both aims lie beyond their
  // thresholds, since the lerp slows down as it comes near and might not get there.
  if (!_selectSlotObj || _playScale == 1) return;
  Node& slot = _selectSlotObj->node();
  float scale = slot.scale().x;
  if (scale > 1.5f) _playScale = 0.8f;
  if (scale < 0.9f) {
    _playScale = 1;
    return slot.setScale({1, 1, 1});
  }
  // The cap at 1 keeps a long frame from shooting past the aim.
  scale = std::lerp(scale, _playScale, std::min(TimeControl::CurrentDeltaTime * 2.4f, 1.f));
  slot.setScale({scale, scale, 1});
}

void QX_InfinityDGPaidRevivePanel::EndPanel() {
  if (!IsOpen()) return;
  _deathUnitList.clear();
  _selectSlotObj.reset();
  GameEventSubject::SendGameEvent(GameEventType::INFINITYDG_REOPEN_TEAMSETTING_POPUP);
  BasePanel::EndPanel();
}
