// Which milestones the makers hear of.
#include "engine/cloud/Stats.h"
#include "game/account/Account.h"
#include "game/account/FirebaseManager.h"
#include "game/core/TimeControl.h"

void FirebaseManager::SendLog(std::string name) {
  std::optional<cloud::Stats::Parameter> played;
  // Without a live account there is no play time, and the event goes out with its name alone.
  if (Account::Inst) played = {"play_time", double(Account::Inst->loopStageNum.CurrentPlayTime)};
  Cloud().stats().log(std::move(name), std::move(played));
}

void FirebaseManager::SendStageResultLog(std::string data) {
  Cloud().stats().log("StageResult", cloud::Stats::Parameter{"Data", std::move(data)});
}
