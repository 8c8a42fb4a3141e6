/*
 * Reads and writes a guild's missions on the caller's transaction. Each mission has a document
 * below the guild's path with its count and the members who have its reward; the end of the day,
 * the experience and the skill points are fields of the guild itself. EndDay clears the counts,
 * Add and Help raise them, and Check judges by them. Claim runs in a later transaction than Check,
 * so it tests day and taker again before it pays the guild. The Daily mission is not counted up
 * but worked out by Add from the others.
 */
#include "game/guild/missions/GuildMissionRecords.h"

#include <algorithm>

#include "game/account/cloud/FirebaseManager.h"
#include "game/core/GameManager.h"
#include "game/guild/GuildMission.h"
#include "game/guild/GuildTables.h"
#include "game/guild/records/GuildRecords.h"

using engine::List;
using engine::Map;
using engine::Value;
using Guild = GuildControl;
using Result = FirebaseManager;

namespace {

constexpr const char* takenBy = Guild::FIELD_MEMBER;
int CountOf(const Map& mission) { return GameManager::GetParse_Int(mission[Guild::FIELD_MISSION_PARAME]); }

}  // namespace

GuildAims::GuildAims(const Excel::GuildMissionDic& table, const Excel::GuildBaseDic& guildLevels) {
  for (const Excel::GuildMission& row : table.Values())
    missions.push_back({row.Idx, row.MissionParameter, row.MissionRewardGuildExp});
  for (const Excel::GuildBase& row : guildLevels.Values())
    levels.emplace_back(row.exp_need_stack, row.GuildLvGetSkillPoint);
}

const GuildAims::Mission* GuildAims::Find(int index) const {
  auto found = std::ranges::find(missions, index, &Mission::index);
  return found == missions.end() ? nullptr : &*found;
}

// A level counts when its end lies above `before` and not above `after`. With an end at 100, going
// from 90 to 100 reaches it, while going from 100 to 120 does not reach it again. The first match
// in table order answers. A level that brings 0 points differs from -1, no level at all.
int GuildAims::PointsBetween(int before, int after) const {
  for (auto& [end, points] : levels)
    if (float(before) < end && end <= float(after)) return points;
  return -1;
}

std::string GuildMissionRecords::PathOf(int mission) const {
  return fmt::format("{}/MISSION/{}", guild.Path(), mission);
}

// --- the day ---------------------------------------------------------------------------------------------------------

std::int64_t GuildMissionRecords::DayEnd() const {
  return GameManager::GetParse_Long(guild.Fields()[Guild::FIELD_MISSION_INITTIME]);
}

bool GuildMissionRecords::EndDay() {
  std::int64_t next = GuildRecords::NextDay(guild.Now());
  // During the day the stored end equals the coming midnight, so nothing happens. After midnight
  // `next` lies a day further on and the stored end falls behind it. A guild without the field is
  // left alone.
  if (!guild.Has({Guild::FIELD_MISSION_INITTIME}) || DayEnd() >= next) return false;
  guild.Update({{Guild::FIELD_MISSION_INITTIME, next}});
  // Set, not merge: count and takers are both replaced. Daily is among these missions and starts
  // again at 0 with them.
  for (auto& mission : aims.missions)
    documents.set(PathOf(mission.index), {{Guild::FIELD_MISSION_PARAME, 0}, {takenBy, List()}});
  return true;
}

// --- what is done ----------------------------------------------------------------------------------------------------

