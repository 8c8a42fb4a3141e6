/*
 * Fills the frame of a ranking according to its kind. The number set in RankingTypes is looked up
 * in one table, which gives both the tab group it belongs to and its two titles. Opening the tab
 * clears the old rows first and then either asks for a nickname or draws the player's own row.
 */
#include "game/hud/ranking/QX_Ranking.h"

#include "game/account/Account.h"
#include "game/account/AccountLevel.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_Ranking);

namespace {
struct Kind {
  QX_Ranking::RankingType type;
  TabItemList tab;
  const char *title1, *title2;
};
using RankingType = QX_Ranking::RankingType;
constexpr Kind kinds[] = {{RankingType::PVPRANKING, TabItemList::PVP_RANKING, "UI_ETC_316", "UI_ETC_317"},
                          {RankingType::StageRanking, TabItemList::Reward_Ranking, "UI_ETC_313", "UI_ETC_315"},
                          {RankingType::KingdomRanking, TabItemList::CK_Ranking, "UI_ETC_313", "UI_ETC_314"},
                          {RankingType::KingdomRankingWeekly, TabItemList::CK_Ranking, "UI_ETC_313", "UI_ETC_314"}};

// Takes the bare number from the setting. One that is not in the table, such as 2, gives null: the
// frame then belongs to no group and its titles stay untouched.
const Kind* KindOf(int type) {
  auto found = std::ranges::find(kinds, QX_Ranking::RankingType(type), &Kind::type);
  return found == std::end(kinds) ? nullptr : found;
}
}  // namespace

bool QX_Ranking::ContainThisGroup(const Tabs& group) {
  const Kind* kind = KindOf(RankingTypes);
  return kind && Contains(group, kind->tab);
}

void QX_Ranking::ChildUpdateAllInfo() {
  const Kind* kind = KindOf(RankingTypes);
  if (!kind) return;
  RankingList_Title01->setText(LocalizationUI::GetUiText(kind->title1));
  RankingList_Title02->setText(LocalizationUI::GetUiText(kind->title2));
}

void QX_Ranking::SetScrollSetting(bool) {
  ClearChild();
  TopUserInfo->RankingInfoClear();
  if (Account::Inst->accountLV->Nick.empty()) {
    setMyRanking->RankingInfoClear("");
    // Without a nickname the list is not built at all; the panel to choose one opens instead.
    UICtrl::Inst->ShowPanel(UI_PANEL::QX_NickNamePanel);
    return;
  }
  SetScrollView();
}

void QX_Ranking::SetScrollView() {
  // The player's row shows just his name until somebody brings his place.
  setMyRanking->RankingInfoClear(Account::Inst->accountLV->Nick);
  QX_TapItemScroll::SetScrollView();
}
