// The questions to the ranking server about the guild raid, and the results of the last season.
#include <algorithm>

#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/AccountLevel.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/core/GameManager.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildBattle.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/guildraid/GuildRaidTables.h"
#include "game/hud/ranking/RankedPlayer.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/sheets/SheetList.h"

using engine::Map;
using engine::Task;

namespace {

// None when no season is current, so a caller must look before reading OpenDay.
const Excel::GuildBattle* Season() { return Excel::SheetList::Inst->dic_GuildBattle->GetCurrentRaidInfo(); }

}  // namespace

Task<std::optional<std::string>> GuildRaidControl::Ask(std::string command, Map body) {
  return GameManager::Inst->serverConnect->Ask(&RedisServerConnect::ServerGuildRaidConnectData, std::move(command),
                                               toJson(body));
}

// Brings the player's own record up to date from the guild's data. Rank, total and score are not
// among these; they stay as the server last told them, as long as the guild is the same.
void GuildRaidControl::SetMyGuildRaidData() {
  if (!guild.MyGuildInfo) return;
  const GuildControl::GuildInfo& info = *guild.MyGuildInfo;
  CurrentGuildRaidData& mine = myGuildRaidData;
  // In another guild the record begins anew, or the old guild's rank and score would pass for
  // those of the new one.
  if (mine.guildUid != info.GuildUID) mine = {};
  mine.serverBrunch = FirebaseManager::Branch(), mine.guildUid = info.GuildUID;
  mine.region = GetRaidChoiceAreaIndex();
  mine.guildName = info.GuildName, mine.masterName = info.MasterName, mine.guildExp = info.GuildExp;
  mine.flagBg = info.FlagBg, mine.flagIcon = info.FlagIcon, mine.flagColor = info.FlagColor;
  mine.scenarioScore = 0;
  // The list may hold people of another membership, who add nothing: members at stages 120 and 80
  // give 200, whoever else stands beside them.
  for (auto& member : info.MemberList)
    if (member.Membership == GuildControl::EMember) mine.scenarioScore += member.ClearStage;
  // Needs the region set above.
  mine.isOverHeat = IsRaidOverheatArea(mine.region);
}

// Reads CurrentBattle without a check, so the caller must have made sure of it, as SendBattleLog
// does.
GuildRaidUserLogData GuildRaidControl::MyLog() const {
  const Account& account = *Account::Inst;
  GuildRaidUserLogData log;
  log.BattleTime = TimeControl::Secs(), log.Region = GetRaidChoiceAreaIndex();
  log.UserFirebaseID = FirebaseManager::Inst->UserUid(), log.UserNickName = account.accountLV->Nick;
  log.StageLevel = CurrentBattle->Order, log.EarnPoint = CurrentBattle->BossKillTribeScore;
  log.UserMaxScenario = account.loopStageNum->MaxClearStage;
  log.UserMaxCharacterLv = RankedPlayer::BestLevel(*Account::Inst);
  return log;
}

Task<bool> GuildRaidControl::SendBattleLog() {
  const Excel::GuildBattle* season = Season();
  if (!guild.IsMembershipRegular() || !season || !CurrentBattle) co_return false;
  auto keepAlive = Account::Inst;
  // Must come before the question, which carries the region and the whole record.
  SetMyGuildRaidData();
  auto answer = co_await Ask("GuildRaidSetMyLog", {{"region", myGuildRaidData.region},
                                                   {"guildUid", myGuildRaidData.guildUid},
                                                   {"time", season->OpenDay},
                                                   {"earnScore", CurrentBattle->BossKillTribeScore},
                                                   {"CurrentGuildRaidData", NJson::Encode(myGuildRaidData)},
                                                   {"GuildRaidUserLogData", NJson::Encode(MyLog())}});
  auto told = answer ? NJson::Decode<Map>(*answer) : std::nullopt;
  // The three numbers count together or not at all. An answer with MyRk and Total but no Score
  // leaves all three at 0 and the result false, as does no answer.
  bool isUsable = told && told->contains("MyRk") && told->contains("Total") && told->contains("Score");
  auto take = [&](const char* key) { return isUsable ? GameManager::GetParse_Int((*told)[key]) : 0; };
  myGuildRaidData.rank = take("MyRk"), myGuildRaidData.total = take("Total"), myGuildRaidData.score = take("Score");
  co_return isUsable;
}

