#include "game/characters/weapons/QX_WeaponSkillText.h"

#include "game/characters/collections/heroes/Character.h"
#include "game/characters/collections/weapons/WeaponItem.h"
#include "game/core/Resource.h"
#include "game/core/text/FormatText.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_WeaponSkillText);

using App::Enum::STAT_TARGET;
using App::Enum::STATS;
using Excel::LanguageDic;
using Excel::SheetList;
using Lines = QX_WeaponSkillText::Lines;

namespace {

/// Such stats count the steps of a level; players read whole levels.
bool CountsLevels(STATS type) { return type == STATS::LEVEL_UP || type == STATS::TRANSCENDENCE_LV_UP; }

float Levels(const BigIntegerExtend& steps) {
  return steps.ToOrigin().ToFloat() / SheetList::Inst->dic_CONST->LevelCountValue;
}

std::string ValueOf(const SkillText& skill) {
  return CountsLevels(skill.Type) ? FormatText("{0}", Levels(skill.Value)) : skill.StateValue();
}

std::string IncreaseOf(STATS type, const BigIntegerExtend& additional) {
  SkillText gain({}, CountsLevels(type) ? BigIntegerExtend(int(Levels(additional))) : additional, type);
  return FormatText("[02DE6F](+{0})[-]", gain.StateValue());
}

SkillText LineOf(const WeaponItem::WeaponStats& stats, BigIntegerExtend value) {
  return {LanguageDic::GetStatsName(stats.Target, stats.Type, true), std::move(value), stats.Type};
}

}  // namespace

// --- a line ----------------------------------------------------------------------------------------------------------

void QX_WeaponSkillText::Show(std::string name, std::string value, std::string increase, std::string lock, int width) {
  constexpr float nameShare = 0.6f, locked = 0.8f;
  BgSprite->setWidth(float(width));
  Top->setWidth(float(int(float(width) * nameShare)));
  Top->setText(std::move(name));
  Top->setAlpha(lock.empty() ? 1 : locked);
  LB_LV_Present->setText(std::move(value));
  additionalValueLabel->node().setActive(!increase.empty());
  additionalValueLabel->setText(std::move(increase));
  LB_Lock->node().setActive(!lock.empty());
  LB_Lock->setText(std::move(lock));
  values->reposition();
}

void QX_WeaponSkillText::SetSkillTextLabel(const SkillText& skill, int width, bool viewNextLevel, bool isCollection) {
  std::string colour = isCollection ? "[ffff00]" : "";
  Show(colour + skill.StateName(), colour + (viewNextLevel ? "[00FF7C]" : "") + ValueOf(skill), {}, {}, width);
}

void QX_WeaponSkillText::SetSkillTextLabel(const SkillText& skill, int width, const BigIntegerExtend& additional) {
  Show(skill.StateName(), ValueOf(skill), IncreaseOf(skill.Type, additional), {}, width);
}

void QX_WeaponSkillText::SetSkillTextLabel(const std::string& blankString, int width,
                                           const std::string& additionalValue) {
  Show(blankString, additionalValue.empty() ? "-" : additionalValue, {}, {}, width);
}

void QX_WeaponSkillText::SetSkillTextLabel(const std::string& stateName, int openLevel, int width) {
  Show(LocalizationUI::GetUiText(stateName), {}, {},
       FormatText(LocalizationUI::GetUiText(Excel::LanguageEnum::UI_ETC_376), openLevel), width);
}

QX_WeaponSkillText* QX_WeaponSkillText::CreateObj(Lines& lines, Node& parent) {
  Node* made = Resource::LoadResource("UI/UIContent/Item_WeaponSkillText", ResourceState::PoolObject, &parent);
  if (!made) return nullptr;
  lines.emplace_back(made);
  return made->get<QX_WeaponSkillText>();
}

void QX_WeaponSkillText::Release(Lines& lines) {
  for (auto& line : std::exchange(lines, {}))
    if (line) Resource::Release(line.get());
}

void QX_WeaponSkillText::CreateSkillText(Lines& lines, const SkillText* value, Node& parent, int width,
                                         const std::string& blankString, bool viewNextLevel, bool isCollection,
                                         const std::string& additionalValue) {
  QX_WeaponSkillText* line = CreateObj(lines, parent);
  if (!line) return;
  if (value)
    line->SetSkillTextLabel(*value, width, viewNextLevel, isCollection);
  else
    line->SetSkillTextLabel(blankString, width, additionalValue);
}

// --- of weapons ------------------------------------------------------------------------------------------------------

