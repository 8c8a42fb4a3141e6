/*
 * Reads files whole, replaces them in one step, and keeps names within a folder. `PlayerFiles` and
 * `ResourceFiles` put each name through `inside` before they touch the disk. Writing goes through
 * a locked temporary file that is renamed over the real one, so a reader finds either the old
 * content or the new.
 */
#include "engine/device/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <stdexcept>
#include <system_error>

#include "engine/device/Device.h"
#include "engine/frame/Log.h"
#include "engine/frame/World.h"

namespace engine {
namespace fs = std::filesystem;
namespace {

// Reads `errno`, so it has to come right after the call that failed.
[[noreturn]] void fail(const fs::path& file, const char* what) {
  throw std::system_error(errno, std::generic_category(), fmt::format("{}: {}", file.string(), what));
}

// Closes at the end of its scope, also when `fail` throws; a negative number means there is
// nothing to close. Closing also gives up the lock from `openNew`.
struct Descriptor {
  int number;
  ~Descriptor() {
    if (number >= 0) ::close(number);
  }
};

/// The temporary file beside the real one, empty and for us alone. A second writer, in this process or another, waits
/// here; the file that it waited for has been renamed by then, so it opens the next one.
int openNew(const fs::path& fresh) {
  for (;;) {
    int number = ::open(fresh.c_str(), O_CREAT | O_WRONLY | O_CLOEXEC, 0644);
    if (number < 0) fail(fresh, "cannot be made");
    Descriptor file{number};
    while (::flock(number, LOCK_EX) != 0)
      if (errno != EINTR) fail(fresh, "cannot be locked");
    struct stat held, named;
    // The same inode means that the name still leads to the locked file. Otherwise the writer
    // before us has renamed it, and emptying it now would wipe the finished real file.
    if (::fstat(number, &held) == 0 && ::stat(fresh.c_str(), &named) == 0 && held.st_ino == named.st_ino) {
      if (::ftruncate(number, 0) != 0) fail(fresh, "cannot be emptied");  // what a killed writer left behind
      // Keeps the destructor from closing it: the descriptor and its lock pass to the caller.
      file.number = -1;
      return number;
    }
  }
}

}  // namespace

// Nothing for a file that does not exist, an empty string for one that is empty; other failures
// throw.
std::optional<std::string> readFile(const fs::path& path) {
  Descriptor file{::open(path.c_str(), O_RDONLY | O_CLOEXEC)};
  if (file.number < 0) {
    if (errno == ENOENT || errno == ENOTDIR) return {};
    fail(path, "cannot be opened");
  }
  std::string content;
  struct stat about;
  // The size only saves allocations. The loop reads until the end, even if the file has grown
  // meanwhile.
  if (::fstat(file.number, &about) == 0) content.reserve(size_t(about.st_size) + 1);
  char part[1 << 16];
  for (;;) {
    ssize_t count = ::read(file.number, part, sizeof part);
    if (count == 0) return content;
    if (count > 0)
      content.append(part, size_t(count));
    else if (errno != EINTR)
      fail(path, "cannot be read");
  }
}

void replaceFile(const fs::path& path, std::string_view content) {
  if (path.has_parent_path()) fs::create_directories(path.parent_path());
  fs::path fresh = path;
  fresh += ".new";
  // Held until the function returns, so the lock outlasts the rename, on which the check in
  // `openNew` relies.
  Descriptor file{openNew(fresh)};
  while (!content.empty()) {
    // May take only a part; the rest goes in the next round.
    ssize_t count = ::write(file.number, content.data(), content.size());
    if (count >= 0)
      content.remove_prefix(size_t(count));
    else if (errno != EINTR)
      fail(fresh, "cannot be written");
  }
  // Before the rename, or a crash could leave the real name on a file whose content never reached
  // the disk.
  if (::fsync(file.number) != 0) fail(fresh, "cannot be written");
  if (::rename(fresh.c_str(), path.c_str()) != 0) fail(path, "cannot be replaced");
  Descriptor folder{
      ::open(path.has_parent_path() ? path.parent_path().c_str() : ".", O_RDONLY | O_DIRECTORY | O_CLOEXEC)};
  if (folder.number >= 0) ::fsync(folder.number);  // the new name itself; file systems that cannot do this need not
}

// Judges the text alone, so the file need not exist.
std::optional<fs::path> inside(const fs::path& folder, std::string_view name) {
  if (name.empty() || name.find('\0') != name.npos) return {};
  fs::path relative(name);
  // Joining an absolute path would drop the folder altogether.
  if (relative.is_absolute()) return {};
  for (auto& part : relative)
    if (part == "..") return {};
  return folder / relative;
}

fs::path programFolder() { return fs::read_symlink("/proc/self/exe").parent_path(); }

PlayerFiles::PlayerFiles(World& world) : folder_(world.device().playerFolder()) {}

fs::path PlayerFiles::path(std::string_view name) const {
  auto found = inside(folder_, name);
  if (!found) throw std::invalid_argument(fmt::format("\"{}\" leads out of the player's folder", name));
  return *found;
}

std::optional<std::string> PlayerFiles::read(std::string_view name) const { return readFile(path(name)); }
void PlayerFiles::write(std::string_view name, std::string_view content) const { replaceFile(path(name), content); }
// False if there was nothing to remove.
bool PlayerFiles::remove(std::string_view name) const { return fs::remove(path(name)); }
bool PlayerFiles::has(std::string_view name) const { return fs::is_regular_file(path(name)); }

ResourceFiles::ResourceFiles(World& world) : folder_(world.device().contentFolder()) {}

std::optional<fs::path> ResourceFiles::find(std::string_view path) const {
  auto found = inside(folder_, path);
  // Only a warning and an empty result, where `PlayerFiles` throws.
  if (!found) log::warning("\"{}\" is no resource path", path);
  std::error_code ignored;
  return found && fs::is_regular_file(*found, ignored) ? found : std::nullopt;
}

std::optional<std::string> ResourceFiles::read(std::string_view path) const {
  auto found = find(path);
  // A file that vanishes after `find` also gives nothing, through `readFile`.
  return found ? readFile(*found) : std::nullopt;
}

}  // namespace engine
