/*
 * Holds the terms of a guild while the master edits them. Call Set first to fill the widgets;
 * afterwards the getters give the notice as typed and the stage and way of joining as last set.
 */
#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/InputField.h"
#include "game/guild/GuildScreens.h"

/// What a master decides about his guild, when he founds it and later: its notice, who may join, and how.
class GuildSettings : public Component {
 public:
  void Set(const std::string& notice, int stage, bool immediate);
  void SetLimitStage(int stage);
  void SetJoinStatus(bool immediate);

  std::string Notice() const { return GuildNotice->value(); }
  int LimitStage() const { return _limitStage; }
  // The number that is handed on when a guild is founded: 0 lets people in at once, 1 doesn't.
  int JoinType() const { return _joinImmediate ? 0 : 1; }

  void OnClick_StageL();
  void OnClick_StageR();
  // There are two choices only, so left and right do the same.
  void OnClick_JoinL() { SetJoinStatus(!_joinImmediate); }
  void OnClick_JoinR() { SetJoinStatus(!_joinImmediate); }
  CLICK(GuildSettings, OnClick_StageL);
  CLICK(GuildSettings, OnClick_StageR);
  CLICK(GuildSettings, OnClick_JoinL);
  CLICK(GuildSettings, OnClick_JoinR);

 private:
  LINK(InputField, GuildNotice);
  LINK(Label, LimitStageLabel);
  LINK(Label, JoinStatusLabel);
  SETTING(int, stageStep, 100);
  SETTING(int, lastStage, 1000);
  int _limitStage = 1;
  bool _joinImmediate = true;
};
