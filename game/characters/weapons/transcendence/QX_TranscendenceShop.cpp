/*
 * Shows the day's weapon offers and exchanges them for new ones, for diamonds or for a watched ad.
 * Offers and counters live in the account's TranscendenceData, reached through Today(); the panel
 * itself keeps the prices from the sheet and the moment the day ends. UpdateAll is the hub:
 * opening, game events and clicks on the paid refresh go through it, and it lets a new day begin
 * before it redraws. Both ways of refreshing end in DrawAnew, which counts, draws and saves. The
 * paid one asks first and checks everything again once the answer comes.
 */
#include "game/characters/weapons/transcendence/QX_TranscendenceShop.h"

#include "game/account/Account.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/details/Lack.h"
#include "game/characters/weapons/transcendence/Item_TranscendenceShop.h"
#include "game/core/SaveNow.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/services/ads/ADManager.h"
#include "game/services/ads/ADVertisingStateNode.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/WeaponGrowth.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"

REGISTER_COMPONENT(QX_TranscendenceShop);

using Excel::LanguageEnum;
using enum GameEventType;

void QX_TranscendenceShop::created() {
  BasePanel::created();
  PriceRefreshBtn->SetEventDelegate([this] { OnClickPriceRefresh(); });
  AdRefreshBtn->SetEventDelegate([this] { OnClickAdRefresh(); });
}

// Needs an account: callers that may run without one test for it first.
TranscendenceData& QX_TranscendenceShop::Today() const { return Account::Inst->weaponInven->transcendenceData; }

void QX_TranscendenceShop::InitChild(const PanelData&) {
  if (!Account::isSetInst()) return;
  // Each row overwrites the one before, so the last row counts. Without rows the values stay as
  // they were, at first a maximum of 0, which rules out paid refreshes.
  for (auto& row : Excel::SheetList::Inst->dic_RedrawPrice->Values()) {
    MaxRefreshGem = row.Refresh_Gem;
    InitialRefreshPrice = row.Refresh_Gem_Count;
    AddRefreshPrice = row.Refresh_Gem_Add;
  }
  tooltip->setActive(false);
  AdRefreshBtn->SetTopLabel("");
  AdRefreshBtn->SetPrice(REWARD_TYPE::View_Ad, LocalizationUI::GetUiText("DungeonRouletteChangeButtonText"));
  UpdateAll();
}

void QX_TranscendenceShop::ChildHandleGameEvent(GameEvent&) { UpdateAll(); }

void QX_TranscendenceShop::UpdateAll() {
  // Has to come first: the three below read offers and counters that a new day changes.
  Today().TryRefresh();
  RefreshTranscendence();
  UpdateAdRefreshBtn();
  UpdatePriceRefreshBtn();
}

void QX_TranscendenceShop::RefreshTranscendence() {
  TranscendenceData& today = Today();
  // The midnight after the last refresh: one at 15:30 gives 0:00 of the following day.
  resetDate = TimeControl::BaseTime.AddSeconds(today.lastRefreshTime).Date().AddDays(1);
  int left = TranscendenceData::MostADay - today.transcendenceCount;
  DailyCountLabel->setText(FormatText(LocalizationUI::GetUiText("UI_Transcendence_002"),
                                      fmt::format("{}/{}", left, TranscendenceData::MostADay)));
  // Cards without an offer are hidden; offers beyond the last card are not shown.
  for (std::size_t i = 0; i < Card.size(); i++) {
    if (i < today.weaponId.size())
      Card[i]->Init(today.weaponId[i]);
    else
      Card[i]->node().setActive(false);
  }
}

// --- other offers ----------------------------------------------------------------------------------------------------

std::string QX_TranscendenceShop::TimeLeft() const {
  double seconds = std::max(0.0, double(resetDate - TimeControl::UTCNOW()));
  return TimeControl::ConvertSecToTimeTypeString(seconds, 1);
}

void QX_TranscendenceShop::UpdateAdRefreshBtn() {
  // Stays null unless the call fills it in, and then the label above the button is empty.
  AdState* state = nullptr;
  bool canWatch = Account::Inst->AdState->isViewAdState(Excel::ADType::TranscendenceRefresh, 0, state);
  std::string left;
  if (state && state->Max > 0) {
    int watched = state->curcnt();
    // With a Max of 3: none watched gives "3 / 3", one gives "2 / 3" and the countdown in
    // brackets, three give the countdown alone.
    left = watched >= state->Max ? TimeLeft() : fmt::format("{} / {}", state->Max - watched, state->Max);
    if (watched > 0 && watched < state->Max) left += fmt::format(" ({})", TimeLeft());
  }
  AdRefreshBtn->SetTopLabel(left);
  AdRefreshBtn->EnableUnless(canWatch ? "" : LocalizationUI::GetUiText("UI_ENOUGH_FOR_TODAY"));
}

