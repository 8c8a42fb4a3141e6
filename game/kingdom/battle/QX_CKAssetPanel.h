#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "game/kingdom/battle/MainBattle_Elevator.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/Gauges.h"
#include "game/ui/parts/SmallWidgets.h"

namespace Excel {
struct StageBossBuffData;
}

/// Over a fight in the capsule kingdom: which floor it is, the time, what the monsters have left, and what is special
/// about the boss. The back key asks whether to leave.
class QX_CKAssetPanel : public BasePanel {
 public:
  QX_CKAssetPanel() { EventTypeList = {GameEventType::UNIT_UPDATE_TOTAL_HP}; }
  bool isTerminated() const override { return true; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  bool BackButtonControl() override;
  void update() override;
  void OnDestroyed() override { iconTexts.clear(); }

  void CloseGame();
  void OnClickBossIcon();  ///< tells for a while what a blow of each hero takes off the boss
  CLICK(QX_CKAssetPanel, CloseGame);
  CLICK(QX_CKAssetPanel, OnClickBossIcon);

  /// That share of a boss's HP, as "3.20%". Empty while he has none yet. `most`: the part that one blow may take.
  static std::string ShareOfBlow(const BigIntegerExtend& attack, const BigIntegerExtend& maxHp, float most);

 private:
  void ShowPowers();
  std::string PowerText() const;
  void ShowShares();
  Routine HideBossBuffLB();

  LINK(Label, CKLevel);
  LINK(Label, CKName);
  LINK(GuageEffectOn, guageEffect);
  LINK(Sprite, CKLimitedTime);
  LINK(Label, LB_Time);
  LINK(Node, ckDefaultSprite);  ///< the flag of the ladder
  LINK(Node, basementSprite);
  LINK(Node, bossBuffAura1);  ///< what kind of power the boss has
  LINK(Node, bossBuffAura2);
  LINK(Button, bossIconBtn);
  LINK(Node, bg);  ///< what a press on his icon tells
  LINK(Label, LB_BossBuff);
  LINK(Arrangement, iconGrid);
  std::vector<Ref<IconText>> iconTexts;
  std::vector<const Excel::StageBossBuffData*> bossBuffData;
  bool isDisconnectMoveLobby = false;  // the connection is lost
};
