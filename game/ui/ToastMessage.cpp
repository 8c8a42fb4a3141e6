/*
 * Shows a short text in a panel that fades in, stays for the given time, then fades out and closes
 * itself; without a UICtrl a message is dropped.
 */
#include "game/ui/ToastMessage.h"

#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"
#include "game/ui/parts/SmallWidgets.h"

REGISTER_COMPONENT(ToastMessage);

static constexpr float mostWidth = 900;

void ToastMessage::ShowMessage(std::string desc, float time) {
  if (UICtrl::Inst) UICtrl::Inst->ShowAboveAll(UI_PANEL::QX_ToastMessage, {std::move(desc), time});
}
void ToastMessage::ShowMessage(Excel::LanguageEnum descCode, float time) {
  ShowMessage(LocalizationUI::GetUiText(descCode), time);
}

void ToastMessage::InitChild(const PanelData& data) {
  lb->setText(data.Get<std::string>(0));
  LimitWidth(*lb, mostWidth);
  twAlpha->playFromStart();
  start(Show(data.Get<float>(1)));
}

Routine ToastMessage::Show(float time) {
  co_await realSeconds(twAlpha->duration + time);
  // Added after the wait, when the fade-in is over, so that the finish of that one does not end
  // the panel.
  callback = twAlpha->addFinished([this] { EndPanel(); });
  twAlpha->playReverse();
}

void ToastMessage::ChildClearObj() {
  // Closed early, it would else end the next message as soon as that one has come.
  twAlpha->removeFinished(std::exchange(callback, 0));
}
