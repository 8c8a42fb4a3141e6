#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/guild/GuildScreens.h"

/// Over the guild's screen, once after a season that the player's guild has won in its area.
class QX_GuildAchieve : public Component {
 public:
  /// Shows the card when it is due. The results come with the main screen's news.
  void ShowWhenDue();
  void OnClick_BackGround();  ///< not before it could be read
  CLICK(QX_GuildAchieve, OnClick_BackGround);

 private:
  LINK(Label, TitleLabel);
  LINK(Label, DescLabel);
  LINK(GuildFlagView, Flag);
  LINK(Sprite, RaidAreaSpr);
  std::int64_t _viewOpenTimeSec = 0;
};
