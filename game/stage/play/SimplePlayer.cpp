#include "game/stage/play/SimplePlayer.h"

#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/battle/units/GameUnit.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/BoxInvenList.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/details/hero/GradeUp.h"
#include "game/characters/team/QX_TeamLevelUp_Upgrade.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/AchievementManager.h"
#include "game/run/SimpleRunner.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/battle/MainBattle_Loop.h"
#include "game/stage/buffs/StageBuff.h"
#include "game/stage/play/GiftWorth.h"
#include "game/stage/play/Outing.h"
#include "game/stage/play/ScreenPlay.h"
#include "game/stage/replays/SandClockManager.h"
#include "game/stage/track/QX_StageReward.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Battlefields.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/stages/StageBuffs.h"
#include "game/tables/stages/StageData.h"
#include "game/ui/SleepTimeoutPanel.h"
#include "game/ui/UICtrl.h"

using Excel::CharacterDic;
using Excel::SheetList;

namespace {

constexpr int glance = 30;         // frames between two looks at the screen
constexpr double standstill = 60;  // seconds without a change
constexpr double patience = 3;     // seconds until he looks again at a finger that points at nothing yet
constexpr int greatEvery = 100;    // stages
constexpr const char* playerName = "Seeker";

FORGET([] { SimplePlayer::Arrived = {}; });

}  // namespace

SimplePlayer::~SimplePlayer() = default;

SimplePlayer::SimplePlayer(Driver& playing, Habits his) : driver(playing), habits(his) {
  if (!Account::isSetInst() || !MainBattle::Inst) throw DriverError("nobody plays yet: enter first");
  // The story and the modes ask for a name, and whoever was spared them has none; arena and guild take nobody without.
  if (AccountLevel& level = *Account::Inst->accountLV; level.Nick.empty()) level.UpdateNick(playerName);
  hears.Open();
  if (habits.runs) runner = std::make_unique<SimpleRunner>();
  if (!habits.isGuided) return;
  guide.emplace(driver);
  spender.emplace(driver, habits.shops);
  driver.run("advert yes");
}

double SimplePlayer::Now() const { return driver.world().time().now; }

std::vector<std::string> SimplePlayer::Play(double seconds) {
  start = stage.begun = lastChange = lastEnd = Now();
  goldBefore = EverEarned(REWARD_TYPE::GOLD), karmaBefore = EverEarned(REWARD_TYPE::KARMA);
  rows = {"stage     time    minutes  tries  by time  heroes  level  grade  new"};
  while (Now() - start < seconds) {
    driver.frames(glance);
    Look();
  }
  rows.push_back(Row(stage, Now()) + "  ...");
  playedBefore += Now() - start;
  return std::move(rows);
}

/// The phone lies in a drawer: the game stands still, and what he earns meanwhile waits for him.
void SimplePlayer::BeAway(double seconds) {
  driver.run("focus off");
  driver.run(fmt::format("run {}", seconds));
  driver.run("focus on");
}

std::vector<std::string> SimplePlayer::PlayDays(int days, double secondsADay) {
  constexpr double breakfast = 600;  // in which the night is spent
  auto highest = [] {
    auto* wave = SheetList::Inst->dic_StageData->TryGetValue(Account::Inst->loopStageNum->MaxClearStage);
    return wave ? wave->STAGE_ID() : 0;
  };
  std::vector<std::string> table = {
      "day  from  after 10 minutes    to   new  defeats  longest in stage  heroes  level  grade  great boss, and what "
      "was new"};
  for (int number = 1; number <= days; number++) {
    if (number > 1) BeAway(86400 - secondsADay);
    int from = highest();
    defeats = 0;
    day = Day();
    Play(std::min(breakfast, secondsADay));
    int soon = highest();
    if (secondsADay > breakfast) Play(secondsADay - breakfast);
    if (number == 1) day.news = {fmt::format("{} things", day.news.size())};
    table.push_back(fmt::format("{:3}  {:4}  {:16}  {:4}  {:4}  {:7}  {:7.1f}  {:8}  {}  {}; {}", number, from, soon,
                                highest(), highest() - from, defeats, day.longest, day.slowest, Party(),
                                fmt::join(day.tries, ", "), fmt::join(day.news, ", ")));
  }
  return table;
}

void SimplePlayer::Look() {
  SleepTimeoutPanel::ReSetLastTouchTime();  // his hands are on the phone
  if (Close()) return;
  if (!Account::isSetInst() || !MainBattle::Inst) return;
  if (QX_StageReward::CanTake()) TakeAll("OnClick_RewardBtn");
  OpenGifts();
  Spend();
  if (guide) guide->Look(playedBefore + Now() - start);
  if (spender) spender->Glance(playedBefore + Now() - start);
  TakeGiftOfTheRoad();
  if (!great.stage) GoOut();
  great.stage ? WatchGreatBoss() : TryGreatBoss();
  if (runner) runner->Look();
  FireSkills();
  NoteStage();
  Watch();
}

