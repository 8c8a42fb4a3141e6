#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "game/characters/team/QX_CKPartyList.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/kingdom/KingdomManager.h"
#include "game/kingdom/QX_CKSlot.h"
#include "game/ui/lists/TabItemList.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A floor of the ladder: who waits there, whom he does not let in, what it pays, and who goes up. From here the lift
/// leaves.
class QX_CKInfo : public GameEventHandler {
 public:
  static bool IsLadder(TabItemList tab) { return tab == TabItemList::CK_Stage || tab == TabItemList::CK_Basement; }
  void Open();  ///< the panel has opened
  bool IsLeaving() const { return TouchClose->activeSelf(); }

  void OnClickElvUp();
  void OnClickElvDown();
  void OnClickSkipBtn() { Skip(1); }
  void OnClickSkip10TimesBtn() { Skip(10); }
  CLICK(QX_CKInfo, OnClickElvUp);
  CLICK(QX_CKInfo, OnClickElvDown);
  CLICK(QX_CKInfo, OnClickSkipBtn);
  CLICK(QX_CKInfo, OnClickSkip10TimesBtn);

  void created() override;
  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;

 private:
  using GAME_MODE = CKStatus::GAME_MODE;
  GAME_MODE Ladder() const;
  Kingdom& Record() const;
  void ShowStage();
  void SetKingDomInfo();
  void SetKingdomUI();
  void PublishBans();
  void ShowFirstReward();
  void SetCKBoss();
  void ShowSkips();
  void UpdateConfirBtn();
  void OnClickShop();
  void OnClick_GoBtn();
  Routine Leave();
  bool CanSkip(int count) const;
  void Skip(int count);

  LINK(QX_CKPartyList, partyList);
  LINK(QX_CKSlot, rewards);
  LINK(ConfirmBtnControl, ConfirmBtnObj);
  LINK(Node, floorObj);  ///< all that shows a floor
  LINK(Sprite, BossSprite);
  LINK(Label, DungeonName);
  LINK(Label, DungeonDesc);
  LINK(Node, PartyForceText);
  LINKS(Sprite, ForcePartyCount);  ///< the faces of those who may not come
  LINK(Widget, Bg_Quality);
  LINK(Sprite, Icon_Quality);
  LINK(Arrangement, NumTable);
  LINKS(Sprite, NumCount);
  LINKS(Node, difficultyIcon);
  LINK(QX_RewardItemView, firstClearRewardPanel);
  LINK(Node, firstClearObj);
  LINK(Node, firstClearTaken);  ///< on the first prize of a floor that was cleared
  LINK(Node, completeObj);
  LINK(Button, elvUpObj);
  LINK(Button, elvDownObj);
  LINK(Button, skipBtn);
  LINK(Button, skip10TimeBtn);
  LINK(Node, basementSprite);
  LINK(Node, TouchClose);  ///< stops all touches: the lift leaves
  const Excel::KingdomStage* stage = nullptr;
  std::vector<int> BanList;
  bool isEnableCk = true;  // false while the lobby itself fills the strip
  TabItemList CurrentSelectTab = TabItemList::CK_Stage;
};
