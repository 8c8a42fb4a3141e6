/*
 * Keeps the guide as one table built at compile time: a row pairs a step's number with a function
 * that reads its progress from the account and, where there is something to open, a function that
 * finds the way there. GuideStep::Of picks the row, and Reached hands its reader the account, the
 * progress so far and the target, and returns the new progress without storing it. The reader also
 * tells the kind of a step, so the questions about heroes and rewards compare function pointers.
 */
#include "game/quests/guide/GuideSteps.h"

#include <algorithm>
#include <iterator>

#include "game/account/Account.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/BetterWeapon.h"
#include "game/characters/collections/weapons/BoxInvenList.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/team/QX_TeamLevelUp_Upgrade.h"
#include "game/core/UnitID.h"
#include "game/quests/GuideQuestControl.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/TurboMode.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/tables/RewardItem.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"

namespace {

using namespace App::Enum::UnitID;
using Look = GuideStep::Look;

// --- what the player has reached -------------------------------------------------------------------------------------

/// A room of the game tells of it: GuideQuestControl::SetQuestProgressingAdd.
int Reported(const Look& its) { return its.now; }

Character* HeroOf(const Look& its) { return its.account.characters->TryGetValue(its.about); }
int LevelOf(const Character& hero) { return QX_TeamLevelUp_Upgrade::UnitLevel(hero.Level); }

// Joining is all or nothing, so the whole target comes back at once: with a target of 1 and a
// progress of 0 it gives 1 when the hero is there and 0 before.
int HasJoined(const Look& its) { return HeroOf(its) ? its.target : its.now; }
int Level(const Look& its) { return HeroOf(its) ? LevelOf(*HeroOf(its)) : its.now; }
int Grade(const Look& its) { return HeroOf(its) ? HeroOf(its)->Grade() : its.now; }
int HoldsNewWeapon(const Look& its) {
  constexpr int marisFirst = 1001;
  return HeroOf(its) && HeroOf(its)->weapon != marisFirst ? its.target : its.now;
}

// Starts from the progress so far, so the result never falls below it: with 7 reached, heroes at 3
// and 5 leave it at 7, and one at 9 makes it 9.
template <class F>
int Highest(const Look& its, F of) {
  int highest = its.now;
  for (auto& [id, hero] : *its.account.characters) highest = std::max(highest, of(*hero));
  return highest;
}
int HighestGrade(const Look& its) {
  return Highest(its, [](auto& hero) { return hero.Grade(); });
}
int HighestSkill(const Look& its) {
  return Highest(its, [](const Character& hero) {
    int highest = 0;
    for (auto* skills : {&hero.active, &hero.passive})
      for (auto& [id, level] : *skills) highest = std::max(highest, level);
    return highest;
  });
}

// Counts afresh and ignores the progress so far, so unlike Highest it can go down.
template <class F>
int Count(const Look& its, F test) {
  return int(std::ranges::count_if(*its.account.characters, [&](auto& entry) { return test(*entry.second); }));
}
// Here about is the level, and the target is a number of heroes: with 20 in the row, heroes of
// level 25, 20 and 19 make 2.
int HeroesOfLevel(const Look& its) {
  return Count(its, [&](auto& hero) { return LevelOf(hero) >= its.about; });
}
int HeroesOfGrade(const Look& its) {
  return Count(its, [&](auto& hero) { return hero.Grade() >= its.about; });
}

bool IsLegendary(const Excel::Arms* weapon) {
  constexpr int legend = 5;
  return weapon && weapon->Grade == legend;
}
// Counts what the inventory holds now, but a weapon that has gone since takes no progress back.
int LegendaryWeapons(const Look& its) {
  return std::max(its.now, int(std::ranges::count_if(*its.account.weaponInven,
                                                     [](auto& entry) { return IsLegendary(entry.second.ArmsData); })));
}
int TurboRuns(const Look& its) { return its.account.turboMode->isTurbo ? its.target : its.now; }
int AccountLevel(const Look& its) { return its.account.accountLV->CurrentLV; }
int MemorialLevel(const Look& its) {
  auto* item = its.account.accountSkill->TryGetValueMemorial(its.about);
  return item ? item->level : its.now;
}
/// On the main road, whichever road he is on.
int StageWon(const Look& its) {
  // One less than the stage of the wave found: stage 12 gives 11. A wave that the table does not
  // know gives 0.
  auto* wave = Excel::SheetList::Inst->dic_StageData->TryGetValue(its.account.loopStageNum->MaxClearStage);
  return wave ? wave->STAGE_ID() - 1 : 0;
}

// --- where it is done ------------------------------------------------------------------------------------------------

using Way = std::optional<GuideWay>;
using enum TabItemList;

// The values are template arguments, so each way is a plain function without parameters, whose
// address fits GuideStep::way and can stand in a constexpr table.
template <UI_PANEL panel, GuideMove move, bool isTurned, TabItemList tab = NONE>
Way To() {
  return GuideWay{panel, tab, move, isTurned};
}
constexpr auto ToTeam = To<UI_PANEL::QX_TeamLevelUp, GuideMove::TeamSet, true, TeamLevelUp>;
constexpr auto ToHeroes = To<UI_PANEL::QX_GameInfoPanel, GuideMove::Upgrade, true, Upgrade_Character>;
constexpr auto ToWeapons = To<UI_PANEL::QX_GameInfoPanel, GuideMove::Upgrade, true, Upgrade_Weapon>;
constexpr auto ToBoxes = To<UI_PANEL::QX_RewardPanel, GuideMove::Inven, false, Reward_Inventory>;

/// A closed box of this kind, or of any.
bool IsBoxWaiting(int kind = 0) {
  return Account::isSetInst() && std::ranges::any_of(*Account::Inst->boxInven, [&](auto& box) {
           return box.second.nowValue > 0 && (!kind || box.first == kind);
         });
}

/// Her new weapon lies in the box that she got for it. Other boxes come from every boss.
Way ToMarisNewWeapon() {
  constexpr int marisBox = 21;
  Character* maris = OwnedHero(BangBaDa);
  // While box 21 waits, the way leads to the boxes. Once it is opened, a better weapon for her
  // leads to the weapons even if other boxes wait. Without one, the boxes are the way as long as
  // any is left, and after that the weapons.
  bool hasIt = maris && !IsBoxWaiting(marisBox) && BetterWeaponFor(*maris);
  return hasIt || !IsBoxWaiting() ? ToWeapons() : ToBoxes();
}

/// Nobody is sent to a weapon with which he strikes less hard: the next box may bring a finer one.
Way ToBetterWeapon() {
  // A better weapon already owned goes before a box. With neither, the step has no way for now.
  if (Account::isSetInst() && SomebodyHasABetterWeapon(*Account::Inst)) return ToWeapons();
  return IsBoxWaiting() ? ToBoxes() : std::nullopt;
}

Way ToSandClock() {
  return Account::Inst && Account::Inst->sandClock->isActivate
             ? To<UI_PANEL::QX_DeactivateTimePanel, GuideMove::TimePanel, false>()
             : To<UI_PANEL::QX_TimePanel, GuideMove::TimePanel, false>();
}

// --- the steps -------------------------------------------------------------------------------------------------------

using enum GuideQuestControl::EIdx;

// Step n must stand at index n - 1. Rows with a GQ_ name get their progress by report, and their
// reader only hands it on. What about means depends on the reader: JuSa in row 8 is a hero, 20 in
// row 30 a level, 15 in row 31 a grade. Row 45 has a way whose panel is NONE: the arrow has a
// button to point at, but there is no panel to open.
constexpr GuideStep steps[] = {
    {1, HasJoined, BangBaDa},
    {2, HoldsNewWeapon, BangBaDa, ToMarisNewWeapon},
    {3, HoldsNewWeapon, BangBaDa},
    {4, Level, RuzoRazirIvi, ToTeam},
    {5, Level, BangBaDa, ToTeam},
    {6, HasJoined, JuSa},
    {GQ_007, Reported},  // skills fired
    {8, Level, JuSa, ToTeam},
    {9, TurboRuns, 0, To<UI_PANEL::QX_BuffPanel, GuideMove::Turbo, true, BUFFSHOP_TURBOMODE>},
    {GQ_010, Reported, 0, ToBetterWeapon},  // a weapon taken in hand
    {GQ_011, Reported},                     // monsters defeated
    {12, HighestGrade, 0, ToHeroes},
    {13, HighestSkill, 0, ToHeroes},
    {14, LegendaryWeapons},
    {15, HasJoined, JiLyong},
    {16, Level, JiLyong, ToTeam},
    {17, Grade, JiLyong, ToHeroes},
    {GQ_018, Reported, 0, ToSandClock},  // the replay ended
    {19, HasJoined, SeSe},
    {20, Level, SeSe, ToTeam},
    {21, Grade, SeSe, ToHeroes},
    {GQ_022, Reported, 0, To<UI_PANEL::QX_EventPanel, GuideMove::EventPanel, false, EVENT_TIME>},  // gifts taken there
    {23, HasJoined, BaegSeo},
    {24, Level, BaegSeo, ToTeam},
    {25, Grade, BaegSeo, ToHeroes},
    {GQ_026, Reported, 0, To<UI_PANEL::QX_AchiPanel, GuideMove::AchiPanel, false, Reward_Achievements>},  // looked at
    {GQ_027, Reported, 0, To<UI_PANEL::QX_ShopPanel, GuideMove::Shop, true>},                             // visited
    {GQ_028, Reported},                                                                // battles of the main stage
    {GQ_029, Reported, 0, To<UI_PANEL::QX_CostumePanel, GuideMove::Character, true>},  // looked at
    {30, HeroesOfLevel, 20, ToTeam},
    {31, HeroesOfGrade, 15, ToHeroes},
    {32, StageWon},
    {GQ_033, Reported, 0, To<UI_PANEL::QX_RouletteDungeonEnterPanel, GuideMove::Dungeon, true>},  // fought in
    {GQ_034, Reported, 0, To<UI_PANEL::QX_OptionPanel, GuideMove::Option, false>},  // the link to the fans followed
    {GQ_035, Reported, 0, To<UI_PANEL::QX_AccountInfoPanel, GuideMove::Account, false>},  // a portrait chosen
    {36, AccountLevel},
    {37, StageWon},
    {38, MemorialLevel, 1001, To<UI_PANEL::QX_GameInfoPanel, GuideMove::Upgrade, true, Upgrade_MemorialList>},
    {39, StageWon},
    {GQ_040, Reported, 0, To<UI_PANEL::QX_CKPanel, GuideMove::CKPanel, true>},               // fought in
    {GQ_041, Reported, 0, ToWeapons},                                                        // weapons raised
    {GQ_042, Reported, 0, To<UI_PANEL::QX_ScenarioRandomBuff, GuideMove::RandBuff, false>},  // boosts taken
    {43, HeroesOfLevel, 100, ToTeam},
    {44, HeroesOfGrade, 25, ToHeroes},
    {45, AccountLevel, 0, To<UI_PANEL::NONE, GuideMove::Account, false>},
    {46, StageWon},
    {GQ_047, Reported, 0, To<UI_PANEL::QX_PvPInfoPanel, GuideMove::PvPPanel, true>},  // fought in
};

// Asks for order and completeness: rows 1 to 47 leave next at 48, which must be CQ_MAX_INDEX + 1.
// A missing or swapped row would make Of answer with another step, so it stops the build.
constexpr bool AreInOrder() {
  int next = 1;
  for (const GuideStep& step : steps)
    if (step.number != next++) return false;
  return next == CQ_MAX_INDEX + 1;
}
static_assert(AreInOrder());

}  // namespace

const GuideStep& GuideStep::Of(int step) {
  static constexpr GuideStep none{0, Reported};
  // Step 1 is index 0. Zero, a negative step or one past the end gets none, whose reader leaves
  // the progress unchanged.
  return step >= 1 && step <= int(std::size(steps)) ? steps[step - 1] : none;
}

// HeroesOfLevel and HeroesOfGrade keep a plain number in about, which must not pass for a hero, so
// the readers that count are named here.
int GuideStep::RaisedHero() const { return reads == Level || reads == Grade ? about : 0; }
int GuideStep::ArmedHero() const { return reads == HoldsNewWeapon ? about : 0; }

bool GuideStep::IsDoneWith(const RewardItem& reward) const {
  if (reads == HasJoined) return reward.Type() == REWARD_TYPE::CHARACTER && reward.value == about;
  // The table is asked only about a weapon. A value that it does not know gives null, which
  // IsLegendary takes as no.
  return reads == LegendaryWeapons && reward.Type() == REWARD_TYPE::WEAPON &&
         IsLegendary(Excel::SheetList::Inst->dic_Arms->TryGetValue(reward.value));
}
