#pragma once
#include <functional>
#include <string>

#include "engine/motion/Tween.h"
#include "engine/puppets/Puppet.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"

/// The title screen: the game's name, the gauge of the loading, and the choice of the server. It stays below the login
/// screen until the game begins.
class AppMainTitle : public Component {
 public:
  static inline std::string ErrorMsg;  ///< the status line: which step of the loading runs

  /// 0 to 5: 1 the load begins, 3 to 4 the sheets are checked, 4 to 5 the tables are built.
  void SetProcess(float now);

  /// Lets the player choose a server, or takes the one of last time. The action opens the login; it runs only when the
  /// game may be played there with this version.
  void InitFirebaseFetchRemote(std::function<void()> callbackNextMove);
  void OnCallbackChoseServer(int serverNumber);

  void OnClick_TabToStart();
  void OnClick_ServerPopup();
  void AniChangeTopAnchorDepth();  ///< what stands at the upper edge lies below popups from now on
  CLICK(AppMainTitle, OnClick_TabToStart);
  CLICK(AppMainTitle, OnClick_ServerPopup);
  CLICK(AppMainTitle, AniChangeTopAnchorDepth);

  void created() override;
  void firstUpdate() override;
  void update() override;

 private:
  static int DefaultServer();
  Task<bool> FetchServer(int serverNumber);
  Task<> GoStraightOn(int serverNumber);
  Task<> ChooseServer(int serverNumber);

  LINK(Sprite, SPGauge);
  LINK(Node, GOGaugeBar);
  LINK(Label, LBProcess);
  LINK(Label, LBLoading);
  LINK(Label, ErrorInfoLabel);
  LINK(Label, LBVersion);
  LINK(Label, rescueLb);
  LINK(TweenAlpha, rescueTween);
  LINK(Node, GOTabToStart);
  LINK(Node, GOServerMenu);
  LINK(Label, ServerNoLable);
  LINK(Label, ServerNameLable);
  LINK(Node, ServerNewIcon);
  LINK(engine::Panel, TopAnchorControl);
  LINK(Puppet, aniMgr);

  std::function<void()> tabToStart;
  int _selectServerNum = -1;  // none
  bool hasServer = false;     // the game may be played on the selected one
  int dot = 1, appearing = 0;
  float dotTime = 0;
};
