#pragma once
// The cloud on the player's own disk, which needs no network and nothing else running; or that of his group, where he
// has accepted an invitation.
#include <memory>
#include <string>

#include "engine/cloud/Cloud.h"

namespace engine {
class World;
}

namespace engine::cloud::local {

class Store;

struct Settings {
  /// The public web site whose clock is asked for the time; empty: this machine's clock answers.
  std::string timeSource = {};
  /// The store is the cloud; each device name on it has a sign-in of its own.
  std::string device = "device";
  /// Whose guest signs in here. A second device in the hands of the same person names the same one.
  std::string player = {};
};

class LocalBackend : public Backend {
 public:
  /// On the folder that all players of this machine share. Each of them has a device and a guest of his own.
  explicit LocalBackend(World& world, Settings settings = {});
  LocalBackend(World& world, std::shared_ptr<Store> store, Settings settings = {});
  ~LocalBackend() override;

  Auth& auth() override;
  Documents& documents() override;
  Live& live() override;
  Files& files() override;
  Push& push() override;
  Stats& stats() override;
  Notes& notes() override;
  Http& http() override;
  ServerTime& serverTime() override;
  Ads& ads() override;
  Chat& chat() override;
  bool reachable() const override;
  bool writable() const override;  ///< looks for room every now and then, as long as somebody asks

  /// For a second device, and for whoever plays the operators.
  const std::shared_ptr<Store>& store() const;

 private:
  struct Services;
  std::unique_ptr<Services> services_;
};

}  // namespace engine::cloud::local
