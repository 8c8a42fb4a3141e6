/*
 * Sends the tab's own number when pressed, and draws the on or off look that the answering event
 * asks for.
 */
#include "game/characters/details/abilities/Item_Tab_Ability.h"

#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"

REGISTER_COMPONENT(Item_Tab_Ability);

void Item_Tab_Ability::created() {
  button->onClick.add(this, [this] { GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_ABILITY_TAB, thisTab); });
}

void Item_Tab_Ability::SetButton(std::string path, std::string icon, std::string label) {
  if (IconSpr) MyExtensions::SetNewImg(*IconSpr, std::move(path), std::move(icon));
  if (BtnLabel) BtnLabel->setText(std::move(label));
}

void Item_Tab_Ability::SetTabStateOn(bool isOn) {
  onObj->setActive(isOn);
  offObj->setActive(!isOn);
  // The chosen tab can't be pressed, so it doesn't send its own number again.
  button->setEnabled(!isOn);
}
