#pragma once
/// The rankings that a player can look at.
enum class RankingType : int { PVPRANKING = 1, StageRanking = 4, KingdomRanking = 5, KingdomRankingWeekly = 7 };

const char* nameOf(RankingType type);  ///< TextAttribute has the name that players read
