/*
 * Keeps the chosen stage and way of joining in step with their labels: the setters change both
 * together, and the arrow buttons go through them too.
 */
#include "game/guild/join/GuildSettings.h"

#include <algorithm>

#include "game/guild/join/GuildCard.h"

REGISTER_COMPONENT(GuildSettings);

void GuildSettings::Set(const std::string& notice, int stage, bool immediate) {
  GuildNotice->setValueSilently(notice);
  SetLimitStage(stage);
  SetJoinStatus(immediate);
}

/// Whole steps, and 1 for everybody.
void GuildSettings::SetLimitStage(int stage) {
  _limitStage = std::clamp(stage / stageStep * stageStep, 1, lastStage);
  LimitStageLabel->setText(std::to_string(_limitStage));
}

void GuildSettings::SetJoinStatus(bool immediate) {
  _joinImmediate = immediate;
  JoinStatusLabel->setText(JoinTypeText(immediate));
}

// With steps of 100, going down from 100 gives 0, which becomes 1.
void GuildSettings::OnClick_StageL() { SetLimitStage(_limitStage - stageStep); }
// Going up from 1 gives 101, which is rounded down to 100.
void GuildSettings::OnClick_StageR() { SetLimitStage(_limitStage + stageStep); }
