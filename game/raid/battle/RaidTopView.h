#pragma once
#include <string>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/parts/Gauges.h"

class MainBattle_Raid;

/// On the upper edge of both raids: the time, what the boss and his people have left, and how far the team has come.
/// While the boss has taken heroes away it tells who holds out, and for how long.
class RaidTopView : public GameEventHandler {
 public:
  static std::string TimeText(float seconds);  ///< minutes, seconds and hundredths; hours do not show

  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;
  void update() override;

 private:
  static MainBattle_Raid* Manager();
  float On(float x) const;  // a place of the field, on the track
  void PlaceMarks(const MainBattle_Raid& raid);
  void ShowTime(const MainBattle_Raid& raid);
  void ShowVanished(const MainBattle_Raid& raid);

  LINK(Label, timeLimitLabel);
  LINK(Node, RaidLimitedTime);
  LINK(GuageEffectOn, guageEffect);
  LINK(Node, leftTf);
  LINK(Node, rightTf);
  LINK(Node, runingObjTf);
  LINK_OPTIONAL(Node, middleBossPosIcon);  ///< a lesser boss on the way, and the template of further ones
  LINK(Node, vanished);
  LINK(Label, vanishSeconds);
  LINK(Sprite, vanishRing);
  LINKS(Sprite, whoStands);
  std::vector<Ref<Node>> middlePosContainer;
};
