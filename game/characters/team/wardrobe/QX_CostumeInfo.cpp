/*
 * Paints the look that COSTUME_SELECT names and gives its one button the fitting action.
 * HandleGameEvent keeps the two numbers, ShowLook fills the picture and texts, and ShowButton
 * turns the CostumeState into an action. A purchase runs through AskFor and the notice panel to
 * CostumeBoyReq or BuyCharacter, where Pay judges the state again before it takes the cost.
 * Purchases and dressing end with CHARACTER_SELECT_BOTTOM_LIST for the hero, so that what is shown
 * can be brought up to date.
 */
#include "game/characters/team/wardrobe/QX_CostumeInfo.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/Lack.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/shelves/QX_BuyItemBtn.h"
#include "game/shop/tables/PointShops.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/shop/tables/ShopProducts.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/AttackTypes.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/BasePanel.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_CostumeInfo);

using Excel::SheetList;
using enum GameEventType;

namespace {

/// The product of the main shop that brings a costume.
const Excel::ShopInfo* ProductOf(const Excel::Costume& costume) {
  return SheetList::Inst->dic_ShopProduct->ShopInfo->TryGetValue(Excel::ShopType::normalShop, costume.Billing_ID);
}

bool IsOnSale(const Excel::ShopInfo& product) {
  int limited = 0;
  std::string time;
  bool isOnSale = false;
  // The answer comes back through the last three arguments, of which only isOnSale matters here.
  QX_BuyItemBtn::isHideBuyBtnToSpecialDay(product, false, true, true, limited, time, isOnSale);
  return isOnSale;
}

/// Some are sold for what a boss raid brings only.
bool IsInRaidShop(const Excel::Costume& costume) {
  return std::ranges::any_of(SheetList::Inst->dic_RaidShop->Values(), [&](const Excel::RaidShop& row) {
    // Reward_Value is compared as a costume number only where the type says so; in other rows the
    // same number may mean something else.
    return row.Reward_Type == int(REWARD_TYPE::COSTUME) && row.Reward_Value == costume.Costume_ID;
  });
}

}  // namespace

// Null for the base look, which has no row, so callers have to check.
const Excel::Costume* QX_CostumeInfo::Costume() const { return SheetList::Inst->dic_Costume->TryGetValue(CostumeIdx); }

void QX_CostumeInfo::HandleGameEvent(GameEvent& ge) {
  if (!Account::isSetInst()) return;
  // The order of the reads is the order in which the event was sent: costume first, then hero.
  CostumeIdx = ge.ReadInt(), CharacterIdx = ge.ReadInt();
  auto* row = SheetList::Inst->dic_Character->TryGetValue(CharacterIdx);
  if (!row) return log::error("해당 인덱스({})는 존재하지 않는 케릭터 입니다", CharacterIdx);
  const Excel::Costume* costume = Costume();
  // A costume of another hero is dropped, and the base look is painted instead.
  if (costume && costume->Character != CharacterIdx) costume = nullptr;
  ShowLook(*row, costume);
  ShowButton(costume);
}

void QX_CostumeInfo::ShowLook(const Excel::Character& row, const Excel::Costume* costume) {
  SkinNameLabel->setText(
      fmt::format("{} / {}", std::string(row.Name),
                  costume ? std::string(costume->Name) : LocalizationUI::GetUiText("UI_COSTUME_BASE")));
  TopMsgLabel->setText(costume ? std::string(costume->SkinTalk) : std::string(row.Char_SkinTalk));
  viewCharacter->SetSkeletonAni(*parentPanel, row, costume ? costume->Skin_Name : row.Skin);

  if (auto* type = SheetList::Inst->dic_AttackTypeUI->TryGetValue(row.AttackType)) {
    MyExtensions::SetNewImg(*frontIcon, type->Atlas, type->icon);
    // The table holds the colour without "#"; text that cannot be parsed gives white.
    backIcon->setColor(Color::parse("#" + type->Color).value_or(Color::white()));
  }
  // The lines of the previous look go first, or the new ones would be added below them in the same
  // grid.
  ClearStatusList();
  int width = int(Scroll->width()) - 20;
  CreateObjList = QX_WeaponSkillText::CreateCostumeInfo(costume ? costume->Costume_GID : -1, statusGrid->node(), width,
                                                        LocalizationUI::GetUiText("CostumeGoldPumpText"));
  // The lines need their places before the scroll view measures them, and the position is reset
  // against the new bounds.
  statusGrid->arrange();
  Scroll->invalidateBounds();
  Scroll->resetPosition();
}

void QX_CostumeInfo::ClearStatusList() { QX_WeaponSkillText::Release(CreateObjList); }

void QX_CostumeInfo::ChildUnregisterGameEvent() {
  ClearStatusList();
  viewCharacter->HideSkeletonAni();
}

// --- the button ------------------------------------------------------------------------------------------------------

void QX_CostumeInfo::SetAction(const char* band, const char* text, void (QX_CostumeInfo::*action)(),
                               std::string whyNot) {
  // Each null has its meaning: no band clears the top label, no text leaves the old one for
  // SetPrice to replace, and no action disables the button and takes its handler away.
  ConfirBtn->SetTopLabel(band ? LocalizationUI::GetUiText(band) : std::string());
  if (text) ConfirBtn->SetText(LocalizationUI::GetUiText(text));
  ConfirBtn->setToolTipDesc(std::move(whyNot));
  ConfirBtn->SetEnable(action);
  ConfirBtn->SetEventDelegate(action ? std::function<void()>([this, action] { (this->*action)(); }) : nullptr);
}

