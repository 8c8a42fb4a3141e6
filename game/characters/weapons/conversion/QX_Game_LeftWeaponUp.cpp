/*
 * Runs the exchange page, where two heroes are put into a "before" and an "after" slot and the
 * cost of trading one weapon for the other is shown. A portrait tap arrives as an event, is turned
 * into a weapon of the chosen tier, and fills or clears a slot. Each change of a slot ends in
 * ViewUpdateConvertPrice, which picks between a hint and the price and announces both heroes to
 * the rest of the screen. Nothing is spent here: the confirm button only opens QX_StoneUpPanel
 * with the four slot values, and the event which that panel sends after an exchange brings the
 * page up to date.
 */
#include "game/characters/weapons/conversion/QX_Game_LeftWeaponUp.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/QX_GameInfoPanel.h"
#include "game/characters/weapons/QX_Game_Weapon.h"
#include "game/characters/weapons/conversion/QX_StoneUpPanel.h"
#include "game/characters/weapons/conversion/WeaponExchange.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_Game_LeftWeaponUp);

using Excel::LanguageEnum;
using Excel::SheetList;
using enum GameEventType;

namespace {

// WeaponOf compares with ==, so this is the one grade that matches, not a lower limit.
constexpr int leastShown = int(App::Enum::WEAPON_GRADE::Legend);
constexpr int belowFirstStar = 16;  // the fine grade before the first legendary one

}  // namespace

std::vector<GameEventType> QX_Game_LeftWeaponUp::EventList() {
  return {CHARACTER_SELECT_BOTTOM_LIST, GAMEINFO_CONVESTONE_SYNTHESIS, GAMEINFO_CONVESTONE_RESULT_WEAPON};
}

void QX_Game_LeftWeaponUp::ChildUpdateAllInfo() {
  // The slots are emptied here already, but the flag stays set so that the next portrait event on
  // this tab resets the page as well.
  _isViewFirstShow = true;
  SelectGradeButton(4);
  EmptySlots();
  ConfirmBtn->SetTopLabel("");
  ConfirmBtn->SetText(LanguageEnum::UI_ETC_436);
  ConfirmBtn->SetEnable(false);
  ConfirmBtn->SetEventDelegate([this] { OnClick_Confirm(); });
}

// Events must reach the page even while it is hidden, because the portrait event is what shows it
// again. The other two events only refresh the slots.
void QX_Game_LeftWeaponUp::HandleGameEvent(GameEvent& ge) {
  bool isMine = QX_GameInfoPanel::TapItem == TabItemList::Upgrade_WeaponConversion;
  if (!isMine) {
    // Zeros tell the listeners that no hero is chosen. The slots themselves keep their values
    // until the tab is entered again, when the flag set below causes the reset.
    GameEventSubject::SendGameEvent(CHARACTER_CONVESTONE_SELECT_WEAPON, 0, 0);
    _isViewFirstShow = true;
    return node().setActive(false);
  }
  if (ge != CHARACTER_SELECT_BOTTOM_LIST) return ViewChangeWeaponGrade();
  node().setActive(true);
  // The first portrait event after entering the tab only opens the page, so its hero is not read.
  // Later ones count as taps.
  if (!std::exchange(_isViewFirstShow, false)) return SetCharacterSelectBottom(ge.ReadInt());
  EmptySlots();
  SelectGradeButton(4);
}

// --- the tier --------------------------------------------------------------------------------------------------------

void QX_Game_LeftWeaponUp::Choose(int star) {
  SelectGradeButton(star);
  ViewChangeWeaponGrade();
}

// Lights one button and sets the tier for later lookups, but leaves the slots alone; Choose
// follows it with a new lookup. A star outside 1 to 4 lights no button and gives tier 0.
void QX_Game_LeftWeaponUp::SelectGradeButton(int star) {
  for (std::size_t i = 0; i < std::min(GradeBtn.size(), GradeLabel.size()); i++) {
    bool isOn = int(i) + 1 == star;
    GradeBtn[i]->setPicture(isOn ? gradeBtnSprNameOn : gradeBtnSprNameOff);
    GradeLabel[i]->setColor(isOn ? Color{28 / 255.f, 34 / 255.f, 56 / 255.f, 1} : Color::white());
    GradeLabel[i]->setOutline(isOn ? Color::white() : Color::black());
    GradeLabel[i]->setText(LocalizationUI::GetUiText(fmt::format("Grade_Legendary_Star{}", i + 1)));
  }
  // Star 1 becomes 17 and star 4 becomes 20, the RealGrade values that WeaponOf looks for.
  // Messages subtract 16 again to show the star.
  _selectRealGrade = star >= 1 && star <= 4 ? belowFirstStar + star : 0;
}

void QX_Game_LeftWeaponUp::ViewChangeWeaponGrade() {
  // Both slots must read as empty before the heroes are chosen again. Otherwise
  // SetCharacterSelectBottom would take each for a second tap and clear it. The "before" hero goes
  // first because the first empty slot is filled first.
  int before = std::exchange(_beforSlotCharIndex, 0), after = std::exchange(_afterSlotCharIndex, 0);
  SetCharacterSelectBottom(before);
  SetCharacterSelectBottom(after);
}

// --- the two heroes --------------------------------------------------------------------------------------------------

/// The weapon of the chosen tier that goes with what the hero holds; 0 when there is none.
int QX_Game_LeftWeaponUp::WeaponOf(int character) const {
  Character* hero = Account::Inst->characters->TryGetValue(character);
  auto& weapons = *SheetList::Inst->dic_Arms;
  auto* held = hero ? weapons.TryGetValue(hero->weapon) : nullptr;
  if (!held) return 0;
  // The first row with the same type as the held weapon wins. The player need not own it; whether
  // the "before" weapon can be given up is checked with the price.
  for (auto& row : weapons.Values())
    if (row.Grade == leastShown && row.Type == held->Type && row.RealGrade == _selectRealGrade) return row.ID;
  return 0;
}

