/*
 * Stores moments under one clock and reads them under another, to pin down how PastMoment and
 * Deadline behave when the clock was wrong for a time. The fixture sets TimeControl::CurTime
 * directly, so no frames are needed. The order of the clock calls matters, since looking at a
 * moment can change what it holds.
 */
#include "game/core/time/StoredMoments.h"

#include <gtest/gtest.h>

#include "game/account/StoredFields.h"
#include "game/core/TestGame.h"
#include "game/core/time/TimeControl.h"

namespace {

constexpr std::int64_t minute = 60, day = 86400, noon = 1767236400;  // 2026-01-01 12:00 on the game's calendar

struct StoredMoments : testing::Test, TestGame {
  StoredMoments() { clock(noon); }
  static void clock(std::int64_t seconds) { TimeControl::CurTime = double(seconds); }
};

TEST_F(StoredMoments, WhatAWrongClockHasStoredCountsFromNow) {
  for (std::int64_t ahead : {day, 30 * day, 3650 * day}) {
    SCOPED_TRACE(ahead);
    clock(noon + ahead);
    PastMoment gift = PastMoment::Now();
    Deadline boost = Deadline::In(10 * minute);

    clock(noon);
    EXPECT_TRUE(gift.IsToday());
    EXPECT_EQ(gift, noon);
    EXPECT_EQ(boost.Left(), 10 * minute);
    clock(noon + 4 * minute);
    EXPECT_EQ(boost.Left(), 6 * minute);
    EXPECT_EQ(gift, noon);
    clock(noon + 11 * minute);
    EXPECT_LT(boost.Left(), 0);
    clock(noon + day);
    EXPECT_FALSE(gift.IsToday());
    // At eleven minutes past noon Left fell below 0 and moved the end to ten past. With the end as
    // it was stored, nine minutes would remain here.
    clock(noon + ahead + minute);
    EXPECT_LT(boost.Left(), 0) << "it does not begin again when its own time comes";
  }
}

TEST_F(StoredMoments, AClockThatWasBehindCostsNoBoost) {
  Deadline boost = Deadline::In(day);
  boost.Extend(2 * day);
  clock(noon + day);
  EXPECT_EQ(boost.Left(), 2 * day);
  // The first of these still passes for a working clock, so the full three days run again from
  // there. 0 does not, and Left is then simply the end less now.
  for (std::int64_t wrong : {noon - 10 * day, std::int64_t(0)}) {
    clock(wrong);
    EXPECT_GE(boost.Left(), 3 * day);
    clock(wrong + minute);
    EXPECT_GT(boost.Left(), 2 * day);
    clock(noon + day);
    EXPECT_EQ(boost.Left(), 2 * day);
  }
  PastMoment gift = noon;
  clock(0);  // a device that has lost its time knows nothing of today
  EXPECT_EQ(gift, noon);
}

TEST_F(StoredMoments, WhatHasEndedUnderAWrongClockDoesNotLastUntilThen) {
  struct Record {
    Deadline boost;
    void Fields(StoredFields& stored) { boost.Fields(stored, "TTL"); }
  };
  clock(noon + 365 * day);
  Record ended{Deadline::In(10 * minute)}, read;
  clock(noon + 366 * day);
  engine::Map stored = StoredFields::Write(ended);

  clock(noon);
  // The record carries its span of ten minutes. From the end alone, 365 days and ten minutes would
  // be left.
  StoredFields::Read(stored, read);
  EXPECT_LE(read.boost.Left(), 10 * minute);
  clock(noon + 11 * minute);
  EXPECT_LE(read.boost.Left(), 0);
}

}  // namespace
