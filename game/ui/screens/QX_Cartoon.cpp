/*
 * Plays a cut-scene, one cut for a tap. InitChild picks the animator, collects its named marks as
 * the cuts and starts the first; OnClickNext then hurries the running cut, starts the next, or
 * closes the panel after the last. The animator reports back through its marks, which free the
 * next tap or clear away old cuts. EndNext is moved out before use, to the name panel or by
 * EndPanel, so it is not run twice.
 */
#include "game/ui/screens/QX_Cartoon.h"

#include "game/account/Account.h"
#include "game/core/SaveNow.h"
#include "game/stage/tutorial/MenuNotifi.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_Cartoon);

namespace {

std::string keyOf(QX_Cartoon::CartoonList cartoon) { return QX_Cartoon::Names[int(cartoon)]; }

}  // namespace

bool QX_Cartoon::ViewCartoon(CartoonList select, std::function<void()> EndNext) {
  // Without an account nothing counts as seen, and the scene is shown.
  if (Account::Inst && Account::Inst->menuNotifi->ContainsKey(keyOf(select))) return true;
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_Cartoon, {select, std::move(EndNext)});
  return false;
}

void QX_Cartoon::ForceViewCartoon(CartoonList select) { UICtrl::Inst->ShowPanel(UI_PANEL::QX_Cartoon, {select}); }

Animator& QX_Cartoon::AnimatorOf(CartoonList cartoon) const {
  // Follows the order of CartoonList and not the numbers in the names: DungeonCartton is 1 and
  // gets Cartton05, CKCartton is 3 and gets Cartton03.
  const Ref<Animator>* all[] = {&Cartton01, &Cartton05, &Cartton04, &Cartton03,
                                &Cartton06, &Cartton07, &Cartton08, &Cartton09};
  return **all[int(cartoon)];
}

void QX_Cartoon::InitChild(const PanelData& data) {
  select = data.Get<CartoonList>(0);
  EndNext = data.Get<std::function<void()>>(1);
  CurrentAni = AnimatorOf(select);
  CurrentAni->node().setActive(true);
  currentIndex = 0;
  StateNameList.clear();
  for (auto& mark : CurrentAni->marks()) {
    if (mark.name.empty()) continue;
    // This mark is a signal and no cut; in StateNameList it would cost a tap of its own.
    if (mark.name == "HideOldCut") {
      mark.entered = [this](const std::string&) { HideOldAniCut(); };
    } else {
      StateNameList.push_back(mark.name);
      mark.entered = [this](const std::string&) { CutAniEnd(); };
    }
  }
  for (auto& cut : StateNameList) CurrentAni->play(cut + ".notused");
  NextAni->setTrigger("appear");
  // Has to be false here, or the call below would hurry a cut instead of starting the first.
  isPlaing = false;
  OnClickNext();
}

void QX_Cartoon::OnClickNext() {
  if (isPlaing) {
    CurrentAni->speed = 10;
  } else if (currentIndex < StateNameList.size()) {
    isPlaing = true;
    CurrentAni->setTrigger(StateNameList[currentIndex++]);
  } else {
    AskForNickName();
    EndPanel();
  }
}

void QX_Cartoon::CutAniEnd() {
  CurrentAni->speed = 1;
  isPlaing = false;
}

void QX_Cartoon::HideOldAniCut() {
  // The last cut started stays: with currentIndex 3, cuts 0 and 1 are hidden and 2 remains. The
  // sum on the left avoids currentIndex - 2, which would wrap around for 0 and 1.
  for (std::size_t cut = 0; cut + 2 <= currentIndex; cut++) {
    CurrentAni->setTrigger(StateNameList[cut] + "Hide");
    CurrentAni->play(StateNameList[cut] + ".notused");
  }
}

void QX_Cartoon::AskForNickName() {
  if (!Account::Inst || !Account::Inst->accountLV->Nick.empty()) return;
  BasePanel* asks = UICtrl::Inst->ShowPanel(UI_PANEL::QX_NickNamePanel);
  if (asks) asks->onFinshed = std::exchange(EndNext, nullptr);
}

void QX_Cartoon::EndPanel() {
  if (!IsOpen()) return;
  // Once EndNext has gone to the name panel it is empty here, so the name is not asked for twice.
  if (EndNext) AskForNickName();
  if (Account::Inst) Account::Inst->menuNotifi->UpdateMenunotifi(keyOf(select));
  if (auto next = std::exchange(EndNext, nullptr)) next();
  BasePanel::EndPanel();
  SaveNowAndRank();
}

bool QX_Cartoon::BackButtonControl() {
  OnClickNext();
  return true;
}
