/*
 * Keeps a player's infinity dungeon: the floors climbed, the health and team of the heroes,
 * blessings, cooldowns and the wounds of an unfinished fight. The constructor loads the stored
 * map, fills in missing deadlines and then lets a week or night that has run out take effect;
 * GetAllData writes the same keys back. Health is the state that most of the hero methods share: a
 * rate of 0 is dead, and a missing entry means full health. The team exists twice, as the player
 * chose it and as it can stand now, and the second is rebuilt from the first. Changes to health do
 * not touch the team by themselves, so RemoveTeamSetDeadUnit has to follow them.
 */
#include "game/infinity/InfinityDGControl.h"

#include <algorithm>

#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/GameManager.h"
#include "game/core/UnitID.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/GameWeek.h"
#include "game/core/time/TimeControl.h"
#include "game/infinity/Blessings.h"
#include "game/infinity/InfinityLog.h"
#include "game/infinity/InfinityTables.h"
#include "game/infinity/ranking/InfinityRanking.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

using engine::Value;
using Excel::InfDungeonBuff;
using Excel::InfDungeonDebuff;
using Excel::SheetList;

namespace {

constexpr std::int64_t day = 86400;

// Null for a hero the player does not have, and also while there is no account, so callers must
// check.
Character* Owned(int id) { return Account::Inst ? Account::Inst->characters->TryGetValue(id) : nullptr; }

engine::List ListOf(const std::vector<int>& numbers) { return {numbers.begin(), numbers.end()}; }

// Whatever a damaged state holds, the rest of it still counts.
int IntOf(const Value& value) { return GameManager::GetParse_Int(value); }
// Something that is no list gives an empty one, but an unreadable element stays as 0. Dropping it
// would move all later floors or team places down by one.
std::vector<int> IntsOf(const Value& value) {
  std::vector<int> numbers;
  if (value.isList())
    for (const Value& one : value.list()) numbers.push_back(IntOf(one));
  return numbers;
}
// Calls nothing when the value is missing or is no map, so a damaged entry costs only itself.
template <class F>
void EachIn(const Value& map, F&& take) {
  if (map.isMap())
    for (auto& [key, value] : map.map()) take(key, value);
}

/// Both ends of time, as the account stores them.
struct Moments {
  // References, so that reading through this struct sets the members of the dungeon directly, and
  // writing takes them from there.
  Deadline &week, &night;
  void Fields(StoredFields& stored) { week.Fields(stored, "_i"), night.Fields(stored, "_iu"); }
};

}  // namespace

// --- storing ---------------------------------------------------------------------------------------------------------

InfinityDGControl::InfinityDGControl(std::string baseKey, const engine::Map& userData)
    : FireBaseStorageControl(std::move(baseKey)), ranking(std::make_shared<InfinityRanking>()) {
  Load(userData);
  // A missing or unreadable moment must be replaced before the checks. An empty Deadline counts as
  // over, as DevTest_AllInitialize relies on, and the check would then forget the floors and
  // blessings that were just loaded.
  if (IntOf(userData["_i"]) == 0) nextInitializeTime = GetNextInitializeTime();
  if (IntOf(userData["_iu"]) == 0) nextUnitRecoveTime = GetNextUnitRecoveTime();
  CheckNextInitializeTime();
  CheckNextUnitRecoveTime();
}

