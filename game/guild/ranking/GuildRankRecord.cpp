/*
 * Writes a guild's line in the shared ranking, under the guild's id, from the guild's records in
 * the same transaction. The points are summed afresh from the entries at each call, never added to
 * the old number.
 */
#include "game/guild/ranking/GuildRankRecord.h"

#include "game/account/cloud/LiveBranches.h"
#include "game/guild/records/GuildRecords.h"

using Guild = GuildControl;

std::string GuildRankRecord::Collection(std::string_view branch) {
  return fmt::format("{}_GUILD_RANK", LiveBranches::SharedBy(branch));
}

void GuildRankRecord::Write(engine::cloud::Transaction& documents, const GuildRecords& guild) {
  int points = 0;
  // Applicants have entries too but do not count: members at 30 and 45 with an applicant at 90
  // make 75.
  for (auto& member : guild.Entries())
    if (member.Membership == Guild::EMember) points += member.ClearStage;
  auto info = Guild::CreateGuildInfoParsing(guild.Fields());
  // The list is read back by the same key "brunch", so the spelling must stay alike in both
  // places.
  documents.merge(fmt::format("{}/{}", Collection(guild.Branch()), guild.Uid()),
                  {{"brunch", guild.Branch()},
                   {Guild::FIELD_GUILDRANK_NAME, info.GuildName},
                   {Guild::FIELD_GUILDRANK_EXP, info.GuildExp},
                   {Guild::FIELD_GUILDRANK_TPOINT, points},
                   {Guild::FIELD_FLAGBG, info.FlagBg},
                   {Guild::FIELD_FLAGICON, info.FlagIcon},
                   {Guild::FIELD_FLAGCOLOR, info.FlagColor},
                   {Guild::FIELD_MASTER_NAME, info.MasterName}});
}
