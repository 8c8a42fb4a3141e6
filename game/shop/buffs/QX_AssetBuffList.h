#pragma once
#include "engine/widgets/controls/Arrangement.h"
#include "game/core/events/GameEventHandler.h"
#include "game/shop/buffs/QX_AssetBuff.h"

/// The boosts that the player owns, one icon a kind, and the turbo. Without any that runs, a hero says something now
/// and then.
class QX_AssetBuffList : public GameEventHandler {
 public:
  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;
  void update() override;
  void disabled() override { HideBubble(); }
  void OnDestroyed() override { buffIconList.clear(); }

 private:
  QX_AssetBuff& NextIcon(std::size_t number);
  static bool IsBuffOn();
  void CheckBubble();
  void HideBubble();
  void SaySomething();

  LINK(Arrangement, BuffListGrid);
  LINK(QX_AssetBuff, BuffIcon);  ///< the template of all icons
  LINK(Node, MoreBoosts);        ///< the way to all of them, behind the last icon
  LINK(Node, Bg_Grid);
  LINK(Node, bubbleTextObj);
  LINK(Label, bubbleTextLb);
  std::vector<Ref<QX_AssetBuff>> buffIconList;
  std::int64_t bubbleFloatTime = 0;  // when the bubble comes or goes; 0: none is due
  std::int64_t lookedAt = 0;
};
