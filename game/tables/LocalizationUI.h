#pragma once
// Every text that the player sees comes from here. Texts are returned by value: another thread may replace the table.
#include <string>
#include <string_view>

namespace Excel {
enum class LanguageEnum : int;
}

class LocalizationUI {
 public:
  /// The text of an id in the present language; its key when the language has none.
  static std::string GetUiText(Excel::LanguageEnum code);
  static std::string GetUiText(std::string_view key);
};
