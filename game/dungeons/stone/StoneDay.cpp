/*
 * Keeps one day of the stone dungeon for an account: the land, the heroes who stay at home, the
 * places of the others, the rolled slots and the rolls bought. BeginDay sets up the day, Roll or
 * BuyRoll fill the slots, and BookBattle pays them out and clears them for the next battle.
 * Changes of the team or the roll go through Stamp, which dates them and starts the count of
 * purchases afresh on a new day. Days are UTC days.
 */
#include "game/dungeons/stone/StoneDay.h"

#include <algorithm>
#include <utility>

#include "engine/frame/World.h"
#include "game/account/Account.h"
#include "game/account/StoredFields.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/Game.h"
#include "game/core/SaveNow.h"
#include "game/core/time/GameWeek.h"
#include "game/core/time/TimeControl.h"
#include "game/dungeons/DungeonRankingControl.h"
#include "game/dungeons/LenientField.h"
#include "game/dungeons/stone/StoneTables.h"
#include "game/hud/result/FightPrizes.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

using Excel::SheetList;

namespace {

// Numbered as DayOfWeek counts, from Sunday as 0.
enum Weekday : int { Sunday = 0, Monday = 1, Friday = 5, Saturday = 6 };

int today() { return TimeControl::UTCNOW().DayOfWeek(); }
bool isWeekend(int day) { return day == Sunday || day == Saturday; }
const char* nameOf(int day) { return day == Saturday ? "Saturday" : "Sunday"; }

// From 0 up to below - 1, as callers use the result as an index.
int drawn(int below) { return Game::World().random().looks.range(0, below); }

std::vector<int> candidates() {
  std::vector<int> ids;
  for (auto& [id, hero] : *Account::Inst->characters)
    if (id != Excel::CharacterDic::BarricadeIndex && id != Excel::CharacterDic::TouchAttackIdx) ids.push_back(id);
  return ids;
}

}  // namespace

// --- the day ---------------------------------------------------------------------------------------------------------

bool StoneDay::isResetStoneDungeon() const {
  // The stored time counts seconds from BaseTime. Any other date is a new day, so a clock set back
  // counts as well.
  return lastUpdateTime <= 0 || TimeControl::BaseTime.AddSeconds(lastUpdateTime).Date() != TimeControl::UTCNOW().Date();
}

/// Whoever changes the day's setup does so through this: what was bought yesterday must not raise today's price.
void StoneDay::Stamp() {
  // Must come before the new time is written, or no day would ever look new.
  if (isResetStoneDungeon()) priceBuyCount = 0;
  lastUpdateTime = TimeControl::Secs();
  FireBaseStorageControl::UpdateFlagSet();
}

void StoneDay::BeginDay() {
  ResetBanAndSpawnList();
  // Before TodayKey, which has no land for a weekend until this draw was made.
  ResetWeekendRandomArea();
  // Held from here on, so Land() does not switch when midnight passes during a visit.
  land = TodayKey();
}

void StoneDay::ResetBanAndSpawnList() {
  if (isResetStoneDungeon()) ResetRouletteDungeonTeamData();
}

/// Two at least stay at home, and all for whom there is no place; but never everybody.
void StoneDay::ResetRouletteDungeonTeamData() {
  constexpr int fewest = 2;
  std::vector<int> all = candidates(), left = all;
  // With Places + 3 heroes 3 stay at home and every place is taken; with 3 heroes 2 stay, with 2
  // only one, with one nobody.
  int bans = std::min(std::max(fewest, int(all.size()) - Places), int(all.size()) - 1);
  BanList.clear();
  for (int i = 0; i < bans; i++) {
    auto who = left.begin() + drawn(int(left.size()));
    BanList.push_back(*who);
    // Removed from the rest, so nobody is drawn twice.
    left.erase(who);
  }
  SetSpawnList(all);
  Stamp();
}

/// Places that nobody takes are drawn with the others.
void StoneDay::SetSpawnList(const std::vector<int>& all) {
  spawnList.clear();
  for (int id : all)
    if (std::ranges::find(BanList, id) == BanList.end()) spawnList.push_back(id);
  // Free places are filled with 0, which stands for no hero.
  spawnList.resize(Places);
  // Swaps each place, from the last down, with a random one up to and including itself, so every
  // order is equally likely.
  for (int last = Places - 1; last > 0; last--)
    std::swap(spawnList[std::size_t(last)], spawnList[std::size_t(drawn(last + 1))]);
}

/// Both days are drawn together, on the first visit of a weekend. A visit on a weekday forgets them; without one the
/// next weekend has the same.
void StoneDay::ResetWeekendRandomArea() {
  // The storage is flagged only if there was something to forget; otherwise each weekday visit
  // would count as a change.
  if (!isWeekend(today())) {
    if (!WeekendRanomArea.empty()) FireBaseStorageControl::UpdateFlagSet();
    WeekendRanomArea.clear();
  } else if (WeekendRanomArea.empty()) {
    // Monday plus 0 to 4 gives a land from 1 to 5. The days are drawn separately and may get the
    // same one.
    for (int day : {Saturday, Sunday}) WeekendRanomArea[nameOf(day)] = Monday + drawn(Friday);
    FireBaseStorageControl::UpdateFlagSet();
  }
}

int StoneDay::TryGetWeekendArea(int day) const {
  constexpr int none = -1;
  int now = today();
  // On a Saturday the land of Sunday stays hidden, though it is already drawn. On a Sunday both
  // can be asked for.
  if (!isWeekend(now) || !isWeekend(day) || (now == Saturday && day == Sunday)) return none;
  auto found = WeekendRanomArea.find(nameOf(day));
  return found == WeekendRanomArea.end() ? none : found->second;
}

