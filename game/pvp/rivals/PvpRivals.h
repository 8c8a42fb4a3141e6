#pragma once
// How the rivals of the stage ranking fare in the arena. Nothing of it is stored: it follows from how far each has come
// on the road, and from the time since the season began.
#include <cstdint>
#include <vector>

#include "engine/value/Value.h"
#include "game/pvp/PvpRecords.h"
#include "game/pvp/PvpSeason.h"
#include "game/pvp/rivals/RivalTeams.h"

class PvpRivals {
 public:
  struct Rival {
    PvPGetServerData row;  ///< without a place, and without his heroes:
    const RivalTeams::Team* team;
  };
  /// `rivals`: their rows in the stage ranking.
  PvpRivals(engine::List rivals, const RivalTeams& teams);
  std::vector<Rival> At(const PvpSeason& season, std::int64_t now, std::int64_t pointsAtFirst) const;

  /// With the team of which stage a rival fights: `ahead` counts those who have come farther, of `all`; `own` is his.
  static int StageOf(int ahead, int all, int own);
  /// How strong the team at a place is for somebody whose own is at `centre`. The places near him differ by little, so
  /// that he can climb; only far from him they lead to the best and the worst. All strengths are those of
  /// RivalTeams::StrengthOf.
  struct Ladder {
    double centre = 0, own = 0;              ///< whose equal stands where
    double places = 0, best = 0, worst = 0;  ///< of all
    double At(double place) const;
  };
  /// What he has beyond the points of a newcomer, at a part of the season (0 to 1).
  static std::int64_t PointsOf(std::string_view account, int ahead, int all, std::int64_t season, double part);

 private:
  engine::List rows;  // who has come farthest first
  const RivalTeams& teams;
};
