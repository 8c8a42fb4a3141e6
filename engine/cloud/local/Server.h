#pragma once
// The ranking server of the local cloud. Each feature that asks a server brings the commands that answer it, outside of
// any function in a .cpp:
//
//   static const ServerCommand post({3000, 3021}, "SCR", [](Records& records, const ServerRequest& request) {
//     records.set("RANKING_" + request.branch() + "/" + ..., row);
//     return std::string("{}");
//   });
//
// They run on the store's thread, each as one transaction; what they throw reaches the caller as a failure.
#include <functional>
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

struct ServerRequest {
  int port = 0;
  std::string path;  ///< "LIVE/SCR"
  std::string body;
  std::string_view branch() const;   ///< all before the last slash
  std::string_view command() const;  ///< all behind it
};

struct ServerCommand {
  using Answer = std::string (*)(Records& records, const ServerRequest& request);
  ServerCommand(const std::vector<int>& ports, const char* name, Answer answer);
};

/// Sends addresses that begin with "local:" to the server in this process, all others into the web.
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
