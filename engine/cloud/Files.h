#pragma once
// Files that the makers put out for the game: the data sheets.
#include <chrono>
#include <optional>
#include <string>

#include "engine/frame/Task.h"

namespace engine::cloud {

class Files {
 public:
  virtual ~Files() = default;

  /// Where a file can be read, as an address for read. `name` is a folder and a file ("LIVE/Arms"); `storage` names
  /// another root than the usual one. Raises StorageError; a back end behind a network first tries for ten minutes.
  virtual Task<std::string> address(std::string name, std::string storage = {}) = 0;
  virtual Task<std::string> read(std::string address, std::optional<std::chrono::milliseconds> timeout = {}) = 0;
};

}  // namespace engine::cloud
