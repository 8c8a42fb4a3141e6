#pragma once
#include <vector>

#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/battle/view/BattleDisplay.h"
#include "game/ui/parts/Gauges.h"
#include "game/ui/parts/SmallWidgets.h"

class MainBattle_Infinity;

/// Over a fight in the infinity dungeon: who it is, the time, what is left of them all and of their barrier, and what
/// weighs on the heroes. That also comes as a banner while the monsters pose.
class QX_InfinityAssetPanel : public BattleDisplay {
 public:
  QX_InfinityAssetPanel() {
    EventTypeList = {GameEventType::UNIT_UPDATE_TOTAL_HP, GameEventType::UNIT_UPDATE_COUNT_BARRIER,
                     GameEventType::INFINITY_ENTER_PRODUCTION};
  }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void update() override;
  void OnDestroyed() override { debuffs.clear(); }

  void OnClick_ActiveBuffList();
  CLICK(QX_InfinityAssetPanel, OnClick_ActiveBuffList);

 protected:
  Question LeaveQuestion() const override;
  void Leave() override;

 private:
  void ShowDebuffs();
  void ShowWhomItHits();
  void ShowBarrier(int blows);

  LINK(Label, CKLevel);
  LINK(Label, CKName);
  LINK(Sprite, flagSprite);
  LINK(GuageEffectOn, guageEffect);
  LINK(Node, barrier);  ///< all that tells of it; gone on a tile without one
  LINK(GuageEffectOn, countBarrierGuageEffect);
  LINK(Sprite, shieldIconSprite);
  LINK(Sprite, limitTimeSlide);
  LINK(Label, LB_Time);
  LINK(Arrangement, debuffTable);
  LINK(Node, ActiveBuffObj);
  LINK(Label, ActiveBuffLabel);
  LINK(Animator, buffAnim);
  LINK(Label, buffLbCenter);
  LINK(Label, buffLbBubble);
  LINK(Sprite, buffCharacterSprite);
  LINKS(Sprite, hitFaces);  ///< of the team, whom a land's debuff hits
  std::vector<Ref<IconText>> debuffs;
  Ref<MainBattle_Infinity> Manager;
};