/// One thing at a time, as a hand would.
bool SimplePlayer::Close() {
  struct Known {
    UI_PANEL panel;
    const char* press;  // none: it is closed
  };
  static constexpr Known inTheWay[] = {
      {UI_PANEL::QX_POPUP_PANEL, "Btn_Confirm"},
      {UI_PANEL::QX_RewardGetPanel, nullptr},
      {UI_PANEL::QX_OfflineReward, "QX_OfflineReward/EndPanel"},
      {UI_PANEL::QX_SpeechPanel, "OnClickNext"},
      {UI_PANEL::QX_Cartoon, "OnClickNext"},
      {UI_PANEL::QX_NickNamePanel, nullptr},
      {UI_PANEL::QX_TutorialPopUpObject, "OnClickBox:1"},
      {UI_PANEL::QX_TutorialPopUpObject, "OnClickTutorialObj"},
      {UI_PANEL::QX_Review, nullptr},
      {UI_PANEL::QX_RewardPanel, nullptr},
      {UI_PANEL::QX_TeamLevelUp, nullptr},
      {UI_PANEL::QX_GameInfoPanel, nullptr},
      {UI_PANEL::QX_GuildPanel, nullptr},
      {UI_PANEL::QX_ScenarioRandomBuff, "QX_ScenarioRandomBuff/leftBtn"},
  };
  if (UICtrl::Inst && UICtrl::Inst->IsActivePanel(UI_PANEL::QX_EventPanel)) {
    driver.run("attend");
    return true;
  }
  if (spender && UICtrl::Inst && UICtrl::Inst->IsActivePanel(UI_PANEL::QX_OfflineReward)) spender->DoubleTheNight();
  bool isWaiting = false;
  for (auto& [panel, press] : inTheWay) {
    if (!UICtrl::Inst || !UICtrl::Inst->IsActivePanel(panel)) continue;
    const bool isFinger = panel == UI_PANEL::QX_TutorialPopUpObject;
    if (isFinger && Now() < lastFinger + patience) continue;
    if (press) {
      try {
        driver.run(std::string("click ") + press);
        return true;
      } catch (const DriverError&) {
        if (isFinger) {  // it waits for the battle
          isWaiting = true;
          continue;
        }
      }
    }
    UICtrl::Inst->EndPanel(panel);
    return true;
  }
  if (isWaiting) lastFinger = Now();
  return false;
}

/// What the road gives, or the boxes hold: the panel behind a button of the main screen has one for all of it.
void SimplePlayer::TakeAll(const char* button) {
  try {
    driver.run(std::string("click ") + button);
    driver.frames(12);  // it comes forward
    driver.run("click QX_RewardPanel/AllReceiveBtn");
  } catch (const DriverError&) {  // something is in the way, or nothing is there: at the next look
  }
}

// --- what he buys ----------------------------------------------------------------------------------------------------

namespace {

bool Pay(REWARD_TYPE currency, const BigIntegerExtend& price) {
  PriceAsset& purse = Purse(currency);
  if (!purse.CheckCost(price)) return false;
  purse.Calculator(price);
  return true;
}

bool Raise(Character& character) {
  auto* step = SheetList::Inst->dic_CharLvUp->TryGetValue(character.Level);
  if (!step || !Pay(REWARD_TYPE::GOLD, step->needGold)) return false;
  character.UpdateChracterlevel(1);
  return true;
}

/// Of those who fight always the lowest, whose step costs least. The others only get what the limit waits for.
template <class IsLocked>
Character* Next(const std::vector<Character*>& fighters, const std::vector<Character*>& all, int Character::* step,
                IsLocked isLocked) {
  auto lowest = [&](const std::vector<Character*>& of) {
    auto found = std::ranges::min_element(of, {}, [&](Character* one) { return one->*step; });
    return found == of.end() ? nullptr : *found;
  };
  Character* next = lowest(fighters);
  if (next && isLocked(*next)) next = lowest(all);
  return next && !isLocked(*next) ? next : nullptr;
}

}  // namespace

