#pragma once
#include "game/hud/ranking/QX_RankingItemInfo.h"
#include "game/hud/ranking/RankedGuild.h"

/// The player who was chosen on a ranking, large: with face and guild.
class QX_TopRankUserInfo : public QX_RankingItemInfo {
 public:
  void RankingInfoClear() override;
  void SetUserInfo(const RankingSummary* summary) override;
  void SetRankingItem(const StageRanking* summary) override;

 private:
  LINK(Sprite, CharacterProfile);
  LINK(RankedGuild, guild);
};
