/*
 * Draws a skill as an icon, either in an equip slot or in the list of all skills, and passes on
 * the press. The slot calls back whoever filled it, while the list icon sends an event with its
 * skill's ID. Both are filled anew by SetData and look up no hero themselves.
 */
#include "game/characters/details/season2/Item_TouchHeroSkills.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/Season2SkillCard.h"
#include "game/characters/details/season2/SkillSheet.h"
#include "game/core/GameManager.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(Item_TouchHeroEquipSkill);
REGISTER_COMPONENT(Item_TouchHeroListSkillSlot);

void Item_TouchHeroEquipSkill::SetData(const Excel::Active* row, int skillLevel, std::function<void()> clicked) {
  // Stored before the early return, so an empty slot can be pressed, too.
  click = std::move(clicked);
  IconSprite->node().setActive(row);
  LevelLabel->node().setActive(row);
  SkillSheet::ShowRank(*GradeIcon, row ? row->Grade : 0);
  if (!row) return;
  MyExtensions::SetNewImg(*IconSprite, "Atlas/skill", row->SkillIcon);
  LevelLabel->setText(std::to_string(skillLevel));
  LevelLabel->setColor(GameManager::ActiveGradeColor(row->Grade, "#FFFFFFFF"));
}

void Item_TouchHeroEquipSkill::OnClick_Equip() {
  // Calls a copy, because the callback may fill this slot again and so replace `click` while it
  // still runs.
  if (auto clicked = click) clicked();
}

void Item_TouchHeroListSkillSlot::SetData(const Excel::Active& row, int level, bool isSelected) {
  constexpr Color grey{114 / 255.f, 114 / 255.f, 114 / 255.f, 1}, red{1, 0, 24 / 255.f, 1},
      blue{0, 37 / 255.f, 178 / 255.f, 1};
  skill = row.ID;
  // Both 0 and -1 count as not learned; the -1 written to the level label stays hidden.
  bool isLearned = level > 0, isOfCards = row.SkillActivePasiveType != 0;
  BigIntegerExtend cards = Account::Inst->s2SkillCard->GetHaveCount(skill);
  MyExtensions::SetNewImg(*IconSprite, "Atlas/skill", row.SkillIcon);
  // One card is enough to colour the icon, even while the lock still lies on it.
  IconSprite->setColor(isLearned || cards >= 1 ? Color::white() : grey);
  SelectSpr->setActive(isSelected);
  LevelLabel->node().setActive(isLearned);
  LevelLabel->setText(std::to_string(level));
  LevelLabel->setColor(GameManager::ActiveGradeColor(row.Grade, "#FFFFFFFF"));
  LockIconSpr->setActive(!isLearned);
  LockLabel->node().setActive(!isLearned);
  // Only skills opened by grade name the grade they need; those of cards show the lock without a
  // text.
  LockLabel->setText(isOfCards ? "" : FormatText(LocalizationUI::GetUiText("UI_ETC_310"), row.OpenGrade));
  SkillCardCntLabel->node().setActive(isLearned && isOfCards);
  SkillCardCntLabel->setText(cards.ToDisplay());
  SkillSheet::ShowRank(*GradeIcon, row.Grade);
  GradeBlur->setColor(GameManager::ActiveGradeColor(row.Grade, "#FFFFFF00"));
  SkillTypeBg->node().setActive(isOfCards);
  // Type 1 is red with "A", other types blue with "P"; for type 0 the background is switched off
  // above.
  SkillTypeBg->setColor(row.SkillActivePasiveType == 1 ? red : blue);
  SkillTypeLabel->setText(row.SkillActivePasiveType == 1 ? "A" : "P");
}

void Item_TouchHeroListSkillSlot::OnClick_Select() {
  // The skill set listens for this event, and its refresh moves the selection mark.
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TOUCHHERO_SEASON2_SKILL_LIST_SELECT, skill);
}
