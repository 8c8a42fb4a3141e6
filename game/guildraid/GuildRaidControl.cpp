/*
 * Answers questions about the guild raid out of lists held in memory, without asking a server. The
 * documents and the ranking server fill those lists in tasks of the same class, so an answer is as
 * fresh as the last of these. Who fights where is judged by the season that is current at the
 * moment of the call, and an entry of another season counts as absent. Points come from the lists
 * by area, and open areas and banned heroes from the sheets.
 */
#include "game/guildraid/GuildRaidControl.h"

#include <algorithm>
#include <numeric>

#include "game/account/cloud/FirebaseManager.h"
#include "game/core/GameManager.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildBattle.h"
#include "game/tables/sheets/SheetList.h"

using engine::Map;

// The raid keeps a plain reference to the guild, so the guild has to outlive it.
std::shared_ptr<GuildRaidControl> MakeGuildRaid(GuildControl& guild) {
  return std::make_shared<GuildRaidControl>(guild);
}

namespace {

/// As "True" or "true", too.
bool Truth(const engine::Value& value) {
  std::string text = value.text();
  return value.boolean() || text == "true" || text == "True" || text == "TRUE";
}

}  // namespace

// A key that is missing leaves the field at its default, so a partial document still gives a
// usable record.
CurrentGuildRaidData::CurrentGuildRaidData(const Map& stored) {
  auto take = [&](const char* key, auto& field) {
    const engine::Value* value = stored.find(key);
    if (!value) return;
    using Field = std::remove_cvref_t<decltype(field)>;
    // The field's own type chooses the reading. Whatever is neither text nor bool goes through
    // GetParse_Int, so a field of a new kind needs its branch before that one.
    if constexpr (std::same_as<Field, std::string>)
      field = value->text();
    else if constexpr (std::same_as<Field, bool>)
      field = Truth(*value);
    else
      field = GameManager::GetParse_Int(*value);
  };
  take("serverBrunch", serverBrunch), take("guildUid", guildUid), take("guildName", guildName);
  take("region", region), take("flagBg", flagBg), take("flagIcon", flagIcon), take("flagColor", flagColor);
  take("scenarioScore", scenarioScore), take("guildExp", guildExp), take("masterName", masterName);
  take("isOverHeat", isOverHeat), take("score", score), take("total", total), take("rank", rank);
}

// --- who fights where ------------------------------------------------------------------------------------------------

const GuildRaidControl::RaidArea* GuildRaidControl::GetRaidAreaInfo(std::string_view guild_uid) const {
  // The season is looked up once, not for every entry. The pointer that comes back leads into
  // TotalRaidJoingGuilds and is void as soon as that list is filled anew or changed.
  auto found = std::ranges::find_if(TotalRaidJoingGuilds, [&, order = GuildSeasons().GetCurrentOrder()](auto& one) {
    return one.RaidOrder == order && one.GuildUID == guild_uid;
  });
  return found == TotalRaidJoingGuilds.end() ? nullptr : &*found;
}

int GuildRaidControl::GetRaidChoiceAreaIndex(std::string_view guild_uid) const {
  const RaidArea* area = GetRaidAreaInfo(guild_uid.empty() ? std::string_view(guild.GuildUID()) : guild_uid);
  return area ? area->AreaIndex : 0;
}

int GuildRaidControl::GetRaidTotalGuildCount() const {
  return int(std::ranges::count(TotalRaidJoingGuilds, GuildSeasons().GetCurrentOrder(), &RaidArea::RaidOrder));
}

int GuildRaidControl::GetRaidAreaChoiceGuildCount(int area) const {
  return int(std::ranges::count_if(TotalRaidJoingGuilds, [&, order = GuildSeasons().GetCurrentOrder()](auto& one) {
    return one.RaidOrder == order && one.AreaIndex == area;
  }));
}

bool GuildRaidControl::IsRaidAvailableArea(int area) {
  const Excel::GuildBattle* season = GuildSeasons().GetCurrentRaidInfo();
  // Area 0 stands for no choice and is refused even if the season's row should hold a 0.
  return area != 0 && season && std::ranges::find(season->AreaIdx, area) != season->AreaIdx.end();
}

bool GuildRaidControl::IsGuildRaidSeason() {
  std::int64_t now = TimeControl::Secs();
  return std::ranges::any_of(GuildSeasons().Values(),
                             [=](auto& season) { return season.OpenDay < now && now < season.CloseDay; });
}

void GuildRaidControl::RaidSheetControl() { CurrentSheet = GuildSeasons().GetShownRaidInfo(); }

// --- what the members have won ---------------------------------------------------------------------------------------

std::optional<GuildRaidControl::RaidMemberLog> GuildRaidControl::RaidMemberLog::Parse(const engine::Value& stored) {
  // Looks whether the parts are there, not what they hold. The keys must stay the same as in
  // Stored, or lines already written are passed over.
  for (const char* part : {"uid", "na", "ic", "sc", "st", "ti"})
    if (!stored.map().contains(part)) return {};
  RaidMemberLog log;
  log.UserUID = stored["uid"].text(), log.Name = stored["na"].text();
  log.Icon = GameManager::GetParse_Int(stored["ic"]), log.Score = GameManager::GetParse_Int(stored["sc"]);
  log.Stage = GameManager::GetParse_Int(stored["st"]), log.Time = GameManager::GetParse_Long(stored["ti"]);
  return log;
}

