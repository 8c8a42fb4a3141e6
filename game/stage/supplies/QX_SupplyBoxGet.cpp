/*
 * Draws what lies in a field box, credits it to the account at once and then shows it, so the
 * buttons only decide whether an advert brings a second draw. The caller shows the panel first,
 * which drops the former box in InitChild(), and then calls SetBaseObj(), which makes the new one.
 * Each way out ends in Box::AddReweardItemView(), which opens the box on the field and lets the
 * icons fly.
 */
#include "game/stage/supplies/QX_SupplyBoxGet.h"

#include "game/account/Account.h"
#include "game/battle/view/BattleInterface.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/SaveNow.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/services/ads/ADManager.h"
#include "game/shop/monthly/MonthlyManager.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/stage/coins/DropGoldUnit.h"
#include "game/stage/supplies/SupplyBoxData.h"
#include "game/tables/Boxes.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/parts/SmallWidgets.h"
#include "game/ui/screens/AnimationHooks.h"

REGISTER_COMPONENT(QX_SupplyBoxGet);

using Excel::SheetList;
using Text = Excel::LanguageEnum;

void QX_SupplyBoxGet::InitChild(const PanelData&) {
  box = nullptr;
  LBUid->setText(UserIdText());
  bool isFree = Account::Inst && Account::Inst->monthly->CanSkipAd();
  leftBtn->SetTopLabel(std::string());
  RightBtn->SetTopLabel(isFree ? LocalizationUI::GetUiText(Text::UI_ETC_377) : "");
  hint->setText(LocalizationUI::GetUiText(isFree ? "Supply_AgainFree" : "UI_SPPLY_TXT_02"));
  if (isFree)
    RightBtn->SetText(Text::UI_SPPLY_TXT_03);
  else
    RightBtn->SetPrice(REWARD_TYPE::View_Ad, LocalizationUI::GetUiText(Text::UI_SPPLY_TXT_03));
  leftBtn->SetText(Text::UI_SPPLY_TXT_04);
  leftBtn->SetEventDelegate([this] { NormalViewSupply(); });
  RightBtn->SetEventDelegate([this] { AddViewSupply(); });
}

void QX_SupplyBoxGet::SetBaseObj(std::function<void()> NetSendEnd, Node& baseParent) {
  SupplyBoxData& data = *Account::Inst->fieldSupplyboxData;
  // Read before Spend(), which sets SendLastIndex to -1.
  auto* row = SheetList::Inst->dic_FieldSupplyBox->TryGetValue(data.SendLastIndex);
  box = std::make_shared<Box>();
  box->NetSendEnd = std::move(NetSendEnd);
  box->position = DropGoldUnit::GetPos(baseParent.worldPosition());
  // With 0 Draw() gives nothing: the panel opens with an empty list, yet the box is spent and
  // counted.
  box->BoxID = row ? row->BoxID : 0;
  box->Draw();
  // In one step with the rewards: whoever ends the game now must not find the same box again.
  data.Spend();
  data.AddNewSupplyBox();
  SaveNow();
  std::vector<RewardItem> shown;
  for (auto& [type, items] : box->RewardKeyList)
    for (auto& [value, item] : items) shown.push_back(item);
  rewardInfo->SetRewardList(shown, this, false);
  start(Reposition());
}

/// The views have their sizes a frame later.
Routine QX_SupplyBoxGet::Reposition() {
  for (int i = 0; i < 2; i++) {
    rewardInfo->Reposition();
    scrollView->invalidateBounds();
    scrollView->resetPosition();
    co_await nextFrame();
  }
}

// Each call draws and credits anew, and appends to RewardKeyList. A second draw before the first
// has flown therefore leaves both in the list, and they fly together.
void QX_SupplyBoxGet::Box::Draw() {
  if (!BoxID) return;
  std::vector<RewardItem> rewards = SheetList::Inst->dic_ArmsBox->GetBoxReward(BoxID);
  RewardAddControl::ApplyRewardList(rewards);
  QX_RewardGetPanel::AppendRewardList(RewardKeyList, rewards);
}

// --- the player chooses ----------------------------------------------------------------------------------------------

void QX_SupplyBoxGet::NormalViewSupply() {
  EndPanel();
  if (box && !box->isTaken) box->AddReweardItemView();
}

// Going back takes the rewards just as the left button does, without the advert.
bool QX_SupplyBoxGet::BackButtonControl() {
  if (box && !box->isTaken) box->AddReweardItemView();
  return BasePanel::BackButtonControl();
}

/// A change of scenes may take the panel before the answer comes; what was earned is paid all the same.
void QX_SupplyBoxGet::AddViewSupply() {
  if (!box) return;
  ADManager::ShowRewardAd(
      Excel::ADType::SupplyBoxReward,
      [self = Ref<QX_SupplyBoxGet>(this), box = box](bool result) {
        if (!result || !Account::isSetInst()) return;
        // The panel may by now show another box, which this answer must not close.
        if (self && self->IsOpen() && self->box == box) self->EndPanel();
        if (box->isTaken) box->RewardKeyList.clear();  // these have flown
        box->Draw();
        box->AddReweardItemView();
      },
      true);
}

// May run twice for one box: when the player leaves, and again when a late advert pays. The
// exchange lets NetSendEnd open the box on the field only the first time.
void QX_SupplyBoxGet::Box::AddReweardItemView() {
  isTaken = true;
  if (auto open = std::exchange(NetSendEnd, nullptr)) open();
  // Started on the GameManager, as the panel may be closed already. The routine holds its own copy
  // of the list, so clearing the box's list does not disturb icons in flight.
  GameManager::Inst->start(FlyingRewardObj(position, RewardKeyList));
}

Routine QX_SupplyBoxGet::FlyingRewardObj(Vec3 position, RewardKeyList rewards) {
  for (auto& [type, items] : rewards)
    for (auto& [value, item] : items) {
      if (item.count == 0) continue;
      Node* made =
          Resource::LoadResource("UI/Common/SupplyBoxReward", ResourceState::PoolObject, &BattleInterface::Parent());
      // Only the show ends here; Draw() has credited the rewards before.
      if (!made) co_return;
      made->setWorldPosition(position);
      if (auto* view = made->get<QX_RewardItemView>()) view->SetReward(item, false, false, false);
      if (auto* animation = made->get<AniParamStop>()) animation->isAniPlay();
      // The third icon starts 0.24 higher than the first and 0.2 seconds later. An item with count
      // 0 takes neither height nor time.
      position.y += 0.12f;
      co_await seconds(0.1);
    }
}
