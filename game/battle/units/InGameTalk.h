#pragma once
#include <string>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"

class GameUnit;

/// Buttons over the battle: bubbles hang below them, or nobody could read them.
class TalkObstacle : public Component {
 public:
  void enabled() override;
  void disabled() override;
};

/// What a unit says, in a bubble beside its mouth.
class InGameTalk : public Component {
 public:
  /// Another message takes the place of the one before. `reverse`: the bubble hangs to the left. It hangs to the other
  /// side where it would leave the screen.
  void ShowMessage(float dialogueTime, std::string inMessage, GameUnit& speaker, bool reverse);
  void update() override;
  /// While this node shows, nobody in the battle has a bubble: somebody speaks before it, and they would hang behind
  /// him.
  static void ListenTo(Node& speaker);
  static bool AllListen();

 private:
  void Hang(bool toTheLeft);
  bool LeavesScreen() const;
  void SetPosition();
  void KeepClear();
  void ReleaseObject();

  LINK(Sprite, bubble);
  LINK(Label, LabelBubble);
  LINK(Sprite, tail);
  SETTING(float, widest, 264);  ///< a longer text breaks
  SETTING(Vec2, padding, (Vec2{30, 22}));

  float left = 0;  // seconds
  Ref<GameUnit> CurrentUnit;
};
