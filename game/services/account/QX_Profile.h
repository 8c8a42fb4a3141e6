#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/events/GameEventHandler.h"

/// Who the player is: face, name, level, and his guild if he has one. The account's screen shows all of it, the main
/// screen (UI/Main/Profile) leaves the guild out.
class QX_Profile : public GameEventHandler {
 public:
  void ChildUpdateAllInfo() override;
  void HandleGameEvent(GameEvent& ge) override;
  std::vector<GameEventType> EventList() override;

 private:
  void ShowName();
  void ShowLevel();
  void ShowGuild();

  LINK(Sprite, iCon);
  LINK(Label, LV_Num);
  LINK(Label, NickName);
  LINK(Node, nomalNameObj);
  LINK(Node, ExpGuage);  ///< grows along x
  LINK_OPTIONAL(Label, ExpLabel);
  // In place of the plain name for members of a guild.
  LINK_OPTIONAL(Node, guildNameObj);
  LINK_OPTIONAL(Label, GuildLV_Num);
  LINK_OPTIONAL(Label, GuildNickName);
  LINK_OPTIONAL(Label, guildName);
};
