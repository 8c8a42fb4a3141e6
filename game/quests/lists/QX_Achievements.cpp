/*
 * Shows the achievements as a scrolling list and lets the player claim them one by one or
 * together. Choosing the tab sorts all ids into keyList; SetItem then hands a row the sheet entry
 * at its index, and the row draws itself from the sheet and the account's progress. Claims go to
 * the account's achievement manager, and REFRESH_TABITEM_NOTI follows. Reports redraw the rows and
 * the claim-all button but leave keyList as it is.
 */
#include "game/quests/lists/QX_Achievements.h"

#include <algorithm>
#include <tuple>

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/quests/AchievementManager.h"
#include "game/quests/counting/Quests.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/WeaponGrade.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/lists/QX_Game_TabList.h"
#include "game/ui/parts/SmallWidgets.h"

REGISTER_COMPONENT(QX_Achievements);
REGISTER_COMPONENT(QX_Achievements_Item);

using Excel::AchievementDic;
using Excel::SheetList;
using Text = Excel::LanguageEnum;

namespace {

// Without an account the answer is no, so the badge may ask before one is set.
bool CanClaim() { return Account::isSetInst() && Account::Inst->achievement->Achievements().GetReceiveItem() > 0; }

const QX_Game_TabItem::Badge achievements(TabItemList::Reward_Achievements, CanClaim);

constexpr int copiesOfWeapon = 8;  // a type that names a weapon of a hero and its grade

// Finds the weapon whose AchivGroup equals Type_2, then its hero by the weapon's Type, and puts
// the hero's name and the grade's text into the title. If either is not in the sheets, the name is
// returned unformatted. A threshold of 0 is left out of the arguments.
std::string WeaponTitle(const Excel::Achievement& row, const std::string& name, int threshold) {
  auto& sheets = *SheetList::Inst;
  auto weapons = sheets.dic_Arms->Values();
  auto weapon = std::ranges::find(weapons, row.Type_2, &Excel::Arms::AchivGroup);
  if (weapon == weapons.end()) return name;
  auto* hero = sheets.dic_Character->TryGetValue(sheets.dic_Character->GetUnitType((*weapon).Type));
  if (!hero) return name;
  std::string grade =
      LocalizationUI::GetUiText(fmt::format("Weapon_{}_Text", ::NameOf(App::Enum::WEAPON_GRADE((*weapon).Grade))));
  return threshold ? FormatText(name, std::string(hero->Name), grade, threshold)
                   : FormatText(name, std::string(hero->Name), grade);
}

std::string TitleOf(const Excel::Achievement& row, int threshold) {
  std::string name = row.Name;
  // The first argument is the last two digits of Type_2 less 16: 2118 gives 18 - 16 = 2.
  if (row.Type == AchievementDic::Legendary_Weapon_Upgrade) return FormatText(name, row.Type_2 % 100 - 16, threshold);
  if (row.Type == AchievementDic::Stage_50_100_Clear) return FormatText(name, threshold);
  return row.Type == copiesOfWeapon ? WeaponTitle(row, name, threshold) : name;
}

}  // namespace

// --- a row -----------------------------------------------------------------------------------------------------------

void QX_Achievements_Item::SetNewItem(const Excel::Achievement& achive) {
  RewardIdx = achive.ID;
  Draw();
}

