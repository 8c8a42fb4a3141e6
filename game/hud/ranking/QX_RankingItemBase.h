#pragma once
#include <optional>

#include "game/hud/ranking/QX_RankingItemInfo.h"

class QX_ScenarioRanking;

/// A row of a ranking. It marks itself when it shows whom the player chose last, in whichever row that was.
class QX_RankingItemBase : public QX_RankingItemInfo {
 public:
  using QX_RankingItemInfo::RankingInfoClear;
  void RankingInfoClear(std::string userName);  ///< nothing is known of him but his name
  void SetUserInfo(const RankingSummary* summary) override;
  void SetRankingItem(const StageRanking* summary) override;
  /// From now on a tap chooses whom the row shows. The first place counts as chosen when the list opens.
  void SetParent(QX_ScenarioRanking& parent);
  void SetRankingSelectDetailInfo(std::string LastSelectUserId);
  void OnClick();
  CLICK(QX_RankingItemBase, OnClick);

  void HandleGameEvent(GameEvent& ge) override { SetRankingSelectDetailInfo(ge.ReadString()); }
  std::vector<GameEventType> EventList() override { return {GameEventType::Acive_RANKING_SELECT_DETAIL_INFO}; }
  void ChildUpdateAllInfo() override;
  void ChildUnregisterGameEvent() override { parentPanel = nullptr; }

 private:
  LINK(Sprite, BgSprite);
  SETTING(Color, TopBgColor, *Color::parse("#0B2589"));
  SETTING(Color, BaseBgColor, *Color::parse("#253962"));
  LINK_OPTIONAL(Node, MineLine);
  std::optional<StageRanking> ranking;
  Ref<QX_ScenarioRanking> parentPanel;
  std::string CurrentAccount, LastAccount;
};
