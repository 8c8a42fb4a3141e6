/*
 * Shows the fighters and the lenders of the run mode and opens the screen that edits either party.
 * SetLeftUnitInfo fills two shared lists, and the click handlers pass those same lists on, so a
 * confirmed change is written straight into them and can be read through the getters.
 * UpdateInPartyCount paints the count, the hint about a waiting place and the portraits.
 */
#include "game/characters/team/season2/QX_TeamLevelUp_LeftUnitS2.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/team/season2/LentStats.h"
#include "game/characters/team/season2/QX_TeamSettingS2.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_TeamLevelUp_StatPartner);
REGISTER_COMPONENT(QX_TeamLevelUp_LeftUnitS2);

void QX_TeamLevelUp_StatPartner::SetData(int unitID, const std::string& abilitySprName) {
  // A number that the roster does not hold gives no row, and both pictures are hidden.
  auto* row = Account::Inst->characters->ContainsKey(unitID)
                  ? Excel::SheetList::Inst->dic_Character->TryGetValue(unitID)
                  : nullptr;
  PortraitSpr->node().setActive(row);
  AbilitySpr->node().setActive(row && !abilitySprName.empty());
  if (!row) return;
  MyExtensions::SetNewImg(*PortraitSpr, "Atlas/Portrait01/Face01", row->CharacterIcon_s);
  if (!abilitySprName.empty()) AbilitySpr->setPicture(abilitySprName);
}

void QX_TeamLevelUp_LeftUnitS2::SetLeftUnitInfo(const std::vector<int>& party, BasePanel& basepanel) {
  *battle = party;
  // The contents are replaced, not the pointer, so whoever shares the list sees the new party. It
  // is filled before the base class takes over because UpdateInPartyCount reads it.
  if (Account::Inst) *_abilityUnitsPos = Account::Inst->characters->GetS2_AbilityUnits();
  QX_TeamLevelUp_LeftUnit::SetLeftUnitInfo(party, basepanel, PartyLook::plain);
}

void QX_TeamLevelUp_LeftUnitS2::UpdateInPartyCount() {
  if (!Account::Inst) return;
  if (HeroesInParty)
    HeroesInParty->setText(FormatText(LocalizationUI::GetUiText("UI_ETC_353"), Account::Inst->characters->S2_SpawnCount,
                                      Excel::SheetList::Inst->dic_CONST->nChar_Slot_Travel_S2));
  placeWaits->setActive(LentStats::IsAPlaceWaiting());
  for (std::size_t i = 0; i < AbilityUnitPrefs.size(); i++) {
    auto& partner = *AbilityUnitPrefs[i];
    // Portraits beyond the end of the list are hidden; for the others, the index also picks the
    // icon of the stat.
    partner.node().setActive(i < _abilityUnitsPos->size());
    if (i < _abilityUnitsPos->size()) partner.SetData((*_abilityUnitsPos)[i], LentStats::Icon(i));
  }
}

void QX_TeamLevelUp_LeftUnitS2::OnClick_TeamSetBattle() {
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_TeamSettingS2, {battle, QX_TeamSettingS2::TeamSetType::Battle});
}

void QX_TeamLevelUp_LeftUnitS2::OnClick_TeamSetAbility() {
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_TeamSettingS2, {_abilityUnitsPos, QX_TeamSettingS2::TeamSetType::Ability});
}

void QX_TeamLevelUp_LeftUnitS2::OnClick_InfoAbility() { AbilityInfoBoard->setActive(!AbilityInfoBoard->active()); }
