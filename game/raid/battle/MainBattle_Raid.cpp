#include "game/raid/battle/MainBattle_Raid.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Particles.h"
#include "game/account/Account.h"
#include "game/battle/party/PartyOf.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataTouchAttack.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/raid/battle/AppDataRaid.h"
#include "game/raid/battle/RaidPcUnit.h"
#include "game/raid/battle/RaidTouchAttackUnit.h"
#include "game/raid/battle/boss/RaidBoss.h"
#include "game/raid/battle/boss/RaidNpcUnitBase.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/shop/AccountShopMap.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Battlefields.h"
#include "game/tables/stages/Monsters.h"
#include "game/ui/SmallConnectPanel.h"
#include "game/ui/UICtrl.h"

using Group = CharacterSpawn::State;

BATTLE_CONTROLLER(Raid, MainBattle_Raid);
BATTLE_CONTROLLER(GuildRaid, MainBattle_Raid);

namespace {

constexpr int bossPoint = 599, bossMusic = SoundEnum::BGM_RaidBoss;

RaidPlan wanted;  // for whoever wants another boss than the season's
FORGET([] { wanted = {}; });

float mix(float from, float to, float part) { return from + (to - from) * std::clamp(part, 0.f, 1.f); }

}  // namespace

// --- The field -------------------------------------------------------------------------------------------------------

std::optional<MainBattle::PointPlan> MainBattle_Raid::PlanPoint(const Excel::Spwan& row) const {
  Group group = Group(row.Group);
  bool monster = group == Group::Npc || group == Group::AroundTouchAtk || group == Group::DungeonBoss;
  return PointPlan{group, row.Pos, monster, row.posX};
}

void MainBattle_Raid::Begin(RaidPlan of) {
  wanted = std::move(of);
  GameManager::Inst->LoadScene(wanted.form->mode, false);
}

// --- The beginning ---------------------------------------------------------------------------------------------------

void MainBattle_Raid::AddHandleGameEvent() {
  MainBattle::AddHandleGameEvent();
  hearsRaid.Open();
}

void MainBattle_Raid::RemoveHandleGameEvent() {
  MainBattle::RemoveHandleGameEvent();
  hearsRaid.Close();
}

void MainBattle_Raid::firstUpdate() {
  if (plan.BossIdx == 0) plan = std::exchange(wanted, {});
  if (plan.BossIdx == 0) plan = RaidPlan::OfPresent(GameManager::Mode);
  if (!LoadRaidStart()) {
    SmallConnectPanel::EndSmallConnectingPanel();
    if (GameManager::Inst) GameManager::Inst->LoadMainScene();
    return;
  }
  isLoaded = true;
  if (UICtrl::Inst)
    UICtrl::Inst->StartStackPanel(plan.form->lobby, {plan.form->display, UI_PANEL::QX_TouchPanel,
                                                     UI_PANEL::QX_SeverNotifi, UI_PANEL::QX_BottomPanel});
  ShowTotalHp();
}

/// False when there is no boss to march to.
bool MainBattle_Raid::LoadRaidStart() {
  if (!Account::isSetInst() || !Excel::SheetList::Inst->dic_Monster->ContainsKey(plan.BossIdx)) return false;
  damageCollector.Clear();
  for (int id : plan.party)
    if (id != Excel::CharacterDic::TouchAttackIdx) damageCollector.Await(id);
  clock.Set(plan.seconds);
  constexpr float room = 4;  // behind the boss
  bossUnitWidth = Excel::SheetList::Inst->dic_CONST->RaidCameraLimit + room;
  if (const CharacterSpawn* point = GetSpawn(Group::DungeonBoss, bossPoint))
    bossPos = {point->SpawnMove.x, point->SpawnMove.y, point->SpawnMove.y};
  TakeParty(plan.form->mode, plan.party);
  InitPC(true);
  if (plan.form->byGuild) TakeHelpOfHeroes();
  field.BackGroundSet(plan.landscape);
  waves.SetSpawnLevelDesign();
  ClearMaxHp();
  UpdateMaxHp(waves.AllHp());
  GameEventSubject::SendGameEvent(GameEventType::UNIT_UPDATE_TOTAL_HP, false);
  if (waves.CarriedToCome() > 0) UpdateCurrentHP(0);  // the gauge tells from the beginning what is left
  if (!plan.form->opensWithPortal) {
    SetBattleStatus(STAGE_STATE::BATTLE);
    return true;
  }
  if (MainCamera) {
    fxPortalObj = Resource::LoadResource("Effects/Common/Fx_Portal", ResourceState::PoolObject, &MainCamera->node());
    if (fxPortalObj) fxPortalObj->setPosition({0, 0, 10});
  }
  field.MoveCamera(2.5f * cameraWidth);
  return true;
}

