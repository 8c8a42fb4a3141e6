#include "game/core/MyExtensions.h"

#include "game/tables/AccountLv.h"
#include "game/tables/SheetList.h"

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
  if (!tables) return;
  const Excel::AccountPortrait* row = tables->dic_AccountPortrait->TryGetValue(idx);
  if (!row) row = tables->dic_AccountPortrait->GetFirstData();
  if (row) SetNewImg(sprite, *row);
}
