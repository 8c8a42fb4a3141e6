#pragma once
#include <string>

#include "game/core/Prelude.h"

/// Posts a message a moment after it is shown, once for each showing.
class TutorialSender : public Component {
 public:
  void enabled() override;
  void disabled() override { isEnableCall = false; }

 protected:
  virtual void Send() = 0;

 private:
  Routine SendSoon();
  bool isEnableCall = false;
};

class TutorialEventSender : public TutorialSender {
  void Send() override;
  SETTING(std::string, sendMessage, "");
};

/// Lets the list of weapons scroll to one that every new player can have, and frame it.
class TutorialMessageSender : public TutorialSender {
  void Send() override;
};
