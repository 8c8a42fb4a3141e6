#include "game/shop/points/QX_ShopVIPCostume.h"

#include "engine/puppets/Puppet.h"
#include "game/shop/points/QX_ShopItemVIP.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_ShopVIPCostume);

void QX_ShopVIPCostume::created() {
  confirmBtn->SetEventDelegate([this] { OnClickBuy(); });
}

void QX_ShopVIPCostume::OnClickBuy() {
  if (product) PointShop::Buy(*product);
}

void QX_ShopVIPCostume::Initialize(const Excel::ShopInfo* shop) {
  UpdateAllInfo();
  product = shop;
  if (!product) {
    if (auto* panel = node().findUp<BasePanel>()) panel->EndPanel();
    return;
  }
  PointShop::ShowPrice(*confirmBtn, *product);
  ShowCostume();
}

void QX_ShopVIPCostume::ShowCostume() {
  constexpr std::size_t shownClip = 2;
  constexpr int margin = 20;
  auto& sheets = *Excel::SheetList::Inst;
  auto* costume = sheets.dic_Costume->TryGetValue(product->Reward_Value);
  auto* hero = costume ? sheets.dic_Character->TryGetValue(costume->Character) : nullptr;
  auto* panel = node().findUp<BasePanel>();
  if (!hero || !panel) return;
  statusTitleLabel->setText(std::string(hero->Name) + " - " + std::string(costume->Name));
  spineViewer->SetSkeletonAni(*panel, *hero, costume->Skin_Name);
  auto* clips = sheets.dic_Ani->TryGetValue(hero->Ani);
  if (!clips) return;
  ClearStatusList();
  CreateObjList = QX_WeaponSkillText::CreateCostumeInfo(
      costume->Costume_GID, statusGrid->node(), int(statusPanel->width()) - margin,
      LocalizationUI::GetUiText(Excel::LanguageEnum::CostumeGoldPumpText));
  Reposition();
  settling.stop();
  settling = start(RepositionSoon());
  if (auto puppet = spineViewer->node().find<engine::Puppet>(); puppet && clips->Skills.size() > shownClip)
    puppet->add(0, clips->Skills[shownClip], true);
}

void QX_ShopVIPCostume::Reposition() {
  statusGrid->arrange();
  statusScroll->invalidateBounds();
  statusScroll->resetPosition();
}

Routine QX_ShopVIPCostume::RepositionSoon() {
  co_await seconds(0.1);
  Reposition();
}
