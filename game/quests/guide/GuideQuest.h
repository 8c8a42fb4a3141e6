#pragma once
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

/// A step of the guide. One whose target is 0 asks for nothing.
struct GuideQuest {
  COLUMNS((int, Idx), (LocalizeString, QuestName), (int, QuestParameter), (int, QuestRewardType),
          (int, QuestRewardCount), (int, QuestRewardValue))
};
class GuideQuestDic : public CustomDic<int, GuideQuest> {};

}  // namespace Excel
