// How a player signs in, adds further logins to the same account, and signs out.
#include <openssl/rand.h>
#include <openssl/sha.h>

#include "engine/cloud/Errors.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

namespace {

// These names only begin the error messages, as in "SignInWithEmailAndPasswordAsync was
// canceled."; they do not choose the call that is made.
constexpr const char *createUser = "CreateUserWithEmailAndPasswordAsync", *useCredential = "SignInWithCredentialAsync";
constexpr const char* useEmail = "SignInWithEmailAndPasswordAsync";

/// Tells the outcome of a sign-in or a link. `failed` makes the message of an error, if it is not the usual one.
Task<> Report(Task<cloud::User> task, const char* call, FirebaseManager::NextAction next,
              FirebaseManager::ErrorAction error, std::function<void(std::string)> failed = {}) {
  // Stays empty exactly when the task succeeds, as both handlers fill it with text that is never
  // empty. That makes it the mark by which the last line picks the action.
  std::string problem;
  try {
    co_await task;
  } catch (const cloud::Cancelled&) {
    // A cancellation goes to `error` even where `failed` is given. So a cancelled e-mail sign-in
    // creates no user, and a cancelled link is told with this text instead of the usual link
    // message.
    problem = fmt::format("{} was canceled.", call);
  } catch (const std::exception& raised) {
    problem = fmt::format("{} encountered an error: {}", call, raised.what());
    if (failed) {
      // `failed` takes over completely: returning here keeps `error` from running as well, unless
      // `failed` calls it itself.
      failed(std::move(problem));
      co_return;
    }
  }
  // Runs outside the try block, so an exception from `next` is not mistaken for a failed sign-in.
  problem.empty() ? next() : error(std::move(problem));
}

/// Hands on what a provider's own login screen gave, or tells why it gave nothing.
Task<> WithLogin(Task<cloud::Credential> login, std::function<void(cloud::Credential)> next,
                 std::function<void(std::string)> failed) {
  cloud::Credential credential;
  std::string problem;
  // A flag of its own is needed here, because what() may be an empty text and must still count as
  // a failure.
  bool ok = false;
  try {
    credential = co_await login;
    ok = true;
  } catch (const cloud::Cancelled&) {
    problem = "it was canceled.";
  } catch (const std::exception& raised) {
    problem = raised.what();
  }
  ok ? next(std::move(credential)) : failed(std::move(problem));
}

// Used for signing in and for linking through the store. It covers only the provider's screen;
// what fails after that is worded by Report or LinkWith.
std::function<void(std::string)> StoreFailed(FirebaseManager::ErrorAction error) {
  return [error](std::string problem) { error("The login of the game service has failed: " + problem); };
}

cloud::Credential SocialCredential(std::string accessToken) {
  return {.provider = cloud::provider::social, .token = std::move(accessToken)};
}

}  // namespace

void FirebaseManager::isGuestLogin(NextAction next, ErrorAction error) {
  Report(auth->signIn({}), createUser, std::move(next), std::move(error)).forget();
}

// Tries to sign in first and creates the user only when that raises an error, whatever the error
// is. Its text is dropped, so the player hears just the outcome of the creation.
void FirebaseManager::isGuestLogin(std::string email, std::string pwd, NextAction next, ErrorAction error) {
  // The arguments are copied and not moved, because the first attempt below needs them too.
  auto create = [this, email, pwd, next, error](std::string) { isGuestSign(email, pwd, next, error); };
  Report(auth->signIn({.provider = cloud::provider::email, .token = pwd, .email = email}), useEmail, next, error,
         create)
      .forget();
}

void FirebaseManager::isGuestSign(std::string email, std::string pwd, NextAction next, ErrorAction error) {
  cloud::Credential credential{.provider = cloud::provider::email, .token = std::move(pwd), .email = std::move(email)};
  // This flag is what sets the request apart from the e-mail sign-in above, which sends the same
  // provider, address and password.
  credential.create = true;
  Report(auth->signIn(std::move(credential)), createUser, std::move(next), std::move(error)).forget();
}

// Takes two steps: the store's screen yields a credential, then the cloud signs in with it. Each
// step has its own error text, and a failure of the first means that the second is never started.
void FirebaseManager::isGooglePlayGameLogin(NextAction next, ErrorAction error) {
  auto enter = [this, next, error](cloud::Credential credential) {
    Report(auth->signIn(std::move(credential)), useCredential, next, error).forget();
  };
  WithLogin(auth->login(cloud::provider::store), enter, StoreFailed(error)).forget();
}

void FirebaseManager::isFacebookLogin(std::string accessToken, NextAction next, ErrorAction error) {
  Report(auth->signIn(SocialCredential(std::move(accessToken))), useCredential, std::move(next), std::move(error))
      .forget();
}

