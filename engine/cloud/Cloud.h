#pragma once
// What the game asks of a cloud. local/ answers from the player's own disk.
#include <memory>

namespace engine {
class World;
}

namespace engine::cloud {

class Ads;
class Auth;
class Chat;
class Documents;
class Files;
class Http;
class Live;
class Notes;
class Push;
class ServerTime;
class Stats;

/// One device's way into a cloud.
class Backend {
 public:
  virtual ~Backend() = default;

  virtual Auth& auth() = 0;
  virtual Documents& documents() = 0;
  virtual Live& live() = 0;
  virtual Files& files() = 0;
  virtual Push& push() = 0;
  virtual Stats& stats() = 0;
  virtual Notes& notes() = 0;
  virtual Http& http() = 0;
  virtual ServerTime& serverTime() = 0;
  virtual Ads& ads() = 0;
  virtual Chat& chat() = 0;

  /// Whether what the game needs can be reached. Ask here, not the device: a cloud on the player's own disk is there
  /// without any network.
  virtual bool reachable() const = 0;
  /// False while what is written cannot be kept, for want of room. The cloud is not reachable then either.
  virtual bool writable() const { return true; }
};

/// The back end of a world: `world.part<Cloud>().backend()`. Unless the program that made the world chose another one
/// before its first use, it is the one on the player's disk.
class Cloud {
 public:
  explicit Cloud(World& world) : world_(world) {}
  ~Cloud();

  void use(std::shared_ptr<Backend> backend);
  /// The way into it. A call that has no answer after twenty seconds fails.
  Backend& backend();
  /// The chosen one itself, for who must know its class.
  Backend& chosen();

 private:
  World& world_;
  std::shared_ptr<Backend> chosen_, patient_;
};

}  // namespace engine::cloud
