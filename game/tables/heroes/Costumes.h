#pragma once
#include "game/core/Icon.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

struct Costume {
  COLUMNS((int, Costume_ID), (int, Costume_GID), (int, Character), (int, Costume_Index), (LocalizeString, Name),
          (LocalizeString, Desc), (LocalizeString, SkinTalk), (int, Price_Type), (int, Price), (int, Billing_ID),
          (std::string, CharacterIcon), (std::string, CharacterIcon_Atlas), (std::string, Skin_Name),
          (std::string, Projectile_Skin), (std::string, Character_BigIcon_Path), (std::string, Character_BigIcon),
          (std::string, Sale_Img_Path), (std::string, Sale_Img), (LocalizeString, RefundLocalizeTitle),
          (LocalizeString, RefundLocalizeBody))
};
class CostumeDic : public CustomDic<int, Costume> {};
inline Icon IconOf(const Costume& row) { return {row.CharacterIcon_Atlas, row.CharacterIcon}; }

/// A bonus of a group of costumes; Costume_ID is the group, Costume::Costume_GID.
struct Costume_Ability {
  COLUMNS((int, Index), (int, Costume_ID), (int, Type), (int, Target), (float, Parameter))
};
class Costume_AbilityDic : public CustomDic<int, Costume_Ability> {
 public:
  using Group = std::vector<const Costume_Ability*>;
  const Group* TryGetValue(int idx) const;  ///< of the group, in the order of the sheet; none when it has no bonus

 private:
  void GenerateTableParse() override;
  std::unordered_map<int, Group> keyValuePairs;
};

}  // namespace Excel
