#include "game/stage/play/SimplePlayer.h"

#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/battle/units/GameUnit.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/hero/GradeUp.h"
#include "game/characters/team/QX_TeamLevelUp_Upgrade.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/events/GameEventSubject.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/battle/MainBattle_Loop.h"
#include "game/stage/track/QX_StageReward.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Battlefields.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/stages/StageBuffs.h"
#include "game/tables/stages/StageData.h"
#include "game/ui/UICtrl.h"

using Excel::CharacterDic;
using Excel::SheetList;

namespace {

constexpr int glance = 30;         // frames between two looks at the screen
constexpr double standstill = 60;  // seconds without a change
constexpr const char* playerName = "Seeker";

PriceAsset& Owned(REWARD_TYPE currency) { return Account::Inst->assets->Assets(currency); }

}  // namespace

double SimplePlayer::Now() const { return driver.world().time().now; }

std::vector<std::string> SimplePlayer::Play(double seconds) {
  if (!Account::isSetInst() || !MainBattle::Inst) throw DriverError("nobody plays yet: enter first");
  start = stage.begun = lastChange = Now();
  rows = {"stage     time    minutes  tries  by time  heroes  level  grade  new"};
  while (Now() - start < seconds) {
    driver.frames(glance);
    Look();
  }
  rows.push_back(Row(stage, Now()) + "  ...");
  return std::move(rows);
}

void SimplePlayer::Look() {
  if (Close()) return;
  if (!Account::isSetInst() || !MainBattle::Inst) return;
  QX_StageReward::GetAllStageReward();
  Spend();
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
      {UI_PANEL::QX_SpeechPanel, "OnClickNext"},
      {UI_PANEL::QX_Cartoon, "OnClickNext"},
      {UI_PANEL::QX_NickNamePanel, nullptr},
      {UI_PANEL::QX_TutorialPopUpObject, "OnClickTutorialObj"},
      {UI_PANEL::QX_Review, nullptr},
      {UI_PANEL::QX_RewardPanel, nullptr},
  };
  if (UICtrl::Inst && UICtrl::Inst->IsActivePanel(UI_PANEL::QX_EventPanel)) return driver.run("attend"), true;
  for (auto& [panel, press] : inTheWay) {
    if (!UICtrl::Inst || !UICtrl::Inst->IsActivePanel(panel)) continue;
    if (panel == UI_PANEL::QX_NickNamePanel) Account::Inst->accountLV->UpdateNick(playerName);
    if (press) {
      try {
        driver.run(std::string("click ") + press);
        return true;
      } catch (const DriverError&) {
        if (panel == UI_PANEL::QX_TutorialPopUpObject) continue;  // it waits for the battle
      }
    }
    UICtrl::Inst->EndPanel(panel);
    return true;
  }
  return false;
}

// --- what he buys ----------------------------------------------------------------------------------------------------

