#include "engine/sound/Sound.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

#include "engine/driver/Driver.h"
#include "engine/frame/TestWorld.h"
#include "engine/sound/Mixer.h"

namespace engine {
namespace {

struct SoundTest : testing::Test {
  TestWorld test;
  Sounds& sounds = test.world.part<Sounds>();

  static ClipPtr tone(double hertz, double seconds, int rate = 22050) {
    auto clip = std::make_shared<Clip>();
    clip->rate = rate;
    for (int i = 0; i < int(seconds * rate); i++)
      clip->samples.push_back(std::int16_t(16000 * std::sin(2 * std::numbers::pi * hertz * i / rate)));
    return clip;
  }
  SoundSource& playing(ClipPtr clip, bool loop = false) {
    auto& source = test.node().add<SoundSource>();
    source.setClip(std::move(clip));
    source.setLoop(loop);
    source.play();
    return source;
  }
  std::vector<float> record(double seconds) {
    std::vector<float> left, both(size_t(seconds * Mixer::rate) * 2);
    sounds.mixer().mix(both);
    for (size_t i = 0; i < both.size(); i += 2) left.push_back(both[i]);
    return left;
  }
  static double hertz(const std::vector<float>& heard) {
    int rises = 0;
    for (size_t i = 1; i < heard.size(); i++) rises += heard[i - 1] < 0 && heard[i] >= 0;
    return rises * double(Mixer::rate) / double(heard.size());
  }
  static float loudest(const std::vector<float>& heard, size_t from = 0) {
    return *std::max_element(heard.begin() + long(from), heard.end());
  }
};

TEST_F(SoundTest, pitchIsThePlaybackRate) {
  auto& source = playing(tone(440, 3));
  EXPECT_NEAR(hertz(record(1)), 440, 2);
  source.setPitch(0.5f);
  EXPECT_NEAR(hertz(record(1)), 220, 2);
  EXPECT_TRUE(source.playing());
  record(3.1);  // two seconds were left, or four at half the rate
  EXPECT_FALSE(source.playing());
}

TEST_F(SoundTest, volumeChangesWhileItPlaysWithoutAClick) {
  auto& music = playing(tone(100, 0.5), true);
  EXPECT_NEAR(loudest(record(1)), 0.488, 0.01);
  music.setVolume(0.1f);
  auto heard = record(1);
  EXPECT_NEAR(loudest(heard, 1000), 0.0488, 0.002);
  float step = 0;
  for (size_t i = 1; i < heard.size(); i++) step = std::max(step, std::abs(heard[i] - heard[i - 1]));
  EXPECT_LT(step, 0.02);
}

TEST_F(SoundTest, aSourceEndsWithItsNodeAndOthersPlayOn) {
  auto clip = tone(100, 1);
  auto &first = playing(clip, true), &second = playing(clip, true), &third = playing(clip, true);
  first.node().destroy();
  second.node().setActive(false);
  test.frames(2);
  EXPECT_EQ(sounds.mixer().playing().size(), 1u);
  third.node().setActive(false);
  record(0.1);
  EXPECT_EQ(loudest(record(0.1)), 0);
}

// A long clip stays packed, and is unpacked while it plays: from any place, and round without a gap.
TEST_F(SoundTest, aPackedClipPlaysFromAnyPlaceAndRound) {
  ClipPtr aura = sounds.clip("Sound/AuraHero");
  ASSERT_TRUE(aura && !aura->packed.empty());
  ASSERT_EQ(aura->rate, Mixer::rate);
  auto& source = playing(aura, true);
  const size_t length = aura->frames(), second = Mixer::rate;
  auto heard = record(2 * aura->seconds());
  ASSERT_GT(loudest(heard), 0.03);
  auto differ = [&](size_t from, const std::vector<float>& others, size_t begin) {
    float most = 0;
    for (size_t i = begin; i < others.size(); i++) most = std::max(most, std::abs(heard[from + i] - others[i]));
    return most;
  };
  const size_t moment = second / 100;  // in which the end flows into the beginning, and a sound fades in
  EXPECT_LT(differ(0, {heard.begin() + long(length), heard.end()}, moment), 0.001) << "the second round is another one";
  source.stop();
  record(0.1);
  source.play(1);
  EXPECT_LT(differ(second, record(1), moment), 0.001);
  EXPECT_NEAR(source.position(), 2, 0.001);
}

// Without a sound device the frames' own time moves the clips, so that whoever waits for an end does not wait for ever.
TEST_F(SoundTest, playsSilentlyByTheFrames) {
  auto& source = playing(tone(100, 1, 8000));
  auto& music = playing(tone(100, 0.3), true);
  test.frames(59);
  EXPECT_TRUE(source.playing());
  test.frames(2);
  EXPECT_FALSE(source.playing());
  EXPECT_TRUE(music.playing());
  source.play();
  EXPECT_TRUE(source.playing());
}

}  // namespace
}  // namespace engine
