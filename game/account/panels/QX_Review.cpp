#include "game/account/panels/QX_Review.h"

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/parts/ConfirmBtnControl.h"

REGISTER_COMPONENT(QX_Review);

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
