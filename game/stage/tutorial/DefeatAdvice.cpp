/*
 * Chooses which steps of the sheet Tutorial are worth saying to somebody who has lost, and puts
 * the names of the moment into their text. A step names its condition in `value`; the conditions
 * register themselves by name in one map as they are constructed, and Helps, TextOf and Opened
 * look them up there. StepsThat is the filter that the three choosers share: kind, progress on the
 * road, the chooser's own rule, and last the condition. A `value` that is not in the map, such as
 * a number of seconds, counts as a condition that holds.
 */
#include "game/stage/tutorial/DefeatAdvice.h"

#include <algorithm>
#include <map>
#include <string_view>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/BoxInvenList.h"
#include "game/characters/team/LevelUpPrice.h"
#include "game/core/text/FormatText.h"
#include "game/shop/AccountShopMap.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/buffs/StageBuff.h"
#include "game/stage/track/QX_StageReward.h"
#include "game/stage/tutorial/MenuNotifi.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/LevelLimits.h"
#include "game/tables/heroes/Stats.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageBuffs.h"
#include "game/ui/screens/QX_Cartoon.h"

using Excel::SheetList;
using Excel::Tutorial;

namespace {

bool AHeroWaits() {
  return QX_StageReward::IsDue([](const RewardItem& reward) { return reward.Type() == REWARD_TYPE::CHARACTER; });
}

constexpr std::ptrdiff_t front = 2;  // so many places reach no flyer

// A place holds the id of a hero, or a negative number when it is free. {1001, -1, -1, -1, -1}
// gives true, {-1, -1, 1001, -1, -1} false. The size is tested first because begin() + front must
// not pass the end.
bool AllStandInFront() {
  auto& places = Account::Inst->characters->S1_SpawnPosition;
  return std::ptrdiff_t(places.size()) > front &&
         std::all_of(places.begin() + front, places.end(), [](int id) { return id < 0; });
}

/// With fewer heroes than places in front there is nobody to move.
bool NobodyReachesFlyers() {
  auto fits = [](auto& owned) { return owned.second->PlayerSheet() && owned.second->PlayerSheet()->CharType == 1; };
  // Three heroes that fit are enough, two are not: those could both be in front with nobody left
  // over.
  return AllStandInFront() && std::ranges::count_if(*Account::Inst->characters, fits) > front;
}

bool AHeroForFlyersWaits() { return AllStandInFront() && AHeroWaits(); }

template <class Test>
bool AnyFighter(Test test) {
  return std::ranges::any_of(*Account::Inst->characters, [&](auto& owned) {
    // The one under TouchAttackIdx counts as fighting without a place; the others need one, that
    // is, a `pos` of 0 or more.
    bool fights = owned.first == Excel::CharacterDic::TouchAttackIdx || owned.second->pos >= 0;
    return fights && test(*owned.second);
  });
}

bool SomebodyIsBehind() {
  return AnyFighter([](const Character& hero) { return WhoIsBehindInLevel(hero.Level); });
}

bool ASwitchIsOff() { return WhoHoldsUpTheSwitches(); }
// Asks anew who it is, since things may have changed after the condition was tested. If there is
// nobody by then, or he has no sheet, the text is returned as it is.
std::string NameWhoseSwitch(const std::string& said) {
  const Character* missing = WhoHoldsUpTheSwitches();
  auto* row = missing ? missing->PlayerSheet() : nullptr;
  return row ? FormatText(said, row->Name.ToString()) : said;
}

/// A lost fight in which they were used leaves them cooling down.
bool NobodyUsesSkills() {
  // While skills go off by themselves there is nothing to advise.
  if (Account::Inst->shops->buffGroup.UpdateShopBuffControl(ShopBuff::AUTO_SKILL)) return false;
  auto& heroes = *Account::Inst->characters;
  auto fights = [](auto& owned) { return owned.second->pos >= 0 && owned.second->activeSkillID > 0; };
  // One hero with a skill must fight, or none_of would be true of an empty team. A single skill
  // that is cooling down is enough to say that they are used.
  return std::ranges::any_of(heroes, fights) &&
         std::ranges::none_of(heroes, [&](auto& owned) { return fights(owned) && owned.second->isSkillCoolTime(); });
}

bool GoldIsThere() {
  auto& gold = Account::Inst->assets->Assets(REWARD_TYPE::GOLD);
  return AnyFighter([&](const Character& hero) {
    auto price = LevelUpPrice::Of(hero.Level, LevelUpPrice::Steps::Level, gold.Value());
    // One level that can be paid is not worth a word; it takes two for the same hero.
    return price.end == LevelUpPrice::End::price && price.levels > 1;
  });
}

/// Whoever fights could have twice his levels: nobody has spent anything yet.
bool GoldWouldDoubleUs() {
  const BigIntegerExtend gold = Account::Inst->assets->Assets(REWARD_TYPE::GOLD).Value();
  const int few = int(SheetList::Inst->dic_CONST->LevelCountValue);
  // Read it as: no fighter would get fewer levels than he has, or than `few` if that is more. Were
  // `few` 10, somebody at level 40 would have to be able to pay 40 more, and somebody at level 3
  // would need 10.
  return !AnyFighter([&](const Character& hero) {
    return LevelUpPrice::Of(hero.Level, LevelUpPrice::Steps::Max, gold).levels < std::max(hero.Level, few);
  });
}

bool ABoxWaits() {
  return std::ranges::any_of(*Account::Inst->boxInven, [](auto& box) { return box.second.nowValue > 0; });
}

/// Gold wins no fight.
bool AGiftOfTheRoadWaits() {
  // An offer that is cooling down counts as none, and so does one whose group is not in the sheet.
  // One bonus besides gold makes the offer worth naming.
  const StageBuff& buffs = MyStageBuff();
  const Excel::StageTimerBuff* offer = buffs.Offered();
  auto* bonuses =
      offer && buffs.CoolTime() <= 0 ? SheetList::Inst->TryGetBuffGroup(offer->BuffEncounterGroup) : nullptr;
  return bonuses && std::ranges::any_of(*bonuses, [](auto* row) {
           return row->BuffType != int(App::Enum::STATS::AC_STAGE_GOLD_GET_UP);
         });
}

bool TheRoadIsWon() { return MyStages().isRoadWon; }

/// Whoever has been in a mode has seen its story.
template <QX_Cartoon::CartoonList story>
bool WasNeverThere() {
  // The key alone counts, whatever value is stored with it.
  return !Account::Inst->menuNotifi->ContainsKey(QX_Cartoon::Names[int(story)]);
}

bool TheArenaIsNew() {
  // The level must be above nPvP_StartLevel; reaching it is not enough.
  return Account::Inst->accountLV->CurrentLV > SheetList::Inst->dic_CONST->nPvP_StartLevel &&
         WasNeverThere<QX_Cartoon::CartoonList::PvPCartton>();
}

using Conditions = std::map<std::string_view, DefeatAdvice::Condition>;
// A static inside a function is made at the first call. A plain global might not exist yet when a
// Condition in another source file registers, for their order across files is not fixed. The keys
// are views, so the names have to outlive the map, as literals do.
Conditions& All() {
  static Conditions all;  // filled while other statics are made
  return all;
}
const DefeatAdvice::Condition* ConditionOf(const Tutorial& step) {
  auto found = All().find(step.value);
  return found == All().end() ? nullptr : &found->second;
}

// The array itself is not read again: the constructor of each element puts a copy into All().
const DefeatAdvice::Condition conditions[] = {
    {"AHeroWaits", AHeroWaits},
    {"AHeroForFlyersWaits", AHeroForFlyersWaits},
    {"NobodyReachesFlyers", NobodyReachesFlyers},
    {"SomebodyIsBehind", SomebodyIsBehind},
    {"ASwitchIsOff", ASwitchIsOff, NameWhoseSwitch},
    {"NobodyUsesSkills", NobodyUsesSkills},
    {"GoldIsThere", GoldIsThere},
    {"GoldWouldDoubleUs", GoldWouldDoubleUs},
    {"ABoxWaits", ABoxWaits},
    {"AGiftOfTheRoadWaits", AGiftOfTheRoadWaits},
    {"TheArenaIsNew", TheArenaIsNew},
    {"TheRoadIsWon", TheRoadIsWon},
    {"NeverInTheRaid", WasNeverThere<QX_Cartoon::CartoonList::RaidCartton>},
    {"NeverInTheDungeon", WasNeverThere<QX_Cartoon::CartoonList::DungeonCartton>},
    {"NeverInTheKingdom", WasNeverThere<QX_Cartoon::CartoonList::CKCartton>},
    {"NeverInTheStoneDungeon", WasNeverThere<QX_Cartoon::CartoonList::StoneDungeonCartton>},
};

template <class Fits>
DefeatAdvice::Steps StepsThat(Fits fits) {
  using enum Excel::TutorialDic::Status;
  DefeatAdvice::Steps steps;
  if (!Account::isSetInst()) return steps;
  for (const Tutorial& row : SheetList::Inst->dic_Tutorial->Values()) {
    bool isAdvice = Excel::TutorialDic::Is(row, PCLose_Touch) || Excel::TutorialDic::Is(row, PCLose_Stay);
    // The comparison is strict: a step with stageId 5 is held back while MaxClearStage is 5 and
    // comes from 6 on. The condition is tested last, for those rows alone that have passed the
    // rest.
    if (isAdvice && row.stageId < Account::Inst->loopStageNum->MaxClearStage && fits(row) && DefeatAdvice::Helps(row))
      steps.push_back(&row);
  }
  return steps;
}

}  // namespace

