/*
 * Declares the ranking panel and the two kinds of rows that it fills. The panel owns no ranking
 * data: it reads the account's, hands each row its part, and gets clicks back through the callback
 * with the row's place. It keeps its rows between refreshes and remembers when it last asked the
 * server.
 */
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/hud/ranking/RankingRow.h"
#include "game/infinity/ranking/InfinityRanking.h"
#include "game/infinity/screens/QX_InfinityDGMapPanel.h"
#include "game/ui/BasePanel.h"

/// A player in the ranking.
class QX_InfinityDGRankList_tem : public RankingRow {
 public:
  // `order` is the place from 1, and it is what the callback receives.
  void SetData(int order, const InfinityRanking::CurrentInfinityData& player, std::function<void(int)> callback = {});
  void ShowSelect(bool show) { MineLine->setActive(show); }
  void OnClick_Select();
  CLICK(QX_InfinityDGRankList_tem, OnClick_Select);

 private:
  // -1 until SetData has filled the row.
  int _rankOrder = -1;
  std::function<void(int)> _clickCallback;
};

/// One of his heroes, pale when he is dead.
class QX_InfinityDGRankUnitList_tem : public Component {
 public:
  void SetData(const InfinityRanking::CharacterInfo& hero);

 private:
  LINK(Sprite, UnitIcon);
};

/// The week's best, their heroes, and the player's own place.
class QX_InfinityDGRankingPanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  bool BackButtonControl() override;
  bool ignoreVolumeDown() const override { return true; }
  // The handles are dropped with the panel, whose rows hang under its grids.
  void OnDestroyed() override { _uiUnitScrollList.clear(), _uiScrollList.clear(); }
  void OnClick_RewardInfo();
  CLICK(QX_InfinityDGRankingPanel, OnClick_RewardInfo);

  /// "1st", "~10%", or "-" for a place that earns nothing.
  static std::string ShareText(int rank, int total);

 private:
  void RefreshUIMenuAll();
  void ShowMyRank();
  void OnCallbackSelectRank(int order);

  LINK(InfinityNextReward, NextReward);
  LINK(Label, SelectNickLabel);
  LINK(Arrangement, UnitScrollGrid);
  LINK(engine::ScrollView, UnitScrollView);
  LINK(Arrangement, ScrollGrid);
  LINK(engine::ScrollView, ScrollView);
  LINK(Node, NobodyLabel);
  LINK(QX_InfinityDGRankList_tem, MyRank);
  LINK(Node, MyRankDecoObj);
  LINK(Label, MyRankPercLabel);
  // Both lists grow and are not cut until the panel is destroyed. An entry is null where its
  // template gave no row, so check before use.
  std::vector<Ref<QX_InfinityDGRankUnitList_tem>> _uiUnitScrollList;
  std::vector<Ref<QX_InfinityDGRankList_tem>> _uiScrollList;
  // In seconds; 0 lets the next opening ask at once.
  std::int64_t _rankRefreshTime = 0;  // of the last question
};
