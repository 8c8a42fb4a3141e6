/*
 * Runs the detail view of one weapon: its bonus lines, the button for the next level and the
 * tooltip about transcendence. Events lead to SetWeaponInfo, which stores hero and weapon, puts
 * everything into the state of a weapon not owned, and then lets ShowOwned fill in what an owned
 * one has. A finished level-up is announced by an event that this class hears too, and that is how
 * its own view gets refreshed. The view is shared by the weapon and the relic tab and hides on the
 * others.
 */
#include "game/characters/weapons/QX_Game_DetailWeapon.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/details/QX_GameInfoPanel.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/SoundEnum.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/BasePanel.h"

REGISTER_COMPONENT(QX_Game_DetailWeapon);

using App::Enum::WEAPON_GRADE;
using Excel::SheetList;
using enum GameEventType;

namespace {

/// Bonuses count the steps of a level.
int WholeLevels(float steps) { return int(std::floor(steps / SheetList::Inst->dic_CONST->LevelCountValue)); }

}  // namespace

// --- whom it shows ---------------------------------------------------------------------------------------------------

std::vector<GameEventType> QX_Game_DetailWeapon::EventList() {
  return {CHARACTER_SELECT_BOTTOM_LIST,
          ASSETPANEL_UPDATEASSET,
          GAMEINFO_SELECT_WEAPON,
          GAMEINFO_UPGRADE_WEAPON,
          GAMEINFO_UPDATE_WEAPONUI_DETAIL,
          WeaponUpgrade_TutorialCall,
          GAMEINFO_UPGRADE_TRANSCENDENCE_LEVEL};
}

void QX_Game_DetailWeapon::HandleGameEvent(GameEvent& ge) {
  using enum TabItemList;
  bool isMine = QX_GameInfoPanel::TapItem == Upgrade_Weapon || QX_GameInfoPanel::TapItem == Upgrade_Relics;
  node().setActive(isMine);
  if (!isMine) return;
  switch (ge) {
    case CHARACTER_SELECT_BOTTOM_LIST:
      return ShowCharacter(ge.ReadInt());
    case ASSETPANEL_UPDATEASSET:
      // The button's price and state depend on this one asset, so changes of others need no new
      // drawing.
      if (REWARD_TYPE(ge.ReadInt()) == WeaponItem::UseBtnAsse)
        SetWeaponInfo(WeponSelectCharacterIndex, WeaponSelectIndex);
      return;
    case GAMEINFO_UPDATE_WEAPONUI_DETAIL:
    case GAMEINFO_UPGRADE_WEAPON:  // also when merges tell of others: the marked card and this stay the same weapon
      return SetWeaponInfo(WeponSelectCharacterIndex, WeaponSelectIndex);
    case GAMEINFO_SELECT_WEAPON:
      return SetWeaponInfo(WeponSelectCharacterIndex, ge.ReadInt());
    case GAMEINFO_UPGRADE_TRANSCENDENCE_LEVEL:
      return RefreshTooltip();
    case WeaponUpgrade_TutorialCall:
      return OnClick_Upgrade();
    default:
      return;
  }
}

void QX_Game_DetailWeapon::ShowCharacter(int character) {
  int weapon = WeaponToShow(character);
  // Comes before the event below, because this class hears that as well and its handler takes the
  // hero from WeponSelectCharacterIndex. Sent first, it would pair the new weapon with the
  // previous hero.
  SetWeaponInfo(character, weapon);
  RefreshTooltip();
  GameEventSubject::SendGameEvent(GAMEINFO_SELECT_WEAPON, weapon);
}

int QX_Game_DetailWeapon::WeaponToShow(int character) const {
  Character* hero = OwnedHero(character);
  // 0 stands for no weapon.
  if (!hero) return 0;
  if (QX_GameInfoPanel::TapItem == TabItemList::Upgrade_Weapon) return hero->weapon;
  auto& weapons = *SheetList::Inst->dic_Arms;
  // On the relic tab the choice falls back step by step: a relic that the hero wears and the
  // player owns, the first owned collectible in the table, the first collectible at all, and 0 if
  // the table has none.
  auto relic = std::ranges::find_if(hero->relics, OwnedWeapon);
  if (relic != hero->relics.end() && weapons.ContainsKey(*relic)) return *relic;
  int first = 0;
  for (auto& row : weapons.Values()) {
    if (row.Grade != int(WEAPON_GRADE::Collectibles)) continue;
    if (OwnedWeapon(row.ID)) return row.ID;
    if (first == 0) first = row.ID;
  }
  return first;
}

