/*
 * Holds one folder three times within a single process, which works because each HeldFolder opens
 * the folder itself and flock sets separate opens against each other.
 */
#include "engine/device/HeldFolder.h"

#include <gtest/gtest.h>

#include <optional>

#include "engine/device/DrivenDevice.h"

using namespace engine;

namespace {

TEST(HeldFolder, EveryGameAtOnceIsAnotherPlayer) {
  DrivenDevice lends;
  std::filesystem::path all = lends.playerFolder();
  // The second and third each try the taken folder for about a second before they move on.
  std::optional<HeldFolder> first(all), second(all), third(all);
  EXPECT_EQ(first->path(), all);
  EXPECT_EQ(second->path(), all / "player-2");
  EXPECT_EQ(third->path(), all / "player-3");
  for (auto* one : {&first, &second, &third}) EXPECT_EQ(HeldFolder::shared((*one)->path()), all);
  first.reset(), second.reset();
  EXPECT_EQ(HeldFolder(all).path(), all);  // whoever starts next goes on where the first one was
}

}  // namespace
