#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/core/Prelude.h"
#include "game/hud/ranking/QX_TopRankTeamItem.h"

class QX_RaidIDetail_BossStatus;

/// The second tab: the giant, what he can do at each of his rages, and who will stand where.
class DaeSoongSoongDetail_Boss : public Component {
 public:
  void Show();
  void OnClickLvButton(Node& by);
  CLICK(DaeSoongSoongDetail_Boss, OnClickLvButton);
  void destroyed() override { skillRows.clear(); }

 private:
  void ShowSpawnList();
  void BossViewSetting(int level);

  LINKS(QX_TopRankTeamItem, team);
  LINK(Label, bossName);
  LINKS(Node, Lv_Buttons);
  LINKS(Sprite, Sprite_Buttons);
  LINK(Arrangement, skillGrid);
  LINK(ScrollView, skillScroll);
  SETTING(Color, SelectColor, Color::white());
  SETTING(Color, DefaltColor, Color::white());
  std::vector<Ref<QX_RaidIDetail_BossStatus>> skillRows;
};
