#pragma once
// The login of the social network. It only hands what it gets to the cloud manager.
#include <functional>
#include <string>

#include "engine/cloud/Auth.h"
#include "game/core/Prelude.h"

class FacebookManager : public Component {
 public:
  static inline Ref<FacebookManager> Inst;

  /// For the next login. The live component keeps them, whichever is asked.
  void SetCallbackAction(std::function<void()> next, std::function<void(std::string)> error);
  /// Starts the login; its result signs in, or links to the present user. Without a connection nothing happens at all:
  /// the network-lost screen takes over.
  void Login(bool isLink);

  void created() override;

 private:
  Task<> CallLogin(bool isLink);

  std::function<void()> nextAction;
  std::function<void(std::string)> errorAction;
};
