#include "game/characters/collections/weapons/WeaponItem.h"

#include "game/account/Account.h"
#include "game/characters/collections/Counts.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/combat/stats/Status_Calculator.h"
#include "game/quests/AchievementManager.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageDic.h"

using Excel::SheetList;

namespace {

constexpr int leastCounted = 5;  // the lowest grade of which the quests count each level

void Tell(AchievementManager::State what, int count, int ofType) {
  Account::Inst->achievement->UpdateQuestData(what, count, ofType, true);
}

/// Costs go by the level, from 1, and the last one stays. A weapon that was stored without its level pays the first.
int CostAt(const std::vector<int>& costs, int level) {
  return costs.empty() ? 0 : costs[std::size_t(std::clamp(level, 1, int(costs.size())) - 1)];
}

}  // namespace

WeaponItem::WeaponStats::WeaponStats(const Excel::ArmsPassive& data)
    : Type(App::Enum::STATS(data.Type)), Target(App::Enum::STAT_TARGET(data.Target)), _ArmsPassive(&data) {}

BigIntegerExtend WeaponItem::WeaponStats::GetValue(int itemLevel, int realGrade, int transcendencdLv) const {
  if (itemLevel < 1) return {};
  return Status_Calculator::GetWeaponValue(itemLevel, realGrade, transcendencdLv, *_ArmsPassive);
}

WeaponItem::WeaponItem(WeaponInven& parent, int idx, int level, int count, bool isEquip)
    : Idx(idx), Count(count), Level(level), Parent(parent), _e(isEquip) {
  Init();
}

WeaponItem::WeaponItem(WeaponInven& parent, int idx, const engine::Map& NetWorkData) : Idx(idx), Parent(parent), _g(1) {
  StoredFields::Read(NetWorkData, *this);
  Init();
}

void WeaponItem::Fields(StoredFields& stored) {
  stored.AsText("_l", Level);
  stored.AsText("_c", Count);
  stored("_e", _e);
  stored("_g", _g);
  stored.AsText("_t", transcendenceLv);
}

void WeaponItem::Init() {
  List.clear();
  LockState.clear();
  Type = 0;
  ArmsData = SheetList::Inst->dic_Arms->TryGetValue(Idx);
  if (!ArmsData) return;
  Type = ArmsData->Type;
  auto* passives = SheetList::Inst->dic_ArmsPassive->TryGetValue(Idx);
  if (!passives) throw std::runtime_error(fmt::format("WeaponItem. idx:{}, ex:__not_existed_passive", Idx));
  for (const Excel::ArmsPassive* row : *passives) {
    WeaponStats stats(*row);
    if (Level >= row->OpenLevel)
      List.push_back(stats);
    else
      LockState.push_back({Excel::LanguageDic::GetStatsName(stats.Target, stats.Type, true), row->OpenLevel});
  }
  std::ranges::stable_sort(LockState, {}, &Excel::ArmsPassiveDic::LockInfo::lockLevel);
}

void WeaponItem::SetEquip(bool flag) {
  _e = flag;
  FireBaseStorageControl::UpdateFlagSet();
}

void WeaponItem::AddCount(int value, bool netUpdate) {
  Count = AddedTo(Count, value);
  if (netUpdate) FireBaseStorageControl::UpdateFlagSet();
}

// --- levels ----------------------------------------------------------------------------------------------------------

int WeaponItem::UpgradeWeaponNeedCost(const Excel::ArmsLvUp& LevelUpDesc) const {
  return UpgradeWeaponNeedCost(LevelUpDesc, Level);
}
int WeaponItem::UpgradeWeaponNeedCost(const Excel::ArmsLvUp& LevelUpDesc, int level) {
  return CostAt(LevelUpDesc.ArmsCost, level);
}
int WeaponItem::UpgradeWeaponNeedStoneCost(const Excel::ArmsLvUp& LevelUpDesc, int level) {
  return CostAt(LevelUpDesc.StoneCost, level);
}

int WeaponItem::LevelCap(const Excel::ArmsLvUp& LevelUpDesc, int transcendence) {
  auto& caps = LevelUpDesc.Lv_Cap;
  return caps[std::size_t(std::clamp(transcendence, 0, int(caps.size()) - 1))];
}

WeaponItem::levelUpSate WeaponItem::SetUpLevel(const Excel::ArmsLvUp* LevelUpDesc,
                                               const BigIntegerExtend& minusStonCost) {
  if (LevelUpDesc && minusStonCost != 0) {
    if (Level >= LevelCap(*LevelUpDesc)) return levelUpSate::isMaxLevel;
    int copies = UpgradeWeaponNeedCost(*LevelUpDesc);
    if (Count < copies) return levelUpSate::NotEnoughWeapon;
    BigIntegerExtend stones = (UpgradeWeaponNeedStoneCost(*LevelUpDesc, Level) * minusStonCost).ToOrigin();
    PriceAsset& purse = Account::Inst->assets->Assets(UseBtnAsse);
    if (!purse.CheckCost(stones)) return levelUpSate::NotEnoughStone;
    purse.Calculator(stones);
    AddCount(-copies, true);
  }
  int grade = ArmsData ? ArmsData->Grade : 0;
  Tell(AchievementManager::Upgrade_Weapon, 1, grade);
  Level++;
  if (grade >= leastCounted) Tell(AchievementManager::UpgradeLegendaryWeapon, Level, Idx);
  FireBaseStorageControl::UpdateFlagSet();
  return levelUpSate::Complete;
}

bool WeaponItem::TryTranscendenceLvUp() {
  TranscendenceData& today = Parent.transcendenceData;
  if (!ArmsData || !today.CanTranscendence(Idx)) return false;
  auto [type, count] = SheetList::Inst->dic_ArmsTranscendence->GettypeAndCount(ArmsData->RealGrade, transcendenceLv);
  if (type != 0) {  // a step without a price is free, and its kind 0 is no currency
    PriceAsset& purse = Account::Inst->assets->Assets(REWARD_TYPE(type));
    if (!purse.CheckCost(count)) return false;
    purse.Calculator(count);
  }
  transcendenceLv++;
  today.Done(Idx, transcendenceLv);
  Tell(AchievementManager::Transcendence_LvUp, 1, ArmsData->Grade);
  FireBaseStorageControl::UpdateFlagSet();
  return true;
}
