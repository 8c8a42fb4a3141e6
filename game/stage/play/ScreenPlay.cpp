#include "game/stage/play/ScreenPlay.h"

#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/events/GameEventSubject.h"
#include "game/ui/UICtrl.h"

bool ScreenPlay::IsOpen(UI_PANEL panel) { return UICtrl::Inst && UICtrl::Inst->IsActivePanel(panel); }

bool ScreenPlay::WaitFor(engine::Driver& driver, double seconds, const std::function<bool()>& happens, int glance) {
  for (int i = 0; i * glance < seconds * 60 && !happens(); i++) driver.frames(glance);
  return happens();
}

void ScreenPlay::TurnPages(engine::Driver& driver) {
  constexpr int most = 20;
  for (int i = 0; i < most && IsOpen(UI_PANEL::QX_Cartoon); i++) {
    driver.run("click QX_Cartoon/OnClickNext");
    driver.frames(30);
  }
}

void ScreenPlay::FireSkill(int hero) {
  Character* owned = Account::Inst->characters->TryGetValue(hero);
  if (owned && owned->activeSkillID > 0 && !owned->isSkillCoolTime())
    GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL, hero, false);
}

void ScreenPlay::FireSkills() {
  if (!MainBattle::isOnInst()) return;
  for (int id : MainBattle::Inst->CreateUnitList()) FireSkill(id);
}
