#pragma once
#include "game/tables/CustomDic.h"

namespace Excel {

struct Sound {
  COLUMNS((int, Idx), (int, Skill), (std::string, Name), (std::string, Resource))
};
class SoundDic : public CustomDic<int, Sound> {};

}  // namespace Excel
