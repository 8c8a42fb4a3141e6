/*
 * Shows the rows in which heroes rise, beside the party that fights, and keeps both in step with
 * changes of the party. InitChild builds the rows, draws the party and then announces the tab,
 * which comes back as an event and sets currentTab. A changed party is stored first, then drawn,
 * then announced with CHARACTER_REPOSITION_SET. Scrolling to a hero is spread over several frames,
 * because the list has to be laid out first. The rules of the current battle decide which of the
 * two party views is used.
 */
#include "game/characters/team/QX_TeamLevelUp.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/battle/MainBattle.h"
#include "game/battle/units/UnitKinds.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/quests/guide/GuideMove.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/LevelLimits.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_TeamLevelUp);

using enum GameEventType;
using enum TabItemList;

QX_TeamLevelUp::QX_TeamLevelUp() {
  EventTypeList = {CHARACTER_REPOSITION_DATA, CHARACTER_REPOSITION_SET, GAMEINFO_TAP};
}

std::vector<int> QX_TeamLevelUp::Party() {
  return MainBattle::isOnInst() ? MainBattle::Inst->CreateUnitList() : std::vector<int>();
}

// Rows are made one at a time, so the index may be at most the number there is. A row that could
// not be made stays as an empty entry, which keeps the later indices right and is not tried again.
QX_TeamLevelUp_Upgrade* QX_TeamLevelUp::Row(std::size_t index) {
  if (index == levelUpList.size()) {
    Node* made = world().part<Templates>().make("UI/UIContent/Item_LevelUp", &gridControl->node());
    levelUpList.emplace_back(made ? made->get<QX_TeamLevelUp_Upgrade>() : nullptr);
  }
  return levelUpList[index].get();
}

void QX_TeamLevelUp::InitChild(const PanelData& data) {
  bool lends = BattleRules::Now().partyLends;
  placementBtn->setActive(!lends);
  leftUnitSeason1->node().setActive(!lends);
  leftUnitSeason2->node().setActive(lends);
  AirAttackInfoObj->setActive(!lends);
  if (!Account::Inst || !Excel::SheetList::Inst) return;
  TellGuide(GuideMove::TeamSet);
  TabList->SetNewTapList({TeamLevelUp_Auto, TeamLevelUp, TeamLevelUp_Level, TeamLevelUp_Max, TeamLevelUp_Ticket});
  TopUnit->UpdateCharacterPosition(UNIT_TYPE::Car);
  TopUnit->ChildUpdateAllInfo();
  const Excel::CONSTDic& constants = *Excel::SheetList::Inst->dic_CONST;
  // The rows have to exist and be registered before the tab is announced below, or they would miss
  // it.
  MakeRows(lends ? constants.nChar_Slot_Travel_S2 : constants.nChar_Slot_Travel);
  ShowParty();
  start(ResetPosition());
  // Without a tab in the data, the one from the last visit stays.
  currentTab = data.Get<TabItemList>(0, currentTab);
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(currentTab));
  start(LeadToWhoMatters(data.Get<bool>(1, false)));
}

// Rows are reused from the front: with 5 places and 30 normal heroes, 0 to 4 belong to the places
// and 5 to 34 to the heroes. A place row has no hero of its own, and a hero row has no place.
void QX_TeamLevelUp::MakeRows(int places) {
  constexpr int nobody = -1;
  std::size_t next = 0;
  auto add = [&](int place, int hero) {
    QX_TeamLevelUp_Upgrade* row = Row(next++);
    if (!row) return;
    row->UpdateCharacterPosition(UNIT_TYPE::Normal, place, hero);
    setChildAddPanelDepthControl(row->node());
    UpdateEventHandler(*row);
    setChildAddParticleDepthControl(row->node());
  };
  for (int place = 0; place < places; place++) add(place, nobody);
  for (auto& hero : Excel::SheetList::Inst->dic_Character->Values())
    if (UNIT_TYPE(hero.CharType) == UNIT_TYPE::Normal) add(nobody, hero.ID);
  // The other road may have more places: its last rows belong to nobody now.
  for (; next < levelUpList.size(); next++)
    if (auto& row = levelUpList[next]) {
      row->UpdateCharacterPosition(UNIT_TYPE::Normal, nobody, nobody);
      row->ChildUpdateAllInfo();
    }
}

void QX_TeamLevelUp::ShowParty() {
  if (BattleRules::Now().partyLends)
    leftUnitSeason2->SetLeftUnitInfo(Account::Inst->characters->S2_SpawnPosition, *this);
  else
    leftUnitSeason1->SetLeftUnitInfo(Party(), *this);
}

/// Somebody may have joined while this was open. His row has to know the tab.
Routine QX_TeamLevelUp::ShowNewcomer() {
  co_await nextFrame();
  ShowParty();
  gridControl->arrange();
  GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(currentTab));
}

