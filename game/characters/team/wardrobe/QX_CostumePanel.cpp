/*
 * Fills the wardrobe's strip with one cell for each hero that is no barricade, and picks the hero
 * that it opens on. InitChild builds the cells on its first call only, settles
 * LastSelectCharacter, scrolls to that hero's cell and then announces him with
 * CHARACTER_SELECT_BOTTOM_LIST. The cells listen to the same event: they refresh themselves and
 * the chosen one takes the select colour. A click on a cell sends it as well, and so the panel's
 * own choice follows the clicks.
 */
#include "game/characters/team/wardrobe/QX_CostumePanel.h"

#include <limits>

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/battle/units/UnitKinds.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/quests/GuideQuestControl.h"
#include "game/quests/guide/GuideMove.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_CostumeUnit);
REGISTER_COMPONENT(QX_CostumePanel);

using Excel::CharacterDic;
using enum GameEventType;

// --- a hero in the strip ---------------------------------------------------------------------------------------------

namespace {

constexpr Color locked{114 / 255.f, 114 / 255.f, 114 / 255.f, 1};

/// The strip is sorted by these names: who has no place in the party, the touch hero, the party, and who is still away.
std::string OrderOf(const Excel::Character& desc, const Character* owned) {
  // The first digit parts owned heroes from the rest. Among the owned, place -1 gives "0_-1", and
  // the minus sorts before digits, so heroes outside the party lead. The touch hero's run of zeros
  // puts him before party place 00.
  if (!owned) return fmt::format("1_0000_{}", desc.ID);
  if (desc.ID == CharacterDic::TouchAttackIdx) return fmt::format("0_00__000000_{:05}", desc.ID);
  std::vector<int> party = MainBattle::isOnInst() ? MainBattle::Inst->CreateUnitList() : std::vector<int>();
  auto found = std::ranges::find(party, desc.ID);
  int place = found == party.end() ? -1 : int(found - party.begin());
  // Grade is subtracted so that the higher one sorts first: grade 5 gives 999994 and grade 3 gives
  // 999996. Within the party the place has decided already.
  return fmt::format("0_{:02}__{}_{:05}", place, 999999 - owned->Grade(), desc.ID);
}

}  // namespace

int QX_CostumeUnit::Hero() const { return desc ? desc->ID : -1; }

void QX_CostumeUnit::SetFrame(Color color) { Select_L->setColor(color), Select_R->setColor(color); }

bool QX_CostumeUnit::SetCharacterIndex(const Excel::Character& row) {
  // Only the address of the row is kept, so the table must outlive the cell.
  desc = &row;
  Character* owned = Account::isSetInst() ? Account::Inst->characters->TryGetValue(row.ID) : nullptr;
  SetFrame(owned ? enableColor : disableColor);
  lockBgObj->setActive(!owned);
  MyExtensions::SetNewImg(*iconSprite, "Atlas/Portrait01/Face01", row.CharacterIcon_m);
  iconSprite->setColor(owned ? Color::white() : locked);
  Bg_Quality->node().setActive(owned);
  NumLabel->node().setActive(owned);
  if (owned) {
    MyExtensions::AttackTypeToRingColor(*Bg_Quality, row.AttackType);
    NumLabel->setText(std::to_string(owned->Grade()));
  }
  node().rename(OrderOf(row, owned));
  return owned;
}

void QX_CostumeUnit::OnClick() {
  if (desc) GameEventSubject::SendGameEvent(CHARACTER_SELECT_BOTTOM_LIST, desc->ID);
}

void QX_CostumeUnit::HandleGameEvent(GameEvent& ge) {
  if (!desc) return;
  // This puts back the plain frame colour of every cell, so it has to run before the chosen one is
  // marked. The other way round the mark would be lost at once.
  SetCharacterIndex(*desc);  // he may have been bought meanwhile
  if (ge.ReadInt() == desc->ID) SetFrame(selectColor);
}