namespace {

bool Pay(REWARD_TYPE currency, const BigIntegerExtend& price) {
  PriceAsset& purse = Owned(currency);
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
Character* Next(const std::vector<Character*>& fighters, const std::vector<Character*>& all, int Character::*step,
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

void SimplePlayer::Spend() {
  std::vector<Character*> fighters, all;
  for (auto& [id, character] : *Account::Inst->characters) {
    if (id == CharacterDic::BarricadeIndex) continue;
    all.push_back(character.get());
    if (id == CharacterDic::TouchAttackIdx || character->pos >= 0) fighters.push_back(character.get());
  }
  auto& limits = *SheetList::Inst->dic_LvUpLimit;
  bool bought = false;
  while (Character* next =
             Next(fighters, all, &Character::Level, [&](auto& one) { return limits.IsLockLevel(one); })) {
    if (!Raise(*next)) break;
    bought = true;
  }
  while (Character* next =
             Next(fighters, all, &Character::OriginGrade, [&](auto& one) { return limits.IsLockGrade(one); })) {
    if (!GradeUp::Buy(*next)) break;
    bought = true;
  }
  if (bought) Account::Inst->ModifyStats();
}

/// At bosses: a skill holds the field for almost a second, which is more than it saves against those who fall at once.
void SimplePlayer::FireSkills() {
  auto* battle = dynamic_cast<StageBattle*>(MainBattle::Inst.get());
  if (!battle || battle->TotalRemainTime <= 0) return;
  for (int id : MainBattle::Inst->CreateUnitList()) {
    Character* character = Account::Inst->characters->TryGetValue(id);
    if (character && character->activeSkillID > 0 && !character->isSkillCoolTime())
      GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL, id, false);
  }
}

// --- what he tells ---------------------------------------------------------------------------------------------------

void SimplePlayer::NoteStage() {
  auto& way = *Account::Inst->loopStageNum;
  int wave = way.CurrentStage;
  auto* row = SheetList::Inst->dic_StageData->TryGetValue(way.MaxClearStage);
  int number = row ? row->STAGE_ID() : 0;
  if (!stage.number) stage.number = number;
  if (number != stage.number) {
    rows.push_back(Row(stage, Now()));
    stage = Stage();
    stage.number = number;
    stage.begun = Now();
  }
  if (wave < lastWave && wave == way.ifDieRollBackStageId) {
    stage.tries++;
    auto* battle = dynamic_cast<StageBattle*>(MainBattle::Inst.get());
    if (battle && battle->RemainTime <= 0 && battle->TotalRemainTime > 0) stage.lostByTime++;
  }
  lastWave = wave;
  NoteNews();
}

/// What he has never seen before.
void SimplePlayer::NoteNews() {
  auto meet = [&](std::string what) {
    if (met.insert(what).second) stage.news.push_back(std::move(what));
  };
  for (auto& [id, character] : *Account::Inst->characters) {
    meet(fmt::format("hero {}", id));
    if (character->activeSkillID > 0) meet(fmt::format("skill {}", character->activeSkillID));
  }
  for (GameUnit& unit : MainBattle::Inst->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
    if (unit.unit) meet(fmt::format("monster {}", unit.Data().Idx()));
  if (auto* land = SheetList::Inst->dic_StageBG->TryGetValue(SheetList::Inst->dic_StageBG->GetStageBGID(stage.number)))
    meet(land->MapPrefab.substr(land->MapPrefab.rfind('/') + 1));
  for (auto& [id, power] : *SheetList::Inst->dic_StageBossBuffData)
    if (power.Type == int(Excel::StageBossBuffDataDic::StageType::ScenarioLoop) && power.StageID == lastWave)
      meet(fmt::format("boss's power {}", id));
}

std::string SimplePlayer::Row(const Stage& of, double until) const {
  int level = 0, grade = 0, count = 0;
  for (int id : MainBattle::Inst->CreateUnitList())
    if (Character* character = Account::Inst->characters->TryGetValue(id)) {
      level = std::max(level, QX_TeamLevelUp_Upgrade::UnitLevel(character->Level));
      grade = std::max(grade, character->OriginGrade);
      count++;
    }
  int minutes = int((until - start) / 60);
  return fmt::format("{:5}  {:3}:{:02}  {:9.1f}  {:5}  {:7}  {:6}  {:5}  {:5}  {}", of.number, minutes / 60,
                     minutes % 60, (until - of.begun) / 60, of.tries, of.lostByTime, count, level, grade,
                     fmt::join(of.news, ", "));
}

void SimplePlayer::Watch() {
  std::size_t now = MainBattle::Inst->UnitCount() * 100'000 + std::size_t(lastWave);
  if (now != monsters || MainBattle::Inst->OnPauseTime()) monsters = now, lastChange = Now();
  if (Now() - lastChange < standstill) return;
  for (auto& row : rows) std::fprintf(stderr, "%s\n", row.c_str());
  throw DriverError("nothing has happened for a minute:\n" + driver.run("battle") + "\n" + driver.run("tree"));
}
