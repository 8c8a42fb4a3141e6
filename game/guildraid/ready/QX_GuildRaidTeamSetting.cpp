/*
 * Extends the confirm step of the raid's team setting: after the base class has done its part, the
 * season and the heroes are written to the preferences.
 */
#include "game/guildraid/ready/QX_GuildRaidTeamSetting.h"

#include "engine/device/Preferences.h"
#include "game/guildraid/GuildBattle.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_GuildRaidTeamSetting);

/// Nobody reads these preferences; other tools of the makers do.
void QX_GuildRaidTeamSetting::OnClickConfirm() {
  QX_RaidTeamSetting::OnClickConfirm();
  auto& preferences = world().part<engine::Preferences>();
  preferences.set("GuildRaidSeason", Excel::SheetList::Inst->dic_GuildBattle->GetCurrentOrder());
  // Slots count from 0: three heroes fill GuildRaidTeamSlot0 to GuildRaidTeamSlot2.
  for (std::size_t i = 0; i < OldList->size(); i++)
    preferences.set(fmt::format("GuildRaidTeamSlot{}", i), (*OldList)[i].CharacterIdx);
}
