/*
 * Fills one row of the arena's lobby for an opponent, a ranked player, a past fight or an empty
 * list. Rows are filled more than once, so each kind starts with SetInfo, which takes back what
 * the former use left, and then sets its own labels. A selection event makes a row compare its
 * account and time with the chosen ones and show or hide its line. From frame to frame, update
 * refreshes either the age of a fight or the start button.
 */
#include "game/pvp/lobby/QX_PvPRankingItem.h"

#include "game/core/text/FormatText.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/pvp/PvpTables.h"
#include "game/pvp/lobby/QX_PvPInfoBattle.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_PvPRankingItem);
REGISTER_COMPONENT(QX_PvPRankingScroll);

using Excel::LanguageEnum;

static std::string Text(std::string_view key, auto... values) {
  return FormatText(LocalizationUI::GetUiText(key), values...);
}

void QX_PvPRankingItem::created() {
  PvPStart->SetText(LanguageEnum::UI_PVP_003);
  PvPStart->SetEventDelegate([this] { OnClickGoPvPBattle(); });
}

// --- what all rows share ---------------------------------------------------------------------------------------------

void QX_PvPRankingItem::SetFontColor(Color color) {
  RankingRow::SetFontColor(color);
  ThirdLabel->setColor(color);
}

// Clears CurrentRanking, LastSelectTime and isEnableUpdate, so callers must set these afterwards.
// ThirdLabel and PvPStart are left alone and have to be set by each kind that shows them.
void QX_PvPRankingItem::SetInfo(const RankingSummary& summary) {
  NonRankingObj->setActive(false);
  BgSprite->node().setActive(true);
  myRankPercentLabel->node().setActive(false);
  LastSelectTime = 0;
  isEnableUpdate = Each::nothing;
  InfoBattle = nullptr;
  CurrentRanking = nullptr;
  CurrentAccount = summary.account;
  NickNameLabel->setText(summary.nick);
  ShowPlace(std::int64_t(summary.ranking), false);
}

// Both parts of the key must match: rows of players carry time 0, so choosing a fight against the
// same account does not mark them. An empty account marks nothing, not even a blank row.
void QX_PvPRankingItem::SetRankingSelectDetailInfo(const std::string& account, std::int64_t time) {
  MineLine->setActive(!account.empty() && CurrentAccount == account && LastSelectTime == time);
}

void QX_PvPRankingItem::HandleGameEvent(GameEvent& ge) {
  // Read into a variable first, because C++ does not fix the order in which the arguments of one
  // call are evaluated, and the account precedes the time in the event.
  std::string account = ge.ReadString();
  SetRankingSelectDetailInfo(account, ge.ReadLong());
}

void QX_PvPRankingItem::OnclickSelectRankingDetail() {
  QX_PvPInfoBase::CallSelectDetailInfo(CurrentAccount, LastSelectTime);
}

void QX_PvPRankingItem::update() {
  if (isEnableUpdate == Each::age) UpdateBattleLogTime();
  if (isEnableUpdate == Each::startButton && InfoBattle && PvPStart->IsEnable() != InfoBattle->isConfirmBtnEnable)
    ShowWhetherItMayBegin();
}

/// A press on the grey button tells why it is.
void QX_PvPRankingItem::ShowWhetherItMayBegin() {
  PvPStart->setToolTipDesc(InfoBattle->WhyNot());
  PvPStart->SetEnable(InfoBattle->isConfirmBtnEnable);
}

// --- the kinds of rows -----------------------------------------------------------------------------------------------

void QX_PvPRankingItem::SetPvPBattleInfo(QX_PvPInfoBattle& tab, std::shared_ptr<PvPRanking> ranking,
                                         const PvPRanking* mine, const std::string& selectedId) {
  SetInfo(*ranking);
  InfoBattle = tab;
  CurrentRanking = std::move(ranking);
  SetRankingSelectDetailInfo(selectedId, 0);
  TeamAttackLabel->setText(CurrentRanking->getTeamAttack());
  ThirdLabel->node().setActive(false);
  bool isMine = mine && CurrentRanking->account == mine->account;
  PvPStart->node().setActive(!isMine);
  // His own row gets no start button, and isEnableUpdate stays at nothing, so update does not
  // touch it. SetMyRankingColor reads CurrentRanking, which therefore has to be set by now.
  if (isMine) {
    SecondLabel->setText("");
    SetMyRankingColor();
    return SetMyRankingPercent(*CurrentRanking);
  }
  SecondLabel->setText(fmt::format("+{}", PvpBattleLog::Points(1, mine ? mine->ranking : 0, CurrentRanking->ranking)));
  ShowWhetherItMayBegin();
  isEnableUpdate = Each::startButton;
}

