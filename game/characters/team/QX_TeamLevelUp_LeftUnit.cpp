#include "game/characters/team/QX_TeamLevelUp_LeftUnit.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/team/LevelUpPrice.h"
#include "game/characters/team/season2/LentStats.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/raid/season/RaidTables.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/TabItemList.h"

REGISTER_COMPONENT(QX_TeamLevelUp_LeftUnit);

using enum GameEventType;
using Steps = LevelUpPrice::Steps;

namespace {

/// `place`: among the heroes, from 0. In front they fight hand to hand.
bool ReachesFlyers(PartyLook look, std::size_t place) {
  constexpr std::size_t front = 2, touchHero = 1;
  if (look != PartyLook::raid) return look == PartyLook::mainStage && place >= front;
  auto* seat = Excel::SheetList::Inst->dic_RaidCharData->TryGetValue(int(place + touchHero) + 1);
  return seat && seat->MeleeType != 1;
}

}  // namespace

QX_TeamLevelUp_Characters* QX_TeamLevelUp_LeftUnit::CreateCharacterControl(std::size_t index, BasePanel& basepanel) {
  if (index == charactersList.size()) {
    Node* made = world().part<Templates>().make("UI/UIContent/TeamFigure", &node());
    charactersList.emplace_back(made ? made->get<QX_TeamLevelUp_Characters>() : nullptr);
    if (charactersList[index]) basepanel.UpdateEventHandler(*charactersList[index]);
  }
  QX_TeamLevelUp_Characters* figure = charactersList[index].get();
  if (!figure) return nullptr;
  figure->node().setActive(true);
  basepanel.setChildAddPanelDepthControl(figure->node());
  basepanel.setChildAddParticleDepthControl(figure->node());
  return figure;
}

void QX_TeamLevelUp_LeftUnit::SetLeftUnitInfo(const std::vector<int>& party, BasePanel& basepanel, PartyLook look) {
  bool hasTouchHero = look != PartyLook::alone && look != PartyLook::lenders;
  auto& places =
      look == PartyLook::alone && !PvPCharactersPosition.empty() ? PvPCharactersPosition : charactersPosition;
  std::size_t shown = places.size() + hasTouchHero;
  for (std::size_t i = 0; i < shown; i++) {
    QX_TeamLevelUp_Characters* figure = CreateCharacterControl(i, basepanel);
    if (!figure) continue;
    bool isTouchHero = i == places.size();
    // A party may have fewer places than the screen.
    bool isPlace = isTouchHero || i < party.size();
    figure->node().setActive(isPlace);
    if (!isPlace) continue;
    figure->SetData(int(i), (isTouchHero ? *MainPlayerPostion : *places[i]).position(),
                    isTouchHero ? Excel::CharacterDic::TouchAttackIdx : party[i], !isTouchHero, isSelectUpdate,
                    basepanel);
    if (!isTouchHero) figure->SetBottomBGColor(*Color::parse(ReachesFlyers(look, i) ? "#00A0FF" : "#7D93BC"));
    figure->SetAbilityIcon(look == PartyLook::lenders ? LentStats::Icon(i) : "");
  }
  for (std::size_t i = shown; i < charactersList.size(); i++)
    if (charactersList[i]) charactersList[i]->node().setActive(false);
  UpdateInPartyCount();
}

void QX_TeamLevelUp_LeftUnit::UpdateInPartyCount() {
  if (!HeroesInParty || !Account::Inst) return;
  HeroesInParty->setText(FormatText(LocalizationUI::GetUiText("UI_ETC_353"), Account::Inst->characters->S1_SpawnCount,
                                    Excel::SheetList::Inst->dic_CONST->nChar_Slot_Travel));
}

std::vector<GameEventType> QX_TeamLevelUp_LeftUnit::EventList() { return {CHARACTER_REPOSITION_DATA, GAMEINFO_TAP}; }

void QX_TeamLevelUp_LeftUnit::HandleGameEvent(GameEvent& ge) {
  if (!node().active()) return;  // the other road's party speaks for the panel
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
