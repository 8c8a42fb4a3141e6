// How the player of `play` looks into his guild: he joins one as soon as that is open, takes what is done, and puts his
// free point into the box.
#include <algorithm>
#include <functional>

#include "engine/cloud/Answered.h"
#include "game/account/Account.h"
#include "game/core/SaveNow.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildMission.h"
#include "game/guild/missions/QX_GuildMissionList.h"
#include "game/stage/play/Outing.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/menu/btnOpenPopup.h"

using engine::cloud::answered;

namespace {

/// The greatest that takes him at once.
std::string Join(Driver& driver, GuildControl& guild) {
  const Excel::Tutorial* step = nullptr;
  if (btnOpenPopupTutorial::FindTutorialNotifi("QX_GuildPanel", step, false) == btnOpenPopupTutorial::Locked) return {};
  if (answered(driver, guild.DBGetDataGuildTotalList()) || !guild.TotalGuildList) return {};
  auto offered = *guild.TotalGuildList;
  std::ranges::sort(offered, std::greater(), &GuildControl::GuildInfo::GuildExp);
  for (auto& one : offered)
    if (one.JoinType == GuildControl::EMember && !answered(driver, guild.DBUpdateDataGuildMemberJoin(one.GuildUID))) {
      answered(driver, guild.DBGetDataGuildPassiveSkill());
      Account::Inst->ModifyStats();
      return "joined the guild " + one.GuildName;
    }
  return {};
}

std::string LookIn(Driver& driver) {
  GuildControl& guild = *Account::Inst->Guild;
  if (!guild.IsMembershipGuild()) return Join(driver, guild);
  if (!guild.IsMembershipRegular()) return {};
  std::string came;
  if (TimeControl::BaseTime.AddSeconds(guild.lastSupportTime).Date() != TimeControl::UTCNOW().Date()) {
    answered(driver, guild.DBGetDataGuildMyGuildInfo(false));
    answered(driver, guild.DBGetDataGuildPassiveSkill());
    if (!answered(driver, guild.SupportBox(false))) came = "a point for the box";
  }
  int taken = 0;
  answered(driver, guild.DBUpdateDataGuildMissionParameter());
  for (const Excel::GuildMission& mission : Excel::SheetList::Inst->dic_GuildMission->Values())
    if (GuildMissions::StateOf(mission) == GuildMissions::State::done)
      taken += !answered(driver, guild.DBUpdateDataGuildMissionGetReward(mission.Idx));
  if (taken) SaveNow();
  if (taken) came += fmt::format("{}{} missions", came.empty() ? "" : ", ", taken);
  return came;
}

}  // namespace

OUTING(Guild, LookIn);
