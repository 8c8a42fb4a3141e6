#pragma once
#include <optional>

#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/events/GameEventHandler.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/ui/menu/btnOpenPopup.h"

class DailyQuest;
namespace Excel {
struct DailyQuest;
}

/// The quest of the day that is most worth doing, on the main screen: a touch claims it, or leads to where it is done.
class QX_DailyQuestShortCut : public GameEventHandler, public DailyQuestShortCut {
 public:
  void OnclickOpenDailyQuest() override;
  CLICK(QX_DailyQuestShortCut, OnclickOpenDailyQuest);

  void HandleGameEvent(GameEvent& ge) override;
  std::vector<GameEventType> EventList() override;
  void ChildUpdateAllInfo() override { isStale = true; }
  void update() override;

 private:
  void DailyUIRefresh();
  void SetDailyQuest(const DailyQuest& quest, const Excel::DailyQuest& questTable);
  void ObjectRefresh(bool OnOff);
  void TellHow(std::string_view key) const;

  LINK(Node, View);
  LINK(Sprite, Bg_C);
  LINK(Label, QuestName);
  LINK(Sprite, GuageSprite);
  LINK(Label, QuestProgress);
  LINK(QX_RewardItemView, Reward);
  LINK(Animator, PlayQuestType);
  std::optional<int> QuestRewardIdx;  // the quest that shows, while it can be claimed
  const Excel::DailyQuest* _tableDailyQuest = nullptr;
  bool ActiveObj = false, isStale = true;
};
