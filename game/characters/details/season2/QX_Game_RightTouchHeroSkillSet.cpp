/*
 * Runs the skill page of the touch hero by events: selecting a hero shows or hides it, selecting a
 * skill redraws it. Each redraw goes through Refresh, which settles the chosen skill first and
 * then fills list, slots, collection, sheet and buttons from the hero. Equipping takes two
 * presses, one to open the overlay and one on a slot. Learning and raising are left to a popup,
 * which reports back with the same skill event.
 */
#include "game/characters/details/season2/QX_Game_RightTouchHeroSkillSet.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/QX_GameInfoPanel.h"
#include "game/characters/details/hero/QX_Game_LeftInfo.h"
#include "game/characters/details/season2/QX_LearnSkillPanel.h"
#include "game/characters/details/season2/Season2Skills.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/SkillCosts.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_Game_RightTouchHeroSkillSet);

using Excel::SheetList;
using enum GameEventType;

void QX_Game_RightTouchHeroSkillSet::created() {
  SelectBtnLearn->SetText(Say("UI_ETC_482"));
  // The button calls through the delegate, so the page needs no CLICK entry for it.
  SelectBtnLearn->SetEventDelegate([this] { OnClick_Learn(); });
  EquipConfirm->SetText(Say("UI_ETC_360"));
  EquipConfirm->SetEventDelegate([this] { OnClick_EquipReady(); });
  UpgradeConfirm->SetEventDelegate([this] { OnClick_Upgrade(); });
}

Character* QX_Game_RightTouchHeroSkillSet::Hero() const {
  return Account::Inst->characters->TryGetValue(_selectUnitID);
}

// --- when it shows ---------------------------------------------------------------------------------------------------

std::vector<GameEventType> QX_Game_RightTouchHeroSkillSet::EventList() {
  return {CHARACTER_SELECT_BOTTOM_LIST, GAMEINFO_TOUCHHERO_SEASON2_SKILL_LIST_SELECT};
}

void QX_Game_RightTouchHeroSkillSet::HandleGameEvent(GameEvent& ge) {
  // On another tab both events only hide the page; the hero they may carry is not taken over.
  if (QX_GameInfoPanel::TapItem != TabItemList::Upgrade_Character) return node().setActive(false);
  if (ge != CHARACTER_SELECT_BOTTOM_LIST) {
    Refresh(ge.ReadInt());
    return BringChosenIntoSight();
  }
  _selectUnitID = ge.ReadInt();
  bool shows = QX_Game_LeftInfo::TouchHeroShowSkill && _selectUnitID == Excel::CharacterDic::TouchAttackIdx;
  node().setActive(shows);
  if (!shows) return;
  // An overlay left open for an earlier choice would turn the next press on a slot into an equip.
  OnClick_EquipCancel();
  // Keeps the skill chosen last time; at 0 the list picks its first one.
  Refresh(_selectSkillID);
  // Comes after Refresh, which makes the icons that are to be arranged and measured.
  ListGridObj->arrange();
  ListScrollView->invalidateBounds();
  ListScrollView->resetPosition();
}

void QX_Game_RightTouchHeroSkillSet::Refresh(int skillID) {
  const Character* hero = Hero();
  if (!hero) return;
  // An ID the hero does not have, as a slot may send, leaves the former choice standing.
  if (Season2Skills::Find(*hero, skillID)) _selectSkillID = skillID;
  RefreshSkillList(*hero);  // chooses the first one when there is none yet
  RefreshEquipSkills(*hero);
  RefreshCollection(*hero);
  // Looked up again, since the list may have just made the choice.
  auto* row = Season2Skills::Find(*hero, _selectSkillID);
  SelectSkill->node().setActive(row);
  if (row) SelectSkill->Show(*row, hero->GetActiveSkillLevel(row->ID));
  RefreshButtons(*hero);
}

/// The list holds more than it shows, and others choose here, too.
void QX_Game_RightTouchHeroSkillSet::BringChosenIntoSight() {
  constexpr float half = 48;  // of a skill, with the gap beside it
  auto his = std::ranges::find_if(_listSkills, [&](auto& one) { return one && one->Skill() == _selectSkillID; });
  if (his == _listSkills.end()) return;
  // The positions read below are right only once the grid has been arranged.
  ListGridObj->arrange();
  ListScrollView->invalidateBounds();
  const float x = ListGridObj->node().position().x + (*his)->node().position().x;
  const engine::Rect seen = ListScrollView->clip();
  // Below 0 on the left or above 0 on the right means that the icon sticks out there.
  const float left = x - half - seen.x, right = x + half - seen.right();
  if (left >= 0 && right <= 0) return;
  // Moves just as far as needed: with a view from -200 to 200 and x at 180, right is 28 and the
  // list moves by -28; with x at -190, left is -38 and it moves by 38.
  ListScrollView->moveRelative({left < 0 ? -left : -right, 0});
  ListScrollView->restrictWithinBounds(true);
}

// --- what it shows ---------------------------------------------------------------------------------------------------

