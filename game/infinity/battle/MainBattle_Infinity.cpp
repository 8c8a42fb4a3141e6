/*
 * Leads a fight on one dungeon tile from loading to the result screen. The start places the
 * surviving monsters, the barrier, the camera and the team, in that order. The entry then passes
 * from heroes coming in to monsters posing to the battle, and each step is set off by the first
 * unit that reports. During the battle wounds go to the account at once, while the heroes' health
 * is gathered here. The result is booked once, as soon as it is decided, and shown later, when the
 * last shots have landed.
 */
#include "game/infinity/battle/MainBattle_Infinity.h"

#include <algorithm>
#include <cmath>

#include "game/account/Account.h"
#include "game/battle/party/PartyOf.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/GameManager.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/infinity/Blessings.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityFight.h"
#include "game/infinity/InfinityTables.h"
#include "game/infinity/battle/AppDataInfinity.h"
#include "game/infinity/battle/InfinityNpcUnit.h"
#include "game/infinity/battle/InfinityPcUnit.h"
#include "game/kingdom/CKStatus.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Battlefields.h"
#include "game/ui/UICtrl.h"

using App::Enum::UNIT_TRIBE;
using Excel::InfDungeonBuff;
using Excel::InfDungeonDebuff;
using Excel::SheetList;

BATTLE_CONTROLLER(Infinity, MainBattle_Infinity);

// --- The beginning ---------------------------------------------------------------------------------------------------

void MainBattle_Infinity::firstUpdate() {
  if (!Account::isSetInst()) return;
  InfinityDGControl& dungeon = MyInfinity();
  tile = dungeon.tmpTileData;
  SpawnList wave = tile ? InfinityWave(*tile) : SpawnList();
  bool isTeamThere = std::ranges::any_of(dungeon.TeamSetUnits, [&](int id) { return dungeon.IsAlive(id); });
  // Leaves before anything is spent or entered, so a tile that cannot be fought costs no card.
  if (wave.spawnControls.empty() || !isTeamThere) {  // sheets may come from the server
    log::error("tile {} of the infinity dungeon cannot be fought", tile ? tile->idx : 0);
    if (UICtrl::Inst) UICtrl::Inst->StartStackPanel(UI_PANEL::QX_InfinityDGLobbyPanel, {});
    if (GameManager::Inst) GameManager::Inst->LoadMainScene();
    return;
  }
  SpendReset();
  dungeon.copyOriginToTemp();
  clock.Set(SheetList::Inst->dic_CONST->InfDungeon_BattleTime);
  // Remembers that the end of the silence has still to be announced; BattleState_BATTLE does that
  // once.
  isSilent = tile->DebuffSum(InfDungeonDebuff::SilenceOfSnakes) > 0;
  tileNumber = dungeon.choiceTileRoundNum;
  // Has to come before the monsters and the barrier: both read battleInfo, and InfinityWounds
  // compares it with this same pair of numbers.
  dungeon.battleInfo.Enter(dungeon.StageRecordCount(), tileNumber);
  bool isAnybodyLeft = PlaceMonsters(std::move(wave));
  RaiseBarrier();
  // Needs the monsters in place, as it looks for the last of them.
  CameraMove();
  TakeParty(SceneList::Infinity, dungeon.TeamSetUnits);
  for (int id : dungeon.TeamSetUnits)
    if (id > 0) damage.Await(id);
  OpenScreens();
  InitPC(true);
  UpdateNPCUNIT_HP();
  hasDamagedSomeOne = false;
  if (!isAnybodyLeft) EndBattle(true);  // the last blow of an earlier attempt came when its time was up
}

/// One of the cards that clear all cooldowns is gone with it, however the fight ends.
void MainBattle_Infinity::SpendReset() {
  // Keeps the last card found, and 0 for none, so a single card is removed even when several kinds
  // are held.
  int spent = 0;
  for (auto [card, count] : Blessings(InfDungeonBuff::ResetCooltimes)) spent = card->idx;
  if (!spent) return;
  MyInfinity().characterCooltimeForSave.clear();
  MyInfinity().RemoveActiveBuff(spent);
}

