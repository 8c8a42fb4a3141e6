/*
 * Draws one slot in a row of skills and passes a touch on to whoever filled it. SetData sets every
 * part anew, both the open and the closed look, because the same slot is filled again with other
 * skills.
 */
#include "game/characters/details/skills/Item_SkillUpgrade_Active.h"

#include "game/characters/details/HeroNews.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(Item_SkillUpgrade_Active);

void Item_SkillUpgrade_Active::SetData(const SkillInterFace& skill, bool isSelected, std::function<void()> clicked) {
  click = std::move(clicked);
  constexpr Color grey{114 / 255.f, 114 / 255.f, 114 / 255.f, 1};
  // Reaching the grade exactly is enough. One flag drives colour, level, lock and button, so a
  // closed skill can be neither pressed nor marked as selected.
  bool isOpen = skill.selectChar->Grade() >= skill.OpenGrade();
  MyExtensions::SetNewImg(*iconsList, "Atlas/skill", skill.acitve->SkillIcon);
  iconsList->setColor(isOpen ? Color::white() : grey);
  lb_levelTexts->node().setActive(isOpen);
  lb_levelTexts->setText(std::to_string(skill.level()));
  lb_needUpgradeTexts->node().setActive(!isOpen);
  lb_needUpgradeTexts->setText(FormatText(LocalizationUI::GetUiText("UI_ETC_310"), skill.OpenGrade()));
  lockIcons->setActive(!isOpen);
  skillButtons->setEnabled(isOpen);
  selectedMark->setActive(isOpen && isSelected);
  lesson->setActive(IsALesson(*skill.selectChar, *skill.acitve));
}

void Item_SkillUpgrade_Active::OnClick_ActiveSkill() {
  // Calls a copy: the callback may redraw the slots, and SetData would then replace click while it
  // is still running.
  if (auto clicked = click) clicked();
}
