/*
 * Lets the judge and the two galleries act out the course of a fight. Events and BattleEnd choose
 * the clips, and Judge plays one of them once and keeps in `after` what is to follow. OnJudge
 * hears that the clip is complete, sets him idle and runs it.
 */
#include "game/pvp/battle/PvPBackGround.h"

REGISTER_COMPONENT(PvPBackGround);

void PvPBackGround::firstUpdate() {
  onComplete = JudgeAni->onComplete.add([this](auto& entry) { OnJudge(entry); });
}

void PvPBackGround::destroyed() {
  if (JudgeAni && onComplete) JudgeAni->onComplete.remove(onComplete);
  after = {};
}

void PvPBackGround::PVP_UPDATE(GameEvent&) {
  JudgeAni->set(0, "start_idle", true);
  LeftGalley->set(0, "idle", true);
  RightGalley->set(0, "idle", true);
}

void PvPBackGround::PVP_BATTLE_START_ANI_END(GameEvent&) { Judge("start", {}); }

void PvPBackGround::BattleEnd(int mState, std::function<void()> over) {
  bool won = mState == 1;
  LeftGalley->set(0, won ? "win_idle" : "idle", true);
  RightGalley->set(0, won ? "idle" : "win_idle", true);
  Judge(won ? "red_win" : "blue_win", std::move(over));
}

/// Once; then he stands again.
void PvPBackGround::Judge(std::string_view clip, std::function<void()> then) {
  // An empty `then` becomes a function that does nothing, since OnJudge takes an empty `after` for
  // no clip to wait for and would not set him idle again.
  after = then ? std::move(then) : [] {};
  JudgeAni->set(0, clip, false);
}

void PvPBackGround::OnJudge(engine::PuppetEntry& entry) {
  if (!after || entry.loop || JudgeAni->current().get() != &entry) return;
  // Emptied before `then` runs, so that `then` may start another clip through Judge without losing
  // what follows it.
  auto then = std::exchange(after, {});
  JudgeAni->set(0, "idle", true);
  then();
}
