#pragma once
#include <optional>

#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/hud/QX_AssetPanelContent.h"

namespace Excel {
struct GuildBattle;
}

/// The way to the guild that fought best in the last season of the guild raid. On the main stage only.
class QX_AssetPanelLeftTop : public QX_AssetPanelContent {
 public:
  void OnClickMagazine();
  CLICK(QX_AssetPanelLeftTop, OnClickMagazine);

  std::vector<GameEventType> ChildEventList(std::vector<GameEventType> list) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void enabled() override;
  void update() override;

 private:
  Routine UpdateTopRankLastSeasonGuild();
  void ShowMagazine();

  LINK(Node, magazineButton);
  LINK(Node, magazineNoti);  ///< its news hold a gift

  // Kept until another season has closed.
  std::optional<CurrentGuildRaidData> topRankLastSeasonGuild;
  GuildControl::GuildInfo topRankGuildInfo;
  const Excel::GuildBattle* beforGuildRaidSeasonInfo = nullptr;
  std::int64_t lastLook = 0;
};
