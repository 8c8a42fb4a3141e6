#include "game/battle/party/EventHandlePcUnit.h"

#include <charconv>

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/search/FindUnitTarget.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/UnitID.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"

using Excel::LanguageEnum;

struct EventHandlePcUnit::Hearing {
  GameEventType type;
  void (EventHandlePcUnit::*handler)(GameEvent&);
  Hears least = Hears::nothing;
};

const EventHandlePcUnit::Hearing EventHandlePcUnit::hearings[] = {
    {GameEventType::PC_UNIT_USE_SKILL, &EventHandlePcUnit::PC_UNIT_USE_SKILL},
    {GameEventType::PC_UNIT_END_SKILL_DARK_DISAPPEAR, &EventHandlePcUnit::PC_UNIT_END_SKILL_DARK_DISAPPEAR},
    {GameEventType::PC_UNIT_USE_SKILL_DARK_APPEAR, &EventHandlePcUnit::PC_UNIT_USE_SKILL_DARK_APPEAR},
    {GameEventType::PC_UNIT_USE_DEFAULT_ATTCK, &EventHandlePcUnit::TryToDefaultAtk},
    {GameEventType::CHARACTER_STATUS_UPDATE, &EventHandlePcUnit::CHARACTER_STATUS_UPDATE, Hears::stats},
    {GameEventType::CHARACTER_CAR_REBATCH_POSITION, &EventHandlePcUnit::CHARACTER_CAR_REBATCH_POSITION, Hears::party},
    {GameEventType::UNIT_TOUCHATTACK_IS_DIE, &EventHandlePcUnit::UNIT_TOUCHATTACK_IS_DIE, Hears::party},
};

// --- Life ------------------------------------------------------------------------------------------------------------

void EventHandlePcUnit::reSetTerminated() {
  AppUnitPc::reSetTerminated();
  ReleaseEvent();
  for (auto& one : hearings)
    if (one.least <= WhatHeHears()) GameEventSubject::RegisterHandler(one.type, {this, one.handler});
}

void EventHandlePcUnit::ReleaseEvent() {
  for (auto& one : hearings) GameEventSubject::UnregisterHandler(one.type, {this, one.handler});
}

void EventHandlePcUnit::SetTerminated() {
  AppUnitPc::SetTerminated();
  ReleaseEvent();
}

void EventHandlePcUnit::DestoryGameObject() {
  AppUnitPc::DestoryGameObject();
  ReleaseEvent();
}

void EventHandlePcUnit::ResetValue() {
  AppUnitPc::ResetValue();
  isReadSkillAction = false;
}

void EventHandlePcUnit::ReviveSpawn() {
  if (!TouchAttack::Ins) return AppUnitPc::ReviveSpawn();
  SetState(UNIT_STATE::SPAWN_MOVE);
  Spawn();
}

// --- The party -------------------------------------------------------------------------------------------------------

void EventHandlePcUnit::CHARACTER_CAR_REBATCH_POSITION(GameEvent&) {
  if (!isDieUnit) ReviveSpawn();
}

void EventHandlePcUnit::CHARACTER_STATUS_UPDATE(GameEvent&) {
  if (isDieUnit) return;
  unit->CalcFinalStatus(0, 0);
  ApplyGameStats();
}

void EventHandlePcUnit::UNIT_TOUCHATTACK_IS_DIE(GameEvent&) { RunOff(); }

void EventHandlePcUnit::RunOff() {
  if (isDieUnit || _state == UNIT_STATE::HIDE_MOVE) return;
  SkillEnd();
  OnGameEnd();
  SetTimeScale(2 * (manager->OnPauseTime() ? 1 : TimeScale()));
  SpawnMove = TargetPosition - Vec3{20, 0, 0};
  LastLookAt = false;
  node().setScale({-1, 1, 1});
  HideStage = false;
  SetState(UNIT_STATE::HIDE_MOVE);
}

// --- The skill that the player asks for ------------------------------------------------------------------------------