/// Boxes of gold or karma that he was given, one kind after the other, so that it shows what each brings.
void SimplePlayer::OpenSacks() {
  constexpr int gold = 1501, karma = 2000, flasks = 100;
  std::map<int, int> closed;
  for (auto& [id, box] : *Account::Inst->boxInven)
    if (box.nowValue > 0 && (id == gold || (id > karma && id < karma + flasks))) closed[id] = box.nowValue;
  for (auto& [id, count] : closed) {
    const GiftWorth gift;
    Account::Inst->boxInven->GetAchiReward(id, TabItemList::NONE);
    sacks.push_back(
        fmt::format("stage {}: {} of {}: {}", stage.number, count, id == gold ? "gold" : "karma", gift.Told()));
  }
}

/// Now and then he takes what quests and goals give, opens his boxes, and every hero takes the best that was in them.
void SimplePlayer::OpenGifts() {
  if (Now() - lastGifts < 60) return;
  lastGifts = Now();
  Account& account = *Account::Inst;
  account.achievement->ReceiveAchiveMentAll(false);
  account.achievement->ReceiveDailyQuestAll(false);
  OpenSacks();
  TakeAll("OnClick_Inventory");
  auto& weapons = *SheetList::Inst->dic_Arms;
  auto worth = [&](const Excel::Arms& row) {
    WeaponItem* weapon = account.weaponInven->TryGetValue(row.ID);
    return !weapon || weapon->List.empty()
               ? BigIntegerExtend()
               : weapon->List[0].GetValue(weapon->Level, row.RealGrade, weapon->transcendenceLv);
  };
  for (auto& [id, hero] : *account.characters) {
    auto* held = weapons.TryGetValue(hero->weapon);
    const Excel::Arms* best = held;
    for (auto& [owned, weapon] : *account.weaponInven)
      if (auto* row = weapons.TryGetValue(owned); held && row && row->Type == held->Type)
        if (worth(*row) > worth(*best)) best = row;
    if (best == held) continue;
    if (WeaponItem* before = account.weaponInven->TryGetValue(held->ID)) before->SetEquip(false);
    hero->SetWeaponId(best->ID, true);
    account.weaponInven->TryGetValue(best->ID)->SetEquip(true);
    GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_EQUIP_WEAPON, best->ID, id);
  }
  ChooseParty();
  if (spender) spender->Look(stage.tries > 2, guide->Saves(REWARD_TYPE::KARMA));
}

/// The touch hero, and those who have fought longest.
bool SimplePlayer::IsTrained(const Character& fighter) const {
  return !habits.trained || fighter.ID < CharacterDic::TouchAttackIdx + habits.trained;
}

/// Whoever has found a much better weapon than the worst armed of those who fight takes his place.
void SimplePlayer::ChooseParty() {
  constexpr int muchBetter = 3;  // steps
  auto& roster = *Account::Inst->characters;
  auto& places = roster.S1_SpawnPosition;
  auto strength = [&](int id) {
    Character* hero = roster.TryGetValue(id);
    auto* weapon = hero ? SheetList::Inst->dic_Arms->TryGetValue(hero->weapon) : nullptr;
    return weapon ? weapon->RealGrade : 0;
  };
  if (habits.trained || std::ranges::count(places, -1)) return;
  auto worst = std::ranges::min_element(places, {}, strength);
  int best = *worst;
  for (auto& [id, hero] : roster)
    if (hero->pos < 0 && strength(id) > strength(best)) best = id;
  if (strength(best) < strength(*worst) + muchBetter) return;
  *worst = best;
  roster.UpdateRealSpawnPosition_S1();
  GameEventSubject::SendGameEvent(GameEventType::CHARACTER_REPOSITION_SET);
}

void SimplePlayer::Spend() {
  std::vector<Character*> fighters, all;
  for (auto& [id, character] : *Account::Inst->characters) {
    if (id == CharacterDic::BarricadeIndex) continue;
    all.push_back(character.get());
    if ((id == CharacterDic::TouchAttackIdx || character->pos >= 0 || habits.only) && IsTrained(*character))
      fighters.push_back(character.get());
  }
  auto& limits = *SheetList::Inst->dic_LvUpLimit;
  bool bought = false;
  auto saves = [&](REWARD_TYPE currency) { return guide && guide->Saves(currency); };
  auto isLevelLocked = [&](auto& one) { return limits.IsLockLevel(one); };
  auto isGradeLocked = [&](auto& one) { return limits.IsLockGrade(one); };
  while (Character* next = saves(REWARD_TYPE::GOLD) ? nullptr : Next(fighters, all, &Character::Level, isLevelLocked)) {
    if (!Raise(*next)) break;
    bought = true;
  }
  while (Character* next =
             saves(REWARD_TYPE::KARMA) ? nullptr : Next(fighters, all, &Character::OriginGrade, isGradeLocked)) {
    if (!GradeUp::Buy(*next)) break;
    bought = true;
  }
  if (bought) Account::Inst->ModifyStats();
}

