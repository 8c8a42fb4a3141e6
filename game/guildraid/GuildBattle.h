#pragma once
// The seasons of the guild raid, and the bans, rewards and texts that come with them.
#include <optional>
#include <string>
#include <vector>

#include "game/tables/RewardItem.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

/// What guilds do now: choose an area, fight there, or wait for the next season.
enum class GuildRaidPhase : int { None = 0, SelectDay = 1, OpenDay = 2, CloseDay = 3 };

namespace Excel {

/// A season of the guild raid. Its days are seconds since 1970.
struct GuildBattle {
  COLUMNS((int, idx), (int, Order), (std::int64_t, SelectDay), (std::int64_t, OpenDay), (std::int64_t, CloseDay),
          (std::vector<int>, AreaIdx), (int, BanGroup), (float, OverRatedCount), (int, OverRatedMin))

  bool IsOpenAt(std::int64_t now) const { return OpenDay <= now && now < CloseDay; }  ///< battles count
};

/// Seasons follow each other in the order of the sheet: each question stops at the first row that lies ahead. Without a
/// moment they are asked about the present one.
class GuildBattleDic : public CustomDic<int, GuildBattle> {
 public:
  const GuildBattle* GetCurrentRaidInfo(std::int64_t now) const;  ///< the last that has begun, also when it is over
  const GuildBattle* GetCurrentRaidInfo() const;
  const GuildBattle* GetNextSeasonRaidInfo() const;                   ///< behind the last one that one again
  const GuildBattle* GetBeforSeasonRaidInfo(std::int64_t now) const;  ///< the last season that has closed, or none
  const GuildBattle* GetBeforSeasonRaidInfo() const;
  const GuildBattle* GetRaidInfoFromOpenTime(std::int64_t openTime) const;  ///< none when no season opens then
  /// The one that screens show: it runs, in any phase, or was the last to close.
  const GuildBattle* GetShownRaidInfo() const;
  GuildRaidPhase GetCurrentSchedule() const;
  int GetCurrentOrder() const;  ///< 0 without a season
};

/// Who may not fight in a season, by area.
struct GuildBattleBanGroup {
  COLUMNS((int, idx), (int, GroupIdx), (std::vector<int>, BanChar_Area_1), (std::vector<int>, BanChar_Area_2),
          (std::vector<int>, BanChar_Area_3), (std::vector<int>, BanChar_Area_4))
};
class GuildBattleBanGroupDic : public CustomDic<int, GuildBattleBanGroup> {};

/// What is told of a boss's skills.
struct GuildBattleBossPassiveDesc {
  COLUMNS((int, idx), (std::vector<LocalizeString>, BossSkillName), (std::vector<LocalizeString>, BossSkillDesc),
          (std::vector<std::string>, BossSkillIconAtlas), (std::vector<std::string>, BossSkillIconName))
};
class GuildBattleBossPassiveDescDic : public CustomDic<int, GuildBattleBossPassiveDesc> {};

/// What a win brings, by letter, and what is shown of it.
struct GuildBattleBossKillReward {
  COLUMNS((int, idx), (std::vector<int>, BossKillRewardType), (std::vector<int>, BossKillRewardValue),
          (std::vector<int>, BossKillRewardCount), (LocalizeString, BossKillRewardMailTitle),
          (LocalizeString, BossKillRewardMailBody), (std::vector<int>, BossKillRewardType_View),
          (std::vector<int>, BossKillRewardValue_View), (std::vector<int>, BossKillRewardCount_View))

  std::vector<RewardItem> Items() const;
};
class GuildBattleBossKillRewardDic : public CustomDic<int, GuildBattleBossKillReward> {};

/// What a guild's place in an area brings to each member who has won there.
struct GuildBattleWeeklyReward {
  COLUMNS((int, Index), (int, CharIdx), (std::string, PvPRewardMailTitle), (std::string, PvPRewardMailBody),
          (int, FixedLevel), (int, RankingPercent), (std::vector<int>, RewardType), (std::vector<int>, RewardValue),
          (std::vector<int>, RewardCount))
};
class GuildBattleWeeklyRewardDic : public CustomDic<int, GuildBattleWeeklyReward> {};

}  // namespace Excel
