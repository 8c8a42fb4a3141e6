#pragma once
#include <concepts>
#include <string_view>

namespace Excel {

/// The icon of a table row. A row type that has one says so beside it:
/// `inline Icon IconOf(const Stone& row) { return {row.Atlas_Name, row.Stone_Icon}; }`
struct Icon {
  std::string_view atlas, name;
  float scale = 0;  ///< of the sprite from then on; 0: as it is
};

template <class Row>
concept HasIcon = requires(const Row& row) {
  { IconOf(row) } -> std::same_as<Icon>;
};

}  // namespace Excel
