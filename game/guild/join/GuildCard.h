#pragma once
#include "engine/widgets/Label.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildScreens.h"

/// What a guild shows of itself, in a row or on a page. Each widget may be missing.
class GuildCard : public Component {
 public:
  void Show(const GuildControl::GuildInfo& guild);

 private:
  LINK_OPTIONAL(GuildFlagView, flag);
  LINK_OPTIONAL(Label, GuildLevelLabel);
  LINK_OPTIONAL(Label, GuildNameLabel);
  LINK_OPTIONAL(Label, GuildNoticeLabel);
  LINK_OPTIONAL(Label, MasterNameLabel);
  LINK_OPTIONAL(Label, MemberCountLabel);
  LINK_OPTIONAL(Label, ExpLabel);
  LINK_OPTIONAL(Node, gaugeSprite);  ///< grows with the experience within the level
  LINK_OPTIONAL(Label, JoinStageLabel);
  LINK_OPTIONAL(Label, JoinTypeLabel);
};

/// How a guild takes new members in.
std::string JoinTypeText(bool immediate);
