/*
 * Gives rewards, adds them up and shows them in a popup. ViewRewardPopup credits the account and
 * then calls ShowRewardPopup, which only shows: card by card in another panel if an icon is named,
 * else here through SetRewardList. AppendRewardList gathers rewards from several sources into one
 * keyed list, and RewardGetComplete pays that list out. The views are borrowed from a shared
 * stock, so widths changed for one list have to be put back before the next.
 */
#include "game/hud/rewards/QX_RewardGetPanel.h"

#include "game/account/Account.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/hud/rewards/opening/QX_RewardReceivePanel.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"
#include "game/ui/parts/ConfirmBtnControl.h"

REGISTER_COMPONENT(QX_RewardGetPanel);

void QX_RewardGetPanel::ViewRewardPopup(std::vector<RewardItem> rewards, const std::string& icon,
                                        const std::string& title) {
  // Credited before anything is shown, because ShowRewardPopup may return early, for instance when
  // there is no UICtrl.
  RewardAddControl::ApplyRewardList(rewards);
  ShowRewardPopup(std::move(rewards), icon, title);
}

void QX_RewardGetPanel::ShowRewardPopup(std::vector<RewardItem> rewards, const std::string& icon,
                                        const std::string& title) {
  // Empty rewards are removed before the check, so a list made of nothing else opens no popup.
  std::erase_if(rewards, QX_RewardItemView::IsNothing);
  if (rewards.empty() || !UICtrl::Inst) return;
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_INVENTORY);
  // The title is not passed on this way.
  if (!icon.empty()) return QX_RewardReceivePanel::Open(std::move(rewards), icon);
  UICtrl::Inst->EndPanel(UI_PANEL::QX_RewardGetPanel);
  auto* popup = dynamic_cast<QX_RewardGetPanel*>(UICtrl::Inst->ShowPanel(UI_PANEL::QX_RewardGetPanel));
  if (!popup) return;
  popup->SetRewardList(rewards);
  Resource::LoadAudioClip(SoundEnum::REWARD_DAILY_GET, true);  // at its full volume in every room
  // Comes after the panel was opened, so that it replaces the usual title from InitChild.
  if (!title.empty()) popup->ChangeTitleLabel(title);
}

void QX_RewardGetPanel::AppendRewardList(RewardKeyList& list, const RewardItem& item) {
  // A count of 0 or less is dropped, except for SHOP_BUFF, where it means a boost without an end.
  if (item.count <= 0 && item.Type() != REWARD_TYPE::SHOP_BUFF) return;
  // An entry that is there already is left untouched by try_emplace; its count is then raised
  // below.
  auto [place, isNew] = list[item.type].try_emplace(item.value, item);
  if (isNew) return;
  // Boosts of 1800 and 3600 seconds add up to 5400, while 0 and 3600 give 0 in either order.
  BigIntegerExtend& count = place->second.count;
  // A boost for ever, which has no seconds, swallows any time.
  if (item.Type() == REWARD_TYPE::SHOP_BUFF && (item.count <= 0 || count <= 0))
    count = 0;
  else
    count += item.count;
}

void QX_RewardGetPanel::AppendRewardList(RewardKeyList& list, const std::vector<RewardItem>& items) {
  for (const RewardItem& item : items) AppendRewardList(list, item);
}

// Flattens the list in the order of its keys and pays it out. With isCustomView the list stays
// filled for the caller's own view, so a second call with it would credit the same rewards again.
bool QX_RewardGetPanel::RewardGetComplete(RewardKeyList& list, const std::string& icon, bool isCustomView) {
  std::vector<RewardItem> rewards;
  for (auto& [type, items] : list)
    for (auto& [value, item] : items)
      if (item.count > 0 || item.Type() == REWARD_TYPE::SHOP_BUFF) rewards.push_back(item);
  if (rewards.empty()) return false;
  if (isCustomView) {
    RewardAddControl::ApplyRewardList(rewards);
  } else {
    ViewRewardPopup(std::move(rewards), icon, "");
    list.clear();
  }
  return true;
}

void QX_RewardGetPanel::InitChild(const PanelData&) {
  btn->SetTopLabel(std::string());
  btn->SetText(LocalizationUI::GetUiText("UI_ETC_011"));
  btn->SetEventDelegate([this] { EndPanel(); });
  ChangeTitleLabel("UI_ETC_369");
  // EndPanel sets this back to NONE.
  UICtrl::Inst->SetStencilEnabledPanel(UI_PANEL::QX_RewardGetPanel);
}

void QX_RewardGetPanel::ChangeTitleLabel(Excel::LanguageEnum languageEnum) {
  TitleLabel->setText(LocalizationUI::GetUiText(languageEnum));
}

void QX_RewardGetPanel::ChangeTitleLabel(const std::string& title) {
  TitleLabel->setText(LocalizationUI::GetUiText(title));
}

