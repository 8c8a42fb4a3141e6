/*
 * Fills one row of a raid ranking, either with a player's record or as a blank that may carry a
 * reason. Both ways set the shared parts anew, as a row can have shown something else before. The
 * stored account links them to the rest: a tap sends it out, Mark compares it with the chosen one,
 * and a blank row has none.
 */
#include "game/raid/season/ranking/QX_RaidIRankingItem.h"

#include "game/account/cloud/FirebaseManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/ranking/RaidRewardStatus.h"
#include "game/raid/season/RaidTables.h"
#include "game/raid/season/firstkill/RaidInfoNotifi.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_RaidIRankingItem);
REGISTER_COMPONENT(QX_RaidIRankingScroll);

using enum GameEventType;

void QX_RaidIRankingItem::SetRankingItem(CurrentUserRaidData& record, std::int64_t place, const std::string& selected,
                                         bool isMyRank, bool isLast, std::int64_t total) {
  // Flag and account come first, because Mark and ShowFirstKill below read them, and later a tap
  // does.
  isLastRank = isLast;
  CurrentUserAccount = record.account;
  NonRankingObj->setActive(false);
  BgSprite->node().setActive(true);
  Mark(selected);

  NickNameLabel->setText(record.nick);
  TeamAttackLabel->setText(record.nbTeamAttak().ToDisplay());
  SecondLabel->setText(record.nbTotalDamage().ToDisplay());
  ShowPlace(place, IsMine(record.account));

  ShowFirstKill(record, isMyRank);
  // Hidden at first, since the row may have shown a share before; only the player's own row of the
  // present season turns it on again.
  LB_Percent->node().setActive(false);
  if (isMyRank && !isLast) SetMyRankingPercent(place, total);
}

/// Of an old season the record knows it, of the present one the news.
void QX_RaidIRankingItem::ShowFirstKill(const CurrentUserRaidData& record, bool isMyRank) {
  auto news = RaidInfoNotifi::RaidNotifiSet ? RaidInfoNotifi::RaidNotifi : nullptr;
  // 0 means that there is nothing to tell, and hides the label. In the present season the row
  // below the list stays at 0, so the date appears only within the list; in an old season it can
  // appear in both.
  std::int64_t when = 0;
  if (isLastRank)
    when = record.firstKillTime;
  else if (!isMyRank && news && TimeControl::Secs() <= news->EndLoginNotifiTime && news->UserInfo.UID == record.account)
    when = news->KillBossTime;
  NoOneObject->node().setActive(when > 0);
  NoOneObject->setColor(IsMine(record.account) ? MyFontColor : DateColor);
  if (when > 0)
    NoOneObject->setText(FormatDate(OwnTime(when), LocalizationUI::GetUiText("RaidFirstKillTimerText_002"),
                                    LocalizationUI::GetUiText("StandbyScreenText_011")));
}

void QX_RaidIRankingItem::SetMyRankingPercent(std::int64_t rank, std::int64_t maxCount) {
  LB_Percent->node().setActive(rank > 0 && maxCount > 0);
  // Without a place or a total there is no share: the label is already hidden, and ShareOf is not
  // asked to reckon with 0.
  if (rank <= 0 || maxCount <= 0) return;
  LB_Percent->setText(PlaceText(
      rank, RaidRewardStatus::ShareOf(Excel::SheetList::Inst->dic_BossRaidReward_Result->Values(), rank, maxCount)));
}

void QX_RaidIRankingItem::SetBlankItemSetObject(int index) {
  // Rows count from 0, so 4 is the fifth; the others stay without text.
  constexpr int middle = 4;
  SetBlankItemSetObject(index == middle ? LocalizationUI::GetUiText("RankingErrorText") : "");
}

void QX_RaidIRankingItem::SetBlankItemSetObject(const std::string& why) {
  // Without an account the row can neither be marked nor send a tap.
  CurrentUserAccount.clear();
  for (auto* shown : {&NoOneObject->node(), &LB_Percent->node(), &iconSprite->node(), MineLine.get()})
    shown->setActive(false);
  for (auto* label : {&RankingLabel, &TeamAttackLabel, &SecondLabel, &NickNameLabel}) (*label)->setText("");
  BgSprite->node().setActive(false);
  NonRankingObj->setActive(true);
  NonRankingLabel->setText(why);
}

void QX_RaidIRankingItem::Mark(const std::string& selected) {
  // The first test matters for blank rows: without it they would be marked whenever nobody is
  // selected.
  MineLine->setActive(!CurrentUserAccount.empty() && CurrentUserAccount == selected);
}

void QX_RaidIRankingItem::OnClickSelectType() {
  if (CurrentUserAccount.empty()) return;
  // Each of the two ranking tabs adds just one of these events to its list, so the choice reaches
  // the tab of the right season. The rows listen to both.
  GameEventSubject::SendGameEvent(isLastRank ? Last_Raid_RANKING_SELECT_DETAIL_INFO : Raid_RANKING_SELECT_DETAIL_INFO,
                                  CurrentUserAccount);
}
