#pragma once
// The arena's lobby: opponents, this week's ranking, the player's own fights, and last week's ranking. The tabs are
// objects of their own; this holds what they share.
#include <array>
#include <string>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/pvp/lobby/QX_PvPInfoBattle.h"
#include "game/pvp/lobby/QX_PvPInfoRanking.h"
#include "game/pvp/lobby/QX_PvPRankingItem.h"
#include "game/pvp/lobby/QX_PvPRankingItemSelect.h"
#include "game/pvp/lobby/QX_PvpInfoLog.h"
#include "game/shop/assetbar/QX_PriceAssetList.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

class QX_PvPInfoPanel : public BasePanel {
 public:
  QX_PvPInfoPanel() { EventTypeList = {GameEventType::GAMEINFO_TAP}; }
  void InitChild(const PanelData& data) override;
  void ChildClearObj() override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void update() override;
  bool ignoreVolumeDown() const override { return true; }
  bool BackButtonControl() override { return isTouchCloseEnable || BasePanel::BackButtonControl(); }

  bool isTouchCloseEnable = false;  ///< the heroes are on their way into the arena
  void UpdateList();                ///< loads the open tab anew
  void UpdateWhenAnswered();        ///< the same, as soon as the server answers again

  // For the tabs.
  void SetHeaders(const std::array<std::string, 5>& keys, int bottom);
  int BeginLoad();
  bool GoesOn(int load) const { return load == loads && isLoading; }
  void Show(QX_PvPInfoBase& tab, QX_PvPInfoBase::List list);  ///< the end of a load
  void ShowRowsAnew() {                                       ///< somebody in them has changed
    if (!isLoading) CreateScroll();
  }
  QX_PvPInfoBattle& Battle() const { return *InfoBattle; }

 private:
  std::array<QX_PvPInfoBase*, 4> Tabs() const;
  QX_PvPInfoBase* OpenTab() const;
  void ClearOldList();
  void CreateScroll();
  void UpdateEndTime();
  Routine WaitForServer();

  LINK(QX_Game_TabList, TapList);
  LINK(QX_PriceAssetList, priceAssetList);
  LINK(Node, openWeek);  ///< which week it is, and the time left
  LINK(Label, labelTime);
  LINK(Label, CurrentWeekTime);
  LINK(Node, closingWeek);
  LINK(QX_PvPInfoRanking, InfoRanking);
  LINK(QX_PvPInfoPrevRanking, InfoPrevRanking);
  LINK(QX_PvPInfoBattle, InfoBattle);
  LINK(QX_PvpInfoLog, InfoLog);
  LINK(Label, ScrollLabel_01);
  LINK(Label, ScrollLabel_02);
  LINK(Label, ScrollLabel_03);
  LINK(Label, ScrollLabel_04);
  LINK(Label, ScrollLabel_05);
  LINK(ScrollView, ScrollObject);
  LINK(QX_PvPRankingScroll, rankingScroll);
  LINK(QX_PvPRankingItemSelect, SelectItem);
  TabItemList LastSelectTap = TabItemList::PVP_BATTLE;
  std::vector<Ref<QX_PvPRankingItem>> copyItem;
  std::int64_t shownSeason = 0, shownLeft = 0;
  int loads = 0;
  bool isLoading = false;
};