void FirebaseManager::isGameCenterLogin(NextAction next, ErrorAction error) {
  // Getting the credential is shared with LinkGameCenterLogin; the function passed here decides
  // that it is used to sign in.
  AppleLoginControl(std::move(next), std::move(error),
                    [this](cloud::Credential credential, NextAction n, ErrorAction e) {
                      isGameCenterLogin(std::move(credential), std::move(n), std::move(e));
                    });
}

void FirebaseManager::isGameCenterLogin(cloud::Credential credential, NextAction next, ErrorAction error) {
  Report(auth->signIn(std::move(credential)), createUser, std::move(next), std::move(error)).forget();
}

// Makes a fresh nonce of 32 signs for each attempt, asks the provider for a credential with its
// digest, and hands the completed credential to CallNext together with both actions.
void FirebaseManager::AppleLoginControl(NextAction next, ErrorAction error,
                                        std::function<void(cloud::Credential, NextAction, ErrorAction)> CallNext) {
  std::string rawNonce = GenerateRandomString(32), digest = GenerateSHA256NonceFromRawNonce(rawNonce);
  // Captures copies, since it runs after this method has returned and its locals are gone.
  auto go = [=](cloud::Credential credential) {
    // The nonce goes in undigested: whoever checks the token hashes it and compares the result
    // with the digest named there.
    credential.nonce = rawNonce;
    credential.accessToken = digest;
    CallNext(std::move(credential), next, error);
  };
  // The digest goes with the request: the identity token then names it, and is good for nobody who lacks the nonce.
  WithLogin(auth->login(cloud::provider::apple, digest), go, [error](std::string problem) {
    error("Errors occurred: " + problem);
  }).forget();
}

void FirebaseManager::LinkWith(cloud::Credential credential, NextAction next, ErrorAction error) {
  // Whatever error the link raises, the player reads one translated text; the technical message is
  // dropped.
  auto failed = [error](std::string) {
    error(LocalizationUI::GetUiText(Excel::LanguageEnum::AccountLinkFailedPopupBody));
  };
  Report(auth->link(std::move(credential)), useCredential, std::move(next), error, failed).forget();
}

void FirebaseManager::LinkGooglePlayGameLogin(NextAction next, ErrorAction error) {
  auto link = [this, next, error](cloud::Credential credential) { LinkWith(std::move(credential), next, error); };
  WithLogin(auth->login(cloud::provider::store), link, StoreFailed(error)).forget();
}

void FirebaseManager::LinkFacebookLogin(std::string accessToken, NextAction next, ErrorAction error) {
  LinkWith(SocialCredential(std::move(accessToken)), std::move(next), std::move(error));
}

void FirebaseManager::LinkGameCenterLogin(NextAction next, ErrorAction error) {
  AppleLoginControl(std::move(next), std::move(error),
                    [this](cloud::Credential credential, NextAction n, ErrorAction e) {
                      LinkWith(std::move(credential), std::move(n), std::move(e));
                    });
}

// Only these two logins are looked up. Another value, such as LoginType(2), gets true without
// touching `user`. For the two, somebody must be signed in, or value() throws.
bool FirebaseManager::CanLinkWith(LoginType loginType) const {
  switch (loginType) {
    case LoginType::Store:
      return !user.value().has(cloud::provider::store);
    case LoginType::Facebook:
      return !user.value().has(cloud::provider::social);
  }
  return true;
}

void FirebaseManager::UserLogOut() {
  auth->signOut();
  // Signing out does not by itself end the login session; this does.
  ResetData();
}

std::string FirebaseManager::GenerateRandomString(int length) {
  // Ten digits, 25 capitals (there is no W), 26 small letters and three marks make the 64 signs
  // that the check below insists on.
  constexpr std::string_view signs = "0123456789ABCDEFGHIJKLMNOPQRSTUVXYZabcdefghijklmnopqrstuvwxyz-._";
  static_assert(signs.size() == 64);
  std::string text;
  while (int(text.size()) < length) {
    unsigned char bytes[16];
    // Throwing keeps a nonce from ever being built out of bytes that were not filled.
    if (RAND_bytes(bytes, sizeof bytes) != 1) throw std::runtime_error("this machine has no random numbers");
    // Bytes of 64 and above are thrown away, so each sign is equally likely. About a quarter pass,
    // four of 16, so 32 signs take some eight rounds. The length is tested again for each byte, as
    // a round may yield more than is still wanted.
    for (unsigned char byte : bytes)
      if (byte < signs.size() && int(text.size()) < length) text += signs[byte];
  }
  return text;
}

std::string FirebaseManager::GenerateSHA256NonceFromRawNonce(std::string_view rawNonce) {
  unsigned char digest[SHA256_DIGEST_LENGTH];
  SHA256(reinterpret_cast<const unsigned char*>(rawNonce.data()), rawNonce.size(), digest);
  std::string text;
  // Two digits per byte keep leading zeros, 10 becoming "0a", so the 32 bytes always give 64
  // characters.
  for (unsigned char byte : digest) text += fmt::format("{:02x}", byte);
  return text;
}
