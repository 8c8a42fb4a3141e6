/*
 * Loads data files through a local backend on a temporary folder and checks which branch folder is
 * read, how often a load is tried and which names are refused. Both callbacks write to one list,
 * told, so the tests also see their order.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/account/cloud/TestCloudGame.h"

namespace {

struct DataFiles : testing::Test, TestCloudGame {
  std::vector<std::string> told;
  DataFiles() {
    device.data = folder;
    for (const char* branch : {"LIVE", "REVIEW"}) {
      std::filesystem::create_directories(folder / "storage" / branch);
      std::ofstream(folder / "storage" / branch / "Arms") << "arms of " << branch;
    }
    std::ofstream(folder / "secret") << "secret";
  }
  void load(std::string name) {
    manager().GetDoloadUrl(
        std::move(name), [this](std::string text) { told.push_back("text " + text); },
        [this](std::string text) { told.push_back("error " + text); });
    // The load only starts in the call above; these frames let both attempts finish before a test
    // looks at told.
    frames(12);
  }
};

TEST_F(DataFiles, ComeFromTheFolderOfTheBuild) {
  load("Arms");
  EXPECT_EQ(told, std::vector<std::string>{"text arms of LIVE"});
  gate(R"({"VersionUrl":"","LIVE":"1.0.0","REVIEW":"1.0.0"})", "1.0.0", 1);
  load("Arms");  // chosen once for the whole process
  EXPECT_EQ(told.back(), "text arms of LIVE");
}

TEST_F(DataFiles, ABuildUnderReviewHasAFolderOfItsOwn) {
  gate(R"({"VersionUrl":"","LIVE":"1.0.0","REVIEW":"1.0.0"})", "1.0.0", 1);
  load("Arms");
  EXPECT_EQ(told, std::vector<std::string>{"text arms of REVIEW"});
}

TEST_F(DataFiles, AreTriedTwiceBeforeTheFailureIsTold) {
  // Only the first read fails, so the second attempt delivers and no error is told.
  faults->add({.call = "files.read", .nth = 1});
  load("Arms");
  EXPECT_EQ(told, std::vector<std::string>{"text arms of LIVE"});
  told.clear();
  load("Legs");
  // One address for each attempt. The file is missing both times, so the error comes first and
  // then the empty text that ends every failed load.
  EXPECT_EQ(faults->count("files.address", "LIVE/Legs"), 2);
  EXPECT_EQ(told, (std::vector<std::string>{
                      "error Storage Exception\nthere is no file LIVE/Legs\n(there is no file LIVE/Legs)", "text "}));
}

TEST_F(DataFiles, NoNameLeadsOutOfTheFolder) {
  // Each name has to be refused with an error about the name itself; a mere "there is no file"
  // would not pass.
  for (const char* name : {"../../secret", "../../../etc/passwd", "..", "/etc/passwd", ".hidden", "a\\b", ""}) {
    SCOPED_TRACE(name);
    told.clear();
    load(name);
    ASSERT_EQ(told.size(), 2u);
    EXPECT_THAT(told[0], testing::HasSubstr("no name of a file"));
    EXPECT_EQ(told[1], "text ");
  }
}

}  // namespace
