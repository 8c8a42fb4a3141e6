#pragma once
#include "game/core/events/Hearings.h"
#include "game/kingdom/QX_CKSlot.h"

/// The same for the ladder of a week, which has no tab today. The one reward that is sure stands apart from the others.
class QX_CKSlot_Weekly : public QX_CKSlot {
 public:
  void enabled() override { hears.Open(); }
  void disabled() override { hears.Close(); }

 private:
  void CK_UPDATE_SCROLL_STAGE(GameEvent& ge);

  SETTING(Vec3, ConfirRewardPos, (Vec3{-200, -15.4f, 0}));
  Excel::KingdomRewards ckRewards;
  Ref<QX_CKSlotItem> sure;
  Hearings hears{{GameEventType::CK_UPDATE_SCROLL_STAGE, {this, &QX_CKSlot_Weekly::CK_UPDATE_SCROLL_STAGE}}};
};