// Works as a toggle: a hero already in a slot is taken out, a new one goes into the first empty
// slot, and a third is ignored while both are full. So one hero can't fill both slots by taps. The
// weapon is looked up first, and a failed lookup returns before any slot changes.
void QX_Game_LeftWeaponUp::SetCharacterSelectBottom(int character) {
  if (character == 0) return;
  int weapon = WeaponOf(character);
  if (weapon < 1)
    return ShowComment(
        FormatText(LocalizationUI::GetUiText(LanguageEnum::UI_ETC_432), _selectRealGrade - belowFirstStar));
  // A weapon can be in the weapon table and still have no conversion row. It is refused here,
  // before it can reach a slot.
  if (std::ranges::none_of(SheetList::Inst->dic_StoneConvert->Values(),
                           [weapon](auto& row) { return row.ArmsID == weapon; })) {
    QX_NoticePanel::ViewPopupPanel(FormatText("Weapon convertion data error. ({0})", weapon));
    return;
  }
  if (character == _beforSlotCharIndex)
    SetWeaponBefor(0, 0);
  else if (character == _afterSlotCharIndex)
    SetWeaponAfter(0, 0);
  else if (_beforSlotCharIndex == 0)
    SetWeaponBefor(character, weapon);
  else if (_afterSlotCharIndex == 0)
    SetWeaponAfter(character, weapon);
}

void QX_Game_LeftWeaponUp::EmptySlots() {
  SetWeaponBefor(0, 0);
  SetWeaponAfter(0, 0);
}

// Weapon 0 or an unknown ID hides the card, which is how an emptied slot disappears.
void QX_Game_LeftWeaponUp::ShowCard(const Ref<QX_Game_Weapon>& card, int character, int weapon, bool isSimple) {
  if (!card) return;
  auto* row = weapon > 0 ? SheetList::Inst->dic_Arms->TryGetValue(weapon) : nullptr;
  card->node().setActive(row);
  if (!row) return;
  card->SetWeapon(character, *row, TabItemList::Upgrade_WeaponConversion, false);
  card->SetSelectBg(isSimple);
  card->SetCharacterIcon(character);
}

void QX_Game_LeftWeaponUp::SetWeaponBefor(int character, int weapon) {
  // Both values must be stored before the price is updated, since ViewUpdateConvertPrice reads
  // them from the fields.
  _beforSlotCharIndex = character;
  _beforSlotWeaponIndex = weapon;
  ShowCard(BeforWeapon, character, weapon, false);
  ViewUpdateConvertPrice();
}

void QX_Game_LeftWeaponUp::SetWeaponAfter(int character, int weapon) {
  _afterSlotCharIndex = character;
  _afterSlotWeaponIndex = weapon;
  ShowCard(AfterWeapon, character, weapon, true);
  ViewUpdateConvertPrice();
}

// --- the price -------------------------------------------------------------------------------------------------------

/// In place of the price, and nothing can be exchanged.
void QX_Game_LeftWeaponUp::ShowComment(std::string text) {
  PriceGroup->setActive(false);
  // The button takes the text first, because the last line moves it into the label and leaves
  // nothing to rely on.
  ConfirmBtn->EnableUnless(text);
  CommentLabel->node().setActive(true);
  CommentLabel->setText(std::move(text));
}

// The cases run from least to most complete: a slot is empty, the pair has no exchange, the weapon
// can't be given up, and last the price. Only the last one enables the button.
void QX_Game_LeftWeaponUp::ViewUpdateConvertPrice() {
  if (_beforSlotCharIndex == 0 || _afterSlotCharIndex == 0) {
    ShowComment("[FFFFFF]" + LocalizationUI::GetUiText(_beforSlotCharIndex == 0 ? LanguageEnum::UI_ETC_425
                                                                                : LanguageEnum::UI_ETC_426));
  } else if (auto exchange = WeaponExchange::Of(_beforSlotWeaponIndex, _afterSlotWeaponIndex); !exchange) {
    // Emptying the slots calls this method again, this time with an empty slot, so it goes no
    // deeper. Those calls send the event themselves, hence the return past the one below.
    return EmptySlots();
  } else if (!WeaponExchange::CanGiveUp(_beforSlotWeaponIndex)) {
    ShowComment(FormatText(LocalizationUI::GetUiText(LanguageEnum::UI_ETC_432), _selectRealGrade - belowFirstStar));
  } else {
    CommentLabel->node().setActive(false);
    PriceGroup->setActive(true);
    // Enabled even when stones or diamonds are short; QX_StoneUpPanel checks those before it takes
    // anything.
    ConfirmBtn->SetEnable(true);
    QX_StoneUpPanel::ShowStones(*exchange, CostLabel);
    MyExtensions::SetNewImg(*CostIcon.at(0), exchange->beforeStone->Atlas_Name_Small,
                            exchange->beforeStone->Stone_Icon_Small);
    MyExtensions::SetNewImg(*CostIcon.at(1), exchange->afterStone->Atlas_Name_Small,
                            exchange->afterStone->Stone_Icon_Small);
  }
  GameEventSubject::SendGameEvent(CHARACTER_CONVESTONE_SELECT_WEAPON, _beforSlotCharIndex, _afterSlotCharIndex);
}

void QX_Game_LeftWeaponUp::OnClick_Confirm() {
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_StoneUpPanel,
                          {QX_StoneUpPanel::InitData{_beforSlotCharIndex, _beforSlotWeaponIndex, _afterSlotCharIndex,
                                                     _afterSlotWeaponIndex}});
}
