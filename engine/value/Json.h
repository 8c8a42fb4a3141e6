#pragma once
#include <cstddef>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/value/Value.h"

namespace engine {

/// A text that is no JSON: "line 3, column 14: Missing a comma or '}' after an object member."
struct JsonError : std::runtime_error {
  JsonError(std::size_t offset, std::size_t line, std::size_t column, std::string_view problem);
  std::size_t offset;  ///< in bytes, from 0
  std::size_t line;    ///< from 1
};

/// Throws JsonError. Whole numbers of 64 bits stay exact, larger ones become doubles.
/// Of a repeated key the last counts.
Value fromJson(std::string_view json);

/// On one line without spaces. What JSON has no sign for (an infinite number) becomes null.
std::string toJson(const Value& value);
/// For people: indented by two spaces.
std::string toIndentedJson(const Value& value);

}  // namespace engine
