#pragma once
// What a transaction on a distant server has seen. It reads nothing twice, and with its first trip it fetches what the
// last one of its kind has read.
#include <algorithm>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine::cloud::shared {

class SeenDocuments {
 public:
  using List = std::map<std::string, std::string, std::less<>>;  ///< JSON texts by their paths

  /// `kind`: what the transaction is about; empty when nothing can be said of it.
  void begin(std::string_view kind);
  void end(bool isDone);

  /// Notes that this is read, for the next one of the kind.
  void read(std::string_view path);
  /// None: not known yet. A document that does not exist is known as nothing.
  std::optional<std::optional<std::string>> document(std::string_view path) const;
  const List* collection(std::string_view path) const;

  /// What to fetch for somebody who wants to read this; all of it is to be noted by know().
  std::vector<std::string> toFetch(std::string_view path);
  void know(const std::string& path, std::optional<std::string> json) { documents_[path] = std::move(json); }
  void know(const std::string& path, List all) { collections_[path] = std::move(all); }
  /// What the transaction itself writes, or removes.
  void write(std::string_view path, std::optional<std::string> json);
  /// Fetching ahead has failed: what was read before may be forbidden now.
  bool forget();

  static bool isCollection(std::string_view path) { return std::count(path.begin(), path.end(), '/') % 2 == 0; }

 private:
  std::string kind_;
  std::map<std::string, std::optional<std::string>, std::less<>> documents_;
  std::map<std::string, List, std::less<>> collections_;
  std::vector<std::string> read_, ahead_;
  std::map<std::string, std::vector<std::string>> habits_;  // what each kind has read
};

}  // namespace engine::cloud::shared