// --- the weapon ------------------------------------------------------------------------------------------------------

const Excel::ArmsLvUp* QX_Game_DetailWeapon::LevelUpDesc() const {
  // Asks the card for its row, so the card must have been given the weapon before.
  const Excel::Arms* row = InfoWeapon->Row();
  return row ? SheetList::Inst->dic_ArmsLvUp->TryGetValue(row->Grade) : nullptr;
}

void QX_Game_DetailWeapon::Reset() {
  // Whoever calls this has to build the lines again, as it leaves the list empty.
  QX_WeaponSkillText::Release(CreateObjList);
  if (LevelUp) LevelUp->stop();
  ChangeViewWeaponStatus = false;
  WeaponSelectView->setValueSilently(false);
  WeaponSelectView->setEnabled(false);
  ConfirBtn->SetTopLabel("");
  ConfirBtn->SetPrice(WeaponItem::UseBtnAsse, "-");
  // The button starts out disabled with this reason. ShowOwned replaces both when the weapon is
  // owned and its grade has a cost row.
  ConfirBtn->EnableUnless(LocalizationUI::GetUiText("UI_WEAPON_NOT_OWNED"));
  ConfirBtn->SetEventDelegate([this] { OnClick_Upgrade(); });
  LB_Equipped->node().setActive(false);
}

void QX_Game_DetailWeapon::ShowLines(QX_WeaponSkillText::Lines lines) {
  // Overwrites the list without releasing what was in it, so callers release the old lines first:
  // SetWeaponInfo through Reset, ChangeWeaponStatusView by itself.
  CreateObjList = std::move(lines);
  statusGrid->arrange();
  Scroll->invalidateBounds();
  Scroll->resetPosition();
}

void QX_Game_DetailWeapon::SetWeaponInfo(int character, int weapon) {
  WeponSelectCharacterIndex = character;
  WeaponSelectIndex = weapon;
  Reset();
  const Excel::Arms* row = nullptr;
  // Fills row, which stays null for an unknown id, and gives LevelUpDesc the row that it reads
  // below. The two can't change places.
  WeaponItem* owned = InfoWeapon->SetWeaponInfo(weapon, row);
  bool isHoly = row && QX_Game_InfoWeapon::IsHoly(*row);
  auto* costs = LevelUpDesc();
  // Holy weapons count here even without a cost row, since they rise by experience. Whatever is
  // not owned, or has neither, gets the lines of a locked weapon.
  if (owned && (costs || isHoly))
    ShowLines(QX_WeaponSkillText::CreateWeaponSkillList(*owned, statusGrid->node(), lineWidth, false, false, -1));
  else
    ShowLines(QX_WeaponSkillText::CreateLockList(weapon, statusGrid->node(), lineWidth));
  if (owned && costs) ShowOwned(*owned, *costs);
  // The switch is of use only while there is a step for the present level to look ahead to.
  if (owned && isHoly) WeaponSelectView->setEnabled(QX_Game_InfoWeapon::GetHolyArmsLvUpTable(weapon, owned->Level));
  WeaponSelectView->node().setActive(row);
  ConfirBtn->node().setActive(row && !isHoly);
  TooltipButtonObj->setActive(row && !isHoly);
}