/// Who was beaten before does not come; the gauge counts him as empty.
bool MainBattle_Infinity::PlaceMonsters(SpawnList wave) {
  ClearMaxHp();
  BigIntegerExtend all;
  auto most = [](const SpawnList::SpawnControl& monster) { return monster.data->Calc_MaxHp(0, 0, false); };
  // Adds up the beaten ones too, so the gauge's full length is the same at each attempt with the
  // same blessings.
  for (auto& monster : wave.spawnControls) all += most(monster);
  UpdateMaxHp(all);
  UpdateCurrentHP(all);
  wave.statsAtOnce = true;
  // With 1000 at most, 600 wounds let it come with 400 left, and the 1001 of a dead one keep it
  // away. If a new blessing lowers the most to 500, those 600 wounds count as beaten as well.
  wave.comes = [&](auto& monster) { return InfinityWounds(monster) < most(monster); };
  wave.beforePlaced = [&](auto& monster, AppUnitNPC& unit) { unit.setNowHp(most(monster) - InfinityWounds(monster)); };
  wave.afterPlaced = [](auto& monster, AppUnitNPC& unit) {
    // The number is what lets its wounds be saved. The cast holds because the maker below creates
    // this kind of unit.
    static_cast<InfinityNpcUnit&>(unit).uniqueIdx = monster.number;
  };
  wave.CallSpawnList(*this, [](int idx, MainBattle& battle) -> AppUnitNPC* {
    return BaseUnit::CreateObject<InfinityNpcUnit>(idx, battle);
  });
  return Standing(UNIT_GENERIC::NPC_UNIT) > 0;
}

/// Each kind of card weakens only one that nobody has struck yet.
void MainBattle_Infinity::RaiseBarrier() {
  // Stays the tile's own count, whatever blessings take away; Guard measures against it.
  MaxCountShieldValue = tile->Monster_Buff_Barrier;
  RemainCountShieldValue = MyInfinity().battleInfo.remainBarrier;
  // A saved count of 0 or more is what an earlier attempt left, and 0 means broken. Below 0,
  // nobody has struck it.
  if (RemainCountShieldValue >= 0) return;
  RemainCountShieldValue = MaxCountShieldValue;
  for (auto [card, count] : Blessings(InfDungeonBuff::Barrier))
    RemainCountShieldValue -= int(std::lrint(card->Parameter(0) * float(count)));
  RemainCountShieldValue = std::max(RemainCountShieldValue, 0);
}

/// The field lies still: the last of the monsters stands shortly before its right edge.
void MainBattle_Infinity::CameraMove() {
  auto* season = InfinityDGControl::GetNowSeasonInfo();
  auto& seasons = *SheetList::Inst->dic_InfDungeonSeason;
  // Between seasons the first one in the sheet lends its background.
  if (!season && seasons.Count()) season = &*seasons.Values().begin();
  if (season) field.BackGroundSet(season->BackgroundID);
  constexpr float room = 4;
  float last = 0;
  for (GameUnit& monster : ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
    last = std::max(last, monster.MainTF().position().x);
  // With the last monster at 18 and a width of 20, the camera goes to 2. With nobody there it
  // stays where it is.
  if (last > 0) cameraPosition.x = last - cameraWidth + room;
  field.MoveCamera(cameraPosition.x);
}

void MainBattle_Infinity::OpenScreens() {
  UICtrl* ui = UICtrl::Inst.get();
  if (!ui) return;
  ui->StartStackPanel(UI_PANEL::QX_InfinityDGLobbyPanel, {UI_PANEL::QX_InfinityAssetPanel, UI_PANEL::QX_BottomPanel,
                                                          UI_PANEL::QX_TouchPanel, UI_PANEL::QX_SeverNotifi});
  // A boss is announced while the heroes are on their way: nothing hides his pose.
  bool isBossThere = false;
  for (GameUnit& monster : ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT)) isBossThere |= monster.Data().isBoss;
  if (!isBossThere) return;
  ui->ShowPanel(UI_PANEL::QX_BossPanel);
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_VIEW_BOSSAPPEAR);
}

