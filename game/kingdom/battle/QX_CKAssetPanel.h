#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "game/battle/view/BattleDisplay.h"
#include "game/kingdom/battle/MainBattle_Elevator.h"
#include "game/ui/parts/Gauges.h"
#include "game/ui/parts/SmallWidgets.h"

namespace Excel {
struct StageBossBuffData;
}

/// Over a fight in the capsule kingdom: which floor it is, the time, what the monsters have left, and what is special
/// about the boss.
class QX_CKAssetPanel : public BattleDisplay {
 public:
  QX_CKAssetPanel() { EventTypeList = {GameEventType::UNIT_UPDATE_TOTAL_HP}; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void update() override;
  void OnDestroyed() override { iconTexts.clear(); }

  void OnClickBossIcon();  ///< tells for a while what a blow of each hero takes off the boss
  CLICK(QX_CKAssetPanel, OnClickBossIcon);

  /// That share of a boss's HP, as "3.20%", or "15.00% (MAX)" when more force would not help. Empty while he has none
  /// yet. `most`: the part beyond which a blow hardly counts.
  static std::string ShareOfBlow(const BigIntegerExtend& attack, const BigIntegerExtend& maxHp, float most);

 protected:
  Question LeaveQuestion() const override;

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
};
