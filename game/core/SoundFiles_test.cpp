// The files themselves, as an ear takes them: a piece that is louder than the others, one that clips, or a loop that
// clicks where it closes is heard by every player for hours, and by no other test.
#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>
#include <numbers>

#include "engine/frame/TestWorld.h"
#include "engine/sound/Sound.h"
#include "engine/sound/Unpacker.h"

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

/// In LUFS, on two speakers: the ear hears bright notes better, and deep ones hardly (ITU-R BS.1770).
double loudness(std::span<const std::int16_t> samples, int channels, int rate) {
  auto k = [&](double hertz) { return std::tan(std::numbers::pi * hertz / rate); };
  const double high = k(1681.974), width = 0.7071752, gain = 1.584865, middle = 1.258721;
  const double whole = 1 + high / width + high * high;
  const Filter bright{(gain + middle * high / width + high * high) / whole, 2 * (high * high - gain) / whole,
                      (gain - middle * high / width + high * high) / whole, 2 * (high * high - 1) / whole,
                      (1 - high / width + high * high) / whole};
  const double low = k(38.13547), ring = 0.5003271, all = 1 + low / ring + low * low;
  const Filter deep{1, -2, 1, 2 * (low * low - 1) / all, (1 - low / ring + low * low) / all};
  double power = 0;
  for (int side = 0; side < channels; side++) {
    Filter first = bright, second = deep;
    for (size_t i = size_t(side); i < samples.size(); i += size_t(channels)) {
      double heard = second(first(samples[i] / 32768.0));
      power += heard * heard;
    }
  }
  return -0.691 + 10 * std::log10(2 * power / double(samples.size()));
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
    Unpacker unpacker(clip);
    std::span<const std::int16_t> samples = clip->samples;
    if (!clip->packed.empty())
      samples = {unpacker.frames(0, clip->frames(), false), clip->frames() * size_t(clip->channels)};
    auto size = [&](size_t i) { return std::abs(int(samples[i])); };
    int loudest = 0;
    for (size_t i = 0; i < samples.size(); i++) loudest = std::max(loudest, size(i));
    EXPECT_LT(loudest, 32000) << "it clips";
    EXPECT_GT(loudest, 1000) << "nobody hears it";
    const bool isMusic = name.starts_with("BGM_");
    if (!isMusic && !name.starts_with("Aura")) {  // those that do not loop
      EXPECT_LT(size(0), loudest / 10 + 100) << "it begins with a click";
      EXPECT_LT(size(samples.size() - 1), loudest / 50 + 20) << "it breaks off";
      continue;
    }
    const auto apart = size_t(clip->channels);
    int usual = 0;  // the largest step between two neighbours near the place where the loop closes
    for (size_t i = apart; i < 4000; i++)
      usual = std::max({usual, std::abs(samples[i] - samples[i - apart]),
                        std::abs(samples[samples.size() - i] - samples[samples.size() - i - apart])});
    EXPECT_LE(std::abs(samples.front() - samples[samples.size() - apart]), 2 * usual) << "the loop clicks";
    if (!isMusic) continue;
    pieces++;
    EXPECT_NEAR(loudness(samples, clip->channels, clip->rate), -17, 1);
  }
  EXPECT_GE(pieces, 7);
}

}  // namespace
