#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Widget.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/core/Prelude.h"
#include "game/core/events/Hearings.h"
#include "game/guild/GuildScreens.h"

/// A title and what stands beside it.
class GuildStatusText : public Component {
 public:
  void SetText(std::string t, std::string d) { title->setText(std::move(t)), desc->setText(std::move(d)); }

 private:
  LINK(Label, title);
  LINK(Label, desc);
};

/// Lies unseen over the guild's flag. A tap tells for a while what the guild has learned for its members.
class QX_GuildFlagBtn : public Component {
 public:
  void OnBtnClick();
  void OnClickShop();
  CLICK(QX_GuildFlagBtn, OnBtnClick);
  CLICK(QX_GuildFlagBtn, OnClickShop);

  void enabled() override { hears.Open(); }
  void disabled() override { hears.Close(); }
  void firstUpdate() override;
  void update() override;
  void destroyed() override { texts.Clear(); }

 private:
  void Move(GameEvent& ge);

  LINK(Node, button);
  LINK(Node, bubbleObj);
  LINK(Widget, frame);
  SETTING(float, FrameRoom, 112);  ///< of the bubble, for all but its lines
  LINK(Label, guildTitle);
  LINK(Grid, grid);
  LINK(GuildStatusText, origin);
  GuildRows<GuildStatusText> texts;
  std::int64_t bubbleOffTime = 0;  // on the game clock; 0: it is closed
  Hearings hears{{GameEventType::Move_GuildFlag_Btn, {this, &QX_GuildFlagBtn::Move}}};
};
