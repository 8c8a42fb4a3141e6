#pragma once
#include "game/tables/sheets/CustomDic.h"

namespace Excel {

/// The words that no name of a player or guild may contain.
class NickfilterDic : public CustomDic<int, std::vector<std::string>> {
 public:
  /// Letter case counts, so the sheet lists a word in each form that it refuses.
  bool IsForbidden(std::string_view name) const {
    for (const auto& words : Values())
      for (const std::string& word : words)
        if (!word.empty() && name.find(word) != name.npos) return true;
    return false;
  }
};

}  // namespace Excel