void QX_Game_RightTouchHeroSkillSet::RefreshSkillList(const Character& hero) {
  std::size_t next = 0;
  for (auto& [row, level] : Season2Skills::Of(hero)) {
    // Has to come before SetData, so that the first icon is already drawn as selected.
    if (_selectSkillID == 0) _selectSkillID = row->ID;
    // Icons are reused, and new ones are made only when the hero has more skills than before.
    if (next == _listSkills.size()) {
      Node* made = world().part<Templates>().make("UI/Details/Season2Skill", &ListGridObj->node());
      _listSkills.emplace_back(made ? made->get<Item_TouchHeroListSkillSlot>() : nullptr);
    }
    Item_TouchHeroListSkillSlot* item = _listSkills[next++].get();
    if (!item) continue;
    item->node().setActive(true);
    // A grade skill counts as closed whatever its level: with an opening grade of 5 and a hero of
    // grade 3 the icon gets -1.
    bool isClosed = row->SkillActivePasiveType == 0 && hero.Grade() < row->OpenGrade;
    item->SetData(*row, isClosed ? -1 : level, row->ID == _selectSkillID);
  }
  // Hides what a longer list has left over.
  for (; next < _listSkills.size(); next++)
    if (_listSkills[next]) _listSkills[next]->node().setActive(false);
}

void QX_Game_RightTouchHeroSkillSet::RefreshEquipSkills(const Character& hero) {
  for (std::size_t i = 0; i < EquipSkills.size(); i++) {
    int skill = hero.GetEquipSeason2SkillID(int(i));
    // An ID without a row gives none, which draws the slot as empty.
    EquipSkills[i]->SetData(SheetList::Inst->dic_Active->TryGetValue(skill), hero.GetActiveSkillLevel(skill),
                            [this, i] { OnCallbackEquipSkill(int(i)); });
  }
}

void QX_Game_RightTouchHeroSkillSet::RefreshCollection(const Character& hero) {
  // A negative value would become huge as an unsigned number, so it counts as 0.
  auto exp = std::uint64_t(std::max(hero.GetActiveCollectionExp(), 0));
  std::uint64_t before = 0;
  float progress = 0;
  for (auto& [level, need] : *SheetList::Inst->dic_ActiveCollectionLv) {
    // Each need is a step, not a sum: with needs of 10 and 20, an exp of 15 is past the first and
    // 5 of 20 into the second, so 25%. A need of 0 never gets in here, so nothing is divided by
    // it. Past the last step the progress stays 0.
    if (exp < before + need) {
      progress = float(double(exp - before) / double(need));
      break;
    }
    before += need;
  }
  ColletionLevel->setText(std::to_string(hero.GetActiveCollectionLv()));
  ColletionDesc->setText(FormatText(Say("UI_ETC_481"), (hero.GetActiveCollectionValue() * 100).ToDisplay()));
  ColletionlGaugeTf->setAmount(progress);
  ColletionGaugeLb->setText(FormatText("{0:F0}%", progress * 100));
}

void QX_Game_RightTouchHeroSkillSet::RefreshButtons(const Character& hero) {
  auto* row = Season2Skills::Find(hero, _selectSkillID);
  bool isOfCards = row && row->SkillActivePasiveType != 0;
  bool isLearned = row && hero.GetActiveSkillLevel(row->ID) > 0;
  // Learn and upgrade exclude each other, and a grade skill shows neither. Equip is decided apart
  // and may stand beside upgrade.
  SelectBtnLearn->node().setActive(isOfCards && !isLearned);
  UpgradeConfirm->node().setActive(isOfCards && isLearned);
  EquipConfirm->node().setActive(row && Season2Skills::CanEquip(hero, *row));
  // No further cost entry means the highest level: the button then says so and cannot be pressed.
  bool hasNext = row && Account::GetS2_ActiveSkillLvUp(hero.ID, row->ID);
  UpgradeConfirm->SetText(Say(hasNext ? "MainUIBottomButtonText_002" : "LevelUpButtonText_MAX"));
  UpgradeConfirm->SetEnable(hasNext);
}

// --- what can be pressed ---------------------------------------------------------------------------------------------

void QX_Game_RightTouchHeroSkillSet::OnClick_EquipReady() { EquipLayoutBg->setActive(true); }
void QX_Game_RightTouchHeroSkillSet::OnClick_EquipCancel() { EquipLayoutBg->setActive(false); }

void QX_Game_RightTouchHeroSkillSet::OnCallbackEquipSkill(int slotIdx) {
  Character* hero = Hero();
  if (!hero) return;
  // Without the overlay a press on a slot only chooses its skill; the event comes back to
  // HandleGameEvent, which redraws the page.
  if (!EquipLayoutBg->activeSelf()) {
    GameEventSubject::SendGameEvent(GAMEINFO_TOUCHHERO_SEASON2_SKILL_LIST_SELECT,
                                    hero->GetEquipSeason2SkillID(slotIdx));
    return;
  }
  // Another one may have been chosen since.
  auto* row = Season2Skills::Find(*hero, _selectSkillID);
  if (!row || !Season2Skills::CanEquip(*hero, *row)) return;
  hero->SetEquipSeason2Skill(slotIdx, _selectSkillID);
  // Sent after the slot is set, so that listeners read the new skill. This page does not listen
  // for it and therefore redraws its slots itself.
  GameEventSubject::SendGameEvent(UNIT_STAT_CHANGE_EQUIP_SKILL);
  RefreshEquipSkills(*hero);
  OnClick_EquipCancel();
}

void QX_Game_RightTouchHeroSkillSet::OpenPopup(int popupType) {
  // InitChild of the popup reads these by position: type, hero, skill.
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_LearnSkillPanel, {popupType, _selectUnitID, _selectSkillID});
}
void QX_Game_RightTouchHeroSkillSet::OnClick_Learn() { OpenPopup(QX_LearnSkillPanel::Learn); }
void QX_Game_RightTouchHeroSkillSet::OnClick_Upgrade() { OpenPopup(QX_LearnSkillPanel::Upgrade); }
