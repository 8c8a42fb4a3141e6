#pragma once
#include "game/characters/collections/heroes/Character.h"
#include "game/characters/details/skills/SkillPrice.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Passives.h"

/// A skill of somebody: an action, or a passive.
struct SkillInterFace {
  std::shared_ptr<Character> selectChar;
  const Excel::Active* acitve = nullptr;
  const Excel::Passive* passive = nullptr;

  explicit operator bool() const { return acitve || passive; }
  int index() const { return acitve ? acitve->ID : passive ? passive->ID : 0; }
  int OpenGrade() const { return acitve ? acitve->OpenGrade : passive->OpenGrade; }
  /// Below 0 it is not open yet; Character::NotShown: it has just opened.
  int level() const {
    const int* found = (acitve ? selectChar->active : selectChar->passive).TryGetValue(std::to_string(index()));
    constexpr int closed = -2;
    return found ? *found : closed;
  }
  SkillPrice Price() const {
    int now = std::max(level(), 0);
    return acitve ? SkillPrice::Of(*acitve, now) : SkillPrice::Of(*passive, now);
  }
  /// It works by itself, and is not fired.
  bool IsOwnWork() const {
    using Excel::ActiveDic;
    return acitve && (ActiveDic::IsActiveinPassive(acitve->ID) || ActiveDic::IsActiveInPassive4(acitve->ID) ||
                      ActiveDic::IsActiveInPassive5(acitve->ID));
  }
};
