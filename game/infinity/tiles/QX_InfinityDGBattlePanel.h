/*
 * Declares the panel shown before a dungeon fight, with the linked widgets it fills and the tile
 * it was opened for. InitChild sets that tile, the Show methods each fill their part of the
 * screen, and OnClick_Ok hands the tile on.
 */
#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/infinity/screens/QX_InfinityDGTeamSettingBig_tem.h"
#include "game/infinity/tiles/InfinityTilePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

class QX_RaidIDetail_BossStatus;

/// Before a fight: who waits there and what is left of him, what weighs on the heroes, who goes, and what it brings.
class QX_InfinityDGBattlePanel : public InfinityTilePanel {
 public:
  void InitChild(const PanelData& data) override;
  // Lets go of the debuff rows, which are made at run time and not linked like the other widgets.
  void OnDestroyed() override { skillList.clear(); }

 private:
  void ShowDebuffs(const Excel::InfDungeonTile& tile);
  void ShowTeam();
  void ShowGains(const Excel::InfDungeonTile& tile);
  void OnClick_Ok();

  LINK(ConfirmBtnControl, ConfirmOkBtn);
  LINK(ConfirmBtnControl, ConfirmClosedBtn);
  LINKS(QX_InfinityDGTeamSetting_tem, TeamPortraits);
  LINK(Arrangement, teamGrid);
  LINK(Arrangement, skillGrid);
  LINK(Node, NoDebuff);
  LINK(Label, WeakThisWeek);
  LINK(Sprite, backTexture);
  LINK(QX_InfinityDGTeamSettingBig_tem, NpcBossPortrait);
  LINK(Label, TitleLabel);
  LINK(Label, PointLabel);
  LINK(Label, LossLabel);
  LINK(Label, StarLabel);
  // An entry is null where its row could not be made, so check it before use.
  std::vector<Ref<QX_RaidIDetail_BossStatus>> skillList;
  // Null until InitChild finds a battle tile.
  const Excel::InfDungeonTile* tile = nullptr;
};
