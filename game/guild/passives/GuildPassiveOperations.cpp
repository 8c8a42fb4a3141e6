// What the player's guild has learned, and what its master lets it learn.
#include "game/account/Account.h"
#include "game/account/AccountLevel.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/GameManager.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildTables.h"
#include "game/guild/passives/GuildPassiveRecords.h"
#include "game/guild/records/GuildRecords.h"
#include "game/tables/sheets/SheetList.h"

using engine::Map;
using engine::Task;
using Result = FirebaseManager;

namespace {

// Goes by the table, so the result has its order, and stored ids that the table lacks are passed
// over. The store's keys are the ids as text; a passive without a key is left out, not listed at
// level 0.
std::vector<GuildControl::PassiveSkill> LevelsIn(const Map& learned) {
  std::vector<GuildControl::PassiveSkill> all;
  for (const Excel::GuildPassive& row : Excel::SheetList::Inst->dic_GuildPassive->Values())
    if (auto* level = learned.find(std::to_string(row.ID))) all.emplace_back(row.ID, GameManager::GetParse_Int(*level));
  return all;
}

}  // namespace

// Reads the skills with a plain get, outside any transaction, as nothing is written.
Task<int> GuildControl::DBGetDataGuildPassiveSkill() {
  auto keepAlive = account.shared_from_this();
  if (!IsMembershipGuild()) co_return Result::DBResult_ErrorGuildNotJoin;
  std::string guild = guildUid;
  auto learned =
      co_await FirebaseManager::Inst->Cloud().documents().get(FirebaseManager::GetDocument_Guild(guild) + SkillsBelow);
  // The player may have changed guilds during the wait; the skills of the old one must not replace
  // those of the new.
  if (guild != guildUid) co_return Result::DBResult_ErrorGuildNotJoin;
  // Nothing is stored for the guild: Passives stays as it was.
  if (!learned) co_return Result::DBResult_ErrorNotField;
  TakeSkills(*learned);
  co_return Result::DBResult_Success;
}

void GuildControl::TakeSkills(const Map& learned) { Passives = LevelsIn(learned); }

// The master lets the guild learn a level for skill points. The tests up here spare a transaction
// that would be refused, but rest on what the device knows; the store decides below.
Task<int> GuildControl::DBUpdateDataGuildPassiveSkill(int passiveIdx, int level, BigIntegerExtend price) {
  auto keepAlive = account.shared_from_this();
  if (!IsMembershipGuild()) co_return Result::DBResult_ErrorGuildNotJoin;
  if (!isGuildMaster()) co_return Result::DBResult_ErrorGuildNotMaster;
  std::string guildThen = guildUid;
  // Name and uid are copied in, so the transaction does not reach back into the account.
  auto learn = [passiveIdx, level, cost = price.ToInt(), name = account.accountLV->Nick,
                me = std::string(FirebaseManager::Inst->UserUid())](engine::cloud::Transaction& documents,
                                                                    GuildRecords& guild) {
    GuildPassiveRecords passives(documents, guild);
    int outcome = Result::DBResult_ErrorGuildNotMaster;
    // Tested again within the transaction, as the guild may have another master by now.
    if (guild.Master() == me) outcome = passives.Learn(passiveIdx, level, cost, name);
    // Points and skills are read after Learn and returned on a refusal too, so the device is
    // brought up to date either way.
    return Map{{"outcome", outcome}, {"points", guild.Number(FIELD_SKILLPOINT)}, {"learned", passives.Learned()}};
  };
  Map answer = co_await AsMember(std::move(learn));
  // An answer without "learned" did not come from the function above and has nothing to take over.
  if (guildUid == guildThen && answer.contains("learned")) {
    Passives = LevelsIn(answer["learned"].map());
    SetGuildSkillPoint(int(answer["points"].integer()));
  }
  int outcome = int(answer["outcome"].integer());
  // An outcome of 0 is success. The story is added to the device's own list, so it shows without
  // another reading.
  if (!outcome)
    ActiveStorys.push_back(
        {TimeControl::Secs(), ActiveStoryType_PassiveUp, account.accountLV->Nick, std::to_string(passiveIdx)});
  co_return outcome;
}
