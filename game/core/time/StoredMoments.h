#pragma once
// Moments that the account stores. A device's clock may have run ahead for a session, by mistake or by hand. What was
// stored then would keep gifts and tickets shut until that date, and let a boost run for as long: so store these in
// place of bare seconds. They are compared like the numbers that they hold.
//
//   PastMoment lastGift;
//   if (!lastGift.IsToday()) lastGift = PastMoment::Now();
//
//   Deadline boost;
//   boost.Extend(600);
//   if (boost.Left() > 0) Hurry();
//
//   void Fields(StoredFields& stored) { stored("_T", lastGift), boost.Fields(stored, "TTL"); }
#include <cstdint>

#include "engine/value/Value.h"
#include "game/core/time/DateTime.h"

/// When something has happened, in seconds since 1970. What lies ahead of now counts as now, and is that moment from
/// then on.
class PastMoment {
 public:
  PastMoment() = default;
  PastMoment(std::int64_t seconds) : moment(seconds) {}
  static PastMoment Now();

  std::int64_t Secs() const;
  operator std::int64_t() const { return Secs(); }
  DateTime Date() const;  ///< its day on the game's calendar
  bool IsToday() const;

 private:
  mutable std::int64_t moment = 0;
};
engine::Value ToJson(const PastMoment& moment);
bool FromJson(const engine::Value& value, PastMoment& moment);

/// When something ends, in seconds since 1970. It never has longer to go than it had when it was set. One that seems to
/// have runs down from the first look at it, unless the clock is right again before.
class Deadline {
 public:
  Deadline() = default;
  Deadline(std::int64_t seconds);
  static Deadline In(std::int64_t seconds);
  void Extend(std::int64_t seconds);  ///< from its end, or from now when it has passed

  std::int64_t Left() const;  ///< seconds to go; 0 or less: it has passed
  std::int64_t Secs() const;
  operator std::int64_t() const { return Secs(); }

  /// Beside the end it stores how long it was to last.
  template <class Stored>
  void Fields(Stored& stored, const std::string& key);

 private:
  mutable std::int64_t end = 0;
  std::int64_t span = 0;          // what it had to go when it was set
  mutable std::int64_t seen = 0;  // when it was first found too far away; 0: it is not
};

template <class Stored>
void Deadline::Fields(Stored& stored, const std::string& key) {
  std::int64_t at = end, whole = -1, found = 0;
  if (stored.IsReading()) {
    stored(key, at), stored(key + "_span", whole), stored(key + "_seen", found);
    *this = at;
    if (whole >= 0) span = whole, seen = found;
    return;
  }
  bool runs = Left() > 0;
  stored(key, end);
  if (span > 0) stored(key + "_span", span);  // also when it has passed: the clock may be set back
  if (runs && seen) stored(key + "_seen", seen);
}
