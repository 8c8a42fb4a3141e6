/*
 * Declares the panel on which a number of tickets is chosen for one hero and then spent; the
 * chosen number and the hero's ID are all it remembers.
 */
#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Button.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ButtonPress.h"
#include "game/ui/parts/ConfirmBtnControl.h"

class Character;

/// Tickets raise a hero by whole levels, also beyond those that wait for the others.
class QX_TicketLevelUp_Characters : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;  ///< the hero
  bool ignoreVolumeDown() const override { return true; }
  void created() override;

  void OnClickMin();
  CLICK(QX_TicketLevelUp_Characters, OnClickMin);
  void OnClickMax();
  CLICK(QX_TicketLevelUp_Characters, OnClickMax);

 private:
  // Null when the account lacks the hero or he has no Tag.
  Character* Hero() const;
  bool CanUseMoreTicket(const Character& hero) const;
  void Step(int by);
  void RefreshUI();
  void OnClickConfirmBtn();

  LINK(Sprite, portraitSprite);
  LINK(Label, prevLevelLb);
  LINK(Label, nextLevelLb);
  LINK(Label, useTicketLb);
  LINK(ConfirmBtnControl, confirmBtn);
  LINK(ButtonPress, minusButton);
  LINK(ButtonPress, plusButton);
  LINK(Widget, minusSprite);
  LINK(Widget, plusSprite);
  // At least 1 while the player chooses; confirming sets it to 0 for a moment to count again.
  int useTicketCount = 1;
  int character = 0;
};
