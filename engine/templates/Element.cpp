/*
 * Reads a template's XML into a tree of Elements that owns its strings, so that the parser's
 * document can go afterwards. readTemplate() loads the text, notes where its lines start, parses
 * it and converts it recursively, collecting the paths of nested files on the way. words() splits
 * attribute lists for those who build from the tree.
 */
#include "engine/templates/Element.h"

#include <algorithm>
#include <optional>
#include <system_error>

#include <fmt/format.h>
#include <pugixml.hpp>

#include "engine/device/Files.h"

namespace engine {
namespace {

struct Lines {
  std::vector<size_t> starts{0};
  explicit Lines(const std::string& text) {
    for (size_t i = 0; i < text.size(); i++)
      if (text[i] == '\n') starts.push_back(i + 1);
  }
  int of(ptrdiff_t offset) const {
    return int(std::upper_bound(starts.begin(), starts.end(), size_t(std::max<ptrdiff_t>(offset, 0))) - starts.begin());
  }
};

Element convert(const pugi::xml_node& from, const Lines& lines, std::vector<std::string>& uses) {
  Element to;
  to.tag = from.name();
  to.line = lines.of(from.offset_debug());
  for (auto attribute : from.attributes()) to.attributes.emplace_back(attribute.name(), attribute.value());
  // A path used twice is listed twice.
  if (to.tag == "use")
    if (auto path = to.attribute("path")) uses.push_back(*path);
  for (auto child : from.children())
    if (child.type() == pugi::node_element) to.children.push_back(convert(child, lines, uses));
  return to;
}

}  // namespace

const std::string* Element::attribute(std::string_view name) const {
  for (auto& [key, value] : attributes)
    if (key == name) return &value;
  return nullptr;
}

std::shared_ptr<const TemplateFile> readTemplate(const std::filesystem::path& file, const std::string& path,
                                                 std::string& problem) {
  std::optional<std::string> found;
  try {
    found = readFile(file);
  } catch (const std::system_error&) {
  }
  if (!found) {
    problem = fmt::format("{}: cannot be read", path);
    return nullptr;
  }
  std::string& text = *found;
  // Before the parsing, which changes the text in place.
  Lines lines(text);
  pugi::xml_document document;
  auto result = document.load_buffer_inplace(text.data(), text.size());
  if (!result) {
    problem = fmt::format("{}:{}: {}", path, lines.of(result.offset), result.description());
    return nullptr;
  }
  auto read = std::make_shared<TemplateFile>();
  read->path = path;
  read->root = convert(document.document_element(), lines, read->uses);
  std::error_code ignored;
  // After an error this is the earliest possible time.
  read->written = std::filesystem::last_write_time(file, ignored);
  return read;
}

// The words are views into the list and must not outlive it. Only spaces separate, and several
// count as one: " a  b " gives "a" and "b".
std::vector<std::string_view> words(std::string_view list) {
  std::vector<std::string_view> found;
  for (size_t at = 0; (at = list.find_first_not_of(' ', at)) != list.npos;) {
    size_t end = std::min(list.find(' ', at), list.size());
    found.push_back(list.substr(at, end - at));
    at = end;
  }
  return found;
}

}  // namespace engine