// BookWin adds this map to a list that takes an equal element once. The same win must therefore
// give the same map every time; anything read afresh here, such as the clock, would double the
// line.
Map GuildRaidControl::RaidMemberLog::Stored() const {
  return {{"uid", UserUID}, {"na", Name}, {"ic", Icon}, {"sc", Score}, {"st", Stage}, {"ti", Time}};
}

int GuildRaidControl::GetRaidTodayBattleWinCount(std::string_view uid) const {
  if (uid.empty()) uid = FirebaseManager::Inst->UserUid();
  // Both sides become dates of the game's calendar before they are compared. A win at 14:59:59 UTC
  // thus belongs to the day before one at 15:00:00.
  DateTime today = TimeControl::UTCNOW().Date();
  return int(std::ranges::count_if(TotalGuildRaidMembers, [&](const RaidMemberLog& log) {
    return log.UserUID == uid && TimeControl::BaseTime.AddSeconds(log.Time).Date() == today;
  }));
}

// Goes in two steps: first the best stage of each member, then a count of members by bands of ten
// stages. Without the first step a member with three wins would count three times.
std::vector<GuildRaidControl::RaidStageMember> GuildRaidControl::GetRaidMemberStageMax() const {
  constexpr int bands = 10, stages = 10;
  if (TotalGuildRaidMembers.empty()) return {};
  struct Best {
    // Points at the member's first line in the log, and it is from there that name and icon are
    // taken, even when a later line has the better stage.
    const RaidMemberLog* first;
    int stage;
  };
  std::vector<Best> members;
  for (const RaidMemberLog& log : TotalGuildRaidMembers) {
    auto known = std::ranges::find(members, log.UserUID, [](auto& best) -> auto& { return best.first->UserUID; });
    if (known == members.end())
      members.push_back({&log, log.Stage});
    else
      known->stage = std::max(known->stage, log.Stage);
  }
  std::vector<RaidStageMember> all(bands);
  for (auto& [first, stage] : members) {
    // Stage 10 gives (10 - 1) / 10 = 0, the first band, stage 11 the second and stage 100 the
    // last. Stage 101 would lie past the end, and stage 0 would round into the first band, so both
    // are left out.
    if (stage < 1 || stage > bands * stages) continue;
    RaidStageMember& band = all[std::size_t((stage - 1) / stages)];
    band.count++;
    // With equal stages the face of the member found first stays.
    if (stage > band.maxStage) band.maxStage = stage, band.icon = first->Icon;
    band.isMyRegion |= first->UserUID == FirebaseManager::Inst->UserUid();
  }
  return all;
}

// --- how the guilds stand --------------------------------------------------------------------------------------------

int GuildRaidControl::GetAreaTotalRankScore(int area) const {
  auto list = std::ranges::find(allGuildRaidList, area, [](auto& one) { return one.first; });
  if (list == allGuildRaidList.end()) return 0;
  return std::accumulate(list->second.begin(), list->second.end(), 0,
                         [](int sum, auto& guildOfArea) { return sum + guildOfArea.score; });
}

int GuildRaidControl::GetRaidOverheatAreaIndex() const {
  // Starting at 0 with a strict comparison keeps an area without points from winning. Of two areas
  // with 30 points each, the one that came first in the server's answer stays.
  int best = 0, hottest = 0;
  for (auto& [area, list] : allGuildRaidList)
    if (int sum = GetAreaTotalRankScore(area); sum > best) best = sum, hottest = area;
  return hottest;
}

bool GuildRaidControl::IsRaidOverheatArea(int area) const {
  // An overheat index of 0 means nowhere, so without the first check a guild that has no area
  // would count as standing in the hottest one.
  return area != 0 && !TotalRaidJoingGuilds.empty() && area == GetRaidOverheatAreaIndex();
}

const CurrentGuildRaidData* GuildRaidControl::GetRaidLastSeasonTopRankData(int area) const {
  auto list = LastSeasonData.find(area);
  // The first is the best because GetLastSeasonData sorts by rank. The pointer holds until the
  // results are fetched again.
  return list == LastSeasonData.end() || list->second.empty() ? nullptr : &list->second.front();
}

std::vector<int> GuildRaidControl::GetRaidCurrentBanCharList(int area) {
  const Excel::GuildBattle* season = GuildSeasons().GetCurrentRaidInfo();
  if (!season) return {};
  for (auto& row : Excel::SheetList::Inst->dic_GuildBattleBanGroup->Values()) {
    if (row.GroupIdx != season->idx) continue;
    const std::vector<int>* lists[] = {&row.BanChar_Area_1, &row.BanChar_Area_2, &row.BanChar_Area_3,
                                       &row.BanChar_Area_4};
    // Must come before the list is picked, since area - 1 is the index into four lists.
    if (area < 1 || area > Areas) return {};
    // A copy, because the row belongs to the sheet. Zeros in it name no hero: {0, 12, 0} becomes
    // {12}.
    std::vector<int> banned = *lists[area - 1];
    std::erase(banned, 0);
    return banned;
  }
  return {};
}

GuildRaidControl& MyGuildRaid() { return *MyGuild().raid; }
const Excel::GuildBattleDic& GuildSeasons() { return *Excel::SheetList::Inst->dic_GuildBattle; }
