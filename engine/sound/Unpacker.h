#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine {

struct Clip;

/// Unpacks a long clip while it plays: a piece of three minutes would take a second and thirty megabytes at once.
class Unpacker {
 public:
  /// From an Ogg Vorbis file, which stays packed. None when that cannot be read.
  static std::shared_ptr<Clip> clip(const std::string& path, std::string file);
  explicit Unpacker(std::shared_ptr<const Clip> clip);
  ~Unpacker();
  /// So many frames from this one on, the channels interleaved. Behind the clip's end follows its beginning when it
  /// loops, else silence. They stay until the next call.
  const std::int16_t* frames(size_t from, size_t count, bool loop);

 private:
  struct File;
  std::shared_ptr<const Clip> clip_;
  std::unique_ptr<File> file_;
  std::vector<std::int16_t> ahead_;
  size_t first_ = 0;  ///< where in the clip those begin
};

}  // namespace engine
