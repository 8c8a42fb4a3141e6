#include "game/dungeons/stone/battle/MainBattle_DaeSoongSoong.h"

#include <algorithm>
#include <cfloat>

#include "game/account/Account.h"
#include "game/battle/party/PartyOf.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataPlacedPc.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/RouletteTables.h"
#include "game/dungeons/stone/battle/AppDataDaeSoongSoongBossNPC.h"
#include "game/dungeons/stone/battle/DaeSoongSoongNpcBossUnit.h"
#include "game/dungeons/stone/battle/DaeSoongSoongPcUnit.h"
#include "game/shop/AccountShopMap.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Battlefields.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

using Excel::SheetList;
using Group = CharacterSpawn::State;
using enum GameEventType;

BATTLE_CONTROLLER(DaeSoongSoong, MainBattle_DaeSoongSoong);

namespace {

constexpr int level = 3201, wave = 32099;

}  // namespace

// --- The ring --------------------------------------------------------------------------------------------------------

/// Heroes come from outside of their places, on either side.
std::optional<MainBattle::PointPlan> MainBattle_DaeSoongSoong::PlanPoint(const Excel::Spwan& row) const {
  constexpr float walk = 10;
  Group group = Group(row.Group);
  if (group == Group::DaeSoongSoongPC)
    return PointPlan{group, row.Pos, false, row.posX < 0 ? row.posX - walk : row.posX + walk};
  if (group == Group::Npc) return PointPlan{group, row.Idx, true, row.posX};
  return {};
}

/// Nobody is ever beyond it.
void MainBattle_DaeSoongSoong::GetBarricadePosition() {
  BombingPosition = 0;
  BarricadePosition = FLT_MAX;
}

/// Those on the right shoot to the left.
bool MainBattle_DaeSoongSoong::IsShotMirrored(const GameUnit& sender, const Excel::Active&, const GameUnit*) const {
  return sender.GENERIC() == UNIT_GENERIC::PC_UNIT && !sender.LastLookAt;
}

int MainBattle_DaeSoongSoong::PlaceOf(int hero) {
  auto& party = Account::Inst->rouletteDungeon->spawnList;
  auto found = std::ranges::find(party, hero);
  return found == party.end() ? 0 : int(found - party.begin()) + 1;
}

const CharacterSpawn* MainBattle_DaeSoongSoong::PointOf(int place) const {
  auto* row = SheetList::Inst->dic_StoneDungeonCharData->TryGetValue(place);
  return row ? GetSpawn(Group::DaeSoongSoongPC, row->SpawnPos) : nullptr;
}

// --- The beginning ---------------------------------------------------------------------------------------------------

/// The panel over the battle spends the ticket, so it opens last.
void MainBattle_DaeSoongSoong::firstUpdate() {
  if (!LoadDungeonStart()) {
    QX_NoticePanel::ViewPopupPanel(LocalizationUI::GetUiText("Stone_NoLand"), [] {
      if (GameManager::Inst) GameManager::Inst->LoadMainScene();
    });
    return;
  }
  if (!UICtrl::Inst) return;
  UICtrl::Inst->StartStackPanel(UI_PANEL::QX_DaeSoongSoongDungeonPanel,
                                {UI_PANEL::QX_BottomPanel, UI_PANEL::QX_TouchPanel, UI_PANEL::QX_DaeSoongSoongMainPanel,
                                 UI_PANEL::QX_SeverNotifi});
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_BossPanel);
  GameEventSubject::SendGameEvent(ASSETPANEL_VIEW_BOSSAPPEAR);
}

/// False when somebody or something is missing without whom it would never end.
bool MainBattle_DaeSoongSoong::LoadDungeonStart() {
  auto& sheets = *SheetList::Inst;
  auto* row = sheets.dic_DungeonLevelData->TryGetValue(level);
  if (!Account::isSetInst() || !row || !sheets.dic_LevelDesign->ContainsKey(wave) ||
      !sheets.dic_StoneDungeonBossStat->TryGetValueWithGrade(1))
    return false;
  Account& account = *Account::Inst;
  auto& day = *account.rouletteDungeon;
  auto isThere = [&](int id) { return account.characters->ContainsKey(id); };
  if (std::ranges::none_of(day.spawnList, isThere)) day.ResetRouletteDungeonTeamData();
  if (std::ranges::none_of(day.spawnList, isThere)) return false;

  BackGroundSet(row->MapID);
  TakeParty(SceneList::DaeSoongSoong, day.spawnList);
  for (int id : day.spawnList)
    if (isThere(id)) dmgMeter.Await(id);
  clock.Set(sheets.dic_CONST->StoneDungeonBattleTime);
  if (float more = account.AccountState[App::Enum::STATS::AC_DUNGEON_LIMITE_TIME_UP].ToFloat(); more > 0)
    clock.Add(more);
  InitPC(true);
  return true;
}

