// The puppets and animators of the content folder, as a designer left them.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/frame/TestWorld.h"
#include "engine/motion/AnimatorData.h"
#include "engine/motion/DataFiles.h"
#include "engine/puppets/PuppetData.h"

namespace engine::content_test {

template <class T>
std::vector<std::string> problems(World& world, const std::string& path) {
  return world.part<DataFiles<T>>().problems(path);
}

TEST(Content, EveryPuppetAndAnimatorCanBeRead) {
  TestWorld test;
  int read = 0;
  // The path is relative, so the test has to run from the folder that holds content.
  for (auto& entry : std::filesystem::recursive_directory_iterator("content")) {
    std::string path = std::filesystem::relative(entry.path(), "content").generic_string();
    size_t kind = path.rfind(".puppet.xml"), other = path.rfind(".animator.xml");
    // Files are asked for without their ending: spine/hero.puppet.xml is known as spine/hero.
    if (kind != path.npos) EXPECT_THAT(problems<PuppetData>(test.world, path.substr(0, kind)), testing::IsEmpty());
    if (other != path.npos) EXPECT_THAT(problems<AnimatorData>(test.world, path.substr(0, other)), testing::IsEmpty());
    read += kind != path.npos || other != path.npos;
  }
  // Without this, a folder in which nothing was found would pass.
  EXPECT_GE(read, 2);
}

TEST(Content, TheHeroHasWhatTheBattleAsksFor) {
  TestWorld test;
  auto hero = test.world.part<DataFiles<PuppetData>>().get("spine/hero");
  for (auto name : {"eff_head", "eff_hit", "eff_talk", "Fx_particle", "projectile"}) {
    ASSERT_GE(hero->bone(name), 0) << name;
    // A bone without a parent is placed by its own values alone, with no other bone carrying it
    // along.
    EXPECT_EQ(hero->bones[size_t(hero->bone(name))].parent, -1) << name << ": its own place is its place in the puppet";
  }
  for (auto name : {"attack1", "attack2", "attack3", "attack_up", "skill"}) {
    auto clip = hero->clip(name);
    ASSERT_TRUE(clip) << name;
    auto hit = std::find_if(clip->keys.begin(), clip->keys.end(), [](auto& key) { return key.name == "hit"; });
    // The hit has to come before the end of the clip; one at exactly its length is refused as
    // well.
    EXPECT_TRUE(hit != clip->keys.end() && hit->time < clip->length) << name << " never lets go";
  }
  // Skins are looked up by number as text, and 1012 is left out of the range on purpose.
  for (int id = 1000; id <= 1013; id++)
    if (id != 1012) EXPECT_TRUE(hero->skin(std::to_string(id))) << id;
}

}  // namespace engine::content_test
