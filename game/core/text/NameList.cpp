/*
 * Cuts a setting at its commas into names, without the spaces around them; empty pieces vanish, so
 * "a, ,b," gives two names.
 */
#include "game/core/text/NameList.h"

#include <algorithm>

bool readSetting(std::string_view text, NameList& names) {
  names.clear();
  while (!text.empty()) {
    std::string_view name = text.substr(0, text.find(','));
    // The last name has no comma behind it, hence the bound.
    text.remove_prefix(std::min(name.size() + 1, text.size()));
    while (name.starts_with(' ')) name.remove_prefix(1);
    while (name.ends_with(' ')) name.remove_suffix(1);
    if (!name.empty()) names.emplace_back(name);
  }
  return true;
}
