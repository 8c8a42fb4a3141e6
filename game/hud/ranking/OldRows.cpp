/*
 * Deletes rows in steps of at most 500, each an errand of its own that owes the next one.
 */
#include "game/hud/ranking/OldRows.h"

#include "engine/cloud/local/Errand.h"

using engine::Map;
using engine::cloud::local::Errand;
using engine::cloud::local::Records;
using engine::cloud::local::ServerMoment;

static const Errand forget("OldRows", [](Records& records, const ServerMoment&, const Map& what) {
  constexpr int step = 500;
  std::string below = what["below"].text();
  // A full step means that more may be left; 499 or fewer means the end.
  if (records.clear(below, step) == step) ForgetRows(records, below);  // as a new errand, behind all others
});

void ForgetRows(Records& records, const std::string& below) {
  // Clearing one row doubles as the test whether anything is there, so an empty path owes no
  // errand.
  if (records.clear(below, 1) > 0) forget.owe(records, below, {{"below", below}});
}
