#pragma once
// How a device belongs to a shared cloud: by an invitation, one line that the group's server has printed, and by what
// the server gave it when it came for the first time.
//
//   torvale://192.168.1.5:5470/DIGEST/DOOR             to become a player
//   torvale://192.168.1.5:5470/DIGEST/DOOR/ID/SECRET   his own, for his second device
//
// The digest is that of the server's certificate: no other one is spoken to.
#include <chrono>
#include <filesystem>
#include <optional>
#include <string>

#include "engine/cloud/shared/Connection.h"

namespace engine::cloud::shared {

struct Membership {
  std::string host, port, digest, door;
  std::string id, secret;        ///< empty before the first visit
  std::string forgotten;         ///< the id of who was here before, and whom the server no longer knows
  std::filesystem::path folder;  ///< of this player; in it stand the certificate and his secret, for him alone

  /// None when the text is no invitation.
  static std::optional<Membership> parse(std::string_view invitation);
  /// Where the players of this machine play, as `./play` has noted it: `group` is the folder that they share. None: on
  /// its own disk. Raises Unavailable when the note cannot be read.
  static std::optional<Membership> of(const std::filesystem::path& group, const std::filesystem::path& player);
  static bool isInvited(const std::filesystem::path& group);

  /// Signs up where nobody has yet; the secret is stored before it is used. Whom the server has forgotten, because its
  /// operator has removed him, he has stored no account or its folder was put back, signs up anew when he begins to
  /// play. Raises Disconnected.
  std::unique_ptr<Connection> connect();
  /// He was forgotten in the middle of a game, and nobody comes in before the next one.
  bool isOut() const { return entered_ && id.empty(); }
  /// A game begins.
  void begin();

 private:
  Connection::Settings settings(const std::string& user, const std::string& password) const;
  std::filesystem::path certificate() const { return folder / ("cloud-" + digest.substr(0, 16) + ".pem"); }
  std::filesystem::path account() const { return folder / ("cloud-" + digest.substr(0, 16) + ".player"); }
  void fetchCertificate() const;
  void store() const;
  void signUp();
  void forgetUnlessKnown();

  bool entered_ = false;
  std::chrono::steady_clock::time_point nextQuestion_{};  // whether the server knows him
};

}  // namespace engine::cloud::shared
