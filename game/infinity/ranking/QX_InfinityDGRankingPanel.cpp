/*
 * Shows the week's best in a list, the heroes of the one selected, and the player's own place.
 * Opening either draws what the account's ranking already holds or asks the server first and draws
 * in the callback. Both ways end in RefreshUIMenuAll(), which fills the rows, then selects the
 * first. Rows and hero icons are made once and reused, so each refresh has to set or hide all that
 * an earlier one may have left.
 */
#include "game/infinity/ranking/QX_InfinityDGRankingPanel.h"

#include <algorithm>

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityTables.h"
#include "game/infinity/screens/QX_InfinityDGLobbyPanel.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/SmallConnectPanel.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_InfinityDGRankList_tem);
REGISTER_COMPONENT(QX_InfinityDGRankUnitList_tem);
REGISTER_COMPONENT(QX_InfinityDGRankingPanel);

using Excel::SheetList;

namespace {

constexpr std::int64_t untilAskedAgain = 180;  // seconds in which nobody asks again

}  // namespace

// --- rows ------------------------------------------------------------------------------------------------------------

void QX_InfinityDGRankList_tem::SetData(int order, const InfinityRanking::CurrentInfinityData& player,
                                        std::function<void(int)> callback) {
  _rankOrder = order;
  _clickCallback = std::move(callback);
  ShowPlace(order, IsMine(player.account));
  NickNameLabel->setText(player.nick);
  TeamAttackLabel->setText(player.nbTeamAttack().ToDisplay());
  SecondLabel->setText(FormatNumber(player.TotalScore, "N0"));
  // A reused row may still be marked from the last selection.
  ShowSelect(false);
}

// The player's own row is filled without a callback, so a click on it does nothing.
void QX_InfinityDGRankList_tem::OnClick_Select() {
  if (_clickCallback) _clickCallback(_rankOrder);
}

// The costume's picture goes before the hero's own. With neither row in the tables the icon is
// hidden, and past that return at least one pointer is set.
void QX_InfinityDGRankUnitList_tem::SetData(const InfinityRanking::CharacterInfo& hero) {
  auto* costume = SheetList::Inst->dic_Costume->TryGetValue(hero.costume);
  auto* row = SheetList::Inst->dic_Character->TryGetValue(hero.idx);
  node().setActive(costume || row);
  if (!costume && !row) return;
  MyExtensions::SetNewImg(*UnitIcon, "Atlas/Portrait01/Face01",
                          costume ? costume->CharacterIcon : row->CharacterIcon_s);
  // Set for the living too, since the icon may have shown a dead hero before.
  UnitIcon->setAlpha(hero.isAlive ? 1 : 0.4f);
}

// --- the panel -------------------------------------------------------------------------------------------------------

void QX_InfinityDGRankingPanel::InitChild(const PanelData&) {
  if (!Account::isSetInst()) return;
  std::int64_t now = TimeControl::Secs();
  // Asked at 1000, an opening at 1180 still draws the old list and one at 1181 asks again. The
  // second condition covers a clock that was set back: without it, a time in the future would
  // block questions until it had passed.
  if (_rankRefreshTime + untilAskedAgain >= now && _rankRefreshTime <= now) return RefreshUIMenuAll();
  // Noted before the answer comes, so that opening the panel again meanwhile does not ask twice.
  _rankRefreshTime = now;
  SmallConnectPanel::ShowSmallConnectingPanel();
  Account::Inst->InfinityDG->ranking->GetIn20RankingData([self = Ref(this)] {
    // Comes before the check of the handle: the connecting panel must go away even when this panel
    // is already gone.
    SmallConnectPanel::EndSmallConnectingPanel();
    if (!self) return;
    // With an empty list the wait is dropped, and the next opening asks at once.
    if (Account::isSetInst() && Account::Inst->InfinityDG->ranking->In20RankingData.empty())
      self->_rankRefreshTime = 0;  // nobody has answered
    if (self->IsOpen()) self->RefreshUIMenuAll();
  });
}