Lines QX_WeaponSkillText::CreateWeaponSkillList(const WeaponItem& weapon, Node& parent, int width, bool viewNextLevel,
                                                bool viewNextTranscendenceLv, int fakeTranscendenceLv) {
  Lines lines;
  int level = weapon.Level + viewNextLevel, grade = weapon.ArmsData ? weapon.ArmsData->RealGrade : 0;
  int transcendence = fakeTranscendenceLv == -1 ? weapon.transcendenceLv : fakeTranscendenceLv;
  for (auto& stats : weapon.List) {
    SkillText now = LineOf(stats, stats.GetValue(level, grade, transcendence));
    if (!viewNextTranscendenceLv)
      CreateSkillText(lines, &now, parent, width, {}, viewNextLevel, false, {});
    else if (auto* line = CreateObj(lines, parent))
      line->SetSkillTextLabel(now, width, stats.GetValue(level, grade, transcendence + 1) - now.Value);
  }
  CreateLockList(weapon, lines, parent, width);
  return lines;
}

Lines QX_WeaponSkillText::CreateWeaponSkillListLevel(const WeaponItem& weapon, Node& parent, int width,
                                                     bool viewNextLevel) {
  Lines lines;
  int grade = weapon.ArmsData ? weapon.ArmsData->RealGrade : 0;
  for (auto& stats : weapon.List) {
    SkillText now = LineOf(stats, stats.GetValue(weapon.Level, grade, weapon.transcendenceLv));
    if (!viewNextLevel)
      CreateSkillText(lines, &now, parent, width, {}, false, false, {});
    else if (auto* line = CreateObj(lines, parent))
      line->SetSkillTextLabel(now, width, stats.GetValue(weapon.Level + 1, grade, weapon.transcendenceLv) - now.Value);
  }
  CreateLockList(weapon, lines, parent, width);
  return lines;
}

void QX_WeaponSkillText::CreateLockList(const WeaponItem& weapon, Lines& lines, Node& parent, int width) {
  for (auto& [name, level] : weapon.LockState)
    if (auto* line = CreateObj(lines, parent)) line->SetSkillTextLabel(name, level, width);
}

Lines QX_WeaponSkillText::CreateLockList(int weaponIndex, Node& parent, int width) {
  Lines lines;
  if (auto* passives = SheetList::Inst->dic_ArmsPassive->TryGetTooltipValue(weaponIndex))
    for (auto& [name, level] : passives->OpenSkillToLevel)
      if (auto* line = CreateObj(lines, parent)) line->SetSkillTextLabel(name, level, width);
  return lines;
}

// --- of collections and costumes -------------------------------------------------------------------------------------

Lines QX_WeaponSkillText::CreateWeaponSkillList(Character& character, Node& parent, int width) {
  Lines lines;
  if (character.CollectionStatusUI.empty()) {
    for (auto& [target, stats] : character.CollectionStatus)
      for (auto& [type, skill] : stats) character.CollectionStatusUI.push_back(skill);
    std::ranges::stable_sort(character.CollectionStatusUI, {}, &SkillText::OpenLevel);
  }
  for (const SkillText& skill : character.CollectionStatusUI)
    CreateSkillText(lines, &skill, parent, width, {}, false, true, {});

  if (character.CollectionLockStatus.empty()) {
    OrderedMap<int, OrderedMap<int, int>> opens;  // the lowest level of each target and stat
    for (auto& row : SheetList::Inst->dic_ArmsCollection->Values()) {
      if (row.armIdx != character.ID || row.OpenLevel <= character.ArmsCollectionLevel) continue;
      int& level = opens.try_emplace(row.Target).first->second.try_emplace(row.Type, row.OpenLevel).first->second;
      level = std::min(level, row.OpenLevel);
    }
    for (auto& [target, stats] : opens)
      for (auto& [type, level] : stats)
        character.CollectionLockStatus.push_back(
            {LanguageDic::GetCollectionStatsName(STAT_TARGET(target), STATS(type), true), level});
    std::ranges::stable_sort(character.CollectionLockStatus, {}, &Excel::ArmsPassiveDic::LockInfo::lockLevel);
  }
  for (auto& [name, level] : character.CollectionLockStatus)
    if (auto* line = CreateObj(lines, parent)) line->SetSkillTextLabel(name, level, width);
  return lines;
}

Lines QX_WeaponSkillText::CreateCostumeInfo(int costumeIdx, Node& parent, int width, const std::string& blankString) {
  Lines lines;
  if (auto* rows = SheetList::Inst->dic_Costume_Ability->TryGetValue(costumeIdx)) {
    OrderedMap<std::string, SkillText> merged;
    for (auto* row : *rows) {
      std::string name = LanguageDic::GetStatsName(STAT_TARGET(row->Target), STATS(row->Type), true);
      auto [skill, added] = merged.try_emplace(name, name, row->Parameter, STATS(row->Type));
      if (!added) skill->second.AddValue(row->Parameter);
    }
    for (auto& [name, skill] : merged) CreateSkillText(lines, &skill, parent, width, {}, false, false, {});
    if (lines.empty() && !blankString.empty())
      CreateSkillText(lines, nullptr, parent, width, blankString, false, false, {});
  } else if (!blankString.empty()) {
    CreateSkillText(lines, nullptr, parent, width, blankString, false, false,
                    FormatText("+{0:P0}", SheetList::Inst->dic_CONST->BasedGoldPumpByCharacterCount));
  }
  return lines;
}