void InfinityDGControl::Load(const engine::Map& stored) {
  // The moments are turned into numbers before StoredFields sees them, whatever form they were
  // stored in. An absent key stays absent instead of becoming 0.
  engine::Map moments;
  for (const char* key : {"_i", "_i_span", "_i_seen", "_iu", "_iu_span", "_iu_seen"})
    if (stored.contains(key)) moments.set(key, GameManager::GetParse_Long(stored[key]));
  Moments clock{nextInitializeTime, nextUnitRecoveTime};
  StoredFields::Read(moments, clock);

  HaveStarPoint = IntOf(stored["_s"]);
  FailedStageTileNum = IntOf(stored["_f"]);
  PaidRevievCount = std::max(0, IntOf(stored["_p"]));
  StepRecords = IntsOf(stored["_r"]);
  TeamSetUnits = IntsOf(stored["_t"]);
  // GetAllData writes "_tc" only where the chosen team differs from the present one, so a missing
  // key means that both are the same.
  chosenTeam = stored.contains("_tc") ? IntsOf(stored["_tc"]) : TeamSetUnits;
  ShowBuffList = IntsOf(stored["_sb"]);
  // Goes through SetUnitHp so that a negative rate becomes 0: "-0.3" is read as a dead hero.
  EachIn(stored["_h"], [&](const std::string& hero, const Value& rate) {
    SetUnitHp(IntOf(hero), GameManager::GetParse_Float(rate));
  });
  EachIn(stored["_b"], [&](const std::string& buff, const Value& count) { ActiveBuffs[IntOf(buff)] = IntOf(count); });
  EachIn(stored["cct"], [&](const std::string& hero, const Value& rest) {
    // A key that is no number parses to 0 and is skipped. Text is kept as it is; anything else is
    // kept as its JSON.
    if (int id = IntOf(hero)) characterCooltimeForSave[id] = rest.isText() ? rest.text() : engine::toJson(rest);
  });
  // Fields that are not there keep their defaults, such as -1 for an untouched barrier.
  EachIn(stored["_info"], [&](const std::string& key, const Value& value) {
    if (key == "curIdx") battleInfo.currentIndex = IntOf(value);
    if (key == "tile") battleInfo.tileNum = IntOf(value);
    if (key == "barrier") battleInfo.remainBarrier = IntOf(value);
    if (key == "npcNow")
      EachIn(value, [&](const std::string& place, const Value& damage) {
        BigIntegerExtend taken;
        // Damage that cannot be read makes no entry, so that monster counts as unhurt.
        if (NJson::FromValue(damage, taken)) battleInfo.npcNowHp[GameManager::GetParse_Long(place)] = taken;
      });
  });
}

// Empty lists and maps are left out, which Load reads back as empty. A new field needs its key in
// both methods, or it is lost with the next load.
engine::Map InfinityDGControl::GetAllData() {
  engine::Map stored{{"_s", HaveStarPoint}, {"_f", FailedStageTileNum}, {"_p", PaidRevievCount}};
  Moments clock{nextInitializeTime, nextUnitRecoveTime};
  for (auto& [key, value] : StoredFields::Write(clock)) stored.set(key, value);
  if (!StepRecords.empty()) stored.set("_r", ListOf(StepRecords));
  if (!TeamSetUnits.empty()) stored.set("_t", ListOf(TeamSetUnits));
  if (chosenTeam != TeamSetUnits) stored.set("_tc", ListOf(chosenTeam));
  if (!ShowBuffList.empty()) stored.set("_sb", ListOf(ShowBuffList));
  auto put = [&](const char* name, const auto& map, auto&& text) {
    engine::Map written;
    for (auto& [key, value] : map) written.set(std::to_string(key), text(value));
    if (!written.empty()) stored.set(name, std::move(written));
  };
  // Five decimals as text: 0.5 is stored as "0.50000".
  put("_h", CharacterHpRate, [](float rate) { return fmt::format("{:.5f}", rate); });
  put("_b", ActiveBuffs, [](int count) { return count; });
  put("cct", characterCooltimeForSave, [](const std::string& rest) { return rest; });

  engine::Map damage, battle;
  for (auto& [place, taken] : battleInfo.npcNowHp) damage.set(std::to_string(place), taken.ToOriginString(true));
  battle.set("curIdx", battleInfo.currentIndex);
  battle.set("npcNow", std::move(damage));
  battle.set("barrier", battleInfo.remainBarrier);
  battle.set("tile", battleInfo.tileNum);
  stored.set("_info", std::move(battle));
  return stored;
}

// --- the clock -------------------------------------------------------------------------------------------------------

std::int64_t InfinityDGControl::GetNextInitializeTime() { return GameWeek::NextAfter(TimeControl::Secs()); }

// Shifts to the game's calendar, rounds up to the next whole day and shifts back. With a shift of
// 32400, 1767249020 becomes 1767281420, which lies in day 20454; the start of day 20455, shifted
// back, is 1767279600. Exactly at midnight the result is a full day ahead.
std::int64_t InfinityDGControl::GetNextUnitRecoveTime() {
  std::int64_t shift = std::int64_t(TimeControl::GapTime);
  return ((TimeControl::Secs() + shift) / day + 1) * day - shift;
}

