#pragma once
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

/// A track that purchases fill. Each list has an entry for every level; the name of the tracks of box levels has a
/// place for the level.
struct Mileage {
  COLUMNS((int, ID), (LocalizeString, Name), (std::string, Banner_image), (std::vector<int>, Ach_Level),
          (std::vector<int>, Reward_Type), (std::vector<int>, Reward_Value), (std::vector<int>, Reward_Count))
};
class MileageDic : public CustomDic<int, Mileage> {};

}  // namespace Excel
