/*
 * Lets the player take the offered buff as it is, take it for longer through an advert, or pay
 * diamonds for a different one. InitChild fills the whole panel from the present offer, and a
 * reroll goes through it again. The reroll button has a life of its own: isUpdate keeps update()
 * at work while the lock of a few seconds or the limit of the day holds, and is switched off once
 * the button is usable again. Payment and offer are checked anew after each question to the
 * player, since both may have changed meanwhile.
 */
#include "game/stage/buffs/QX_ScenarioRandomBuff.h"

#include <cmath>

#include "game/account/Account.h"
#include "game/characters/details/Lack.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/GuideQuestControl.h"
#include "game/quests/guide/GuideMove.h"
#include "game/services/ads/ADManager.h"
#include "game/shop/PriceAssetList.h"
#include "game/shop/monthly/MonthlyManager.h"
#include "game/stage/buffs/StageBuff.h"
#include "game/tables/heroes/Stats.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageBuffs.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/parts/SmallWidgets.h"

REGISTER_COMPONENT(QX_ScenarioRandomBuff);
REGISTER_COMPONENT(QX_ScenarioRandomBuffItem);

using Excel::SheetList;
using Text = Excel::LanguageEnum;
using STATS = App::Enum::STATS;

static constexpr int clockLayout = 13;
static constexpr std::int64_t rerollLock = 5;  // seconds from one reroll to the next

// Read from the table at each use, so label, check and payment agree; a fraction is cut off.
static int RerollCost() { return int(SheetList::Inst->dic_CONST->BuffRefreshCost); }
// Taking a buff either way counts one step for the guide quest; a reroll does not.
static void CountForQuest() { Account::Inst->GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_042, 1, 0); }

/// What only the account has, such as gold from stages, has no name for the party.
static std::string NameOfBonus(STATS stat) {
  using App::Enum::STAT_TARGET;
  std::string name = Excel::LanguageDic::GetStatsName(STAT_TARGET::GROUP, stat, false);
  if (name.empty()) name = Excel::LanguageDic::GetStatsName(STAT_TARGET::Account, stat, false);
  return LocalizationUI::GetUiText(name);
}

void QX_ScenarioRandomBuffItem::SetItemObj(const Excel::BuffEncounterGroup& row) {
  auto stat = STATS(row.BuffType);
  float now = Account::Inst->AccountState[stat].ToFloat();
  // With contains at 1 the value is a factor. For a value of 1.5, a stat of 2 becomes 3, while a
  // stat of 0.2 grows by the part above 1 and becomes 0.7; at exactly 1 both ways give 1.5.
  // Otherwise the value is simply added: 0.5 on 2 gives 2.5.
  float next = row.contains == 1 ? (now > 1 ? row.BuffValue * now : row.BuffValue + now - 1) : row.BuffValue + now;
  bool hasFraction = false;
  std::string unit = SheetList::Localization->GetStatusType(stat, hasFraction);
  // Scaled only after the sum above, which needs the plain factors: 0.2 and 0.7 are shown as 20
  // and 70.
  if (unit == "%") {
    now *= 100;
    next *= 100;
  }
  std::string name = NameOfBonus(stat);
  // These three can grow very large and go through the short display of big numbers; the others
  // are shown with at most two decimals.
  if (stat == STATS::HP || stat == STATS::ATK || stat == STATS::DEF) {
    LB_Now->setText(FormatText("{0} {1}{2}", name, BigIntegerExtend(now).ToDisplay(), unit));
    LB_Next->setText(FormatText("{0}{1}", BigIntegerExtend(next).ToDisplay(), unit));
  } else {
    LB_Now->setText(FormatText("{0} {1:0.##}{2}", name, now, unit));
    LB_Next->setText(FormatText("{0:0.##}{1}", next, unit));
  }
}

// --- it opens --------------------------------------------------------------------------------------------------------