/// Healing and lightning wait until they can be seen.
void MainBattle_Infinity::HeroHasCome() {
  // Later heroes find the entry further on and change nothing.
  if (productionAnimation != Entry::heroesCome || State != STAGE_STATE::IDLE) return;
  // Moved on before the event is sent, so whoever answers it already sees the new step. Monsters
  // answer by posing, heroes by taking their blessings.
  productionAnimation = Entry::monstersPose;
  GameEventSubject::SendGameEvent(GameEventType::INFINITY_ENTER_PRODUCTION, int(productionAnimation));
  HealWorst();
  if (tile->DebuffSum(InfDungeonDebuff::Thunder) > 0) startRoutine(CryThunder());
}

void MainBattle_Infinity::MonsterHasPosed() {
  // The first pose that ends starts the battle for all; reports from the other monsters stop here.
  if (productionAnimation != Entry::monstersPose) return;
  productionAnimation = Entry::over;
  GameEventSubject::SendGameEvent(GameEventType::INFINITY_ENTER_PRODUCTION, int(productionAnimation));
  SetBattleStatus(STAGE_STATE::BATTLE);
}

// --- What blessings and tiles do at the beginning --------------------------------------------------------------------

void MainBattle_Infinity::HealWorst() {
  // Starting at 1 leaves out heroes in full health. Of 1, 0.6 and 0.4 the last is chosen, and of
  // equals the first.
  float share = MyInfinity().BuffSum(InfDungeonBuff::HealAtStart), least = 1;
  GameUnit* worst = nullptr;
  for (int id : CreateUnitList()) {
    GameUnit* hero = ctrlList.GetPC(id);
    if (!hero || MyInfinity().HpRate(id) >= least) continue;
    worst = hero;
    least = MyInfinity().HpRate(id);
  }
  if (worst && share > 0) startRoutine(RecoverHp(*worst, share));
}

Routine MainBattle_Infinity::RecoverHp(Ref<GameUnit> target, float share) {
  constexpr int light = 101003;
  co_await seconds(0.5f * TimeScale());
  // He may have died or gone during the wait, so he is held by a Ref and asked again.
  if (!target || target->isDieUnit) co_return;
  target->RecoverHpValue(target->MaxHP() * share, nullptr);
  CreateEffectControl(light, target->TargetPosition);
}

Routine MainBattle_Infinity::CryThunder() {
  co_await seconds(0.7f * TimeScale());
  // The heroes are gathered beforehand, because the group can change during the waits between the
  // strikes.
  std::vector<Ref<InfinityPcUnit>> heroes;
  for (GameUnit& unit : ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT))
    if (auto* hero = dynamic_cast<InfinityPcUnit*>(&unit)) heroes.emplace_back(*hero);
  for (auto& hero : heroes) {
    if (hero) hero->GetThunderDmg();
    co_await seconds(float(MyExtensions::Next(BaseUnit::RandonSeed(), 0.1, 0.2)) * TimeScale());
  }
}

bool MainBattle_Infinity::IsSilenced(const GameUnit& hero) const {
  float since = clock.TotalRemainTime() - clock.RemainTime();
  auto* record = dynamic_cast<const AppDataPc*>(hero.unit.get());
  bool isSnake = record && record->GetCharacter().GetTribe() == UNIT_TRIBE::KuSaHoe;
  // With 90 seconds in all and 80 left, 10 have passed, so a silence of 15 still holds. The other
  // heroes, and this one afterwards, go by the usual rule.
  return (isSnake && tile && since < tile->DebuffSum(InfDungeonDebuff::SilenceOfSnakes)) ||
         MainBattle::IsSilenced(hero);
}

bool MainBattle_Infinity::StaysFallen(int hero) const {
  auto found = pcNowHp.find(hero);
  // A hero without an entry has not fallen.
  return found != pcNowHp.end() && found->second <= 0;
}

void MainBattle_Infinity::DecreaseCountShieldValue() {
  // Callers check IsShieldOn first. The count must not drop below 0, since RaiseBarrier reads a
  // negative one as a barrier that nobody has struck.
  RemainCountShieldValue--;
  GameEventSubject::SendGameEvent(GameEventType::UNIT_UPDATE_COUNT_BARRIER, RemainCountShieldValue);
}

