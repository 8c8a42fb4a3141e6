/*
 * Lists the looks of a hero as tiles and announces which one is chosen. ShowLooks fills the tiles,
 * reusing earlier ones, and then sends COSTUME_SELECT; a press on a tile sends the same event
 * through SendClick. Tiles answer it with their colour, and the list remembers the look for that
 * hero. For other events the list takes the first number as a hero and shows his looks.
 */
#include "game/characters/team/wardrobe/QX_CostumeList.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/characters/team/wardrobe/CostumeState.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/shop/assetbar/QX_PriceAssetUpdate.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/BasePanel.h"

REGISTER_COMPONENT(QX_CostumeItem);
REGISTER_COMPONENT(QX_CostumeList);

using enum GameEventType;

// --- a look ----------------------------------------------------------------------------------------------------------

int QX_CostumeItem::Id() const { return costumeIdx ? costumeIdx->Costume_ID : CostumeState::baseLook; }

// Returns whether this look is the worn one, from which ShowLooks picks the look to start with.
bool QX_CostumeItem::SetCostumeItem(int hero, const Excel::Costume* costume) {
  auto* row = Excel::SheetList::Inst->dic_Character->TryGetValue(hero);
  CostumeName->setText(!row ? "" : costume ? std::string(costume->Name) : std::string(row->Name));
  sprite->node().setActive(row);
  if (!row) return false;
  isHide = false, charIdx = hero, costumeIdx = costume;
  MyExtensions::SetNewImg(*sprite, costume, hero);
  SelectSprite->setColor(NomalColor);

  CostumeState state = CostumeState::Of(hero, costume);
  using enum CostumeState::Kind;
  bool hasPrice = state.kind == price;
  // The icon shows only if there is a price and a picture was found for its currency.
  PriceIcon->node().setActive(hasPrice && QX_PriceAssetUpdate::AssetSpriteName(state.currency, *PriceIcon));
  PriceText->setText(hasPrice ? state.CostText()
                              : LocalizationUI::GetUiText(state.kind == worn     ? "UI_COSTUME_001"
                                                          : state.kind == owned  ? "UI_COSTUME_003"
                                                          : state.kind == noSale ? "NotForSale"
                                                                                 : "UI_COSTUME_005"));
  // A reused tile may still have the narrowed size of its last text, so the natural size is
  // restored before measuring. A text 150 wide is then cut to 131, one of 90 stays, and the table
  // is arranged with the final width.
  PriceText->setNaturalSize();
  constexpr float room = 131;
  if (Vec2 size = PriceText->size(); size.x > room) PriceText->setSize({room, size.y});
  TableObj->arrange();
  return state.kind == worn;
}

void QX_CostumeItem::HideObject() {
  // The tile stays in the pool, so isHide makes it ignore events. Clearing isClicked lets it take
  // presses when it returns, whatever became of a SendClick under way.
  isHide = true, isClicked = false;
  node().setActive(false);
}

void QX_CostumeItem::HandleGameEvent(GameEvent& ge) {
  if (isHide) return;
  // Only the costume number is compared; the hero that follows is not read, as the visible tiles
  // belong to one hero.
  Color color = ge.ReadInt() == Id() ? SelectColor : NomalColor;
  SelectSprite->setColor(color), PriceText->setColor(color);
}

void QX_CostumeItem::OnClick() {
  // exchange returns the old value, so the first press starts the routine and more presses before
  // it has run are dropped.
  if (!std::exchange(isClicked, true)) start(SendClick());
}

Routine QX_CostumeItem::SendClick() {
  co_await nextFrame();
  // Cleared before sending, so that handlers which refill this tile find it ready for the next
  // press.
  isClicked = false;
  GameEventSubject::SendGameEvent(COSTUME_SELECT, Id(), charIdx);
}

// --- all looks of a hero ---------------------------------------------------------------------------------------------

QX_CostumeItem* QX_CostumeList::CreateItem(std::size_t index) {
  // An index equal to the number of tiles asks for a further one; smaller ones take a tile from
  // before.
  if (index == createItemlist.size()) {
    Node* made = world().part<Templates>().make("UI/UIContent/Item_Costume", &grid->node());
    auto* item = made ? made->get<QX_CostumeItem>() : nullptr;
    if (!item) return nullptr;
    createItemlist.emplace_back(item);
    parentPanel->UpdateEventHandler(*item);
  }
  createItemlist[index]->node().setActive(true);
  return createItemlist[index].get();
}

void QX_CostumeList::ShowLooks(int hero) {
  std::size_t count = 0;
  int worn = CostumeState::baseLook;
  // The result is not needed, since worn already starts as the base look.
  if (auto* item = CreateItem(count++)) item->SetCostumeItem(hero, nullptr);
  for (auto& costume : Excel::SheetList::Inst->dic_Costume->Values()) {
    if (costume.Character != hero) continue;
    auto* item = CreateItem(count++);
    if (item && item->SetCostumeItem(hero, &costume)) worn = costume.Costume_ID;
  }
  // If the last hero filled five tiles and this one has three looks, tiles 3 and 4 are hidden.
  for (std::size_t i = count; i < createItemlist.size(); i++) createItemlist[i]->HideObject();
  grid->arrange();
  scrollView->invalidateBounds();
  scrollView->resetPosition();
  auto last = lastSelectCaracterSkin.find(hero);
  // The look last tried on for this hero goes before the one he wears. The event is sent only now
  // because the tiles have to know their looks to colour the right one.
  GameEventSubject::SendGameEvent(COSTUME_SELECT, last == lastSelectCaracterSkin.end() ? worn : last->second, hero);
}

void QX_CostumeList::HandleGameEvent(GameEvent& ge) {
  if (!Account::isSetInst()) return;
  // In COSTUME_SELECT this is the costume and the hero comes next; in the other case it is the
  // hero himself.
  int first = ge.ReadInt();
  if (ge == COSTUME_SELECT)
    lastSelectCaracterSkin[ge.ReadInt()] = first;
  else
    ShowLooks(first);
}
