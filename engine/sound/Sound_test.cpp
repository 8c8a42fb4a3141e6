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

// What the game ships: each file can be read, is loud enough and not cut off, and music goes round without a click.
TEST_F(SoundTest, allFilesOfTheGameCanBePlayed) {
  int files = 0;
  for (auto& entry : std::filesystem::directory_iterator("content/Sound")) {
    std::string name = entry.path().stem().string();
    ClipPtr clip = sounds.clip("Sound/" + name);
    ASSERT_TRUE(clip) << name;
    files++;
    auto loud = [&](size_t i) { return std::abs(int(clip->samples[i])); };
    int top = 0;
    for (size_t i = 0; i < clip->samples.size(); i++) top = std::max(top, loud(i));
    EXPECT_GT(top, 8000) << name;
    EXPECT_LT(top, 32000) << name;
    if (name.starts_with("BGM") || name.starts_with("Aura")) {  // those that loop
      EXPECT_LT(std::abs(clip->samples.back() - clip->samples.front()), 3000) << name;
    } else {
      EXPECT_LT(loud(clip->samples.size() - 1), 500) << name;
    }
  }
  EXPECT_GT(files, 20);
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
