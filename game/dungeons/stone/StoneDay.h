#pragma once
// The stone dungeon's day, as a part of the account's RouletteDungeon: which land it is, who stays at home, who stands
// where, and what the three slots pay. It turns at midnight of the game's calendar.
//
//   auto& day = *Account::Inst->rouletteDungeon;
//   day.BeginDay();                          // whenever the lobby opens
//   if (day.StoneRouletteResult == 0) day.Roll();
//   day.Land();                              // what a victory pays: the land that the lobby has shown
//
// Each draw brings new bans and places, too. What is drawn is stored before anything shows it.
#include <cstdint>
#include <string>
#include <vector>

#include "game/core/OrderedMap.h"

class BigIntegerExtend;
class StoredFields;
namespace Excel {
struct StoneDungeonData;
struct StoneDungeonListData;
}  // namespace Excel

class StoneDay {
 public:
  static constexpr int Slots = 3, Places = 8;

  int StoneRouletteResult = 0;                    ///< how many stones each slot pays: a digit each, the first one last
  std::vector<int> BanList;                       ///< the heroes who stay at home
  std::vector<int> spawnList;                     ///< those who fight, by place; 0: nobody stands there
  OrderedMap<std::string, int> WeekendRanomArea;  ///< the weekday whose land "Saturday" or "Sunday" borrows, from 1
  int doubleCount = 0;                            ///< draws anew since the last double
  int priceBuyCount = 0;                          ///< those that were bought today
  std::int64_t lastUpdateTime = 0;                ///< when the day was made, or drawn anew; 0: never

  // --- the day -----------------------------------------------------------------------------------------------------

  /// New bans, places and prices on a new day, and the lands of a weekend. From here on Land() is today's.
  void BeginDay();
  bool isResetStoneDungeon() const;  ///< the day has turned since
  /// The weekday whose row serves today; -1: none has been drawn for this weekend.
  int TodayKey() const;
  const Excel::StoneDungeonData* Today() const;  ///< its row; none when there is none
  /// Of Saturday (6) or Sunday (0). Sunday's is a secret until then.
  int TryGetWeekendArea(int day) const;
  const Excel::StoneDungeonListData* Land() const;
  static std::string LandName(int area);  ///< "?" for none
  /// The season stands still in the first hour of a Monday, while the server ends the week: for so many seconds more.
  static std::int64_t OpensIn();
  static bool isOpenSeason() { return OpensIn() == 0; }

  // --- the slots ---------------------------------------------------------------------------------------------------

  /// Draws the slots by today's row; what was there stays when that fails. Bans and places are new either way.
  bool Roll();
  /// The same for an advert: it also counts for the double.
  bool RollAnew() { return doubleCount++, Roll(); }
  /// And for diamonds, when there are enough, and the day allows it: then it says true.
  bool BuyRoll();
  bool SetStoneDungeonReward(int idx, int& resultData);
  int GetStoneRewardCount(int slot) const;
  bool isJackpot() const;
  static constexpr int DoubleFrom = 10;
  bool isDouble() const { return doubleCount >= DoubleFrom; }
  int PriceBuyCount() const { return isResetStoneDungeon() ? 0 : priceBuyCount; }  ///< as of now

  /// Books a battle that has ended: its damage counts for the week, the day's stones are paid, and the roll is used up,
  /// so it pays once. Answers the text that tells what has multiplied them.
  const char* BookBattle(const BigIntegerExtend& damage);
  /// After a battle, also one that was left: roll and double are used up, and others will fight.
  void ClearStoneDungeon();
  void ResetRouletteDungeonTeamData();  ///< new bans and places
  void ResetBanAndSpawnList();          ///< the same on a new day only
  void ResetWeekendRandomArea();

 protected:
  void Fields(StoredFields& stored);

 private:
  void SetSpawnList(const std::vector<int>& candidates);
  void Stamp();

  int land = 0;  // that was shown; 0: none since the game started
};
