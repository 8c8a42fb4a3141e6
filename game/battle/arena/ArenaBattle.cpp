/*
 * Sets up a battle from a plan and counts what happens in it. Begin stores the plan and asks for a
 * scene; the battle made there takes the plan in its first update, places party, allies and
 * enemies, and then starts the fight. Fighters report their hits and deaths back to the battle,
 * which can replace the fallen. HashOf folds the units' state into one number for comparing
 * battles.
 */
#include "game/battle/arena/ArenaBattle.h"

#include <algorithm>
#include <bit>

#include "game/account/Account.h"
#include "game/battle/party/PartyOf.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataNPC.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/run/RunPcUnit.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Monsters.h"

namespace {

// Carries the plan from Begin to firstUpdate, as the battle does not exist yet when Begin is
// called.
ArenaBattle::Plan planned;
FORGET([] { planned = {}; });

constexpr int jumpPoint = 61;
constexpr int rows = 3;

}  // namespace

/// The party takes the player's places, which say who can hit what flies.
void ArenaBattle::Begin(SceneList rules, Plan plan) {
  auto& roster = *Account::Inst->characters;
  for (int id : plan.party) roster.AddPC(id, nullptr, false);  // their hello ends with this scene
  if (!plan.party.empty()) {
    // Clears all places first, so that nobody from the former party stays behind a shorter one.
    // The copy does not check for room: the party must fit into S1_SpawnPosition.
    std::ranges::fill(roster.S1_SpawnPosition, -1);
    std::ranges::copy(plan.party, roster.S1_SpawnPosition.begin());
    roster.UpdateRealSpawnPosition_S1();
  }
  // The plan and the maker of the battle are both stored before the scene is asked for. Nothing
  // may read `plan` after this move.
  planned = std::move(plan);
  BattleControllers::Next([](Node& node) -> MainBattle& { return node.add<ArenaBattle>(); });
  GameManager::Inst->LoadScene(rules, false);
}

namespace {

class ArenaHero : public EventHandlePcUnit {};

/// Carries out what other modes do in their own step.
class ArenaTouchHero : public TouchAttack {
  void PlayNextAction() override {
    TouchAttack::PlayNextAction();
    if (_state == UNIT_STATE::PUSH_ATTACK)
      PlayDumpAction();
    else if (_state == UNIT_STATE::DASH)
      PlayDashAction();
  }
};

constexpr float beforeTheFirst = 1, betweenWaves = 3;

}  // namespace

/// The run mode itself has nobody who leaps. Here he can be seen.
AppUnitPc* ArenaBattle::CreatePC(int idx) {
  if (GameManager::Mode == SceneList::Scenario_Run && IsLeapingHero(idx))
    return BaseUnit::CreateObject<LeapingHero<RunPcUnit>>(idx, *this);
  return PartyOf<ArenaHero, ArenaTouchHero>::Create(idx, *this);
}

void ArenaBattle::SetBattleStatus(STAGE_STATE state) {
  MainBattle::SetBattleStatus(state);
  if (state == STAGE_STATE::END && !plan.party.empty()) SetHideUnit_ToCar();
}

void ArenaBattle::PlaceParty() {
  // A copy, so that the barricade and the touch hero join the list of units but not plan.party.
  std::vector<int> party = plan.party;
  if (plan.barricade) party.push_back(Excel::CharacterDic::BarricadeIndex);
  if (plan.touchHero) party.push_back(Excel::CharacterDic::TouchAttackIdx);
  for (int id : party)
    if (Character* hero = Account::Inst->characters->TryGetValue(id)) hero->ResetSkillDate(GameManager::Mode);
  SetCreateUnitList(std::move(party));
  if (!plan.waves.empty()) {
    // Rows that the sheet lacks are left out. The first wave that is really added waits 1, each
    // later one 3. The monsters' level is read from the plan when a record is made, so the plan
    // must stay as it is during the battle.
    spawnLists = std::make_unique<SpawnAllList>(
        *this, [](int idx, MainBattle& battle) { return BaseUnit::CreateObject<ArenaFighter>(idx, battle); });
    for (int id : plan.waves)
      if (const Excel::LevelDesign* row = Excel::SheetList::Inst->dic_LevelDesign->TryGetValue(id))
        spawnLists->Add({*row, [this](int monster) { return std::make_shared<AppDataNPC>(monster, float(plan.level)); },
                         spawnLists->Empty() ? beforeTheFirst : betweenWaves});
  }
  InitPC(false);
}

/// Where there is no barricade, fights go on to the edge of the view.
void ArenaBattle::GetBarricadePosition() {
  MainBattle::GetBarricadePosition();
  if (BattleRules::Now().HasBarricade()) return;
  BarricadePosition = cameraWidth;
  BombingPosition = 0.8f * cameraWidth;
}

