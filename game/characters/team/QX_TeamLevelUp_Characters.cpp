#include "game/characters/team/QX_TeamLevelUp_Characters.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/events/GameEventSubject.h"
#include "game/ui/BasePanel.h"

REGISTER_COMPONENT(QX_TeamLevelUp_Characters);

using enum GameEventType;

void QX_TeamLevelUp_Characters::SetData(int index, Vec3 position, int character, bool isNumbered, bool isSelectable,
                                        BasePanel& parentPanel) {
  node().setPosition(position);
  levelUp->stop();
  Ani->play("ani.idle");
  Character* hero = Account::Inst ? Account::Inst->characters->TryGetValue(character) : nullptr;
  CurrentPc = hero ? character : -1;
  isSelectUpdate = isSelectable && isNumbered;
  SelectBtn->setActive(hero && isSelectUpdate);
  PositionNum->node().setActive(!hero && isNumbered);
  if (isNumbered) PositionNum->setPicture(std::to_string(index + 1));
  if (hero)
    IconCharacters->SetSkeletonAni(parentPanel, *hero);
  else
    IconCharacters->HideSkeletonAni();
}

void QX_TeamLevelUp_Characters::SetAbilityIcon(const std::string& iconName) {
  AbilityIcon->node().setActive(!iconName.empty());
  if (!iconName.empty()) AbilityIcon->setPicture(iconName);
}

void QX_TeamLevelUp_Characters::OnClick() {
  if (CurrentPc >= 0) GameEventSubject::SendGameEvent(CHARACTER_SELECT_BOTTOM_LIST, CurrentPc);
}

std::vector<GameEventType> QX_TeamLevelUp_Characters::EventList() {
  return {CHARACTER_SELECT_BOTTOM_LIST, CHARACTER_UPDATE_LEVELUP};
}

void QX_TeamLevelUp_Characters::HandleGameEvent(GameEvent& ge) {
  if (CurrentPc < 0 || isSelectUpdate != (ge == CHARACTER_SELECT_BOTTOM_LIST) || ge.ReadInt() != CurrentPc) return;
  if (isSelectUpdate) return Ani->play("ani.play", true);
  levelUp->play();
  Ani->play("ani.Upgrade", true);
}

void QX_TeamLevelUp_Characters::ChildUnregisterGameEvent() {
  IconCharacters->HideSkeletonAni();
  CurrentPc = -1;
}
