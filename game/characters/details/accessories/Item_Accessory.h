#pragma once
#include <string>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/core/Prelude.h"

class BigIntegerExtend;
namespace Excel {
struct AccessoryTab;
}

/// What the accessories of one land are worth against another: <use id="AddAbilitys" path="UI/Details/AccessorySum"/>
class Item_Accessory : public Component {
 public:
  void SetData(int areaGroup, const Excel::AccessoryTab& tab);

 private:
  LINK(Sprite, RegionSprite);
  LINK(Arrangement, CharGrid);
  LINKS(Sprite, CharacterPotos);
  LINK(Label, StateLabel1);  ///< attack
  LINK(Label, StateLabel2);  ///< defence
};

/// A bonus as the page shows it: attack may grow without an end, defence may not. Empty for any other kind.
std::string AccessoryBonusText(int statType, const BigIntegerExtend& value, bool isSigned);
