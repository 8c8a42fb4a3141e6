/*
 * Remembers that a review is due and asks at a good moment, then leads to the store. AskAt has to
 * be called again and again, since a due wave waits in dueAt until a later call finds the
 * conditions met.
 */
#include "game/account/panels/QX_Review.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/Game.h"
#include "game/tables/sheets/ConstStringDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"
#include "game/ui/parts/ConfirmBtnControl.h"

REGISTER_COMPONENT(QX_Review);

namespace {

int dueAt = 0;  // the wave at which he was busy
FORGET([] { dueAt = 0; });

}  // namespace

// If 50 is in rateNotiStage, a call with wave 50 and one defeat only notes it. A later call with
// wave 51, no defeats and a free main screen passes 50 on and sets dueAt back to 0.
void QX_Review::AskAt(int wave, int defeats) {
  if (std::ranges::count(Excel::SheetList::Inst->dic_CONST_STRING->rateNotiStage, wave)) dueAt = wave;
  if (dueAt && defeats == 0 && UICtrl::Inst->IsMainScreenFree())
    Account::Inst->accountLV->CheckReview(std::exchange(dueAt, 0));
}

void QX_Review::created() {
  cancelBtn->SetTopLabel(std::string());
  cancelBtn->SetEventDelegate([this] { EndPanel(); });
  acceptBtn->SetTopLabel(std::string());
  acceptBtn->SetEventDelegate([this] { OnClickConfirmBtn(); });
}

void QX_Review::InitChild(const PanelData&) {
  acceptBtn->SetText(LocalizationUI::GetUiText("UI_REVIEW_GO"));
  cancelBtn->SetText(LocalizationUI::GetUiText("UI_REVIEW_LATER"));
}

void QX_Review::OnClickConfirmBtn() {
  GoStore();
  Account::Inst->accountLV->SendReview();
  EndPanel();
}

void QX_Review::GoStore() { FirebaseManager::OpenWebPage(FirebaseManager::Inst->AppVersionUpdateURL); }
