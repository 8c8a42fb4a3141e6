#include "game/raid/battle/RaidTopView.h"

#include <gtest/gtest.h>

TEST(RaidTopView, HoursDoNotShow) {
  EXPECT_EQ(RaidTopView::TimeText(0), "00:00:00");
  EXPECT_EQ(RaidTopView::TimeText(9.87f), "00:09:87");
  EXPECT_EQ(RaidTopView::TimeText(120), "02:00:00");
  EXPECT_EQ(RaidTopView::TimeText(3725.5f), "02:05:50");
}
