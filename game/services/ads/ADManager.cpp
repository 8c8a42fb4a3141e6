#include "game/services/ads/ADManager.h"

#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/Game.h"
#include "game/core/events/GameEventSubject.h"
#include "game/quests/AchievementManager.h"
#include "game/services/ads/ADVertisingStateNode.h"
#include "game/shop/MonthlyManager.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/SmallConnectPanel.h"

using Excel::LanguageEnum;

namespace {

enum class Outcome { yes, no, late };
Outcome outcome = Outcome::yes;
bool isWatching = false;  // one at a time
const Game::Forget forget([] { outcome = Outcome::yes, isWatching = false; });

void Complete(AdState& state, bool result, const ADManager::Callback& callback, bool ForceSave) {
  if (result) {
    Account::Inst->achievement->UpdateQuestData(AchievementManager::Show_Ad, 1, -1, true);
    state.UpViewCnt();
    if (ForceSave) GameEventSubject::SendGameEvent(GameEventType::FirebaseData_NotRedis_ForceUpdate);
  }
  if (callback) callback(result);
}

Routine Watch(std::shared_ptr<Account> account, AdState& state, ADManager::Callback callback, bool ForceSave) {
  SmallConnectPanel::ShowSmallConnectingPanel();
  bool result = outcome != Outcome::no;
  co_await realSeconds(outcome == Outcome::late ? 30 : 0.5);
  isWatching = false;
  if (account != Account::Inst) co_return;
  Complete(state, result, callback, ForceSave);
  SmallConnectPanel::EndSmallConnectingPanel();
}

const engine::DriverCommand advert("advert yes|no|late", [](engine::Driver&, engine::Words words) -> engine::Answer {
  std::string word = words.next();
  if (word != "yes" && word != "no" && word != "late") throw engine::DriverError("an ad ends with yes, no or late");
  outcome = word == "yes" ? Outcome::yes : word == "no" ? Outcome::no : Outcome::late;
  return "ads end with " + word;
});

}  // namespace

void ADManager::ShowRewardAd(Excel::ADType type, Callback CopmleteReward, bool ForceSave) {
  Show(type, 0, std::move(CopmleteReward), ForceSave);
}

void ADManager::Show(Excel::ADType type, int typeID, Callback callback, bool ForceSave) {
  AdState* state;
  if (!Account::Inst->AdState->isViewAdState(type, typeID, state)) {
    Complete(*state, false, callback, ForceSave);
    QX_NoticePanel::ViewPopupPanel(LanguageEnum::UI_ETC_301_01);
  } else if (Account::Inst->monthly->CanSkipAd() && state->AdManager->isSkipNow == 1) {
    Complete(*state, true, callback, ForceSave);
  } else if (std::exchange(isWatching, true)) {
    Complete(*state, false, callback, ForceSave);
  } else {
    FirebaseManager::Inst->start(Watch(Account::Inst, *state, std::move(callback), ForceSave));
  }
}
