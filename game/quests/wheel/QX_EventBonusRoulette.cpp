/*
 * Runs the panel on which the player turns the wheel and takes the prize. InitChild fetches
 * today's wheel and binds the buttons. A spin is first drawn and recorded by the day, and only
 * then played by PlayRoulette; the marks of the animation lead to EndInvokeAni, which frees the
 * buttons and tells the prize. ConfirmReward ends it all, by the button or when the day runs out.
 * CurrentRouletteData points into the manager's records and is null once the day is handed in.
 */
#include "game/quests/wheel/QX_EventBonusRoulette.h"

#include "game/account/Account.h"
#include "game/characters/details/Lack.h"
#include "game/core/MyExtensions.h"
#include "game/core/SaveNow.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/services/ads/ADManager.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/ToastMessage.h"

REGISTER_COMPONENT(QX_RouletteItem);
REGISTER_COMPONENT(QX_EventBonusRoulette);

namespace {

/// One of the three ways in which the wheel turns.
std::string AnyClip(Random& random, std::string_view ending) {
  // The upper bound is left out, so the number is 1 to 3, as in "ani.roulette_02_start".
  return fmt::format("ani.roulette_{:02}_{}", random.range(1, 4), ending);
}

}  // namespace

void QX_RouletteItem::SetImgData(const Excel::EventRoulette_Group& cur) {
  MyExtensions::SetNewImg(*Iconsprite, cur.EventRouletteAtlas, cur.EventRouletteImage);
  // A label from the sheet goes first; without one a count of 5 reads "x5".
  std::string label = cur.EventRouletteCountLabel;
  Textlabel->setText(label.empty() ? fmt::format("x{}", cur.EventRouletteCount) : label);
}

void QX_EventBonusRoulette::InitChild(const PanelData&) {
  if (!Account::isSetInst()) return;
  CurrentRouletteData = Account::Inst->EventRoulette->TryGetValue();
  if (!CurrentRouletteData) {
    // Without a wheel the panel closes itself a moment later, not in the middle of being set up.
    start(EndSoon());
    return;
  }
  auto prepare = [](ConfirmBtnControl& button, auto action) {
    button.SetTopLabel(std::string());
    button.SetEventDelegate(std::move(action));
  };
  prepare(*ConfirmBtn, [this] { ConfirmReward(); });
  prepare(*ReLoadADBtn, [this] { ViewAdBtnConfirm(); });
  prepare(*ReLoadBtn, [this] { ViewDiamondConfirm(); });
  ConfirmBtn->SetText(LocalizationUI::GetUiText("FirstKillRoulleteText_004"));

  RouletteStatus& day = *CurrentRouletteData;
  // The first prize exists, as the manager hands out no day without prizes.
  MyExtensions::SetNewImg(*CenterSprite, day.GroupSheet[0]->EventRouletteCenterAtlas,
                          day.GroupSheet[0]->EventRouletteCenterImage);
  // From here on the day pays a prize even if the player never spins.
  day.isOpenRoulettePanel();
  Toplabel->setText(FormatText(day.CurrentSheet->RouletteTitle.ToString(), day.Day + 1));
  speechLabel->setText(day.CurrentSheet->RouletteText001);
  confirmAlertLabel->setText(day.CurrentSheet->RouletteText002);
  topAlertLabel->setText(day.CurrentSheet->RouletteText003);
  ConfirmBtnSet(false);
  SetRouletteChangeImg();
  // The marks also fire outside a spin. EndInvokeAni tells the two apart by isLoopAniOn.
  for (auto& mark : ani->marks()) mark.entered = [this](const std::string&) { EndInvokeAni(); };
  if (!day.SpinData.empty()) ani->play(AnyClip(world().random().looks, "idle"));
}

Routine QX_EventBonusRoulette::EndSoon() {
  co_await seconds(0.1);
  EndPanel();
}

/// While a spin runs, nothing can be pressed.
void QX_EventBonusRoulette::ConfirmBtnSet(bool isRunning) {
  RouletteStatus& day = *CurrentRouletteData;
  int adLeft = day.SpinsLeft(REWARD_TYPE::View_Ad), gemLeft = day.SpinsLeft(REWARD_TYPE::DIAMOND),
      price = day.SpinPrice();
  std::string spin = LocalizationUI::GetUiText("UI_WHEEL_SPIN");
  ReLoadADBtn->SetPrice(REWARD_TYPE::View_Ad, LocalizationUI::GetUiText("UI_ETC_047"));
  ReLoadADBtn->SetTopLabel(FormatText(spin, adLeft, day.CurrentSheet->RouletteAdCount));
  std::string isOver = LocalizationUI::GetUiText("UI_ENOUGH_FOR_TODAY");
  ReLoadADBtn->setToolTipDesc(adLeft > 0 ? "" : isOver);
  ReLoadADBtn->SetEnable(adLeft > 0 && !isRunning);
  ReLoadBtn->SetPrice(REWARD_TYPE::DIAMOND, FormatText("{0:n0}", price));
  ReLoadBtn->SetTopLabel(FormatText(spin, gemLeft, day.CurrentSheet->RouletteGemCount));
  bool canPay = Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND).CheckCost(price);
  // The hint names the used-up limit before the lack of diamonds, because more diamonds would not
  // help then.
  ReLoadBtn->setToolTipDesc(gemLeft < 1 ? isOver : canPay ? "" : TextOfLack(REWARD_TYPE::DIAMOND));
  ReLoadBtn->SetEnable(gemLeft > 0 && canPay && !isRunning);
  ConfirmBtn->setToolTipDesc(day.SpinData.empty() ? LocalizationUI::GetUiText("UI_WHEEL_FIRST") : std::string());
  // The prize can be taken by hand only after a spin. A day that runs out does not wait for one.
  ConfirmBtn->SetEnable(!isRunning && !day.SpinData.empty());
}

