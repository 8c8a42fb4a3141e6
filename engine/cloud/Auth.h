#pragma once
// Who plays.
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/cloud/Subscription.h"
#include "engine/frame/Task.h"

namespace engine::cloud {

/// The ways to sign in. The names are kept with the user, so they never change.
namespace provider {
inline constexpr const char* guest = "guest";
inline constexpr const char* store = "store";    ///< the phone's game service
inline constexpr const char* social = "social";  ///< the social network
inline constexpr const char* apple = "apple";
inline constexpr const char* email = "email";
}  // namespace provider

struct User {
  std::string id;
  std::vector<std::string> providers;  ///< linked to this user
  bool has(const std::string& name) const;
};

/// What a provider hands out after its own login, for Auth to check. Never logged and never stored.
struct Credential {
  std::string provider = provider::guest;
  std::string token = {};        ///< authorisation code, access token, identity token or password
  std::string nonce = {};        ///< the raw one, for an identity token that was made for its digest
  std::string accessToken = {};  ///< besides an identity token
  std::string email = {};
  bool create = false;  ///< e-mail only: makes the user instead of looking for it
};

class Auth {
 public:
  virtual ~Auth() = default;

  /// Looks whether the cloud can be used on this device, and who was signed in last. Answers "available" or the name of
  /// what is wrong. Everything else of the cloud comes after it.
  virtual Task<std::string> prepare() = 0;

  /// Who is signed in, kept between runs. It changes on the main thread, before the answer of the call that changed it.
  virtual std::optional<User> user() const = 0;
  /// Signs in and replaces the present user. Raises Refused or Cancelled.
  virtual Task<User> signIn(Credential credential) = 0;
  /// Adds a provider to the present user.
  virtual Task<User> link(Credential credential) = 0;
  /// Takes effect on the main thread after this call, like every change of the user.
  virtual void signOut() = 0;
  virtual Subscription onChange(std::function<void()> listener) = 0;

  /// The provider's own login screen. `nonceDigest` goes with the request, so that the identity token that comes back
  /// is good for this sign-in only.
  virtual Task<Credential> login(std::string provider, std::string nonceDigest = {}) = 0;
};

}  // namespace engine::cloud
