#pragma once
#include <array>
#include <optional>
#include <string_view>

namespace engine {
enum class Language;
}

namespace Excel {

enum class LanguageEnum : int;

/// The languages of the game. A member's name is the name of its text sheet.
enum class LanguageList : int { EN, KO, DE, RU, VN, ES, CN, TW, TH, PT, FR, JP };

struct LanguageAttribute {
  LanguageList language;
  const char* name;
  LanguageEnum TitleText;           ///< the language's own name
  engine::Language TargetLanguage;  ///< the device language that it answers to
};

const std::array<LanguageAttribute, 12>& Languages();
const LanguageAttribute& AttributeOf(LanguageList language);
/// By the name of a member or its number.
std::optional<LanguageList> LanguageFrom(std::string_view text);

}  // namespace Excel
