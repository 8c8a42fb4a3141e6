/*
 * Opens one box at a time: Open shows the panel, or queues the box while the panel is active, and
 * EndPanel takes the next one from the queue. SetRewardList books the weapons' grades in the
 * account, sets the glow and prepares the first card. From then on taps, the back key and the skip
 * button go through the animator's callback, which answers with TakeNextCard, ShowCard and, at the
 * end, SetScrollItem. ViewRewardType is the shared cursor of the cards, and maxGrade decides about
 * glow and hum.
 */
#include "game/hud/rewards/opening/QX_RewardReceivePanel.h"

#include <deque>

#include "engine/widgets/pointer/Pointer.h"
#include "game/account/Account.h"
#include "game/characters/collections/Counts.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/core/Game.h"
#include "game/core/MyExtensions.h"
#include "game/core/SoundEnum.h"
#include "game/hud/rewards/opening/QX_RewardItemInfo.h"
#include "game/shop/shelves/QX_RewardReceive_MoreGotcha.h"
#include "game/tables/Sounds.h"
#include "game/tables/heroes/WeaponGrade.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"
#include "game/ui/parts/ConfirmBtnControl.h"

REGISTER_COMPONENT(QX_RewardReceivePanel);

using Excel::LanguageEnum;
using Excel::SheetList;

namespace {

constexpr int hero = 4;               // from this grade on a weapon shines through its box
constexpr std::size_t longList = 18;  // from so many rewards on the list begins at its top
// Seconds between the automatic first tap and the automatic skip, when the player has switched the
// animation off.
constexpr double alwaysSkipAfter = 0.75;

struct Box {
  std::vector<RewardItem> rewards;
  std::string icon;
};
// Boxes that came while the panel was active, oldest first. The queue belongs to the file and not
// to a panel, because Open is static.
std::deque<Box> waiting;
FORGET([] { waiting.clear(); });

// When off, every switch shows the same basic text; only when on does it show its own.
void ShowSwitch(Button& button, Label& label, bool isOn, LanguageEnum on) {
  button.setPicture(isOn ? "But_Square_Big_Y" : "But_Square_Big_B");
  label.setText(LocalizationUI::GetUiText(isOn ? on : LanguageEnum::GachaResultButton_Basic));
}

}  // namespace

void QX_RewardReceivePanel::Open(std::vector<RewardItem> rewards, std::string icon) {
  if (UICtrl::Inst->IsActivePanel(UI_PANEL::QX_RewardReceivePanel)) {
    waiting.push_back({std::move(rewards), std::move(icon)});
    return;
  }
  auto* panel = dynamic_cast<QX_RewardReceivePanel*>(UICtrl::Inst->ShowPanel(UI_PANEL::QX_RewardReceivePanel));
  // The cast gives null when no panel of this type came up, and then the box is not shown.
  if (panel) panel->SetRewardList(rewards, icon);
}

void QX_RewardReceivePanel::created() {
  callBack->receivePanel = this;
  // The offer closes through this panel's own EndPanel, so waiting boxes follow after it too.
  MoreGotcha().EndPanel = [this] { EndPanel(); };
  btn->SetTopLabel(std::string());
  btn->SetText(LanguageEnum::UI_ETC_374);
  btn->SetEventDelegate([this] {  // a frame after the press: by then another box may stand here
    if (Status() == QX_RewardReceiveAniCallBack::status::View_TotalList && !world().part<engine::Pointer>().isHurried())
      EndPanel();
  });
}

