/*
 * Shows a skill with its price and, once confirmed, pays and raises it by a level. Opening stores
 * type, hero and skill, and the rest is looked up from these on each refresh. Learning closes the
 * popup on confirm, while upgrading keeps it open behind a short spinner and then shows the next
 * level and price.
 */
#include "game/characters/details/season2/QX_LearnSkillPanel.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/season2/Season2Skills.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/SmallConnectPanel.h"

REGISTER_COMPONENT(QX_LearnSkillPanel);

void QX_LearnSkillPanel::created() {
  ConfirmBtn->SetEventDelegate([this] { OnClick_Confirm(); });
}

void QX_LearnSkillPanel::InitChild(const PanelData& data) {
  if (!Account::isSetInst()) return;
  _popupType = data.Get<int>(0);
  _selectUnitID = data.Get<int>(1);
  _selectSkillID = data.Get<int>(2);
  PopupTitleLabel->setText(Say(_popupType == Upgrade ? "UI_ETC_483" : "UI_ETC_482"));
  Vec3 at = TopSkillInfoObj->position();
  // The two types place the upper sheet differently, as only an upgrade can show a second one.
  at.y = _popupType == Upgrade ? TopSkillUpgradeYPos : TopSkillLearnYPos;
  TopSkillInfoObj->setPosition(at);
  Refresh();
}

/// The spinner is this popup's own: whatever closes one closes the other.
void QX_LearnSkillPanel::ChildClearObj() {
  // The exchange ends the spinner just once, whether closing or the routine gets here first.
  if (std::exchange(isConnecting, false)) SmallConnectPanel::EndSmallConnectingPanel();
}

std::optional<SkillCost> QX_LearnSkillPanel::Cost() const {
  return _popupType == Upgrade ? SkillCost::ToRaise(_selectUnitID, _selectSkillID) : SkillCost::ToLearn(_selectSkillID);
}

void QX_LearnSkillPanel::Refresh() {
  if (!Account::Inst) return;
  const Character* hero = Account::Inst->characters->TryGetValue(_selectUnitID);
  auto* row = hero ? Season2Skills::Find(*hero, _selectSkillID) : nullptr;
  // Without a cost there is no next level to show.
  UpgradeInfoObj->setActive(row && _popupType == Upgrade && Cost());
  if (row) {
    int level = hero->GetActiveSkillLevel(row->ID);
    // Learning shows what he will get: level 0 is drawn as 1.
    TopSkill->Show(*row, _popupType == Upgrade ? level : level + 1);
    NextSkill->Show(*row, level + 1);
  }
  ShowPrice();
}

void QX_LearnSkillPanel::ShowPrice() {
  std::optional<SkillCost> cost = Cost();
  std::size_t next = 0;
  for (auto& line : cost ? cost->lines : std::vector<SkillCost::Line>()) {
    auto* row = Excel::SheetList::Inst->dic_rewards->TryGetValue(int(line.type));
    // A skipped line does not advance `next`, so the lines shown leave no gap.
    if (!row || next == PriceLine.size()) continue;
    PriceLine[next]->setActive(true);
    // The second call is the fallback for when no item icon was found.
    if (!QX_RewardItemView::GetItemIcon(line.type, line.value, *PriceIcons[next]))
      QX_RewardItemView::SetIconSprite(line.count, *row, false, *PriceIcons[next]);
    PriceCounts[next]->setColor(line.count <= line.Held() ? Color::white() : Color{1, 122 / 255.f, 89 / 255.f, 1});
    PriceCounts[next++]->setText(line.Text());
  }
  for (; next < PriceLine.size(); next++) PriceLine[next]->setActive(false);
  // Only for an upgrade does a missing cost mean the highest level.
  bool isMax = _popupType == Upgrade && !cost;
  ConfirmBtn->SetText(Say(isMax ? "LevelUpButtonText_MAX" : _popupType == Upgrade ? "UI_ETC_483" : "UI_ETC_482"));
  ConfirmBtn->setToolTipDesc(cost ? cost->TextOfLack() : "");
  ConfirmBtn->SetEnable(cost && cost->IsCovered());
}

void QX_LearnSkillPanel::OnClick_Confirm() {
  Character* hero = Account::Inst->characters->TryGetValue(_selectUnitID);
  auto* row = hero ? Season2Skills::Find(*hero, _selectSkillID) : nullptr;
  std::optional<SkillCost> cost = Cost();
  // While the spinner shows, a second press must not pay for another level.
  if (!row || !cost || isConnecting) return;
  // Learning needs level 0, so a skill already learned is not paid for again.
  bool isPaid = cost->IsCovered() && (_popupType == Upgrade || hero->GetActiveSkillLevel(row->ID) == 0);
  if (isPaid) {
    cost->Pay();
    hero->UpdateChracterSkill(row, nullptr);
    Account::Inst->ModifyStats();  // the collection has grown
    PlayEffectSound(SoundEnum::UI_LEVELUP);
    // Sent last, so that the page behind reads the new level and stats.
    GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TOUCHHERO_SEASON2_SKILL_LIST_SELECT, _selectSkillID);
  }
  // Learning closes the popup even when nothing was paid.
  if (_popupType != Upgrade) return EndPanel();
  if (!isPaid) return;
  // Stays off until the routine refreshes the price, which decides anew.
  ConfirmBtn->SetEnable(false);
  isConnecting = true;
  SmallConnectPanel::ShowSmallConnectingPanel();
  start(ShowNextLevel());
}

Routine QX_LearnSkillPanel::ShowNextLevel() {
  co_await seconds(0.5f);
  // When the popup was closed meanwhile, the flag is already down and the spinner is not ended
  // twice.
  if (std::exchange(isConnecting, false)) SmallConnectPanel::EndSmallConnectingPanel();
  Refresh();
}
