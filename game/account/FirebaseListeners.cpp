// Stand-in until the operators' notices are built: nobody listens to them yet.
#include "game/account/FirebaseManager.h"

void FirebaseManager::FireStoreInit() { RemoveListeners(); }
void FirebaseManager::RemoveListeners() {}
Task<> FirebaseManager::GetFirstKillInfoAsync() { return Task<>::ready(); }
void FirebaseManager::GetNewMaintenanceData() {}
