/*
 * Reads the CONST_STRING sheet into string members, then splits two of them at their commas into
 * lists. Colour lookups go by name through gradeColors, which points at the members and so gives
 * the text this table has loaded.
 */
#include "game/tables/sheets/ConstStringDic.h"

TABLE(CONST_STRING)

namespace Excel {
namespace {
#pragma clang diagnostic ignored "-Winvalid-offsetof"
constexpr Column textConstants[] = {
#define CONSTANT(name) {#name, offsetof(CONST_STRINGDic, name), CellKind::Text},
#include "game/tables/sheets/TextConstants.inc"
};

struct GradeColor {
  std::string_view name;
  std::string CONST_STRINGDic::* value;
};
// CONSTANT expands to nothing here, so only GRADE_COLOR entries become names that the lookup
// knows.
constexpr GradeColor gradeColors[] = {
#define CONSTANT(name)
#define GRADE_COLOR(name) {#name, &CONST_STRINGDic::name},
#include "game/tables/sheets/TextConstants.inc"
};

/// The pieces between the commas, without any space.
std::vector<std::string> Pieces(std::string text) {
  std::erase(text, ' ');
  // Starting with one piece means that empty text gives one empty piece, and "01,,0 3" gives "01",
  // "" and "03".
  std::vector<std::string> pieces(1);
  for (char c : text) {
    if (c == ',')
      pieces.emplace_back();
    else
      pieces.back() += c;
  }
  return pieces;
}
}  // namespace

std::vector<Column> CONST_STRINGDic::Header() { return {{"key", 0, CellKind::Text}, {"value", 0, CellKind::Text}}; }

void CONST_STRINGDic::Fill(SheetText text) { FillNamed(text, textConstants, this); }

void CONST_STRINGDic::GenerateTableParse() {
  bossAppearTalk = Pieces(Boss_AppearTalk);
  for (const std::string& piece : Pieces(rate_noti_stage)) {
    try {
      rateNotiStage.push_back(ReadCell<int>(piece));
    } catch (const CellError&) {
    }  // a piece that is no number is left out
  }
}

std::string CONST_STRINGDic::GetWeaponGradeColorString(std::string_view colorText) const {
  for (auto& [name, value] : gradeColors)
    if (name == colorText) return this->*value;
  return std::string(colorText);
}

bool CONST_STRINGDic::TryParseHtmlString(std::string_view colorText, engine::Color& color) const {
  auto parsed = engine::Color::parse("#" + GetWeaponGradeColorString(colorText));
  // On failure the caller's colour keeps its old value.
  if (parsed) color = *parsed;
  return parsed.has_value();
}

}  // namespace Excel
