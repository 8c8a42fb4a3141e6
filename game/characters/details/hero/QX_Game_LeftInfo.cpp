/*
 * Runs the page of one hero: his picture, his grade stats and the button that sells the next
 * grade. A selection event brings the hero's key, and SetCharacterInfo draws everything from it;
 * later events redraw just the stats or just the cost. Each press buys one grade through
 * GradeUp::Buy, while the account's stats are worked out in the button's second callback.
 */
#include "game/characters/details/hero/QX_Game_LeftInfo.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/Lack.h"
#include "game/characters/details/QX_GameInfoPanel.h"
#include "game/characters/details/hero/GradeUp.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/LevelLimits.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_Game_LeftInfo);

using Excel::CharacterDic;
using enum GameEventType;

namespace {
// The flag is static and outlives a single page, so it needs a way back to false.
FORGET([] { QX_Game_LeftInfo::TouchHeroShowSkill = false; });
}  // namespace

void QX_Game_LeftInfo::created() {
  ConfirBtn->SetEventDelegate([this] { OnClick_Upgrade(); },
                              [] {
                                if (Account::Inst) Account::Inst->ModifyStats();  // once, however many grades it was
                              });
}

Character* QX_Game_LeftInfo::Hero() const {
  return Account::Inst ? Account::Inst->characters->TryGetValue(characterIndex) : nullptr;
}

// --- when it shows ---------------------------------------------------------------------------------------------------

std::vector<GameEventType> QX_Game_LeftInfo::EventList() {
  return {CHARACTER_SELECT_BOTTOM_LIST, CHARACTER_STATUS_UPDATE};
}

void QX_Game_LeftInfo::ChildUpdateAllInfo() {
  // Each time the page is set up, the season choice starts from whether the game is running.
  TouchHeroShowSkill = GameManager::IsRun();
  AddNewAsset(int(REWARD_TYPE::KARMA));
  node().setActive(false);
}

void QX_Game_LeftInfo::ChildUnregisterGameEvent() { RemoveAssetEvent(); }

void QX_Game_LeftInfo::HandleGameEvent(GameEvent& ge) {
  // Whatever the event, the page hides while another tab is chosen, and reads nothing from it.
  if (QX_GameInfoPanel::TapItem != TabItemList::Upgrade_Character) return node().setActive(false);
  if (ge == CHARACTER_SELECT_BOTTOM_LIST) {
    node().setActive(true);
    SetCharacterInfo(ge.ReadInt());
  } else if (ge == CHARACTER_STATUS_UPDATE) {
    ShowStats(Hero());
  } else {
    ShowCost(Hero());  // karma drops many times a second, and changes nothing else
  }
}

// --- what it shows ---------------------------------------------------------------------------------------------------

void QX_Game_LeftInfo::SetCharacterInfo(int characterKey) {
  // Set before Hero() is called, which looks the hero up by this field.
  characterIndex = characterKey;
  Character* hero = Hero();
  Characters->SetCharacterInfo(characterKey);
  ShowStats(hero);
  ShowCost(hero);
  ShowSeason();
}

void QX_Game_LeftInfo::ShowStats(const Character* hero) {
  // Without a hero the rows are blanked, so that no numbers of the last one remain.
  for (auto& row : PresentStatus)
    if (hero)
      row->SetUnitGradeStatus(*hero);
    else
      row->BlankAllText();
  Characters->ShowStats();
}

void QX_Game_LeftInfo::ShowCost(const Character* hero) {
  // An empty GradeUp ends in `max`, so the missing hero is tested first below and shows "0"
  // instead of the label for the last grade.
  GradeUp next = hero ? GradeUp::Of(*hero) : GradeUp();
  bool isLocked = hero && next.end == GradeUp::End::lock;
  ConfirBtn->SetPrice(REWARD_TYPE::KARMA, !hero      ? "0"
                                          : isLocked ? LocalizationUI::GetUiText("LevelUpButtonText_LOCK")
                                          : next.end == GradeUp::End::max
                                              ? LocalizationUI::GetUiText("LevelUpButtonText_MAX")
                                              : next.cost.ToDisplay());
  waitsForOthers->setActive(isLocked);
  ConfirBtn->SetWhyNot(next.end == GradeUp::End::price ? TextOfLack(REWARD_TYPE::KARMA) : "");
  // False for a locked or last grade too, not just for too little karma.
  ConfirBtn->SetEnable(next.IsCovered());
}

void QX_Game_LeftInfo::OnClickWaits() {
  Character* hero = Hero();
  const Character* behind = hero ? WhoIsBehindInGrade(hero->OriginGrade) : nullptr;
  auto* page = dynamic_cast<QX_GameInfoPanel*>(parentPanel.get());
  // Nothing happens if nobody is behind or the page stands in another kind of panel.
  if (behind && page) page->ShowWhoIsBehind(*behind);
}

void QX_Game_LeftInfo::ShowSeason() {
  SeasonSkillObj->setActive(characterIndex == CharacterDic::TouchAttackIdx);
  SeasonSelectObj_S1->setActive(!TouchHeroShowSkill);
  SeasonSelectObj_S2->setActive(TouchHeroShowSkill);
}

// --- what can be pressed ---------------------------------------------------------------------------------------------

void QX_Game_LeftInfo::OnClick_Upgrade() {
  Character* hero = Hero();
  // Buy stands last in the condition because it already pays and raises; the tests before it must
  // have passed.
  if (!hero || QX_GameInfoPanel::TapItem != TabItemList::Upgrade_Character || !GradeUp::Buy(*hero)) return;
  ConfirBtn->ViewEffect();
  LevelUp->play();
  GameEventSubject::SendGameEvent(CHARACTER_GRADEUP, characterIndex);
  constexpr int raised = 10008;
  parentPanel->PlayEffectSound(raised);
  // Draws the new grade and the price of the one after it, so the next press starts from a current
  // button.
  SetCharacterInfo(characterIndex);
}

void QX_Game_LeftInfo::OnClick_SeasonSkill() {
  TouchHeroShowSkill = !TouchHeroShowSkill;
  ShowSeason();
  // The touch hero is selected again, so that whatever listens to the selection draws itself with
  // the new choice.
  GameEventSubject::SendGameEvent(CHARACTER_SELECT_BOTTOM_LIST, CharacterDic::TouchAttackIdx);
}
