/*
 * Runs a page with a strip of hero portraits and a row of tabs, and tells the tab's page by events
 * whom to show. InitChild settles the tab and, if asked, the hero, then sends GAMEINFO_TAP, which
 * the panel also listens to. ShowTab answers it, builds the strip on the first tab that needs it
 * and announces a hero with CHARACTER_SELECT_BOTTOM_LIST. TapItem and LastSelectItem are the
 * shared state, so both have to be settled before that announcement. A portrait's info event takes
 * its own path to the tooltip, and other events go on to QX_TeamList.
 */
#include "game/characters/details/QX_GameInfoPanel.h"

#include "engine/widgets/Panel.h"
#include "game/account/Account.h"
#include "game/battle/units/UnitKinds.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/team/QX_TeamLevelUp.h"
#include "game/core/Game.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/quests/guide/GuideMove.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_ToolTip.h"

REGISTER_COMPONENT(QX_GameInfoPanel);

using Excel::CharacterDic;
using Excel::SheetList;
using enum GameEventType;
using enum TabItemList;

namespace {

// TapItem is static and outlives a closed panel, so it takes this block to put it back to the
// character tab.
FORGET([] { QX_GameInfoPanel::TapItem = Upgrade_Character; });

bool IsOwned(int id) { return Account::Inst->characters->ContainsKey(id); }
bool IsOfWeapons(TabItemList tab) { return tab == Upgrade_Weapon || tab == Upgrade_WeaponConversion; }

}  // namespace

QX_GameInfoPanel::QX_GameInfoPanel() {
  EventTypeList = {GAMEINFO_TAP, CHARACTER_SELECT_BOTTOM_LIST, SHOW_CHARATER_BOTTOM_INFO};
}

void QX_GameInfoPanel::InitChild(const PanelData& data) {
  if (!Account::Inst || !SheetList::Inst) return;
  if (Account::Inst->characters->Count())
    TabList->SetNewTapList({Upgrade_Character, Upgrade_CharacterAbility, Upgrade_Weapon, Upgrade_WeaponConversion,
                            Upgrade_MemorialList, Upgrade_AccessoryList, Upgrade_PartyPassive});
  // Without a first argument the tab that showed last opens again. The touch hero is selected
  // before the tab is announced, because ShowTab sends LastSelectItem on to the pages.
  TapItem = data.Get<TabItemList>(0, TapItem);
  if (TapItem == Upgrade_Character && data.Get<bool>(1)) Select(CharacterDic::TouchAttackIdx);
  toolTip->node().setActive(false);
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(TapItem));
  TellGuide(GuideMove::Upgrade);
}

void QX_GameInfoPanel::ChildHandleGameEvent(GameEvent& ge) {
  if (ge == GAMEINFO_TAP)
    ShowTab(TabItemList(ge.ReadInt()));
  else if (ge == SHOW_CHARATER_BOTTOM_INFO)
    ShowInfo(ge);
  else
    QX_TeamList::ChildHandleGameEvent(ge);
}

void QX_GameInfoPanel::ShowTab(TabItemList tab) {
  toolTip->node().setActive(false);
  // Set before the strip is built, since building the touch hero's portrait reads TapItem through
  // IsOfWeapons.
  TapItem = tab;
  switch (tab) {
    case Upgrade_Weapon:
    case Upgrade_WeaponConversion: {
      BottomBG->setActive(true);
      // WithoutTouchHero may only name a hero without selecting him, so the touch hero can still
      // be the selection here; the next line then makes the change.
      int candidate = SetTeamItemListSetting(QX_TeamLevelUp::Party(), true);
      if (LastSelectItem < 0 || LastSelectItem == CharacterDic::TouchAttackIdx) Select(candidate);
      break;
    }
    case Upgrade_Character:
    case Upgrade_Relics:
    case Upgrade_CharacterAbility:
      BottomBG->setActive(true);
      SetTeamItemListSetting(QX_TeamLevelUp::Party(), false);
      break;
    case Upgrade_MemorialList:
    case Upgrade_PartyPassive:
    case Upgrade_AccessoryList:
      BottomBG->setActive(false);
      GameEventSubject::SendGameEvent(CHARACTER_SELECT_BOTTOM_LIST, CharacterDic::TouchAttackIdx);
      return;
    default:
      return;
  }
  stripGrid->reposition();  // the touch hero comes and goes with the tab
  GameEventSubject::SendGameEvent(CHARACTER_SELECT_BOTTOM_LIST, LastSelectItem);
}