/// The prizes in their order, turned so that the one of the last spin stands at the pointer.
void QX_EventBonusRoulette::SetRouletteChangeImg() {
  if (!CurrentRouletteData || RewardSprite.empty()) return;
  const RouletteStatus& day = *CurrentRouletteData;
  std::size_t slots = RewardSprite.size();
  // A prize that is not on the wheel counts as the first one, so that the picture can still be
  // filled.
  int won = day.SpinData.empty() ? 0 : std::max(day.IndexOf(day.SpinData.back().ViewReward), 0);
  // With 8 slots and prize 3 won, prize 0 goes to slot 5 and prize 3 to slot 0, which is at the
  // pointer. The remainder keeps the subtraction from going below 0.
  std::size_t place = slots - std::size_t(won) % slots;
  for (auto* prize : day.GroupSheet) RewardSprite[place++ % slots]->SetImgData(*prize);
}

/// The ad may outlive the panel, and the day.
void QX_EventBonusRoulette::ViewAdBtnConfirm() {
  if (isLoopAniOn || !CurrentRouletteData->SpinsLeft(REWARD_TYPE::View_Ad)) return;
  auto spin = [panel = Ref(this)](bool isEarned) {
    // The day is asked for again when the ad is over, as the one shown at the press may have
    // ended. An ad that was not earned gives no spin.
    RouletteStatus* day = isEarned ? Account::Inst->EventRoulette->TryGetValue() : nullptr;
    if (!day || day->Received) return;
    day->Spin(REWARD_TYPE::View_Ad, 1);
    // The spin counts either way; the animation runs only if the panel still shows that same day.
    if (panel && panel->IsOpen() && panel->CurrentRouletteData == day) panel->PlayRoulette();
  };
  ADManager::ShowRewardAd(Excel::ADType::EventRoulette, spin, true);
}

void QX_EventBonusRoulette::ViewDiamondConfirm() {
  RouletteStatus& day = *CurrentRouletteData;
  PriceAsset& diamonds = Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND);
  int price = day.SpinPrice();
  // Checked again here, since the price is taken in the next step.
  if (isLoopAniOn || !day.SpinsLeft(REWARD_TYPE::DIAMOND) || !diamonds.CheckCost(price)) return;
  // Paying, recording the spin and saving follow each other directly, so the diamonds and the spin
  // end up in the same save.
  diamonds.Calculator(price);
  day.Spin(REWARD_TYPE::DIAMOND, price);
  SaveNowAndRank();
  PlayRoulette();
}

void QX_EventBonusRoulette::PlayRoulette() {
  // Holds back further spins, the back button and the end of the day until a mark reports the end.
  isLoopAniOn = true;
  ani->play(AnyClip(world().random().looks, "start"), true);
  ConfirmBtnSet(true);
}

void QX_EventBonusRoulette::EndInvokeAni() {
  bool hasSpun = std::exchange(isLoopAniOn, false);
  // A mark may still fire after ConfirmReward has let go of the day.
  if (!CurrentRouletteData) return;
  ConfirmBtnSet(false);
  if (hasSpun) TellPrize();
}

void QX_EventBonusRoulette::TellPrize() const {
  const RouletteStatus& day = *CurrentRouletteData;
  int won = day.SpinData.empty() ? -1 : day.IndexOf(day.SpinData.back().ViewReward);
  if (won < 0) return;
  const RewardItem prize = day.GroupSheet[std::size_t(won)]->Reward();
  ToastMessage::ShowMessage(FormatText(LocalizationUI::GetUiText("UI_WHEEL_WON"),
                                       QX_RewardItemView::NameOf(prize.Type(), prize.value), prize.count.ToDisplay()),
                            3);
}

/// A day that ends while the wheel is open is taken as it stands.
void QX_EventBonusRoulette::update() {
  // The end second still belongs to the day. A running spin is waited for, so that its prize is
  // told first.
  if (CurrentRouletteData && !isLoopAniOn && TimeControl::Secs() > CurrentRouletteData->EndDate) ConfirmReward();
}

void QX_EventBonusRoulette::ConfirmReward() {
  // The pointer is cleared before anything else, so that neither update nor a late mark can hand
  // in the day again. The day itself lives on in the manager, and the reference stays good.
  RouletteStatus& day = *std::exchange(CurrentRouletteData, nullptr);
  EndPanel();
  day.ReceivedRouletteData();
  // Comes after the payment, which has only queued its change for the next save.
  SaveNow();
  // By now the day is marked as received, so the button on the main screen changes to its waiting
  // text.
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_EVENT_ROULETTE_REFRESH);
  QX_NoticePanel::ViewPopupPanel(
      LocalizationUI::GetUiText("RouletteRewardMailTitle"),
      LocalizationUI::GetUiText(day.isLastData ? "RouletteRewardMailBody002" : "RouletteRewardMailBody001"));
}

// During a spin BasePanel is not asked at all, so the back button does not close the panel through
// it.
bool QX_EventBonusRoulette::BackButtonControl() { return isLoopAniOn || BasePanel::BackButtonControl(); }
