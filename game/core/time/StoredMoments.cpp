#include "game/core/time/StoredMoments.h"

#include <algorithm>
#include <cmath>

#include "game/core/text/NJson.h"
#include "game/core/time/TimeControl.h"

namespace {

/// A clock before this day has lost its time, and says nothing about what is stored.
constexpr std::int64_t firstDay = 1735689600;  // 2025-01-01

bool IsAhead(std::int64_t moment) { return moment > TimeControl::Secs() && TimeControl::Secs() >= firstDay; }

}  // namespace

PastMoment PastMoment::Now() { return TimeControl::Secs(); }

std::int64_t PastMoment::Secs() const {
  if (IsAhead(moment)) moment = TimeControl::Secs();
  return moment;
}

DateTime PastMoment::Date() const { return TimeControl::BaseTime.AddSeconds(Secs()).Date(); }
bool PastMoment::IsToday() const { return Date() == TimeControl::UTCNOW().Date(); }

engine::Value ToJson(const PastMoment& moment) { return moment.Secs(); }

/// Old records hold some with a fraction.
bool FromJson(const engine::Value& value, PastMoment& moment) {
  std::int64_t seconds = 0;
  double fraction = 0;
  if (!NJson::FromValue(value, seconds)) {
    if (!NJson::FromValue(value, fraction) || std::abs(fraction) > 1e15) return false;
    seconds = std::int64_t(fraction);
  }
  moment = seconds;
  return true;
}

Deadline::Deadline(std::int64_t seconds)
    : end(seconds), span(std::max<std::int64_t>(seconds - TimeControl::Secs(), 0)) {}

Deadline Deadline::In(std::int64_t seconds) { return TimeControl::Secs() + seconds; }

void Deadline::Extend(std::int64_t seconds) { *this = In(std::max<std::int64_t>(Left(), 0) + seconds); }

std::int64_t Deadline::Left() const {
  std::int64_t now = TimeControl::Secs();
  if (!IsAhead(end - span)) {
    seen = 0;
    return end - now;
  }
  if (seen == 0 || seen > now) seen = now;
  std::int64_t left = seen + span - now;
  if (left <= 0) end = seen + span;  // or it would run once more when its own time comes
  return left;
}

std::int64_t Deadline::Secs() const { return TimeControl::Secs() + Left(); }
