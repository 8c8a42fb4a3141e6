#pragma once
// What the rankings of the raid have in common: the list, the player's own row below it, whoever is chosen beside it,
// and what the player could still win.
#include <memory>
#include <string>
#include <vector>

#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/raid/season/RaidRecords.h"
#include "game/raid/season/ranking/QX_RaidIRankingItem.h"
#include "game/raid/season/ranking/RaidRankingDetail.h"
#include "game/ui/lists/QX_TapItemScroll.h"

class RaidInfoControl;

/// A season's period: "Season", "Dec 1 - Dec 13".
class QX_RaidViewTime : public Component {
 public:
  void SetBossRaidTime(const Excel::BossRaidMain& sheet);

 private:
  LINK(Label, LB_Title);
  LINK(Label, BattleDay);
};

/// What a season is about, while there is nobody to be looked at.
class QX_RaidISummary : public Component {
 public:
  void EnableUI(const Excel::BossRaidMain& season);

 private:
  LINK(QX_RaidViewTime, RaidViewTime);
  LINK(Label, RaidInfoText_01);
  LINK(Label, RaidInfoText_02);
  LINK(Label, RaidInfoText_03);
};

/// Who is just above the player, and what the next better places earn when the season ends.
class RaidNextPlace : public Component {
 public:
  /// `place` from 1, 0: none; `above`: a name, empty when nobody knows it.
  void Show(std::int64_t place, std::int64_t total, const std::string& above);

 private:
  LINK(Label, aboveLabel);
  LINK(Label, tierLabel);
  LINKS(QX_RewardItemView, prize);
};

class RaidRankingTab : public QX_TapItemScroll<QX_RaidIRankingScroll, QX_RaidIRankingItem> {
 public:
  using Ranking = std::shared_ptr<std::vector<CurrentUserRaidData>>;

  void SelectUserInfo(const std::string& account);

  bool ContainThisGroup(const Tabs& group) override { return Contains(group, SelectTap()); }
  int MaxItemCount() override;
  std::string OriginItem() override { return "UI/UIContent/Item_RaidRanking"; }
  void SetItem(QX_RaidIRankingItem& row, int realIndex) override;
  void ClearChild() override;

 protected:
  virtual Ranking Held() const = 0;                         ///< best first; none before the first answer
  virtual const Excel::BossRaidMain* SeasonOf() const = 0;  ///< of the list; none when there was none
  virtual bool IsLast() const = 0;                          ///< the season is over
  void ShowList();
  void ShowTab();  ///< nobody is on it yet

  /// Shows while it lives, however the routine ends that holds it.
  struct Spinner {
    Spinner();
    ~Spinner();
    Spinner(const Spinner&) = delete;
  };
  static std::int64_t PlaceIn(const Ranking& list, std::string_view account);  ///< 0: none
  static CurrentUserRaidData* Find(const Ranking& list, std::string_view account);

  LINK(Node, content);  ///< all that shows only while the tab is chosen
  LINK(QX_RaidIRankingItem, MyRankItem);
  LINK(RaidRankingDetail, RankingBoss);
  LINK(QX_RaidRankingSelect, SelectRanking);
  LINK(QX_RaidISummary, Summary);
  LINK(RaidNextPlace, NextPlace);  ///< of the present season only
  std::string LastSelectUserId;
  RoutineHandle loading;
};
