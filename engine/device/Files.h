#pragma once
// Files that the game writes into the player's folder, and files that it was shipped with.
//
//   world.part<PlayerFiles>().write("export.csv", packed);    // whole or not at all, whenever the power goes
//   auto text = world.part<ResourceFiles>().read("Sound/coin.wav");
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

class World;

/// The whole content; none when there is no such file. Throws std::system_error when it is there but cannot be read.
std::optional<std::string> readFile(const std::filesystem::path& file);
/// Replaces the file whole or not at all, and returns once it would survive a power cut. Missing folders are made.
/// Throws std::system_error when it fails; the old content stands then. From any thread.
void replaceFile(const std::filesystem::path& file, std::string_view content);
/// The place of a relative name below a folder; none when the name is empty or would lead out of the folder.
std::optional<std::filesystem::path> inside(const std::filesystem::path& folder, std::string_view name);

/// Where the running program lies; what the build made for it lies in data/ beside it.
std::filesystem::path programFolder();

/// What the game keeps on the device. Names are relative ("export.csv", "cloud/documents.db") and stay inside.
class PlayerFiles {
 public:
  explicit PlayerFiles(World& world);
  std::optional<std::string> read(std::string_view name) const;       ///< none when there is no such file
  void write(std::string_view name, std::string_view content) const;  ///< like replaceFile
  bool remove(std::string_view name) const;                           ///< false when there was none
  bool has(std::string_view name) const;
  std::filesystem::path path(std::string_view name) const;  ///< throws std::invalid_argument when it leads outside
  const std::filesystem::path& folder() const { return folder_; }

 private:
  std::filesystem::path folder_;
};

/// The content folder, read only. Its paths come from downloaded tables too, so a path that leads outside is answered
/// like one without a file, with a line in the log.
class ResourceFiles {
 public:
  explicit ResourceFiles(World& world);
  std::optional<std::string> read(std::string_view path) const;            ///< "Sound/coin.wav"
  std::optional<std::filesystem::path> find(std::string_view path) const;  ///< where the file lies; none without one
  const std::filesystem::path& folder() const { return folder_; }

 private:
  std::filesystem::path folder_;
};

}  // namespace engine