void QX_CostumeInfo::ShowButton(const Excel::Costume* costume) {
  bool isOwned = Account::Inst->characters->ContainsKey(CharacterIdx);
  // CostumeState::Of does not ask whether the hero is owned when it is given a costume, so without
  // this line the costume of a missing hero could be offered for money.
  if (!isOwned && costume) return SetAction(nullptr, "UI_COSTUME_005", nullptr);
  CostumeState state = CostumeState::Of(CharacterIdx, costume);
  using enum CostumeState::Kind;
  switch (state.kind) {
    case worn:
      return SetAction(nullptr, "UI_COSTUME_001", nullptr);
    case owned:
      return SetAction("UI_COSTUME_003", "UI_COSTUME_004", &QX_CostumeInfo::CostumeSet);
    case heroAway:
      return SetAction(nullptr, "UI_COSTUME_005", nullptr);
    case noSale: {
      // Of returns noSale only for a look with a row, so the costume is not null here.
      auto* product = ProductOf(*costume);
      if (!product || !IsOnSale(*product))
        return SetAction(nullptr, "NotForSale", nullptr,
                         IsInRaidShop(*costume) ? LocalizationUI::GetUiText("UI_COSTUME_RAID") : "");
      return SetAction("UI_COSTUME_002", "CostumeShopMoveButtonText", &QX_CostumeInfo::SendToShopPanel);
    }
    case price:
      break;
  }
  // If the hero is not owned, this can only be his base look, as costumes have returned above;
  // buying it means buying him.
  SetAction("UI_COSTUME_002", nullptr, isOwned ? &QX_CostumeInfo::AskForCostume : &QX_CostumeInfo::AskForCharacter);
  bool isFree = state.cost <= 0;  // a hero without a price is not for sale
  ConfirBtn->SetPrice(state.currency, isFree ? LocalizationUI::GetUiText("NotForSale") : state.CostText());
  ConfirBtn->setToolTipDesc(isFree ? "" : TextOfLack(state.currency, state.currency == REWARD_TYPE::DIAMOND));
  // Has to follow SetAction, which has just enabled the button; a zero cost or too small a purse
  // disables it again.
  ConfirBtn->SetEnable(!isFree && Account::Inst->assets->Assets(state.currency).CheckCost(state.cost));
}

/// The look may be owned by now, and the money spent: whatever was true when it was chosen counts no more.
bool QX_CostumeInfo::Pay() {
  CostumeState state = CostumeState::Of(CharacterIdx, Costume());
  if (state.kind != CostumeState::Kind::price || state.cost <= 0) return false;
  PriceAsset& purse = Account::Inst->assets->Assets(state.currency);
  // The purse is checked before it is charged, and true is returned only after charging, so
  // callers hand out the goods on true alone.
  if (!purse.CheckCost(state.cost)) return false;
  purse.Calculator(state.cost);
  return true;
}

/// The next press on the same button would put it on.
void QX_CostumeInfo::AskFor(void (QX_CostumeInfo::*purchase)()) {
  const Excel::Costume* costume = Costume();
  CostumeState state = CostumeState::Of(CharacterIdx, costume);
  auto* hero = SheetList::Inst->dic_Character->TryGetValue(CharacterIdx);
  if (!hero || state.kind != CostumeState::Kind::price) return;
  // The answer may come after the panel is gone or another look was chosen. The Ref covers the
  // first case and the kept pair the second: if costume 5 was asked about and 6 is on show,
  // nothing is bought.
  auto buy = [self = Ref(this), asked = std::pair(CharacterIdx, CostumeIdx), purchase] {
    if (self && std::pair(self->CharacterIdx, self->CostumeIdx) == asked) (self.get()->*purchase)();
  };
  std::string what = hero->Name;
  if (costume) what += " / " + std::string(costume->Name);
  QX_NoticePanel::AskToPay(LocalizationUI::GetUiText("UI_COSTUME_002"), std::move(what), state.currency,
                           state.CostText(), std::move(buy));
}

void QX_CostumeInfo::CostumeBoyReq() {
  // Ownership of the hero is tested before Pay, because Pay already takes the money.
  if (Account::Inst->characters->ContainsKey(CharacterIdx) && Pay()) Account::Inst->costumeMap->Set(CostumeIdx);
  // Sent even if nothing was bought, so the button is judged again by the present state.
  GameEventSubject::SendGameEvent(CHARACTER_SELECT_BOTTOM_LIST, CharacterIdx);
}

void QX_CostumeInfo::BuyCharacter() {
  // If he has joined in the meantime, the test stops before Pay and he is not paid for twice.
  if (!Account::Inst->characters->ContainsKey(CharacterIdx) && Pay())
    Account::Inst->characters->AddPC(CharacterIdx, nullptr, false);
  GameEventSubject::SendGameEvent(CHARACTER_SELECT_BOTTOM_LIST, CharacterIdx);
}

void QX_CostumeInfo::CostumeSet() {
  // A hero who is not owned is left out, but both events below still go.
  if (Character* hero = Account::Inst->characters->TryGetValue(CharacterIdx)) hero->ChangeCostume(CostumeIdx);
  GameEventSubject::SendGameEvent(CHARACTER_SELECT_BOTTOM_LIST, CharacterIdx);
  GameEventSubject::SendGameEvent(COSTUME_IS_SET, CharacterIdx);
}

void QX_CostumeInfo::SendToShopPanel() {
  const Excel::Costume* costume = Costume();
  // Looked up anew at the press; without a costume or product the press does nothing.
  const Excel::ShopInfo* product = costume ? ProductOf(*costume) : nullptr;
  if (product) UICtrl::Inst->ShowPanel(UI_PANEL::QX_ShopPanel, {product->Tab, int(product->Category)});
}
