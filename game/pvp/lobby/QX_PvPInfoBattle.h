#pragma once
#include "game/characters/team/QX_CKPartyList.h"
#include "game/pvp/lobby/QX_PvPInfoBase.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// Whom the player may fight: a handful drawn from the places around his own. From here the heroes go into the arena.
class QX_PvPInfoBattle : public QX_PvPInfoBase {
 public:
  bool isConfirmBtnEnable = false;  ///< a fight may begin
  std::string WhyNot() const;       ///< what stands in its way; empty when nothing does
  double btnCooldown = 0;           ///< seconds until the list may be fetched anew

  const PvPRankingList& Offered() const { return BattleRankingList; }  ///< with the player himself among them

  /// Into the arena, with the effect on the button that was pressed. Without a ticket, to the shop.
  void PvpEnter(std::shared_ptr<PvPRanking> opponent, Vec3 button);

  TabItemList isTap() const override { return TabItemList::PVP_BATTLE; }
  int MaxItemCount() override { return int(BattleRankingList.size()); }
  void OnInitializeItem(QX_PvPRankingItem& row, int wrapIndex, int realIndex) override;
  void SetRankingList(List list) override;
  Chosen FindRankingSelect(const std::string& account, std::int64_t time) override;
  void SetInterface(TabItemList tab) override;
  void CallUpdate(bool isTimeEnable) override {
    isSeasonOpen = isTimeEnable;
    isConfirmBtnEnable = isTimeEnable && isTeamEnable;
  }
  void TryGetPvPList() override { GetPvPBattleRank().forget(); }
  void created() override;
  void update() override;
  void destroyed() override;

  /// Who may be drawn for somebody at an index of a list (-1: nobody): so many above him, then so many in all.
  static std::vector<std::size_t> Candidates(int mine, std::size_t count, int above, int below);

 private:
  engine::Task<> GetPvPBattleRank();
  static void Join(PvPRankingList& list, std::shared_ptr<PvPRanking> fresh);
  engine::Task<> Enter(std::shared_ptr<PvPRanking> opponent);
  void RefreshList();
  bool setConfirmBtn();
  bool IsIn30Min() const;
  void SetTouchClose(bool on);
  std::string Lacks() const;
  void OnTeamSet(GameEvent&);

  LINK(QX_CKPartyList, partyList);
  LINK(ConfirmBtnControl, confirmBtn);
  LINK(Node, TouchClose);
  LINK(Node, EnableObject);
  Hearings team{{GameEventType::CHARACTER_REPOSITION_DATA, {this, &QX_PvPInfoBattle::OnTeamSet}},
                {GameEventType::ASSETPANEL_USERNAME, {this, &QX_PvPInfoBattle::OnTeamSet}}};
  bool isSeasonOpen = false, isTeamEnable = false;
  List OriginRankingList;
  PvPRankingList BattleRankingList;
};
