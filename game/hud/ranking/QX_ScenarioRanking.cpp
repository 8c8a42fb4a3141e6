/*
 * Fetches two rankings, keeps them for a while and shows one of them in a tab. Refresh decides
 * whether a kept list will do or a Fetch must begin; Fetch waits frame by frame for the answer,
 * sorts it, adds the player's own entry and puts the finished list into the static members. The
 * tab draws from those members alone, and only when a callback says so. Since a fetch may end long
 * after the tab was closed or switched, the callback looks up the tab on the screen anew.
 */
#include "game/hud/ranking/QX_ScenarioRanking.h"

#include <algorithm>
#include <atomic>

#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/AccountLevel.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/SmallConnectPanel.h"

REGISTER_COMPONENT(QX_RankingScroll);
REGISTER_COMPONENT(QX_ScenarioRanking);

// --- both lists ------------------------------------------------------------------------------------------------------

namespace {

/// One of the two lists: where it comes from, and how old it is.
struct Source {
  // References to the static members of the class, so whatever is written through a Source is at
  // once what everybody else reads.
  QX_ScenarioRanking::Rankings& list;
  std::optional<StageRanking>& mine;
  std::int64_t seconds;  ///< for which an answer lasts
  void (RedisServerConnect::*ask)(std::string_view, std::string, RedisServerConnect::Completion);
  // Functions rather than values, because the player is not known yet when these objects are
  // built.
  const std::string& (*myId)();
  bool (*hasMine)();  ///< whether the player can be on it

  std::string player{};      ///< who has asked
  RoutineHandle fetching{};  ///< none when a restart of the game has cut it off
  bool isAnswered = false;
  std::int64_t last = 0;

  // A running fetch counts as fresh too, so asking in each frame starts just one. With 600 seconds
  // and last at 1000, 1599 is still fresh and 1600 is not. Unanswered and without a routine, it is
  // stale whatever the time.
  bool IsFresh() const { return (isAnswered || fetching) && TimeControl::Secs() - last < seconds; }
  void Forget() { list = nullptr, mine.reset(), player.clear(), isAnswered = false, last = 0; }
};

using Tab = QX_ScenarioRanking;
Source local{Tab::StageRankings,
             Tab::myRankingData,
             600,
             &RedisServerConnect::ServerConnectData,
             []() -> const std::string& { return FirebaseManager::Inst->UserUid(); },
             [] { return true; }};
Source unified{Tab::UnifyStageRankings,
               Tab::myUnifyRankingData,
               700,
               &RedisServerConnect::UnifyRankServerConnectData,
               []() -> const std::string& { return Account::Inst->UID(); },
               [] { return Account::Inst->IsUnifyRankActivation(); }};

/// The tab on the screen: it hears the end of a fetch, whichever look began that.
Ref<QX_ScenarioRanking> shown;

FORGET([] { local.Forget(), unified.Forget(), shown = nullptr; });

struct Answer {
  std::atomic<bool> arrived = false;  // raised last, by the thread that brings the rest
  bool success = false;
  std::string text;
};

std::shared_ptr<Answer> Ask(const Source& source, std::string_view command, std::string body) {
  // Shared with the callback, so an answer that comes after the waiting routine was stopped still
  // has somewhere to go.
  auto answer = std::make_shared<Answer>();
  (GameManager::Inst->serverConnect.get()->*source.ask)(command, std::move(body),
                                                        [answer](bool success, std::string text) {
                                                          answer->success = success, answer->text = std::move(text);
                                                          // The release pairs with the acquire in IsThere:
                                                          // whoever sees the flag also sees success and text.
                                                          answer->arrived.store(true, std::memory_order_release);
                                                        });
  return answer;
}

bool IsThere(const Answer& answer) { return answer.arrived.load(std::memory_order_acquire); }

/// Whatever places the server sent. Equal players keep their order, or they would change places at each look.
void Sort(std::vector<StageRanking>& list) {
  std::ranges::stable_sort(list, [](const StageRanking& a, const StageRanking& b) {
    // NowMax decides, and StageTry only between equals: 500 with 7 stands before 500 with 3, and
    // both behind 501 with 0.
    return std::pair(a.NowMax, a.StageTry) > std::pair(b.NowMax, b.StageTry);
  });
  for (std::size_t i = 0; i < list.size(); i++) list[i].ranking = i + 1;
}

// The result points into the list and lasts only as long as that does.
const StageRanking* Find(const QX_ScenarioRanking::Rankings& list, std::string_view account) {
  if (!list) return nullptr;
  auto found = std::ranges::find(*list, account, &StageRanking::account);
  return found == list->end() ? nullptr : &*found;
}

Routine Fetch(Source& source, std::function<void()> EndAction) {
  SmallConnectPanel::ShowSmallConnectingPanel();
  auto answer = Ask(source, "SCRGet", "");
  while (!IsThere(*answer)) co_await nextFrame();
  // Set again on arrival, so the time an answer lasts does not include the time it took.
  source.last = TimeControl::Secs();
  SmallConnectPanel::EndSmallConnectingPanel();

  std::vector<StageRanking> list;
  if (answer->success) {
    // Text that cannot be decoded leaves an empty list, like a failed request.
    list = NJson::Decode<std::vector<StageRanking>>(answer->text).value_or(std::vector<StageRanking>());
    Sort(list);
    // The account is tested first, because hasMine of the unified list reads it.
    if (Account::isSetInst() && source.hasMine()) {
      std::string id = source.myId();
      auto found = std::ranges::find(list, id, &StageRanking::account);
      if (found != list.end()) {
        source.mine = *found;
      } else {
        // The list sent may end before the player's place, so he is asked for separately.
        answer = Ask(source, "SCRGetMy", toJson(Map{{"account", id}}));
        while (!IsThere(*answer)) co_await nextFrame();
        if (auto mine = StageRanking::Of(answer->text)) {
          // Added after Sort, which would overwrite the place from the server: number 150 may
          // stand as the 101st entry.
          list.push_back(*mine);
          source.mine = std::move(mine);
        }
      }
    }
  }
  // Replaced as a whole and never changed afterwards, so whoever still holds the old list can read
  // on. After a failure it is empty but not null, which tells "nobody" from "not yet answered".
  source.list = std::make_shared<const std::vector<StageRanking>>(std::move(list));
  source.isAnswered = true;
  // Comes last, as the callback draws from the list just stored.
  if (EndAction) EndAction();
}

void Refresh(Source& source, std::function<void()> EndAction) {
  if (!GameManager::Inst) return;  // nobody is signed in yet
  const FirebaseManager* cloud = FirebaseManager::Inst.get();
  if (std::string player = cloud && cloud->user ? cloud->UserUid() : ""; player != source.player) {
    source.Forget();  // nobody has the place of the player before him
    source.player = std::move(player);
  }
  if (source.IsFresh()) {
    // Also runs while a fetch is still under way, when the list may be null. That fetch keeps the
    // callback it was started with, which is why the tab's callback goes by shown.
    if (EndAction) EndAction();
    return;
  }
  source.isAnswered = false;
  // Must be set here already, or the running fetch would look stale in the next frame and be
  // started again.
  source.last = TimeControl::Secs();
  source.fetching = GameManager::Inst->start(Fetch(source, std::move(EndAction)));
}

std::string Nick() { return Account::isSetInst() ? Account::Inst->accountLV->Nick : ""; }

}  // namespace

