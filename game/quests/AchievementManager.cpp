/*
 * Counts what the player does for achievements, the day's quests and the guild, and lets him claim
 * what he has reached. UpdateQuestData looks up the action in the routes, books it in _a and _d,
 * passes it on to the guild's missions and ends in InterfaceUpdate. Two flags collect what has
 * changed until InterfaceUpdate clears them and tells the screens. A claim is recorded first, then
 * its reward is given, then the screens are told. Claiming and sorting need the tables to be
 * loaded.
 */
#include "game/quests/AchievementManager.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/core/events/GameEventSubject.h"
#include "game/guild/GuildMission.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/quests/counting/Quests.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"

using Excel::AchievementDic;
using Excel::DailyQuestDic;
using Excel::SheetList;
using QuestState = DailyQuest::State;

void AchievementManager::Fields(StoredFields& stored) {
  stored("_a", _a.Data);
  engine::Map daily = stored.IsReading() ? engine::Map() : _d.GetAllData();
  stored("_d", daily);
  // Stored data without any daily quests leaves _d as it is.
  if (stored.IsReading() && !daily.empty()) _d = DailyQuestMap(daily);
  engine::Value version = achieveVersion;
  stored("_v", version);
  // A version that can't be read as a number becomes 0, so DayGoblinAchieve makes up for both of
  // its steps again.
  if (!NJson::FromValue(version, achieveVersion)) achieveVersion = 0;
}

// --- counting --------------------------------------------------------------------------------------------------------

namespace {

// Where one kind of action counts. BossKill, for example, reaches the achievements with whatever
// kind it has, but the day's quests only with kind 2.
struct Route {
  int achievement = 0;  // AchievementDic::QuestType; 0: none
  int daily = 0;        // DailyQuestDic::QuestType
  int dailyOnly = -1;   // the kind that the day's quests ask for; below 0: any
};

/// By AchievementManager::State.
constexpr Route routes[] = {
    {AchievementDic::MonsterKill, DailyQuestDic::MonsterKill},
    {AchievementDic::BossKill, DailyQuestDic::BossKill, 2},
    {0, DailyQuestDic::WaveClear},
    {AchievementDic::StageClear},
    {AchievementDic::GetWeapon},
    {AchievementDic::CharacterLevelup},
    {AchievementDic::CharacterGradeUp},
    {0, DailyQuestDic::UseCharacterSkill},
    {0, DailyQuestDic::UseTouchSkill},
    {AchievementDic::Battle_PvP, DailyQuestDic::PvpPlay},
    {AchievementDic::Battle_Dungeon, DailyQuestDic::DungeonClear},
    {AchievementDic::Battle_CK, DailyQuestDic::CKClear},
    {AchievementDic::ADD_CHARACTER},
    {AchievementDic::ADD_COSTUME},
    {AchievementDic::Upgrade_Weapon},
    {AchievementDic::Upgrade_Memorial},
    {AchievementDic::Upgrade_PartyPassive},
    {AchievementDic::CharacterKilled},
    {AchievementDic::AccountLevelUp},
    {AchievementDic::Stage_50_100_Clear},
    {},  // the guild's alone
    {},
    {AchievementDic::CharacterLevelUpNew},
    {AchievementDic::CharacterGradeUpNew},
    {AchievementDic::Legendary_Weapon_Upgrade},
    {AchievementDic::Show_Ad},
    {AchievementDic::Transcendence_LvUp},
    {AchievementDic::MileagePurchaseProduct, DailyQuestDic::MileagePurchaseProduct, 102},
};
// UpdateQuestData uses the state as index, so each row must stand at its state's value. This
// checks only the number of rows; their order is up to whoever edits them.
static_assert(std::size(routes) == AchievementManager::Milage_Product_Purchase + 1);

// A type that no row asks for gives an empty span, so callers simply loop zero times.
template <class Row>
std::span<const Row* const> RowsOf(const Excel::QuestTypes<Row>& types, int type) {
  auto found = types.find(type);
  if (found == types.end()) return {};
  return found->second;
}

}  // namespace

void AchievementManager::UpdateQuestData(State state, int addCount, int isType, bool updateNetwork) {
  // Comes before the counting, and marks the day's quests as changed even if this action counts
  // for none of them.
  if (_d.ResetCurrentTime(true)) updateDaily = true;
  if (SheetList::Inst && state >= 0 && std::size_t(state) < std::size(routes)) {
    const Route& route = routes[state];
    // Here the caller's isType is ignored: the count goes to the rows whose Type_2 is 1, 2 or 3.
    if (state == Stage_50_100_Clear)
      for (int road : {1, 2, 3}) UpdateQuestTypeList(route.achievement, addCount, road, updateNetwork);
    else if (route.achievement)
      UpdateQuestTypeList(route.achievement, addCount, isType, updateNetwork);
    if (route.daily && (route.dailyOnly < 0 || route.dailyOnly == isType))
      UpdateQuestTypeList(RowsOf(SheetList::Inst->dic_DailyQuest->TypeQuestList, route.daily), addCount, updateNetwork);
  }
  // Stands outside the check above, so the guild also hears of states whose route is empty.
  Excel::GuildMissionDic::UpdateGuildMissionData(state, addCount, isType, updateNetwork);
  InterfaceUpdate(updateNetwork);
}