/// Some heroes weaken the boss and all who fight for him, or bring more time.
void MainBattle_Raid::TakeHelpOfHeroes() {
  using STATS = App::Enum::STATS;
  std::vector<float> weaker;
  for (GameUnit& hero : ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT)) {
    const StatusDetail& bag = hero.Data().GetStats();
    weaker.push_back(bag[STATS::GUILD_RAID_LV_DOWN].ToFloat());
    clock.Add(bag[STATS::GUILD_RAID_LIMITE_TIME_UP].ToFloat());
  }
  plan.Weaken(weaker, Account::Inst->Guild->PassiveSkillValue(int(STATS::GUILD_RAID_LV_DOWN)));
}

/// Any effect may tell this; only the portal's own end begins the fight.
void MainBattle_Raid::ON_PARTICLE_SYSTEM_STOPED(GameEvent&) {
  auto* portal = State == STAGE_STATE::IDLE && fxPortalObj ? fxPortalObj->find<engine::Particles>() : nullptr;
  if (portal && !portal->alive()) PortalEffectEnd();
}

void MainBattle_Raid::PortalEffectEnd() {
  if (fxPortalObj) Resource::Release(fxPortalObj.get());
  fxPortalObj.reset();
  field.MoveCamera(1);
  SetBattleStatus(STAGE_STATE::BATTLE);
}

// --- The frame -------------------------------------------------------------------------------------------------------

void MainBattle_Raid::update() {
  if (isLoaded && State == STAGE_STATE::IDLE && !OnPauseTime()) {
    CameraMove(true);
    waveTime -= TimeControl::CurrentDeltaTime;
    if (waveTime <= 0) PortalEffectEnd();
  }
  vanish.Step();
  MainBattle::update();
}

/// In the beginning it flies over the field and finds the team; then it follows the touch hero. It stands at the end of
/// the field, and when he is gone.
void MainBattle_Raid::CameraMove(bool isEnter) {
  if (!TouchAttack::Ins) return;
  float x = field.CameraX(), hero = TouchAttack::Ins->TargetPosition.x;
  constexpr float edge = 2;
  if (x + cameraWidth - edge >= FieldEnd() && hero > x - cameraWidth) return;
  if (!isEnter) return field.Follow(hero - 2, 0.035f);
  constexpr float landing = 4;  // from here on it hurries
  if (waveTime < landing) waveTime -= 0.5f * TimeControl::CurrentDeltaTime;
  float way = std::pow(7 - waveTime, 3.f);
  field.MoveCamera(mix(hero + 2 * cameraWidth, hero - 2.5f * cameraWidth, 0.5f + 0.015f * way));
}

void MainBattle_Raid::BattleState_BATTLE() {
  CameraMove(false);
  if (clock.Step(*this)) return GameTimeOut();
  waves.Step();
}

void MainBattle_Raid::BossInitialized() {
  bgmNow = bossMusic;
  if (GameManager::Inst) GameManager::Inst->PlayBGM(bgmNow);
}

void MainBattle_Raid::UpdateNPCUNIT_HP() {
  BigIntegerExtend sum;
  for (GameUnit& unit : ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT)) {
    auto* monster = dynamic_cast<RaidNpcUnitBase*>(&unit);
    if (monster && monster->uniqueIdx && unit.FirstCallHpSet && !unit.isDieUnit && unit.NowHP > 0) sum += unit.NowHP;
  }
  CallTotalNpcHp(sum - waves.CarriedToCome());
}

// --- What stays ------------------------------------------------------------------------------------------------------

namespace {

RaidContinueInfo* carriedDamage(const RaidPlan& plan) {
  if (!plan.form->carriesOver || !Account::isSetInst()) return nullptr;
  auto& log = Account::Inst->Raid->CurrentBattleLog;
  return log && log->LastCallBossGroup == plan.group ? &log->BattleAttakMonster() : nullptr;
}

}  // namespace

BigIntegerExtend MainBattle_Raid::Carried(int uniqueIdx) const {
  const RaidContinueInfo* all = carriedDamage(plan);
  if (!all) return {};
  auto found = all->find(uniqueIdx);
  if (found != all->end() && !found->second.empty()) return found->second;
  // The boss's wounds stand in the log, too.
  return uniqueIdx == RaidBattleLog::BossKey ? Account::Inst->Raid->CurrentBattleLog->BossDamage() : BigIntegerExtend();
}

/// Blows that still land after the end count no more: what the season knows by then holds.
void MainBattle_Raid::SaveDamaged(int uniqueIdx, const BigIntegerExtend& damage, GameUnit& sender) {
  if (State != STAGE_STATE::BATTLE) return;
  damageCollector.Add(sender, damage);
  if (RaidContinueInfo* all = uniqueIdx ? carriedDamage(plan) : nullptr)
    (*all)[uniqueIdx] = (Carried(uniqueIdx) + damage).ToOriginString(true);
}

/// Only whole numbers are kept: what was cut from each blow must not bring a dead one back.
void MainBattle_Raid::SaveKilled(int uniqueIdx, const BigIntegerExtend& fullHp) {
  RaidContinueInfo* all = uniqueIdx ? carriedDamage(plan) : nullptr;
  if (all && State == STAGE_STATE::BATTLE && Carried(uniqueIdx) < fullHp)
    (*all)[uniqueIdx] = (fullHp + 1).ToOriginString(true);
}

