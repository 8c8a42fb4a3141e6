/*
 * Adds a background, a mark and a tap to the plain row. SetRankingItem of the base calls the
 * virtual SetUserInfo, which notes the account here; SetParent must follow, as it reads what both
 * have stored.
 */
#include "game/hud/ranking/QX_RankingItemBase.h"

#include "game/hud/ranking/QX_ScenarioRanking.h"
#include "game/hud/ranking/RankingRow.h"

REGISTER_COMPONENT(QX_RankingItemBase);

void QX_RankingItemBase::ChildUpdateAllInfo() {
  if (MineLine) MineLine->setActive(false);
}

void QX_RankingItemBase::SetUserInfo(const RankingSummary* summary) {
  QX_RankingItemInfo::SetUserInfo(summary);
  if (!summary) return;
  BgSprite->setColor(ColorOf(std::int64_t(summary->ranking), TopBgColor, TopBgColor, BaseBgColor));
  CurrentAccount = summary->account;
  // The row may now show somebody else, so the mark is judged again for the account chosen last.
  SetRankingSelectDetailInfo(LastAccount);
}

void QX_RankingItemBase::SetRankingItem(const StageRanking* summary) {
  QX_RankingItemInfo::SetRankingItem(summary);
  ranking = summary ? std::optional(*summary) : std::nullopt;
}

void QX_RankingItemBase::RankingInfoClear(std::string userName) {
  // Writes "-" into the name too, so the real name has to come after it.
  RankingInfoClear();
  BgSprite->setColor(BaseBgColor);
  if (UserName) UserName->setText(std::move(userName));
}

void QX_RankingItemBase::SetParent(QX_ScenarioRanking& parent) {
  // Only while no parent is set: later calls leave the player's choice alone.
  if (!parentPanel && ranking && ranking->ranking == 1) SetRankingSelectDetailInfo(CurrentAccount);
  parentPanel = Ref(&parent);
}

void QX_RankingItemBase::SetRankingSelectDetailInfo(std::string LastSelectUserId) {
  if (!MineLine) return;
  // Without the test for empty, a row with nobody in it would match when nobody has been chosen.
  MineLine->setActive(!CurrentAccount.empty() && CurrentAccount == LastSelectUserId);
  LastAccount = std::move(LastSelectUserId);
}

void QX_RankingItemBase::OnClick() {
  if (parentPanel && ranking) parentPanel->OnClickRank(*ranking);
}
