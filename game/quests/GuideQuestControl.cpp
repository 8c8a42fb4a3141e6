#include "game/quests/GuideQuestControl.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/team/QX_TeamLevelUp_Upgrade.h"
#include "game/core/GameManager.h"
#include "game/core/UnitID.h"
#include "game/core/events/GameEventSubject.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/quests/guide/GuideQuest.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/TurboMode.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"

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
  if (_currentIndex < 1 || _currentIndex > CQ_MAX_INDEX || !SheetList::Inst) return nullptr;
  return SheetList::Inst->dic_GuideQuest->TryGetValue(_currentIndex);
}

bool GuideQuestControl::IsCompleted() const {
  auto* row = GetCurrentTableData();
  return row && _progressCount >= row->QuestParameter;
}

void GuideQuestControl::SetQuestProgressingAdd(EIdx eidx, int count, int value) {
  if (_currentIndex != eidx || !IsEnable() || IsCompleted()) return;
  if (eidx == GQ_007 && value == UnitID::RuzoRazirIvi) return;
  _progressCount += count;
  UpdateFlagSet();
  GameEventSubject::SendGameEvent(GameEventType::GUIDEQUEST_REFRESH_UI_VIEW);
}

bool GuideQuestControl::ReceiveReward() {
  if (!IsCompleted()) return false;
  auto* row = GetCurrentTableData();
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

// --- what the player has reached -------------------------------------------------------------------------------------

namespace {

using Heroes = StringMapCharacter;

template <class F>
int Highest(Heroes& heroes, F of) {
  int highest = 0;
  for (auto& [id, hero] : heroes) highest = std::max(highest, of(*hero));
  return highest;
}

template <class F>
int Count(Heroes& heroes, F test) {
  return int(std::ranges::count_if(heroes, [&](auto& entry) { return test(*entry.second); }));
}

int LevelOf(const Character& hero) { return QX_TeamLevelUp_Upgrade::UnitLevel(hero.Level); }

int HighestSkill(const Character& hero) {
  int highest = 0;
  for (auto* skills : {&hero.active, &hero.passive})
    for (auto& [id, level] : *skills) highest = std::max(highest, level);
  return highest;
}

/// On the main road, whichever road he is on.
int ClearedStage(Account& account) {
  auto* wave = SheetList::Inst->dic_StageData->TryGetValue(account.loopStageNum->MaxClearStage);
  return wave ? wave->STAGE_ID() - 1 : 0;
}

int LegendaryWeapons(Account& account) {
  constexpr int legend = 5;
  return int(std::ranges::count_if(*account.weaponInven, [](auto& entry) {
    return entry.second.ArmsData && entry.second.ArmsData->Grade == legend;
  }));
}

/// The new progress of a step, which now has `now` of `target`.
int Reached(Account& account, int step, int now, int target) {
  Heroes& heroes = *account.characters;
  auto Owned = [&](int hero) { return heroes.ContainsKey(hero) ? target : now; };
  auto Level = [&](int hero) { return heroes.ContainsKey(hero) ? LevelOf(*heroes.TryGetValue(hero)) : now; };
  auto Grade = [&](int hero) { return heroes.ContainsKey(hero) ? heroes.TryGetValue(hero)->Grade() : now; };
  auto AtLevel = [&](int level) { return Count(heroes, [=](auto& hero) { return LevelOf(hero) >= level; }); };
  auto AtGrade = [&](int grade) { return Count(heroes, [=](auto& hero) { return hero.Grade() >= grade; }); };
  constexpr int firstWeapon = 1001, memorial = 1001;

  switch (step) {
    case 1:
      return Owned(UnitID::BangBaDa);
    case 2:
    case 3: {
      Character* hero = heroes.TryGetValue(UnitID::BangBaDa);
      return hero && hero->weapon != firstWeapon ? target : now;
    }
    case 4:
      return Level(UnitID::RuzoRazirIvi);
    case 5:
      return Level(UnitID::BangBaDa);
    case 6:
      return Owned(UnitID::JuSa);
    case 8:
      return Level(UnitID::JuSa);
    case 9:
      return account.turboMode->isTurbo ? target : now;
    case 12:
      return std::max(now, Highest(heroes, [](auto& hero) { return hero.Grade(); }));
    case 13:
      return std::max(now, Highest(heroes, HighestSkill));
    case 14:
      return std::max(now, LegendaryWeapons(account));
    case 15:
      return Owned(UnitID::JiLyong);
    case 16:
      return Level(UnitID::JiLyong);
    case 17:
      return Grade(UnitID::JiLyong);
    case 19:
      return Owned(UnitID::SeSe);
    case 20:
      return Level(UnitID::SeSe);
    case 21:
      return Grade(UnitID::SeSe);
    case 23:
      return Owned(UnitID::BaegSeo);
    case 24:
      return Level(UnitID::BaegSeo);
    case 25:
      return Grade(UnitID::BaegSeo);
    case 30:
      return AtLevel(20);
    case 31:
      return AtGrade(15);
    case 32:
    case 37:
    case 39:
    case 46:
      return ClearedStage(account);
    case 36:
    case 45:
      return account.accountLV->CurrentLV;
    case 38: {
      auto* item = account.accountSkill->TryGetValueMemorial(memorial);
      return item ? item->level : now;
    }
    case 43:
      return AtLevel(100);
    case 44:
      return AtGrade(25);
    default:
      return now;
  }
}

}  // namespace

bool GuideQuestControl::CheckQuestProgressing() {
  if (!IsEnable() || IsCompleted() || !Account::isSetInst()) return false;
  int reached = Reached(*Account::Inst, _currentIndex, _progressCount, GetCurrentTableData()->QuestParameter);
  if (std::exchange(_progressCount, reached) == reached) return false;
  UpdateFlagSet();
  return true;
}
