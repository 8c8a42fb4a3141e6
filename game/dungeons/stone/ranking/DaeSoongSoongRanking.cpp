/*
 * Shows the ranking of the stone dungeon: a list, the player's own row, and the details of the
 * selected account. SetScrollSetting() draws what dungeonRanking already holds, then asks for
 * newer data if that is old, and draws again when it arrives. LastSelectUserId ties the parts
 * together: a tap on a row sends its account as an event, and the handler stores it and fills in
 * the details. The records stay in the account; the rows keep only the account name they show.
 */
#include "game/dungeons/stone/ranking/DaeSoongSoongRanking.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/dungeons/DungeonRankingControl.h"
#include "game/dungeons/stone/StoneTables.h"
#include "game/hud/ranking/RaidRewardStatus.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_StoneDungeonRankingItem);
REGISTER_COMPONENT(QX_StoneDungeonScroll);
REGISTER_COMPONENT(DaeSoongSoongRanking);

using enum GameEventType;

// --- a row -----------------------------------------------------------------------------------------------------------

void QX_StoneDungeonRankingItem::SetRankingItem(const DaesoongsoongDungeonData& record, std::int64_t place,
                                                const std::string& selected) {
  // Kept first, because Mark() and the late answer below both go by it.
  CurrentUserAccount = record.account;
  myRankPercentLabel->node().setActive(false);
  Mark(selected);
  NickNameLabel->setText(record.nick);
  TeamAttackLabel->setText(record.nbTeamAttack().ToDisplay());
  SecondLabel->setText(record.nbTotalDamage().ToDisplay());
  ShowPlace(place, IsMine(record.account));
  if (!IsMine(record.account)) return;
  auto& ranking = *Account::Inst->dungeonRanking;
  ranking.GetMyRankAndTotalCount([self = Ref<QX_StoneDungeonRankingItem>(this)] {
    // By the time the answer comes, the row may show somebody else, so it is checked again that it
    // is still the player's own.
    if (self && Account::isSetInst() && self->IsMine(self->CurrentUserAccount)) self->SetMyRankingPercent();
  });
}

// With no account the row can be neither marked nor tapped, as Mark() and OnClickSelectType() both
// check for one.
void QX_StoneDungeonRankingItem::SetBlank() {
  CurrentUserAccount.clear();
  for (auto* label : {&RankingLabel, &TeamAttackLabel, &SecondLabel, &NickNameLabel, &myRankPercentLabel})
    (*label)->setText("");
  iconSprite->node().setActive(false);
  MineLine->setActive(false);
}

void QX_StoneDungeonRankingItem::SetMyRankingPercent() {
  const DungeonRankingControl& ranking = *Account::Inst->dungeonRanking;
  auto rewards = Excel::SheetList::Inst->dic_StoneDungeonRankingReward->Values();
  // A rank of 0 means there is none yet, so the label stays hidden.
  myRankPercentLabel->node().setActive(ranking.myRank > 0);
  myRankPercentLabel->setText(
      PlaceText(ranking.myRank, RaidRewardStatus::ShareOf(rewards, ranking.myRank, ranking.totalRank)));
}

void QX_StoneDungeonRankingItem::Mark(const std::string& selected) {
  MineLine->setActive(!CurrentUserAccount.empty() && CurrentUserAccount == selected);
}

void QX_StoneDungeonRankingItem::OnClickSelectType() {
  if (!CurrentUserAccount.empty())
    GameEventSubject::SendGameEvent(DAESOONGSOONG_RANKING_SELECT_DETAIL_INFO, CurrentUserAccount);
}

// --- the list --------------------------------------------------------------------------------------------------------

const std::vector<DaesoongsoongDungeonData>& DaeSoongSoongRanking::list() {
  // Gives the callers something to refer to when there is no account. They compare iterators from
  // separate calls of list(), so it has to return a reference to one vector and not a copy.
  static const std::vector<DaesoongsoongDungeonData> nobody;
  return Account::isSetInst() ? Account::Inst->dungeonRanking->in100RankingData : nobody;
}

std::vector<GameEventType> DaeSoongSoongRanking::ChildEventList(std::vector<GameEventType> known) {
  known.push_back(DAESOONGSOONG_RANKING_SELECT_DETAIL_INFO);
  return known;
}

