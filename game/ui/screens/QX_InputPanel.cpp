/*
 * Asks for a line of text through static values that the opener fills in beforehand. InitChild
 * copies them to the widgets and clears what the last opening left; OnClick hands the text to
 * CompletedAction and closes the panel.
 */
#include "game/ui/screens/QX_InputPanel.h"

#include "game/core/Game.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/parts/ConfirmBtnControl.h"

REGISTER_COMPONENT(QX_InputPanel);

FORGET([] {
  QX_InputPanel::TitleText = QX_InputPanel::DescText = QX_InputPanel::ButtonText = {};
  QX_InputPanel::CompletedAction = nullptr;
  QX_InputPanel::MaxLetters = QX_InputPanel::UsualLetters;
});

void QX_InputPanel::InitChild(const PanelData&) {
  TitleLabel->setText(TitleText);
  DescLabel->setText(DescText);
  // Taken and put back in one step: a limit of 40 holds for this opening, and the next one has 24
  // again.
  inputField->limit = std::exchange(MaxLetters, UsualLetters);
  inputField->setValueSilently({});
  confirmBtn->SetEventDelegate([this] { OnClick(); });
  confirmBtn->SetTopLabel(std::string());
  confirmBtn->SetEnable(true);
  confirmBtn->SetIconText(std::string(), ButtonText);
  closeBtnObj->setActive(true);
  LB_Error_Message->node().setActive(false);
  ErrorMsgTween->reset();
  inputField->onChange.set(this, [this] { LB_Error_Message->node().setActive(false); });
  inputField->invite();
}

void QX_InputPanel::ViewErrorMsg(Excel::LanguageEnum message) {
  LB_Error_Message->setText(LocalizationUI::GetUiText(message));
  LB_Error_Message->node().setActive(true);
  ErrorMsgTween->playFromStart();
}

void QX_InputPanel::OnClick() {
  std::string text = inputField->value();
  // A copy, so that the function may set CompletedAction anew while it runs.
  auto completed = CompletedAction;
  if (completed) completed(std::move(text));
  EndPanel();
}
