/*
 * Works out the stats of both sides in an infinity dungeon fight. A monster's record starts from
 * the levels and rates of its tile, and the player's blessings lower them. A hero's record starts
 * from his usual stats, and the tile's debuffs and the season change them. InfinityWave turns a
 * tile into a list that makes such monster records, and InfinityWounds looks up what earlier
 * attempts have done to one of them. Blessings, tile and wounds are all read through the account's
 * InfinityDG.
 */
#include "game/infinity/battle/AppDataInfinity.h"

#include <algorithm>
#include <cmath>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/Character.h"
#include "game/infinity/Blessings.h"
#include "game/infinity/InfinityTables.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Monsters.h"

using App::Enum::UNIT_TRIBE;
using Excel::InfDungeonBuff;
using Excel::InfDungeonDebuff;
using Excel::InfDungeonTile;
using Excel::SheetList;

namespace {

InfinityDGControl& dungeon() { return *Account::Inst->InfinityDG; }

/// What is left of a stat: blessings add up, but nobody is without health or standing still.
float after(float share) { return std::max(1 - share, 0.1f); }
// Blessings of 0.3 and 0.4 leave 0.3 of the stat. A sum of 0.95 would leave 0.05, and the floor
// makes that 0.1.
float blessed(InfDungeonBuff::Type type) { return after(dungeon().BuffSum(type)); }

/// Each kind of card counts whole levels only.
int levelsLess() {
  int levels = 0;
  // The cast cuts the fraction for each card by itself: 0.5 levels held 3 times count as 1, and
  // two such cards as 2, not 3.
  for (auto [card, count] : Blessings(InfDungeonBuff::MonsterLevel)) levels += int(card->Parameter(0) * float(count));
  return levels;
}

AppDataLevelNPC::Levels levelsOf(const InfDungeonTile& tile) {
  int less = levelsLess();
  // No level falls below 1: a tile with 12, 9 and 5 and 8 levels less gives 4, 1 and 1.
  return {std::max(1, tile.Tile_Battle_HP - less), std::max(1, tile.Tile_Battle_ATK - less),
          std::max(1, tile.Tile_Battle_DEF - less)};
}

AppDataPlacedPc::Place placeOf(int pos) {
  auto* row = SheetList::Inst->dic_InfDungeonData->TryGetValue(pos);
  return row ? AppDataPlacedPc::Place{row->MeleeType == 1, row->RangeBonus} : AppDataPlacedPc::Place{};
}

}  // namespace

// --- monsters --------------------------------------------------------------------------------------------------------

AppDataInfinityNPC::AppDataInfinityNPC(const InfDungeonTile& tile, int idx)
    : AppDataLevelNPC(idx, levelsOf(tile)), tileData(tile) {}

// The record keeps a reference to the tile's row, not a copy, so the row has to outlive it.
float AppDataInfinityNPC::CRIT() const { return tileData.CRI; }
float AppDataInfinityNPC::CPOW() const { return tileData.CRIPOW; }
float AppDataInfinityNPC::HIT() const { return tileData.HIT; }
float AppDataInfinityNPC::DOD() const { return tileData.DOD; }
float AppDataInfinityNPC::Calc_EVDCRIT() const { return tileData.CRIDOD; }
float AppDataInfinityNPC::Calc_CPOWDEF() const { return tileData.CRIDEF; }
float AppDataInfinityNPC::ATTSPEED() const { return tileData.ATTSPEED * blessed(InfDungeonBuff::MonsterPace); }

// Two kinds of blessing meet here: the levels were lowered when the record was made, and now a
// share comes off the result as well.
BigIntegerExtend AppDataInfinityNPC::Calc_MaxHp(int level, int grade, bool ignoreAddStatus) const {
  return AppDataLevelNPC::Calc_MaxHp(level, grade, ignoreAddStatus) * blessed(InfDungeonBuff::MonsterHp);
}

BigIntegerExtend AppDataInfinityNPC::Calc_ATK(int level, int grade, bool ignoreAddStatus) const {
  return AppDataLevelNPC::Calc_ATK(level, grade, ignoreAddStatus) * blessed(InfDungeonBuff::MonsterAttack);
}

