#include "game/characters/team/QX_TeamLevelUp_Characters.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/team/QX_TeamLevelUp.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/TabItemList.h"

REGISTER_COMPONENT(QX_TeamLevelUp_Characters);
REGISTER_COMPONENT(QX_TeamLevelUp_LeftUnit);

using enum GameEventType;
using Steps = LevelUpPrice::Steps;

// --- a figure --------------------------------------------------------------------------------------------------------

void QX_TeamLevelUp_Characters::SetData(int index, Vec3 position, int character, bool isNumbered,
                                        BasePanel& parentPanel) {
  node().setPosition(position);
  levelUp->stop();
  Ani->play("ani.idle");
  Character* hero = Account::Inst ? Account::Inst->characters->TryGetValue(character) : nullptr;
  CurrentPc = hero ? character : -1;
  PositionNum->node().setActive(!hero && isNumbered);
  if (isNumbered) PositionNum->setPicture(std::to_string(index + 1));
  if (hero)
    IconCharacters->SetSkeletonAni(parentPanel, *hero);
  else
    IconCharacters->HideSkeletonAni();
}

void QX_TeamLevelUp_Characters::HandleGameEvent(GameEvent& ge) {
  if (CurrentPc < 0 || ge.ReadInt() != CurrentPc) return;
  levelUp->play();
  Ani->play("ani.Upgrade", true);
}

void QX_TeamLevelUp_Characters::ChildUnregisterGameEvent() {
  IconCharacters->HideSkeletonAni();
  CurrentPc = -1;
}

// --- all of them -----------------------------------------------------------------------------------------------------

void QX_TeamLevelUp_LeftUnit::SetLeftUnitInfo(std::vector<int> party, BasePanel& basepanel) {
  constexpr std::size_t front = 2;  // who stands there guards the others
  std::size_t places = charactersPosition.size();
  for (std::size_t i = 0; i <= places; i++) {
    bool isTouchHero = i == places;
    if (i == charactersList.size()) {
      Node* made = world().part<Templates>().make("UI/UIContent/TeamFigure", &node());
      charactersList.emplace_back(made ? made->get<QX_TeamLevelUp_Characters>() : nullptr);
    }
    auto& figure = charactersList[i];
    if (!figure) continue;
    basepanel.setChildAddPanelDepthControl(figure->node());
    basepanel.setChildAddParticleDepthControl(figure->node());
    basepanel.UpdateEventHandler(*figure);
    Node& place = isTouchHero ? *MainPlayerPostion : *charactersPosition[i];
    int who = isTouchHero ? Excel::CharacterDic::TouchAttackIdx : i < party.size() ? party[i] : -1;
    figure->SetData(int(i), place.position(), who, !isTouchHero, basepanel);
    if (!isTouchHero) figure->SetBottomBGColor(*Color::parse(i < front ? "#7D93BC" : "#00A0FF"));
  }
  UpdateInPartyCount();
}

void QX_TeamLevelUp_LeftUnit::UpdateInPartyCount() {
  if (!HeroesInParty || !Account::Inst) return;
  HeroesInParty->setText(FormatText(LocalizationUI::GetUiText("UI_ETC_353"), Account::Inst->characters->S1_SpawnCount,
                                    Excel::SheetList::Inst->dic_CONST->nChar_Slot_Travel));
}

std::vector<GameEventType> QX_TeamLevelUp_LeftUnit::EventList() { return {CHARACTER_REPOSITION_DATA, GAMEINFO_TAP}; }

void QX_TeamLevelUp_LeftUnit::HandleGameEvent(GameEvent& ge) {
  if (ge == CHARACTER_REPOSITION_DATA) return UpdateInPartyCount();
  auto show = [](Steps steps) {
    GameEventSubject::SendGameEvent(CHARACTER_CHANGE_LEVELUP_TYPE, int(steps));
    GameEventSubject::SendGameEvent(CHARACTER_TOGGLE_LEVELUP, true);
  };
  switch (TabItemList(ge.ReadInt())) {
    case TabItemList::TeamLevelUp:
      return show(Steps::Basic);
    case TabItemList::TeamLevelUp_Level:
      return show(Steps::Level);
    case TabItemList::TeamLevelUp_Max:
      return show(Steps::Max);
    case TabItemList::TeamLevelUp_Ticket:
      GameEventSubject::SendGameEvent(CHARACTER_TOGGLE_LEVELUP, false);
      return;
    default:
      return;
  }
}