bool InfinityDGControl::CheckNextInitializeTime() {
  // The very second of the deadline still belongs to the old week; it is over one second later.
  if (nextInitializeTime.Left() >= 0) return false;
  nextInitializeTime = GetNextInitializeTime();
  HaveStarPoint = FailedStageTileNum = PaidRevievCount = 0;
  StepRecords.clear(), CharacterHpRate.clear(), ActiveBuffs.clear();
  // Also calls UpdateFlagSet, so this method needs no call of its own.
  battleInfo.ClearBattleData();
  // Both sets have to go: what stayed in the temporary one would come back with the next
  // copyTempToOrigin.
  characterCooltimeForSave.clear(), tempCharacterCooltime.clear();
  InfinityLog::RemoveOld();
  return true;
}

bool InfinityDGControl::CheckNextUnitRecoveTime() {
  if (nextUnitRecoveTime.Left() >= 0) return false;
  nextUnitRecoveTime = GetNextUnitRecoveTime();
  // Without entries everybody is in full health. This has to come before the team is rebuilt, or
  // the dead of yesterday would be taken out again.
  CharacterHpRate.clear();
  // Drops those who had stepped in. RemoveTeamSetDeadUnit keeps whoever stands in TeamSetUnits, so
  // it must start from the chosen team here.
  TeamSetUnits = chosenTeam;
  RemoveTeamSetDeadUnit();
  UpdateFlagSet();
  return true;
}

int InfinityDGControl::GetSeasonCalculateRemainSec() const { return int(GameWeek::OpensIn(TimeControl::Secs())); }

const Excel::InfDungeonSeason* InfinityDGControl::GetNowSeasonInfo() {
  std::int64_t now = TimeControl::Secs();
  // Both ends of a season belong to it; where two overlap, the first in the sheet counts.
  for (const Excel::InfDungeonSeason& season : SheetList::Inst->dic_InfDungeonSeason->Values())
    if (season.OpenDay <= now && now <= season.CloseDay) return &season;
  return nullptr;
}

// An empty deadline is already over, so the ordinary check does the work, including setting the
// next deadline.
void InfinityDGControl::DevTest_AllInitialize() { nextInitializeTime = Deadline(), CheckNextInitializeTime(); }
void InfinityDGControl::DevTest_MaxHP() { nextUnitRecoveTime = Deadline(), CheckNextUnitRecoveTime(); }

// --- the fight that goes on ------------------------------------------------------------------------------------------

void InfinityDGControl::CurrentBattleInfo::Enter(int clearedFloors, int tile) {
  // Has to be asked before the new place is written, as it would match itself afterwards. After
  // floor count 3 and tile 1, entering 3 and 2 clears the wounds, while 3 and 1 again keeps them.
  if (!IsOf(clearedFloors, tile)) ClearBattleData();
  currentIndex = clearedFloors;
  tileNum = tile;
}

// Leaves currentIndex and tileNum alone: the monsters are fresh again, but the fight is still the
// same one.
void InfinityDGControl::CurrentBattleInfo::ClearBattleData() {
  npcNowHp.clear();
  remainBarrier = -1;
  UpdateFlagSet();
}

void InfinityDGControl::CurrentBattleInfo::SetRemainBarrier(int remain) {
  remainBarrier = remain;
  UpdateFlagSet();
}

// --- the way ---------------------------------------------------------------------------------------------------------

int InfinityDGControl::GetRecordStageTileNum(int stage) const {
  // Floors count from 1 and the list from 0: with records 1 and 2, floor 2 gives 2, and floors 0
  // and 3 give 0.
  return stage >= 1 && stage <= StageRecordCount() ? StepRecords[std::size_t(stage) - 1] : 0;
}

// The lost tile and the shop's cards belong to the floor that is left behind. Nothing here calls
// UpdateFlagSet; the caller has to save the step.
void InfinityDGControl::SetStageClearAndMove(int stageTileNum) {
  StepRecords.push_back(stageTileNum);
  FailedStageTileNum = 0;
  ShowBuffList.clear();
}

void InfinityDGControl::SetLastChoiceNextTile(int tileRoundNum, int tileIndex) {
  choiceTileRoundNum = tileRoundNum;
  choiceTileIndex = tileIndex;
}

// --- the heroes ------------------------------------------------------------------------------------------------------

