#include "game/hud/stock/QX_RewardItem.h"

#include "game/core/events/GameEventSubject.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_RewardItem);

void QX_RewardItem::SetRewardItem(Status list, int ReceiveClick, const RewardItem& item, bool isTakeEnable,
                                   std::string_view buttonText) {
  status = list, SendReceiveClick = ReceiveClick;
  rewardItemView->SetReward(item, false, false, false);
  Btn_Receive->node().setActive(isTakeEnable);
  Btn_Receive->SetText(LocalizationUI::GetUiText(buttonText));
  Btn_Receive->SetEventDelegate([this] { Onclick_RewardGet(); });
}

void QX_RewardItem::Onclick_RewardGet() {
  GameEventSubject::SendGameEvent(GameEventType::ACHIVEMENT_GET_ITEM, int(status), SendReceiveClick);
}
