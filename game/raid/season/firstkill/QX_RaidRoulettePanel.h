#pragma once
#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/raid/season/firstkill/RaidInfoNotifi.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// The wheel of whoever was the first in the world to kill a season's last boss. He may turn it some times within a
/// day, and where it stopped last counts. It closes by a choice or by the clock, and not by the back key.
class QX_RaidRoulettePanel : public BasePanel {
 public:
  /// Opens it, if this player has a prize to turn for. Called whenever a stage begins.
  static void ViewRoulettePanel();

  /// Puts the prizes around the wheel; the one at the pointer is won. `firstSet`: only to be looked at.
  void SetRouletteChangeImg(bool firstSet);
  void PlayRoulette();
  void EndInvokeAni(const std::string& stateName);
  void ConfirmReward();

  void InitChild(const PanelData& data) override;
  void update() override;
  void EndPanel() override;
  bool isTerminated() const override { return true; }
  bool BackButtonControl() override { return true; }

 private:
  void ShowSpins();

  LINK(Animator, ani);
  LINK(ConfirmBtnControl, ReLoadBtn);
  LINK(ConfirmBtnControl, ConfirmBtn);
  LINKS(Sprite, RewardSprite);  ///< the first one is where the wheel stops
  LINK(Label, RemainTime);
  LINK(Label, prizeLabel);  ///< what the last stop has brought

  std::shared_ptr<RaidInfoNotifi> news;  // what came later is somebody else's
  int RouleetSpinCount = 0, RouleetSpinMaxCount = 0;
  int SendListItem = -1;  // the row at the pointer
};

/// On the wheel: the clips of a spin call it once the pictures are too fast to be read.
class QX_RaidRouletteEvent : public Component {
 public:
  void SetRouletteChangeImg() { Parent->SetRouletteChangeImg(false); }
  CLICK(QX_RaidRouletteEvent, SetRouletteChangeImg);

 private:
  OWNER(QX_RaidRoulettePanel, Parent);
};