DefeatAdvice::Steps DefeatAdvice::InTheRun() {
  constexpr int beforeALap = -2;
  Steps steps = StepsThat([](const Tutorial& row) {
    return row.viewStageStartOrEnd == beforeALap && !Account::Inst->menuNotifi->IsDone(row);
  });
  // The first in the order of the sheet wins, so better advice has to stand higher there.
  if (steps.size() > 1) steps.resize(1);
  return steps;
}

std::string DefeatAdvice::TextOf(const Tutorial& step) {
  // Text functions such as NameWhoseSwitch read the account, so without one the plain text must
  // do.
  auto* about = Account::isSetInst() ? ConditionOf(step) : nullptr;
  return about && about->text ? about->text(step.Text) : step.Text;
}

void DefeatAdvice::Opened(const Tutorial& step) {
  if (auto* about = ConditionOf(step); about && about->opened) about->opened();
}

DefeatAdvice::Condition::Condition(std::string_view name, bool (*holds)(), std::string (*text)(const std::string&),
                                   void (*opened)())
    : holds(holds), text(text), opened(opened) {
  // The same name a second time replaces the earlier condition. The members are set before this
  // body runs, so the copy is complete.
  All().insert_or_assign(name, *this);
}
bool DefeatAdvice::Helps(const Tutorial& step) {
  auto* about = ConditionOf(step);
  return !about || about->holds();
}

bool DefeatAdvice::IsKnown(std::string_view condition) { return All().contains(condition); }

DefeatAdvice::Steps DefeatAdvice::WhenTheBarricadeFalls() {
  // Unlike the other two it keeps whatever fits, in the order of the sheet.
  return StepsThat(
      [](const Tutorial& row) { return !row.viewStageStartOrEnd && !Account::Inst->menuNotifi->IsDone(row); });
}

DefeatAdvice::Steps DefeatAdvice::After(int defeats) {
  Steps steps = StepsThat([defeats](const Tutorial& row) {
    // With 5 in the row it speaks after 5, 10 and 15 defeats. Testing for more than 0 keeps out
    // the special values -1 and -2 and a division by zero, and `defeats > 0` is needed because 0 %
    // 5 is 0 too. IsDone is not asked, so the same advice can come again.
    return row.viewStageStartOrEnd > 0 && defeats > 0 && defeats % row.viewStageStartOrEnd == 0;
  });
  if (steps.size() > 1) steps.resize(1);
  return steps;
}