void QX_InfinityDGRankingPanel::RefreshUIMenuAll() {
  const auto& best = Account::Inst->InfinityDG->ranking->In20RankingData;
  // Runs over the longer of the two, to make missing rows and hide spare ones: after 20 players, a
  // list of 12 hides the last eight.
  for (std::size_t i = 0; i < std::max(best.size(), _uiScrollList.size()); i++) {
    if (i == _uiScrollList.size()) {
      Node* made =
          world().part<Templates>().make("UI/InfinityDungeon/SubModule/Item_InfinityDGRank", &ScrollGrid->node());
      // A row that could not be made still takes its slot as null. Row i thus stays player i, and
      // the loop can go on.
      _uiScrollList.emplace_back(made ? made->get<QX_InfinityDGRankList_tem>() : nullptr);
    }
    if (!_uiScrollList[i]) continue;
    _uiScrollList[i]->node().setActive(i < best.size());
    if (i < best.size())
      _uiScrollList[i]->SetData(int(i) + 1, best[i], [this](int order) { OnCallbackSelectRank(order); });
  }
  // The rows get their positions first; the scroll view then measures them anew and goes back to
  // the top.
  ScrollGrid->arrange();
  ScrollView->invalidateBounds();
  ScrollView->resetPosition();
  NobodyLabel->setActive(best.empty());
  ShowMyRank();
  NextReward->Show();
  SelectNickLabel->setText("");
  // Needed for an empty list, where the selection below returns before it touches the heroes.
  for (auto& unit : _uiUnitScrollList)
    if (unit) unit->node().setActive(false);
  OnCallbackSelectRank(1);
}

// Both -1, not told yet, and 0, without a place, hide the row and its decoration.
void QX_InfinityDGRankingPanel::ShowMyRank() {
  const InfinityRanking& ranking = *Account::Inst->InfinityDG->ranking;
  bool isRanked = ranking.myRank() >= 1;
  MyRank->node().setActive(isRanked);
  MyRankDecoObj->setActive(isRanked);
  if (!isRanked) return;
  MyRank->SetData(ranking.myRank(), ranking.cur);
  MyRankPercLabel->setText(ShareText(ranking.myRank(), ranking.totalRankingCount()));
}

std::string QX_InfinityDGRankingPanel::ShareText(int rank, int total) {
  auto rewards = SheetList::Inst->dic_InfDungeonRakingReward->Values();
  return PlaceText(rank, RaidRewardStatus::ShareOf(rewards, rank, total));
}

// The marks are set before the range check, so an order outside the list clears them all and
// leaves the heroes as they are.
void QX_InfinityDGRankingPanel::OnCallbackSelectRank(int order) {
  const auto& best = Account::Inst->InfinityDG->ranking->In20RankingData;
  for (std::size_t i = 0; i < best.size() && i < _uiScrollList.size(); i++)
    if (_uiScrollList[i]) _uiScrollList[i]->ShowSelect(int(i) + 1 == order);
  if (order < 1 || order > int(best.size())) return;
  const auto& player = best[std::size_t(order) - 1];
  SelectNickLabel->setText(fmt::format("{}{} / {}", LocalizationUI::GetUiText(Excel::LanguageEnum::UI_Character_004),
                                       player.currentLv, player.nick));
  auto heroes = player.Characters();
  // The living come first, each group in its old order. Characters() returns its own list, so the
  // ranking stays as it was.
  std::ranges::stable_partition(heroes, &InfinityRanking::CharacterInfo::isAlive);
  for (std::size_t i = 0; i < std::max(heroes.size(), _uiUnitScrollList.size()); i++) {
    if (i == _uiUnitScrollList.size()) {
      Node* made = world().part<Templates>().make("UI/InfinityDungeon/SubModule/Item_InfinityDGRankUnit",
                                                  &UnitScrollGrid->node());
      _uiUnitScrollList.emplace_back(made ? made->get<QX_InfinityDGRankUnitList_tem>() : nullptr);
    }
    if (!_uiUnitScrollList[i]) continue;
    // Hidden or shown before SetData, which may still hide an icon that has no picture.
    _uiUnitScrollList[i]->node().setActive(i < heroes.size());
    if (i < heroes.size()) _uiUnitScrollList[i]->SetData(heroes[i]);
  }
  UnitScrollGrid->arrange();
  UnitScrollView->invalidateBounds();
  UnitScrollView->resetPosition();
}

void QX_InfinityDGRankingPanel::OnClick_RewardInfo() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_InfinityDGRewardPanel); }

// The base class handles the button only when the lobby's Leave() returns false.
bool QX_InfinityDGRankingPanel::BackButtonControl() {
  return QX_InfinityDGLobbyPanel::Leave() || BasePanel::BackButtonControl();
}
