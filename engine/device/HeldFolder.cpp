#include "engine/device/HeldFolder.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <string>
#include <thread>

namespace engine {

static const std::string prefix = "player-";

HeldFolder::HeldFolder(const std::filesystem::path& first) {
  using Clock = std::chrono::steady_clock;
  // A game that was just closed may still be writing: whoever starts it again wants to go on with it.
  for (auto until = Clock::now() + std::chrono::seconds(1); Clock::now() < until;) {
    if (hold(first)) return;
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
  }
  for (number_ = 2; !hold(first / (prefix + std::to_string(number_)));) number_++;
}

HeldFolder::~HeldFolder() {
  if (file_ >= 0) ::close(file_);
}

std::filesystem::path HeldFolder::shared(const std::filesystem::path& player) {
  std::string name = player.filename().string();
  bool isLater =
      name.size() > prefix.size() && name.starts_with(prefix) &&
      std::all_of(name.begin() + long(prefix.size()), name.end(), [](char c) { return c >= '0' && c <= '9'; });
  return isLater ? player.parent_path() : player;
}

bool HeldFolder::hold(const std::filesystem::path& folder) {
  std::error_code ignored;  // a folder that cannot be used is told by whoever writes into it
  std::filesystem::create_directories(folder, ignored);
  int file = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (file >= 0 && ::flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
    ::close(file);
    return false;
  }
  path_ = folder;
  file_ = file;
  return true;
}

}  // namespace engine
