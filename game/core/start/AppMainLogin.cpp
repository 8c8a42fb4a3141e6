/*
 * Takes the player from the login buttons to a loaded account and then to the main scene. A button
 * starts SignIn, whose callbacks only fill a shared Outcome; update() finds it, then either starts
 * LoadAccount or shows the buttons again. A user who is still signed in enters the same path with
 * an Outcome that is already successful. The start button appears when the character's status
 * event arrives, and maintenance can stop all of this by setting the state to idle.
 */
#include "game/core/start/AppMainLogin.h"

#include "engine/cloud/Errors.h"
#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/account/cloud/FacebookManager.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/LeftLogin.h"
#include "game/account/notices/GroupCloud.h"
#include "game/account/notices/MaintenanceNotifi.h"
#include "game/core/GameManager.h"
#include "game/core/text/FormatText.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/SmallConnectPanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(AppMainLogin);

using Excel::LanguageEnum;

void AppMainLogin::created() {
  BottomAnchor->setActive(true);
  for (auto& button : {GuestLogin, GooglePlayLogin, FBLogin}) button->setActive(true);
  for (auto& button : {GameCenterLogin, EmailLogin, touchToStartBtn}) button->setActive(false);
  table->reposition();
  // During maintenance the event subscription is not opened and no signed-in user is taken
  // further.
  if (isMaintenanceTime()) return;
  hears.Open();
  if (!FirebaseManager::Inst->user) {
    // Who has only had a look has nothing to miss, and is forgotten within a day.
    if (FirebaseManager::Inst->TakeForgotten() && HasPlayedHere()) QX_NoticePanel::ViewPopupPanel("GROUP_FORGOTTEN");
    return;
  }
  BottomAnchor->setActive(false);
  // With a finished Outcome in place, the next update() loads the account just as after a fresh
  // sign-in.
  outcome = std::make_shared<Outcome>(Outcome{true, true, {}});
  state = State::Login_End;
}

void AppMainLogin::destroyed() { hears.Close(); }

// --- signing in ------------------------------------------------------------------------------------------------------

void AppMainLogin::SignIn(const std::function<void(NextAction, ErrorAction)>& begin) {
  SmallConnectPanel::ShowSmallConnectingPanel();
  state = State::Login_Start;
  BottomAnchor->setActive(false);
  // Each attempt gets its own Outcome, and the callbacks hold that one instead of this component.
  // A late answer to an earlier attempt therefore cannot end the present one, and an answer after
  // the scene has closed touches nothing of it.
  outcome = std::make_shared<Outcome>();
  begin([told = outcome] { *told = {true, true, {}}; },
        [told = outcome](std::string error) { *told = {true, false, std::move(error)}; });
}

void AppMainLogin::OnClick_GuestLogin() {
  SignIn([](NextAction next, ErrorAction error) { FirebaseManager::Inst->isGuestLogin(next, error); });
}

void AppMainLogin::OnClick_GooglePlayLogin() {
  SignIn([](NextAction next, ErrorAction error) { FirebaseManager::Inst->isGooglePlayGameLogin(next, error); });
}

void AppMainLogin::OnClick_FacebookLogin() {
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_FacebookPanel);
  if (auto* question = UICtrl::Inst->GetComponetPanel<QX_NoticePanel>(UI_PANEL::QX_FacebookPanel))
    question->Initialze(LanguageEnum::FacebookAlertPopupTitle, LanguageEnum::FacebookAlertPopupText,
                        [self = Ref<AppMainLogin>(this)] {
                          if (self) self->FBLoginInside();
                        });
}

void AppMainLogin::FBLoginInside() {
  SignIn([](NextAction next, ErrorAction error) {
    FacebookManager::Inst->SetCallbackAction(next, error);
    FacebookManager::Inst->Login(false);
  });
}

void AppMainLogin::OnClick_GameCenterLogin() {
  auto go = [self = Ref<AppMainLogin>(this)] {
    if (self) self->AppleLoginInside();
  };
  QX_NoticePanel::ViewPopupPanel(LocalizationUI::GetUiText(LanguageEnum::IOSAccountErrorPopupText), go, {});
}

void AppMainLogin::AppleLoginInside() {
  SignIn([](NextAction next, ErrorAction error) { FirebaseManager::Inst->isGameCenterLogin(next, error); });
}

/// Nobody signs in by e-mail yet; no build shows the button.
void AppMainLogin::OnClick_LoginBtn() { QX_NoticePanel::ViewPopupPanel(LanguageEnum::FIREBASE_01); }

