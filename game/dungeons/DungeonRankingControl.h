#pragma once
// The week's ranking of the stone dungeon, as the game knows it. The server keeps it; the account holds one of these
// and stores nothing of it.
//
//   Account::Inst->dungeonRanking->SendRankingData(totalDamage);      // a battle is over
//   ranking.GetMyRankingData([panel = Ref(this)] { if (panel) panel->ShowMyRank(); });
//
// What is sent is the week's total, and it takes the place of the one that the server knows. So a battle is only added
// to a record that has just arrived; until one does, its damage waits on this device.
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/frame/Task.h"
#include "game/dungeons/stone/ranking/StoneRecords.h"

class Account;

class DungeonRankingControl : public std::enable_shared_from_this<DungeonRankingControl> {
 public:
  std::int64_t totalRank = 0, myRank = 0;                   ///< from 0, and of how many; as of the last question
  std::shared_ptr<DaesoongsoongDungeonData> myRankingData;  ///< the player's own; none before the first question
  std::vector<DaesoongsoongDungeonData> in100RankingData;   ///< the best, in the order of the server

  /// The player has fought in the present week, as far as the server has told.
  bool IsRanked() const;
  /// The damage that has not reached the server yet. It goes out with the next question for the own record, also when
  /// the game was closed in between.
  static BigIntegerExtend Waiting();

  // Each action runs once, also when nobody has answered: whoever passes a panel passes a handle.
  using Act = std::function<void()>;
  void GetMyRankingData(Act callBack = {});
  void GetIn100RankingData(Act callBack = {});
  void SendRankingData(const BigIntegerExtend& lastBattleDmg);
  /// This one runs only when both numbers have come.
  void GetMyRankAndTotalCount(Act callBack);

 private:
  using Player = std::shared_ptr<Account>;
  engine::Task<bool> AskForMine(Player account);
  engine::Task<> AskForBest(Player account, Act callBack);
  engine::Task<> AskForPlace(Player account, Act callBack);
  engine::Task<> Report(Player account);

  std::int64_t week = 0;  // of what the server has told about the player
};
