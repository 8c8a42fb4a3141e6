/*
 * Draws one reward in one of five states and reports the press of its button. SetRewardItem sets
 * the whole look anew, so a row can be used again for another reward; the kind of list and the id
 * it is given are kept for Onclick_RewardGet to send.
 */
#include "game/hud/stock/QX_RewardItem.h"

#include "game/account/Account.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/shop/monthly/MonthlyManager.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_RewardItem);

void QX_RewardItem::SetRewardItem(Status list, int ReceiveClick, const RewardItem& item, State state,
                                  bool isTakeAniEnable) {
  status = list, SendReceiveClick = ReceiveClick;
  // Takeable and Waiting share the colour of earned rewards, but only Takeable gets the button.
  bool isTaken = state == State::Taken, isEarned = state == State::Takeable || state == State::Waiting;
  rewardItemView->SetReward(item, false, false, false);
  rewardItemView->SetGrayScale(isTaken);
  for (auto* label : {&LB_Num, &LB_Name})
    if (*label) (*label)->setColor(isTaken ? disableColor : enableColor);
  if (Bg_Normal) Bg_Normal->setActive(isTaken);
  if (Bg_Big) Bg_Big->setActive(!isTaken);
  if (Bg_BigSprite)
    Bg_BigSprite->setColor(isEarned ? EnableBgColor : state == State::Next ? TakeColor : TakeDisableColor);
  if (Lock) Lock->setActive(state == State::Locked);
  // SetNextGoalText uses the label without asking for it, so rows that lack one must not reach it.
  if (LB_Next) {
    LB_Next->node().setActive(state == State::Next);
    SetNextGoalText(LocalizationUI::GetUiText("UI_ETC_318"));
  }
  Btn_Receive->node().setActive(state == State::Takeable);
  Btn_Receive->SetEventDelegate([this] { Onclick_RewardGet(); });
  // Sets the usual text each time; a list with its own wording calls SetButtonText afterwards.
  SetButtonText("UI_REWARD_TAKE");
  Icon_Complete->node().setActive(isTaken);
  // Without a fresh taking, the stamp goes straight to its idle clip.
  if (isTaken) Icon_Complete->play(isTakeAniEnable ? "stage_reward_stemp" : "stage_reward_stempIdle", true);
}

void QX_RewardItem::SetButtonText(std::string_view key) { Btn_Receive->SetText(LocalizationUI::GetUiText(key)); }

/// The film says it all: beside it a word would be too small to read.
void QX_RewardItem::SetAdIcon(bool isSet) {
  if (isSet && !Account::Inst->monthly->CanSkipAd()) Btn_Receive->SetPrice(REWARD_TYPE::View_Ad, "");
}

void QX_RewardItem::Onclick_RewardGet() {
  GameEventSubject::SendGameEvent(GameEventType::ACHIVEMENT_GET_ITEM, int(status), SendReceiveClick);
}

/// The stamp has come down.
void QX_RewardItem::PlaySound() { Resource::LoadAudioClip(SoundEnum::REWARD_DAILY_GET, false); }
