#include "game/tables/Currencies.h"

#include "game/tables/REWARD_TYPE.h"

bool IsCurrency(REWARD_TYPE type) {
  switch (type) {
    using enum REWARD_TYPE;
    case STONE:
    case DIAMOND:
    case GOLD:
    case KARMA:
    case SCRAP:
    case FirstApple:
    case LevelUp_Ticket:
    case Gotcha_Ticket:
    case NSF_Badge:
    case VIP_POINT:
    case GOTCHA_MILEAGE_POINT:
    case GUILD_COIN:
    case RAID_COIN:
    case DICE_COIN:
    case INFINITY_COIN:
    case S2_BOSS_COIN:
    case BLACKTICKET_GOLD_PRICE:
    case ACCOUNT_LEVEL_POINT:
      return true;
    default:
      return false;
  }
}
