#pragma once
// Whoever is chosen on a raid ranking: who he is, the boss he stands before, and his team.
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/core/Prelude.h"
#include "game/hud/ranking/QX_TopRankTeamItem.h"
#include "game/hud/ranking/RankedGuild.h"
#include "game/raid/season/RaidRecords.h"

namespace Excel {
struct BossRaidGroup;
struct BossRaidMain;
}  // namespace Excel

class RaidRankingDetail : public Component {
 public:
  /// `season`: the one of the ranking, whose bosses he met.
  void SetFirstKillBossData(CurrentUserRaidData* record, const Excel::BossRaidMain* season);
  void HideFirstKillBossInfo();
  /// `rest`: the part of his HP that is left.
  void SetBossStatus(const Excel::BossRaidGroup& boss, float rest, bool killed, bool full);
  void SetHideBossStatus();

 private:
  void ShowBossOf(CurrentUserRaidData& record, const Excel::BossRaidMain& season);

  LINK(Sprite, BossIcon);
  LINK(Label, BossNameLabel);
  LINK(Label, CurrentHp);
  LINK(Node, HPGuage);
  LINK(Label, LvLabel);
  LINK(Label, NameLabel);
  LINK(Sprite, SelectSprite);
  LINK(RankedGuild, guild);
  LINKS(QX_TopRankTeamItem, topRankTeamIte);
};

/// A hero of the chosen player, and the skill that he took along.
class QX_RaidRankingSelect_Item : public Component {
 public:
  void RaidPartyUnitSet(const RaidPartyUnit& unit);

 private:
  LINK(Sprite, SkillSprite);
  LINK(Sprite, CharacterSprite);
};

class QX_RaidRankingSelect : public Component {
 public:
  void SetSelectUserInfo(CurrentUserRaidData* record);
  void HideRankingSelect();
  void destroyed() override { CopyList.clear(); }

 private:
  LINK(Label, UserName);
  LINK(Arrangement, IconGrid);
  LINK(ScrollView, iconScroll);
  LINK(QX_RaidRankingSelect_Item, OriginItem);
  std::vector<Ref<QX_RaidRankingSelect_Item>> CopyList;
};
