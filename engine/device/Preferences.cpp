/*
 * Keeps texts and integers in a sorted map and mirrors it in a text file. The constructor fills
 * the map from that file once; after that reads are answered from memory alone, and each change
 * that matters rewrites the whole file through replaceFile. Keys and texts pass through escaped on
 * the way out and plain on the way in, so tabs and line ends inside them cannot be taken for
 * separators.
 */
#include "engine/device/Preferences.h"

#include <charconv>

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/frame/Log.h"
#include "engine/frame/World.h"

// The file has a line for each value: key, kind and value with tabs between them.
namespace engine {
namespace {

// The backslash is doubled as well, or a text that really holds a backslash and a t would come
// back as a tab.
std::string escaped(std::string_view text) {
  std::string out;
  for (char c : text)
    if (c == '\\')
      out += "\\\\";
    else if (c == '\t')
      out += "\\t";
    else if (c == '\n')
      out += "\\n";
    else
      out += c;
  return out;
}

std::string plain(std::string_view text) {
  std::string out;
  for (size_t i = 0; i < text.size(); i++)
    if (text[i] != '\\' || i + 1 == text.size())
      out += text[i];
    else if (char c = text[++i]; c == 't')
      out += '\t';
    else if (c == 'n')
      out += '\n';
    else
      out += c;
  return out;
}

}  // namespace

Preferences::Preferences(World& world) : file_(world.device().playerFolder() / "preferences.txt") {
  // One that cannot be read is like an empty one: the game must start without it, too.
  std::string content;
  guarded("preferences", [&] { content = readFile(file_).value_or(""); });
  std::string_view rest = content;
  while (!rest.empty()) {
    std::string_view line = rest.substr(0, rest.find('\n'));
    // The last line may lack its line end, and remove_prefix must not go past the size.
    rest.remove_prefix(std::min(rest.size(), line.size() + 1));
    size_t first = line.find('\t'), second = line.find('\t', first + 1);
    if (first == line.npos || second == line.npos) {
      log::warning("{}: not understood: {}", file_.string(), line);
      continue;
    }
    std::string_view kind = line.substr(first + 1, second - first - 1), value = line.substr(second + 1);
    int number = 0;
    // Whatever is not a text is read as an integer; one without digits or too large for int is
    // left out, so its key counts as absent.
    if (kind == "text")
      values_[plain(line.substr(0, first))] = plain(value);
    else if (std::from_chars(value.data(), value.data() + value.size(), number).ec == std::errc())
      values_[plain(line.substr(0, first))] = number;
  }
}

std::string Preferences::text(std::string_view key, std::string_view absent) const {
  auto found = values_.find(key);
  auto value = found == values_.end() ? nullptr : std::get_if<std::string>(&found->second);
  return value ? *value : std::string(absent);
}

int Preferences::integer(std::string_view key, int absent) const {
  auto found = values_.find(key);
  auto value = found == values_.end() ? nullptr : std::get_if<int>(&found->second);
  return value ? *value : absent;
}

void Preferences::put(std::string_view key, Kept value) {
  auto found = values_.find(key);
  // An equal value costs no write, unless the last write failed: then setting it again is a new
  // try.
  if (found != values_.end() && found->second == value && !unwritten_) return;
  values_.insert_or_assign(std::string(key), std::move(value));
  write();
}

void Preferences::remove(std::string_view key) {
  auto found = values_.find(key);
  if (found == values_.end()) return;
  values_.erase(found);
  write();
}

void Preferences::write() {
  std::string content;
  for (auto& [key, value] : values_)
    if (auto text = std::get_if<std::string>(&value))
      content += escaped(key) + "\ttext\t" + escaped(*text) + "\n";
    else
      content += escaped(key) + "\tinteger\t" + std::to_string(std::get<int>(value)) + "\n";
  unwritten_ = true;
  // The map keeps the change even if this fails, and the next write carries it along since it
  // writes everything.
  unwritten_ = !guarded("preferences", [&] { replaceFile(file_, content); });
}

}  // namespace engine
