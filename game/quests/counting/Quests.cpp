/*
 * Groups the rows of both tables by what they count, and finds the day's final quest.
 */
#include "game/quests/counting/Quests.h"

TABLE(Achievement)
TABLE(DailyQuest)

void Excel::AchievementDic::GenerateTableParse() {
  for (auto& row : Values()) TypeQuestList[row.Type].push_back(&row);
}

void Excel::DailyQuestDic::GenerateTableParse() {
  KeyList.assign(Keys().begin(), Keys().end());
  for (auto& row : Values()) {
    // Of several such rows the last stays.
    if (row.QuestType == FinalDailyQuestType) FinalDailyQuest = &row;
    TypeQuestList[row.QuestType].push_back(&row);
  }
}