List GuildMissionRecords::Add(const std::map<int, int>& done) {
  // The other missions come first, because Daily, appended last, needs the number of them that are
  // reached.
  List all;
  int reached = 0;
  for (auto& mission : aims.missions) {
    if (mission.index == Daily) continue;
    auto stored = documents.get(PathOf(mission.index));
    auto mine = done.find(mission.index);
    int more = mine == done.end() ? 0 : mine->second;
    // Neither stored nor worked on: it is left out of the answer, and the screens treat a missing
    // mission as open.
    if (!stored && more <= 0) continue;
    int count = stored ? CountOf(*stored) : 0;
    // Once the goal is reached nothing more is written. The last step may overshoot: with a goal
    // of 10, a count of 8 and 5 more, 13 is stored and the answer below says 10.
    if (count < mission.goal && more > 0) {
      count += more;
      documents.merge(PathOf(mission.index), {{Guild::FIELD_MISSION_PARAME, count}});
    }
    // A goal of 0 would be reached by any count, so it must not help Daily along.
    if (mission.goal >= 1 && count >= mission.goal) reached++;
    all.push_back(List{mission.index, std::min(count, mission.goal), stored ? (*stored)[takenBy] : Value()});
  }
  if (!aims.Find(Daily)) return all;
  Map daily = documents.get(PathOf(Daily)).value_or(Map());
  // Set to the number found, not added to it, so calling Add again cannot inflate it. An unchanged
  // number costs no write.
  if (CountOf(daily) != reached) documents.merge(PathOf(Daily), {{Guild::FIELD_MISSION_PARAME, reached}});
  all.push_back(List{int(Daily), reached, daily[takenBy]});
  return all;
}

void GuildMissionRecords::Help(int members) {
  constexpr int share = 25;  // each does so much of a mission
  for (auto& mission : aims.missions) {
    if (mission.index == Daily) continue;
    int count = CountOf(documents.get(PathOf(mission.index)).value_or(Map()));
    // Each member does a 25th of the goal, multiplied in 64 bits before dividing. With a goal of
    // 50 and 10 members that is 20: a count of 15 becomes 35, and 35 becomes 49 instead of 55. A
    // count already at 49 or more stays, as the next line writes only a gain.
    int helped = std::min(count + int(std::int64_t(mission.goal) * members / share), mission.goal - 1);
    if (helped > count) documents.merge(PathOf(mission.index), {{Guild::FIELD_MISSION_PARAME, helped}});
  }
}

// --- rewards ---------------------------------------------------------------------------------------------------------

int GuildMissionRecords::Check(int index, std::string_view uid) const {
  auto stored = documents.get(PathOf(index));
  const GuildAims::Mission* mission = aims.Find(index);
  if (!stored || !mission) return Result::DBResult_ErrorGuildNotExists;
  if (!stored->contains(Guild::FIELD_MISSION_PARAME)) return Result::DBResult_ErrorNotField;
  // Taken already and not yet done share one outcome; callers read the missions anew to tell them
  // apart.
  if (std::ranges::count((*stored)[takenBy].list(), Value(uid)) || CountOf(*stored) < mission->goal)
    return Result::DBResult_ErrorGuildRewardGet;
  return Result::DBResult_Success;
}

void GuildMissionRecords::Claim(int index, std::int64_t dayEnd, std::string_view uid, std::string_view name) {
  auto stored = documents.get(PathOf(index));
  const GuildAims::Mission* mission = aims.Find(index);
  // Makes a repeated or late claim harmless: the experience below is added once per member,
  // mission and day.
  if (!stored || !mission || DayEnd() != dayEnd || std::ranges::count((*stored)[takenBy].list(), Value(uid))) return;
  documents.merge(PathOf(index), {{takenBy, engine::cloud::arrayUnion({uid})}});
  int before = guild.Number(Guild::FIELD_EXP), after = before + mission->exp;
  int points = aims.PointsBetween(before, after);
  // Experience and points go into one update, both computed from the values before it.
  Map changes{{Guild::FIELD_EXP, after}};
  if (points > 0) changes.set(Guild::FIELD_SKILLPOINT, guild.Number(Guild::FIELD_SKILLPOINT) + points);
  guild.Update(changes);
  // Also for a level that brings 0 points: the level-up is still told, though no points were
  // written.
  if (points >= 0) guild.AddStory(Guild::ActiveStoryType_LevelUp, "txt", name);
}
