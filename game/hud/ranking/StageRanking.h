#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "game/core/text/NJson.h"

/// One row of any ranking list, as the ranking servers tell it.
struct RankingSummary {
  std::uint64_t ranking = 0;  ///< 1: first; 0: none
  int level = 0;              ///< of the account
  std::string nick;
  int iconNum = 0;  ///< of the profile's face
  std::string account;
  std::string tribeName;  ///< of the guild
  int tribeFlag = 0;      ///< its icon * 10000 + its colour * 100 + its background; 0: no guild
  JSON_MEMBERS(ranking, level, nick, iconNum, account, tribeName, tribeFlag)
};

/// How far somebody is on the road.
struct StageRanking : RankingSummary {
  int NowMax = 0;    ///< the wave
  int StageTry = 0;  ///< how often the team has lost there
  JSON_MEMBERS(ranking, level, nick, iconNum, account, tribeName, tribeFlag, NowMax, StageTry)

  // What the server answers about one player ("SCRGetMy"): his place counts from 0 there.
  std::string Answer() const;
  static std::optional<StageRanking> Of(std::string_view answer);  ///< none for who is on no list
};