void MainBattle_DaeSoongSoong::OnPcUnitSpawnMoveCompleted() {
  if (std::exchange(isGiantCalled, true)) return;
  GameEventSubject::SendGameEvent(GRAYSCALE_CAMERA, false);
  ClearMaxHp();
  auto& grade = *SheetList::Inst->dic_StoneDungeonBossStat->TryGetValueWithGrade(1);
  auto& who = (*SheetList::Inst->dic_LevelDesign)[wave];
  for (std::size_t i = 0; i < std::min(who.ID.size(), who.POS.size()); i++) {
    if (!who.ID[i]) continue;
    auto* giant = BaseUnit::CreateObject<DaeSoongSoongNpcBossUnit>(who.ID[i], *this);
    giant->Init(std::make_shared<AppDataDaeSoongSoongBossNPC>(grade, who.ID[i]), *this, false);
    giant->Spawn(who.POS[i]);
  }
  if (IsSeen()) Resource::LoadAudioClip(SoundEnum::SCENARIO_WAVE_START, false);
  SetTimeScale();
  GameEventSubject::SendGameEvent(UNIT_STAT_CHANGE);
  GameEventSubject::SendGameEvent(DUNGEON_INFOUPDATE);
  GameEventSubject::SendGameEvent(UNIT_UPDATE_TOTAL_HP, false);
}

void MainBattle_DaeSoongSoong::OnNpcBossUnitSpawnMoveCompleted() {
  if (State == STAGE_STATE::IDLE) SetBattleStatus(STAGE_STATE::BATTLE);
}

// --- The minute ------------------------------------------------------------------------------------------------------

void MainBattle_DaeSoongSoong::AddDamage(const BigIntegerExtend& dmg, const GameUnit& sender) {
  if (State != STAGE_STATE::BATTLE || sender.GENERIC() != UNIT_GENERIC::PC_UNIT) return;
  totalDamage += dmg;
  dmgMeter.Add(sender, dmg);
}

DaeSoongSoongNpcBossUnit* MainBattle_DaeSoongSoong::Giant() const {
  for (GameUnit& unit : ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
    if (auto* giant = dynamic_cast<DaeSoongSoongNpcBossUnit*>(&unit)) return giant;
  return nullptr;
}

void MainBattle_DaeSoongSoong::BattleState_BATTLE() {
  if (!clock.Step(*this)) return;
  for (GameUnit& hero : ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT)) hero.SetUnitDieStatus();
}

bool MainBattle_DaeSoongSoong::CheckClear() {
  if (State != STAGE_STATE::BATTLE || OnPauseTime() || Standing(UNIT_GENERIC::PC_UNIT) > 0) return false;
  isNpcWin = true;
  EndBattle(false);
  return true;
}

void MainBattle_DaeSoongSoong::OnBattleEnd(bool pcWin) {
  RemoveProjecTile();
  SetTimeScale();
  GameEventSubject::SendGameEvent(BATTLE_END, pcWin);
  prizeText = Account::Inst->rouletteDungeon->BookBattle(totalDamage);
  SetBattleStatus(STAGE_STATE::FAIL);
}

void MainBattle_DaeSoongSoong::BattleState_FAIL() {
  SetBattleStatus(STAGE_STATE::IDLE);
  if (UICtrl::Inst)
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_DaeSoongSoongResultPanel, {dmgMeter.All(), totalDamage, prizeText});
}

// --- The party -------------------------------------------------------------------------------------------------------

AppUnitPc* MainBattle_DaeSoongSoong::CreatePC(int idx) {
  if (IsLeapingHero(idx)) return BaseUnit::CreateObject<DaeSoongSoongPcSpineMoveUnit>(idx, *this);
  return BaseUnit::CreateObject<DaeSoongSoongPcUnit>(idx, *this);
}

std::shared_ptr<Status_Unit> MainBattle_DaeSoongSoong::CreateRecord(Character& character, int place) {
  AppDataPlacedPc::Place at;
  if (auto* row = SheetList::Inst->dic_StoneDungeonCharData->TryGetValue(place))
    at = {row->MeleeType == 1, row->RangeBonus};
  return std::make_shared<AppDataPlacedPc>(character, at);
}
