/*
 * Puts values of the last document back where a number in a part has become NaN or infinite.
 * KeepNumbers finds the part's earlier state by its key, and Keep walks both side by side, passing
 * over branches that IsSound finds in order.
 */
#include "game/account/LastDocument.h"

#include <algorithm>
#include <cmath>

#include "engine/value/Json.h"
#include "game/core/Game.h"
#include "game/core/Prelude.h"

namespace {

FORGET([] { LastDocument::Inst = nullptr; });

bool IsSound(const Value& value) {
  if (value.isMap()) return std::ranges::all_of(value.map(), [](auto& entry) { return IsSound(entry.value); });
  if (value.isList()) return std::ranges::all_of(value.list(), IsSound);
  return !value.isNumber() || std::isfinite(value.number());
}

void Keep(Value& value, const Value& before, const std::string& way) {
  if (IsSound(value)) return;
  if (value.isMap()) {
    // The keys are copied first, because the loop below changes the map and may remove entries
    // from it.
    std::vector<std::string> keys;
    for (auto& entry : value.map()) keys.push_back(entry.key);
    for (const std::string& key : keys) {
      Keep(value.toMap().entry(key), before[key], way + "/" + key);
      // A bad number without an earlier value has just become null; the field is removed, so that
      // it is missing rather than null. A null that the last document held itself stays.
      if (value[key].isNull() && !before.map().contains(key)) value.toMap().remove(key);
    }
  } else if (value.isList()) {
    // Removing an entry would shift those behind it, so one without an earlier value becomes 0:
    // after 1, 2 was stored, a list of 1, 2, NaN becomes 1, 2, 0.
    for (std::size_t i = 0; i < value.list().size(); i++)
      Keep(value.toList()[i], before[i].isNull() ? Value(0) : before[i], fmt::format("{}/{}", way, i));
  } else {
    log::error("{} is no number any more, and stays {}", way, toJson(before));
    value = before;
  }
}

}  // namespace

void LastDocument::KeepNumbers(const std::string& key, Value& part) {
  static const Value none;
  Keep(part, Inst ? (*Inst)[key] : none, key);
}
