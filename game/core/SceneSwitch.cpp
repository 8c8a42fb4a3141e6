// How the application object changes from one scene or mode to the next, and what it clears away in between.
#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/battle/units/BaseUnit.h"
#include "game/battle/units/InGameFont.h"
#include "game/combat/ThreadControl.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/run/RunAreas.h"
#include "game/stage/coins/DropGoldUnit.h"
#include "game/stage/supplies/SupplyBoxObj.h"
#include "game/stage/tutorial/QX_TutorialObject.h"
#include "game/ui/BasePanel.h"
#include "game/ui/QX_StageFadeOut.h"
#include "game/ui/UICtrl.h"

namespace {

SceneList resolved(SceneList name) {
  if (name != SceneList::Scenario_Auto) return name;
  if (!GameManager::IsRun()) return SceneList::Scenario_Loop;
  if (RunAreas::IsOpen(Account::Inst->accountLV->runAreaStageType)) return SceneList::Scenario_Run;
  RunAreas::LeaveClosed();
  return SceneList::Scenario_Loop;
}

}  // namespace

void GameManager::LoadScene(SceneList name, bool callFadeInOut) {
  SceneList mode = resolved(name);
  if (mode != SceneList::Scenario_Loop && SupplyBoxObj::inst) SupplyBoxObj::inst->ReleaseObj();
  if (callFadeInOut)
    SwitchBehindCover(mode);
  else
    SwitchTo(mode);
}

void GameManager::SwitchBehindCover(SceneList mode) {
  isSwitching = true;
  constexpr GameEventType black = GameEventType::FadeInOut_BlckScreen_SendClock;
  GameEventSubject::EventCaller handler(this, &GameManager::FadeInOut_BlckScreen);
  GameEventSubject::UnregisterHandler(black, handler);  // the cover of an earlier switch may still be on its way
  GameEventSubject::RegisterHandler(black, handler);
  QX_StageFadeOut::CoverScreen(int(mode), black, GameEventType::FadeInOut_HideScreen_SendClock);
}

void GameManager::FadeInOut_BlckScreen(GameEvent& ge) {
  GameEventSubject::UnregisterHandler(ge, {this, &GameManager::FadeInOut_BlckScreen});
  LoadScene(SceneList(ge.ReadInt()), false);
}

/// The order matters: panels close first, because they give what they hold back to the pools, and the battle goes late,
/// because what clears itself still asks it.
void GameManager::SwitchTo(SceneList mode) {
  isSwitching = false;
  DropGoldUnit::CreditAll();
  SupplyBoxObj::Forget();
  ThreadControl::ClearPool();
  QX_TutorialObject::ResetIsStopSaveData();
  if (UICtrl::Inst) UICtrl::Inst->ClearAllPopup(mode == SceneList::Logo);
  BaseUnit::ClearBaseCtrl();
  for (auto& object : world().tagged(nameOf(ResourceState::PoolObject)))
    if (object && !Resource::Release(object.get())) object->destroy();  // its pool was forgotten
  for (auto& object : world().tagged(nameOf(ResourceState::LeaveSceneAfterRemove))) object->destroy();
  Resource::FlushPrefabsWhenSceneChanged();
  PanelDepth::ClearAllPanelDepth();
  BasePanel::VolumeDownControl = 0;
  InGameFont::AllReleaseFont();
  MainBattle::isClearInst();

  Mode = mode;
  if (mode == SceneList::Logo || mode == SceneList::AppMain) return world().loadScene(nameOf(mode));
  if (mode == SceneList::Scenario_Loop || mode == SceneList::Scenario_Run) SetIsRun(mode == SceneList::Scenario_Run);
  world().loadScene("MainBattle");
}

void GameManager::RestartLogoScene() {
  if (MainBattle::isOnInst()) MainBattle::Inst->SetBattleStatus(STAGE_STATE::IDLE);
  LoadScene(SceneList::Logo, false);
}

void GameManager::LoadMainScene(bool callFadeInOut) { LoadScene(SceneList::Scenario_Auto, callFadeInOut); }
