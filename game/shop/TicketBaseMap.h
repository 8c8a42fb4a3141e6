#pragma once
#include "game/account/FireBaseStorageControl.h"

class TicketBase {
 public:
  int Count() { return count; }  ///< what has grown back, and what was bought
  void UseTicketCount() { count--, FireBaseStorageControl::UpdateFlagSet(); }
  int count = 0;
};

/// Stand-in until the shop is built: it is not stored.
class TicketBaseMap : public FireBaseStorageControl {
 public:
  TicketBase DungeonTicket, PvPTicket, CKTicket, RaidTicket, DaeSoongSoongTicket;
};
REGISTER_PART(TicketBaseMap);
