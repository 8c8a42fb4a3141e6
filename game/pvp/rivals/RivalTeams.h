#pragma once
// The teams of the rivals whom nobody plays. They are real ones: `play` wrote down what it had at some ninety stages of
// the road (the driver's command `note-teams`), and the operators have put that into the cloud (content/cloud/
// teams.json). The ranking server only looks up whose is which:
//
//   RivalTeams teams(records);                              // on the store's thread
//   const RivalTeams::Team& his = teams.At(stage);          // of whoever has come to a stage of the road
//   row.set("GetAllData", his.Snapshot());                  // his heroes and all that makes them strong:
//   TeamSnapshot.h
#include <string>
#include <string_view>
#include <vector>

#include "game/core/text/NJson.h"

namespace engine::cloud::local {
class Records;
}

class RivalTeams {
 public:
  static constexpr const char* Place = "RIVAL_TEAMS";  ///< where the cloud keeps them

  struct Team {
    int stage = 0;          ///< of the road, where it stood then
    std::vector<int> team;  ///< who fights, by their place; -1: nobody
    std::string TeamAttack;
    std::string packed;  ///< the snapshot
    std::string Snapshot() const;
    double Strength() const { return StrengthOf(TeamAttack); }
    JSON_MEMBERS(stage, team, TeamAttack, packed)
  };

  /// All of them, read once.
  explicit RivalTeams(engine::cloud::local::Records& records);
  /// That of the nearest stage. Without any team an empty one.
  const Team& At(int stage) const;
  /// That of the nearest strength, as StrengthOf gives it.
  const Team& Near(double strength) const;
  /// The power of ten of a team's attack, which is a whole number of any length.
  static double StrengthOf(std::string_view teamAttack);

 private:
  const Team& Nearest(auto distance) const;
  std::vector<Team> teams;  // by their stage
};
