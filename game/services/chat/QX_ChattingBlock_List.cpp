/*
 * Lists the hidden players in rows that are kept and filled again at the next opening. A row takes
 * what it shows from the loaded ranking, or else from a cache that the rows share, or else it asks
 * the server and fills itself when the answer has come. Showing a player again takes his id off
 * the account's list, switches his row off, closes the gap and saves.
 */
#include "game/services/chat/QX_ChattingBlock_List.h"

#include <algorithm>
#include <atomic>
#include <map>

#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/MyExtensions.h"
#include "game/core/SaveNow.h"
#include "game/hud/ranking/QX_ScenarioRanking.h"
#include "game/services/chat/ChattingControl.h"
#include "game/services/chat/QX_ChattingBlock.h"
#include "game/services/chat/QX_ChattingItem.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_ChattingBlock_List);
REGISTER_COMPONENT(QX_ChattingBlock_List_item);

static std::map<std::string, StageRanking> cached;  // what is known about blocked players
FORGET([] { cached.clear(); });

// Replaces an older entry, whereas an answer of the server is added only where there is none: what
// his message told is not pushed aside by it.
void QX_ChattingBlock_List_item::Remember(const StageRanking& blocked) { cached[blocked.account] = blocked; }

static std::string NameOf(const StageRanking& player) {
  return player.nick.empty() ? LocalizationUI::GetUiText(Excel::LanguageEnum::UI_ETC_103) : player.nick;
}

// --- the list --------------------------------------------------------------------------------------------------------

void QX_ChattingBlock_List::InitChild(const PanelData& data) {
  if (auto target = data.Get<Ref<Node>>(0)) AnchorTo(*BlockWidget, *target);
  // The row that the others are copied from; it never shows a player itself.
  origin->node().setActive(false);
  std::size_t used = 0;
  if (Account::Inst) {
    auto known = QX_ScenarioRanking::StageRankings;
    for (const std::string& uid : Account::Inst->Chatting->BlockUserEnumerator()) {
      // Rows are copied only when there are too few. With 3 rows from before and 5 ids, two are
      // made; with 2 ids at the next opening, the loop below switches the other three off.
      if (used == item.size()) {
        Node* made = world().part<Templates>().copy(origin->node(), &GridView->node());
        item.emplace_back(made->get<QX_ChattingBlock_List_item>());
      }
      QX_ChattingBlock_List_item& row = *item[used++];
      const StageRanking* found = nullptr;
      if (known)
        if (auto at = std::ranges::find(*known, uid, &StageRanking::account); at != known->end()) found = &*at;
      // The ranking goes before the cache, which is looked at only by the overload that takes an
      // id.
      found ? row.SetBlockItem(*found, *this) : row.SetBlockItem(uid, *this);
    }
  }
  for (std::size_t i = used; i < item.size(); i++) item[i]->node().setActive(false);
  Reposition();
  start(RepositionLater());
}

Routine QX_ChattingBlock_List::RepositionLater() {
  co_await seconds(0.1);
  Reposition();
}

void QX_ChattingBlock_List::Reposition() {
  // The grid goes first, since the bounds of the scroll view follow from where the rows lie.
  GridView->arrange();
  scrollView->invalidateBounds();
  scrollView->resetPosition();
  // Also true when there are no rows at all.
  NobodyLabel->setActive(std::ranges::none_of(item, [](auto& row) { return row->node().activeSelf(); }));
}

// --- a row -----------------------------------------------------------------------------------------------------------

void QX_ChattingBlock_List_item::SetBlockItem(std::string uid, QX_ChattingBlock_List& parent) {
  if (auto found = cached.find(uid); found != cached.end()) return SetBlockItem(found->second, parent);
  // A row that is used again may still be waiting for the answer about its former player.
  fetching.stop();
  Parent = &parent;
  blockedUid = uid;
  node().setActive(true);
  iconSprite->setPicture("");
  NickNameLabel->setText("...");
  RankingLabel->setText("?");
  // A rank of 10000 takes the last of three list colours until the real one is known.
  QX_ChattingItem::SetRankColor(*RankingLabel, 10000);
  fetching = start(GetBlockListData(std::move(uid)));
}

Routine QX_ChattingBlock_List_item::GetBlockListData(std::string uid) {
  struct Answer {
    std::atomic<bool> arrived = false;  // raised last, by the thread that brings the text
    std::string text;
  };
  // Shared by the routine and the callback, so the text has a place to go even if the routine was
  // stopped before the answer came.
  auto answer = std::make_shared<Answer>();
  GameManager::Inst->serverConnect->ServerConnectData("SCRGetMy", toJson(Map{{"account", uid}}),
                                                      [answer](bool, std::string text) {
                                                        answer->text = std::move(text);
                                                        // Release here and acquire in the loop below make
                                                        // sure that whoever sees the flag also sees the
                                                        // whole text.
                                                        answer->arrived.store(true, std::memory_order_release);
                                                      });
  while (!answer->arrived.load(std::memory_order_acquire)) co_await nextFrame();
  if (blockedUid != uid) co_return;  // the row has been given to somebody else
  auto found = StageRanking::Of(answer->text);
  if (!found) {
    NickNameLabel->setText(NameOf({}));  // he can be shown again all the same
    co_return;
  }
  cached.try_emplace(uid, *found);
  if (Parent) SetBlockItem(*found, *Parent);
}

// Does not stop a running request, for GetBlockListData calls it from within one. An answer about
// a former player is dropped there by comparing blockedUid.
void QX_ChattingBlock_List_item::SetBlockItem(const StageRanking& ranking, QX_ChattingBlock_List& parent) {
  Parent = &parent;
  blockedUid = ranking.account;
  node().setActive(true);
  MyExtensions::GetAccountIcon(*iconSprite, ranking.iconNum);
  NickNameLabel->setText(NameOf(ranking));
  RankingLabel->setText(QX_ChattingItem::AddOrdinal(ranking.ranking));
  QX_ChattingItem::SetRankColor(*RankingLabel, ranking.ranking);
}

void QX_ChattingBlock_List_item::OnclickDelete() {
  if (!Account::isSetInst()) return;
  // A late answer would go through SetBlockItem and switch the row on again.
  fetching.stop();
  Account::Inst->Chatting->BlockUserRemove(blockedUid);
  node().setActive(false);
  // Has to follow the switching off, since the label for an empty list depends on which rows are
  // still active.
  if (Parent) Parent->Reposition();
  SaveNowAndRank();
}
