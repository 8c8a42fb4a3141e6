#include "game/stage/away/QX_OfflineReward.h"

#include "game/account/Account.h"
#include "game/core/SaveNow.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/services/ads/ADManager.h"
#include "game/shop/assetbar/QX_PriceAssetUpdate.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_OfflineReward);

namespace {

/// Paid and settled in one step, so that no save finds the one without the other.
void GiveAll(const std::vector<RewardItem>& rewards) {
  MyStages().SetReward(true);
  QX_RewardGetPanel::ViewRewardPopup(rewards, "", "");
  SaveNow();
}

}  // namespace

void QX_OfflineReward::InitChild(const PanelData& data) {
  oFFRewards = data.Get<std::vector<RewardItem>>(1);
  if (oFFRewards.empty()) {
    start(CloseSoon());
    return;
  }
  float hours = Excel::SheetList::Inst->dic_CONST->OFFLINE_REWARD_LIMIT / 3600;
  tooltip->setText(FormatText(LocalizationUI::GetUiText("UI_OFFLINE_REWARD_07"), hours));
  TimeLabel->setText(TimeControl::ConvertSecToTimeTypeString(data.Get<double>(0), 1));
  DoubleReward->SetPrice(REWARD_TYPE::View_Ad, LocalizationUI::GetUiText("UI_OFFLINE_REWARD_05"));
  DoubleReward->SetTopLabel(std::string());
  DoubleReward->SetEnable(true);
  DoubleReward->SetEventDelegate([this] { OnClickDoubleReward(); });
  rewardInfo->SetRewardList(oFFRewards, this, false);
  RewardScroll->resetPosition();
  start(ResetAgain());
}

Routine QX_OfflineReward::CloseSoon() {
  co_await seconds(0.1);
  EndPanel();
}

/// Labels grow to their texts in the frames after.
Routine QX_OfflineReward::ResetAgain() {
  co_await seconds(0.1);
  rewardInfo->Reposition();
  RewardScroll->resetPosition();
}

/// While an ad runs, its answer decides how much it is.
void QX_OfflineReward::EndPanel() {
  if (Account::isSetInst() && MyStages().isAdWatched) return;
  auto rewards = std::exchange(oFFRewards, {});
  Close();
  if (Account::isSetInst()) GiveAll(rewards);
}

/// The battle goes on beneath, and a change of scenes may take this panel before the ad has answered.
void QX_OfflineReward::OnClickDoubleReward() {
  if (std::exchange(MyStages().isAdWatched, true)) return;
  ADManager::ShowRewardAd(
      Excel::ADType::OFFLineReward,
      [absence = MyStages().LastCallNetworkTime, rewards = oFFRewards](bool isEarned) {
        OnOpenResp(isEarned, absence, rewards);
      },
      true);
}

void QX_OfflineReward::OnOpenResp(bool isEarned, std::int64_t absence, std::vector<RewardItem> rewards) {
  if (!Account::isSetInst()) return;  // back at the logo: the next start offers it again
  MyStages().isAdWatched = false;
  if (!isEarned || MyStages().isRewardGet || MyStages().LastCallNetworkTime != absence) return;
  if (auto* open = UICtrl::Inst->GetComponetPanel<QX_OfflineReward>(UI_PANEL::QX_OfflineReward)) open->Close();
  for (RewardItem& item : rewards) item.count = item.count * 2;
  GiveAll(rewards);
}
