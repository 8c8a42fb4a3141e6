/*
 * Holds the memorials and party passives of the account and the shards that passives cost, and
 * lets them be opened, looked at and raised. An item enters its map at level -1, StartLevel takes
 * it to its first level, and upgrades go up from there against payment. Memorials pay from a purse
 * of Account::Inst; passives pay points from there and shards that they take from this part
 * through Parent. Methods that take an index do nothing when the item is not in its map. Items
 * keep pointers to their rows, so the sheets must outlive them.
 */
#include "game/characters/collections/bonuses/AccountSkill.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/RewardItem.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/Relics.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_PART(AccountSkill);

using Excel::SheetList;

// --- memorials -------------------------------------------------------------------------------------------------------

REWARD_TYPE MemorialItem::UpgradeType() const { return REWARD_TYPE(Relic->relicLvUp->Type); }

// A row either adds or multiplies. From a start of 100 at level 4, an AddValue of 10 gives 100 + 4
// * 10 = 140 when it adds; an AddValue of 2 gives 100 * 2 * 2 * 2 = 800 when it multiplies, as
// that loop runs one time less than the level.
BigIntegerExtend MemorialItem::GetPassiveUpCost() const {
  if (level >= Relic->MaxLevel) return -1;
  const Excel::RelicLvUp& row = *Relic->relicLvUp;
  BigIntegerExtend cost = row.StartValue;
  if (row.contains == 0)
    cost += BigIntegerExtend(row.AddValue) * level;
  else
    for (int i = 1; i < level; i++) cost *= row.AddValue;
  // A share of the cost, taken off last: 0.2 turns 800 into 640.
  BigIntegerExtend less = Account::Inst->AccountState[App::Enum::STATS::AC_MemorialUP_DECREASE];
  return less.isSigned() > 0 ? cost * (1 - less) : cost;
}

bool MemorialItem::UpdatePartyPassive() {
  BigIntegerExtend cost = GetPassiveUpCost();
  PriceAsset& purse = Account::Inst->assets->Assets(UpgradeType());
  // The -1 of the highest level is no price and has to be sorted out before the purse is asked.
  if (cost.isSigned() < 0 || !purse.CheckCost(cost)) return false;
  level++;
  purse.Calculator(cost);
  return true;
}

/// Each step of the growth holds until a level; the last one goes on beyond it.
float MemorialItem::ValueAt(const Excel::RelicData& row, int level, float* step) {
  // Upgrade_Count holds the levels at which bands end. With base 5, counts 10 and 20, values 2 and
  // 3 and a row that adds, level 12 gives 5 + 9 * 2 + 2 * 3 = 29, and step becomes 3.
  float value = row.Base_Value;
  // Below level 1 the loop does not run, so both the value and the step are the base value, which
  // is what the first level will bring.
  if (step) *step = row.Base_Value;
  auto grow = [&](float by, int levels) {
    if (step) *step = by;
    value = row.contains ? value * Status_Unit::GetPow(by, levels).ToFloat() : value + by * float(levels);
  };
  int from = 1;
  for (std::size_t i = 0; i < row.Upgrade_Count.size() && level >= 1; i++) {
    int until = row.Upgrade_Count[i];
    float by = i < row.Upgrade_Value.size() ? row.Upgrade_Value[i] : 0;
    if (until >= level) {
      // At level 1 this grows by 0 levels: the value stays the base, but step is still set to that
      // of the first band.
      grow(by, level - from);
      break;
    }
    grow(by, until - from);
    if (i + 1 == row.Upgrade_Count.size()) grow(by, level - until);
    from = until;
  }
  return value;
}

// --- party passives --------------------------------------------------------------------------------------------------

const Excel::PartyPassiveLvUp* PartyPassiveItem::GetPassiveUpCost() const { return partyPassive->GetCost(level); }

bool PartyPassiveItem::UpdatePartyPassive() {
  const Excel::PartyPassiveLvUp* cost = GetPassiveUpCost();
  PriceAsset& points = Account::Inst->assets->Assets(UpdateCost);
  // Points are only checked here and paid at the end, because the shards below are taken as soon
  // as they suffice. In another order, a lack of points would cost the player his shards.
  if (!cost || !points.CheckCost(cost->DrinkCount)) return false;
  if (cost->SkillShardCount > 0 && !Parent.Calculator(partyPassive->ID, cost->SkillShardCount)) return false;
  level++;
  points.Calculator(cost->DrinkCount);
  return true;
}

