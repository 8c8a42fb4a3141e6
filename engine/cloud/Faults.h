#pragma once
// A back end whose calls fail when a test wants them to.
//
//   auto cloud = std::make_shared<Faults>(world, std::make_shared<local::LocalBackend>(world));
//   world.part<Cloud>().use(cloud);
//   cloud->add({.call = "documents.update", .path = "LIVE_USER/*", .nth = 1, .fault = Fault::fail});
//   cloud->add({.call = "documents.get", .fault = Fault::hold});   ... cloud->release();
//
// Relay.h says how calls are named.
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/Cloud.h"

namespace engine::cloud {

enum class Fault {
  fail,    ///< answers an error; nothing was done
  cancel,  ///< answers that the person left it; nothing was done
  delay,   ///< starts after `seconds`
  hold,    ///< starts at release()
  drop,    ///< nothing is done, and no answer ever comes
};

class Faults : public Backend {
 public:
  struct Rule {
    std::string call = "*";  ///< a star stands for any text, here and in the path
    std::string path = "*";
    int nth = 0;  ///< only this one of the calls that match, from 1; 0: all of them
    Fault fault = Fault::fail;
    double seconds = 0;                       ///< of the world's real time
    std::optional<std::string> message = {};  ///< of the error
    int code = 0;                             ///< of the error, when the chat is what fails
  };
  struct Call {
    std::string call, path;
    bool operator==(const Call&) const = default;
  };

  Faults(World& world, std::shared_ptr<Backend> inner);
  ~Faults() override;

  void add(Rule rule);
  void clear();    ///< forgets the rules; what is held stays held
  void release();  ///< starts what is held, in the order of the calls
  /// Cuts the connection or mends it: the live value of it, reachable() and the socket of the chat follow. Calls go
  /// through unless a rule says otherwise.
  void setConnected(bool connected);

  Backend& inner() const;

  /// What was called, faults included.
  std::vector<Call>& calls();
  int count(std::string_view call, std::string_view path = "*") const;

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
  bool reachable() const override;  ///< false while the connection is cut
  bool writable() const override;

  struct State;

 private:
  struct Services;
  std::shared_ptr<State> state_;
  std::unique_ptr<Services> services_;
};

}  // namespace engine::cloud