void QX_ScenarioRandomBuff::InitButtons() {
  bool isFree = Account::Inst->monthly->CanSkipAd();
  leftBtn->SetTopLabel(std::string());
  rightBtn->SetTopLabel(isFree ? LocalizationUI::GetUiText(Text::UI_ETC_377) : "");
  if (isFree)
    rightBtn->SetText(Text::UI_BUFF_05);
  else
    rightBtn->SetPrice(REWARD_TYPE::View_Ad, LocalizationUI::GetUiText(Text::UI_BUFF_05));
  leftBtn->SetText(Text::UI_BUFF_04);
  leftBtn->SetEventDelegate([this] { NormalViewBuff(); });
  // The same call serves players who skip adverts; for them only the labels differ.
  rightBtn->SetEventDelegate([this] { AddViewBuff(); });
  LB_ToolTip->setText(FormatText(LocalizationUI::GetUiText(isFree ? "Buff_LongerFree" : "UI_BUFF_07"),
                                 SheetList::Inst->dic_CONST->RandomBuffEncounterTimeBonus));
  rerollBtn->SetEventDelegate([this] { OnClickRerollBtn(); });
  rerollBtn->SetPrice(REWARD_TYPE::DIAMOND, std::to_string(RerollCost()));
}

void QX_ScenarioRandomBuff::InitChild(const PanelData&) {
  LBUid->setText(UserIdText());
  // Back to the start of the motion. Reroll plays it forward after this method has returned.
  if (rerollTween) rerollTween->reset();
  const Excel::StageTimerBuff* offer = Account::isSetInst() ? MyStageBuff().Offered() : nullptr;
  // Without an offer there is nothing to fill the panel with. It closes a moment later, outside
  // its own opening.
  if (!offer) {
    start(CloseSoon());
    return;
  }
  InitButtons();
  LB_Title->setText(offer->BuffEncounterSubText);
  MyExtensions::SetNewImg(*buffIcon, *offer);
  ShowRows(offer->BuffEncounterGroup);
  TellGuide(GuideMove::RandBuff);
  UpdateRerollBtn();
  UpdateRerollBtnUI();
}

Routine QX_ScenarioRandomBuff::CloseSoon() {
  co_await seconds(0.1);
  EndPanel();
}

// The rows are reused: all are hidden, then as many as the group needs are shown, and copies of
// the first are made only when they run out. After a group of three, a group of one leaves two
// hidden rows waiting. An unknown group shows none.
void QX_ScenarioRandomBuff::ShowRows(int group) {
  if (rows.empty()) rows.push_back(firstItem);
  for (auto& row : rows) row->node().setActive(false);
  auto* bonuses = SheetList::Inst->TryGetBuffGroup(group);
  if (!bonuses) return;
  for (std::size_t i = 0; i < bonuses->size(); i++) {
    if (i == rows.size())
      rows.emplace_back(
          world().part<Templates>().copy(firstItem->node(), &grid->node())->get<QX_ScenarioRandomBuffItem>());
    rows[i]->node().setActive(true);
    rows[i]->SetItemObj(*(*bonuses)[i]);
  }
  // Placed last, when it is settled which rows show.
  grid->reposition();
}

// --- the player chooses ----------------------------------------------------------------------------------------------

void QX_ScenarioRandomBuff::NormalViewBuff() {
  MyStageBuff().SetNewBuff(false);
  CountForQuest();
  EndPanel();
}

/// A change of scenes may take the panel before the answer comes; the offer that the advert was about is taken all the
/// same.
void QX_ScenarioRandomBuff::AddViewBuff() {
  // The callback keeps the number of the offer and not the offer itself, so the player gets the
  // one he watched the advert for, whatever is on offer by then.
  const Excel::StageTimerBuff* offer = MyStageBuff().Offered();
  if (!offer) return;
  ADManager::ShowRewardAd(
      Excel::ADType::ScenarioRandomBuff,
      [self = Ref<QX_ScenarioRandomBuff>(this), idx = offer->Idx](bool result) {
        // An advert that was not completed changes nothing, and the panel stays open for another
        // choice.
        if (!result || !Account::isSetInst()) return;
        MyStageBuff().SetNewBuff(idx, true);
        CountForQuest();
        if (self && self->IsOpen()) self->EndPanel();
      },
      true);
}

// --- another offer ---------------------------------------------------------------------------------------------------

bool QX_ScenarioRandomBuff::IsRerollLocked() const { return TimeControl::Secs() < lastRerollTime + rerollLock; }

// Diamonds, the limit of the day and a different buff to change to are all needed. The lock of a
// few seconds is not asked here; it works by disabling the button.
bool QX_ScenarioRandomBuff::CanReroll() const {
  return Purse(REWARD_TYPE::DIAMOND).CheckCost(RerollCost()) && MyStageBuff().CanRerollBuff() &&
         MyStageBuff().HasAnotherBuff();
}

