/*
 * Unpacks the flag from the number in the opponent's ranking; 0 or no opponent shows none.
 */
#include "game/pvp/battle/QX_GuildFlag_PVP.h"

#include "game/pvp/battle/MainBattle_Pvp.h"

REGISTER_COMPONENT(QX_GuildFlag_PVP);

void QX_GuildFlag_PVP::setFlag() {
  int code = MainBattle_Pvp::CurrentRanking ? MainBattle_Pvp::CurrentRanking->tribeFlag : 0;
  Show(code != 0 ? std::optional(GuildFlag::Unpack(code)) : std::nullopt);
}
