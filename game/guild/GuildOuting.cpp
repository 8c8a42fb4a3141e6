// How the player of `play` looks into his guild: he takes what is done, and puts his free point into the box.
#include "engine/cloud/Answered.h"
#include "game/account/Account.h"
#include "game/core/SaveNow.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildMission.h"
#include "game/guild/missions/QX_GuildMissionList.h"
#include "game/stage/play/Outing.h"
#include "game/tables/sheets/SheetList.h"

using engine::cloud::answered;

namespace {

std::string LookIn(Driver& driver) {
  GuildControl& guild = *Account::Inst->Guild;
  if (!guild.IsMembershipRegular()) return {};
  std::string came;
  if (TimeControl::BaseTime.AddSeconds(guild.lastSupportTime).Date() != TimeControl::UTCNOW().Date()) {
    answered(driver, guild.DBGetDataGuildMyGuildInfo(false));
    answered(driver, guild.DBGetDataGuildPassiveSkill());
    if (!answered(driver, guild.SupportBox(false))) came = "a point for the box";
  }
  int taken = 0;
  for (const Excel::GuildMission& mission : Excel::SheetList::Inst->dic_GuildMission->Values())
    if (GuildMissions::StateOf(mission) == GuildMissions::State::done)
      taken += !answered(driver, guild.DBUpdateDataGuildMissionGetReward(mission.Idx));
  if (taken) SaveNow();
  if (taken) came += fmt::format("{}{} missions", came.empty() ? "" : ", ", taken);
  return came;
}

}  // namespace

OUTING(Guild, LookIn);
