/*
 * Signs players in, links further logins and signs out against a faked cloud, and checks what the
 * player would be told. The two actions of the fixture write into `outcomes`: "ok" for success,
 * the message for an error. A test starts one login and then calls `outcome`, which lets frames
 * pass and takes the single result. Accounts, links and faults last through a test, so its steps
 * build on one another and cannot be reordered.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/cloud/Auth.h"
#include "game/account/cloud/FacebookManager.h"
#include "game/account/cloud/TestCloudGame.h"

namespace {

struct Login : testing::Test, TestCloudGame {
  // The application's 1.0.0 is not below LIVE and is below REVIEW, so the gate settles on the
  // branch of server 1, LIVE.
  Login() { gate(R"({"VersionUrl":"","LIVE":"1.0.0","REVIEW":"99.0.0"})", "1.0.0", 1); }

  std::vector<std::string> outcomes;
  FirebaseManager::NextAction next = [this] { outcomes.push_back("ok"); };
  FirebaseManager::ErrorAction error = [this](std::string text) { outcomes.push_back(std::move(text)); };
  /// The one outcome of what was started.
  std::string outcome() {
    // Neither action may run before the starting call has returned.
    EXPECT_TRUE(outcomes.empty()) << "inside the call";
    frames(12);
    EXPECT_EQ(outcomes.size(), 1u);
    // With no outcome the check above has already failed; the empty text avoids calling front() on
    // an empty vector.
    std::string one = outcomes.empty() ? "" : outcomes.front();
    outcomes.clear();
    return one;
  }
};

TEST_F(Login, EveryWayLeadsToAPlayerAndTheGuestStaysTheSame) {
  EXPECT_FALSE(manager().user);
  manager().isGuestLogin(next, error);
  EXPECT_EQ(outcome(), "ok");
  std::string guest = manager().UserUid();
  EXPECT_TRUE(manager().CanLinkWith(FirebaseManager::LoginType::Store));
  manager().LinkGooglePlayGameLogin(next, error);
  EXPECT_EQ(outcome(), "ok");
  EXPECT_FALSE(manager().CanLinkWith(FirebaseManager::LoginType::Store));
  EXPECT_TRUE(manager().CanLinkWith(FirebaseManager::LoginType::Facebook));
  // No enumerator has the value 2, so this takes the path past the switch.
  EXPECT_TRUE(manager().CanLinkWith(FirebaseManager::LoginType(2)));

  manager().UserLogOut();
  frames(2);
  EXPECT_FALSE(manager().user);
  manager().isGameCenterLogin(next, error);
  EXPECT_EQ(outcome(), "ok");
  EXPECT_NE(manager().UserUid(), guest);
  manager().LinkGooglePlayGameLogin(next, error);
  EXPECT_EQ(outcome(), "AccountLinkFailedPopupBody");  // it belongs to the guest
  // Signing in with the store's login, unlike linking it, leads back to the guest who owns it.
  manager().isGooglePlayGameLogin(next, error);
  EXPECT_EQ(outcome(), "ok");
  EXPECT_EQ(manager().UserUid(), guest);
  // Somebody is signed in already, and the guest login keeps him instead of making a new player.
  manager().isGuestLogin(next, error);
  EXPECT_EQ(outcome(), "ok");
  EXPECT_EQ(manager().UserUid(), guest);
}

TEST_F(Login, FailuresAreToldInTheirOwnWords) {
  using testing::StartsWith;
  manager().isGuestLogin("a@b.c", "secret", next, error);
  std::string refused = outcome();  // of the user's creation: the failed sign-in before it is not told
  EXPECT_THAT(refused, StartsWith("CreateUserWithEmailAndPasswordAsync encountered an error: "));
  EXPECT_THAT(refused, testing::Not(testing::HasSubstr("secret")));

  // The fault stays for both sign-ins that follow; the store's own screen still works, so the
  // second message names the credential call.
  faults->add({.call = "auth.signIn"});
  manager().isGuestLogin(next, error);
  EXPECT_THAT(outcome(), StartsWith("CreateUserWithEmailAndPasswordAsync encountered an error: "));
  manager().isGooglePlayGameLogin(next, error);
  EXPECT_THAT(outcome(), StartsWith("SignInWithCredentialAsync encountered an error: "));
  // Now the provider's screen fails, before any sign-in is tried, and the texts of that first step
  // appear.
  faults->add({.call = "auth.login"});
  manager().isGooglePlayGameLogin(next, error);
  EXPECT_THAT(outcome(), StartsWith("The login of the game service has failed: "));
  manager().isGameCenterLogin(next, error);
  EXPECT_THAT(outcome(), StartsWith("Errors occurred: "));
}

TEST_F(Login, TheSocialNetworkSignsInOrLinksAndNeedsAConnection) {
  FacebookManager& social = *FacebookManager::Inst;
  social.SetCallbackAction(next, error);
  faults->setConnected(false);
  social.Login(false);
  frames(12);
  // Without a connection the login runs neither action, not even the one for errors.
  EXPECT_TRUE(outcomes.empty());

  faults->setConnected(true);
  social.Login(false);
  EXPECT_EQ(outcome(), "ok");
  EXPECT_FALSE(manager().CanLinkWith(FirebaseManager::LoginType::Facebook));
  manager().isGuestLogin(next, error);
  EXPECT_EQ(outcome(), "ok");
  // True asks for a link instead of a sign-in. The player has this login already, so it is
  // refused.
  social.Login(true);
  EXPECT_EQ(outcome(), "AccountLinkFailedPopupBody");
}

TEST_F(Login, TheIdentityTokenIsAskedForWithTheDigestOfItsNonce) {
  manager().isGameCenterLogin(next, error);
  outcome();
  // Must hold before the search below, whose result is used without a test for the end.
  ASSERT_EQ(faults->count("auth.login", "apple *"), 1);
  auto& calls = faults->calls();
  auto asked = std::find_if(calls.begin(), calls.end(), [](auto& one) { return one.call == "auth.login"; });
  EXPECT_THAT(asked->path, testing::MatchesRegex("apple [0-9a-f]+"));
  // Six characters for "apple " and 64 for the digest.
  EXPECT_EQ(asked->path.size(), 6 + 64u);
  EXPECT_EQ(FirebaseManager::GenerateSHA256NonceFromRawNonce("abc"),
            "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");

  // Each of the 64 signs is expected about 312 times, so one that is missing altogether would
  // hardly be chance.
  std::string text = FirebaseManager::GenerateRandomString(20'000);
  EXPECT_EQ(text.size(), 20'000u);
  EXPECT_EQ(std::set(text.begin(), text.end()).size(), 64u);
  EXPECT_EQ(text.find('W'), text.npos);
}

}  // namespace
