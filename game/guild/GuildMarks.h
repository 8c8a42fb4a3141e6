#pragma once
#include "game/tables/sheets/CustomDic.h"

namespace engine {
class Sprite;
}

namespace Excel {

/// The pictures that a guild may have on its flag.
class GuildMarkImageDic : public CustomDic<int, std::string> {};

struct GuildMarkColor {
  COLUMNS((int, idx), (std::string, GuildMarkColorRGB), (std::string, GuildMarkColorRGB_Real), (int, Type))
};
class GuildMarkColorDic : public CustomDic<int, GuildMarkColor> {};

}  // namespace Excel

/// The flag of a guild, by the numbers of its picture, of the picture's colour, and of its cloth.
struct GuildFlag {
  int icon = 1, color = 1, background = 18;
  bool operator==(const GuildFlag&) const = default;

  /// As rankings carry it.
  static GuildFlag Unpack(int code) { return {code / 10000, code % 10000 / 100, code % 100}; }
  int Pack() const { return int(icon * std::int64_t(10000) + color * std::int64_t(100) + background); }
  /// A number without a row leaves its layer as it was.
  void Show(engine::Sprite& cloth, engine::Sprite& line, engine::Sprite& mark) const;
};
