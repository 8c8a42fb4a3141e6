/*
 * Works through the guide's steps and keeps a log of them. Look is meant to be called again and
 * again: it adds an entry when the step's number changes, then either lets Do try an unfinished
 * step, or clicks for the reward of a finished one. Do uses the helpers below, which change the
 * account directly, or Visit, which goes through the screens with the driver. Saves and
 * SendsHimOut answer from the present step alone, and Rows prints the log.
 */
#include "game/stage/play/GuideDiary.h"

#include <algorithm>
#include <array>

#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/details/hero/GradeUp.h"
#include "game/characters/team/QX_TeamLevelUp_Upgrade.h"
#include "game/core/events/GameEventSubject.h"
#include "game/quests/GuideQuestControl.h"
#include "game/quests/guide/GuideMove.h"
#include "game/quests/guide/GuideQuest.h"
#include "game/quests/guide/GuideSteps.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/buffs/StageBuff.h"
#include "game/stage/play/GiftWorth.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/WeaponGrowth.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/ui/UICtrl.h"

namespace {

constexpr double betweenDeeds = 5;  // seconds between two deeds
constexpr int lantern = 38;         // the step that raises the first memorial

/// A hero whom the party has left behind catches up, as far as gold allows.
void RaiseTo(int id, int target) {
  Character* hero = Account::Inst->characters->TryGetValue(id);
  if (!hero) return;
  PriceAsset& gold = Account::Inst->assets->Assets(REWARD_TYPE::GOLD);
  auto& sheets = *Excel::SheetList::Inst;
  bool isRaised = false;
  // The target is measured in UnitLevel, while the row and its price go by hero->Level. The loop
  // also ends at a limit, at a level without a row, or when gold falls short; levels bought until
  // then stay.
  while (QX_TeamLevelUp_Upgrade::UnitLevel(hero->Level) < target && !sheets.dic_LvUpLimit->IsLockLevel(*hero)) {
    auto* step = sheets.dic_CharLvUp->TryGetValue(hero->Level);
    if (!step || !gold.CheckCost(step->needGold)) break;
    gold.Calculator(step->needGold);
    hero->UpdateChracterlevel(1);
    isRaised = true;
  }
  // Once behind all levels, and not at all when none was bought.
  if (isRaised) Account::Inst->ModifyStats();
}

/// Any other weapon: he takes the best one again when he next looks into his bags.
void TryAnotherWeapon() {
  Account& account = *Account::Inst;
  for (auto& [id, hero] : *account.characters) {
    WeaponItem* held = account.weaponInven->TryGetValue(hero->weapon);
    // Who holds nothing is passed over, as there is no type to match.
    if (!held) continue;
    for (auto& [other, weapon] : *account.weaponInven)
      if (other != hero->weapon && weapon.Type == held->Type) {
        // The flags on both weapons move together with the hero's id: the old one is freed before
        // the new one is marked. The return below ends the search, so one call changes the weapon
        // of one hero.
        held->SetEquip(false);
        hero->SetWeaponId(other, true);
        weapon.SetEquip(true);
        GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_EQUIP_WEAPON, other, id);
        return;
      }
  }
}

/// The cheapest level that stones pay, whoever holds the weapon.
void ForgeAnyWeapon() {
  Account& account = *Account::Inst;
  for (auto& [id, weapon] : *account.weaponInven) {
    auto* costs = weapon.ArmsData ? Excel::SheetList::Inst->dic_ArmsLvUp->TryGetValue(weapon.ArmsData->Grade) : nullptr;
    // SetUpLevel does the raising itself. Any answer but Complete moves on to the next weapon, and
    // the first Complete ends the search.
    if (!costs || weapon.SetUpLevel(costs, 1) != WeaponItem::levelUpSate::Complete) continue;
    weapon.Init();
    account.ModifyStats();
    GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_UPGRADE_WEAPON, id);
    return;
  }
}