void AchievementManager::UpdateQuestTypeList(int questType, int addCount, int isType, bool updateNetwork) {
  for (auto* row : RowsOf(SheetList::Inst->dic_Achievement->TypeQuestList, questType)) {
    if (isType >= 0 && row->Type_2 != isType) continue;
    Achievement& progress = _a.Add(row->ID);
    // Most counts are added up. For absolute types the number is the new value itself, and when
    // UppendCount returns false the row is not marked as changed.
    if (!AchievementDic::IsAbsolute(questType))
      progress.UpdateAddCount(addCount, updateNetwork);
    else if (!progress.UppendCount(addCount, updateNetwork))
      continue;
    updateAchive = true;
  }
}

void AchievementManager::UpdateQuestTypeList(std::span<const Excel::DailyQuest* const> rows, int addCount,
                                             bool updateNetwork) {
  for (auto* row : rows) {
    DailyQuest& quest = _d.Add(row->Idx);
    // Only a quest still under way counts; one that is ready or claimed keeps its value.
    if (quest.state() != QuestState::Idle) continue;
    updateDaily = true;
    // Added in 64 bits, so that a large count can't overflow. With a target of 10, a value of 8
    // and 5 more, the sum 13 reaches the target: the quest is set to exactly 10 and can be
    // claimed.
    if (std::int64_t(quest.value()) + addCount < row->QuestParameter)
      quest.UpdateAddCount(addCount, updateNetwork);
    else
      quest.ForceSet(row->QuestParameter, QuestState::RewardGetEnable, updateNetwork);
  }
}

void AchievementManager::InterfaceUpdate(bool updateNetwork) {
  // The flag is cleared before the event goes out, so a change that a listener makes in response
  // sets it anew and isn't lost.
  if (std::exchange(updateAchive, false)) GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_ACHIVE);
  if (!std::exchange(updateDaily, false)) return;
  _d.FinalDailyQuestObjectSet(updateNetwork);
  // Sorts the shared table's own list of keys, before the event, so that listeners find the new
  // order.
  if (SheetList::Inst)
    std::ranges::sort(SheetList::Inst->dic_DailyQuest->KeyList,
                      [this](int x, int y) { return SortedAchive(x, y) < 0; });
  GameEventSubject::SendGameEvent(GameEventType::ACHIVEMENT_DAILY_REFRESH);
}

void AchievementManager::DayGoblinAchieve() {
  constexpr int legend = 5;
  AchievementDic& table = *SheetList::Inst->dic_Achievement;
  auto EachWeapon = [](auto count) {
    for (auto& [id, weapon] : *Account::Inst->weaponInven)
      if (weapon.ArmsData) count(weapon);
  };
  // Version 0 goes through both steps, version 1 only through the second, and from 2 on nothing is
  // counted again. Weapons without ArmsData are passed over.
  if (achieveVersion < 1) {
    EachWeapon([&](auto& weapon) {
      // Goes straight to the achievements, with the weapon's Idx as the kind, so neither the day's
      // quests nor the guild count it.
      if (weapon.ArmsData->Grade >= legend)
        UpdateQuestTypeList(AchievementDic::Legendary_Weapon_Upgrade, weapon.Level, weapon.Idx, true);
    });
    achieveVersion++;
  }
  if (achieveVersion > 1) return;
  if (table.TypeQuestList.contains(AchievementDic::Transcendence_LvUp))
    EachWeapon([&](auto& weapon) {
      UpdateQuestData(Transcendence_LvUp, weapon.transcendenceLv, weapon.ArmsData->Grade, true);
    });
  // Raised even if the table has no such achievements: the step then counts as done.
  achieveVersion++;
}

// --- claiming --------------------------------------------------------------------------------------------------------
// What a reward brings may count again, so it is given when all claims are recorded.

bool AchievementManager::ReceiveAchiveMent(int index, RewardItem& reward, bool updateNetwork) {
  auto* row = SheetList::Inst->dic_Achievement->TryGetValue(index);
  Achievement* progress = _a.TryGetValue(index);
  if (!row || !progress || !progress->CanReceive(*row)) return false;
  // Read before the progress moves on, because the target and the reward belong to the level being
  // claimed.
  std::size_t level = std::size_t(progress->level());
  if (AchievementDic::IsAbsolute(row->Type))
    progress->SetAppendNextLevel(updateNetwork, row->Ach_Level[level]);
  else
    progress->SetNextLevel(row->Ach_Level[level], updateNetwork);
  updateAchive = true;
  reward = RewardItem(row->RewardType, row->RewardValue, row->Reward[level]);
  return true;
}