int QX_TranscendenceShop::RefreshPrice() const {
  // Grows in equal steps: from 100 with 50 added, the third refresh of a day costs 200.
  return InitialRefreshPrice + AddRefreshPrice * Today().priceRefreshCount;
}

void QX_TranscendenceShop::UpdatePriceRefreshBtn() {
  int drawn = Today().priceRefreshCount, price = RefreshPrice();
  bool isLeft = drawn < MaxRefreshGem;
  std::string left = fmt::format("{} / {}", MaxRefreshGem - drawn, MaxRefreshGem);
  PriceRefreshBtn->SetTopLabel(drawn > 0 ? fmt::format("{} ({})", left, TimeLeft()) : left);
  PriceRefreshBtn->SetPrice(REWARD_TYPE::DIAMOND, isLeft
                                                      ? std::to_string(price)
                                                      : LocalizationUI::GetUiText(LanguageEnum::LevelUpButtonText_MAX));
  bool canPay = Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND).CheckCost(price);
  // The day's limit is named before a lack of diamonds, since more diamonds would not help then.
  PriceRefreshBtn->EnableUnless(!isLeft   ? LocalizationUI::GetUiText("UI_ENOUGH_FOR_TODAY")
                                : !canPay ? TextOfLack(REWARD_TYPE::DIAMOND)
                                          : "");
}

/// The day comes first: a new one sets its counters back.
void QX_TranscendenceShop::DrawAnew(int TranscendenceData::* counter) {
  // Fetched from the account and not from a panel, because an ad may end after the panel has gone.
  TranscendenceData& today = Account::Inst->weaponInven->transcendenceData;
  today.TryRefresh();
  (today.*counter)++;
  // Drawn after counting and saved last, so that the count and the new offers are stored together.
  today.ForceRefresh();
  SaveNow();
}

bool QX_TranscendenceShop::CanPayRefresh() const {
  return Today().priceRefreshCount < MaxRefreshGem &&
         Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND).CheckCost(RefreshPrice());
}

void QX_TranscendenceShop::OnClickPriceRefresh() {
  UpdateAll();  // a new day does not pay the last one's price
  if (!CanPayRefresh()) return;
  // The question may be answered much later, so the offers the player saw are kept along with a
  // reference that may have become empty.
  auto pay = [shop = Ref(this), offers = Today().weaponId] {
    if (!shop || !shop->IsOpen() || !Account::isSetInst()) return;
    shop->UpdateAll();
    // If the offers have changed meanwhile, by a new day for instance, nothing is paid and nothing
    // drawn.
    if (shop->Today().weaponId == offers && shop->CanPayRefresh()) shop->PayRefresh();
  };
  QX_NoticePanel::AskToPay(LocalizationUI::GetUiText("UI_Transcendence_001"),
                           LocalizationUI::GetUiText("UI_Transcendence_Change"), REWARD_TYPE::DIAMOND,
                           std::to_string(RefreshPrice()), std::move(pay));
}

void QX_TranscendenceShop::PayRefresh() {
  // The price is read before DrawAnew raises the count: at a count of 1 it is 150, afterwards it
  // would be 200.
  Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND).Calculator(RefreshPrice());
  DrawAnew(&TranscendenceData::priceRefreshCount);
  UpdateAll();
}

void QX_TranscendenceShop::OnClickAdRefresh() {
  auto watched = [shop = Ref<QX_TranscendenceShop>(this)](bool isEarned) {
    if (!isEarned || !Account::Inst) return;
    // Draws even when the panel is closed, since the ad has been earned; only the redraw needs the
    // panel.
    DrawAnew(&TranscendenceData::adRefreshCount);
    if (shop && shop->IsOpen()) shop->UpdateAll();
  };
  ADManager::ShowRewardAd(Excel::ADType::TranscendenceRefresh, watched, false);
}

void QX_TranscendenceShop::OnClickToolTip() { tooltip->setActive(!tooltip->activeSelf()); }

void QX_TranscendenceShop::update() {
  if (!IsOpen()) return;
  std::string left = LocalizationUI::GetUiText(LanguageEnum::UI_ETC_431) + " " + TimeLeft();
  // Runs each frame, but labels are touched only when the text of the countdown changes.
  if (CountdownLabel->text() == left) return;
  CountdownLabel->setText(std::move(left));
  if (TimeControl::UTCNOW() < resetDate) UpdateAdRefreshBtn();
}
