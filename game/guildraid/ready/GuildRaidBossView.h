#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/guild/GuildScreens.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"

namespace Excel {
struct GuildBattleMonsterData;
}

/// A boss of the guild raid.
class GuildRaidBossView : public Component {
 public:
  void Show(const Excel::GuildBattleMonsterData& boss);

 private:
  LINK(Sprite, bossSprite);
  LINK(Sprite, atkBgSprite);  ///< the kind of his armour
  LINK(Sprite, atkIconSprite);
  LINK(Label, LB_name);
  LINK(Label, LB_stage);
};

/// What his defeat brings to the guild and to who has won.
class GuildRaidPrize : public Component {
 public:
  void Show(const Excel::GuildBattleMonsterData& boss);
  void destroyed() override { rewards.Clear(); }

 private:
  LINK(Label, LB_RewardPoint);
  LINK(Arrangement, rewardGrid);
  LINK(QX_RewardItemView, originItem);
  GuildRows<QX_RewardItemView> rewards;
};