void MainBattle_Infinity::SaveWounds(int uniqueIdx, const BigIntegerExtend& all) {
  // A lost fight still takes wounds from late shots until the result is shown; a won one takes
  // none after it is booked.
  if (showResultPanel || (end && end->isWon)) return;
  // Replaces the entry: the value is the sum of all wounds so far, not those of one blow.
  MyInfinity().battleInfo.npcNowHp[uniqueIdx] = all;
  FireBaseStorageControl::UpdateFlagSet();
}

int MainBattle_Infinity::GetWaveInfo() const { return CKStatus::Now.Stage; }

// --- The team --------------------------------------------------------------------------------------------------------

AppUnitPc* MainBattle_Infinity::CreatePC(int idx) { return PartyOf<InfinityPcUnit>::Create(idx, *this); }

std::shared_ptr<Status_Unit> MainBattle_Infinity::CreateRecord(Character& character, int place) {
  return std::make_shared<AppDataInfinityPc>(character, place);
}

// --- The fight and its end -------------------------------------------------------------------------------------------

/// Its time stands still while a boss falls.
void MainBattle_Infinity::BattleState_BATTLE() {
  if (Standing(UNIT_GENERIC::NPC_UNIT) == 0) return;
  clock.Step(*this);
  // The same reckoning as in IsSilenced, so the event comes when the heroes can use their skills
  // again.
  if (!isSilent || clock.TotalRemainTime() - clock.RemainTime() < tile->DebuffSum(InfDungeonDebuff::SilenceOfSnakes))
    return;
  isSilent = false;
  GameEventSubject::SendGameEvent(GameEventType::UNIT_STAT_SILENCE);
}

/// Who brings the last monster down has won, whatever becomes of the heroes, or of the game, until it lies there.
bool MainBattle_Infinity::CheckClear() {
  if (State != STAGE_STATE::BATTLE || OnPauseTime()) return false;
  bool pcWin = Standing(UNIT_GENERIC::NPC_UNIT) == 0;
  // Booked at the moment of the last kill, before the bodies are gone. If both sides fall
  // together, it is a win.
  if (pcWin) Book(true);
  // True means that the fight goes on: after a win while monsters are still falling, otherwise
  // while a hero stands.
  if (pcWin ? CheckClearGroup(UNIT_GENERIC::NPC_UNIT) > 0 : Standing(UNIT_GENERIC::PC_UNIT) > 0) return true;
  isNpcWin = !pcWin;
  RemoveProjecTile();
  EndBattle(pcWin);
  return false;
}

/// When the time is up, shots that are on their way still land.
void MainBattle_Infinity::OnBattleEnd(bool pcWin) {
  // Does nothing if CheckClear has already booked the win; when the time runs out, this is the
  // first booking.
  Book(pcWin);
  EndDelayTime = 1;
  SetBattleStatus(pcWin ? STAGE_STATE::DELAY_BATTLE_END : STAGE_STATE::DELAY_BATTLE_FAIL);
}

void MainBattle_Infinity::Book(bool pcWin) {
  // The first result stands, and later calls cannot turn it round.
  if (end) return;
  // The shares are copied here, so health lost afterwards does not change the result. The damage
  // stays empty until Finish.
  end = InfinityFight{
      .isWon = pcWin, .rates = pcNowHp, .gone = {}, .damage = {}, .remainBarrier = RemainCountShieldValue};
  for (auto& [id, rate] : pcNowHp)
    if (!ctrlList.GetPC(id)) end->gone.insert(id);
  MyInfinity().SetLastChoiceNextTile(tileNumber, tile->idx);  // a lost connection loads the account anew, without it
  end->Book();
}

void MainBattle_Infinity::Finish() {
  // Runs once, and setting the flag first also stops SaveWounds. It reads the result below, so
  // Book must have come before.
  if (std::exchange(showResultPanel, true)) return;
  hasDamagedSomeOne = false;
  RemoveProjecTile();
  SetBattleStatus(STAGE_STATE::END);
  GameEventSubject::SendGameEvent(GameEventType::BATTLE_END, end->isWon);
  if (!end->isWon) GameEventSubject::SendGameEvent(GameEventType::GRAYSCALE_CAMERA, true);
  // Fetched this late so that shots landing after the booking still count for the heroes.
  end->damage = damage.All();
  end->Show();
}