/// At bosses: a skill holds the field for almost a second, which is more than it saves against those who fall at once.
void SimplePlayer::FireSkills() {
  auto* battle = dynamic_cast<StageBattle*>(MainBattle::Inst.get());
  if (!battle || battle->TotalRemainTime <= 0) return;
  ScreenPlay::FireSkills();
}

/// The buff that waits for him: he saves it until something beats him again and again, and a hero reminds him of it.
void SimplePlayer::TakeGiftOfTheRoad() {
  constexpr int remindedAfter = 2;  // defeats
  StageBuff& buffs = MyStageBuff();
  if (!habits.isGuided || stage.tries <= remindedAfter || !buffs.Offered() || buffs.CoolTime() > 0) return;
  buffs.SetNewBuff(false);
  gifts++;
}

/// Other modes; what becomes of him there is none of the road's defeats. While the scene changes, as behind a great
/// boss, he waits: the new one closes whatever he has opened.
void SimplePlayer::GoOut() {
  const double often = guide && guide->SendsHimOut() ? 30 : 300;
  if (GameManager::isSwitching) return;
  if ((!(habits.isGuided && habits.goesOut) && !habits.only) || Now() - lastOuting < often) return;
  lastOuting = Now();
  hears.Close();
  for (const Outing& outing : Outing::All())
    if (std::string came = habits.only && habits.only != &outing ? "" : outing.go(driver); !came.empty())
      outings.push_back(fmt::format("stage {}: {}", stage.number, came));
  hears.Open();
  lastChange = lastEnd = Now();
}

/// Whoever beats the great boss ahead goes on behind him. A free try, when a stage begins; who was far from it waits
/// for tomorrow.
void SimplePlayer::TryGreatBoss() {
  constexpr int near = 5;         // stages from which he simply walks there
  constexpr float nearly = 0.35;  // of the boss's HP
  SandClockManager& clock = *Account::Inst->sandClock;
  if (!habits.isGuided || clock.isActivate || GameManager::IsRun() || GameManager::isSwitching) return;
  if (MainBattle::Inst->State != STAGE_STATE::BATTLE || Road::Now().PlaceOf(Account::Inst->GetCurrentStage()) != 1)
    return;
  int now = Road::Now().StageOf(Account::Inst->GetMaxClearStage());
  int next = now / greatEvery * greatEvery + greatEvery;
  if (now <= greatEvery || next - now < near || now == great.from) return;
  if (!SheetList::Inst->dic_StageData->ContainsKey(Road::Now().LastWaveOf(next))) return;  // the road ends before him
  if (DateTime today = TimeControl::UTCNOW().Date(); today != great.day) great.day = today, great.left = 0;
  clock.UpdateBossTryDay();
  if (great.left > nearly || !clock.IsBossTryFree()) return;
  great = {.stage = next, .from = now, .left = 1, .day = great.day};
  clock.UpdateBossTryPay();
  clock.ActivateSandClock(next, true);
}

