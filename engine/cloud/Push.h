#pragma once
// Messages that the makers push to the phone.
#include <string>

#include "engine/frame/Task.h"

namespace engine::cloud {

class Push {
 public:
  virtual ~Push() = default;

  virtual Task<bool> permission() = 0;    ///< asks the person, once
  virtual Task<std::string> token() = 0;  ///< of this device; empty when it gets none
  virtual Task<> deleteToken() = 0;
  virtual Task<> join(std::string topic) = 0;
  virtual Task<> leave(std::string topic) = 0;
};

}  // namespace engine::cloud