/// What the service says is for the log: the player reads it in his language. Whoever has left by himself knows why.
void AppMainLogin::SignInFailed(const std::string& error) {
  log::warning("nobody has signed in: {}", error);
  SmallConnectPanel::EndSmallConnectingPanel();
  if (!HasLeftLogin(error)) QX_NoticePanel::ViewPopupPanel(LanguageEnum::FIREBASE_04);
  BottomAnchor->setActive(true);
}

// --- the account -----------------------------------------------------------------------------------------------------

void AppMainLogin::update() {
  // Login_Start implies that `outcome` is set: SignIn sets both, and maintenance clears both.
  if (state == State::Login_Start && outcome->come) state = State::Login_End;
  if (state == State::Login_End) {
    // Taking the Outcome out and leaving Login_End at once makes sure that one answer is handled
    // once, although update() runs again while the account loads.
    auto ended = std::exchange(outcome, nullptr);
    state = ended->success ? State::CallUserDB : State::idle;
    if (ended->success)
      LoadAccount().forget();
    else
      SignInFailed(ended->ErrorCode);
  } else if (state == State::CallUserDB && Account::isSetInst()) {
    state = State::CreateUserState;
  }
}

/// What ends the load without an error has told the player by itself.
Task<> AppMainLogin::LoadAccount() {
  try {
    co_await FirebaseManager::Inst->GetUserDB();
  } catch (const std::exception& error) {
    log::warning("the account cannot be loaded: {}", error.what());
    // The wait may have outlived the component, so this comes before any use of its members. An
    // account that is set in spite of the error needs no message.
    if (gone() || Account::isSetInst()) co_return;
    SmallConnectPanel::EndSmallConnectingPanel();
    // An Unreadable error is kept apart even if it is also an Unavailable: a restart can help
    // against a lost connection, but not against data that cannot be read.
    bool unreachable =
        dynamic_cast<const cloud::Unavailable*>(&error) && !dynamic_cast<const cloud::Unreadable*>(&error);
    if (unreachable)
      QX_NoticePanel::ViewRestartPopup(LanguageEnum::NetworkErrorPopup_001);
    else
      TellUnreadable();
  }
}

/// Trying again would not help: the player needs the support, or another account.
void AppMainLogin::TellUnreadable() {
  auto* popup = QX_NoticePanel::ViewRestartPopup(
      FormatText(LocalizationUI::GetUiText("ACCOUNT_UNREADABLE"), FirebaseManager::Inst->UserUid()));
  if (popup)
    popup->AddNewBtnAction(LocalizationUI::GetUiText("LogOutTitle"),
                           [] {
                             // The logout comes before the restart, since created() sends a user
                             // who is still signed in straight back to loading the same account.
                             FirebaseManager::Inst->UserLogOut();
                             GameManager::Inst->RestartLogoScene();
                           },
                           {});
}

void AppMainLogin::EVENTHANDLE_CONTROL(GameEvent& ge) {
  // The maintenance check stands first and has effects of its own, so an event of any type can
  // stop the login, not just the one that shows the start button.
  if (isMaintenanceTime() || ge != GameEventType::CHARACTER_STATUS_UPDATE) return;
  SmallConnectPanel::EndSmallConnectingPanel();
  touchToStartBtn->setActive(true);
}

bool AppMainLogin::isMaintenanceTime() {
  // The player is back and looks; without an account nothing can have changed behind the game's back.
  if (!Account::isSetInst()) MaintenanceNotifi::ResetPause();
  if (!MaintenanceNotifi::isMainTenanceTime()) return false;
  // The first call during maintenance does the work below and ends the session; later ones only
  // answer true, so the player is not told again with each event.
  if (std::exchange(isOnMainTenancePopup, true)) return true;
  // update() does not look at `outcome` while idle, so it can be dropped here. A sign-in still
  // under way then writes into an object that nobody reads.
  state = State::idle;
  outcome = nullptr;
  BottomAnchor->setActive(false);
  touchToStartBtn->setActive(false);
  SmallConnectPanel::EndSmallConnectingPanel();
  FirebaseManager::Inst->EndSession(MaintenanceNotifi::MaintenancString());
  return true;
}

/// The stats of an account may come before it is ready to be saved.
void AppMainLogin::OnClickGameStart() {
  // The button can be pressed only after the status event, but that alone does not prove that
  // there is an account; without one the press does nothing.
  if (Account::isSetInst()) GameManager::Inst->LoadMainScene();
}