void Improve(int id) {
  Character* hero = Account::Inst->characters->TryGetValue(id);
  // Buy comes last, when the hero is found and no limit locks his grade; the stats are renewed
  // only if it succeeds.
  if (hero && !Excel::SheetList::Inst->dic_LvUpLimit->IsLockGrade(*hero) && GradeUp::Buy(*hero))
    Account::Inst->ModifyStats();
}

/// Gold for the level, or karma for the grade of the hero whom the present step is about; neither while a limit makes
/// him wait for the others.
std::optional<REWARD_TYPE> RaisesHeroOfGuide() {
  Character* hero = Account::Inst->characters->TryGetValue(HeroOfGuide());
  if (!hero) return {};
  auto way = GuideStep::Of(Account::Inst->GuideQuest->CurrentIndex()).Way();
  // The screen to which the step leads decides: the level screen means gold, another screen or no
  // way at all means karma.
  const bool isLevel = way && way->panel == UI_PANEL::QX_TeamLevelUp;
  auto& limits = *Excel::SheetList::Inst->dic_LvUpLimit;
  if (isLevel ? limits.IsLockLevel(*hero) : limits.IsLockGrade(*hero)) return {};
  return isLevel ? REWARD_TYPE::GOLD : REWARD_TYPE::KARMA;
}

void RaiseMemorial(int id) {
  Account::Inst->accountSkill->UpdateMemorial(id);  // if karma covers it
  Account::Inst->ModifyStats();
}

}  // namespace

bool GuideDiary::Saves(REWARD_TYPE currency) const {
  // An empty answer equals no currency, so a missing or locked hero makes nobody save.
  return RaisesHeroOfGuide() == currency ||
         (currency == REWARD_TYPE::KARMA && Account::Inst->GuideQuest->IsAsking(lantern));
}

bool GuideDiary::SendsHimOut() const {
  using enum GuideQuestControl::EIdx;
  return std::ranges::any_of(std::array{GQ_033, GQ_040, GQ_047},
                             [](int step) { return Account::Inst->GuideQuest->IsAsking(step); });
}

void GuideDiary::Look(double played) {
  GuideQuestControl& guide = *Account::Inst->GuideQuest;
  auto* row = guide.GetCurrentTableData();
  if (!row) return;
  if (steps.empty() || steps.back().number != row->Idx) {
    // Comes before IsCompleted is read for the new entry, so that wasDone takes in what was
    // reached before the step came.
    guide.CheckQuestProgressing();
    steps.push_back({row->Idx, row->QuestParameter > 0, guide.IsCompleted(), played});
  }
  if (!guide.IsCompleted()) {
    // lastDeed starts at 0, so the first five seconds pass without a deed too. After a deed at 12
    // the next one comes at 17 or later.
    if (played - lastDeed < betweenDeeds) return;
    lastDeed = played;
    return Do(row->Idx);
  }
  // Set once: it keeps the first look that found the step complete, even when the click below
  // fails and has to be repeated.
  if (steps.back().done < 0) steps.back().done = played;
  const auto reward = REWARD_TYPE(row->QuestRewardType);
  const GiftWorth gift;
  // The gift is measured from before the click. When the click throws, Told is skipped too and the
  // entry's gift stays as it was.
  try {
    driver.run("click OnClick_MainButton");
    if (reward == REWARD_TYPE::GOLD || reward == REWARD_TYPE::KARMA) steps.back().gift = gift.Told();
  } catch (const engine::DriverError&) {  // something is in the way: at the next look
  }
}

/// Opens a screen, touches what the step is about, and closes it again.
void GuideDiary::Visit(const char* panel, const char* press) const {
  try {
    driver.run(fmt::format("open {}", panel));
    driver.frames(30);  // it comes forward
    if (press) driver.run(fmt::format("click {}", press));
    driver.frames(12);
  } catch (const engine::DriverError&) {  // not yet
  }
  // Closing has its own try, so it is attempted even when the click before it failed. Only the
  // first word names the panel: "QX_RewardPanel Reward_Inventory" closes QX_RewardPanel.
  std::string name(panel);
  try {
    driver.run("close " + name.substr(0, name.find(' ')));
  } catch (const engine::DriverError&) {  // it has closed itself
  }
}

