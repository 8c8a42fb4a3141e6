#include "game/core/events/EventNames.h"

#include <array>
#include <utility>

namespace {

constexpr std::size_t mostKinds = 256;

/// How the compiler writes a member in the name of a function; "(GameEventType)7" where there is none.
template <GameEventType kind>
constexpr std::string_view Written() {
  std::string_view function = __PRETTY_FUNCTION__;
  std::size_t begin = function.rfind("kind = ") + 7;
  std::string_view value = function.substr(begin, function.rfind(']') - begin);
  std::size_t colons = value.rfind("::");
  return colons == value.npos ? value : value.substr(colons + 2);
}

template <std::size_t... kinds>
constexpr std::array<std::string_view, sizeof...(kinds)> All(std::index_sequence<kinds...>) {
  return {Written<GameEventType(kinds)>()...};
}
constexpr auto names = All(std::make_index_sequence<mostKinds>());

}  // namespace

std::optional<GameEventType> EventOf(std::string_view name) {
  for (std::size_t kind = 0; kind < names.size(); kind++)
    if (names[kind] == name && name.find('(') == name.npos) return GameEventType(kind);
  return {};
}
