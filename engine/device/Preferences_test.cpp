/*
 * Runs Preferences and the file functions against real folders. A later run of the game is played
 * by a second TestWorld that is pointed at the first one's player folder. The kill test forks a
 * writer, ends it at shifting moments and checks what a new reader finds; the last two tests cover
 * names that lead out of a folder and a write that fails.
 */
#include "engine/device/Preferences.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/device/Files.h"
#include "engine/frame/TestWorld.h"

namespace engine {
namespace {

TEST(Preferences, standInTheNextRunAndAnswerDefaultsWhenAbsent) {
  TestWorld first;
  auto& kept = first.world.part<Preferences>();
  kept.set("name", "a\ttab, a \\ and\nanother line");
  kept.set("key\twith a tab", -7);
  kept.set("gone", 1);
  kept.remove("gone");
  TestWorld second;
  // Must come before the first part<Preferences>(), because the file is read in the constructor.
  second.device.player = first.device.playerFolder();
  auto& read = second.world.part<Preferences>();
  EXPECT_EQ(read.text("name"), "a\ttab, a \\ and\nanother line");
  EXPECT_EQ(read.integer("key\twith a tab"), -7);
  EXPECT_EQ(read.integer("gone", 60), 60);
  EXPECT_EQ(read.text("key\twith a tab", "no text"), "no text");
  EXPECT_EQ(read.integer("name", 5), 5);
}

TEST(Preferences, areLikeNewOnesWhenTheyCannotBeRead) {
  TestWorld test;
  // A folder in the place of the file makes the reading fail, which is not the same as a missing
  // file.
  std::filesystem::create_directories(test.device.playerFolder() / "preferences.txt");
  EXPECT_EQ(test.world.part<Preferences>().integer("any", 3), 3);
  EXPECT_EQ(test.logged.size(), 1u);
}

// A process that writes without a pause is killed again and again; what it leaves must always be a whole file.
TEST(Preferences, surviveAKillInTheMiddleOfWriting) {
  DrivenDevice device;
  auto folder = device.playerFolder();
  std::string filling(100'000, 'x');
  int last = -1;
  for (int round = 0; round < 8; round++) {
    int begun[2];
    ASSERT_EQ(pipe(begun), 0);
    pid_t child = fork();
    if (child == 0) {
      TestWorld mine;
      mine.device.player = folder;
      auto& preferences = mine.world.part<Preferences>();
      // Goes on above the last number found, so the numbers rise over all rounds and an older file
      // would show.
      for (int i = last + 1;; i++) {
        preferences.set("first", i);
        preferences.set("long", std::to_string(i) + filling);
        preferences.set("zlast", i);
        if (write(begun[1], "!", 1) != 1) _exit(1);
      }
    }
    // With the parent's writing end closed, read returns 0 if the child dies early, where it would
    // otherwise wait forever.
    close(begun[1]);
    char mark;
    // The mark comes after all three values were set once, so each key is in the file before the
    // kill.
    ASSERT_EQ(read(begun[0], &mark, 1), 1);
    // From 0 to 1750 microseconds, to hit another point of the writing in each round.
    usleep(useconds_t(round * 250));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    close(begun[0]);
    TestWorld after;
    after.device.player = folder;
    auto& preferences = after.world.part<Preferences>();
    int first = preferences.integer("first"), end = preferences.integer("zlast");
    ASSERT_GT(first, last);
    // Each set replaces the file, first before zlast. A kill between them leaves 5 and 4, say; any
    // other gap would mean a lost write.
    ASSERT_TRUE(first == end || first == end + 1) << first << " and " << end;
    std::string text = preferences.text("long");
    // stoi stops at the first x, so a text that begins with 12 must be 100002 letters long.
    ASSERT_EQ(text.size(), filling.size() + std::to_string(std::stoi(text)).size());
    ASSERT_TRUE(after.logged.empty());
    last = first;
  }
}

TEST(Files, cannotLeaveTheirFolder) {
  TestWorld test;
  // The content lies inside the player's folder, so "../secret" names a file that does exist and
  // only the check of the path can refuse it.
  test.device.content = test.device.playerFolder() / "content";
  replaceFile(test.device.content / "Sound/coin.wav", "ding");
  replaceFile(test.device.playerFolder() / "secret", "s");
  auto& resources = test.world.part<ResourceFiles>();
  EXPECT_EQ(resources.read("Sound/coin.wav"), "ding");
  std::string outside = (test.device.playerFolder() / "secret").string();
  // The length of 16 keeps the zero byte and the x behind it, which a plain literal would lose.
  for (std::string path : {std::string("../secret"), std::string("Sound/../../secret"), outside, std::string(),
                           std::string("Sound"), std::string("Sound/none.wav"), std::string("Sound/coin.wav\0x", 16)})
    EXPECT_FALSE(resources.read(path)) << path;
  EXPECT_THROW(test.world.part<PlayerFiles>().write("../up", "x"), std::invalid_argument);
}

// Relies on replaceFile needing the name with ".new" beside its target; if that name changes, the
// folder made here blocks nothing.
TEST(Files, aFailedWriteSaysSoAndLeavesTheOldContent) {
  DrivenDevice device;
  auto file = device.playerFolder() / "kept";
  replaceFile(file, "old");
  std::filesystem::create_directory(file.string() + ".new");  // nothing can be written there now
  EXPECT_THROW(replaceFile(file, "new"), std::system_error);
  EXPECT_EQ(readFile(file), "old");
}

}  // namespace
}  // namespace engine
