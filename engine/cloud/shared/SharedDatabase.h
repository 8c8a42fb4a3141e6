#pragma once
// The contents on a server that a group shares. cloud.sql says what it holds and what it answers.
#include <chrono>
#include <set>
#include <string>

#include "engine/cloud/local/Database.h"

namespace engine::cloud::shared {

struct Membership;

/// The server cannot be reached, or does not answer. What was under way may have been done or not.
struct Disconnected : Unavailable {
  using Unavailable::Unavailable;
};
/// The server is there, and does not let somebody in.
struct Refused : Disconnected {
  using Disconnected::Disconnected;
};

class SharedDatabase : public local::Database {
 public:
  bool isShared() const override { return true; }
  /// False from a call that fails for want of a connection, until one succeeds.
  virtual bool connected() const = 0;
  /// Connects anew where that is needed, but not again within a second, and takes in what the server has sent.
  virtual void attend() = 0;
  /// The same when a game begins: whom the server no longer knows comes in as somebody new.
  virtual void arrive() = 0;
  /// As Live::forgotten. Who is forgotten in the middle of a game counts as connected: waiting would not help him.
  virtual std::string forgotten() const = 0;

  /// From now on `changed` also has news of this: a document, a collection, or with a colon before its path a live
  /// value.
  virtual void watch(const std::string& path) = 0;
  virtual void unwatch(const std::string& path) = 0;
  /// What others have changed since the last call, as far as it is watched. Never waits.
  virtual std::set<std::string> changed() = 0;

  /// What the program of the operators answers to a request. Waits for it, and raises what it says or that it is
  /// silent.
  virtual std::string ask(int port, std::string_view path, std::string_view body) = 0;

  /// Milliseconds since 1970.
  virtual std::int64_t clock() = 0;

  // --- for the operators' program ---
  /// Whether a transaction fails when others change meanwhile what it has only read; what it writes itself is safe
  /// either way. Somebody who goes on changing what is his could so keep the program from ever being done.
  virtual void mindOthers(bool does) = 0;
  struct Request {
    std::int64_t id;
    std::string player, path, body;
    int port;
  };
  /// The oldest one that waits for its answer.
  virtual std::optional<Request> request() = 0;
  virtual void finish(const Request& request, bool success, std::string_view text) = 0;
  /// Until somebody asks, or the time is over.
  virtual void waitForRequest(std::chrono::milliseconds longest) = 0;
  /// Forgets what nobody has taken and who has signed up for nothing, cuts off who holds others up, undoes
  /// what players have set for themselves, and lets newcomers in again.
  virtual void tidy() = 0;
  /// While there is little, accounts are stored as ever; letters, logs and new players wait.
  virtual void noteRoom(bool hasRoom) = 0;
};

/// As a player, with what his device keeps.
std::unique_ptr<SharedDatabase> join(Membership membership);
/// As the operators, on the machine of the server: `address` in the words of the server's own library.
std::unique_ptr<SharedDatabase> operate(const std::string& address);

}  // namespace engine::cloud::shared
