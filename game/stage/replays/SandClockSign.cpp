/*
 * Keeps activeSign in step with the account's sandClock, on enabling and at each refresh event
 * heard while enabled; without an account it is off.
 */
#include "game/stage/replays/SandClockSign.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/stage/replays/SandClockManager.h"

REGISTER_COMPONENT(SandClockSign);

void SandClockSign::enabled() {
  hears.Open();
  Refresh();
}
void SandClockSign::disabled() { hears.Close(); }
void SandClockSign::Refresh() { activeSign->setActive(Account::Inst && Account::Inst->sandClock->isActivate); }
