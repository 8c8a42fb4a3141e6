/*
 * Tests what is heard when music and effects are asked for through GameManager, Resource and
 * ManySounds. The fixture writes short clips into the test game's folder and publishes a small
 * sound table with volume constants; a test then asks for sounds, lets frames pass where time
 * matters, and reads the mixer back as text. The tables are reached through SheetList::Inst, so
 * the destructor takes them away again before the next test.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/sound/Mixer.h"
#include "engine/sound/Sound.h"
#include "game/core/GameManager.h"
#include "game/core/ManySounds.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/TestGame.h"
#include "game/tables/Sounds.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct GameSound : testing::Test, TestGame {
  // Added before the constructor's body runs, so the manager is there before the tables are.
  GameManager& app = node().add<GameManager>();

  GameSound() {
    for (const char* name : {"BGM_a", "BGM_b", "hit", "coin", "touch", "open"}) addClip(name);
    auto tables = std::make_shared<Excel::SheetList>();
    // Four cells a row, the id first and the path last, and the rows run on without a break. Id 5
    // names a path for which no clip is written.
    tables->dic_Sound = Excel::TableReader::Read<Excel::SoundDic>(
        "1\t0\t\tSound/BGM_a\t2\t0\t\tSound/BGM_b\t3\t0\t\tSound/hit\t4\t0\t\tSound/coin\t5\t0\t\tSound/none"
        "\t10049\t0\t\tSound/touch\t10006\t0\t\tSound/open");
    auto constants = std::make_shared<Excel::CONSTDic>();
    // Unequal volumes tell music from effects: BGM_a is expected at 0.50, hit at 1.00.
    constants->BGMVolume = 0.5f;
    constants->EffectVolume = constants->BGMPitch = constants->EffectPitch = 1;
    tables->dic_CONST = constants;
    Excel::SheetList::Publish(tables);
  }
  ~GameSound() override { Excel::SheetList::Publish(nullptr); }

  /// Half a second of silence.
  void addClip(const std::string& name) {
    std::string samples(8000, '\0');
    auto number = [](std::uint32_t value, int bytes) {
      return std::string(reinterpret_cast<char*>(&value), size_t(bytes));
    };
    // One channel of 8000 two-byte samples a second makes 16000 bytes a second, so the 8000 bytes
    // of data last 0.5 s.
    std::string format =
        number(1, 2) + number(1, 2) + number(8000, 4) + number(16000, 4) + number(2, 2) + number(16, 2);
    std::filesystem::create_directories(folder / "Sound");
    std::ofstream(folder / "Sound" / (name + ".wav"), std::ios::binary)
        << "RIFF" << number(36 + 8000, 4) << "WAVEfmt " << number(16, 4) << format << "data" << number(8000, 4)
        << samples;
  }
  /// What sounds, as "path volume".
  std::vector<std::string> playing() {
    std::vector<std::string> all;
    for (auto& one : world.part<Sounds>().mixer().playing())
      all.push_back(fmt::format("{} {:.2f}", one.clip.substr(one.clip.find('/') + 1), one.volume));
    return all;
  }
};

TEST_F(GameSound, MusicPlaysOnUntilAnotherIsAskedFor) {
  app.PlayBGM(1);
  frames(60);
  EXPECT_THAT(playing(), ElementsAre("BGM_a 0.50"));
  // Stopping leaves the track set, so asking for the same id stays silent until StartBGM, while
  // another id is heard without it.
  app.StopBGM();
  frames();
  app.PlayBGM(1);
  frames();
  EXPECT_THAT(playing(), IsEmpty());  // it is set already
  app.StartBGM();
  EXPECT_THAT(playing(), ElementsAre("BGM_a 0.50"));
  app.PlayBGM(2);
  frames();
  EXPECT_THAT(playing(), ElementsAre("BGM_b 0.50"));
}

TEST_F(GameSound, RemembersTheMusicUntilTheTablesAreThere) {
  auto tables = Excel::SheetList::Inst;
  Excel::SheetList::Publish(nullptr);
  app.PlayBGM(2);
  EXPECT_FALSE(app.IsPlayBGM());
  Excel::SheetList::Publish(tables);
  app.StartBGM();
  EXPECT_THAT(playing(), ElementsAre("BGM_b 0.50"));
}

TEST_F(GameSound, AnEffectDoesNotSoundOverItself) {
  Resource::LoadAudioClip(3, false);
  Resource::LoadAudioClip(4, 0.3f, false);
  frames(10);
  // Takes the place of the first hit: one entry at 0.70 is expected, not two.
  Resource::LoadAudioClip(3, 0.7f, false);
  Resource::LoadAudioClip(5, false);   // has no clip
  Resource::LoadAudioClip(99, false);  // no row
  frames(3);
  EXPECT_THAT(playing(), testing::UnorderedElementsAre("hit 0.70", "coin 0.30"));
  frames(60);
  Resource::LoadAudioClip(4, false);
  EXPECT_EQ(app.node().findAll<SoundSource>().size(), 2u);  // the idle one is used again
}

TEST_F(GameSound, APressSoundsLikeWhatComesOfIt) {
  Resource::LoadAudioClip(SoundEnum::UI_TOUCH, false);
  frames();
  Resource::LoadAudioClip(SoundEnum::UI_POPUP_OPEN, false);
  frames(2);
  EXPECT_THAT(playing(), ElementsAre("open 1.00"));
  frames(12);
  Resource::LoadAudioClip(3, false);  // comes by itself, later
  EXPECT_THAT(playing(), testing::UnorderedElementsAre("open 1.00", "hit 1.00"));
}

TEST_F(GameSound, WhatSoundsManyTimesRingsOnBesideItself) {
  auto hit = Resource::LoadAudioClip(3);
  ManySounds::Play(hit, 1, 0);
  // No time has passed since the first call, which is less than asOne, so Play returns early.
  ManySounds::Play(hit, 1, 0);  // nobody hears these two apart
  EXPECT_EQ(playing().size(), 1u);
  // 21 sounds have begun by the end, but FreeOne makes no more than 8 sources and then takes the
  // one begun first.
  for (int i = 0; i < 20; i++) frames(4), ManySounds::Play(hit, 0.2f, 0);
  EXPECT_EQ(playing().size(), 8u);
}

TEST_F(GameSound, LoweredSoundIsATenth) {
  app.PlayBGM(1);
  // Reaches the music that plays already, 0.5 to 0.05, as well as later effects; only the coin,
  // which ignores the lowering, stays at 1.00.
  GameManager::SoundVolumeSizeDown();
  Resource::LoadAudioClip(3, false);
  Resource::LoadAudioClip(4, true);
  EXPECT_THAT(playing(), ElementsAre("BGM_a 0.05", "hit 0.10", "coin 1.00"));
  GameManager::SoundVolumeSizeReset();
  EXPECT_EQ(playing()[0], "BGM_a 0.50");
}

}  // namespace
