#pragma once
#include <string>
#include <vector>

class BaseUnit;

/// What happens in a battle, frame by frame, for scripts: `trace on`. Costs a glance at a flag while it is off.
///
///   if (BattleTrace::on) BattleTrace::Tell(this, "searches");
class BattleTrace {
 public:
  static inline bool on = false;
  static void Tell(const BaseUnit* unit, std::string what);  ///< `unit`: whom it happens to; none: the battle
  static void Start();                                       ///< hears what goes over the event bus, too
  static std::vector<std::string> Stop();
};