void QX_Achievements_Item::Draw() {
  auto* row = SheetList::Inst->dic_Achievement->TryGetValue(RewardIdx);
  // An empty column would make the size() - 1 below wrap round, so such a row keeps what it showed
  // before.
  if (!row || row->Ach_Level.empty() || row->Reward.empty()) return;
  auto* progress = Account::Inst->achievement->Achievements().TryGetValue(RewardIdx);
  int level = progress ? progress->level() : 0;
  bool isOver = !row->HasNext(level);
  // level is the index of the step in progress. A finished row has gone past the last step, so it
  // is held there: with three steps and level 3, min(3, 2, 2) = 2 keeps the last threshold and
  // reward on show. The shorter of the two columns sets the limit.
  std::size_t shown = std::min({std::size_t(level), row->Ach_Level.size() - 1, row->Reward.size() - 1});
  int threshold = row->Ach_Level[shown];

  BGSprite->setColor(row->TopPosition == 1 ? TopColor : baseColor);
  AchiInfo->setText(TitleOf(*row, threshold));
  ShowProgress(progress ? progress->value(*row) : 0, threshold);
  // Comes after ShowProgress, which sets the gauge by value; a finished row is full whatever its
  // count says.
  if (isOver) AchiGuage->setAmount(1);
  std::string band = isOver ? LocalizationUI::GetUiText(Text::UI_ETC_352)
                            : FormatText(LocalizationUI::GetUiText(Text::AchievementStepText), level + 1);
  ShowButton(progress && progress->CanReceive(*row), isOver, std::move(band));
  EffectObj->setActive(progress && !isOver);
  mainItemView->SetReward(row->RewardType, row->RewardValue, row->Reward[shown]);
}

void QX_Achievements_Item::OnClick_Confirm() { Account::Inst->achievement->ReceiveAchiveMent(RewardIdx, true); }

// --- the list --------------------------------------------------------------------------------------------------------

std::vector<GameEventType> QX_Achievements::ChildEventList(std::vector<GameEventType> list) {
  list.push_back(GameEventType::ASSETPANEL_ACHIVE);
  return list;
}

// The rows redraw themselves on the same event. Only the button for all is left to do here, and
// not while the list's node is off.
void QX_Achievements::ChildHandleGameEvent(GameEvent&) {
  if (List().node().activeSelf()) ShowReceiveAll();
}

void QX_Achievements::ShowReceiveAll() {
  EnableUnless(*ReceiveAll, CanClaim() ? "" : LocalizationUI::GetUiText("UI_NOTHING_TO_TAKE"));
}

/// What is pinned; what was begun, the claimable first and the finished last; then the lowest level, the most progress.
bool QX_Achievements::SortedAchive(int x, int y) {
  // Tuples compare field by field and false comes before true, hence the negated flags. At the
  // same level a value of 40 goes before 30, as -40 < -30. The id at the end settles ties, so two
  // different rows do not compare equal and sort gets the strict order it needs.
  auto PlaceOf = [](int id) {
    auto* row = SheetList::Inst->dic_Achievement->TryGetValue(id);
    auto* progress = Account::Inst->achievement->Achievements().TryGetValue(id);
    bool isPinned = row && row->TopPosition == 1, isOver = row && progress && progress->level() >= row->MaxLevel;
    bool canClaim = row && progress && progress->CanReceive(*row);
    return std::tuple(!isPinned, !progress, isOver, !canClaim, progress ? progress->level() : 0,
                      row && progress ? -progress->value(*row) : 0, id);
  };
  return PlaceOf(x) < PlaceOf(y);
}

void QX_Achievements::SetScrollSetting(bool) {
  auto keys = SheetList::Inst->dic_Achievement->Keys();
  keyList.assign(keys.begin(), keys.end());
  std::ranges::sort(keyList, SortedAchive);
  // Switched on here and off again in ClearChild, so the button goes with this list.
  ReceiveAll->node().setActive(true);
  ShowReceiveAll();
  GameEventSubject::SendGameEvent(GameEventType::REFRESH_TABITEM_NOTI);
  // keyList must be ready by now: MaxItemCount() and SetItem read it.
  SetScrollView();
}

void QX_Achievements::SetItem(QX_Achievements_Item& row, int realIndex) {
  row.SetNewItem((*SheetList::Inst->dic_Achievement)[keyList[std::size_t(realIndex)]]);
}

void QX_Achievements::ClearChild() {
  QX_TapItemScroll::ClearChild();
  ReceiveAll->node().setActive(false);
}

void QX_Achievements::OnClick_ReceiveAll() {
  Account::Inst->achievement->ReceiveAchiveMentAll(true);
  // The claim comes first, so that the button and the badge are asked about what is left.
  ShowReceiveAll();
  GameEventSubject::SendGameEvent(GameEventType::REFRESH_TABITEM_NOTI);
}
