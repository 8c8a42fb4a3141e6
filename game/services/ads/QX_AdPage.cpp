/*
 * Shows a page in place of a real ad and answers whether it was watched long enough. Show hands
 * out a task whose source moves into the panel, and ChildClearObj finishes it when the panel
 * closes. The driver command "advert" sets `fate`, which can answer without a panel instead: at
 * once, or after a delay.
 */
#include "game/services/ads/QX_AdPage.h"

#include <cmath>

#include "engine/driver/Driver.h"
#include "game/battle/MainBattle.h"
#include "game/core/CoroutineHelper.h"
#include "game/core/Game.h"
#include "game/core/text/FormatText.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_AdPage);

namespace {

constexpr double lateSeconds = 30;
std::string fate = "page";
FORGET([] { fate = "page"; });

Routine AnswerLater(TaskSource<bool> answer) {
  co_await realSeconds(lateSeconds);
  answer.finish(true);
}

const engine::DriverCommand advert("advert yes|no|late|page",
                                   [](engine::Driver&, engine::Words words) -> engine::Answer {
                                     std::string word = words.next();
                                     if (word != "yes" && word != "no" && word != "late" && word != "page")
                                       throw engine::DriverError("what becomes of an ad is yes, no, late or page");
                                     fate = word;
                                     return "ads: " + word;
                                   });

}  // namespace

Task<bool> QX_AdPage::Show() {
  TaskSource<bool> answer(Game::World().queue());
  // Taken before the branches, two of which move the source away.
  Task<bool> task = answer.task();
  if (fate == "late") {
    // Runs apart from any panel, so closing panels does not end the wait.
    CoroutineHelper::Inst->start(AnswerLater(std::move(answer)));
  } else if (fate != "page") {
    answer.finish(fate == "yes");
  } else if (auto* page =
                 UICtrl::Inst ? dynamic_cast<QX_AdPage*>(UICtrl::Inst->ShowPanel(UI_PANEL::QX_AdPage)) : nullptr) {
    page->answer = std::move(answer);
  }
  return task;
}

void QX_AdPage::InitChild(const PanelData&) {
  passed = 0;
  // Stopped and released under the same key, this page; ChildClearObj has to undo it or the battle
  // would stay stopped.
  if (MainBattle::Inst) MainBattle::Inst->StopTimeScale(*this);
}

void QX_AdPage::update() {
  passed += time().delta;
  Bar->setValue(std::min(passed / length, 1.f));
  Earned->setActive(IsWatched());
  LB_Remain->node().setActive(!IsWatched());
  // Rounded up: with 4.2 seconds to go it says 5, and it does not reach 0 before the time is over.
  LB_Remain->setText(FormatText(LocalizationUI::GetUiText("AD_PAGE_REMAIN"), int(std::ceil(length - passed))));
}

/// Whatever closes it: the player, or a change of scenes.
void QX_AdPage::ChildClearObj() {
  if (MainBattle::Inst) MainBattle::Inst->ResetTimeScale(*this);
  // Closed too early, the page answers false. The reset below keeps a second clearing from
  // answering again.
  if (answer) answer->finish(IsWatched());
  answer.reset();
}

bool QX_AdPage::BackButtonControl() {
  EndPanel();
  return true;
}
