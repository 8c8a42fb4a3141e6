#pragma once
#include <vector>

#include "game/core/events/GameEventHandler.h"

/// Who may not fight, for a screen without a lobby that says so: the placement of teams looks at what is published
/// here.
class QX_CKBanList : public GameEventHandler {
 public:
  void ClearBanList();
  void CreateBanList(int characterIdx);  ///< one more, if the player owns him

  std::vector<GameEventType> EventList() override { return {}; }
  void HandleGameEvent(GameEvent&) override {}

 private:
  void Publish();
  std::vector<int> BanList;
};
