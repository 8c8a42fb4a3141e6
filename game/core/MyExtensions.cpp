/*
 * Puts table data on widgets: pictures on sprites, text on labels and colours on rings. The
 * picture helpers work out an atlas and a name from a row and end in the SetNewImg that takes both
 * as strings, which decides whether the sprite changes its atlas. Rows come from the published
 * SheetList, and most lookups have a fallback for an id without a row.
 */
#include "game/core/MyExtensions.h"

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/tables/AccountLv.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/AttackTypes.h"

// Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole path is the name.
static std::string_view fileName(std::string_view path) { return path.substr(path.rfind('/') + 1); }

void MyExtensions::SetNewImg(Sprite& sprite, std::string AtlasName, std::string Img) {
  if (fileName(sprite.atlas()) == fileName(AtlasName)) return sprite.setPicture(std::move(Img));
  if (sprite.world().part<Pictures>().hasAtlas(AtlasName))
    sprite.setPicture(std::move(AtlasName), std::move(Img));
  else
    sprite.setPicture("");
}

void MyExtensions::GetAccountIcon(Sprite& sprite, int idx) {
  auto tables = Excel::SheetList::Inst;
  // Without tables, or with an empty portrait table, the sprite keeps what it shows.
  if (!tables) return;
  const Excel::AccountPortrait* row = tables->dic_AccountPortrait->TryGetValue(idx);
  if (!row) row = tables->dic_AccountPortrait->GetFirstData();
  if (row) SetNewImg(sprite, *row);
}

void MyExtensions::SetNewImg(Sprite& sprite, const Excel::rewards& row, int overIcon) {
  // A negative index becomes a huge size_t, so at() refuses it like one past the end.
  SetNewImg(sprite, row.OverIconPath.at(std::size_t(overIcon)), row.OverIcon.at(std::size_t(overIcon)));
}

void MyExtensions::SetNewImg(Sprite& sprite, const Excel::Costume* costume, int characterID) {
  if (costume) return SetNewImg(sprite, costume->Sale_Img_Path, costume->Sale_Img);
  if (auto* character = Excel::SheetList::Inst->dic_Character->TryGetValue(characterID)) SetNewImg(sprite, *character);
}

void MyExtensions::SetTextInRow(Label& label, std::string text) {
  // Unchanged text returns here and spares the table a new layout.
  if (label.text() == text) return;
  label.setText(std::move(text));
  Node* row = label.node().parent();
  if (auto* table = row ? row->get<Arrangement>() : nullptr) table->reposition();
}

void MyExtensions::AttackTypeToRingColor(Widget& widget, int attackType) {
  auto& tables = *Excel::SheetList::Inst;
  const Excel::AttackTypeUI* type = tables.dic_AttackTypeUI->TryGetValue(attackType);
  std::optional<Color> color = type ? Color::parse("#" + type->RingColor) : std::nullopt;
  // Reached both when the type has no row and when its colour can't be parsed; if the common
  // colour can't be parsed either, white is left.
  if (!color) color = Color::parse("#" + tables.dic_CONST_STRING->ATTACKTYPEMATCHING_BASECOLOR);
  widget.setColor(color.value_or(Color::white()));
}
