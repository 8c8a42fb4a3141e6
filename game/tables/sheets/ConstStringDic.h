#pragma once
// The game's named texts: colours as hexadecimal digits without "#", lists of keys and ids.
#include <string>
#include <string_view>
#include <vector>

#include "engine/frame/Geometry.h"
#include "game/tables/sheets/CustomExcel.h"

namespace Excel {

class CONST_STRINGDic : public CustomExcel {
 public:
#define CONSTANT(name) std::string name;
#include "game/tables/sheets/TextConstants.inc"

  std::vector<int> rateNotiStage;
  std::vector<std::string> bossAppearTalk;  ///< ends of the keys "Boss_AppearTalk_..."

  /// The digits of a grade's colour by its name ("Weapon_Hero_BgColor"); any other text is answered as it is.
  std::string GetWeaponGradeColorString(std::string_view colorText) const;
  bool TryParseHtmlString(std::string_view colorText, engine::Color& color) const;

 private:
  friend class TableReader;
  static std::vector<Column> Header();
  void Fill(SheetText text);
  void GenerateTableParse() override;
};

}  // namespace Excel
