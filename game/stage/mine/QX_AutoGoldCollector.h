#pragma once
#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/events/GameEventHandler.h"

/// The mine on the main screen: it fills in some hours, gives diamonds at a tap and begins anew. Only who has the turbo
/// for ever sees it.
class QX_AutoGoldCollector : public GameEventHandler {
 public:
  void OnClickReceiveBtn();
  CLICK(QX_AutoGoldCollector, OnClickReceiveBtn);

  void created() override { PlayQuestType->play("idle.idle"); }
  void update() override;
  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent&) override { ShowIfOwned(); }
  void ChildUpdateAllInfo() override;

 private:
  void ShowIfOwned();
  void Refresh();

  std::int64_t shownSeconds = -1;  // until it is full
  LINK(Node, GuageSprite);
  LINK(Label, QuestName);
  LINK(Label, QuestProgress);
  LINK(Sprite, RewardSprite);
  LINK(Sprite, RewardSpriteShadow);
  LINK(Label, ItemCount);
  LINK(Animator, PlayQuestType);
  LINK(Sprite, Bg_C);
  SETTING(Color, CompleteColor_Top, (Color{241 / 255.f, 248 / 255.f, 64 / 255.f, 1}));
  SETTING(Color, CompleteColor_Bottom, (Color{1, 78 / 255.f, 0, 1}));
  SETTING(Color, NotmalColor_Top, (Color{73 / 255.f, 82 / 255.f, 110 / 255.f, 1}));
  SETTING(Color, NotmalColor_Bottom, (Color{34 / 255.f, 43 / 255.f, 61 / 255.f, 1}));
};
