#pragma once
#include <string>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/ui/lists/RWUIWrapContentWraper.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// What the rows of achievements and of daily quests share: a title, a gauge, the reward and the button that claims it.
/// Reports may come by the hundred, so a row is drawn anew once a frame at most.
class QuestRow : public RWUIContents {
 public:
  void HandleGameEvent(GameEvent&) override { isStale = true; }
  void update() override {
    if (std::exchange(isStale, false)) Draw();
  }

 protected:
  virtual void Draw() = 0;
  virtual void OnClick_Confirm() = 0;
  void ShowProgress(int value, int target);
  void ShowButton(bool canClaim, bool isDone, std::string band);

  static constexpr Color baseColor{0.113725f, 0.164706f, 0.321569f, 1}, TopColor{0.262745f, 0.454902f, 0.831373f, 1};
  LINK(Sprite, BGSprite);
  LINK(QX_RewardItemView, mainItemView);
  LINK(Label, AchiInfo);
  LINK(Sprite, AchiGuage);
  LINK(Label, AchiLabel);
  LINK(ConfirmBtnControl, ConfirmBtn);
  LINK(Node, EffectObj);  ///< there is still something to win
  LINK(Node, Shine);      ///< it can be taken now

 private:
  bool isStale = false;
};
