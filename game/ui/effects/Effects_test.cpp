// The effects of the battle, as a designer left them.
#include <gtest/gtest.h>

#include "engine/device/Files.h"
#include "engine/frame/TestWorld.h"
#include "engine/motion/Particles.h"
#include "engine/templates/Templates.h"
#include "game/core/Resource.h"
#include "game/core/TestGame.h"
#include "game/ui/ParticleLifeCycle.h"

/// One that never ended would stay in the battle for ever, and so would the next and the next.
TEST(Effects, BurstAndAreGone) {
  for (std::string folder : {"Hit", "Bits", "Death", "Buff"}) {
    TestWorld test;
    test.device.content = programFolder() / "../../content";
    auto& templates = test.world.part<Templates>();
    std::vector<Ref<Node>> shown;
    for (auto& path : templates.paths())
      if (path.starts_with("Effects/" + folder + "/"))
        if (Node* effect = templates.make(path); effect->find<Particles>()) shown.push_back(effect);
    ASSERT_FALSE(shown.empty()) << folder;
    test.frames(5 * 60);
    for (auto& effect : shown) EXPECT_FALSE(effect) << folder << "/" << effect->name();
  }
}

/// A change of scenes gives effects back before they end. Whoever waited for that end may be gone when they are shown
/// again.
TEST(Effects, ForgetWhoWaitedWhenTheyAreGivenBackEarly) {
  TestGame game;
  game.addTemplate("Effects/Spark", "<particles class='ParticleLifeCycle' burst='1' life='0.1' length='0.1'/>");
  auto show = [&] { return Resource::LoadResource("Effects/Spark", ResourceState::PoolObject, &game.node()); };
  Node* effect = show();
  int ended = 0;
  effect->get<ParticleLifeCycle>()->OnEndEvent = [&] { ended++; };
  Resource::Release(effect);
  ASSERT_EQ(show(), effect);
  game.frames(60);
  EXPECT_FALSE(effect->active());
  EXPECT_EQ(ended, 0);
}