void InfinityDGControl::SetTeamSetting(const std::vector<int>& setList) {
  std::vector<int> team = setList;  // it may be the very list
  TeamSetUnits = chosenTeam = std::move(team);
  // Gives each owned hero without an entry one at full health and leaves existing wounds as they
  // are. HealUnit and SetUnitRevive act only on heroes with an entry.
  for (int id : TeamSetUnits)
    if (Owned(id) && !CharacterHpRate.contains(id)) SetUnitHp(id, 1);
  UpdateFlagSet();
}

/// While nobody whom the player has chosen can stand, others step in. They stay beside whoever comes back, if there is
/// room, until the night has healed everybody.
bool InfinityDGControl::RemoveTeamSetDeadUnit() {
  auto isDead = [this](int id) { return id > 0 && HpRate(id) <= 0; };
  auto isOut = [&](int id) { return isDead(id) || id == App::Enum::UnitID::RuzoRazirIvi; };
  auto isSomebody = [](int id) { return id > 0; };
  // Taken from the team as it was, before it is rebuilt. The result therefore tells whether
  // somebody in it was dead, not whether the team has changed.
  bool any = std::ranges::any_of(TeamSetUnits, isDead);
  // Starting from the chosen team gives a revived hero his old place. Say 1001 and -1 were chosen
  // and 1001 died: 1002 takes the empty place and others are added up to five. Once 1001 is alive
  // again, the list starts as 1001, -1, and 1002 moves into the second place.
  std::vector<int> standing = chosenTeam;
  std::erase_if(standing, isOut);
  auto stepIn = [&](int id) {
    // Whoever was chosen is either standing already or out, so adding him here would double him or
    // bring back the dead.
    if (id <= 0 || isOut(id) || std::ranges::count(chosenTeam, id)) return;
    if (auto free = std::ranges::find(standing, -1); free != standing.end())
      *free = id;
    else if (standing.size() < MaxTeamSetUnit)
      standing.push_back(id);
  };
  // Earlier substitutes come first, so that no new ones are called while one of them can stand.
  for (int id : TeamSetUnits) stepIn(id);
  // A team in which nobody was chosen stays empty; MakeTeam is there for that.
  bool needsOthers = std::ranges::any_of(chosenTeam, isSomebody) && std::ranges::none_of(standing, isSomebody);
  // The constructor can get here through the night's check, when there may be no account yet.
  if (needsOthers && Account::isSetInst())
    for (auto& [id, hero] : *Account::Inst->characters)
      if (auto* row = hero->PlayerSheet(); row && row->CharType == 1) stepIn(id);
  // Calls UpdateFlagSet only for a real change, so repeated calls cost no save.
  if (standing != TeamSetUnits) {
    TeamSetUnits = std::move(standing);
    UpdateFlagSet();
  }
  return any;
}

/// Those who fight on the road, too, are asked before those who stay at home.
void InfinityDGControl::MakeTeam() {
  if (std::ranges::any_of(TeamSetUnits, [](int id) { return id > 0; })) return;
  std::vector<int> team;
  // Two passes over the same heroes: first those with a place of 0 or more, then the rest, until
  // five are found.
  for (bool fights : {true, false})
    for (auto& [id, hero] : *Account::Inst->characters) {
      const Excel::Character* row = hero->PlayerSheet();
      if (row && row->CharType == 1 && IsAlive(id) && (hero->pos >= 0) == fights && team.size() < MaxTeamSetUnit)
        team.push_back(id);
    }
  // With nobody able to stand, the old team is left as it is instead of being replaced by empty
  // places.
  if (team.empty()) return;
  team.resize(MaxTeamSetUnit, -1);
  SetTeamSetting(team);
}

// Heroes without a health entry count as alive. Needs a loaded account.
bool InfinityDGControl::IsAnybodyAlive() const {
  return std::ranges::any_of(*Account::Inst->characters, [this](auto& owned) {
    auto* row = owned.second->PlayerSheet();
    return row && row->CharType == 1 && HpRate(owned.first) > 0;
  });
}

std::string InfinityDGControl::AllDownText() {
  // Reckoned anew from the clock, since a static method has no stored deadline to ask.
  auto left = double(GetNextUnitRecoveTime() - TimeControl::Secs());
  return FormatText(Say("InfDungeon_AllDown"), TimeControl::ConvertSecToTimeTypeString(left, 10));
}

float InfinityDGControl::HpRate(int unitIdx) const {
  const float* rate = CharacterHpRate.TryGetValue(unitIdx);
  return rate ? std::clamp(*rate, 0.f, 1.f) : 1;
}

