/*
 * Shows the game's messages and questions in one reused popup. The static View functions lead to
 * the five-argument ViewPopupPanel, which finds the panel, resets what the message before left
 * behind and fills in the new one; questions then add their button through AddNewBtnAction.
 * EndPanel and ConfirmBtn both go through Close, which runs one action after the popup has closed.
 * A fatal message refuses successors, so the View functions can return null and their callers have
 * to check.
 */
#include "game/ui/QX_NoticePanel.h"

#include "engine/device/Device.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"
#include "game/ui/parts/ConfirmBtnControl.h"

REGISTER_COMPONENT(QX_NoticePanel);

namespace {
constexpr float autoCloseSeconds = 60;

// Some texts pass through here twice, first in a View function and again in SetTitle or SetMsg, so
// a string that is no key has to come back unchanged.
std::string textOf(std::string_view key) { return key.empty() ? std::string() : LocalizationUI::GetUiText(key); }
std::string textOf(Excel::LanguageEnum id) { return LocalizationUI::GetUiText(id); }
}  // namespace

// --- showing ---------------------------------------------------------------------------------------------------------

std::string QX_NoticePanel::NoticeTitle() { return textOf(Text::NoticeTitle); }

QX_NoticePanel* QX_NoticePanel::ViewPopupPanel(std::string title, std::string message, Act CloseBtn, bool AutoAction,
                                               UI_PANEL pANEL) {
  if (!UICtrl::Inst) {
    log::warning("no interface shows the message: {}", message);
    return nullptr;
  }
  auto* popup = dynamic_cast<QX_NoticePanel*>(UICtrl::Inst->ShowPanel(pANEL));
  // ShowPanel may not answer with a notice panel; then one that is already there under this id is
  // used.
  if (!popup) popup = UICtrl::Inst->GetComponetPanel<QX_NoticePanel>(pANEL);
  if (!popup) return nullptr;
  if (popup->isFatal) {
    log::info("a message after which the game ends hides another one: {}", message);
    return nullptr;
  }
  popup->ChildClearObj();  // neither the minute nor the missing button of the message before are its own
  // Compared before the title is moved away in the next line.
  bool isFault = title == NoticeTitle();
  popup->SetTitle(std::move(title));
  popup->SetMsg(std::move(message));
  popup->SetEvent(std::move(CloseBtn));
  // Has to follow SetEvent, whose ShowBtn(false) switches the label on again.
  if (popup->LBUid && !isFault) popup->LBUid->node().setActive(false);  // nor about good news
  if (AutoAction) popup->StartAutoAction();
  return popup;
}

/// A bare message says that something does not work; what brings good news has a title of its own.
QX_NoticePanel* QX_NoticePanel::ViewPopupPanel(std::string message, Act CloseBtn) {
  Resource::LoadAudioClip(SoundEnum::UI_REFUSED, true);
  return ViewPopupPanel(NoticeTitle(), std::move(message), std::move(CloseBtn));
}
QX_NoticePanel* QX_NoticePanel::ViewPopupPanel(Text message, Act CloseBtn) {
  return ViewPopupPanel(textOf(message), std::move(CloseBtn));
}
QX_NoticePanel* QX_NoticePanel::ViewPopupPanel(Text title, Text message, Act CloseBtn) {
  return ViewPopupPanel(textOf(title), textOf(message), std::move(CloseBtn));
}
QX_NoticePanel* QX_NoticePanel::ViewPopupPanelCooldTime(Text message) {
  return ViewPopupPanel(NoticeTitle(), textOf(message), {}, false, UI_PANEL::QX_ADCOOLTIME_PANEL);
}

