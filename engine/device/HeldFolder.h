#pragma once
#include <filesystem>

namespace engine {

/// The folder of one player, for one running game. While a game runs, a second one that is started beside it finds the
/// next folder, and so is another player.
class HeldFolder {
 public:
  /// The first one that no other game holds: `first` itself, then "player-2" in it, "player-3" and so on. It is let go
  /// when this ends, however the process ends.
  explicit HeldFolder(const std::filesystem::path& first);
  ~HeldFolder();
  HeldFolder(const HeldFolder&) = delete;
  const std::filesystem::path& path() const { return path_; }
  int number() const { return number_; }  ///< of the player

  /// The first player's folder, by that of any player: what all players of this machine share stands there.
  static std::filesystem::path shared(const std::filesystem::path& player);

 private:
  bool hold(const std::filesystem::path& folder);
  std::filesystem::path path_;
  int file_ = -1, number_ = 1;
};

}  // namespace engine
