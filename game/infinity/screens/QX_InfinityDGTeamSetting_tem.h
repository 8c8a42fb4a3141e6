#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Button.h"
#include "game/core/events/GameEventHandler.h"

/// A gauge whose bar grows to a value: LINK(Node, ...) is scaled by it.
class GrowingGauge {
 public:
  explicit GrowingGauge(float perSecond) : speed(perSecond) {}
  void Show(float rate) { from = to = rate; }
  void Move(float start, float end);
  bool Advance(float time);  ///< false while it stands still
  float Now() const { return from; }

 private:
  float speed, from = 0, to = 0;
};

/// A hero in the infinity dungeon as a small portrait, with the health that he has left: free, in the team, or dead.
class QX_InfinityDGTeamSetting_tem : public GameEventHandler {
 public:
  using Team = std::shared_ptr<const std::vector<int>>;

  /// `team`: whoever is in there wears a badge. Without a button nobody can press him.
  void SetPcUnit(int unitID, bool enableBtn, Team team);
  void RefreshUI();
  int UnitID() const { return _unitID; }
  void PlayHpGaugeMove(float start, float end);
  float GetHpGaugeScaleX() const { return hp.Now(); }
  void ShowSelectRect(bool isShow) { SelectRectObject->setActive(isShow); }
  void ShowOverBlind(bool isShow) { OverBgSprite->node().setActive(isShow); }
  void SetButtonCallback(std::function<void(int)> callback);
  void ShowContent(bool isShow) { UIContent->setActive(isShow); }
  void OnClick();
  CLICK(QX_InfinityDGTeamSetting_tem, OnClick);

  void update() override;
  std::vector<GameEventType> EventList() override { return {GameEventType::CHARACTER_TEAM_LIST_INTERFACE_UPDATE}; }
  void HandleGameEvent(GameEvent&) override { ShowBadge(); }
  void ChildUpdateAllInfo() override { RefreshUI(); }

 private:
  void ShowBadge();

  LINK(Node, UIContent);
  LINK(Widget, PartyCheck);
  LINK(Sprite, iconSprite);
  LINK(Sprite, Icon_Select);
  LINK(Label, NumLabel);
  LINK(Widget, Bg_Quality);
  LINK(Sprite, SkillSprite);
  LINK(Node, HpFrontSprite);
  LINK(Node, HpBackSprite);
  LINK(Widget, OverBgSprite);
  LINK(Node, SelectRectObject);
  LINK(Button, button);
  int _unitID = 0;
  bool _enableBtn = true;
  Team _createUnits;
  std::function<void(int)> _buttonCallback;
  GrowingGauge hp{1.5f};
};
