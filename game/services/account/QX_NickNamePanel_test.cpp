/*
 * Runs QX_NickNamePanel::Claim in transactions on the test cloud, with two players whose documents
 * lie in different branches.
 */
#include "game/services/account/QX_NickNamePanel.h"

#include <gtest/gtest.h>

#include "game/account/cloud/TestCloudGame.h"

namespace {

struct NickNames : testing::Test, TestCloudGame {
  Task<Value> claim(std::string user, std::string name) {
    return faults->documents().transact(user, [user, name](cloud::Transaction& documents) -> Value {
      return QX_NickNamePanel::Claim(documents, user, name);
    });
  }
};

TEST_F(NickNames, OneOfTwoGetsTheName) {
  store("LIVEESA_USER/a", {{"accountLV", Map{{"nick", "Tansy"}, {"exp", "7"}}}});
  auto one = claim("LIVEESA_USER/a", "Lena"), other = claim("LIVE_USER/b", "Lena");
  // Exactly one claim may succeed; which one is left open.
  EXPECT_NE(wait(std::move(one)).boolean(), wait(std::move(other)).boolean());
  // Takes the name from the second player, in case he was the one who got it.
  store("LIVE_USER/b", {});
  EXPECT_TRUE(wait(claim("LIVEESA_USER/a", "Lena")).boolean()) << "asked again, after an answer that was lost";
  // The claim merges, so the experience beside the name stays.
  EXPECT_EQ(stored("LIVEESA_USER/a"), R"({"accountLV":{"nick":"Lena","exp":"7"}})");
  EXPECT_FALSE(wait(claim("LIVE_USER/b", "Lena")).boolean());
  EXPECT_TRUE(wait(claim("LIVE_USER/b", "Tansy")).boolean()) << "nobody has it any more";
}

}  // namespace
