#pragma once
// What the raid's lobby is made of.
#include <string>
#include <string_view>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/core/Prelude.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/raid/season/RaidRecords.h"

class RaidInfoControl;
namespace Excel {
struct BossRaidGroup;
struct BossRaidMain;
}  // namespace Excel

/// From when to when a season lasts: "Dec 1 - Dec 13".
std::string RaidPeriod(const Excel::BossRaidMain& season);

/// One of a raid team.
class QX_RaidPortrait : public Component {
 public:
  void SetRaidInfo(const RaidPartyUnit& unit, int index);

 private:
  LINK(Label, GradeLabel);
  LINK(Sprite, CharacterIcon);
  LINK(Sprite, ActiveSkillIcon);
  LINK_OPTIONAL(Node, DisableObj);  ///< not owned
  LINK(Widget, gradeEdge);
};

/// The raid team as a strip of portraits.
class RaidDetail_Unit : public Component {
 public:
  void UpdatePartyList(const std::vector<RaidPartyUnit>& team);
  void destroyed() override { PortraitList.clear(); }

 private:
  LINK(Arrangement, ScrollGrid);
  LINK(ScrollView, ScrollPanel);
  std::vector<Ref<QX_RaidPortrait>> PortraitList;
};

/// A boss's skill: its picture, its name, what it does.
class QX_RaidIDetail_BossStatus : public Component {
 public:
  void SetBossStatus(std::string name, std::string desc, const std::string& icon, const std::string& atlas);

 private:
  LINK(Label, LB_BossStatus_Name);
  LINK(Label, LB_BossStatus_Desc);
  LINK(Sprite, SkillIcon);
  LINK(Arrangement, TableList);
};

class RaidDetail_Skill : public Component {
 public:
  /// Of a row of either raid.
  template <class Row>
  void BossViewSetting(const Row& row) {
    Show(row.BossSkillName, row.BossSkillDesc, row.BossSkillIconAtlas, row.BossSkillIconName);
  }
  void created() override { largestRow = BossStatusGrid->cell.y; }
  void destroyed() override { CreateList.clear(); }

 private:
  void Show(const std::vector<LocalizeString>& names, const std::vector<LocalizeString>& descs,
            const std::vector<std::string>& atlases, const std::vector<std::string>& icons);
  void ResetPosition();
  Routine ResetPositionSoon();

  LINK(ScrollView, BossStatusScroll);
  LINK(Grid, BossStatusGrid);
  float largestRow = 0;
  std::vector<Ref<QX_RaidIDetail_BossStatus>> CreateList;
  RoutineHandle settling;
};

/// The season, and the prize for the first in the world to end it. A tap changes between the prize and its rules.
class RaidDetail_Title : public Component {
 public:
  void FirstSetObject(const Excel::BossRaidMain& sheet);
  void update() override;  ///< the wheel may turn above it
  void OnclickViewReward();
  CLICK(RaidDetail_Title, OnclickViewReward);

 private:
  void ShowSide();

  LINK(Label, RaidTime);
  LINK(Label, TitleLabel);
  LINK(Label, DescLabel);
  LINK(Sprite, RewardSprite);
  LINK(Node, iconDisable);                  ///< nobody knows yet what it is
  LINK(QX_RewardItemView, rewardItemView);  ///< the one that was won
  LINK(Label, PrizeLabel);                  ///< whose it is
  LINK(Node, Left_InfoDetail);
  LINK(Node, ParticleObject);
  bool isViewDetailText = false, isWon = false;
  const Excel::BossRaidMain* season = nullptr;
};

/// A boss: his picture, what is left of him, what his death brings.
class RaidDetail_Boss : public Component {
 public:
  void BossViewSetting(const RaidInfoControl& raid, const Excel::BossRaidGroup& boss, bool clear);

 private:
  LINK(Sprite, backIcon);  ///< the kind of his armour
  LINK(Sprite, frontIcon);
  LINK(Label, BossName);
  LINK(Label, StageLabel);  ///< for whom he is made
  LINK(Label, BossCurrentHp);
  LINK(Node, BossHPGuage);
  LINK(Sprite, BossSprite);
  LINK(Label, LB_Reward);
  LINK(Node, BossClearObj);
  LINK(QX_RewardItemView, ClearView);
  LINK(QX_RewardItemView, CurrentView);
};