void EventHandlePcUnit::PC_UNIT_USE_SKILL(GameEvent& ge) {
  if (!IsMe(ge.ReadInt())) return;
  bool tooltip = ge.ReadBool();
  auto refuse = [&](LanguageEnum why) {
    GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL_FAIL, unit->Idx(), int(why), int(tooltip));
  };
  if (isReadSkillAction || (pSkill && pSkill->ID == unit->ActiveSkillIdx()))
    return refuse(LanguageEnum::UI_CharacterState_Skill_Fail_03);
  if (!manager->isBattlePlay() || unit->Buffs.isStun) return refuse(LanguageEnum::UI_CharacterState_Skill_Fail_02);
  switch (State()) {
    case UNIT_STATE::IDLE:
    case UNIT_STATE::ATTACK_ING:
    case UNIT_STATE::ATTACK_END:
    case UNIT_STATE::ATTACK_DELAY:
      return CallSkillAttack();
    case UNIT_STATE::MOVE:
      if (BattleRules::Now().skillsWhileWalking) return CallSkillAttack();
      break;
    default:
      break;
  }
  refuse(LanguageEnum::UI_CharacterState_Skill_Fail_01);
}

void EventHandlePcUnit::CallSkillAttack() {
  const Excel::Active* skill = Excel::SheetList::Inst->dic_Active->TryGetValue(unit->ActiveSkillIdx());
  if (!skill) return;
  isReadSkillAction = true;
  _projectileOrder = 1;
  AttackTargets found = FindUnitTarget::FindTargetUnit(*this, skill);
  bool begun = FindThreadTarget(skill, found);
  isReadSkillAction = false;
  if (begun && PassiveIsForSkill() && GENERIC() == UNIT_GENERIC::PC_UNIT)
    GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_DEFAULT_ATTCK, unit->Idx());
}

bool EventHandlePcUnit::FindThreadTarget(const Excel::Active* NowSkill, AttackTargets& found) {
  if (NowSkill && NowSkill->ID == unit->ActiveSkillIdx()) return BeginSkill(*NowSkill, found);
  return AppUnitPc::FindThreadTarget(NowSkill, found);
}

/// A skill that reaches nobody changes nothing: the blow under way lands as it would have without it.
bool EventHandlePcUnit::BeginSkill(const Excel::Active& skill, AttackTargets& found) {
  const Excel::Active* before = pSkill;
  bool waited = isCallThread && isReadSkillAction, asked = std::exchange(isReadSkillAction, false);
  bool begun = false;
  if (!isDieUnit && !found.empty()) {
    begun = AppUnitPc::FindThreadTarget(&skill, found);
    if (!begun) std::swap(attackTargets, found);
  }
  if (!begun) {
    pSkill = before;
    isCallThread = waited;
    if (!asked && !isDieUnit) ClearCurrentSkill();
    if (GENERIC() == UNIT_GENERIC::PC_UNIT) {
      GameEvent refused(GameEventType::PC_UNIT_USE_SKILL_FAIL, true);
      refused.Write({unit->Idx(), int(LanguageEnum::UI_CharacterState_Skill_Fail_02), 1});
      manager->GameEventTypeAddQue(std::move(refused));
    }
    return false;
  }
  SetAni(UNIT_ANI::IDLE);
  SetState(UNIT_STATE::ATTACK_ING);
  SetAni(UNIT_ANI::SKILL, skill.GetSeqNo());
  if (GENERIC() == UNIT_GENERIC::PC_UNIT) {
    GameEvent fired(GameEventType::PC_UNIT_USE_SKILL_SUCESS, true);
    fired.Write(unit->Idx());
    manager->GameEventTypeAddQue(std::move(fired));
  }
  return true;
}

void EventHandlePcUnit::PC_UNIT_USE_SKILL_DARK_APPEAR(GameEvent& ge) {
  bool dark = ge.ReadBool();
  int id = ge.ReadInt();
  if (dark && (id < 0 || IsMe(id))) SetLayer(engine::Layer::SkillUnit);
}

void EventHandlePcUnit::PC_UNIT_END_SKILL_DARK_DISAPPEAR(GameEvent& ge) {
  int id = ge.ReadInt();
  if (id < 0 || IsMe(id)) SetLayer(BaseLayer());
}

// --- The passive that changes a blow ---------------------------------------------------------------------------------

bool EventHandlePcUnit::PassiveIsForSkill() const { return unit->Idx() == App::Enum::UnitID::HukJo; }
bool EventHandlePcUnit::IsPassive3(const Excel::Active& skill) const { return skill.SkillNumber == unit->Idx(); }

