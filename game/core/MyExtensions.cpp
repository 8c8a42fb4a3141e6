#include "game/core/MyExtensions.h"

static std::string_view fileName(std::string_view path) { return path.substr(path.rfind('/') + 1); }

void MyExtensions::SetNewImg(Sprite& sprite, std::string AtlasName, std::string Img) {
  if (fileName(sprite.atlas()) == fileName(AtlasName)) return sprite.setPicture(std::move(Img));
  if (sprite.world().part<Pictures>().hasAtlas(AtlasName))
    sprite.setPicture(std::move(AtlasName), std::move(Img));
  else
    sprite.setPicture("");
}
