/*
 * Checks how invitations are parsed and how the folder of a player takes over an account from one.
 * The tests work on texts and temporary folders and never connect, so no server is needed.
 */
#include "engine/cloud/shared/Membership.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/cloud/Errors.h"
#include "engine/cloud/TestCloud.h"
#include "engine/device/Files.h"

using namespace engine;
using namespace engine::cloud;
using shared::Membership;

namespace {

// 64 characters, because parse() refuses a digest of any other length.
const std::string digest(64, 'a'), invitation = "torvale://10.0.0.1:5470/" + digest + "/d00r";

TEST(Membership, TakesAnInvitationAndNothingElse) {
  auto found = Membership::parse(invitation + "\n");
  ASSERT_TRUE(found);
  EXPECT_EQ(found->host + " " + found->port + " " + found->door + found->id, "10.0.0.1 5470 d00r");
  EXPECT_EQ(Membership::parse(invitation + "/ann/secret")->secret, "secret");
  // Among them are four parts, five with an empty secret, a host without a port, a space in the
  // host and a quote in the door.
  for (const std::string& text :
       {std::string(), std::string("alone"), invitation.substr(0, 40), invitation + "/ann", invitation + "/ann/",
        "torvale://10.0.0.1/" + digest + "/d00r", "torvale://a b:1/" + digest + "/d00r",
        "torvale://10.0.0.1:5470/" + digest + "/d' host='other"})
    EXPECT_FALSE(Membership::parse(text)) << text;
}

TEST(Membership, ASecondDeviceIsItsOwnersAloneAndDrivesNobodyOut) {
  TestFolder group;
  auto player = group.path / "player-2", note = group.path / "cloud-invitation";
  std::filesystem::create_directories(player);
  EXPECT_FALSE(Membership::of(group.path, player)) << "who was not invited plays on his own disk";
  std::ofstream(note) << "torvale:";
  EXPECT_THROW(Membership::of(group.path, player), Unavailable);

  // The second bob finds his own account already there. It must not be put aside, or ".before-bob"
  // would hold his account instead of ann's.
  for (const char* who : {"ann", "bob", "bob"}) {
    std::ofstream(note) << invitation << "/" << who << "/his";
    EXPECT_EQ(Membership::of(group.path, player)->id, who);
  }
  EXPECT_EQ(readFile(note), invitation + "\n") << "the next player of this machine is somebody else";
  EXPECT_EQ(Membership::of(group.path, player)->id, "bob");
  // The group's folder serves as a player without an account: he is invited, but has no id yet.
  EXPECT_EQ(Membership::of(group.path, group.path)->id, "");
  std::string file = "cloud-" + digest.substr(0, 16) + ".player";
  EXPECT_EQ(readFile(player / (file + ".before-bob")), "ann his\n");
  auto others = std::filesystem::perms::group_all | std::filesystem::perms::others_all;
  for (auto& one : {player / file, note})
    EXPECT_EQ(std::filesystem::status(one).permissions() & others, std::filesystem::perms::none) << one;
}

}  // namespace
