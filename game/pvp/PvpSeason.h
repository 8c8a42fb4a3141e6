#pragma once
// The weeks of the arena. One closes in the last minutes before an hour of a day of the week, on the game's calendar;
// then whoever still fights may end his fight, and with that hour the next week begins. A season is named by its key,
// the second in which it closes: what travels to the ranking server and stands in the cloud carries it.
//
//   PvpSeason::Now().Key()                   // 1767538200: Sunday, 4 January 2026, 23:50
//
// Everything follows from the present moment and three constants. Nothing is kept, so nothing grows old.
#include <cstdint>

namespace Excel {
class CONSTDic;
}

class PvpSeason {
 public:
  static constexpr std::int64_t Length = 604800;  ///< a week, in seconds

  /// The one in which a moment lies, in seconds since 1970.
  PvpSeason(const Excel::CONSTDic& constants, std::int64_t moment);
  static PvpSeason Now();  ///< by the game clock, for the main thread
  static PvpSeason At(std::int64_t moment);

  std::int64_t Key() const { return key; }  ///< it closes then: no fight begins any more
  std::int64_t End() const { return end; }  ///< the next one begins
  std::int64_t Previous() const { return key - Length; }
  int Week() const;  ///< counted from the first season, which is 1

 private:
  std::int64_t key, end;
};