void DaeSoongSoongRanking::ChildHandleGameEvent(GameEvent& ge) { SelectUserInfo(LastSelectUserId = ge.ReadString()); }

/// Every change of tabs begins with this, and so does the end of the panel.
void DaeSoongSoongRanking::ClearChild() {
  QX_TapItemScroll::ClearChild();
  // whenOpen in SetScrollSetting() looks at content, so hiding it also keeps late answers from
  // drawing on a closed tab.
  content->setActive(false);
}

/// What is held shows at once, and what arrives as soon as it does.
void DaeSoongSoongRanking::SetScrollSetting(bool) {
  if (!Account::isSetInst()) return;
  content->setActive(true);
  Draw();
  // Within coolTime of the last answer the list held is good enough, and changing tabs to and fro
  // asks for nothing.
  bool isOld = TimeControl::Secs() - lastUpdateTime >= coolTime;
  // Every late answer goes through this: it draws only if the ranking still lives, the account is
  // there and the tab is open.
  auto whenOpen = [self = Ref<DaeSoongSoongRanking>(this)](void (DaeSoongSoongRanking::*draw)()) {
    if (self && Account::isSetInst() && self->content->active()) (self.get()->*draw)();
  };
  DungeonRankingControl& ranking = *Account::Inst->dungeonRanking;
  if (isOld)
    ranking.GetIn100RankingData([self = Ref<DaeSoongSoongRanking>(this), whenOpen] {
      // An empty answer is not counted as an update: the time goes back to 0, so the next opening
      // asks again. The time is kept even if the tab has been closed meanwhile.
      if (self) self->lastUpdateTime = list().empty() ? 0 : TimeControl::Secs();
      whenOpen(&DaeSoongSoongRanking::Draw);
    });
  // The player's own record is asked for along with an old list, and also with a fresh one if it
  // is still missing.
  if (isOld || !ranking.myRankingData)
    ranking.GetMyRankingData([whenOpen] { whenOpen(&DaeSoongSoongRanking::SetMyRanking); });
}

void DaeSoongSoongRanking::Draw() {
  // The selection survives new data as long as its account is still in the list. Otherwise it
  // moves to the first row, or to nobody if the list is empty. This comes before SetScrollView(),
  // since the rows are marked by it.
  if (std::ranges::find(list(), LastSelectUserId, &DaesoongsoongDungeonData::account) == list().end())
    LastSelectUserId = list().empty() ? "" : list().front().account;
  SetScrollView();
  SelectUserInfo(LastSelectUserId);
  SetMyRanking();
}

void DaeSoongSoongRanking::SetItem(QX_StoneDungeonRankingItem& row, int realIndex) {
  // Indices start at 0 and places at 1, so the row at index 0 is the first place.
  row.SetRankingItem(list()[std::size_t(realIndex)], realIndex + 1, LastSelectUserId);
}

void DaeSoongSoongRanking::SetMyRanking() {
  DungeonRankingControl& ranking = *Account::Inst->dungeonRanking;
  // Blanked first, so that nothing old remains if there is no record of the player.
  MyRanking->SetBlank();
  if (!ranking.myRankingData) return;
  const DaesoongsoongDungeonData& mine = *ranking.myRankingData;
  // The record may be there without a rank, and then the place is given as 0.
  MyRanking->SetRankingItem(mine, ranking.IsRanked() ? mine.rank.place : 0, "");
}

void DaeSoongSoongRanking::SelectUserInfo(const std::string& account) {
  auto found = std::ranges::find(list(), account, &DaesoongsoongDungeonData::account);
  // An account that is not in the list hides the whole part, so no details of the one before stay
  // on view.
  person->setActive(found != list().end());
  if (found == list().end()) return;
  MyExtensions::GetAccountIcon(*SelectSprite, found->iconNum);
  LvLabel->setText(fmt::format("{}{}", LocalizationUI::GetUiText("UI_Character_004"), found->currentLv));
  NameLabel->setText(found->nick);
  damageLabel->setText(found->nbTotalDamage().ToDisplay());
  attackLabel->setText(found->nbTeamAttack().ToDisplay());
  guild->Show(found->tribeName, found->Flag());
}

void DaeSoongSoongRanking::OnClick_RewardInfo() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_DaeSoongSoongRewardPanel); }