SpawnList InfinityWave(const InfDungeonTile& tileData) {
  auto* design = SheetList::Inst->dic_LevelDesign->TryGetValue(tileData.Tile_Battle);
  // firstUpdate takes the empty list as a tile that cannot be fought.
  if (!design) return {};
  return {*design, [&](int idx) { return std::make_shared<AppDataInfinityNPC>(tileData, idx); }};
}

BigIntegerExtend InfinityWounds(const SpawnList::SpawnControl& monster) {
  auto& info = dungeon().battleInfo;
  // Wounds count for one attempt and tile. When battleInfo belongs to another, the monster is
  // whole again. The map holds damage taken, not health left.
  if (!info.IsOf(dungeon().StageRecordCount(), dungeon().choiceTileRoundNum)) return {};
  auto found = info.npcNowHp.find(monster.number);
  return found == info.npcNowHp.end() ? BigIntegerExtend() : found->second;
}

// --- heroes ----------------------------------------------------------------------------------------------------------

AppDataInfinityPc::AppDataInfinityPc(Character& iBase, int pos) : AppDataPlacedPc(iBase, placeOf(pos)) {
  if (auto* row = SheetList::Inst->dic_InfDungeonData->TryGetValue(pos)) SpawnPos = row->SpawnPos;
}

float AppDataInfinityPc::Debuff(int type) const {
  const InfDungeonTile* tile = Account::isSetInst() ? dungeon().tmpTileData : nullptr;
  return tile ? tile->DebuffSum(type) : 0;
}

BigIntegerExtend AppDataInfinityPc::Calc_ATK(int level, int grade, bool ignoreAddStatus) const {
  return AppDataPlacedPc::Calc_ATK(level, grade, ignoreAddStatus) * after(Debuff(InfDungeonDebuff::Attack));
}

float AppDataInfinityPc::Calc_ATTSPEED() const {
  // Attack loses a share, but speed, hit and dodge lose points: 0.1 for everybody and 0.2 for his
  // tribe take 0.3 from the speed.
  float less = Debuff(InfDungeonDebuff::Pace);
  if (GetCharacter().GetTribe() == UNIT_TRIBE::SaSin) less += Debuff(InfDungeonDebuff::PaceOfReapers);
  return AppDataPlacedPc::Calc_ATTSPEED() - less;
}

float AppDataInfinityPc::Calc_HIT() const {
  float less = Debuff(InfDungeonDebuff::Hit);
  if (GetCharacter().GetTribe() == UNIT_TRIBE::JeoSeung) less += Debuff(InfDungeonDebuff::HitOfGhosts);
  return AppDataPlacedPc::Calc_HIT() - less;
}

float AppDataInfinityPc::Calc_DOD() const { return AppDataPlacedPc::Calc_DOD() - Debuff(InfDungeonDebuff::Dodge); }

AppDataInfinityPc::InfinityStatus::InfinityStatus(AppDataInfinityPc& of) : record(of) {
  // The season is read once, while the record is being built; the base part is complete by then.
  auto* season = InfinityDGControl::GetNowSeasonInfo();
  if (!season || !season->Weakens(of.GetCharacter().GetTribe())) return;
  _debuffType = STATS(season->SeasonDebuff_Type);
  _debuffValue = season->SeasonDebuff_Value;
}

BigIntegerExtend AppDataInfinityPc::InfinityStatus::operator[](STATS stat) const {
  // The qualified call reaches the hero's own bag. The virtual GetStats() would return this very
  // object.
  const BigIntegerExtend* held = record.AppDataPlacedPc::GetStats().TryGetValue(stat);
  if (!held) return {};
  return stat == _debuffType && _debuffValue != 0 ? *held + _debuffValue : *held;
}

void AppDataInfinityPc::InfinityStatus::Set(STATS stat, BigIntegerExtend value) {
  // Writes go to the account's stats, so the season's part stays out of them unless the caller has
  // put it in.
  Account::Inst->charStatus[record.Idx()].Set(stat, std::move(value));
}
