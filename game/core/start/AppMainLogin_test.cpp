/*
 * Opens the login screen from a small template over a test cloud. Nobody may enter the battle
 * while the account is still loading, and a damaged account must show another message than a
 * failed read.
 */
#include "game/core/start/AppMainLogin.h"

#include <gtest/gtest.h>

#include "engine/templates/Templates.h"
#include "game/account/cloud/TestCloudGame.h"
#include "game/core/events/GameEventSubject.h"

namespace {

struct LoginScreen : testing::Test, TestCloudGame {
  AppMainLogin* open() {
    addTemplate("Login", R"(
<panel class="AppMainLogin">
  <node id="BottomAnchor"> <table id="table"/> </node>
  <node id="GuestLogin"/> <node id="GooglePlayLogin"/> <node id="FBLogin"/> <node id="GameCenterLogin"/> <node id="EmailLogin"/>
  <node id="touchToStartBtn"/>
</panel>)");
    return UICtrl::Inst->CreateResource<AppMainLogin>("Login");
  }
};

TEST_F(LoginScreen, NobodyEntersWithAnAccountThatIsNotReady) {
  signIn();
  // The held read keeps the screen in CallUserDB until release() lets it go, so the frames below
  // run while the load is still under way.
  faults->add({.call = "documents.get", .fault = cloud::Fault::hold});
  AppMainLogin* login = open();
  frames(5);
  EXPECT_EQ(login->state, AppMainLogin::State::CallUserDB);
  GameEventSubject::SendGameEvent(GameEventType::CHARACTER_STATUS_UPDATE);
  // The button is already showing here, so the click that follows has to be refused by the state
  // of the account and not by a hidden button.
  EXPECT_TRUE(login->node().child("touchToStartBtn")->active());
  login->OnClickGameStart();
  frames(2);
  EXPECT_NE(world.scene(), "MainBattle");

  faults->clear();
  faults->release();
  frames(20);
  EXPECT_EQ(login->state, AppMainLogin::State::CreateUserState);
  login->OnClickGameStart();
  frames(2);
  EXPECT_EQ(world.scene(), "MainBattle");
}

TEST_F(LoginScreen, AnAccountThatCannotBeReadIsNoLostConnection) {
  signIn();
  for (bool damaged : {true, false}) {
    // The first round stores a word where a number belongs. The second stores a sound number but
    // lets the read itself fail, so that only the cause differs.
    store(manager().Origin(), {{"accountLV", Map{{"exp", damaged ? "much" : "1"}}}});
    if (!damaged) faults->add({.call = "documents.get"});
    AppMainLogin* login = open();
    frames(20);
    EXPECT_EQ(popup(), damaged ? "ACCOUNT_UNREADABLE" : "NetworkErrorPopup_001");
    EXPECT_EQ(world.find("Btn_Confirm") != nullptr, damaged);  // to sign out
    UICtrl::Inst->GetComponetPanel(UI_PANEL::QX_POPUP_PANEL)->SilentEndPanel(true);
    login->node().destroy();
    frames();
  }
}

}  // namespace
