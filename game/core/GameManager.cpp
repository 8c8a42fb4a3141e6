#include "game/core/GameManager.h"

#include "engine/cloud/Documents.h"
#include "engine/sound/Sound.h"
#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/account/notices/MaintenanceNotifi.h"
#include "game/account/notices/QX_ReachabilityNetwork.h"
#include "game/combat/ThreadControl.h"
#include "game/core/CoroutineHelper.h"
#include "game/core/Game.h"
#include "game/core/Ignored.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/services/chat/ChattingControl.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/ui/SleepTimeoutPanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(GameManager);

namespace {

constexpr std::int64_t second = 1'000'000'000;
constexpr std::int64_t backKeyPause = second;            // between two actions of a held key
constexpr std::int64_t battleWorkPatience = 5 * second;  // without battle work, before it is started anew
constexpr std::int64_t errorLogPause = 61;               // whole seconds between two uploads

FORGET([] {
  GameManager::Inst.reset();
  GameManager::Mode = SceneList::Logo;
  GameManager::VolumeControl = 1;
  GameManager::isSwitching = false;
});

}  // namespace

GameManager::GameManager() = default;
GameManager::~GameManager() = default;

void GameManager::created() {
  ChattingControl::SetOnConnectMsg();
  Account::AccountInstRelease();
  if (Inst) {
    // A restart came back to the logo scene and brought a second one. The first lives on, and starts its work anew.
    if (Inst->sleepTimeoutCamera) Inst->sleepTimeoutCamera->ResettingEvent();
    Inst->stopRoutines();
    if (FirebaseManager::Inst) FirebaseManager::Inst->ResetData();
    if (CoroutineHelper::Inst) CoroutineHelper::Inst->stopRoutines();  // what they worked for is gone with the account
    node().destroy();
    return;
  }
  isEnableObj = true;
  Inst = this;
  Mode = SceneList::Logo;
  node().keepAcrossScenes();
  serverConnect = std::make_unique<RedisServerConnect>();
  TimeControl::UpdateTime();
  lastErrorLogTime = time().realNanoseconds / second;
  logHook = log::addHook([this](const log::Entry& entry) { OnLog(entry); });
}

void GameManager::enabled() {
  if (isEnableObj) StartBattleWork();
}

void GameManager::destroyed() {
  if (logHook) log::removeHook(logHook);
  effectSound.clear();
}

void GameManager::update() {
  TimeControl::UpdateTime();
  QX_ReachabilityNetwork::ReachabilityNetworkControl();

  std::int64_t now = time().realNanoseconds;
  const Input& input = world().input();
  if ((input.backHeld || input.backPressed) && now - delayTime > backKeyPause) {
    delayTime = now;
    if (UICtrl::Inst) UICtrl::Inst->BackBtnCtrl();
  } else if (input.backPressed) {
    Resource::LoadAudioClip(SoundEnum::UI_REFUSED, true);  // it was heard, but comes too soon
  }

  if (now - lastUpdatTime >= battleWorkPatience) StartBattleWork();
}

void GameManager::StartBattleWork() {
  battleWork.stop();
  lastUpdatTime = time().realNanoseconds;
  battleWork = startLate(BattleWork());
}

Routine GameManager::BattleWork() {
  co_await nextFrame();
  for (;;) {
    co_await nextFrame();
    ThreadControl::ThreadingThread();
    battleWorkDone++;
    lastUpdatTime = time().realNanoseconds;
  }
}

/// Before all others, who ask the clock how long the player was away.
void GameManager::focusRegained() {
  TimeControl::UpdateTime();
  SleepTimeoutPanel::ReSetLastTouchTime();
  if (Account::isSetInst()) {
    if (FirebaseManager::Inst) FirebaseManager::Inst->GetNewMaintenanceData();
    GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_NOTIFI_Maintenance);
    MaintenanceNotifi::ResetPause();
  }
  EndConnectUrl(false);
}

void GameManager::focusLost() {
  if (Account::Inst) Account::Inst->loopStageNum->SetReward(false);
  MaintenanceNotifi::SetPauseTime();
}

/// Keeps the first error of each minute in the player's document, for the makers to read.
void GameManager::OnLog(const log::Entry& entry) {
  if (!Account::isSetInst() || entry.level != log::Level::error) return;
  std::int64_t now = time().realNanoseconds / second;
  if (now - lastErrorLogTime < errorLogPause) return;
  auto document = FirebaseManager::Inst ? FirebaseManager::Inst->User() : std::nullopt;
  if (!document) return;
  lastErrorLogTime = now;  // first: writing may log an error of its own
  std::int64_t secs = TimeControl::Secs();
  std::string path = fmt::format("{}/ERROR_LOG/{}{}", *document, secs, AccountLevel::RandomString(5));
  Map fields{{"condition", entry.message}, {"stackTrace", entry.stack}, {"time", secs}};
  // Without a connection there is nobody to tell that an error could not be told.
  Ignored(FirebaseManager::Inst->Cloud().documents().set(std::move(path), std::move(fields))).forget();
}

bool GameManager::IsRun() {
  return Account::isSetInst() ? Account::Inst->accountLV->isRun : Mode == SceneList::Scenario_Run;
}

/// Whoever turns to the other road has left his replay on this one.
void GameManager::SetIsRun(bool run) {
  if (run != IsRun()) Account::Inst->sandClock->Leave();
  Account::Inst->accountLV->SetScenarioType(run);
}
