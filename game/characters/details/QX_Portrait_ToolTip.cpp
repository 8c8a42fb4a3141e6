/*
 * Fills a hero's tooltip with his weapon counts, one label for each key from 0 on, and hides it
 * three seconds after the last call.
 */
#include "game/characters/details/QX_Portrait_ToolTip.h"

#include "game/account/Account.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/core/text/FormatText.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_Portrait_ToolTip);

void QX_Portrait_ToolTip::ShowInfo(int charIdx) {
  OrderedMap<int, int> copies = Account::Inst->weaponInven->GetCharaterItem(charIdx);
  std::string text = LocalizationUI::GetUiText("Legendary_Weapon_Have_Count");
  for (std::size_t i = 0; i < countList.size(); i++) {
    const int* held = copies.TryGetValue(int(i));
    countList[i]->setText(FormatText(text, held ? *held : 0));
  }
  // The old timer has to end first: shown at 0 s and again at 2 s, the tip goes at 5 s, not at 3.
  hiding.stop();
  hiding = start(Hide());
}

Routine QX_Portrait_ToolTip::Hide() {
  co_await seconds(3);
  node().setActive(false);
}
