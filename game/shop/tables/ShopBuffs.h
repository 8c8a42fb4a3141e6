#pragma once
#include "game/core/Icon.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

/// A boost. BuffType is a ShopBuff::Status, BuffParameter the factor that it brings. The turbo boost names rows of its
/// own in TurboModeBuffID: they can be raised BuffParameter_MaxLevel times, each time by BuffParameter_Add.
/// OnOffSwitchCooltime: seconds until it can be switched again.
struct ShopBuff {
  COLUMNS((int, BuffID), (LocalizeString, BuffName), (int, BuffType), (float, BuffParameter),
          (float, BuffParameter_Add), (int, BuffParameter_MaxLevel), (int, BuffLimitTime), (std::string, BuffIconAtlas),
          (std::string, BuffIcon), (LocalizeString, BuffIconText), (std::string, BuffIconAtlas_UI),
          (std::string, BuffIcon_UI), (std::vector<int>, TurboModeBuffID), (int, OnOffSwitchCooltime))
};
/// As panels show it. The main screen's row of running boosts has pictures of its own, BuffIcon.
inline Icon IconOf(const ShopBuff& row) { return {row.BuffIconAtlas_UI, row.BuffIcon_UI}; }
class ShopBuffDic : public CustomDic<int, ShopBuff> {};

}  // namespace Excel