/// Answers whether it is another one than at the last attack, or has another level.
bool EventHandlePcUnit::FindPassive3() {
  const Character* owned = Account::Inst->characters->TryGetValue(unit->Idx());
  if (!owned) return false;
  if (passive3) {
    auto level = owned->active.find(std::to_string(passive3->ID));
    int now = level == owned->active.end() ? passive3Lv : level->second;
    return std::exchange(passive3Lv, now) != now;
  }
  for (auto& [key, level] : owned->active) {
    int id = 0;
    if (std::from_chars(key.data(), key.data() + key.size(), id).ptr != key.data() + key.size()) continue;
    const Excel::Active* skill = Excel::SheetList::Inst->dic_Active->TryGetValue(id);
    if (!skill || !IsPassive3(*skill)) continue;
    passive3 = skill;
    passive3Lv = level;
  }
  return passive3;
}

void EventHandlePcUnit::TryToDefaultAtk(GameEvent& ge) {
  if (!IsMe(ge.ReadInt()) || !Account::Inst || !Account::Inst->characters->TryGetValue(unit->Idx())) return;
  if (PassiveIsForSkill() && pSkill && pSkill->IsSkill != 1) {
    setPassive3NextAttack = false;
    return;
  }
  bool changed = FindPassive3();
  if (!passive3) return;
  auto& sheets = *Excel::SheetList::Inst;
  if (changed) {
    _param.Clear();
    passive3DataSheet = sheets.dic_ActiveinPassive->GetPassive3Sheet(passive3->SkillNumber, passive3Lv);
    if (passive3DataSheet) SetPassive3Param(*passive3DataSheet);
  }
  if (!passive3DataSheet) return;
  passive3Counter++;
  setPassive3NextAttack =
      passive3DataSheet->ActiveRate >= float(RandonSeed().unit()) && passive3Counter >= passiveNCount;
  if (!setPassive3NextAttack) return;
  passive3Counter = 0;
  if (const double* id = _param.TryGetValue(PROJECTILE_PARAM::CHANGE_CURRENT_SKILL))
    if (const Excel::Active* other = sheets.dic_Active->TryGetValue(int(*id))) pSkill = other;
  CreateEffectActiveinPassive(passive3DataSheet->ActiveEffect);
}

void EventHandlePcUnit::SetPassive3Param(const Excel::ActiveinPassive& row) {
  using Param = PROJECTILE_PARAM;
  auto value = [&](std::size_t index) { return index < row.Value.size() ? row.Value[index] : 0; };
  auto whole = [&](std::size_t index) { return double(int(value(index))); };
  switch (row.SkillNumber) {
    case 1002:
      _param = {
          {Param::ATK_RANGE_0, value(0)}, {Param::ATK_RANGE_2, value(1)}, {Param::CHANGE_CURRENT_SKILL, value(2)}};
      break;
    case 1003:
      _param = {{Param::TARGET_HP_PERCENT_EXTRA_DMG, value(1)}};
      break;
    case 1004:
      _param = {{Param::BUFF_To_Me_IDX, value(0)},
                {Param::BUFF_LV, double(row.SkillLevel)},
                {Param::CHANGE_CURRENT_SKILL, value(1)}};
      break;
    case 1006:
      _param = {{Param::MOONGLAIVE_COUNT, value(0)}, {Param::MOONGLAIVE_MIN_DMG, value(1)}};
      break;
    case 1007:
      passiveNCount = int(value(0));
      _param = {{Param::CHANGE_CURRENT_SKILL, whole(1)}};
      break;
    case 1008:
    case 1009:
      _param = {{Param::CHANGE_CURRENT_SKILL, whole(0)}};
      break;
    case 1010:
      _param = {{Param::ANOTHER_ACTIVE, whole(0)},
                {Param::ANOTHER_ACTIVE_PROJECTILE, whole(1)},
                {Param::ANOTHER_ACTIVE_2, whole(2)}};
      break;
    case 1011:
      _param = {{Param::ANOTHER_ACTIVE, whole(0)}, {Param::ANOTHER_ACTIVE_LV, double(row.SkillLevel)}};
      return;  // its shots keep their size
    case 1001:
    case 1005:
    case 1013:
      _param = {{Param::BUFF_IDX, value(0)}, {Param::BUFF_LV, double(row.SkillLevel)}};
      break;
    default:
      return;
  }
  _param.Set(Param::PROJECTTILE_SCALE, row.ProjectileScale);
}

void EventHandlePcUnit::StrikeHarderInstead(const Excel::ActiveinPassive& row) {
  using enum PROJECTILE_PARAM;
  constexpr std::size_t harder = 2;
  if (_param.TryGetValue(TARGET_HP_PERCENT_EXTRA_DMG) && row.Value.size() > harder)
    _param = {{EXTRA_ATK_RATE, row.Value[harder]}, {PROJECTTILE_SCALE, row.ProjectileScale}};
}
