/*
 * Fills one slot of a displayed team, either with a hero's portrait, grade and ring or with just
 * the number of an empty place. Both methods set the same nodes and the number label, so a slot
 * can be reused. PositionName is written by ClearInfo alone and keeps its text when a hero is set.
 */
#include "game/hud/ranking/QX_TopRankTeamItem.h"

#include "game/core/MyExtensions.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_TopRankTeamItem);

void QX_TopRankTeamItem::ClearInfo(int posNum) {
  Bg_Quality->node().setActive(false);
  CharacterIcon->node().setActive(false);
  NumLabel->setText("");
  PositionName->setText(std::to_string(posNum));
}

void QX_TopRankTeamItem::SetCharacterInfo(int CharacterIdx, int CostumeIdx, int CharacterGrade) {
  auto& tables = *Excel::SheetList::Inst;
  auto* hero = tables.dic_Character->TryGetValue(CharacterIdx);
  auto* costume = tables.dic_Costume->TryGetValue(CostumeIdx);
  // An index that the table lacks hides ring and number too, even with a grade above 0.
  bool hasGrade = hero && CharacterGrade > 0;
  CharacterIcon->node().setActive(hero);
  Bg_Quality->node().setActive(hasGrade);
  NumLabel->setText(hasGrade ? std::to_string(CharacterGrade) : "");
  if (!hero) return;
  if (costume)
    MyExtensions::SetNewImg(*CharacterIcon, *costume);
  else
    MyExtensions::SetNewImg(*CharacterIcon, "Atlas/Portrait01/Face01", hero->CharacterIcon_s);
  if (hasGrade) MyExtensions::AttackTypeToRingColor(*Bg_Quality, hero->AttackType);
}