QX_NoticePanel* QX_NoticePanel::ViewPopupPanelBtn(std::string message, std::string btn2, Act OkBtn,
                                                  std::string iconSpriteName, Act CloseBtn, std::string title) {
  // Opened as a plain message first; the button comes afterwards, since SetEvent on the way hides
  // it. When no popup is shown, both actions are dropped without running.
  QX_NoticePanel* popup = ViewPopupPanel(std::move(title), std::move(message), std::move(CloseBtn));
  if (popup) popup->AddNewBtnAction(std::move(btn2), std::move(OkBtn), std::move(iconSpriteName));
  return popup;
}
// The second string is ignored. CloseBtn stands before OkBtn here, the reverse of the overload
// with three arguments, and as both have the same type the compiler does not notice a swap.
QX_NoticePanel* QX_NoticePanel::ViewPopupPanel(std::string message, std::string, std::string OkBtnName, Act CloseBtn,
                                               Act OkBtn, std::string title, std::string iconSpriteName) {
  return ViewPopupPanelBtn(std::move(message), std::move(OkBtnName), std::move(OkBtn), std::move(iconSpriteName),
                           std::move(CloseBtn), std::move(title));
}
QX_NoticePanel* QX_NoticePanel::ViewPopupPanelBtn(Text message, Text btn2, Text title, Act OkBtn,
                                                  std::string iconSpriteName, Act CloseBtn) {
  return ViewPopupPanelBtn(textOf(message), textOf(btn2), std::move(OkBtn), std::move(iconSpriteName),
                           std::move(CloseBtn), textOf(title));
}
QX_NoticePanel* QX_NoticePanel::ViewPopupPanel(std::string message, Act OkBtn, Act CloseBtn) {
  return ViewPopupPanelBtn(std::move(message), textOf(Text::UI_ETC_093), std::move(OkBtn), {}, std::move(CloseBtn),
                           NoticeTitle());
}

void QX_NoticePanel::AskToPay(std::string title, std::string message, REWARD_TYPE currency, std::string price,
                              Act pay) {
  if (auto* popup = ViewPopupPanelBtn(std::move(message), "", std::move(pay), {}, {}, std::move(title)))
    popup->Btn_Confirm->SetPrice(currency, std::move(price));
}

QX_NoticePanel* QX_NoticePanel::ViewFatalPopup(std::string message, Act CloseBtn) {
  QX_NoticePanel* popup = ViewPopupPanel(std::move(message), std::move(CloseBtn));
  // Only now, because ViewPopupPanel clears the flag through ChildClearObj. If another fatal
  // message shows, popup is null and that one stays as it is.
  if (popup) popup->SetFatal();
  return popup;
}
QX_NoticePanel* QX_NoticePanel::ViewFatalPopup(Text message, Act CloseBtn) {
  return ViewFatalPopup(textOf(message), std::move(CloseBtn));
}

bool QX_NoticePanel::IsGameOver() {
  // Looks only at the panel with the ordinary popup id; one opened under another id does not
  // count.
  auto* open = UICtrl::Inst ? UICtrl::Inst->GetComponetPanel<QX_NoticePanel>(UI_PANEL::QX_POPUP_PANEL) : nullptr;
  return open && open->isFatal;
}

QX_NoticePanel* QX_NoticePanel::ViewRestartPopup(std::string message) {
  QX_NoticePanel* popup = ViewFatalPopup(std::move(message), [] { GameManager::Inst->RestartLogoScene(); });
  // Lets SilentEndPanel close it when the game restarts by another way, as its wish is then
  // fulfilled.
  if (popup) popup->wantsRestart = true;
  return popup;
}
QX_NoticePanel* QX_NoticePanel::ViewRestartPopup(Text message) { return ViewRestartPopup(textOf(message)); }

// --- what it shows ---------------------------------------------------------------------------------------------------

void QX_NoticePanel::SetTitle(std::string title) {
  if (Title_Label) Title_Label->setText(textOf(title));
}

void QX_NoticePanel::SetMsg(std::string message) {
  LB_Text01->setText(textOf(message));
  ShowStart();
  if (!LBUid) return;
  // What the support asks for.
  std::string_view branch = FirebaseManager::Branch();
  // Signed in, the label names the user. Before that it shows the version, followed by the first
  // letter of the branch if there is one: version 1.4 on branch "test" gives "1.4 t". The check
  // for an empty branch keeps branch[0] valid.
  if (Account::Inst)
    LBUid->setText(fmt::format("{} {}", textOf(Text::UI_ETC_024), Account::Inst->UID()));
  else if (branch.empty())
    LBUid->setText(world().device().version());
  else
    LBUid->setText(fmt::format("{} {}", world().device().version(), branch[0]));
}