void QX_ScenarioRandomBuff::OnClickRerollBtn() {
  const Excel::StageTimerBuff* offer = MyStageBuff().Offered();
  if (!offer || !CanReroll()) return UpdateRerollBtn();
  // The answer may come late. The player agreed to give up this very offer, so nothing is paid if
  // the panel has closed or another offer has taken its place.
  auto reroll = [self = Ref(this), offer] {
    if (self && self->IsOpen() && MyStageBuff().Offered() == offer) self->Reroll();
  };
  std::string message = std::string(offer->BuffEncounterSubText) + "\n" + LocalizationUI::GetUiText("UI_BUFF_CHANGE");
  QX_NoticePanel::AskToPay(LocalizationUI::GetUiText(Text::DungeonRouletteChangeButtonText), std::move(message),
                           REWARD_TYPE::DIAMOND, std::to_string(RerollCost()), std::move(reroll));
}

void QX_ScenarioRandomBuff::Reroll() {
  if (!CanReroll()) return UpdateRerollBtn();
  // Set before InitChild, which reads it to disable the button and to start the countdown in
  // update().
  lastRerollTime = TimeControl::Secs();
  Purse(REWARD_TYPE::DIAMOND).Calculator(RerollCost());
  MyStageBuff().RerollNewBuff();
  InitChild({});
  if (rerollTween) rerollTween->playForward();
}

void QX_ScenarioRandomBuff::UpdateRerollBtn() {
  bool isAllowed = MyStageBuff().CanRerollBuff();
  // One second longer than the lock itself, so update() is surely on for the turn from locked to
  // usable.
  if (TimeControl::Secs() <= lastRerollTime + rerollLock || !isAllowed) isUpdate = true;
  bool canPay = Purse(REWARD_TYPE::DIAMOND).CheckCost(RerollCost());
  // The limit of the day goes before the lack of diamonds, since more diamonds would not help
  // then.
  rerollBtn->setToolTipDesc(!isAllowed ? LocalizationUI::GetUiText("UI_ENOUGH_FOR_TODAY")
                            : !canPay  ? TextOfLack(REWARD_TYPE::DIAMOND)
                                       : "");
  rerollBtn->SetEnable(!IsRerollLocked() && isAllowed && MyStageBuff().HasAnotherBuff() && canPay);
}

void QX_ScenarioRandomBuff::UpdateRerollBtnUI() {
  if (!MyStageBuff().CanRerollBuff()) {
    // The limit is lifted at midnight UTC, so the label counts down to it: at 22:30 it starts from
    // 5400 seconds.
    DateTime now = TimeControl::UTCNOW();
    rerollBtn->SetTopLabel(TimeControl::ConvertSecToTimeTypeString(double(now.Date().AddDays(1) - now), clockLayout));
    return;
  }
  // During the lock the label belongs to the countdown in update().
  if (IsRerollLocked()) return;
  // The table holds a number with a fraction, hence the rounding. With 3 allowed and 1 used, the
  // label reads 2/3.
  int most = int(std::lround(SheetList::Inst->dic_CONST->BuffRefreshCount));
  rerollBtn->SetTopLabel(fmt::format("{} ({}/{})", LocalizationUI::GetUiText(Text::DungeonRouletteChangeButtonText),
                                     most - MyStageBuff().RefreshCount(), most));
}

void QX_ScenarioRandomBuff::update() {
  if (!isUpdate || !Account::isSetInst()) return;
  if (IsRerollLocked()) {
    rerollBtn->SetTopLabel(fmt::format("{}{}", lastRerollTime + rerollLock - TimeControl::Secs(),
                                       LocalizationUI::GetUiText(Text::UI_Character_024)));
    rerollBtn->SetEnable(false);
  } else if (!MyStageBuff().CanRerollBuff()) {
    // isUpdate stays on here, as the countdown goes on and the new day has to be noticed.
    UpdateRerollBtnUI();
  } else {
    UpdateRerollBtn();
    UpdateRerollBtnUI();
    // Has to come last, because UpdateRerollBtn may switch it on again in the second after the
    // lock.
    isUpdate = false;
  }
}

void QX_ScenarioRandomBuff::ChildHandleGameEvent(GameEvent& ge) {
  // The event carries the kind of asset. Only diamonds decide whether a reroll can be paid, so
  // others are passed over.
  if (REWARD_TYPE(ge.ReadInt()) == REWARD_TYPE::DIAMOND) UpdateRerollBtn();
}
