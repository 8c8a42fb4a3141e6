/*
 * Extends the single skill row to a choice among slots. Two members hold the choice: currentSkill
 * is the last one that is fired, and selectedPassive is the id of one that works by itself, or 0.
 * Chosen joins them, and the texts, the price and the purchase all go through it. A touch on a
 * slot changes one of the two and redraws.
 */
#include "game/characters/details/skills/QX_Game_SkillUpgradeTouch.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/details/HeroNews.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/SkillCosts.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_Game_SkillUpgradeTouch);

using Excel::SheetList;
using enum GameEventType;

// Forgets the choice whether the area is switched on or off, so the next drawing falls back to
// currentSkill.
void QX_Game_SkillUpgradeTouch::SetActive(bool on) {
  node().setActive(on);
  selectedPassive = 0;
}

/// A closed page keeps nobody alive.
void QX_Game_SkillUpgradeTouch::ChildUnregisterGameEvent() {
  // The base empties its own two skills; the list kept here shares the same hero and has to be
  // emptied as well.
  QX_Game_SkillUpgrade::ChildUnregisterGameEvent();
  activeSkillLists.clear();
}

void QX_Game_SkillUpgradeTouch::SetSkillItem(std::vector<SkillInterFace> skills, SkillInterFace chosen) {
  // Must be worked out before the base replaces currentSkill. Only another hero resets the choice
  // and the scroll position; a redraw for the same hero keeps both.
  bool isOther = !currentSkill || currentSkill.selectChar != chosen.selectChar;
  if (isOther) selectedPassive = 0;
  activeSkillLists = std::move(skills);
  QX_Game_SkillUpgrade::SetSkillItem(std::move(chosen), {});
  GridSkills->arrange();
  slotScroll->invalidateBounds();
  if (isOther) slotScroll->resetPosition();
}

// Both 0 and an id that is no longer in the list lead back to currentSkill.
SkillInterFace QX_Game_SkillUpgradeTouch::Chosen() const {
  auto found = std::ranges::find(activeSkillLists, selectedPassive, &SkillInterFace::index);
  return found == activeSkillLists.end() ? currentSkill : *found;
}

void QX_Game_SkillUpgradeTouch::Refresh() {
  SkillInterFace skill = Chosen();
  ShowTexts(skill);
  // There is no closed look here: a level below 0 is drawn as 0, and WhyNot supplies the obstacle
  // through ShowPrice.
  ShowOpen(std::max(skill.level(), 0));
  ShowSlots();
}

void QX_Game_SkillUpgradeTouch::ShowSlots() {
  std::size_t next = 0;
  const int shown = Chosen().index();
  for (const SkillInterFace& skill : activeSkillLists) {
    if (!skill.IsOwnWork() && skill.acitve->SkillActivePasiveType != 0)
      continue;  // those of the run mode have their own page
    // Slots are made only when the existing ones run out, and are used again afterwards. One that
    // could not be made is kept as an empty entry, so the count still matches and it is passed
    // over.
    if (next == slots.size()) {
      Node* made = world().part<Templates>().make("UI/Details/SkillSlot", &GridSkills->node());
      slots.emplace_back(made ? made->get<Item_SkillUpgrade_Active>() : nullptr);
    }
    Item_SkillUpgrade_Active* slot = slots[next++].get();
    if (!slot) continue;
    slot->node().setActive(true);
    // The callback keeps the id, not the entry, because the list may have been replaced by the
    // time of the touch.
    slot->SetData(skill, skill.index() == shown, [this, id = skill.index()] { OnSlotClick(id); });
  }
  // Spare slots are hidden, not destroyed: with six made and four needed, the last two go dark.
  for (; next < slots.size(); next++)
    if (slots[next]) slots[next]->node().setActive(false);
}

void QX_Game_SkillUpgradeTouch::OnSlotClick(int skill) {
  auto found = std::ranges::find(activeSkillLists, skill, &SkillInterFace::index);
  if (found == activeSkillLists.end()) return;
  // A skill that works by itself only moves the selection; currentSkill stays as the one to fall
  // back on.
  selectedPassive = found->IsOwnWork() ? skill : 0;
  if (!selectedPassive) {
    currentSkill = *found;
    Character& hero = *found->selectChar;
    // One not yet learned can be looked at, but only a level above 0 puts it on the button and
    // tells the others.
    if (found->level() > 0) {
      hero.SetActiveSkillID(skill, true);
      GameEventSubject::SendGameEvent(hero.ID == Excel::CharacterDic::TouchAttackIdx
                                          ? ASSETPANEL_CHANGE_TOUCHATTACK_SKILL
                                          : UNIT_STAT_CHANGE_EQUIP_SKILL);
    }
  }
  Refresh();
}

QX_Game_SkillUpgrade::Barrier QX_Game_SkillUpgradeTouch::WhyNot(const SkillInterFace& skill) const {
  if (!skill.IsOwnWork()) return {};
  // Grade comes before weapon, so only one obstacle is named at a time.
  if (skill.selectChar->Grade() < skill.OpenGrade())
    return {FormatText(LocalizationUI::GetUiText("UI_ETC_310"), skill.OpenGrade()), ""};
  auto* missing = MissingWeapon(skill.index(), skill.level());
  auto* weapon = missing ? SheetList::Inst->dic_Arms->TryGetValue(missing->WeaponID) : nullptr;
  if (!weapon) return {};
  int now = Account::Inst->weaponInven->GetHaveWeaponLevel(weapon->ID);
  return {
      FormatText(LocalizationUI::GetUiText("UI_ETC_463"), weapon->Name.ToString(), missing->WeaponLv),
      FormatText(LocalizationUI::GetUiText("UI_SKILL_NEEDS_WEAPON"), weapon->Name.ToString(), missing->WeaponLv, now)};
}

void QX_Game_SkillUpgradeTouch::Raised() {
  // Sent after the level has risen and the price is paid, so listeners find both already changed.
  GameEventSubject::SendGameEvent(UPGRADE_ACTIVE);
  GameEventSubject::SendGameEvent(REFRESH_TABITEM_NOTI);  // a lesson less
}
