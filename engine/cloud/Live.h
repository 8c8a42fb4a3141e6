#pragma once
// Live values: one JSON text per path, pushed to every client that watches it. The rules of Documents.h hold here too.
#include <functional>
#include <optional>
#include <string>

#include "engine/cloud/Subscription.h"
#include "engine/frame/Task.h"
#include "engine/value/Value.h"

namespace engine::cloud {

struct LiveChange {
  static constexpr int disconnected = -4, networkError = -24;

  std::string json;     ///< empty when there is no value
  int error = 0;        ///< not 0: no value came, the watch has ended
  std::string message;  ///< of the error
};

class Live {
 public:
  /// A boolean that the service itself keeps: whether this client is connected.
  static constexpr const char* connected = ".info/connected";
  /// Another one: the id of a player whom this device had and the service no longer knows. Nothing while it knows him.
  static constexpr const char* forgotten = ".info/forgotten";

  virtual ~Live() = default;

  virtual Task<std::optional<std::string>> get(std::string path) = 0;
  virtual Task<> set(std::string path, Value value) = 0;
  /// Replaces the named members of the value and keeps the others. The path may lead one step into a value: "News/User"
  /// is the member User of News.
  virtual Task<> merge(std::string path, Map members) = 0;
  virtual Subscription watch(std::string path, std::function<void(LiveChange)> listener) = 0;
};

}  // namespace engine::cloud
