/*
 * Draws one stone card from its table row and the player's stock, and handles its clicks.
 * Selecting goes through an event rather than directly: the clicked card sends its stone ID, and
 * each card that receives it compares the ID with its own, so the old highlight goes as the new
 * one appears.
 */
#include "game/characters/weapons/conversion/QX_Item_WeaponConversion.h"

#include "game/account/Account.h"
#include "game/characters/collections/weapons/StoneInven.h"
#include "game/characters/weapons/QX_Game_InfoWeapon.h"
#include "game/characters/weapons/synthesis/QX_SynthesisPanel.h"
#include "game/core/MyExtensions.h"
#include "game/tables/sheets/Display.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_Item_WeaponConversion);

using App::Enum::WEAPON_GRADE;

void QX_Item_WeaponConversion::Set(const Excel::Stone* stone, TabItemList, bool isSelected) {
  // Stored before anything else because setNewUIPanel reads it. With null the card keeps its old
  // look, but its clicks do nothing.
  _stoneSheetData = stone;
  if (!stone) return;
  MyExtensions::SetNewImg(*Icon, *stone);
  if (Name) Name->setText(stone->Name);
  auto text = QX_Game_InfoWeapon::SetGradeTextColor(WEAPON_GRADE(stone->Grade));
  auto ground = QX_Game_InfoWeapon::SetGradeBGColor(WEAPON_GRADE(stone->Grade));
  if (GradeWidget && text) GradeWidget->setColor(*text);
  if (GradeBGWidget && ground) GradeBGWidget->setColor(*ground);
  setNewUIPanel(isSelected);
  stars->Show(stone->Grade);

  int held = Account::Inst->stoneInven->GetHaveCount(stone->ID);
  int needed = Account::Inst->stoneInven->GetSyntheticNeedCount(stone->ID);
  // A need of 0 means there is nothing to make from this stone, so it never counts as enough.
  bool isEnough = needed > 0 && held >= needed;
  // With 3 held and 5 needed the bar stands at 0.6. Without a need it is full as soon as one stone
  // is held, and empty at none.
  UpGuage->setAmount(needed > 0 ? float(held) / float(needed) : held > 0 ? 1.f : 0.f);
  UpGuage->setColor(isEnough ? Color{0, 1, 124 / 255.f, 1} : Color{0, 162 / 255.f, 95 / 255.f, 1});
  IconUpgrade->node().setActive(isEnough);
  MyExtensions::SetTextInRow(*HaveCount, std::to_string(held));
  MyExtensions::SetTextInRow(*NeedCount, needed > 0 ? fmt::format("/{}", needed) : "");
}

void QX_Item_WeaponConversion::SetSelectBg(bool isSimple) {
  Bg_Select->setActive(!isSimple);
  Bg_Select_Simple->setActive(isSimple);
}

void QX_Item_WeaponConversion::setNewUIPanel(bool isSelected) {
  Bg_Select->setActive(isSelected);
  // The synthesis button is touched only on selection, and it may be absent from the card's
  // layout.
  if (!isSelected || !SyntheBtn || !_stoneSheetData) return;
  StoneInven& stones = *Account::Inst->stoneInven;
  // One held stone is enough to show the button; the full amount is not required here, unlike for
  // the upgrade icon.
  SyntheBtn->setActive(stones.GetHaveCount(_stoneSheetData->ID) > 0 &&
                       stones.GetSyntheticNeedCount(_stoneSheetData->ID) > 0);
}

void QX_Item_WeaponConversion::OnClicK_SelectWeapon() {
  if (_stoneSheetData)
    GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_CONVESTONE_SELECT_LIST, _stoneSheetData->ID);
}

void QX_Item_WeaponConversion::OnClick_SyntheWeapon() {
  if (_stoneSheetData)
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_SynthesisPanel,
                            {QX_SynthesisPanel::InitData{QX_SynthesisPanel::ItemType::ConveSton, _stoneSheetData->ID}});
}

void QX_Item_WeaponConversion::HandleGameEvent(GameEvent& ge) {
  setNewUIPanel(_stoneSheetData && ge.ReadInt() == _stoneSheetData->ID);
}