// A guild that is not in the list, perhaps because the list ends above its rank, keeps the place
// it had. The total is not touched.
void GuildRaidControl::TakeMyPlace(const RankList& list) {
  auto mine = std::ranges::find(list, guild.GuildUID(), &CurrentGuildRaidData::guildUid);
  if (mine != list.end()) myGuildRaidData.rank = mine->rank, myGuildRaidData.score = mine->score;
}

Task<bool> GuildRaidControl::GetRankListTo(int endRankIdx, int area) {
  const Excel::GuildBattle* season = Season();
  if (!season) co_return false;
  auto keepAlive = Account::Inst;
  SetMyGuildRaidData();
  auto answer =
      co_await Ask("GuildRaidGetRanking", {{"time", season->OpenDay}, {"region", area}, {"endRank", endRankIdx}});
  auto list = answer ? NJson::Decode<RankList>(*answer) : std::nullopt;
  // Without a readable answer the former list stays, so the screens still have something to show.
  if (!list) co_return false;
  // Stable, so guilds of equal rank keep the server's order.
  std::ranges::stable_sort(*list, {}, &CurrentGuildRaidData::rank);
  guildRaidList = std::move(*list);
  TakeMyPlace(guildRaidList);
  co_return true;
}

Task<bool> GuildRaidControl::GetAllRankListTo(int endRankIdx) {
  const Excel::GuildBattle* season = Season();
  if (!season) co_return false;
  auto keepAlive = Account::Inst;
  SetMyGuildRaidData();
  // Region -1 asks for the areas together in one list, which is then divided below.
  auto answer =
      co_await Ask("GuildRaidGetRanking", {{"time", season->OpenDay}, {"region", -1}, {"endRank", endRankIdx}});
  auto list = answer ? NJson::Decode<RankList>(*answer) : std::nullopt;
  if (!list) co_return false;
  // Has to come before the loop, which moves the records out of the list and may leave their guild
  // ids empty.
  TakeMyPlace(*list);
  AllRankListTime = TimeControl::Secs();
  allGuildRaidList.clear();
  for (CurrentGuildRaidData& one : *list) {
    auto ofArea = std::ranges::find(allGuildRaidList, one.region, [](auto& known) { return known.first; });
    // Growing the vector voids the old iterator, so the one that emplace returns takes its place.
    // Records of regions 3, 1, 3 give two lists: area 3 with two guilds, then area 1 with one.
    if (ofArea == allGuildRaidList.end()) ofArea = allGuildRaidList.emplace(ofArea, one.region, RankList());
    ofArea->second.push_back(std::move(one));
  }
  // Sorts within the areas; the areas themselves keep the order in which they first appeared.
  for (auto& [area, guilds] : allGuildRaidList) std::ranges::stable_sort(guilds, {}, &CurrentGuildRaidData::rank);
  co_return true;
}

Task<> GuildRaidControl::GetLastSeasonData(std::int64_t seasonOpenDay) {
  // 0 means that there is no such season, and what is known already stays.
  if (seasonOpenDay == 0) co_return;
  auto keepAlive = Account::Inst;
  auto found = co_await FirebaseManager::Inst->Cloud().documents().find(
      fmt::format("{}/BattleResult/{}", FirebaseManager::GuildRaidCollection(), seasonOpenDay));
  LastSeasonData.clear();
  // Naming the key makes an empty list, so an area where nobody fought is present too. The loop
  // below takes a result only where a list exists, and so drops regions outside 1 to 4.
  for (int area = 1; area <= Areas; area++) LastSeasonData[area];
  for (auto& [id, fields] : found)
    if (auto list = LastSeasonData.find(GameManager::GetParse_Int(fields["region"])); list != LastSeasonData.end())
      list->second.emplace_back(fields);
  for (auto& [area, list] : LastSeasonData) std::ranges::stable_sort(list, {}, &CurrentGuildRaidData::rank);
  // Set last: if the cloud raises an error, the day still belongs to the results that are held.
  RaidGuildRankBeforSeasonOpenDay = seasonOpenDay;
}
