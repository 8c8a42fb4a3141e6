/*
 * Listens for the choice of a hero and rebuilds his page from it. The event stores the hero's
 * index, CollectSkills sorts his skills into two lists, the upper area gets the active ones, and
 * the scroll view asks SetItem for each passive. Both lists share ownership of the hero until
 * ClearChild empties them.
 */
#include "game/characters/details/skills/QX_Game_RightUpgradeTouch.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/QX_GameInfoPanel.h"
#include "game/characters/details/hero/QX_Game_LeftInfo.h"
#include "game/core/text/NJson.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_Game_RightUpgradeTouch);

using Excel::SheetList;

// The touch hero gives up this page while TouchHeroShowSkill is set, although the tab is the same.
bool QX_Game_RightUpgradeTouch::IsCurrentTap(TabItemList tab) {
  return tab == SelectTap() &&
         !(QX_Game_LeftInfo::TouchHeroShowSkill && LastSelectCharacterIndex == Excel::CharacterDic::TouchAttackIdx);
}

std::vector<GameEventType> QX_Game_RightUpgradeTouch::ChildEventList(std::vector<GameEventType> list) {
  list.push_back(GameEventType::CHARACTER_SELECT_BOTTOM_LIST);
  return list;
}

void QX_Game_RightUpgradeTouch::ChildHandleGameEvent(GameEvent& ge) {
  // Has to be stored first, because IsCurrentTap reads it to decide whether the page shows.
  LastSelectCharacterIndex = ge.ReadInt();
  bool shows = IsCurrentTap(QX_GameInfoPanel::TapItem);
  node().setActive(shows);
  ClearChild();
  if (!shows) return ActiveSkillObj->SetActive(false);
  List().node().setActive(true);
  ItemScrollView->node().setActive(true);
  SetScrollSetting(true);
}

void QX_Game_RightUpgradeTouch::ClearChild() {
  TapItemScroll::ClearChild();
  ActiveSkillList.clear();
  PassiveSkill.clear();
}

void QX_Game_RightUpgradeTouch::SetScrollSetting(bool) {
  CollectSkills();
  SetScrollView();
  // Leaves before the first entry is touched below, which an empty list does not have.
  if (ActiveSkillList.empty()) return ActiveSkillObj->SetActive(false);
  ActiveSkillObj->node().setActive(true);
  // Looks for the skill that the hero has equipped. If it is not among those collected, the first
  // in order is shown instead.
  auto onButton =
      std::ranges::find(ActiveSkillList, ActiveSkillList[0].selectChar->activeSkillID, &SkillInterFace::index);
  ActiveSkillObj->SetSkillItem(ActiveSkillList, onButton == ActiveSkillList.end() ? ActiveSkillList[0] : *onButton);
}

void QX_Game_RightUpgradeTouch::CollectSkills() {
  ActiveSkillList.clear();
  PassiveSkill.clear();
  Character* owned = Account::Inst->characters->TryGetValue(LastSelectCharacterIndex);
  if (!owned) return;
  std::shared_ptr<Character> hero = owned->shared_from_this();
  // Stays ahead of the loop, so that the loop sees whatever this changes in hero->active.
  hero->CharacterGradeAddSkill();
  for (auto& [key, level] : hero->active) {
    int id = 0;
    // A key that does not read as a number, or that has no row, is skipped.
    auto* row = NJson::FromValue(engine::Value(key), id) ? SheetList::Inst->dic_Active->TryGetValue(id) : nullptr;
    if (row && row->IsSkill == 1) ActiveSkillList.push_back({hero, row, nullptr});
  }
  // Those that are fired come first.
  std::ranges::stable_sort(ActiveSkillList, {}, [](const SkillInterFace& one) {
    // False sorts before true: type 0 opening at grade 5 comes before another type opening at
    // grade 1. Equal pairs keep the order of the map.
    return std::pair(one.acitve->SkillActivePasiveType != 0, one.acitve->OpenGrade);
  });
  auto& lists = SheetList::Inst->dic_Passive->PassiveList;
  if (auto own = lists.find(hero->ID); own != lists.end())
    for (auto* row : own->second) PassiveSkill.push_back({hero, nullptr, row});
  // The order matters beyond looks: SetItem takes the entry before as the start of the way to the
  // next grade.
  std::ranges::sort(PassiveSkill, {},
                    [](const SkillInterFace& one) { return std::pair(one.OpenGrade(), one.index()); });
}

void QX_Game_RightUpgradeTouch::SetItem(QX_Game_SkillUpgrade& row, int realIndex) {
  auto at = std::size_t(realIndex);
  // The first passive has nothing above it and gets an empty SkillInterFace, which tests as false.
  row.SetSkillItem(PassiveSkill[at], at ? PassiveSkill[at - 1] : SkillInterFace());
}
