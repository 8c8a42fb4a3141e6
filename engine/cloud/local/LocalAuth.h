#pragma once
#include "engine/cloud/Auth.h"

namespace engine {
class World;
}

namespace engine::cloud::local {

class Store;

/// Players of this disk. The guest always works and stays the same one; each other provider is a further profile. No
/// password is ever kept, so e-mail is refused.
class LocalAuth : public Auth {
 public:
  /// `player` tells the guests of several players on this disk apart.
  LocalAuth(World& world, std::shared_ptr<Store> store, std::string device, const std::string& player = {});
  /// Whether anybody has ever signed in on this device. Its preferences remember that, beside the store.
  static bool isKnown(World& world);

  Task<std::string> prepare() override;
  std::optional<User> user() const override;
  Task<User> signIn(Credential credential) override;
  Task<User> link(Credential credential) override;
  void signOut() override;
  Subscription onChange(std::function<void()> listener) override;
  Task<Credential> login(std::string provider, std::string nonceDigest) override;

 private:
  struct State;
  std::shared_ptr<State> state_;
};

}  // namespace engine::cloud::local
