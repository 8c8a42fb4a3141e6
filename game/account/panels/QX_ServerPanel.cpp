/*
 * Shows which server is chosen and hands the number to the opener. The opening and both buttons go
 * through SelectServer, which stores the number and repaints the two, so the picture and the
 * stored choice agree.
 */
#include "game/account/panels/QX_ServerPanel.h"

#include "game/account/cloud/FirebaseManager.h"
#include "game/core/Game.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_ServerPanel);

using Excel::LanguageEnum;

FORGET([] { QX_ServerPanel::OnCallbackSelectCompleted = nullptr; });

void QX_ServerPanel::InitChild(const PanelData& data) {
  ServerLabel01->setText("01. " + LocalizationUI::GetUiText(LanguageEnum::LocalName_01));
  ServerLabel02->setText("02. " + LocalizationUI::GetUiText(LanguageEnum::LocalName_02));
  SelectServer(data.Get<int>(0));
}

// The number is kept even when it belongs to neither button, and confirming then hands it on
// unchanged.
void QX_ServerPanel::SelectServer(int serverNum) {
  selectServerNum = serverNum;
  ShowServer(*ServerButton01, *ServerLabel01, serverNum == FirebaseManager::ServerNumLive);
  ShowServer(*ServerButton02, *ServerLabel02, serverNum == FirebaseManager::ServerNumLiveESA);
}

void QX_ServerPanel::ShowServer(Button& button, Label& label, bool selected) {
  button.setPicture(selected ? "But_B_B" : "But_B_B_03");
  label.setColor(selected ? selectColor : baseColor);
  label.setOutline(selected ? Color::white() : Color::black());
}

void QX_ServerPanel::OnClick_Server01() { SelectServer(FirebaseManager::ServerNumLive); }
void QX_ServerPanel::OnClick_Server02() { SelectServer(FirebaseManager::ServerNumLiveESA); }

void QX_ServerPanel::OnClick_Confirm() {
  // Calls a copy, so the callback may replace or clear the static one while it runs. With none set
  // the panel just closes.
  if (auto completed = OnCallbackSelectCompleted) completed(selectServerNum);
  EndPanel();
}
