#include "game/hud/rewards/QX_RewardGetPanel.h"

#include "engine/widgets/Sprite.h"
#include "game/core/MyExtensions.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/hud/rewards/opening/QX_RewardReceivePanel.h"
#include "game/shop/assetbar/QX_PriceAssetUpdate.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"
#include "game/ui/parts/ConfirmBtnControl.h"

REGISTER_COMPONENT(QX_RewardGetPanel);

void QX_RewardGetPanel::ViewRewardPopup(std::vector<RewardItem> rewards, const std::string& icon,
                                        const std::string& title) {
  RewardAddControl::ApplyRewardList(rewards);
  if (rewards.empty() || !UICtrl::Inst) return;
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_INVENTORY);
  if (!icon.empty()) return QX_RewardReceivePanel::Open(std::move(rewards), icon);
  UICtrl::Inst->EndPanel(UI_PANEL::QX_RewardGetPanel);
  auto* popup = dynamic_cast<QX_RewardGetPanel*>(UICtrl::Inst->ShowPanel(UI_PANEL::QX_RewardGetPanel));
  if (!popup) return;
  popup->SetRewardList(rewards);
  if (!title.empty()) popup->ChangeTitleLabel(title);
}

void QX_RewardGetPanel::AppendRewardList(RewardKeyList& list, const RewardItem& item) {
  if (item.count <= 0 && item.Type() != REWARD_TYPE::SHOP_BUFF) return;
  auto [place, isNew] = list[item.type].try_emplace(item.value, item);
  if (!isNew) place->second.count += item.count;
}

void QX_RewardGetPanel::AppendRewardList(RewardKeyList& list, const std::vector<RewardItem>& items) {
  for (const RewardItem& item : items) AppendRewardList(list, item);
}

bool QX_RewardGetPanel::RewardGetComplete(RewardKeyList& list, const std::string& icon, bool isCustomView) {
  std::vector<RewardItem> rewards;
  for (auto& [type, items] : list)
    for (auto& [value, item] : items)
      if (item.count > 0 || item.Type() == REWARD_TYPE::SHOP_BUFF) rewards.push_back(item);
  if (rewards.empty()) return false;
  if (isCustomView) {
    RewardAddControl::ApplyRewardList(rewards);
  } else {
    ViewRewardPopup(std::move(rewards), icon, "");
    list.clear();
  }
  return true;
}

void QX_RewardGetPanel::InitChild(const PanelData&) {
  btn->SetTopLabel(std::string());
  btn->SetText(LocalizationUI::GetUiText("UI_ETC_011"));
  btn->SetEventDelegate([this] { EndPanel(); });
  ChangeTitleLabel("UI_ETC_369");
}

void QX_RewardGetPanel::ChangeTitleLabel(const std::string& title) {
  TitleLabel->setText(LocalizationUI::GetUiText(title));
}

void QX_RewardGetPanel::SetRewardList(const std::vector<RewardItem>& rewards) {
  ChildClearObj();
  for (const RewardItem& reward : rewards) {
    Node* view =
        Resource::LoadResource("UI/UIContent/Item_Reward_Plain", ResourceState::PoolObject, &rewardInfo->node());
    if (!view) continue;
    views.emplace_back(view);
    auto* icon = view->find<Sprite>();
    auto* hero = reward.Type() == REWARD_TYPE::CHARACTER
                     ? Excel::SheetList::Inst->dic_Character->TryGetValue(reward.value)
                     : nullptr;
    if (icon && hero)
      MyExtensions::SetNewImg(*icon, *hero);
    else if (icon)
      QX_PriceAssetUpdate::AssetSpriteName(reward.Type(), *icon);
    if (auto* label = view->find<Label>()) label->setText(hero ? std::string(hero->Name) : reward.count.ToDisplay());
  }
  rewardInfo->reposition();
}

void QX_RewardGetPanel::ChildClearObj() {
  for (auto& view : std::exchange(views, {}))
    if (view) Resource::Release(view.get());
}
