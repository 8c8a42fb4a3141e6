#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// The sheets as they were fetched, still packed, in the order in which they were added.
class SheetPack {
 public:
  const std::string* Find(std::string_view sheet) const {
    for (auto& [name, text] : sheets_)
      if (name == sheet) return &text;
    return nullptr;
  }
  /// Replacing a sheet keeps its place.
  void Set(std::string_view sheet, std::string packed) {
    for (auto& [name, text] : sheets_)
      if (name == sheet) return void(text = std::move(packed));
    sheets_.emplace_back(sheet, std::move(packed));
  }
  std::size_t Count() const { return sheets_.size(); }
  auto begin() const { return sheets_.begin(); }
  auto end() const { return sheets_.end(); }

 private:
  std::vector<std::pair<std::string, std::string>> sheets_;
};
