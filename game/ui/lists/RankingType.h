#pragma once
#include <string>

/// The rankings that a player can look at.
enum class RankingType : int { PVPRANKING = 1, StageRanking = 4, KingdomRanking = 5, KingdomRankingWeekly = 7 };

const char* nameOf(RankingType type);
/// As the player reads it.
std::string textOf(RankingType type);
