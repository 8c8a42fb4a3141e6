#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/events/GameEventHandler.h"
#include "game/hud/ranking/QX_TopRankTeamItem.h"
#include "game/hud/ranking/RankedGuild.h"
#include "game/pvp/lobby/QX_PvPInfoBase.h"

/// Whoever was chosen in the arena's lobby: his face, his guild, and his heroes.
class QX_PvPRankingItemSelect : public GameEventHandler {
 public:
  void SetRankingList(QX_PvPInfoBase& tab) { LastSelectTap = tab; }  ///< whose rows it knows
  void RankingInfoClear();
  std::vector<GameEventType> EventList() override { return {GameEventType::PVP_RANKING_SELECT_DETAIL_INFO}; }
  void HandleGameEvent(GameEvent& ge) override;

 private:
  LINK(Node, DetailInfo);
  LINK(Sprite, iconSprite);
  LINK(Label, NickNameLabel);
  LINK(Sprite, CharacterProfile);
  LINKS(QX_TopRankTeamItem, teamItem);
  LINK(Label, SecondLabel);
  LINK(Label, ThirdLabel);
  LINK(RankedGuild, guild);
  Ref<QX_PvPInfoBase> LastSelectTap;
};
