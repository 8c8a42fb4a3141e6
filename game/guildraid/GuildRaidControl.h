#pragma once
// The guild's raid, as far as this game knows it: which guild fights where, what the members have won, how the guilds
// stand. None of it is stored with the account. It hangs at the guild: Account::Inst->Guild->raid.
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/frame/Task.h"
#include "game/guildraid/GuildRaidRecords.h"
#include "game/raid/season/RaidRecords.h"

class GuildControl;
namespace Excel {
class GuildBattleDic;
struct GuildBattle;
struct GuildBattleMonsterData;
}  // namespace Excel

class GuildRaidControl {
 public:
  static constexpr int Areas = 4;
  static constexpr int MaxDayBattleCount = 2;  ///< wins that count for a player in a day

  /// Where a guild fights.
  struct RaidArea {
    std::string GuildUID;
    std::int64_t JoinTime = 0;
    int RaidOrder = 0, AreaIndex = 0;  ///< the season's number; from 1
    std::string ServerBrunch;
  };
  /// A battle that a member has won.
  struct RaidMemberLog {
    std::string UserUID, Name;
    int Icon = 0, Score = 0, Stage = 0;
    std::int64_t Time = 0;
    static std::optional<RaidMemberLog> Parse(const engine::Value& stored);  ///< none when a part of it is missing
    engine::Map Stored() const;
  };
  /// Members whose best stage lies within the same ten.
  struct RaidStageMember {
    int icon = 0, count = 0, maxStage = 0;  ///< the face of the best of them
    bool isMyRegion = false;                ///< the player is one of them
  };
  using RankList = std::vector<CurrentGuildRaidData>;
  using Team = std::shared_ptr<std::vector<RaidPartyUnit>>;

  explicit GuildRaidControl(GuildControl& guild) : guild(guild) {}

  // --- who fights where ---
  std::vector<RaidArea> TotalRaidJoingGuilds;                         ///< one entry a guild, of whatever season
  const RaidArea* GetRaidAreaInfo(std::string_view guild_uid) const;  ///< none unless it fights in this season
  int GetRaidChoiceAreaIndex(std::string_view guild_uid = "") const;  ///< "": the player's; 0: none in this season
  int GetRaidTotalGuildCount() const;
  int GetRaidAreaChoiceGuildCount(int area) const;
  static bool IsRaidAvailableArea(int area);
  static bool IsGuildRaidSeason();  ///< battles go on, but for the very seconds in which they begin and end

  // --- what the members have won ---
  std::vector<RaidMemberLog> TotalGuildRaidMembers;
  int GetRaidTodayBattleWinCount(std::string_view uid = "") const;  ///< "": the player's. A day ends at 15:00 UTC
  std::vector<RaidStageMember> GetRaidMemberStageMax() const;       ///< ten, or none without any win

  // --- how the guilds stand ---
  RankList guildRaidList;                                  ///< of one area
  std::vector<std::pair<int, RankList>> allGuildRaidList;  ///< by area, in the order of the server's answer
  std::int64_t AllRankListTime = 0;                        ///< when that came; 0: a win has made it old
  std::map<int, RankList> LastSeasonData;                  ///< by area
  std::int64_t RaidGuildRankBeforSeasonOpenDay = 0;        ///< of the season that they are of; 0: none
  CurrentGuildRaidData myGuildRaidData;
  int GetRaidOverheatAreaIndex() const;  ///< where the guilds have most points together; 0: nowhere
  bool IsRaidOverheatArea(int area) const;
  int GetAreaTotalRankScore(int area) const;
  const CurrentGuildRaidData* GetRaidLastSeasonTopRankData(int area) const;  ///< none when nobody fought there

  static std::vector<int> GetRaidCurrentBanCharList(int area);  ///< heroes who stay at home in this season

  // --- the battle --- Whoever sends the player there says before whom he stands, and with whom.
  const Excel::GuildBattleMonsterData* CurrentBattle = nullptr;
  Team guildBattleTeam = std::make_shared<std::vector<RaidPartyUnit>>();
  const Excel::GuildBattle* CurrentSheet = nullptr;  ///< the season that the screens work on
  void RaidSheetControl();                           ///< looks which one that is

  // --- documents --- (GuildRaidDocuments.cpp) Each answers an outcome of FirebaseManager::DBResult; an error of the
  // cloud is raised.
  engine::Task<int> DBUpdateData_GuildRaid_AreaJoin(int raidOrder, int areaIndex);
  engine::Task<int> DBUpdateData_GuildRaid_AreaCancel();
  engine::Task<int> DBGetData_GuildRaid_AreaGuildList();
  engine::Task<int> DBGetData_GuildRaid_MemberLogs();
  /// Books a win of the present battle, for the battle that has ended: the line among the members', which is worth the
  /// guild's points, and the letter with the prize are stored with the account, now, all or nothing.
  void BookWin();

  // --- the ranking server --- (GuildRaidRanking.cpp) Each answers whether it has.
  engine::Task<bool> SendBattleLog();
  engine::Task<bool> GetRankListTo(int endRankIdx, int area);  ///< fills guildRaidList; -1: to the last place
  engine::Task<bool> GetAllRankListTo(int endRankIdx);         ///< fills allGuildRaidList
  engine::Task<> GetLastSeasonData(std::int64_t seasonOpenDay);

 private:
  void SetMyGuildRaidData();
  GuildRaidUserLogData MyLog() const;
  static engine::Task<std::optional<std::string>> Ask(std::string command, engine::Map body);
  void TakeMyPlace(const RankList& list);

  GuildControl& guild;
};

GuildRaidControl& MyGuildRaid();              ///< of the player who is signed in
const Excel::GuildBattleDic& GuildSeasons();  ///< the present sheet
