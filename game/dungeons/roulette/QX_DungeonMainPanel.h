#pragma once
#include "engine/widgets/Label.h"
#include "game/battle/view/BattleDisplay.h"
#include "game/ui/parts/Gauges.h"

/// Over a level of the roulette dungeon: the way to the gate, the time, what is left of all monsters, and by how much
/// they have weakened the touch hero.
class QX_DungeonMainPanel : public BattleDisplay {
 public:
  QX_DungeonMainPanel() { EventTypeList = {GameEventType::UNIT_UPDATE_TOTAL_HP, GameEventType::DUNGEON_INFOUPDATE}; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void update() override;

 protected:
  Question LeaveQuestion() const override;
  void Leave() override;

 private:
  void ResetUpdateDungeonInfo();
  void ShowWeakness();

  LINK(GuageEffectOn, guageEffect);
  LINK(Node, DungeonLimitedTime);  ///< as wide as what is left of the time
  LINK(Label, timeLimitLabel);
  LINK(Label, DungeonLevel);
  LINK(Label, DungeonName);
  LINK(Node, leftTf);  ///< both ends of the way
  LINK(Node, rightTf);
  LINK(Node, runingObjTf);
  LINK(Label, atkLabel);
  LINK(Label, attLabel);
  LINK(Label, spdLabel);
  float f = 0;  // how much of the way lies behind him
};
