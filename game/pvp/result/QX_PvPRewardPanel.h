#pragma once
#include "game/raid/season/ranking/QX_RaidRewardPanel.h"

/// What the places of the arena earn: after each fight, and at the end of the week.
class QX_PvPRewardPanel : public PlaceRewardsPanel {
  Tiers TiersOf(const Excel::SheetList& sheets, bool ofWeek) const override;
};