int StoneDay::TodayKey() const { return isWeekend(today()) ? TryGetWeekendArea(today()) : today(); }

const Excel::StoneDungeonData* StoneDay::Today() const {
  return SheetList::Inst->dic_StoneDungeonData->OfDay(TodayKey());
}

const Excel::StoneDungeonListData* StoneDay::Land() const {
  // The held land comes first. It is not among the stored Fields, so while it is 0 the key of the
  // current day serves instead.
  return SheetList::Inst->dic_StoneDungeonListData->OfArea(land ? land : TodayKey());
}

std::string StoneDay::LandName(int area) {
  using Text = Excel::LanguageEnum;
  static constexpr Text names[] = {Text::AreaName_03, Text::AcceTapName_03, Text::AreaName_02, Text::AcceTapName_01,
                                   Text::AcceTapName_04};
  // Areas count from 1, the names from 0. Whatever lies outside 1 to 5, such as the -1 of an
  // undrawn weekend, gets the hidden name.
  return area >= 1 && area <= int(std::size(names)) ? LocalizationUI::GetUiText(names[area - 1])
                                                    : LocalizationUI::GetUiText("Stone_Hidden");
}

std::int64_t StoneDay::OpensIn() { return GameWeek::OpensIn(TimeControl::Secs()); }

// --- the slots -------------------------------------------------------------------------------------------------------

bool StoneDay::Roll() {
  // Comes first, because on a weekend Today() needs the drawn land to find its row.
  ResetWeekendRandomArea();
  ResetRouletteDungeonTeamData();
  int result = 0;
  auto* row = Today();
  return row && SetStoneDungeonReward(row->idx, result);
}

/// The price is asked for again here: the button may be older than the day, or than the balance.
bool StoneDay::BuyRoll() {
  auto* row = Today();
  int bought = PriceBuyCount();
  PriceAsset& diamonds = Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND);
  // With a limit of 3 the purchases after 0, 1 and 2 earlier ones pass, and the fourth is refused.
  if (!row || bought >= row->Refresh_Gem || !diamonds.CheckCost(row->PriceAfter(bought))) return false;
  diamonds.Calculator(row->PriceAfter(bought));
  // Stamp may set the count to 0 on a new day, so the new count is written after it; the other way
  // round this purchase would be lost.
  Stamp();
  priceBuyCount = bought + 1;
  return RollAnew(), true;
}

bool StoneDay::SetStoneDungeonReward(int idx, int& resultData) {
  resultData = 0;
  auto* row = SheetList::Inst->dic_StoneDungeonData->TryGetValue(idx);
  if (!row) return false;
  // Slot 0 takes the lowest digit: counts of 3, 2 and 1 become 3 + 20 + 100 = 123. A count must
  // therefore stay below 10. If a slot fails, the stored roll remains as it was.
  for (int slot = 0, digit = 1; slot < Slots; slot++, digit *= 10) {
    int count = 0;
    if (!row->SelectCount(count)) return false;
    resultData += count * digit;
  }
  StoneRouletteResult = resultData;
  Stamp();
  SaveNow();
  return true;
}

int StoneDay::GetStoneRewardCount(int slot) const {
  // Drops a digit per slot: for 123 and slot 1, 12 is left, and its last digit is 2.
  int rest = StoneRouletteResult;
  while (slot-- > 0) rest /= 10;
  return rest % 10;
}

// True for an empty roll as well, since 0 has three equal digits; callers must test the roll
// first.
bool StoneDay::isJackpot() const {
  int first = GetStoneRewardCount(0);
  return first == GetStoneRewardCount(1) && first == GetStoneRewardCount(2);
}

const char* StoneDay::BookBattle(const BigIntegerExtend& damage) {
  Account& account = *Account::Inst;
  if (damage > 0) account.dungeonRanking->SendRankingData(damage);
  // Both must be read before ClearStoneDungeon, which resets the gauge and the roll they depend
  // on.
  bool twice = isDouble(), jackpot = StoneRouletteResult && isJackpot();
  // The doublings multiply: a slot showing 3 pays 3, 6 or 12 stones.
  int times = (twice ? 2 : 1) * (jackpot ? 2 : 1);
  std::vector<RewardItem> stones;
  if (auto* shown = Land())
    for (std::size_t slot = 0; slot < std::min<std::size_t>(shown->StoneImage.size(), Slots); slot++) {
      int count = GetStoneRewardCount(int(slot)) * times;
      if (count > 0 && SheetList::Inst->dic_Stone->ContainsKey(shown->StoneImage[slot]))
        stones.emplace_back(int(REWARD_TYPE::CONVER_STONE), shown->StoneImage[slot], count);
    }
  account.prizes->Give(stones);
  ClearStoneDungeon();
  SaveNowAndRank();
  return twice && jackpot ? "Stone_PrizeBoth"
         : twice          ? "Stone_PrizeDouble"
         : jackpot        ? "Stone_PrizeJackpot"
                          : "Stone_Prize";
}

void StoneDay::ClearStoneDungeon() {
  // A gauge that is not yet full is carried over to the next battle.
  if (isDouble()) doubleCount = 0;
  StoneRouletteResult = 0;
  ResetRouletteDungeonTeamData();
}

// The keys tie the values to existing saves; under a changed key an older value would not be
// found.
void StoneDay::Fields(StoredFields& stored) {
  LenientField(stored, "_dr", StoneRouletteResult);
  LenientField(stored, "_db", BanList);
  LenientField(stored, "_dt", lastUpdateTime);
  LenientField(stored, "_dc", doubleCount);
  LenientField(stored, "_dp", priceBuyCount);
  LenientField(stored, "_da", WeekendRanomArea);
  LenientField(stored, "_ds", spawnList);
}
