/*
 * Tests which addresses a device opens, how locales map to languages, and whether frame pacing
 * keeps its rate. The first uses a driven device that records what it opens; the last simulates
 * ten seconds of screen and waiting in plain numbers, so no real time passes.
 */
#include "engine/device/Device.h"

#include <gtest/gtest.h>

#include "engine/device/DrivenDevice.h"
#include "engine/device/FramePace.h"

namespace engine {
namespace {

TEST(Device, opensOnlyWebAndMailAddresses) {
  DrivenDevice device;
  for (const char* good : {"https://example.org/a?b=c", "HTTP://example.org", "mailto:help@example.org"})
    EXPECT_TRUE(device.open(good)) << good;
  for (const char* bad :
       {"file:///etc/passwd", "javascript:1", "https://example.org/\n-x", "http:", "", "-h", "/bin/sh"})
    EXPECT_FALSE(device.open(bad)) << bad;
  // Only the three good ones arrived: a refused address must not reach `openChecked`.
  EXPECT_EQ(device.opened.size(), 3u);
}

TEST(Device, mapsLanguages) {
  EXPECT_EQ(languageOf("de"), Language::german);
  EXPECT_EQ(languageOf("pt-BR"), Language::portuguese);
  EXPECT_EQ(languageOf("zh_CN"), Language::chineseSimplified);
  EXPECT_EQ(languageOf("zh_TW"), Language::chineseTraditional);
  EXPECT_EQ(languageOf("zh"), Language::other);
  EXPECT_EQ(languageOf("nl_NL"), Language::other);
}

// Ten seconds on a screen that shows a picture every `tick`; 0: it never waits.
int framesInTenSeconds(std::int64_t tick, int perSecond) {
  FramePace pace;
  std::int64_t now = 5'000'000'000, end = now + 10'000'000'000;
  int frames = 0;
  for (; now < end; frames++) {
    now += 3'000'000;  // the frame's own work
    // On to the next multiple, a full tick further if already on one: with a tick of 16'666'666,
    // 20'000'000 becomes 33'333'332.
    if (tick) now = (now / tick + 1) * tick;
    now += pace.wait(now, perSecond);
  }
  return frames;
}

TEST(FramePace, holdsTheTargetOnAnyScreen) {
  EXPECT_NEAR(framesInTenSeconds(0, 60), 600, 2);
  EXPECT_NEAR(framesInTenSeconds(1'000'000'000 / 144, 60), 600, 2);
  EXPECT_NEAR(framesInTenSeconds(1'000'000'000 / 60, 60), 600, 2);
  EXPECT_NEAR(framesInTenSeconds(16'683'350, 60), 599, 2);  // 59.94 Hz
  EXPECT_NEAR(framesInTenSeconds(1'000'000'000 / 60, 30), 300, 2);
  // No whole number of ticks per frame gives 45: one each makes 60, two make 30, so the pace has
  // to mix them.
  EXPECT_NEAR(framesInTenSeconds(1'000'000'000 / 60, 45), 450, 2);
  EXPECT_NEAR(framesInTenSeconds(1'000'000'000 / 120, 0), 1200, 2);
}

}  // namespace
}  // namespace engine