bool ArenaBattle::IsShotMirrored(const GameUnit& sender, const Excel::Active&, const GameUnit*) const {
  // True for a monster among the allies: it is on the side of the heroes, but its data come from a
  // monster's row.
  return sender.GENERIC() == UNIT_GENERIC::PC_UNIT && sender.Data().EnemySheet;
}

void ArenaBattle::firstUpdate() {
  // A plan from SetPlan that names enemies stays. Otherwise the one from Begin is taken, and an
  // empty one is left for the next battle.
  if (plan.enemies.empty()) plan = std::exchange(planned, {});
  BackGroundSet(1);
  if (!plan.party.empty()) PlaceParty();
  int number = 0;
  for (int id : plan.allies) Place(id, UNIT_GENERIC::PC_UNIT, number++);
  // Each side counts from 0, so both fill their lines from the front.
  number = 0;
  for (int id : plan.enemies) Place(id, UNIT_GENERIC::NPC_UNIT, number++);
  SetBattleStatus(STAGE_STATE::BATTLE);
}

/// In lines of three, face to face. A boss among the enemies jumps in.
void ArenaBattle::Place(int id, UNIT_GENERIC side, int number) {
  auto* fighter = BaseUnit::CreateObject<ArenaFighter>(id, *this);
  // Set before Init, because GENERIC() answers with `side` and would call an ally an enemy until
  // then.
  fighter->side = side;
  fighter->number = number;
  auto record = std::make_shared<AppDataNPC>(id, float(plan.level));
  fighter->Init(record, *this, false);
  bool left = side == UNIT_GENERIC::PC_UNIT;
  // He gets no place in the lines, but his number stays used, so there is a gap where he would
  // stand.
  if (record->isBoss && !left && GetSpawnNPC(jumpPoint)) return fighter->Spawn(jumpPoint);
  // Number 4 is second in the second line: x = 2.5 + 1.3 = 3.8 and y = -1.7 - 0.9 = -2.6. An ally
  // gets x = -3.8. The height also serves as z.
  float x = 2.5f + float(number / rows) * 1.3f, y = -1.7f - float(number % rows) * 0.9f;
  fighter->SetPosition({left ? -x : x, y, y});
  fighter->TargetPosition = fighter->MainTF().position();
  fighter->LookAt({0, 0, 0});
}

/// Who takes the place of the fallen comes when they are down, so that neither side is ever out.
void ArenaBattle::Fell(const ArenaFighter& fighter) {
  fallen++;
  // The newcomer has the same id, side and number, and thus the same place in the lines.
  if (plan.again) Place(fighter.Data().Idx(), fighter.side, fighter.number);
}

void ArenaFighter::DisplayOnDamaged(const BigIntegerExtend& damage, bool bCritical, bool isSkill, GameUnit& Sender,
                                    const EffectTarget& effectTarget, bool isIgnoreProtect) {
  // The cast needs an ArenaBattle as manager, so an ArenaFighter belongs in no other battle. Every
  // call counts as a hit, however small the damage.
  static_cast<ArenaBattle&>(*manager).hits++;
  AppUnitNPC::DisplayOnDamaged(damage, bCritical, isSkill, Sender, effectTarget, isIgnoreProtect);
}

void ArenaFighter::OnDeadEvent() { static_cast<ArenaBattle&>(*manager).Fell(*this); }

namespace {

constexpr std::uint64_t prime = 1099511628211u;

}  // namespace

std::uint64_t ArenaBattle::HashOf(const MainBattle& battle) {
  std::uint64_t hash = 1469598103934665603u;
  // Multiplying after each value makes the order count: the same units in another order of
  // ctrlList give another number. Overflow simply wraps, as the type is unsigned.
  auto add = [&](std::uint64_t value) { hash = (hash ^ value) * prime; };
  for (BaseUnit& unit : battle.ctrlList) {
    add(std::uint64_t(unit.GENERIC()));
    if (unit.GENERIC() == UNIT_GENERIC::PROJECTILE) {  // nobody moves the node of one that is not seen
      add(std::bit_cast<std::uint32_t>(unit.TargetPosition.x));
      continue;
    }
    // The exact bits of the float go in, so even the smallest difference in place shows.
    add(std::bit_cast<std::uint32_t>(unit.MainTF().position().x));
    auto& fighter = static_cast<GameUnit&>(unit);
    add(std::uint64_t(fighter.State()));
    add(fighter.NowHP.Hash());
  }
  return hash;
}

// Adds the count of the fallen, which the units still in the list do not tell.
std::uint64_t ArenaBattle::Hash() const { return (HashOf(*this) ^ std::uint64_t(fallen)) * prime; }
