#pragma once
// Every text that the player sees comes from here. Texts are returned by value: another thread may replace the table.
#include <string>
#include <string_view>

#include "engine/frame/Component.h"

namespace Excel {
enum class LanguageEnum : int;
}

/// As a component it gives the label beside it the text of a key, once.
class LocalizationUI : public engine::Component {
 public:
  /// The text of an id in the present language; its key when the language has none.
  static std::string GetUiText(Excel::LanguageEnum code);
  static std::string GetUiText(std::string_view key);

  SETTING(std::string, code, "");
  void created() override;
};

/// The same for whoever says much.
inline std::string Say(Excel::LanguageEnum code) { return LocalizationUI::GetUiText(code); }
inline std::string Say(std::string_view key) { return LocalizationUI::GetUiText(key); }

/// The names of the kinds of rankings (QX_Ranking::RankingType), in the present language.
class TextAttribute {
 public:
  template <class RankingType>
    requires std::is_enum_v<RankingType>
  static std::string GetDescription(RankingType type) {
    return GetDescription(int(type));
  }
  static std::string GetDescription(int type);  ///< nothing for a kind without a name
};
