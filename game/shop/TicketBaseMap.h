#pragma once
// The tickets that the modes are entered with. Some grow back, up to a number that the ContentPrice sheet says; bought
// and won ones come on top and are spent last.
//
//   Account::Inst->ticket->DungeonTicket().Count()
//
// To enter a mode use Account::TryUseTicket, which also counts for the quests.
#include <cstdint>
#include <map>

#include "game/account/FireBaseStorageControl.h"
#include "game/core/time/StoredMoments.h"
#include "game/shop/tables/ContentPrice.h"
#include "game/tables/REWARD_TYPE.h"

/// One kind. Nothing grows back by itself: whoever looks lets the ticket grow that is due, one at each look, and the
/// next one takes its full time from there.
class TicketBase {
 public:
  explicit TicketBase(REWARD_TYPE ticketType);  ///< full. Raises an error for a kind without a ContentPrice row

  int Count();            ///< all that can be used
  int GetBaseCount();     ///< without those that were bought or won
  std::int64_t Remain();  ///< seconds until the next one grows back; 0 when none does, or in this very second
  bool GrowsBack() const { return desc.Recover_Time != 0 && baseTicket < desc.Max; }
  std::int64_t GetLastUseTime() const { return _g; }  ///< or when the last one grew back
  std::string TicketString();                         ///< "2/5", with bought ones "2/5(+1)" in colours
  const Excel::ContentPrice& Desc() const { return desc; }

  void AddTicket(const BigIntegerExtend& count);
  void UseTicketCount();  ///< only right after Count has answered at least 1

  void Fields(StoredFields& stored);

 private:
  friend class TicketBaseMap;
  std::int64_t UpdateRemainTime(bool CallNetwork);
  std::int64_t DueMoment(bool CallNetwork) const;
  void SetLog(int GetCount, bool isPrice);

  Excel::ContentPrice desc;
  int baseTicket = 0;
  int PriceTicket = 0;
  std::uint64_t TotalUseCount = 0;
  PastMoment _g;  // when one last grew back or was used
};

class TicketBaseMap : public FireBaseStorageControl {
 public:
  static constexpr REWARD_TYPE kinds[] = {REWARD_TYPE::DUNGEON_TICKET, REWARD_TYPE::PVP_TICKET, REWARD_TYPE::CK_Ticket,
                                          REWARD_TYPE::Raid_Ticket, REWARD_TYPE::DaeSoongSoong_Ticket};

  explicit TicketBaseMap(std::string baseKey);
  TicketBaseMap(std::string baseKey, const engine::Map& userData);

  TicketBase& DungeonTicket() { return Ticket.at(REWARD_TYPE::DUNGEON_TICKET); }
  TicketBase& PvPTicket() { return Ticket.at(REWARD_TYPE::PVP_TICKET); }
  TicketBase& CKTicket() { return Ticket.at(REWARD_TYPE::CK_Ticket); }
  TicketBase& RaidTicket() { return Ticket.at(REWARD_TYPE::Raid_Ticket); }
  TicketBase& DaeSoongSoongTicket() { return Ticket.at(REWARD_TYPE::DaeSoongSoong_Ticket); }
  /// None for what is no ticket.
  TicketBase* TryGetValue(REWARD_TYPE type);

 protected:
  void Fields(StoredFields& stored) override;

 private:
  void FirstSetTicket();
  std::map<REWARD_TYPE, TicketBase> Ticket;
};
