/*
 * Shows how today's wheel stands and leads to it. UpdateLabel asks the manager for the day and
 * sorts it into one of three states, which decide the label here and what a press does. A day
 * whose prize is taken, with another to follow, also sets EndDate, and that alone makes update
 * count down. When the countdown has run out, update goes back to UpdateLabel, which asks for the
 * day anew.
 */
#include "game/quests/wheel/EventBonusRouletteButton.h"

#include "game/account/Account.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/wheel/EventRouletteManager.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(EventBonusRouletteButton);

std::vector<GameEventType> EventBonusRouletteButton::EventList() {
  return {GameEventType::ASSETPANEL_STAGE, GameEventType::ASSETPANEL_EVENT_ROULETTE_REFRESH};
}

/// Whoever asks for today's wheel begins the player's run, so this one asks only where the button may show.
void EventBonusRouletteButton::UpdateLabel() {
  // Cleared first, so that the countdown stays off on all paths but the last one below.
  EndDate = 0;
  OpenLB->setText("");
  bool isThere = Account::isSetInst() && Account::Inst->loopStageNum->MaxClearStage >=
                                             int(Excel::SheetList::Inst->dic_CONST->EventRouletteButtonAppearStage);
  const RouletteStatus* day = isThere ? Account::Inst->EventRoulette->TryGetValue() : nullptr;
  OpenBtnControl->setActive(day);
  if (!day) return;
  Status = !day->Received ? open : day->isLastData ? takenLast : taken;
  // Today counts among the days left: day 0 of 7 shows 7 of 7, day 6 shows 1 of 7.
  if (Status == open)
    OpenLB->setText(FormatText(LocalizationUI::GetUiText("RouletteEventButtonText_001"),
                               day->TotalEventCount - day->Day, day->TotalEventCount));
  else if (Status == takenLast)
    OpenLB->setText(LocalizationUI::GetUiText("RouletteEventButtonText_003"));
  else {
    EndDate = day->EndDate;
    shown = 0;
  }
}

void EventBonusRouletteButton::update() {
  if (!EndDate) return;
  std::int64_t left = EndDate - TimeControl::Secs();
  // At 0 the day still holds, as its end second belongs to it.
  if (left < 0) return UpdateLabel();
  // Keeps the text from being built again in frames within the same second.
  if (left == shown) return;
  shown = left;
  OpenLB->setText(FormatText(LocalizationUI::GetUiText("RouletteEventButtonText_002"),
                             TimeControl::ConvertSecToTimeTypeString(double(left), 0)));
}

void EventBonusRouletteButton::ViewEvntRoulettePanel() {
  if (Status == open) {
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_EventBonusRoulette);
    return;
  }
  auto text = Status == takenLast ? "RouletteEventButtonText_005" : "RouletteEventButtonText_004";
  QX_ToolTip::SetUpdateToolTIpData(LocalizationUI::GetUiText(text), OpenBtnControl->worldPosition(), true);
}
