#pragma once
// Events that tell the makers how the game is played.
#include <optional>
#include <string>
#include <variant>

namespace engine::cloud {

class Stats {
 public:
  struct Parameter {
    std::string name;
    std::variant<double, std::string> value;
  };

  virtual ~Stats() = default;
  virtual void log(std::string event, std::optional<Parameter> parameter = {}) = 0;
};

}  // namespace engine::cloud
