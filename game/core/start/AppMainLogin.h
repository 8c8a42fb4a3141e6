#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/widgets/controls/Arrangement.h"
#include "game/core/Prelude.h"
#include "game/core/events/Hearings.h"

/// The login screen, over the title: the ways to sign in, the load of the account, and the button into the game. Who
/// signed in before sees no buttons.
class AppMainLogin : public Component {
 public:
  enum class State : int {
    idle = 0,
    Login_Start = 1,      ///< a sign-in runs
    Login_End = 2,        ///< it has ended; the next frame acts on it
    CallUserDB = 3,       ///< the account is loaded or made
    CreateUserState = 4,  ///< it is ready
  };
  State state = State::idle;

  void OnClick_GuestLogin();
  void OnClick_GooglePlayLogin();
  void OnClick_FacebookLogin();
  void OnClick_GameCenterLogin();
  void OnClick_LoginBtn();
  void OnClickGameStart();
  CLICK(AppMainLogin, OnClick_GuestLogin);
  CLICK(AppMainLogin, OnClick_GooglePlayLogin);
  CLICK(AppMainLogin, OnClick_FacebookLogin);
  CLICK(AppMainLogin, OnClick_GameCenterLogin);
  CLICK(AppMainLogin, OnClick_LoginBtn);
  CLICK(AppMainLogin, OnClickGameStart);

  void created() override;
  void update() override;
  void destroyed() override;

 private:
  /// How a sign-in ended. The actions that report it may outlive the screen, and only write here.
  struct Outcome {
    bool come = false, success = false;
    std::string ErrorCode;
  };
  using NextAction = std::function<void()>;
  using ErrorAction = std::function<void(std::string)>;

  void SignIn(const std::function<void(NextAction, ErrorAction)>& start);
  void FBLoginInside();
  void AppleLoginInside();
  void SignInFailed(const std::string& error);
  Task<> LoadAccount();
  void TellUnreadable();
  bool isMaintenanceTime();  ///< it is, and the player was told: nothing goes on
  void EVENTHANDLE_CONTROL(GameEvent& ge);
  Hearings hears{{GameEventType::ASSETPANEL_NOTIFI_Maintenance, {this, &AppMainLogin::EVENTHANDLE_CONTROL}},
                 {GameEventType::CHARACTER_STATUS_UPDATE, {this, &AppMainLogin::EVENTHANDLE_CONTROL}}};

  LINK(Node, BottomAnchor);
  LINK(Node, GuestLogin);
  LINK(Node, GooglePlayLogin);
  LINK(Node, FBLogin);
  LINK(Node, GameCenterLogin);
  LINK(Node, EmailLogin);
  LINK(Node, touchToStartBtn);
  LINK(Arrangement, table);

  std::shared_ptr<Outcome> outcome;  // of the sign-in that runs; none when its end no longer counts
  bool isOnMainTenancePopup = false;
};
