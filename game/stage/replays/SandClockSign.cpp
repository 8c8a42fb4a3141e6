#include "game/stage/replays/SandClockSign.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/stage/replays/SandClockManager.h"

REGISTER_COMPONENT(SandClockSign);

static constexpr GameEventType changed = GameEventType::ASSETPANEL_REFRESH_SANDCLOCK_UI;

void SandClockSign::enabled() {
  GameEventSubject::RegisterHandler(changed, {this, &SandClockSign::Refresh});
  Refresh();
}
void SandClockSign::disabled() { GameEventSubject::UnregisterHandler(changed, {this, &SandClockSign::Refresh}); }
void SandClockSign::Refresh() { activeSign->setActive(Account::Inst && Account::Inst->sandClock->isActivate); }