bool InfinityDGControl::IsAlive(int unitIdx) const { return Owned(unitIdx) && HpRate(unitIdx) > 0; }

void InfinityDGControl::SetUnitHp(int unitIdx, float remainHp) {
  CharacterHpRate[unitIdx] = remainHp > 0 ? remainHp : 0;  // what is no number is 0, too
}

BigIntegerExtend InfinityDGControl::GetUnitHP(int unitIdx) const {
  Character* hero = Owned(unitIdx);
  // A hero whose stats are not there yet gives 0, which does not mean that he is dead; ask IsAlive
  // for that.
  if (!hero || !hero->Tag) return {};
  const float* rate = CharacterHpRate.TryGetValue(unitIdx);
  return rate ? hero->Tag->Final_MaxHp() * BigIntegerExtend(*rate) : hero->Tag->Final_MaxHp();
}

void InfinityDGControl::HealUnit(int unitID, float recoveValue) {
  // Without an entry he is in full health and nothing happens. From 0.95, healing 0.1 stops at 1.
  if (float* rate = CharacterHpRate.TryGetValue(unitID)) *rate = std::clamp(*rate + recoveValue, 0.f, 1.f);
}

// Refuses the living, the unhurt and heroes the player does not have. A full revival removes the
// entry, since a missing one already means full health; 0.3 sets the rate to 0.3.
void InfinityDGControl::SetUnitRevive(int unitID, float hpRate) {
  float* rate = CharacterHpRate.TryGetValue(unitID);
  if (!rate || *rate > 0 || !Owned(unitID)) return;
  if (hpRate >= 1)
    CharacterHpRate.erase(unitID);
  else
    *rate = hpRate;
}

// Goes by the entries alone, so a dead hero who is not the player's is listed too.
std::vector<int> InfinityDGControl::DeadUnits() const {
  std::vector<int> dead;
  for (auto& [id, rate] : CharacterHpRate)
    if (rate <= 0) dead.push_back(id);
  return dead;
}

// --- blessings -------------------------------------------------------------------------------------------------------

void InfinityDGControl::AddStarPoint(int addValue) {
  HaveStarPoint += addValue;
  // Sent after the sum has changed, so that a listener who reads it sees the new value.
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_UPDATEASSET, int(REWARD_TYPE::INFINITY_STAR_POINT));
}

void InfinityDGControl::RemoveActiveBuff(int buffIndex) {
  // Removes the blessing altogether, however many of it there are.
  if (ActiveBuffs.erase(buffIndex)) UpdateFlagSet();
}

float InfinityDGControl::BuffSum(int buffType, std::size_t parameter) const {
  float sum = 0;
  // Two of a card with parameter 0.1 add 0.2.
  for (auto [card, count] : Blessings(*this, buffType)) sum += card->Parameter(parameter) * float(count);
  return sum;
}

// --- cooldowns -------------------------------------------------------------------------------------------------------

void InfinityDGControl::copyTempToOrigin() {
  // Merges instead of replacing: a hero who has no entry from the fight keeps his stored cooldown.
  for (auto& [id, rest] : tempCharacterCooltime) characterCooltimeForSave[id] = rest;
  UpdateFlagSet();
}

float InfinityDGControl::SkillCooltimeCut(int skillNumber, App::Enum::UNIT_TRIBE tribe) const {
  using enum App::Enum::UNIT_TRIBE;
  float cut = 0;
  // Parameter 0 of such a card names the skill and parameter 1 the seconds for each copy. Two
  // copies of 1.5 cut 3 seconds; if the tile's debuff for that tribe sums to 5, the result is -2.
  for (auto [card, count] : Blessings(*this, InfDungeonBuff::Cooltime))
    if (int(card->Parameter(0)) == skillNumber) cut += card->Parameter(1) * float(count);
  if (!tmpTileData) return cut;
  if (skillNumber == 2 && tribe == DadaZiZoZ) cut -= tmpTileData->DebuffSum(InfDungeonDebuff::SecondCooltime);
  if (skillNumber == 1 && tribe == YukDuChon) cut -= tmpTileData->DebuffSum(InfDungeonDebuff::FirstCooltime);
  return cut;
}

// Does not check for an account, so call it only once one is loaded.
InfinityDGControl& MyInfinity() { return *Account::Inst->InfinityDG; }
