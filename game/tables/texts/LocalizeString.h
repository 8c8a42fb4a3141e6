#pragma once
// A table cell that holds the key of a text. It is shown in the language of the moment and stored as its key.
#include <string>
#include <utility>

namespace engine {
class Value;
}

struct LocalizeString {
  LocalizeString() = default;
  explicit LocalizeString(std::string text) : Text(std::move(text)) {}

  /// The text of the present language; the key when there is none; nothing for an empty key and for "0".
  std::string ToString() const;
  operator std::string() const { return ToString(); }
  operator engine::Value() const;  ///< what is stored: the key

  std::string Text;  ///< the key, as it stood in the cell
};
