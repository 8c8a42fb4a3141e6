#pragma once
// The ranking server of the local cloud. Each feature that asks a server brings the commands that answer it, outside of
// any function in a .cpp:
//
//   static const ServerCommand post({3000, 3021}, "SCR", [](Records& records, const ServerRequest& request) {
//     records.set("RANKING_" + request.branch() + "/" + ..., row);
//     return std::string("{}");
//   });
//
// They run on the store's thread, each as one transaction; what they throw reaches the caller as a failure. That thread
// knows neither the game nor its clock: a request brings what a command needs beside the records.
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/Http.h"

namespace engine {
class World;
}

namespace engine::cloud::local {

class Records;
class Store;

/// What whoever works on the store's thread is told when he is called.
struct ServerMoment {
  std::int64_t time = 0;          ///< seconds since 1970, by the clock of the device that calls
  std::filesystem::path storage;  ///< the files that the cloud hands out; empty without any

  ServerMoment() = default;
  explicit ServerMoment(World& world);  ///< now; on the main thread
  /// A data sheet, packed as the game gets it. Raises StorageError.
  std::string sheet(std::string_view name) const;
};

struct ServerRequest : ServerMoment {
  int port = 0;
  std::string path;  ///< "LIVE/SCR"
  std::string body;
  std::string player = {};           ///< who asks, where the server of a group knows it
  std::string_view branch() const;   ///< all before the last slash
  std::string_view command() const;  ///< all behind it
};

/// What the commands answer. Raises Error when there is none for this.
std::string answerRequest(Records& records, const ServerRequest& request);

struct ServerCommand {
  using Answer = std::string (*)(Records& records, const ServerRequest& request);
  ServerCommand(const std::vector<int>& ports, const char* name, Answer answer);
};

/// Sends addresses that begin with "local:" to the server in this process, or to that of the group; all others into the
/// web.
class LocalHttp : public Http {
 public:
  LocalHttp(World& world, std::shared_ptr<Store> store, Http& web)
      : world_(world), store_(std::move(store)), web_(web) {}
  void post(std::string url, std::string body, Done done) override;

 private:
  World& world_;
  std::shared_ptr<Store> store_;
  Http& web_;
};

}  // namespace engine::cloud::local