/// What he would not do without being asked. The rest comes as he plays.
void GuideDiary::Do(int step) {
  // Only the default branch needs it. Look has made sure that there is a row before it comes here.
  int target = Account::Inst->GuideQuest->GetCurrentTableData()->QuestParameter;
  switch (step) {
    case 2:
      return Visit("QX_RewardPanel Reward_Inventory", "QX_RewardPanel/AllReceiveBtn");
    case 10:
      return TryAnotherWeapon();
    case 18: {
      SandClockManager& clock = *Account::Inst->sandClock;
      auto* wave = Excel::SheetList::Inst->dic_StageData->TryGetValue(Account::Inst->loopStageNum->MaxClearStage);
      // If the highest cleared wave lies in stage 7, the clock is set to stage 6. In stage 1 there
      // is no earlier one, and it is not started.
      if (!clock.isActivate && wave && wave->STAGE_ID() > 1) clock.ActivateSandClock(wave->STAGE_ID() - 1, false);
      // Asked anew and not as an else, because the line above may just have started the clock;
      // then its panel is visited in the same deed.
      if (clock.isActivate) Visit("QX_DeactivateTimePanel", "QX_DeactivateTimePanel/rightBtn");
      return;
    }
    case 26:
      return Visit("QX_AchiPanel");
    case 27:
      return Visit("QX_ShopPanel");
    case 29:
      return Visit("QX_CostumePanel");
    case 34:
      return Visit("QX_OptionPanel", "Community:1");
    case 35:
      return Visit("QX_ProfilePanel", "OnClickProfile:1");
    case lantern:
      return RaiseMemorial(1001);
    case 41:
      return ForgeAnyWeapon();
    case 42:
      // Without an offer, or while the cool time runs, nothing is pressed and a later deed tries
      // again.
      if (Account::Inst->stage_buff->Offered() && Account::Inst->stage_buff->CoolTime() <= 0)
        Visit("QX_ScenarioRandomBuff", "QX_ScenarioRandomBuff/leftBtn");
      return;
    default:
      // Gold raises the hero up to target in one go, karma buys one grade. When he is missing or
      // locked nothing happens, and the step waits.
      if (auto price = RaisesHeroOfGuide())
        price == REWARD_TYPE::GOLD ? RaiseTo(HeroOfGuide(), target) : Improve(HeroOfGuide());
  }
}

std::vector<std::string> GuideDiary::Rows() const {
  std::vector<std::string> rows{"guide    came  waited  done"};
  int known = 0;
  // Hours and minutes, with the seconds cut off: 3725 gives "  1:02".
  auto clock = [](double seconds) { return fmt::format("{:3}:{:02}", int(seconds) / 3600, int(seconds) / 60 % 60); };
  for (const Step& step : steps) {
    // A step that asks for nothing is listed as a gift and not counted as known, even if it was
    // complete at once.
    bool isDone = step.done >= 0, isNothingNew = step.asks && step.wasDone;
    known += isNothingNew;
    auto* row = Excel::SheetList::Inst->dic_GuideQuest->TryGetValue(step.number);
    // The wait is told in minutes: 90 seconds become 1.5, and a step that is still open shows
    // "...".
    rows.push_back(fmt::format("{:5}  {}  {:6}  {}  {}{}{}", step.number, clock(step.came),
                               isDone ? fmt::format("{:.1f}", (step.done - step.came) / 60) : "...",
                               isNothingNew ? "when it came"
                               : step.asks  ? "            "
                                            : "a gift      ",
                               row ? std::string(row->QuestName) : "", step.gift.empty() ? "" : ": ", step.gift));
  }
  rows.push_back(fmt::format("{} steps were done when they came", known));
  return rows;
}