void QX_GameInfoPanel::ShowInfo(GameEvent& ge) {
  constexpr float above = 50, mostAside = 490;  // it stays on the page, also above the last portrait
  // The values are read in the order the event carries them: the id, then x, then y.
  int id = ge.ReadInt();
  float x = ge.ReadFloat(), y = ge.ReadFloat();
  Node& tip = toolTip->node();
  // The tip goes active before toolTip->ShowInfo starts its timer: enabled() stops that timer, so
  // waking the tip afterwards could leave it standing.
  tip.setActive(true);
  if (auto* panel = tip.get<engine::Panel>()) panel->order = currentDepth() + 2;  // the hero's figure stands at + 1
  tip.setWorldPosition({x, y, tip.worldPosition().z});
  Vec3 at = tip.position();
  // The clamp works in local units, after the world position is set: a portrait at local x 600
  // puts the tip at 490, one at 200 leaves it at 200, and y grows by 50 in both cases.
  tip.setPosition({std::clamp(at.x, -mostAside, mostAside), at.y + above, at.z});
  toolTip->ShowInfo(id);
}

// --- the strip -------------------------------------------------------------------------------------------------------

int QX_GameInfoPanel::SetTeamItemListSetting(const std::vector<int>& CreateUnitList, bool withOutCar) {
  // Portraits are made only while updateList is empty, and they share one copy of the party.
  if (updateList.empty()) {
    auto party = std::make_shared<std::vector<int>>(CreateUnitList);
    auto add = [&](int id) {
      QX_TeamSetting_Item* portrait = CreatepartiItem(stripGrid->node());
      if (!portrait) return;
      updateList.emplace_back(portrait);
      portrait->UpdateCharacterPosition(party, id, false, battleType);
      portrait->UpdateAllInfo();
      portrait->OnInfoBtn();
      // The first owned hero becomes the selection if there is none yet. The touch hero is added
      // first, so he wins if he is owned.
      if (LastSelectItem < 0 && portrait->isHave()) Select(id);
      if (id == CharacterDic::TouchAttackIdx) portrait->node().setActive(!IsOfWeapons(TapItem));
    };
    const CharacterDic& heroes = *SheetList::Inst->dic_Character;
    if (heroes.TryGetValue(CharacterDic::TouchAttackIdx)) add(CharacterDic::TouchAttackIdx);
    for (auto& row : heroes.Values())
      if (UNIT_TYPE(row.CharType) == UNIT_TYPE::Normal) add(row.ID);
    start(ScrollResetor());
  }
  return withOutCar ? WithoutTouchHero() : LastSelectItem;
}

/// The selection, or who comes in place of the touch hero: the first of the strip, so that nobody spends what he has on
/// a hero who does not fight.
int QX_GameInfoPanel::WithoutTouchHero() {
  // The order of choice: a selection other than the touch hero, then TouchAttackExcludeIndex if
  // the table has it, then the first owned hero of the party, then the first owned normal hero of
  // the table. If none is found, the touch hero stays.
  const CharacterDic& heroes = *SheetList::Inst->dic_Character;
  if (LastSelectItem != CharacterDic::TouchAttackIdx) return LastSelectItem;
  if (heroes.TryGetValue(TouchAttackExcludeIndex)) return TouchAttackExcludeIndex;
  for (int id : QX_TeamLevelUp::Party())
    if (id >= 0 && IsOwned(id)) {
      Select(id);
      return id;
    }
  for (auto& row : heroes.Values())
    if (UNIT_TYPE(row.CharType) == UNIT_TYPE::Normal && IsOwned(row.ID)) {
      Select(row.ID);
      break;
    }
  return LastSelectItem;
}

void QX_GameInfoPanel::ShowWhoIsBehind(const Character& behind) {
  auto his = std::ranges::find_if(updateList, [&](auto& one) { return one && one->Shown() == behind.ID; });
  if (his == updateList.end()) return;
  // The view goes back to its start first, because moveRelative counts from where it stands: a
  // portrait at x 800 then needs a move of -800. restrictWithinBounds takes back whatever would
  // run past the end of the strip.
  stripView->resetPosition();
  stripView->moveRelative({-(*his)->node().position().x, 0});
  stripView->restrictWithinBounds(true);
  start(Explain(*his, FormatText(LocalizationUI::GetUiText("LevelUpButtonText_LOCK_WHY"), behind.PlayerSheet()->Name)));
}

/// The strip moves first.
Routine QX_GameInfoPanel::Explain(Ref<QX_TeamSetting_Item> portrait, std::string text) {
  // The world position is read a frame after the move, and by then the portrait may be gone, hence
  // the check.
  co_await nextFrame();
  if (portrait) whyNot = QX_ToolTip::SetUpdateToolTIpData(std::move(text), portrait->node().worldPosition(), true);
}

Routine QX_GameInfoPanel::ScrollResetor() {
  for (int i = 0; i < 2; i++) {
    // Arranging comes first, so that the bounds are worked out anew from the portraits' new places
    // before the view returns to its start. The second round does the same one frame later.
    stripGrid->arrange();
    stripView->invalidateBounds();
    stripView->resetPosition();
    co_await nextFrame();
  }
}
