#pragma once
#include "game/hud/SkillBarButton.h"
#include "game/run/skills/RunSkills.h"

/// One of the five skills that the touch hero has with him in the run mode. It shows what the skill waits for, and
/// fires it at a tap where that is possible. In other modes it is not there.
class QX_AssetPanelBottom_SkillBtn_Run : public SkillBarButton {
 public:
  std::vector<GameEventType> EventList() override { return {}; }  // it looks by itself
  void HandleGameEvent(GameEvent&) override {}
  void ChildUpdateAllInfo() override;
  void update() override;
  void OnClick_UseSkill();
  CLICK(QX_AssetPanelBottom_SkillBtn_Run, OnClick_UseSkill);

 private:
  void Draw(const RunSkills::Place& now);
  void ShowSkill(const Excel::Active& skill);
  void ShowCount(const RunSkills::Place& now);
  void FillPlace();

  LINK(Sprite, GradeIcon);
  LINK(Sprite, bg);
  LINK(Node, conditionGuageObj);
  LINK(Sprite, conditionGuage);
  LINK(Node, TypeMarkActive);
  LINK(Node, TypeMarkPassive);
  LINK(Label, LB_RemainCount);
  SETTING(Color, dieBgColor, (Color{43 / 255.f, 0, 0, 157 / 255.f}));
  SETTING(Color, originBgColor, (Color{0, 0, 0, 190 / 255.f}));
  SETTING(int, CurrentIndex, 0);  ///< which of the five places

  RunSkills::Place shown;
  bool isFresh = false;  // nothing is drawn yet
  bool wasSilent = false;
};
