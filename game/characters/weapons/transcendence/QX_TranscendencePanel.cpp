/*
 * Shows what one more step would bring a weapon, carries it out, and shows the result in a second
 * panel. The common base finds the weapon by id and draws the level cap, step icons, bonus and
 * skill lines. QX_TranscendencePanel draws the level after the present one; once its button
 * succeeds, it opens QX_TranscendenceRewardPanel, which draws the level now reached. Both give up
 * at once if Weapon finds nothing.
 */
#include "game/characters/weapons/transcendence/QX_TranscendencePanel.h"

#include "game/account/Account.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/weapons/transcendence/Item_TranscendenceShop.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_TranscendencePanel);
REGISTER_COMPONENT(QX_TranscendenceRewardPanel);

using Excel::SheetList;
using enum GameEventType;

// --- what both show --------------------------------------------------------------------------------------------------

WeaponItem* QX_TranscendenceView::Weapon() const {
  WeaponItem* weapon = Account::Inst->weaponInven->TryGetValue(weaponId);
  // A weapon without its table row counts as missing, so callers may use ArmsData unchecked once
  // they have a result.
  return weapon && weapon->ArmsData ? weapon : nullptr;
}

// The level is passed in rather than taken from the weapon, so that a step not yet made can be
// asked about. Without a cost row the cap is 0.
int QX_TranscendenceView::CapAt(const WeaponItem& weapon, int level) {
  auto* costs = SheetList::Inst->dic_ArmsLvUp->TryGetValue(weapon.ArmsData->Grade);
  return costs ? WeaponItem::LevelCap(*costs, level) : 0;
}

// At level 3 the icons 0, 1 and 2 are shown.
void QX_TranscendenceView::ShowSteps(const WeaponItem& weapon, int level) {
  for (std::size_t i = 0; i < TranscendenceIcon.size(); i++) TranscendenceIcon[i]->setActive(int(i) < level);
  constexpr int firstText = 10;
  // Whole division, so a remainder is dropped; the divisor is held at 1 or more in case the
  // constant is 0.
  int bonus = SheetList::Inst->dic_ArmsTranscendence->GetBonusLevel(weapon.ArmsData->RealGrade, level) /
              std::max(SheetList::Inst->dic_CONST->nCharacter_LevelGaugeValue, 1);
  // The texts are numbered on from 10: level 1 reads UI_Transcendence_010, level 2 reads
  // UI_Transcendence_011.
  std::string text = LocalizationUI::GetUiText(fmt::format("UI_Transcendence_0{}", firstText - 1 + level));
  BonusLabel->setText(FormatText(text, bonus));
}

void QX_TranscendenceView::ShowLines(QX_WeaponSkillText::Lines lines) {
  // Must come before the move, because tmpList2 is the only record here of the old lines. The grid
  // is then arranged before the scroll view measures its content again and goes back to the start.
  QX_WeaponSkillText::Release(tmpList2);
  tmpList2 = std::move(lines);
  StatGrid->arrange();
  Scroll->invalidateBounds();
  Scroll->resetPosition();
}

// --- the question ----------------------------------------------------------------------------------------------------

void QX_TranscendencePanel::InitChild(const PanelData& data) {
  if (!Account::isSetInst()) return;
  weaponId = data.Get<int>(0);
  WeaponItem* weapon = Weapon();
  if (!weapon) return EndPanel();
  BeforeInfo->SetWeaponInfo(*weapon->ArmsData, false);
  AfterInfo->SetWeaponInfo(*weapon->ArmsData, true);
  for (auto& stars : Stars) stars->Show(weapon->ArmsData->Star());
  ConfirmBtn->SetEventDelegate([this] { OnClickConfirm(); });
  InitUI();
}

void QX_TranscendencePanel::InitUI() {
  // Used without a check: InitChild has already made sure that weaponId leads to a weapon.
  WeaponItem& weapon = *Weapon();
  int level = weapon.transcendenceLv, cap = CapAt(weapon, level);
  CapLabel->setText(std::to_string(cap));
  // Shows the gain alone: a cap of 100 that would become 120 gives (+20).
  CapIncreaseLabel->setText(FormatText("[02DE6F](+{0})[-]", CapAt(weapon, level + 1) - cap));
  constexpr int lineWidth = 400;
  ShowLines(QX_WeaponSkillText::CreateWeaponSkillList(weapon, LineParent(), lineWidth, false, true, -1));
  Item_TranscendenceShop::ShowPrice(*ConfirmBtn, *weapon.ArmsData, &weapon);
  // Previews the step on offer, so a weapon at level 2 shows three icons; at the top level the
  // number stays there.
  ShowSteps(weapon, std::min(level + 1, TranscendenceData::TopLevel));
}

void QX_TranscendencePanel::OnClickConfirm() {
  WeaponItem* weapon = Weapon();
  // A step that is refused leaves the panel open and sends no events.
  if (!weapon || !weapon->TryTranscendenceLvUp()) return;
  // Has to follow the step, since the reward panel reads the new level from the weapon itself.
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_TranscendenceRewardPanel, {weaponId});
  PlayEffectSound(SoundEnum::UI_LEVELUP);
  EndPanel();
  // Among others this reaches the shop cards, which redraw their price for the new level.
  GameEventSubject::SendGameEvent(GAMEINFO_UPGRADE_TRANSCENDENCE_LEVEL);
  GameEventSubject::SendGameEvent(GAMEINFO_UPDATE_WEAPONUI, weaponId);
  GameEventSubject::SendGameEvent(GAMEINFO_UPDATE_WEAPONUI_DETAIL);
  Account::Inst->ModifyStats();
}

// --- the answer ------------------------------------------------------------------------------------------------------

void QX_TranscendenceRewardPanel::InitChild(const PanelData& data) {
  if (!Account::isSetInst()) return;
  weaponId = data.Get<int>(0);
  // The button is set up before the weapon is looked for, and all it does is close the panel.
  ConfirmBtn->SetTopLabel("");
  ConfirmBtn->SetText(Excel::LanguageEnum::UI_ETC_011);
  ConfirmBtn->SetEventDelegate([this] { EndPanel(); });
  WeaponItem* weapon = Weapon();
  if (!weapon) return EndPanel();
  Info->SetWeaponInfo(*weapon->ArmsData, false);
  Stars->Show(weapon->ArmsData->Star());
  CapLabel->setText(std::to_string(CapAt(*weapon, weapon->transcendenceLv)));
  constexpr int lineWidth = 402;
  ShowLines(QX_WeaponSkillText::CreateWeaponSkillList(*weapon, LineParent(), lineWidth, false, false, -1));
  // The step is already made, so the level is shown as it stands, without adding one as the first
  // panel does.
  ShowSteps(*weapon, weapon->transcendenceLv);
}
