#pragma once
#include "game/ui/BasePanel.h"

namespace Excel {
enum class LanguageEnum : int;
}

/// What the player has over the field of a mode: each puts its own widgets on it. This is the way out: asked for, or
/// after a lost connection.
class BattleDisplay : public BasePanel {
 public:
  /// Asks first, and the battle waits. Nothing once it is over.
  void OnclickEndPanel();
  CLICK(BattleDisplay, OnclickEndPanel);
  bool BackButtonControl() override { return OnclickEndPanel(), true; }
  bool isTerminated() const override { return true; }
  void InitChild(const PanelData& data) override;
  void update() override;

 protected:
  struct Question {
    Excel::LanguageEnum message, title;
  };
  virtual Question LeaveQuestion() const = 0;
  virtual void Leave();               ///< the battle counts for nothing
  virtual void ConnectionIsBack() {}  ///< right before the battle is left for that

 private:
  bool isAsking = false, isDisconnectMoveLobby = false;
};
