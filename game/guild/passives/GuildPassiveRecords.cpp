/*
 * Reads a guild's learned levels from the store when constructed and raises one of them by a
 * single step, all within the caller's transaction. Learn checks the field, the points and the
 * step before its first write, so a refusal changes nothing.
 */
#include "game/guild/passives/GuildPassiveRecords.h"

#include "game/account/cloud/FirebaseManager.h"
#include "game/core/GameManager.h"
#include "game/guild/records/GuildRecords.h"

using Guild = GuildControl;
using Result = FirebaseManager;

GuildPassiveRecords::GuildPassiveRecords(engine::cloud::Transaction& documents, GuildRecords& guild)
    : documents(documents), guild(guild), path(guild.Path() + "/PASSIVE/EnableSkill") {
  learned = documents.get(path).value_or(engine::Map());
}

int GuildPassiveRecords::LevelOf(int passive) const {
  return GameManager::GetParse_Int(learned[std::to_string(passive)]);
}

int GuildPassiveRecords::Learn(int passive, int level, int price, std::string_view name) {
  if (!guild.Has({Guild::FIELD_SKILLPOINT})) return Result::DBResult_ErrorNotField;
  int points = guild.Number(Guild::FIELD_SKILLPOINT);
  // A price equal to the points is allowed and leaves 0. A negative one would hand points out.
  if (price < 0 || price > points) return Result::DBResult_ErrorGuildLackValue;
  // The price is that of one step. Who saw an older level has pressed too late.
  if (level != LevelOf(passive) + 1) return Result::DBResult_ErrorUnknown;
  // Changed together with the document, so that LevelOf answers the new level for the rest of this
  // transaction.
  learned.set(std::to_string(passive), level);
  documents.merge(path, {{std::to_string(passive), level}});
  guild.Update({{Guild::FIELD_SKILLPOINT, points - price}});
  guild.AddStory(Guild::ActiveStoryType_PassiveUp, std::to_string(passive), name);
  return Result::DBResult_Success;
}