// Two passes a frame apart, so that what the rows change during the first frame is laid out as
// well.
Routine QX_TeamLevelUp::ResetPosition() {
  for (int i = 0; i < 2; i++) {
    gridControl->arrange();
    scrollView->invalidateBounds();
    scrollView->resetPosition();
    co_await nextFrame();
  }
}

/// Whoever holds the others up may stand far below, and so may the hero for whom the guide has sent the player here.
/// The list lies in its place only some frames later.
Routine QX_TeamLevelUp::LeadToWhoMatters(bool isByGuide) {
  // ResetPosition scrolls to the top now and again a frame later. Moving the list before that
  // would be undone.
  for (int i = 0; i < 3; i++) co_await nextFrame();
  const Character* behind = currentTab == TeamLevelUp_Auto ? WhoHoldsUpTheSwitches() : nullptr;
  // The first member of the party who is held up decides. Empty places are not found in the roster
  // and drop out. On the automatic tab this loop changes nothing.
  for (int id : Party())
    if (const Character* hero = Account::Inst->characters->TryGetValue(id);
        hero && currentTab != TeamLevelUp_Auto && !behind)
      behind = WhoIsBehindInLevel(hero->Level);
  // Somebody who holds up others goes before the hero of the guide, for whom 0 means nobody.
  if (behind)
    ShowWhoIsBehind(*behind);
  else if (int hero = isByGuide ? HeroOfGuide() : 0)
    BringIntoSight(hero);
}

void QX_TeamLevelUp::ShowWhoIsBehind(const Character& behind) {
  if (QX_TeamLevelUp_Upgrade* his = BringIntoSight(behind.ID)) start(Explain(his));
}

// A hero can have a row by place and one of his own; only active rows count, and the last match
// wins over the one on top.
QX_TeamLevelUp_Upgrade* QX_TeamLevelUp::BringIntoSight(int hero) {
  QX_TeamLevelUp_Upgrade* his = TopUnit->Shown() == hero ? TopUnit.get() : nullptr;
  for (auto& row : levelUpList)
    if (row && row->node().active() && row->Shown() == hero) his = row.get();
  if (!his) return nullptr;
  // Starting from the top makes the distance absolute: with the top unit at 0 and his row at -600,
  // the list moves by 600. The bounds then keep the last rows from being pulled too far up.
  scrollView->resetPosition();
  scrollView->moveRelative({0, TopUnit->node().position().y - his->node().position().y});
  scrollView->restrictWithinBounds(true);
  return his;
}

/// The list moves first.
Routine QX_TeamLevelUp::Explain(Ref<QX_TeamLevelUp_Upgrade> row) {
  co_await nextFrame();
  // The row may have been destroyed during the frame, so it is checked again.
  if (row) explanation = row->ExplainHold();
}

void QX_TeamLevelUp::CloseExplanation() {
  if (explanation && explanation->IsOpen()) explanation->EndPanel();
  explanation.reset();
}

void QX_TeamLevelUp::ChildHandleGameEvent(GameEvent& ge) {
  if (ge == GAMEINFO_TAP) {
    CloseExplanation();
    // A tab that this list does not have leaves currentTab alone, but the bubble has been closed
    // by then.
    if (auto tab = TabItemList(ge.ReadInt()); TabList->isContainsTap(tab)) currentTab = tab;
    holdTip->node().setActive(currentTab == TeamLevelUp || currentTab == TeamLevelUp_Level);  // others buy once
    return;
  }
  if (!Account::Inst) return;
  // This panel sends the event itself after a change and so comes by here too. ShowNewcomer does
  // not send it again, which keeps this from going round in circles.
  if (ge == CHARACTER_REPOSITION_SET) {
    start(ShowNewcomer());
    return void();
  }
  // The party has changed: it is stored, placed on the field, and shown.
  StoreParty();
  ShowParty();
  start(ResetPosition());
  GameEventSubject::SendGameEvent(CHARACTER_REPOSITION_SET);
}

// With a lent party the places come from the view on the left. Otherwise they come from the list
// that OnClick handed out, and without one the stored places stay and are only applied again.
void QX_TeamLevelUp::StoreParty() {
  StringMapCharacter& roster = *Account::Inst->characters;
  if (BattleRules::Now().partyLends) {
    roster.S2_SpawnPosition = leftUnitSeason2->GetBattleUnitPos();
    return roster.UpdateRealSpawnPosition_S2(&leftUnitSeason2->GetAbilityUnitPos());
  }
  // The list is taken out as it is stored, so a later event can't write an old choice over a newer
  // party.
  if (auto chosen = std::exchange(party, nullptr)) roster.S1_SpawnPosition = *chosen;
  roster.UpdateRealSpawnPosition_S1();
}

void QX_TeamLevelUp::OnClick() {
  // The screen works on this copy, and the roster keeps its places until the change is reported.
  // The pointer is kept here because StoreParty reads the choice from it.
  party = std::make_shared<std::vector<int>>(Party());
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_TeamSetting, {party, false, int(BattleType::Scenario)});
}

void QX_TeamLevelUp::ViewInfo() { infoObj->setActive(!infoObj->activeSelf()); }
