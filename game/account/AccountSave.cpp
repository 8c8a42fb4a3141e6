// When and how the account is saved.
#include "game/account/Account.h"
#include "game/core/Prelude.h"
#include "game/core/TimeControl.h"

void Account::ResetLastUpdateTime() { LastUpdateTime = TimeControl::CurTime; }
void Account::HandleGameEvent(GameEvent&) {}
Task<bool> Account::UpdateDataAsync(bool, bool) { return Task<bool>::ready(false); }
