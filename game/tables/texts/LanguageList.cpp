/*
 * Keeps one table that ties each language to its name, its title text and its device language.
 * AttributeOf picks a row by position, and LanguageFrom searches the same rows by name or number.
 */
#include "game/tables/texts/LanguageList.h"

#include "engine/device/Device.h"
#include "game/tables/texts/LanguageEnum.h"

namespace Excel {

const std::array<LanguageAttribute, 12>& Languages() {
  using enum LanguageList;
  using L = engine::Language;
  using T = LanguageEnum;
  // The rows must stand in the order of LanguageList, because AttributeOf takes the member's
  // number as the index: JP is 11 and so the twelfth row. A new language needs its row at the
  // matching place and a larger size here and in the header.
  static constexpr std::array<LanguageAttribute, 12> all{{{EN, "EN", T::Language_English, L::english},
                                                          {KO, "KO", T::Language_Korea, L::korean},
                                                          {DE, "DE", T::Language_01, L::german},
                                                          {RU, "RU", T::Language_02, L::russian},
                                                          {VN, "VN", T::Language_03, L::vietnamese},
                                                          {ES, "ES", T::Language_04, L::spanish},
                                                          {CN, "CN", T::Language_05, L::chineseSimplified},
                                                          {TW, "TW", T::Language_06, L::chineseTraditional},
                                                          {TH, "TH", T::Language_07, L::thai},
                                                          {PT, "PT", T::Language_08, L::portuguese},
                                                          {FR, "FR", T::Language_09, L::french},
                                                          {JP, "JP", T::Language_10, L::japanese}}};
  return all;
}

// There is no range check, so the value must be a member. Numbers from outside go through
// LanguageFrom first.
const LanguageAttribute& AttributeOf(LanguageList language) { return Languages()[std::size_t(language)]; }

// The match is exact: "KO" and "1" both give KO, while "ko" and "01" give nothing.
std::optional<LanguageList> LanguageFrom(std::string_view text) {
  for (auto& attribute : Languages())
    if (text == attribute.name || text == std::to_string(int(attribute.language))) return attribute.language;
  return {};
}

}  // namespace Excel
