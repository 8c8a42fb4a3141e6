#pragma once
// The week's ranking of the stone dungeon, as the game knows it. The server keeps it; the account holds one of these
// and stores nothing of it.
//
//   Account::Inst->dungeonRanking->SendRankingData(totalDamage);      // a battle is over
//   ranking.GetMyRankingData([panel = Ref(this)] { if (panel) panel->ShowMyRank(); });
//
// The server adds up the battles of the week.
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/frame/Task.h"
#include "game/account/cloud/Reports.h"
#include "game/dungeons/stone/ranking/StoneRecords.h"

class Account;

class DungeonRankingControl : public std::enable_shared_from_this<DungeonRankingControl> {
 public:
  std::int64_t totalRank = 0, myRank = 0;                   ///< his place, and of how many; as of the last question
  std::shared_ptr<DaesoongsoongDungeonData> myRankingData;  ///< the player's own; none before the first question
  std::vector<DaesoongsoongDungeonData> in100RankingData;   ///< the best, in the order of the server

  /// The player has fought in the present week, as far as the server has told.
  bool IsRanked() const;
  bool IsCounting() const;  ///< the server has not heard of the last battle yet

  // Each action runs once, also when nobody has answered: whoever passes a panel passes a handle.
  using Act = std::function<void()>;
  void GetMyRankingData(Act callBack = {});
  void GetIn100RankingData(Act callBack = {});
  /// A battle is over: with the save that books it.
  void SendRankingData(const BigIntegerExtend& lastBattleDmg);
  /// This one runs only when both numbers have come.
  void GetMyRankAndTotalCount(Act callBack);

 private:
  using Player = std::shared_ptr<Account>;
  engine::Task<bool> AskForMine(Player account);
  engine::Task<> AskForBest(Player account, Act callBack);
  engine::Task<> AskForPlace(Player account, Act callBack);
  static void TakePlace(const std::string& answer, const engine::Map& note);
  static const Reports::Kind battles;

  std::int64_t week = 0;  // of what the server has told about the player
  int lastReport = 0;     // of the last battle
};
