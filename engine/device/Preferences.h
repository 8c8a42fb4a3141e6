#pragma once
// Small settings that belong to this device and not to the player's account: `world.part<Preferences>()`.
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

class World;

/// Texts and integers by key. Every change is on the disk when the call returns, and a kill at any moment leaves either
/// the old file or the new one. A change that cannot be written is logged, holds until the end of the run, and goes to
/// the disk with the next one that can.
class Preferences {
 public:
  explicit Preferences(World& world);

  /// `absent` also when the key holds a value of the other kind.
  std::string text(std::string_view key, std::string_view absent = "") const;
  int integer(std::string_view key, int absent = 0) const;
  bool has(std::string_view key) const { return values_.contains(key); }
  void set(std::string_view key, std::string_view text) { put(key, std::string(text)); }
  void set(std::string_view key, int integer) { put(key, integer); }
  void remove(std::string_view key);

 private:
  using Kept = std::variant<int, std::string>;
  void put(std::string_view key, Kept value);
  void write();

  std::filesystem::path file_;
  std::map<std::string, Kept, std::less<>> values_;
  bool unwritten_ = false;  // the last change did not reach the disk
};

}  // namespace engine