void QX_Game_DetailWeapon::ShowOwned(WeaponItem& weapon, const Excel::ArmsLvUp& costs) {
  LB_Equipped->node().setActive(weapon.Equipped());
  if (auto color = QX_Game_InfoWeapon::SetGradeTextColor(WEAPON_GRADE(weapon.ArmsData->Grade)))
    LB_Equipped->setColor(*color);
  if (weapon.Level < weapon.LevelCap(costs)) {
    WeaponSelectView->setEnabled(true);
    // The share lowers the price: a cost of 200 with a share of 0.75 shows and checks 150.
    // OnClick_Upgrade hands the same share to SetUpLevel, and the two must stay alike.
    BigIntegerExtend price =
        WeaponItem::UpgradeWeaponNeedStoneCost(costs, weapon.Level) * QX_Game_InfoWeapon::StoneShare();
    ConfirBtn->SetPrice(WeaponItem::UseBtnAsse, price.ToDisplay());
    bool hasStones = Account::Inst->assets->Assets(WeaponItem::UseBtnAsse).CheckCost(price.ToOrigin());
    // The reason is set whether or not the button ends up enabled. Stones are tested first, so if
    // they suffice, only copies can be what is missing.
    ConfirBtn->setToolTipDesc(LocalizationUI::GetUiText(hasStones ? "UI_WEAPON_NO_COPIES" : "UI_WEAPON_NO_STONES"));
    ConfirBtn->SetEnable(InfoWeapon->IsUpgradeWeapon() && hasStones);
  } else {
    ConfirBtn->SetText(Excel::LanguageEnum::UI_ETC_352);
    ConfirBtn->SetEnable(false);
  }
  RefreshTooltip();
}

/// The tutorial calls it, too, whatever the button says.
void QX_Game_DetailWeapon::OnClick_Upgrade() {
  WeaponItem* weapon = OwnedWeapon(WeaponSelectIndex);
  auto* costs = LevelUpDesc();
  if (!weapon || !costs) return;
  // Anything but Complete ends it here, without new stats, effect, sound or event.
  if (weapon->SetUpLevel(costs, QX_Game_InfoWeapon::StoneShare()) != WeaponItem::levelUpSate::Complete) return;
  weapon->Init();
  Account::Inst->ModifyStats();
  ConfirBtn->ViewEffect();
  parentPanel->PlayEffectSound(SoundEnum::UI_UPGRADE);
  GameEventSubject::SendGameEvent(GAMEINFO_UPGRADE_WEAPON, WeaponSelectIndex);
  if (LevelUp) LevelUp->play();  // what shows the weapon anew has stopped it
}

void QX_Game_DetailWeapon::ChangeWeaponStatusView() {
  WeaponItem* weapon = OwnedWeapon(WeaponSelectIndex);
  if (!weapon) return;
  ChangeViewWeaponStatus = !ChangeViewWeaponStatus;
  ShowTooltip(false);  // it lies over the lines
  // Reset is not called on this way, as it would turn ChangeViewWeaponStatus back to false. So the
  // old lines must be released here.
  QX_WeaponSkillText::Release(CreateObjList);
  ShowLines(QX_WeaponSkillText::CreateWeaponSkillList(*weapon, statusGrid->node(), lineWidth, ChangeViewWeaponStatus,
                                                      false, -1));
}

// --- what transcendence brings ---------------------------------------------------------------------------------------

void QX_Game_DetailWeapon::OnClickToolTip() { ShowTooltip(!isTooltipOn); }

void QX_Game_DetailWeapon::ShowTooltip(bool on) {
  isTooltipOn = on;
  if (tooltip) tooltip->setActive(on);
}

void QX_Game_DetailWeapon::RefreshTooltip() {
  WeaponItem* weapon = OwnedWeapon(WeaponSelectIndex);
  int level = weapon ? weapon->transcendenceLv : 0, bonus = 0;
  if (weapon && weapon->ArmsData)
    bonus = SheetList::Inst->dic_ArmsTranscendence->GetBonusLevel(weapon->ArmsData->RealGrade, level) * level;
  transcendenceLvLabel->setText(std::to_string(level));
  // Only full levels are shown. If LevelCountValue were 10, 15 steps would read as 1.
  bonusLvLabel->setText(std::to_string(WholeLevels(float(bonus))));
  Character* hero = OwnedHero(WeponSelectCharacterIndex);
  // The sum over the hero comes from his computed stats, not from this weapon, and is 0 for a hero
  // who isn't owned or has no Tag.
  BigIntegerExtend total = hero && hero->Tag ? hero->Tag->GameStats()[App::Enum::STATS::TRANSCENDENCE_LV_UP] : 0;
  totalBonusLvLabel->setText(std::to_string(WholeLevels(total.ToOrigin().ToFloat())));
}
