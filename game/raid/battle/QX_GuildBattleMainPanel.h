#pragma once
#include <array>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/battle/view/BattleDisplay.h"

/// Over the raid of a guild: also the stage and the area, and what the boss has taken from the touch hero.
class QX_GuildBattleMainPanel : public BattleDisplay {
 public:
  QX_GuildBattleMainPanel() { EventTypeList = {GameEventType::DUNGEON_INFOUPDATE}; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent&) override { ResetUpdateDungeonInfo(); }
  void update() override;

 protected:
  Question LeaveQuestion() const override;

 private:
  void ResetUpdateDungeonInfo();
  void ShowWeakness();

  LINK(Label, DungeonLevel);
  LINK(Label, DungeonName);
  LINK(Sprite, leftSprite);   ///< the boss
  LINK(Sprite, rightSprite);  ///< the mark of the area
  LINK(Label, atkLabel);
  LINK(Label, attLabel);
  LINK(Label, spdLabel);
};