// --- the panel -------------------------------------------------------------------------------------------------------

void QX_CostumePanel::MakeUnits() {
  if (!Excel::SheetList::Inst) return;
  for (auto& row : Excel::SheetList::Inst->dic_Character->Values()) {
    if (UNIT_TYPE(row.CharType) == UNIT_TYPE::Barricade) continue;
    Node* made = world().part<Templates>().make("UI/UIContent/Item_CostumeUnit", &grid->node());
    auto* unit = made ? made->get<QX_CostumeUnit>() : nullptr;
    if (!unit) continue;
    units.emplace_back(unit);
    // The first owned hero in table order becomes the choice as long as there is none.
    if (unit->SetCharacterIndex(row) && LastSelectCharacter < 0) LastSelectCharacter = row.ID;
    UpdateEventHandler(*unit);
  }
}

/// The last that came counts. At the first look after a start all of them seem new: then it has to be somebody who
/// fights.
int QX_CostumePanel::WhoHasSomethingNew() {
  // The caller must have made sure that there is an account.
  CostumeMap& owned = *Account::Inst->costumeMap;
  const bool isFirstLook = costumesSeen < 0;
  int who = -1, number = 0;
  for (auto& [id, value] : owned) {
    // Relies on new costumes standing at the end of the map's order. With 3 seen and 5 owned, the
    // first three are skipped and the last two looked at. At -1 nothing is skipped.
    if (number++ < costumesSeen) continue;
    auto* costume = Excel::SheetList::Inst->dic_Costume->TryGetValue(id);
    Character* hero = costume ? Account::Inst->characters->TryGetValue(costume->Character) : nullptr;
    // A costume that the hero wears already is no news. As who is overwritten, the last match
    // wins.
    if (hero && hero->costume != id && (hero->pos >= 0 || !isFirstLook)) who = hero->ID;
  }
  costumesSeen = owned.Count();
  return who;
}

/// The chosen hero is in sight.
void QX_CostumePanel::Reposition() {
  grid->arrange();
  scrollView->invalidateBounds();
  scrollView->resetPosition();
  const Node* his = nullptr;
  float top = std::numeric_limits<float>::lowest();
  for (auto& unit : units) {
    if (!unit) continue;
    top = std::max(top, unit->node().position().y);
    if (unit->Hero() == LastSelectCharacter) his = &unit->node();
  }
  if (!his) return;
  // The view stands at its top here, so the way to go is the distance from the highest cell: with
  // top at 0 and his cell at -300 it moves by 300. The next line pulls it back where that leads
  // past the end.
  scrollView->moveRelative({0, top - his->position().y});
  scrollView->restrictWithinBounds(true);
}

Routine QX_CostumePanel::RepositionLater() {
  co_await seconds(0.1f);
  Reposition();
}

void QX_CostumePanel::InitChild(const PanelData& data) {
  if (!std::exchange(FirstCall, true)) MakeUnits();
  int asked = data.Get<int>(0, -1);
  // The search runs even if a hero was asked for, because it also marks the costumes as seen.
  // Otherwise they would still count as new at the next opening.
  if (int dressed = Account::isSetInst() ? WhoHasSomethingNew() : -1; asked < 0) asked = dressed;
  // An id that the table doesn't know, such as -1 for nobody, leaves the earlier choice as it is.
  if (Excel::SheetList::Inst && Excel::SheetList::Inst->dic_Character->ContainsKey(asked)) LastSelectCharacter = asked;
  Reposition();
  start(RepositionLater());
  TabList->SetTabNameData(TabItemList::CostumePanel);
  if (!Account::isSetInst()) return;
  GameEventSubject::SendGameEvent(CHARACTER_SELECT_BOTTOM_LIST, LastSelectCharacter);
  Account::Inst->GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_029, 1, 0);
  TellGuide(GuideMove::Character);
}
