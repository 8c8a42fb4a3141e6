/*
 * Lists the faces of the portrait sheet, one icon for each picture, and lets the player choose an
 * unlocked one. An icon doesn't know the panel: its click sends an event with the lock state, the
 * row and the picture, which ChildHandleGameEvent passes on to Choose or ExplainLock. Choose
 * stores the face, tells the other screens and closes the panel; ExplainLock shows what is needed
 * and leaves it open.
 */
#include "game/services/account/QX_ProfilePanel.h"

#include <set>

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/CostumeMap.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/quests/GuideQuestControl.h"
#include "game/tables/AccountLv.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_ProfileIcon);
REGISTER_COMPONENT(QX_ProfilePanel);

using Excel::SheetList;

// The values of CaseType in the sheet. InitChild tests them as a range from Level to Costume, so
// another kind has to be added there, in IsUnlocked and in ExplainLock.
enum Needs { Level = 1, Hero = 2, Costume = 3 };

// --- a face ----------------------------------------------------------------------------------------------------------

void QX_ProfileIcon::SetSprite(const Excel::AccountPortrait& row, bool isUnlocked, int idx) {
  constexpr Color inTheShade{0.35f, 0.35f, 0.4f, 1};
  lv = idx;
  DisableObj = isUnlocked;
  MyExtensions::SetNewImg(*Charactericon, row);
  Charactericon->setColor(isUnlocked ? Color::white() : inTheShade);
  backGround->setColor(isUnlocked ? EnableColor : DisableColor);
  if (lockIcon) lockIcon->setActive(!isUnlocked);
}

void QX_ProfileIcon::OnClickProfile() {
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_USERICON_Click, DisableObj, lv, Charactericon->picture());
}

// --- the list --------------------------------------------------------------------------------------------------------

bool QX_ProfilePanel::IsUnlocked(const Excel::AccountPortrait& row) {
  if (!Account::Inst) return false;
  switch (row.CaseType) {
    case Level:
      // The level itself is enough: a count of 10 unlocks the face at 10, not at 9.
      return Account::Inst->accountLV->CurrentLV >= row.CaseCount;
    case Hero:
      return Account::Inst->characters->TryGetValue(row.CaseValue);
    case Costume:
      return Account::Inst->costumeMap->ContainsKey(row.CaseValue);
    default:
      return false;
  }
}

void QX_ProfilePanel::InitChild(const PanelData&) {
  LimitedAccountlv->setText("");
  if (!SheetList::Inst) return;
  std::set<std::string_view> listed;
  for (auto& row : SheetList::Inst->dic_AccountPortrait->Values()) {
    if (row.CaseType < Level || row.CaseType > Costume || row.IconName.empty()) continue;
    // Rows can share a picture. The first one in the sheet's order is listed, and its condition
    // and number count for the face.
    if (!listed.insert(row.IconName).second) continue;
    // Icons are kept when the panel is opened again, and a copy is made only when they run out.
    // With three icons in the list, the fourth picture makes one; the next opening reuses all
    // four.
    if (scrollList.size() < listed.size()) {
      Node* made = world().part<Templates>().copy(Origin->node(), &ScrollGrid->node());
      made->setActive(true);
      scrollList.emplace_back(made->get<QX_ProfileIcon>());
    }
    QX_ProfileIcon& icon = *scrollList[listed.size() - 1];
    icon.node().rename(row.IconName);
    icon.SetSprite(row, IsUnlocked(row), row.idx);
  }
  ScrollGrid->arrange();
  start(ResetScroll());
}

Routine QX_ProfilePanel::ResetScroll() {
  // Lets the newly arranged grid settle before the list goes back to its start.
  co_await seconds(0.1);
  scrollView->resetPosition();
}

void QX_ProfilePanel::ChildHandleGameEvent(GameEvent& ge) {
  // These three match what OnClickProfile sends: the lock state, the row and the picture.
  bool isUnlocked = ge.ReadBool();
  int idx = ge.ReadInt();
  std::string picture = ge.ReadString();
  if (!Account::isSetInst()) return;
  isUnlocked ? Choose(idx, picture) : ExplainLock(idx);
}

void QX_ProfilePanel::Choose(int idx, const std::string& picture) {
  Account::Inst->accountLV->SetPartyIcon(idx);
  // QX_Profile takes the picture from this event and doesn't look it up again.
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_USERICON, picture);
  start(CloseSoon());
  Account::Inst->GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_035, 1, 0);
}

Routine QX_ProfilePanel::CloseSoon() {
  co_await seconds(0.1);
  EndPanel();
}

void QX_ProfilePanel::ExplainLock(int idx) {
  auto& tables = *SheetList::Inst;
  auto* row = tables.dic_AccountPortrait->TryGetValue(idx);
  if (!row) return;
  // This text stands for a level, and the branches below replace it with the name of a costume or
  // hero. If the row, costume or hero isn't found, the method returns and the hint stays as it
  // was.
  std::string needed = FormatText(LocalizationUI::GetUiText("UI_ETC_358"), row->CaseCount);  // a level of the account
  if (row->CaseType == Costume) {
    auto* costume = tables.dic_Costume->TryGetValue(row->CaseValue);
    if (!costume) return;
    needed = costume->Name;
  } else if (row->CaseType == Hero) {
    auto* hero = tables.dic_Character->TryGetValue(row->CaseValue);
    if (!hero) return;
    needed = hero->Name;
  }
  LimitedAccountlv->setText(FormatText(LocalizationUI::GetUiText(Excel::LanguageEnum::UI_ETC_380), needed));
  tweenAlpha->playFromStart();
}