/// Heroes and weapons share numbers, so only weapons are looked up among them.
static bool HasLegend(const std::vector<RewardItem>& rewards) {
  // Grades from 5 upwards count, except 99, which lies above that limit but marks collectibles.
  constexpr int legend = 5, collectibles = 99;
  return std::ranges::any_of(rewards, [](const RewardItem& item) {
    if (item.Type() != REWARD_TYPE::WEAPON) return false;
    auto* weapon = Excel::SheetList::Inst->dic_Arms->TryGetValue(item.value);
    return weapon && weapon->Grade >= legend && weapon->Grade != collectibles;
  });
}

/// A hero who comes alone is no thumbnail among others.
void QX_RewardGetPanel::ShowNewcomer(const std::vector<RewardItem>& rewards) {
  // Stays null for several rewards, for one of another type and for an id that the sheet does not
  // know; the ordinary list is shown then.
  const Excel::Character* hero = rewards.size() == 1 && rewards[0].Type() == REWARD_TYPE::CHARACTER
                                     ? Excel::SheetList::Inst->dic_Character->TryGetValue(rewards[0].value)
                                     : nullptr;
  newcomer->node().setActive(hero);
  scrollView->node().setActive(!hero);
  if (!hero) return;
  newcomerLand->setPicture(hero->CharacterBackgroundImage);
  newcomerFigure->setPicture("Atlas/Portrait01/Portrait01", "R_" + hero->CharacterIcon);
  newcomerName->setText(hero->Name);
}

// The width of a name's label beside other rewards, and when its reward has the line to itself.
constexpr float nameAmongOthers = 154, nameAlone = 440;

static void MakeRoomForNames(QX_RewardItemInfo& list, float width) {
  for (auto& label : list.mainGrid->node().findAll<Label>())
    if (label->node().name() == "ItemNameLabel") label->setWidth(width);
}

// The order matters. The old views are given back before new ones are made, and a single name is
// widened only once its view exists. The position is set at once and again in the next frame.
void QX_RewardGetPanel::SetRewardList(const std::vector<RewardItem>& rewards) {
  ShowNewcomer(rewards);
  ChildClearObj();
  rewardInfo->SetRewardList(rewards, this, true);
  if (rewardInfo->TotalItemCount == 1) MakeRoomForNames(*rewardInfo, nameAlone);
  isEarnLegend = HasLegend(rewards);
  ResetPosition();
  start(ResetAgain());
}

/// The next list takes these views again, this one's or another panel's.
void QX_RewardGetPanel::ChildClearObj() {
  // Must run while the views still hang in the grid; after ClearResource they would keep the wide
  // label.
  MakeRoomForNames(*rewardInfo, nameAmongOthers);
  rewardInfo->ClearResource();
}

/// Few stand in the middle, as large as their line allows; many begin at the top.
void QX_RewardGetPanel::ResetPosition() {
  int count = rewardInfo->TotalItemCount;
  // More than two full lines begin at the top: with 5 to a line, 10 rewards are centred and 11 are
  // not. The product is taken in 64 bits so that doubling a large number per line cannot overflow.
  scrollView->contentPivot = count > 2 * std::int64_t(rewardInfo->maxPerLine()) ? Place::top : Place::centre;
  float line = float(count) * rewardInfo->mainGrid->cell.x * rewardInfo->node().scale().x;
  // One line is shrunk to fit but not enlarged: 7 cells of 100 in a view of 600 give 600 / 700,
  // about 0.86, and 3 cells give 2, which is cut to 1. ScaleControl is the lower bound, and 0
  // leaves it to decide when there are several lines. The bound of 1 keeps an empty list from
  // dividing by 0.
  float few = count > rewardInfo->maxPerLine() ? 0 : std::min(scrollView->width() / std::max(line, 1.f), 1.f);
  rewardInfo->mainGrid->node().setScale({std::max(ScaleControl.x, few), std::max(ScaleControl.y, few), 1});
  rewardInfo->mainGrid->arrange();
  // The old bounds are dropped after scaling and arranging, so that the position is reset from the
  // new size.
  scrollView->invalidateBounds();
  scrollView->resetPosition();
}

/// The grid has measured itself by then.
Routine QX_RewardGetPanel::ResetAgain() {
  co_await nextFrame();
  ResetPosition();
}

void QX_RewardGetPanel::EndPanel() {
  BasePanel::EndPanel();
  UICtrl::Inst->SetStencilEnabledPanel(UI_PANEL::NONE);
  // The flag is cleared as it is read, so one list leads to one check even if the panel is ended
  // twice.
  if (std::exchange(isEarnLegend, false) && Account::Inst)
    Account::Inst->accountLV->CheckReview(AccountLevel::ForLegend);
}
