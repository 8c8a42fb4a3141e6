#pragma once
// The rows of the arena's lobby. All four tabs show theirs in the same list, and fill everything that a row shows.
#include <memory>
#include <string>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/hud/ranking/RankingRow.h"
#include "game/pvp/lobby/QX_PvPInfoBattle.h"
#include "game/ui/lists/RWUIWrapContentWraper.h"
#include "game/ui/lists/TabItemList.h"
#include "game/ui/parts/ConfirmBtnControl.h"

class QX_PvPRankingItem : public RankingRow {
 public:
  /// Somebody to fight against. The player himself stands among them, in colours of his own.
  void SetPvPBattleInfo(QX_PvPInfoBattle& tab, std::shared_ptr<PvPRanking> ranking, const PvPRanking* mine,
                        const std::string& selectedId);
  void SetPvPRankingInfo(std::shared_ptr<PvPRanking> ranking, const std::string& selectedId);
  void SetPvPBattleLog(const PvpBattleLog& log, const std::string& selectedId, std::int64_t selectedTime);
  /// A row of an empty list: one in its middle says why.
  void SetBlankItemSetObject(TabItemList tab, int index);
  void SetMyRankingColor();
  void SetMyRankingPercent(const PvPRanking& ranking);

  void OnclickSelectRankingDetail();
  void OnClickGoPvPBattle();
  CLICK(QX_PvPRankingItem, OnclickSelectRankingDetail);

  void created() override;
  void update() override;
  void enabled() override { UpdateAllInfo(); }
  void disabled() override { UnregisterGameEvent(); }
  std::vector<GameEventType> EventList() override { return {GameEventType::PVP_RANKING_SELECT_DETAIL_INFO}; }
  void HandleGameEvent(GameEvent& ge) override;

 private:
  void SetInfo(const RankingSummary& summary);
  void SetRankingSelectDetailInfo(const std::string& account, std::int64_t time);
  void SetFontColor(Color color) override;
  void UpdateBattleLogTime();
  void ShowWhetherItMayBegin();

  LINK(Label, ThirdLabel);
  LINK(ConfirmBtnControl, PvPStart);
  LINK(Node, NonRankingObj);
  LINK(Label, NonRankingLabel);
  LINK(Label, myRankPercentLabel);

  enum class Each { nothing, startButton, age };  ///< what changes from frame to frame
  Each isEnableUpdate = Each::nothing;
  std::shared_ptr<PvPRanking> CurrentRanking;
  std::string CurrentAccount;
  std::int64_t LastSelectTime = 0;  // the key of a fight; 0 for a player
  Ref<QX_PvPInfoBattle> InfoBattle;
};

class QX_PvPRankingScroll : public RWUIWrapContentWraper<QX_PvPRankingItem> {};
