#include "game/hud/ranking/ReportedFight.h"

#include <algorithm>

bool ReportedFight::CountsIn(engine::cloud::local::Records& records, const std::string& row) const {
  constexpr const char* field = "Counted";
  if (ended <= 0) return true;
  auto stored = records.get(row);
  engine::List known = stored ? (*stored)[field].list() : engine::List();
  if (std::ranges::count(known, engine::Value(ended))) return false;
  known.push_back(ended);
  records.merge(row, {{field, std::move(known)}});
  return true;
}
