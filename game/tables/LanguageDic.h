#pragma once
// The texts of one language, by their keys.
#include <string>

#include "game/tables/CustomDic.h"

namespace Excel {

class LanguageDic : public CustomDic<std::string, std::string> {};

}  // namespace Excel
