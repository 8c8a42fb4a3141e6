#include "game/raid/season/QX_RaidShop.h"

#include <sstream>

#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_RaidShop);
REGISTER_COMPONENT(QX_RaidShopCostume);

using enum TabItemList;

// --- a costume -------------------------------------------------------------------------------------------------------

bool readSetting(std::string_view text, RaidCostumeLook& look) {
  std::istringstream words{std::string(text)};
  std::string top, bottom, stats;
  return words >> top >> bottom >> stats >> look.badge && readSetting(top, look.top) &&
         readSetting(bottom, look.bottom) && readSetting(stats, look.stats);
}

void QX_RaidShopCostume::SetImage(TabItemList type) {
  int number = int(type) - int(Raid_Shop_Costume_1st) + 1;
  const RaidCostumeLook& look = number == 1 ? look1 : number == 2 ? look2 : look3;
  LeftTitle->setGradient(look.top, look.bottom);
  StatTitle->setColor(look.stats);
  MyExtensions::SetNewImg(*CharaterIcon, "Atlas/Badge", look.badge);
  MyExtensions::SetNewImg(*CharaterIconBG, "Atlas/Badge", look.badge);
  auto text = [number](const char* part) {
    return LocalizationUI::GetUiText(fmt::format("RaidShop_Costume_Text_{}{}", number, part));
  };
  LB_CostumeName->setText(text("01"));
  LB_CostumeDecTop->setText(text("04"));
  LB_CostumeDecBottom->setText(text("05"));
  LB_StatInfo->setText(text("06"));
}

// --- the shop --------------------------------------------------------------------------------------------------------

QX_RaidShop::QX_RaidShop()
    : PointShopPanel({Raid_Shop_Product, Raid_Shop_Costume_1st, Raid_Shop_Costume_2nd, Raid_Shop_Costume_3rd},
                     Raid_Shop_Product) {}

void QX_RaidShop::ShowBalances() { ShowBalance(*LB_Cost, REWARD_TYPE::RAID_COIN); }

/// The raid's screen below goes back to its lobby.
void QX_RaidShop::EndPanel() {
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(Raid_Battle));
  BasePanel::EndPanel();
}