// --- The end ---------------------------------------------------------------------------------------------------------

/// A field without monsters is no victory here.
bool MainBattle_Raid::CheckClear() {
  if (State != STAGE_STATE::BATTLE || OnPauseTime()) return true;
  constexpr int least = 2;
  isNpcWin = Standing(UNIT_GENERIC::PC_UNIT) < least;
  if (isNpcWin) EndBattle(false);
  return !isNpcWin;
}

/// Everybody lets go and walks back.
void MainBattle_Raid::GameTimeOut() {
  for (GameUnit& hero : ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT)) hero.SetState(UNIT_STATE::SPAWN_MOVE);
}

/// Whoever has struck the boss down has won, also when the last hero falls with him, or in that moment the time is up.
bool MainBattle_Raid::EndWaits(bool pcWin) { return !pcWin && RaidBoss::Inst && RaidBoss::Inst->isDieUnit; }

void MainBattle_Raid::BossDead() {
  if (State != STAGE_STATE::BATTLE) return;  // only the first end counts
  isNpcWin = false;
  EndBattle(true);
}

void MainBattle_Raid::OnBattleEnd(bool pcWin) {
  MainBattle::OnBattleEnd(pcWin);
  EndDelayTime = 4;
  if (plan.form->carriesOver) return Report();
  if (pcWin && Account::isSetInst()) Account::Inst->Guild->raid->BookWin();
  if (UICtrl::Inst) UICtrl::Inst->ShowPanel(pcWin ? UI_PANEL::QX_GuildResultPanel : UI_PANEL::QX_GuildFailPanel);
}

/// The result waits for two, in either order: the delay, and the answer to this. The application asks, which outlives
/// the battle; when nobody is left to hear the answer, it is booked all the same.
void MainBattle_Raid::Report() {
  constexpr std::int64_t nobodyAsked = -1;
  if (!carriedDamage(plan) || !GameManager::Inst) return ShowResult(0, nobodyAsked);
  GameManager::Inst->start(Account::Inst->Raid->RaidSetMyLogEndConnect(
      Carried(RaidBattleLog::BossKey), [self = Ref<MainBattle_Raid>(this)](std::int64_t place, std::int64_t total) {
        if (self) self->ShowResult(place, total);
      }));
}

/// What is left of the boss may be too little for the season, for which he is dead then.
void MainBattle_Raid::ShowResult(std::int64_t place, std::int64_t total) {
  bool isBooked = total >= 0 && Account::isSetInst() && MyRaid().IsReady();
  if (isBooked && MyRaid().CurrentPlayRaid->ClearList().contains(plan.group)) isNpcWin = false;
  MyRank = place;
  TotalRank = total;
  ResultEnd();
}

bool MainBattle_Raid::ResultEnd() {
  if (!std::exchange(isHalfTheResultThere, true)) return false;
  if (std::exchange(isWaiting, false)) SmallConnectPanel::EndSmallConnectingPanel();
  if (UICtrl::Inst)
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_RaidResultPanel,
                            {isNpcWin, damageCollector.All(), MyRank, TotalRank, clock.RemainTime()});
  return true;
}

/// That of a guild stands still until the player leaves it.
void MainBattle_Raid::EndDelay(STAGE_STATE next) {
  if (!plan.form->carriesOver) return;
  EndDelayTime -= TimeControl::CurrentDeltaTime * TimeScale();
  if (EndDelayTime > 0) return;
  SetBattleStatus(next);
  if (ResultEnd()) return;
  isWaiting = true;
  SmallConnectPanel::ShowSmallConnectingPanel();
}

/// An answer that comes later finds nobody, and nobody else would take the spinner away.
void MainBattle_Raid::destroyed() {
  if (std::exchange(isWaiting, false)) SmallConnectPanel::EndSmallConnectingPanel();
  MainBattle::destroyed();
}

// --- The team --------------------------------------------------------------------------------------------------------

AppUnitPc* MainBattle_Raid::CreatePC(int idx) {
  return PartyOf<RaidPcUnit, RaidTouchAttackUnit, BarricadeUnit, RaidPcSpineMoveUnit>::Create(idx, *this);
}

std::shared_ptr<Status_Unit> MainBattle_Raid::CreateRecord(Character& character, int place) {
  std::size_t seat = std::size_t(place - 1);
  AppDataPlacedPc::Place at = seat < plan.seats.size() ? plan.seats[seat].place : AppDataPlacedPc::Place{};
  if (character.ID != Excel::CharacterDic::TouchAttackIdx)
    return std::make_shared<AppDataRaidPc>(character, at, *plan.form);
  auto himself = std::make_shared<AppDataTouchAttack>(character);
  himself->distanceCorrector = at.RangeBonus;
  return himself;
}
