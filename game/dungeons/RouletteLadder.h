#pragma once
// A ladder of levels, each with three windows that say which grade of weapons it pays, and a guest who fights beside
// the touch hero. There are two: that of the dungeon, and that of its event.
//
//   RouletteLadder& ladder = Account::Inst->rouletteDungeon->Ladder(isEvent);
//   int windows;
//   if (ladder.SetRouletteReward(ladder.NowLevel, windows)) ...  // 312: the first window shows a 2
//
// Levels count from 1. A level that the lists do not reach has no result and no guest.
#include <vector>

namespace Excel {
struct RouletteDungeonData;
}

class RouletteLadder {
 public:
  static constexpr int Windows = 3;

  int MaxLevel = 1, NowLevel = 1;             ///< the highest that is open, and the chosen one
  std::vector<int> RouletteResultList;        ///< a digit for each window, the first one last; 0: they have not turned
  std::vector<bool> RouletteFirstRewardList;  ///< who has won it once has its first prize

  RouletteLadder() = default;
  RouletteLadder(const RouletteLadder&) = delete;
  virtual ~RouletteLadder() = default;

  virtual int LevelCount() const = 0;
  virtual const Excel::RouletteDungeonData* Row(int level) const = 0;  ///< none when there is no such level

  // --- the windows ---
  int TryGetRewardResult(int selectedLevel) const;
  void ResetRouletteReward(int selectedLevel);
  /// Draws and stores what they show, and asks for a save. False, and nothing is stored, when a draw fails.
  bool SetRouletteReward(int selectedLevel, int& resultData);
  int GetRewardType(int slotIndex, int selectedLevel) const;  ///< a weapon's grade; 0 while they have not turned
  /// Three of a kind pay twice. So do three that have not turned, but of no grade there are no weapons.
  bool IsJackpot(int selectedLevel) const;

  // --- the guest --- a hero's id, or 0
  virtual int TryGetHelper(int selectedLevel) const = 0;
  virtual int SetHelper(int selectedLevel) = 0;  ///< draws him anew, where he is drawn
  virtual void ResetRouletteHelper(int selectedLevel) = 0;

  // --- the way up ---
  bool IsFirstRewardAcquired(int selectedLevel) const;
  void FirstRewardAcquired(int selectedLevel);
  /// Opens the next level behind the highest one that is open, when that is the chosen one, and chooses it.
  void LevelUp();

 protected:
  virtual void ClearLog(int level) const = 0;  ///< tells the analytics of the level that was won
  void FillLists();                            ///< an entry for each level; none is ever lost

 private:
  static bool Holds(const auto& list, int level) { return level >= 1 && level <= int(list.size()); }
};
