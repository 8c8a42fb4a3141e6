#include "game/pvp/rivals/PvpRivals.h"

#include <algorithm>
#include <cmath>

#include "game/tables/stages/StageData.h"

namespace {

// The road's ranking is thin at its end. So the last thirty have teams that stand close together, which a newcomer can
// climb; from there up to the sixtieth their strength leads over to that of the road.
constexpr int climb = 30, road = 60;
constexpr double firstStage = 8, lastStage = 40, steepness = 2.6;

// Points of the strongest rival: those that he begins the week with, and those that he earns in it. The weakest begins
// with none and earns a few. A fight moves 3 to 8, so one is worth some five places, and whoever spends his five
// tickets each evening ends a dozen places above his strength.
constexpr double headStart = 84, fewPoints = 4, manyPoints = 48;
constexpr int days = 7;
constexpr double pointsForWin = 4;

/// The same for each rival, season and day, and for nobody else.
std::uint32_t Drawn(std::string_view account, std::int64_t season, int day) {
  std::uint32_t value = 2166136261u ^ std::uint32_t(season / PvpSeason::Length * 31 + day);
  for (char letter : account) value = (value ^ std::uint32_t(letter)) * 16777619u;
  value ^= value >> 15, value *= 2246822519u, value ^= value >> 13;
  return value;
}

/// How busy he is on a day, beside the others.
double Busy(std::string_view account, std::int64_t season, int day) {
  return 0.3 + 1.4 * double(Drawn(account, season, day) % 1000) / 1000;
}

}  // namespace

PvpRivals::PvpRivals(engine::List rivals, const RivalTeams& of) : rows(std::move(rivals)), teams(of) {
  std::ranges::stable_sort(rows, std::greater(), [](const engine::Value& row) { return row["NowMax"].integer(); });
}

int PvpRivals::StageOf(int ahead, int all, int own) {
  int behind = all - 1 - ahead;
  if (behind < climb)
    return int(std::lround(firstStage + (lastStage - firstStage) * std::pow(double(behind) / (climb - 1), steepness)));
  if (behind >= road) return own;
  double part = double(behind - climb + 1) / (road - climb + 1);
  return int(std::lround(lastStage * std::pow(std::max(own, 1) / lastStage, part)));
}

double PvpRivals::Ladder::At(double place) const {
  constexpr double step = 0.06;  // ten places make a team four times as strong, which no skill makes up for
  constexpr double wide = 60;    // nobody near either end of the list stands beside the best or the worst of the road
  double up = centre - place, end = up > 0 ? best : worst;
  double part = std::abs(up) / std::max(wide, up > 0 ? centre : places - 1 - centre);
  double there = own + step * up + (end - own) * part * part * part;
  return up > 0 ? std::min(there, std::max(end, own)) : std::max(there, std::min(end, own));
}

std::int64_t PvpRivals::PointsOf(std::string_view account, int ahead, int all, std::int64_t season, double part) {
  double strength = all > 1 ? 1 - double(ahead) / (all - 1) : 1, done = 0, week = 0;
  double now = std::clamp(part, 0., 1.) * days;
  for (int day = 0; day < days; day++) {
    double busy = Busy(account, season, day);
    week += busy;
    done += busy * std::clamp(now - day, 0., 1.);
  }
  return std::int64_t(headStart * strength + std::lerp(fewPoints, manyPoints, strength) * done / week);
}

std::vector<PvpRivals::Rival> PvpRivals::At(const PvpSeason& season, std::int64_t now, std::int64_t atFirst) const {
  double part = 1 - double(season.End() - now) / double(PvpSeason::Length);
  std::vector<Rival> all;
  for (int i = 0; i < int(rows.size()); i++) {
    const engine::Value& from = rows[std::size_t(i)];
    int own = Excel::StageData{int(from["NowMax"].integer())}.STAGE_ID();
    const RivalTeams::Team& team = teams.At(StageOf(i, int(rows.size()), own));
    PvPGetServerData row;
    row.account = from["account"].text(), row.nick = from["nick"].text();
    row.level = int(from["level"].integer()), row.iconNum = int(from["iconNum"].integer());
    row.tribeName = from["tribeName"].text(), row.tribeFlag = int(from["tribeFlag"].integer());
    std::int64_t earned = PointsOf(row.account, i, int(rows.size()), season.Key(), part);
    row.pvpPoint = atFirst + earned;
    double fought = double(earned - PointsOf(row.account, i, int(rows.size()), season.Key(), 0));
    row.win = std::uint64_t(std::ceil(fought / pointsForWin));
    row.lose = row.win * (3 + Drawn(row.account, season.Key(), days) % 5) / 10;
    row.CreateTime = season.End() - PvpSeason::Length;
    row.TeamAttack = team.TeamAttack;
    row.team = NJson::Encode(team.team);
    all.push_back({std::move(row), &team});
  }
  return all;
}