// Call it once for each box: CountGrades adds to what the account holds, so the same list set
// twice would be counted twice.
void QX_RewardReceivePanel::SetRewardList(const std::vector<RewardItem>& list, const std::string& icon) {
  rewards = list;
  CountGrades();
  UICtrl::Inst->SetStencilEnabledPanel(UI_PANEL::QX_RewardReceivePanel);

  // Without a weapon it stays -1, and neither glow nor hum starts. Weapons of grades 2 and 4 give
  // 4: Box_4 glows and Box_5 does not. Any grade above 4 turns that round.
  maxGrade = -1;
  for (const RewardItem& item : rewards)
    if (auto* weapon = QX_RewardItemView::WeaponOf(item.Type(), item.value))
      maxGrade = std::max(maxGrade, weapon->Grade);
  Particle_Fx_Box_4->setActive(maxGrade == hero);
  Particle_Fx_Box_5->setActive(maxGrade > hero);
  // LoopAura leaves a playing source alone, so the hum of the box before must stop first, or it
  // would go on in place of this one's.
  source->stop();
  LoopAura();

  MyExtensions::SetNewImg(*Icon_box, "Atlas/ShopGradeBox", icon);
  Icon_box_Open->setPicture(Icon_box->atlas(), icon + "_Open");
  ItemAllList->setActive(false);
  // The cursor goes back to 0 before TakeNextCard, which moves it to 1 and tells the animator the
  // grade of the first card.
  ViewRewardType = 0;
  callBack->InitAni();
  if (TakeNextCard()) ShowCard();

  ShowSort();
  ShowSkip();
  // A skip still pending from the box before would otherwise end this one early.
  skipping.stop();
  // The switch is read here only: turning it while a box is open counts from the next box on. The
  // tap opens the box at once, and SkipSoon goes on to the whole list.
  if (Account::Inst->weaponInven->IsSkip()) {
    OnClickNext();
    skipping = start(SkipSoon());
  }
}

Routine QX_RewardReceivePanel::SkipSoon() {
  co_await seconds(alwaysSkipAfter);
  Onclick_Skip();
}

/// The account remembers how many weapons of each grade its boxes gave: by grade, and the four steps of legendary ones
/// once more by themselves.
void QX_RewardReceivePanel::CountGrades() const {
  using App::Enum::WEAPON_GRADE;
  // Grade g counts in bucket g - 1. A legendary weapon counts a second time, from bucket `legend`
  // on: its first step goes there, its second one bucket further.
  constexpr int buckets = 9, topGrade = int(WEAPON_GRADE::Holy), legend = int(WEAPON_GRADE::Legend),
                firstLegendStep = FirstFineGrade(WEAPON_GRADE::Legend);
  WeaponInven& owned = *Account::Inst->weaponInven;
  std::array<int, buckets> counts;
  for (int i = 0; i < buckets; i++) counts[std::size_t(i)] = owned.GetGradeCount(i);
  for (const RewardItem& item : rewards) {
    auto* weapon = QX_RewardItemView::WeaponOf(item.Type(), item.value);
    if (!weapon || weapon->Grade > topGrade) continue;
    auto add = [&](int bucket) {
      // Keeps the index inside the array: a weapon of grade 0 would ask for bucket -1 and is left
      // out.
      if (bucket < 0 || bucket >= buckets) return;
      int& count = counts[std::size_t(bucket)];
      count = AddedTo(count, ToCount(item.count));
    };
    add(weapon->Grade - 1);
    if (weapon->Grade == legend) add(weapon->RealGrade - firstLegendStep + legend);
  }
  for (int i = 0; i < buckets; i++) owned.SetGradeCount(i, counts[std::size_t(i)]);
}

/// The glow of a good box hums whatever the player says about effects.
void QX_RewardReceivePanel::LoopAura() {
  if (maxGrade < hero || source->playing()) return;
  const SheetList& sheets = *SheetList::Inst;
  auto* sound = sheets.dic_Sound->TryGetValue(maxGrade > hero ? SoundEnum::GACHA_LEGEND_ITEM_AURA
                                                              : SoundEnum::GACHA_HERO_ITEM_AURA);
  if (!sound) return;
  source->setClip(world().part<Sounds>().clip(sound->Resource));
  source->setLoop(true);
  source->setVolume(sheets.dic_CONST->EffectVolume);
  source->setPitch(sheets.dic_CONST->EffectPitch);
  source->play();
}

/// The offer to buy such a box again.
QX_RewardReceive_MoreGotcha& QX_RewardReceivePanel::MoreGotcha() const {
  return *node().find<QX_RewardReceive_MoreGotcha>();
}

// --- the cards -------------------------------------------------------------------------------------------------------

bool QX_RewardReceivePanel::TakeNextCard() {
  // The cursor ends up one past the card just taken, which is why ShowCard reads at ViewRewardType
  // - 1. With three rewards, three calls return true and leave it at 3; the fourth returns false
  // and disables the skip button.
  if (ViewRewardType >= rewards.size()) {
    skipBtn->setEnabled(false);
    return false;
  }
  callBack->SetGrade(QX_RewardItemView::GradeOf(rewards[ViewRewardType++]));
  return true;
}

