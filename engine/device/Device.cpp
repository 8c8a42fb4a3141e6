/*
 * Turns a locale's text into a language and screens an address before the device gets it. Neither
 * keeps state; `open` is the only way shown here to the virtual `openChecked`.
 */
#include "engine/device/Device.h"

#include <algorithm>
#include <utility>

namespace engine {

Language languageOf(std::string_view locale) {
  // Without a separator the whole text stays, so "de" and "de_DE.UTF-8" both give "de".
  std::string_view language = locale.substr(0, locale.find_first_of("-_."));
  if (language == "zh") {
    auto says = [&](std::string_view part) { return locale.find(part) != locale.npos; };
    // Asked before the simplified ones, so "zh-Hant-CN" counts as traditional.
    if (says("TW") || says("HK") || says("MO") || says("Hant")) return Language::chineseTraditional;
    return says("CN") || says("SG") || says("Hans") ? Language::chineseSimplified : Language::other;
  }
  static constexpr std::pair<std::string_view, Language> known[] = {
      {"en", Language::english},    {"ko", Language::korean},  {"de", Language::german}, {"ru", Language::russian},
      {"vi", Language::vietnamese}, {"es", Language::spanish}, {"th", Language::thai},   {"pt", Language::portuguese},
      {"fr", Language::french},     {"ja", Language::japanese}};
  for (auto& [code, value] : known)
    if (language == code) return value;
  return Language::other;
}

bool Device::open(std::string_view address) {
  std::string lower(address);
  std::transform(lower.begin(), lower.end(), lower.begin(), [](unsigned char c) { return char(std::tolower(c)); });
  bool known = lower.starts_with("http://") || lower.starts_with("https://") || lower.starts_with("mailto:");
  bool plain = std::none_of(lower.begin(), lower.end(), [](unsigned char c) { return c <= ' ' || c == 127; });
  // The lower-case copy serves only the checks. The address goes on as it came, since paths can
  // depend on case.
  return known && plain && openChecked(std::string(address));
}

}  // namespace engine
