/*
 * Writes LiveBranches::All as 'LIVE', 'LIVEESA' and looks for just that text in rights.sql, so
 * order and spacing count too; a file that cannot be read fails as well.
 */
#include "game/account/cloud/LiveBranches.h"

#include <gtest/gtest.h>

#include "engine/device/Files.h"

TEST(LiveBranches, AGroupsServerKnowsTheSameOnes) {
  std::string names;
  for (std::string_view branch : LiveBranches::All) names += fmt::format("{}'{}'", names.empty() ? "" : ", ", branch);
  EXPECT_NE(engine::readFile(engine::programFolder() / "../../game/account/cloud/rights.sql")
                .value_or("")
                .find("SELECT ARRAY[" + names + "]"),
            std::string::npos)
      << "live_branches() in rights.sql must be " << names;
}