void QX_RewardReceivePanel::ShowCard() {
  if (ViewRewardType < 1 || ViewRewardType > rewards.size()) return;  // nobody has said yet what is in the box
  // On the last card nothing is left to skip. The number is what still comes after this card: 9 on
  // the first of ten.
  skipBtn->setEnabled(ViewRewardType != rewards.size());
  NextItemCount->setText(std::to_string(rewards.size() - ViewRewardType));
  itemView->SetReward(rewards[ViewRewardType - 1], false, false, false);
}

void QX_RewardReceivePanel::OnClickNext() {
  MoreGotcha().Check();
  // The hum stops before the animator moves on, since SetScrollItem starts it again for the whole
  // list.
  source->stop();
  callBack->OnClickNext();
}

void QX_RewardReceivePanel::Onclick_Skip() {
  MoreGotcha().Check();
  callBack->EndRewardList();
}

// The back key closes the panel only when everything lies on the table; before that it counts as a
// tap. It returns true in both cases.
bool QX_RewardReceivePanel::BackButtonControl() {
  if (Status() == QX_RewardReceiveAniCallBack::status::View_TotalList)
    BasePanel::BackButtonControl();
  else
    OnClickNext();
  return true;
}

// --- all of it -------------------------------------------------------------------------------------------------------

void QX_RewardReceivePanel::SetScrollItem() {
  ItemAllList->setActive(true);
  MoreGotcha().Offer();
  // 17 rewards are centred, 18 begin at the top.
  scrollView->contentPivot = rewards.size() < longList ? Place::centre : Place::top;
  ItemInfo->SetRewardList(rewards, this, true);
  // With the default fewRewards of 0 no filled list is enlarged; the setting has to be raised for
  // scaleOfFew to matter.
  float scale = int(rewards.size()) <= fewRewards ? scaleOfFew : 1;
  ItemInfo->mainGrid->node().setScale({scale, scale, 1});
  ItemInfo->mainGrid->arrange();  // the scroll view measures it now
  LoopAura();
  scrollView->resetPosition();
}

void QX_RewardReceivePanel::OnClickSort() {
  WeaponInven& owned = *Account::Inst->weaponInven;
  owned.IsSort(!owned.IsSort());
  ShowSort();
}

void QX_RewardReceivePanel::ShowSort() {
  bool isSorted = Account::Inst->weaponInven->IsSort();
  // The choice is kept in the account, so the next box is sorted the same way. The order must be
  // set before Reposition lays the items out by it.
  ItemInfo->mainGrid->order = isSorted ? Order::letters : Order::tree;
  ItemInfo->Reposition();
  ShowSwitch(*sortBtnObj, *sortBtnLb, isSorted, LanguageEnum::GachaResultButton_Sort);
}

void QX_RewardReceivePanel::OnClickAnimationSkip() {
  WeaponInven& owned = *Account::Inst->weaponInven;
  owned.IsSkip(!owned.IsSkip());
  ShowSkip();
}

void QX_RewardReceivePanel::ShowSkip() {
  bool isSkipped = Account::Inst->weaponInven->IsSkip();
  ShowSwitch(*skipAnimation, *skipAnimationLabel, isSkipped, LanguageEnum::UI_ETC_GACHA_SKIP);
  skipAnimationCheckObj->setActive(isSkipped);
}

// --- the end ---------------------------------------------------------------------------------------------------------

void QX_RewardReceivePanel::EndPanel() {
  // A second call on a closed panel must not take another box from the queue.
  if (!IsOpen()) return;
  MoreGotcha().isUsed = true;
  // Closing comes before Open, which would put the box back into the queue if the panel were still
  // active.
  BasePanel::EndPanel();
  if (waiting.empty()) return;
  Box next = std::move(waiting.front());
  waiting.pop_front();
  Open(std::move(next.rewards), std::move(next.icon));
}

void QX_RewardReceivePanel::SilentEndPanel(bool returnLogo) {
  // Boxes still waiting are dropped, so that none of them opens after a silent end.
  waiting.clear();
  BasePanel::SilentEndPanel(returnLogo);
}

void QX_RewardReceivePanel::ChildClearObj() {
  skipping.stop();
  source->stop();
  ItemInfo->ClearResource();
  // The stencil is given back only if it is still this panel's; another panel may have taken it
  // since.
  if (UICtrl::Inst && UICtrl::Inst->StencilEnabledPanel == UI_PANEL::QX_RewardReceivePanel)
    UICtrl::Inst->SetStencilEnabledPanel(UI_PANEL::NONE);
}
