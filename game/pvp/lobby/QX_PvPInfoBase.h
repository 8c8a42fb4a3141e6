#pragma once
// A tab of the arena's lobby: where its rows come from, and what they show. All four share the lobby's list and its
// view of whoever is chosen.
//
// A list that was fetched is kept for the other tabs and the next visit, for as long as its season lasts.
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "engine/frame/Task.h"
#include "game/core/Prelude.h"
#include "game/core/events/Hearings.h"
#include "game/pvp/PvpRecords.h"
#include "game/ui/lists/TabItemList.h"

class PvPInfo;
class QX_PvPInfoPanel;
class QX_PvPRankingItem;

class QX_PvPInfoBase : public Component {
 public:
  using List = std::shared_ptr<PvPRankingList>;

  virtual TabItemList isTap() const = 0;
  virtual int MaxItemCount() = 0;
  virtual void OnInitializeItem(QX_PvPRankingItem& row, int wrapIndex, int realIndex) = 0;
  virtual void SetRankingList(List list) = 0;  ///< none for a tab that fetches nothing
  /// One of both, or neither.
  struct Chosen {
    std::shared_ptr<PvPRanking> player;
    std::shared_ptr<PvpBattleLog> fight;
  };
  virtual Chosen FindRankingSelect(const std::string& account, std::int64_t time) = 0;
  virtual void SetInterface(TabItemList tab);                         ///< another tab was chosen, or this one
  virtual void CallUpdate(bool isTimeEnable) { (void)isTimeEnable; }  ///< every frame: whether the season is open
  virtual void TryGetPvPList() = 0;                                   ///< loads its list

  /// Everybody who shows somebody hears who is chosen now.
  static void CallSelectDetailInfo(const std::string& userId, std::int64_t time);

  // What is kept. Whatever belongs to another season is forgotten before anybody looks.
  static inline List pvpInst, pvpBattleInst, pvpPrevInst;
  static inline std::shared_ptr<PvPRanking>
      myLastPvPRankingInfo;                    ///< his place last week, which may be behind the list
  static inline bool isInitPvPMyInfo = false;  ///< the server knows the player's team
  static void CheckSeason();

  void destroyed() override { hears.Close(); }

  /// The player's place; none when the server did not tell.
  engine::Task<std::optional<std::int64_t>> GetMyPvPRanking();

 protected:
  static PvPInfo& Mine();
  /// What the server must know to tell places and opponents: the season, who asks, and how strong his team is.
  static engine::Map Question();
  static const std::string& MyId();

  // Loading. What comes late finds its tab closed, or a newer load under way, and does nothing.
  int BeginLoad();  ///< shows the spinner
  bool GoesOn(int load) const;
  static std::shared_ptr<PvPRankingList> Rows(const std::optional<std::string>& answer);  ///< none when it is no list
  void FailSetPvPRank_SetBlankData(std::int64_t place);  ///< nobody but the player shows
  static void SetMyPvPRankingNewData(std::int64_t place);
  void SendCompleteCallback(List list);
  void TellMyTeamOnce();
  /// Somebody is always chosen: the first, unless the one before is still there.
  void KeepSelection(const PvPRankingList& list);

  QX_PvPInfoPanel& basePanel() const;
  SETTING(std::string, LocalizationUI_01, "");
  SETTING(std::string, LocalizationUI_02, "");
  SETTING(std::string, LocalizationUI_03, "");
  SETTING(std::string, LocalizationUI_04, "");
  SETTING(std::string, LocalizationUI_05, "");
  SETTING(int, ScrollBottomPosition, 0);
  std::string LastSelectUserId;
  std::int64_t LastSelectTime = 0;

 private:
  void OnSelect(GameEvent& ge);
  Hearings hears{{GameEventType::PVP_RANKING_SELECT_DETAIL_INFO, {this, &QX_PvPInfoBase::OnSelect}}};
};