void QX_ScenarioRanking::OnRankUserStageList(std::function<void()> EndAction) { Refresh(local, std::move(EndAction)); }
void QX_ScenarioRanking::OnUnifyRankUserStageList(std::function<void()> EndAction) {
  Refresh(unified, std::move(EndAction));
}

// --- the tab ---------------------------------------------------------------------------------------------------------

void QX_ScenarioRanking::ChildUpdateAllInfo() {
  GoUnifyRankingToggle->setActive(false);
  RankingList_Title01->setText(LocalizationUI::GetUiText("UI_ETC_313"));
  RankingList_Title02->setText(LocalizationUI::GetUiText("UI_ETC_315"));
}

int QX_ScenarioRanking::MaxItemCount() {
  // The player's own entry behind the hundred gets no row here; it shows in setMyRanking.
  return InView() ? int(std::min<std::size_t>(InView()->size(), MaxRanking)) : 0;
}

void QX_ScenarioRanking::SetItem(QX_RankingItemBase& row, int realIndex) {
  // The index must lie below MaxItemCount, which is 0 while there is no list.
  row.SetRankingItem(&(*InView())[std::size_t(realIndex)]);
  row.SetParent(*this);
}

void QX_ScenarioRanking::ClearChild() {
  QX_TapItemScroll::ClearChild();
  // Another tab may have taken over already, and its claim must stay.
  if (shown.get() == this) shown = nullptr;
  content->setActive(false);
}

void QX_ScenarioRanking::SetScrollSetting(bool) { OnClick_LocalRankUserList(); }

void QX_ScenarioRanking::ShowList(bool isLocal) {
  // Has to come first, since it resets shown and hides the content that are both set below.
  ClearChild();
  TopUserInfo->RankingInfoClear();
  setMyRanking->RankingInfoClear(Nick());
  GoUnifyRankingGlobal->setActive(!isLocal);
  GoUnifyRankingLocal->setActive(isLocal);
  isLocalRankUserList = isLocal;
  shown = Ref(this);
  nobodyLabel->setActive(false);
  content->setActive(true);
  // Captures no tab. If the player has closed it or gone to the other list meanwhile, the answer
  // is stored but not drawn.
  auto show = [isLocal] {
    if (shown && shown->isLocalRankUserList == isLocal) shown->SetScrollView();
  };
  // Comes last because a fresh list calls show at once, and show compares isLocalRankUserList.
  Refresh(isLocal ? local : unified, show);
}

void QX_ScenarioRanking::SetScrollView() {
  const StageRanking* mine = nullptr;
  if (isLocalRankUserList) {
    mine = Find(StageRankings, FirebaseManager::Inst->UserUid());
    if (mine) myRankingData = *mine;
  } else if (Account::isSetInst()) {
    mine = Find(UnifyStageRankings, Account::Inst->UID());
  }
  if (mine)
    setMyRanking->SetRankingItem(mine);
  else
    setMyRanking->RankingInfoClear(Nick());
  // An empty or missing list has no front to show.
  if (MaxItemCount() > 0) TopUserInfo->SetRankingItem(&InView()->front());
  nobodyLabel->setActive(InView() && InView()->empty());  // none at all: the answer is on its way
  QX_TapItemScroll::SetScrollView();
}

void QX_ScenarioRanking::OnClickRank(const StageRanking& rank) {
  TopUserInfo->SetRankingItem(&rank);
  // Every row that listens compares this account with its own, so the old mark goes out as the new
  // one appears.
  GameEventSubject::SendGameEvent(GameEventType::Acive_RANKING_SELECT_DETAIL_INFO, rank.account);
}
