// The files themselves, as an ear takes them: a piece that is louder than the others, one that clips, or a loop that
// clicks where it closes is heard by every player for hours, and by no other test.
#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>
#include <numbers>

#include "engine/frame/TestWorld.h"
#include "engine/sound/Sound.h"

using namespace engine;

namespace {

/// One step of the filter that stands for an ear, in its direct form.
struct Filter {
  double b0, b1, b2, a1, a2, x1 = 0, x2 = 0, y1 = 0, y2 = 0;
  double operator()(double x) {
    double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
    x2 = std::exchange(x1, x), y2 = std::exchange(y1, y);
    return y;
  }
};

/// In LUFS, as both of two speakers play it: the ear hears bright notes better, and deep ones hardly (ITU-R BS.1770).
double loudness(const Clip& clip) {
  auto k = [&](double hertz) { return std::tan(std::numbers::pi * hertz / clip.rate); };
  const double high = k(1681.974), width = 0.7071752, gain = 1.584865, middle = 1.258721;
  const double whole = 1 + high / width + high * high;
  Filter bright{(gain + middle * high / width + high * high) / whole, 2 * (high * high - gain) / whole,
                (gain - middle * high / width + high * high) / whole, 2 * (high * high - 1) / whole,
                (1 - high / width + high * high) / whole};
  const double low = k(38.13547), ring = 0.5003271, all = 1 + low / ring + low * low;
  Filter deep{1, -2, 1, 2 * (low * low - 1) / all, (1 - low / ring + low * low) / all};
  double power = 0;
  for (auto sample : clip.samples) {
    double heard = deep(bright(sample / 32768.0));
    power += heard * heard;
  }
  return -0.691 + 10 * std::log10(2 * power / double(clip.samples.size()));
}

TEST(SoundFiles, AreEquallyLoudAndCloseWithoutAClick) {
  TestWorld test;
  test.device.content = "content";
  int pieces = 0;
  for (auto& file : std::filesystem::directory_iterator("content/Sound")) {
    const std::string name = file.path().stem().string();
    SCOPED_TRACE(name);
    auto clip = test.world.part<Sounds>().clip("Sound/" + name);
    ASSERT_TRUE(clip);
    auto& samples = clip->samples;
    const int loudest = std::abs(*std::ranges::max_element(samples, {}, [](int x) { return std::abs(x); }));
    EXPECT_LT(loudest, 32000) << "it clips";
    EXPECT_GT(loudest, 3000) << "nobody hears it";
    if (!name.starts_with("BGM_")) continue;
    pieces++;
    EXPECT_NEAR(loudness(*clip), -17, 2);
    int usual = 0;  // the largest step between two neighbours near the place where the loop closes
    for (size_t i = 1; i < 2000; i++)
      usual = std::max({usual, std::abs(samples[i] - samples[i - 1]),
                        std::abs(samples[samples.size() - i] - samples[samples.size() - i - 1])});
    EXPECT_LE(std::abs(samples.front() - samples.back()), 2 * usual) << "the loop clicks";
  }
  EXPECT_GE(pieces, 7);
}

}  // namespace
