/*
 * Each call sends one event without a payload, so its listeners have run before it returns.
 */
#include "game/core/SaveNow.h"

#include "game/core/events/GameEventSubject.h"

void SaveNow() { GameEventSubject::SendGameEvent(GameEventType::FirebaseData_NotRedis_ForceUpdate); }
void SaveNowAndRank() { GameEventSubject::SendGameEvent(GameEventType::Firebase_Data_ForceUpdate); }
