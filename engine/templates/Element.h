#pragma once
// A template file as it was read, before anything is built from it.
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

struct Element {
  std::string tag;
  std::vector<std::pair<std::string, std::string>> attributes;
  std::vector<Element> children;
  int line = 0;

  const std::string* attribute(std::string_view name) const;
};

struct TemplateFile {
  std::string path;  ///< "UI/QX_ShopPanel"
  Element root;
  std::vector<std::string> uses;  ///< paths of the files that it nests
  std::filesystem::file_time_type written;
};

/// Reads one file; on failure none, and `problem` says where and what.
std::shared_ptr<const TemplateFile> readTemplate(const std::filesystem::path& file, const std::string& path,
                                                 std::string& problem);

class Node;
/// Whether a file, that of the node or one that uses it, says this about the node.
bool saysAbout(const Node& node, std::string_view attribute);

/// The words of a list such as an id or a class attribute.
std::vector<std::string_view> words(std::string_view list);

}  // namespace engine