void SimplePlayer::WatchGreatBoss() {
  if (Account::Inst->sandClock->isBossTryActive) {
    BigIntegerExtend hp, most;
    for (GameUnit& unit : MainBattle::Inst->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
      if (unit.Data().isBoss) hp += unit.NowHP, most += unit.MaxHP();
    if (most > 0) great.left = (hp / most).ToFloat();
    return;
  }
  bool isBeaten = Road::Now().StageOf(Account::Inst->GetMaxClearStage()) > great.stage;
  day.tries.push_back(isBeaten ? fmt::format("from {} behind {}", great.from, great.stage)
                               : fmt::format("{:.0f} % of {} left", 100 * great.left, great.stage));
  outings.push_back(fmt::format("stage {}: great boss {}", great.from, isBeaten ? "beaten" : "lost"));
  great.stage = 0;
}

// --- what he tells ---------------------------------------------------------------------------------------------------

void SimplePlayer::NoteStage() {
  int wave = Account::Inst->GetCurrentStage();
  int number = Road::Now().StageOf(Account::Inst->GetMaxClearStage());
  if (!stage.number) stage.number = number;
  if (number != stage.number) {
    rows.push_back(Row(stage, Now()));
    stage = Stage();
    stage.number = number;
    if (Arrived) Arrived(number);
    stage.begun = Now();
  }
  if (day.stage != number) day.stage = number, day.minutes = 0;
  if (double since = Now() - lastNote; since < standstill) day.minutes += since / 60;
  lastNote = Now();
  if (day.minutes > day.longest) day.longest = day.minutes, day.slowest = number;
  lastWave = wave;
  NoteNews();
}

void SimplePlayer::NoteEnd(GameEvent& ge) {
  if (double took = Now() - lastEnd; took > longestWave.minutes * 60 && !great.stage)
    longestWave = {took / 60, Account::Inst->GetCurrentStage()};
  lastEnd = Now();
  if (ge.ReadBool() || great.stage) return;  // the road has not held him up
  stage.tries++;
  defeats++;
  auto* battle = dynamic_cast<StageBattle*>(MainBattle::Inst.get());
  if (battle && battle->RemainTime <= 0 && battle->TotalRemainTime > 0) stage.lostByTime++;
}

/// What he has never seen before.
void SimplePlayer::NoteNews() {
  auto meet = [&](std::string what) {
    if (!met.insert(what).second) return;
    if (!what.starts_with("skill")) day.news.push_back(what);
    stage.news.push_back(std::move(what));
  };
  for (auto& [id, character] : *Account::Inst->characters) {
    meet(fmt::format("hero {}", id));
    if (character->activeSkillID > 0) meet(fmt::format("skill {}", character->activeSkillID));
  }
  for (auto& [id, weapon] : *Account::Inst->weaponInven)
    if (weapon.ArmsData) meet(fmt::format("a weapon of grade {}", weapon.ArmsData->Grade));
  for (auto& [id, memorial] : Account::Inst->accountSkill->Memorials()) meet(fmt::format("memorial {}", id));
  for (auto& [id, since] : *Account::Inst->costumeMap) meet(fmt::format("costume {}", id));
  for (GameUnit& unit : MainBattle::Inst->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
    if (unit.unit) meet(fmt::format("monster {}", unit.Data().Idx()));
  if (auto* land = SheetList::Inst->dic_StageBG->TryGetValue(SheetList::Inst->dic_StageBG->GetStageBGID(stage.number)))
    meet(land->MapPrefab.substr(land->MapPrefab.rfind('/') + 1));
  for (auto& [id, power] : *SheetList::Inst->dic_StageBossBuffData)
    if (power.Type == int(Excel::StageBossBuffDataDic::StageType::ScenarioLoop) && power.StageID == lastWave)
      meet(fmt::format("boss's power {}", id));
}

std::string SimplePlayer::Income() const {
  BigIntegerExtend hours = (Now() - start) / 3600;
  return fmt::format("an hour brings {} gold and {} karma",
                     ((EverEarned(REWARD_TYPE::GOLD) - goldBefore) / hours).ToDisplay(),
                     ((EverEarned(REWARD_TYPE::KARMA) - karmaBefore) / hours).ToDisplay());
}

std::string SimplePlayer::Party() const {
  int level = 0, grade = 0, count = 0;
  for (int id : Account::Inst->characters->S1_SpawnPosition)
    if (Character* character = Account::Inst->characters->TryGetValue(id)) {
      level = std::max(level, QX_TeamLevelUp_Upgrade::UnitLevel(character->Level));
      grade = std::max(grade, character->OriginGrade);
      count++;
    }
  return fmt::format("{:6}  {:5}  {:5}", count, level, grade);
}

std::string SimplePlayer::Row(const Stage& of, double until) const {
  int minutes = int((until - start) / 60);
  return fmt::format("{:5}  {:3}:{:02}  {:9.1f}  {:5}  {:7}  {}  {}", of.number, minutes / 60, minutes % 60,
                     (until - of.begun) / 60, of.tries, of.lostByTime, Party(), fmt::join(of.news, ", "));
}

std::vector<std::string> SimplePlayer::Diary() const {
  std::vector<std::string> lines;
  if (guide) lines = guide->Rows();
  if (spender)
    for (auto& row : spender->Rows()) lines.push_back(std::move(row));
  lines.push_back(fmt::format("the longest wave took {:.1f} minutes: wave {}", longestWave.minutes, longestWave.wave));
  lines.insert(lines.end(), sacks.begin(), sacks.end());
  lines.push_back(fmt::format("{} gifts of the road taken when he was stuck", gifts));
  lines.insert(lines.end(), outings.begin(), outings.end());
  return lines;
}

void SimplePlayer::Watch() {
  std::size_t now = MainBattle::Inst->UnitCount() * 100'000 + std::size_t(lastWave);
  if (now != monsters) {
    monsters = now;
    lastChange = Now();
  }
  if (Now() - lastChange < standstill) return;
  for (auto& row : rows) std::fprintf(stderr, "%s\n", row.c_str());
  throw DriverError("nothing has happened for a minute:\n" + driver.run("battle") + "\n" + driver.run("tree"));
}
