/*
 * Paints a guild's flag on three sprites from the numbers in GuildFlag: the mark gets its picture,
 * mark and line share one colour, and the cloth takes the background's.
 */
#include "game/guild/GuildMarks.h"

#include "engine/widgets/Sprite.h"
#include "game/tables/sheets/SheetList.h"

TABLE(GuildMarkImage)
TABLE(GuildMarkColor)

void GuildFlag::Show(engine::Sprite& cloth, engine::Sprite& line, engine::Sprite& mark) const {
  auto& tables = *Excel::SheetList::Inst;
  auto tint = [&](int id, std::initializer_list<engine::Sprite*> layers) {
    auto* row = tables.dic_GuildMarkColor->TryGetValue(id);
    // Text that is no colour counts like a missing row.
    auto color = row ? engine::Color::parse(row->GuildMarkColorRGB) : std::nullopt;
    for (engine::Sprite* layer : layers)
      if (color) layer->setColor(*color);
  };
  if (auto* picture = tables.dic_GuildMarkImage->TryGetValue(icon)) mark.setPicture(*picture);
  tint(color, {&mark, &line});
  tint(background, {&cloth});
}