void QX_PvPRankingItem::SetPvPRankingInfo(std::shared_ptr<PvPRanking> ranking, const std::string& selectedId) {
  SetInfo(*ranking);
  CurrentRanking = std::move(ranking);
  SetRankingSelectDetailInfo(selectedId, 0);
  TeamAttackLabel->setText(CurrentRanking->getTeamAttack());
  SecondLabel->setText(FormatNumber(CurrentRanking->pvpPoint, "N0"));
  ThirdLabel->setText(fmt::format("{}/{}/{}", CurrentRanking->win, CurrentRanking->tie, CurrentRanking->lose));
  ThirdLabel->node().setActive(true);
  PvPStart->node().setActive(false);
}

void QX_PvPRankingItem::SetPvPBattleLog(const PvpBattleLog& log, const std::string& selectedId,
                                        std::int64_t selectedTime) {
  SetInfo(log);
  LastSelectTime = log.CurrentTime;
  isEnableUpdate = Each::age;
  SetRankingSelectDetailInfo(selectedId, selectedTime);
  TeamAttackLabel->setText(log.TeamAttack);
  // A loss of points is shown without its sign: a MovePoint of -12 is passed to the text as 12.
  // Zero goes with the gains.
  if (log.MovePoint < 0) {
    SecondLabel->setText(Text(log.BattleResult == 0 ? "UI_PVP_008" : "UI_PVP_007"));
    ThirdLabel->setText(Text("UI_PVP_042", log.pvpPoint, -log.MovePoint));
  } else {
    SecondLabel->setText(Text("UI_PVP_006"));
    ThirdLabel->setText(Text("UI_PVP_041", log.pvpPoint, log.MovePoint));
  }
  ThirdLabel->node().setActive(true);
  PvPStart->node().setActive(false);
  UpdateBattleLogTime();
}

// A fight at second 1000 seen at second 1090 is 90 seconds old. LastSelectTime must be set before
// the call, as SetInfo has put it back to 0.
void QX_PvPRankingItem::UpdateBattleLogTime() {
  RankingLabel->setText(TimeAgo(double(TimeControl::Secs() - LastSelectTime), 0));
}

void QX_PvPRankingItem::SetBlankItemSetObject(TabItemList tab, int index) {
  constexpr int middle = 4;
  SetInfo({});
  NonRankingObj->setActive(true);
  BgSprite->node().setActive(false);
  const char* why = tab == TabItemList::PVP_RECORD        ? "PvPResultErrorText"
                    : tab == TabItemList::PVP_LASTRANKING ? "PvP_NoLastWeek"
                                                          : "RankingErrorText";
  // Only the fifth row has words, so a shorter run of blank rows gives no reason.
  NonRankingLabel->setText(index == middle ? Text(why) : "");
}

// --- the player's own row --------------------------------------------------------------------------------------------

void QX_PvPRankingItem::SetMyRankingColor() {
  PvPStart->node().setActive(false);
  isEnableUpdate = Each::nothing;
  ShowPlace(CurrentRanking ? std::int64_t(CurrentRanking->ranking) : 0, true);
}

void QX_PvPRankingItem::SetMyRankingPercent(const PvPRanking& ranking) {
  constexpr std::int64_t named = 10;
  auto place = std::int64_t(ranking.ranking), total = PvPRankingList::MaxPvPRankingCount;
  // Place 7 shows even when the total is 0, place 250 only when the total is above 0, and place 0
  // not at all. SetInfo hides this label, so this has to come after it.
  myRankPercentLabel->node().setActive(place > 0 && (place <= named || total > 0));  // else a share of whom?
  int share = RaidRewardStatus::ShareOf(Excel::SheetList::Inst->dic_PvPReward_Weekly->Values(), place, total);
  myRankPercentLabel->setText(PlaceText(place, share, named));
}

// --- into the fight --------------------------------------------------------------------------------------------------

void QX_PvPRankingItem::OnClickGoPvPBattle() {
  // Only SetPvPBattleInfo sets both, so a press on another kind of row does nothing.
  if (InfoBattle && CurrentRanking) InfoBattle->PvpEnter(CurrentRanking, PvPStart->node().worldPosition());
}
