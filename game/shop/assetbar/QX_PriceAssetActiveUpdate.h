#pragma once
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/core/events/GameEventHandler.h"
#include "game/tables/REWARD_TYPE.h"

/// The gold and the karma on the main screen, or what else a page is paid with. Coins of the battlefield fly to its
/// icon, which leaps when they arrive:
///
///   auto* icon = GameObjectSubject::GetObjectSubject<Ref<Node>>(GameObjectType::GOLDICON_GET_POSITION, 0);
///   GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_DROPGOLD, int(REWARD_TYPE::GOLD));
class QX_PriceAssetActiveUpdate : public GameEventHandler {
 public:
  void SetAssetCount();
  void UpdateIconBuffAllow();  ///< the arrow shows while turbo raises what is earned
  void PlayGettingANi();

  void created() override;
  std::vector<GameEventType> EventList() override {
    return {GameEventType::ASSETPANEL_DROPGOLD, GameEventType::ASSETPANEL_TURBOMODE_ONOFF};
  }
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;
  void ChildUnregisterGameEvent() override { RemoveAssetEvent(); }

 private:
  Routine Leap();
  void ExplainLetters();

  LINK(Sprite, iconSprite);
  LINK(Label, iconLabel);
  LINK(Arrangement, tableReposition);
  LINK(TweenScale, tweenScale);
  LINK_OPTIONAL(Particles, particle);
  LINK_OPTIONAL(Node, Icon_Up);
  SETTING_AS(REWARD_TYPE, aSSET, "currency", REWARD_TYPE::NONE);
  RoutineHandle playCor;
};