/// A message that fits stands in the middle.
void QX_NoticePanel::ShowStart() {
  if (!scrollView) return;
  // The pivot depends on the height of the text, so this has to run again after each change of the
  // text or of the room for it.
  scrollView->contentPivot = LB_Text01->height() > scrollView->height() ? Place::top : Place::centre;
  scrollView->resetPosition();
}

void QX_NoticePanel::ShowBtn(bool on) {
  Btn_Confirm->node().setActive(on);
  if (LBUid) LBUid->node().setActive(!on);  // nobody asks the support about a question
  if (!ScrollParent || !ScrollParent->anchored()) return;
  // By default the lower edge moves from 15 to 165, which leaves 150 more for the button.
  ScrollParent->anchors().bottom.offset = on ? bottomAboveButton : bottomOfMessage;
  applyAnchors(ScrollParent->node());
  ShowStart();
}

void QX_NoticePanel::SetEvent(Act CloseBtn) {
  CloseAction = std::move(CloseBtn);
  // Also turns a question back into a message, so AddNewBtnAction must be called after SetEvent
  // and not before it.
  ShowBtn(false);
}

void QX_NoticePanel::AddNewBtnAction(std::string label, Act OkBtn, std::string iconSpriteName) {
  Btn_Confirm->SetTopLabel(std::string());
  ShowBtn(true);
  Btn_Confirm->SetIconText(std::move(iconSpriteName), textOf(label));
  Btn_Confirm->SetEventDelegate([this] { ConfirmBtn(); });
  NEWAction = std::move(OkBtn);
}

// Unlike AddNewBtnAction it neither shows the button nor sets its delegate, and it leaves
// CloseAction alone.
void QX_NoticePanel::Initialze(Text title, Text text, Act OkBtn) {
  SetTitle(textOf(title));
  SetMsg(textOf(text));
  NEWAction = std::move(OkBtn);
}

void QX_NoticePanel::DisableCloseBtn() {
  if (closeBtn) closeBtn->setActive(false);
}

void QX_NoticePanel::StartAutoAction() {
  // A second call starts the minute anew instead of leaving two routines running.
  autoClose.stop();
  autoClose = start(AutoClose());
}

void QX_NoticePanel::InitChild(const PanelData&) { start(LayOut()); }

/// Once more when everything has taken its size.
Routine QX_NoticePanel::LayOut() {
  co_await seconds(0.1);
  Btn_Confirm->SetRepositionNow();
  ShowStart();
}

Routine QX_NoticePanel::AutoClose() {
  co_await seconds(autoCloseSeconds);
  // The same way as the close button, so CloseAction runs here too.
  EndPanel();
}

// --- closing ---------------------------------------------------------------------------------------------------------

void QX_NoticePanel::ChildClearObj() {
  autoClose.stop();
  isFatal = wantsRestart = false;
  if (closeBtn) closeBtn->setActive(true);
}

void QX_NoticePanel::Close(Act& action) {
  // `action` refers to one of the two members cleared below, so it is moved out first. It runs
  // last and from a local: it may call ViewPopupPanel, which fills the same members for the next
  // message, and nothing here may clear them after that.
  Act taken = std::exchange(action, nullptr);
  CloseAction = NEWAction = nullptr;
  BasePanel::EndPanel();
  if (taken) taken();
}

void QX_NoticePanel::EndPanel() { Close(CloseAction); }
void QX_NoticePanel::ConfirmBtn() { Close(NEWAction); }

void QX_NoticePanel::SilentEndPanel(bool returnLogo) {
  // An ordinary message goes in any case, a fatal one stays, and one that wants a restart goes
  // only when returnLogo is true. Whatever goes this way drops its actions without running them.
  if (isFatal && !(wantsRestart && returnLogo)) return;
  CloseAction = NEWAction = nullptr;
  BasePanel::SilentEndPanel(returnLogo);
}
