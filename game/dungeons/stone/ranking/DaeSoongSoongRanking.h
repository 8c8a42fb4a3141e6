#pragma once
// The third tab: the week's best, the player's own row below them, and whoever is chosen beside them.
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/dungeons/stone/ranking/StoneRecords.h"
#include "game/hud/ranking/RankedGuild.h"
#include "game/hud/ranking/RankingRow.h"
#include "game/ui/lists/QX_TapItemScroll.h"

/// A player. A tap tells everybody whom it chose, and each row marks itself when it shows him.
class QX_StoneDungeonRankingItem : public RankingRow {
 public:
  /// `place`: 0 for who has none.
  void SetRankingItem(const DaesoongsoongDungeonData& record, std::int64_t place, const std::string& selected);
  void SetBlank();
  void OnClickSelectType();
  CLICK(QX_StoneDungeonRankingItem, OnClickSelectType);

  std::vector<GameEventType> EventList() override { return {GameEventType::DAESOONGSOONG_RANKING_SELECT_DETAIL_INFO}; }
  void HandleGameEvent(GameEvent& ge) override { Mark(ge.ReadString()); }

 private:
  void Mark(const std::string& selected);
  void SetMyRankingPercent();  ///< the share of the ranking to which the player belongs, as it is paid

  LINK(Label, myRankPercentLabel);
  std::string CurrentUserAccount;
};

class QX_StoneDungeonScroll : public RWUIWrapContentWraper<QX_StoneDungeonRankingItem> {};

class DaeSoongSoongRanking : public QX_TapItemScroll<QX_StoneDungeonScroll, QX_StoneDungeonRankingItem> {
 public:
  void OnClick_RewardInfo();  ///< what each place earns
  CLICK(DaeSoongSoongRanking, OnClick_RewardInfo);

  TabItemList SelectTap() override { return TabItemList::DaeSoongSoong_Ranking; }
  bool ContainThisGroup(const Tabs& group) override { return Contains(group, SelectTap()); }
  int MaxItemCount() override { return int(list().size()); }
  std::string OriginItem() override { return "UI/UIContent/Item_StoneRanking"; }
  void SetScrollSetting(bool isChangeTap) override;
  void SetItem(QX_StoneDungeonRankingItem& row, int realIndex) override;
  void ClearChild() override;
  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> known) override;
  void ChildHandleGameEvent(GameEvent& ge) override;

 private:
  static const std::vector<DaesoongsoongDungeonData>& list();
  void Draw();
  void SetMyRanking();
  void SelectUserInfo(const std::string& account);

  LINK(Node, content);  ///< all that shows only while the tab is chosen
  LINK(QX_StoneDungeonRankingItem, MyRanking);
  LINK(Node, person);  ///< whoever is chosen
  LINK(Label, LvLabel);
  LINK(Label, NameLabel);
  LINK(Sprite, SelectSprite);
  LINK(Label, damageLabel);
  LINK(Label, attackLabel);
  LINK(RankedGuild, guild);
  static constexpr std::int64_t coolTime = 600;  // seconds for which a list is good
  std::string LastSelectUserId;
  std::int64_t lastUpdateTime = 0;  // when the list came
};
