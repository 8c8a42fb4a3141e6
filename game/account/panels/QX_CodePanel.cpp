/*
 * Wires the confirm button once at creation and empties the error line at each opening.
 */
#include "game/account/panels/QX_CodePanel.h"

#include "game/tables/texts/LanguageEnum.h"
#include "game/ui/parts/ConfirmBtnControl.h"

REGISTER_COMPONENT(QX_CodePanel);

void QX_CodePanel::created() {
  confirmBtn->SetText(Excel::LanguageEnum::UI_ETC_011);
  confirmBtn->SetTopLabel(std::string());
  confirmBtn->SetEventDelegate([this] { OnClickBtn(); });
}

void QX_CodePanel::InitChild(const PanelData&) {
  errorMsgLb->setText({});
  errorMsgLb->node().setActive(true);
  errorMsgTween->reset();
  errorMsgTween->node().setActive(false);
}

// InitChild has switched the tween's node off, so it is switched on before playing. A second
// message starts the fade again from its beginning.
void QX_CodePanel::ViewErrorMsg(std::string msg) {
  errorMsgLb->node().setActive(true);
  errorMsgLb->setText(std::move(msg));
  errorMsgTween->node().setActive(true);
  errorMsgTween->playFromStart();
}
