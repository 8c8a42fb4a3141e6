/*
 * Holds the player's present guide step and its progress. Progress arrives in two ways: reports
 * add to it through SetQuestProgressingAdd, while CheckQuestProgressing replaces it with what
 * GuideStep works out from the account. Once the row's QuestParameter is reached both stand still
 * until ReceiveReward moves to the next step.
 */
#include "game/quests/GuideQuestControl.h"

#include "game/account/Account.h"
#include "game/core/GameManager.h"
#include "game/core/UnitID.h"
#include "game/core/events/GameEventSubject.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/quests/guide/GuideQuest.h"
#include "game/quests/guide/GuideSteps.h"
#include "game/tables/sheets/SheetList.h"

TABLE(GuideQuest)

namespace UnitID = App::Enum::UnitID;
using Excel::SheetList;

GuideQuestControl::GuideQuestControl(std::string baseKey, const engine::Map& userData)
    : GuideQuestControl(std::move(baseKey)) {
  if (auto* index = userData.find("_i")) _currentIndex = GameManager::GetParse_Int(*index);
  if (auto* count = userData.find("_c")) _progressCount = GameManager::GetParse_Int(*count);
}

void GuideQuestControl::Fields(StoredFields& stored) {
  stored("_i", _currentIndex);
  stored("_c", _progressCount);
}

const Excel::GuideQuest* GuideQuestControl::GetCurrentTableData() const {
  // Past the last step this gives null, which is how IsEnable turns false and the guide ends.
  if (_currentIndex < 1 || _currentIndex > CQ_MAX_INDEX || !SheetList::Inst) return nullptr;
  return SheetList::Inst->dic_GuideQuest->TryGetValue(_currentIndex);
}

bool GuideQuestControl::IsCompleted() const {
  auto* row = GetCurrentTableData();
  return row && _progressCount >= row->QuestParameter;
}

void GuideQuestControl::SetQuestProgressingAdd(EIdx eidx, int count, int value) {
  // The last report may overshoot: at 9 of 10, a count of 5 gives 14, and later reports are
  // ignored.
  if (_currentIndex != eidx || !IsEnable() || IsCompleted()) return;
  if (eidx == GQ_007 && value == UnitID::RuzoRazirIvi) return;
  _progressCount += count;
  UpdateFlagSet();
  GameEventSubject::SendGameEvent(GameEventType::GUIDEQUEST_REFRESH_UI_VIEW);
}

bool GuideQuestControl::ReceiveReward() {
  if (!IsCompleted()) return false;
  auto* row = GetCurrentTableData();
  // The reward has to be read from the row before SetDBUpdateNextQuest raises the index.
  QX_RewardGetPanel::ViewRewardPopup({{row->QuestRewardType, row->QuestRewardValue, row->QuestRewardCount}}, "", "");
  SetDBUpdateNextQuest();
  return true;
}

void GuideQuestControl::SetDBUpdateNextQuest() {
  _currentIndex++;
  _progressCount = 0;
  UpdateFlagSet();
  GameEventSubject::SendGameEvent(GameEventType::FirebaseData_ForceUpdate_ShowBoxOpenResult);
}

bool GuideQuestControl::CheckQuestProgressing() {
  // IsEnable also guarantees the row that is dereferenced below.
  if (!IsEnable() || IsCompleted() || !Account::isSetInst()) return false;
  int reached =
      GuideStep::Of(_currentIndex).Reached(*Account::Inst, _progressCount, GetCurrentTableData()->QuestParameter);
  // Stores the new value and compares it with the old one in one go; an unchanged value raises no
  // flag.
  if (std::exchange(_progressCount, reached) == reached) return false;
  UpdateFlagSet();
  return true;
}
