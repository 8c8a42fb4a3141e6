#pragma once
#include "game/raid/season/QX_RaidTeamSetting.h"

/// Who goes to the guild's bosses. Those who stay at home in the area are published by GuildRaidDetail.
class QX_GuildRaidTeamSetting : public QX_RaidTeamSetting {
 protected:
  void OnClickConfirm() override;
};