// --- the part --------------------------------------------------------------------------------------------------------

AccountSkill::AccountSkill(std::string baseKey, const engine::Map& userData, bool isConverteJson)
    : AccountSkill(std::move(baseKey)) {
  Load(userData, isConverteJson);
}

/// What the sheets no longer know is dropped, but for shards.
void AccountSkill::Fields(StoredFields& stored) {
  // The items point to rows of the sheets, so only their levels are stored, by way of these two
  // maps. When writing they are filled from the items; when reading, from the stored text, and the
  // items are then made anew from the rows.
  OrderedMap<int, int> memorials, passives;
  for (auto& [id, item] : memorialList) memorials[id] = item.level;
  for (auto& [id, item] : PartyPassiveList) passives[id] = item.level;
  stored.AsText("me", memorials);
  stored.AsText("pp", passives);
  stored("pc", PartyPassiveCost);
  if (!stored.IsReading()) return;
  for (auto& [id, level] : memorials)
    if (auto* row = SheetList::Inst->dic_Relic->TryGetValue(id)) memorialList.try_emplace(id, level, *row);
  // Each passive keeps a reference to this part, so the part must stay where it is as long as they
  // are in use.
  for (auto& [id, level] : passives)
    if (auto* row = SheetList::Inst->dic_PartyPassive->TryGetValue(id))
      PartyPassiveList.try_emplace(id, level, *row, *this);
}

// Goes by the order of the sheet's key list, not by the size of the ids.
const Excel::Relic* AccountSkill::GetCurrentOpen_MemorialIndex() const {
  auto& relics = *SheetList::Inst->dic_Relic;
  for (int id : relics.AllKeyList)
    if (!memorialList.contains(id)) return relics.TryGetValue(id);
  return nullptr;
}

void AccountSkill::OpenNewSkillMemorial(const Excel::Relic& relic) {
  // Adds nothing when the relic is already unlocked, so a second call does not throw its level
  // back to -1.
  memorialList.try_emplace(relic.ID, -1, relic);
  UpdateFlagSet();
}
void AccountSkill::OpenMemorialEffect(int index) {
  if (MemorialItem* memorial = TryGetValueMemorial(index)) {
    memorial->StartLevel();
    UpdateFlagSet();
  }
}
void AccountSkill::UpdateMemorial(int index) {
  if (MemorialItem* memorial = TryGetValueMemorial(index)) {
    // The answer is not passed on, and the flag is set after a refused upgrade too. Who needs the
    // outcome has to compare the level before and after.
    memorial->UpdatePartyPassive();
    UpdateFlagSet();
  }
}

// Can be called again after each rise in grade: passives that are already open keep their level,
// and only newly reached ones are added. Without the touch hero nothing opens.
void AccountSkill::OpenNewSkillPartyPassive() {
  Character* touchHero = Account::Inst->characters->TryGetValue(Excel::CharacterDic::TouchAttackIdx);
  if (!touchHero) return;
  auto& rows = *SheetList::Inst->dic_PartyPassive;
  for (int id : rows.AllKeyList)
    if (auto* row = rows.TryGetValue(id); row && row->OpenGrade <= touchHero->Grade())
      PartyPassiveList.try_emplace(id, -1, *row, *this);
  UpdateFlagSet();
}
void AccountSkill::OpenPartyPassiveEffect(int index) {
  if (PartyPassiveItem* passive = TryGetValuePartyPassive(index)) {
    passive->StartLevel();
    UpdateFlagSet();
  }
}
void AccountSkill::UpdatePartyPassive(int index) {
  if (PartyPassiveItem* passive = TryGetValuePartyPassive(index)) {
    passive->UpdatePartyPassive();
    UpdateFlagSet();
  }
}

// A passive without an entry is refused even for a value of 0. It does not call UpdateFlagSet
// itself; for an upgrade, UpdatePartyPassive does so afterwards.
bool AccountSkill::Calculator(int key, const BigIntegerExtend& value) {
  BigIntegerExtend* shards = PartyPassiveCost.TryGetValue(key);
  if (!shards || *shards < value) return false;
  *shards -= value;
  return true;
}

void AccountSkill::UpdatePartyPassiveShard(const RewardItem& rewardItem) {
  PartyPassiveCost[rewardItem.value] += rewardItem.count;
  UpdateFlagSet();
}
