#pragma once
// Plain requests to web servers.
#include <functional>
#include <string>

namespace engine::cloud {

class Http {
 public:
  /// Called once, on a thread of the client's own: the one answer that does not come on the main thread. Store the
  /// outcome and raise a flag, no more. `text` is the response's body, or a description of what went wrong; an error
  /// status is a failure. Whatever escapes from the call about a success makes a second one about a failure.
  using Done = std::function<void(bool success, std::string text)>;

  virtual ~Http() = default;
  /// Sends a JSON body. Without `done` the answer is not even read. A request ends after 20 seconds at the latest.
  virtual void post(std::string url, std::string body, Done done) = 0;
};

}  // namespace engine::cloud
