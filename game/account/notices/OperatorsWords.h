#pragma once
#include <map>
#include <string>

#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageList.h"

/// What the operators have written, by the names of the languages, for this player: in English where his own is
/// missing. Empty when there is neither.
inline std::string OperatorsWords(const std::map<std::string, std::string>& texts) {
  for (const std::string& language :
       {std::string(Excel::AttributeOf(Excel::SheetList::Language()).name), std::string("EN")})
    if (auto found = texts.find(language); found != texts.end() && !found->second.empty()) return found->second;
  return {};
}
