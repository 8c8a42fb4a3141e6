#pragma once
#include <string_view>

/// Whether an address still is the example that the texts hold until whoever runs the game writes his own: nothing on
/// earth has a name that ends with ".example".
inline bool IsExampleAddress(std::string_view address) {
  constexpr std::string_view ending = ".example";
  std::size_t at = address.find(ending);
  if (at == address.npos) return false;
  std::string_view behind = address.substr(at + ending.size());
  return behind.empty() || std::string_view("/?#:").find(behind[0]) != std::string_view::npos;
}