void AchievementManager::ReceiveAchiveMent(int index, bool updateNetwork) {
  RewardItem reward;
  if (!ReceiveAchiveMent(index, reward, updateNetwork)) return;
  QX_RewardGetPanel::ViewRewardPopup({reward}, "", "");
  // The reward may have counted something itself, and InterfaceUpdate then cleared the flag.
  // Setting it again has the screens told once more, after the reward.
  updateAchive = true;
  InterfaceUpdate(updateNetwork);
}

void AchievementManager::ReceiveAchiveMentAll(bool updateNetwork) {
  QX_RewardGetPanel::RewardKeyList rewards;
  RewardItem reward;
  // One achievement may have several levels waiting, so each is claimed until CanReceive refuses.
  // Nothing is given inside the loop, since counting a reward calls _a.Add while _a is being
  // walked.
  for (auto& [id, progress] : _a)
    while (ReceiveAchiveMent(id, reward, updateNetwork)) QX_RewardGetPanel::AppendRewardList(rewards, reward);
  // If this returns false, the flag set by the claims stays up until the next InterfaceUpdate.
  if (!QX_RewardGetPanel::RewardGetComplete(rewards, "", false)) return;
  updateAchive = true;
  InterfaceUpdate(updateNetwork);
}

bool AchievementManager::ReceiveDailyQuest(int index, RewardItem& reward, bool updateNetwork) {
  auto* row = SheetList::Inst->dic_DailyQuest->TryGetValue(index);
  DailyQuest* quest = _d.TryGetValue(index);
  // The value decides, not the state: a quest that has reached its target can be claimed even if
  // it isn't marked as ready.
  if (!row || !quest || quest->state() == QuestState::RewardGetComplete || quest->value() < row->QuestParameter)
    return false;
  quest->SetRewardGetComplete(updateNetwork);
  updateDaily = true;
  reward = RewardItem(row->QuestRewardType, 0, row->QuestRewardCount);
  return true;
}

void AchievementManager::ReceiveDailyQuest(int index, bool updateNetwork) {
  RewardItem reward;
  if (!ReceiveDailyQuest(index, reward, updateNetwork)) return;
  QX_RewardGetPanel::ViewRewardPopup({reward}, "", "");
  updateDaily = true;
  InterfaceUpdate(updateNetwork);
}

/// The final quest comes after the others: they may complete it.
void AchievementManager::ReceiveDailyQuestAll(bool updateNetwork) {
  QX_RewardGetPanel::RewardKeyList rewards;
  RewardItem reward;
  for (auto& [id, quest] : _d)
    if (ReceiveDailyQuest(id, reward, updateNetwork)) QX_RewardGetPanel::AppendRewardList(rewards, reward);
  if (rewards.empty()) return;
  // Brings the final quest up to date with the claims just recorded. If the loop has already
  // claimed it, the second attempt below is refused and it isn't paid twice.
  _d.FinalDailyQuestObjectSet(updateNetwork);
  auto* last = SheetList::Inst->dic_DailyQuest->FinalDailyQuest;
  if (last && ReceiveDailyQuest(last->Idx, reward, updateNetwork)) QX_RewardGetPanel::AppendRewardList(rewards, reward);
  QX_RewardGetPanel::RewardGetComplete(rewards, "", false);
  updateDaily = true;
  InterfaceUpdate(updateNetwork);
}

// --- order -----------------------------------------------------------------------------------------------------------

/// The final quest; what can be claimed; what goes on, the nearest first; what was claimed.
int AchievementManager::SortedAchive(int x, int y) const {
  auto& table = *SheetList::Inst->dic_DailyQuest;
  struct Place {
    int group = 0;
    std::int64_t value = 0, target = 1;
  };
  // Lower groups come first. A quest without any progress entry falls into group 3, behind those
  // under way. The final quest keeps the defaults, group 0.
  auto PlaceOf = [&](int id) {
    Place place;
    auto* row = table.TryGetValue(id);
    if (row && row->QuestType == DailyQuestDic::FinalDailyQuestType) return place;
    auto* quest = _d.TryGetValue(id);
    place.group = !quest                                          ? 3
                  : quest->state() == QuestState::RewardGetEnable ? 1
                  : quest->state() == QuestState::Idle            ? 2
                                                                  : 4;
    // At least 1, since a target of 0 would make both products below zero or meaningless as
    // shares.
    if (row) place.target = std::max(row->QuestParameter, 1);
    if (quest) place.value = std::min<std::int64_t>(quest->value(), place.target);
    return place;
  };
  Place one = PlaceOf(x), other = PlaceOf(y);
  if (one.group != other.group) return one.group < other.group ? -1 : 1;
  // Compares value / target without dividing: 3 of 4 against 5 of 10 gives 30 against 20, so the
  // first is nearer to its end. Products of two ints fit into 64 bits.
  std::int64_t share = one.value * other.target, otherShare = other.value * one.target;
  if (share != otherShare) return share > otherShare ? -1 : 1;
  // The ids settle a tie, and equal ids give 0, so the sort gets a strict order.
  return x < y ? -1 : x > y;
}
