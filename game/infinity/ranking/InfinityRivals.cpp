/*
 * Works out a rival's week from his row, the week's start and the time, reading no clock and no
 * random source. The constructor reduces the tables to the best battle points of each floor. At()
 * turns stage and elapsed time into a floor and adds up the points to there. ShowHeroes() needs
 * the stage and floor that At() has set, so it comes second.
 */
#include "game/infinity/ranking/InfinityRivals.h"

#include <algorithm>
#include <cmath>

#include "engine/value/Json.h"
#include "game/core/UnitID.h"
#include "game/core/time/GameWeek.h"
#include "game/guild/records/RivalGuilds.h"
#include "game/pvp/rivals/RivalTeams.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/stages/StageData.h"

namespace {

constexpr int firstStage = 1000, lastStage = 1200;  // who is allowed in, and who comes to the end
constexpr double fewestFloors = 5;                  // that the weakest clears in a week

}  // namespace

// A floor without a battle tile still pushes 0, so that an index in `points` keeps matching the
// floor's place in the table.
InfinityRivals::InfinityRivals(const Excel::InfDungeonBaseDic& floors, const Excel::InfDungeonTileDic& tiles) {
  for (const Excel::InfDungeonBase& floor : floors.Values()) {
    int best = 0;
    for (int id : floor.RoundIndex)
      if (auto* tile = tiles.TryGetValue(id); tile && tile->TileType == App::Enum::InfDGTileType::Battle)
        best = std::max(best, tile->Tile_Battle_Point);
    if (floor.Stage > 0) points.push_back(best);
  }
}

InfinityRivals::Standing InfinityRivals::At(const engine::Map& row, std::int64_t week, std::int64_t now) const {
  Standing standing;
  auto& record = standing.record;
  record.TakeRival(row);
  int stage = Excel::StageData{int(row["NowMax"].integer())}.STAGE_ID();
  if (stage <= firstStage || points.empty()) return standing;
  std::size_t kind = RivalGuilds::HabitOf(record.account);
  standing.stage = stage;

  // The first floors go fast. Each rival sits down at hours of his own.
  double strength = std::min(1., double(stage - firstStage) / (lastStage - firstStage)),
         reach = std::lerp(fewestFloors, double(points.size()), strength), eagerness = 0.45 + 0.1 * double(kind % 5);
  // He sits down every 24, 12 or 8 hours, depending on kind % 3, and starts 2 to 18 settlements
  // into the week.
  std::int64_t sitting = 86400 / std::int64_t(1 + kind % 3), first = GameWeek::Settlement * std::int64_t(2 + kind % 17);
  std::int64_t since = std::min(now - week, GameWeek::Length) - first;
  if (since < 0) return standing;
  // Rounds down to his latest sitting, so he stands still in between: 100000 seconds at 43200 each
  // give 86400 after his first.
  std::int64_t last = since / sitting * sitting + first;
  double gone = double(last + sitting) / double(GameWeek::Length);
  // The clamp matters at the end of the week, where `gone` can pass 1 and the power would lead
  // beyond the last floor.
  int floor = std::clamp(int(reach * std::pow(gone, eagerness)), 1, int(points.size()));

  // The same floors are skipped at each look, so his whole points never shrink as he gets deeper.
  for (int i = 0; i < floor; i++)
    if ((kind >> (i % 16)) % 3 != 0) standing.score += points[std::size_t(i)];  // else he took another tile
  // The fraction is below 1 and orders equals: a last sitting at half the week adds 0.5, a later
  // one less. Without points it is left out, so 0 still means that he has not fought.
  if (standing.score > 0) standing.score += 1 - double(last) / double(GameWeek::Length);
  standing.floor = floor;
  return standing;
}

/// Those of his team stand before the others. The deeper he is, the more of them are dead.
void InfinityRivals::ShowHeroes(Standing& rival, const RivalTeams& teams) {
  const RivalTeams::Team& his = teams.At(rival.stage);
  engine::Value snapshot = engine::fromJson(his.packed.empty() ? "{}" : his.Snapshot());
  std::size_t kind = RivalGuilds::HabitOf(rival.record.account), floor = std::size_t(rival.floor);
  std::vector<InfinityRanking::CharacterInfo> heroes;
  for (auto& [key, hero] : snapshot["characters"].map()) {
    InfinityRanking::CharacterInfo one;
    NJson::FromValue(key, one.idx);
    if (one.idx == Excel::CharacterDic::TouchAttackIdx || one.idx == Excel::CharacterDic::BarricadeIndex) continue;
    NJson::FromValue(hero["costume"], one.costume);
    NJson::FromValue(hero["activeSkill"], one.skillIdx);
    NJson::FromValue(hero["grade"], one.grade);
    // The hash falls in 0 to 39. On floor 30 a hero is dead below 15; on floor 1 nobody is, as 1 /
    // 2 is 0.
    one.isAlive = (kind / 7 + std::size_t(one.idx) * 13 + floor) % 40 >= floor / 2;
    heroes.push_back(one);
  }
  std::ranges::stable_partition(heroes, [&](auto& hero) { return std::ranges::count(his.team, hero.idx) > 0; });
  rival.record.characterStr = NJson::Encode(heroes);
  rival.record.TeamAttak = his.TeamAttack;
}
