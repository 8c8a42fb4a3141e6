/*
 * Loads the guild's data, decides which tabs the player gets and shows the pages of the chosen
 * one. Opening the screen, or a Refresh_Guild_Panel event, starts CheckUserGuildInfo, which waits
 * for LoadAll and then calls ShowTabs. ShowTabs picks no page itself: it sends GAMEINFO_TAP, and
 * ChildHandleGameEvent answers that as it would a tap of the player. TabItem is static, and also
 * tells where to return when the shop closes.
 */
#include "game/guild/home/QX_GuildPanel.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/Game.h"
#include "game/core/events/GameEventSubject.h"
#include "game/guild/GuildControl.h"
#include "game/guildraid/GuildRaidControl.h"
#include "game/guildraid/result/QX_GuildAchieve.h"
#include "game/hud/ranking/QX_ScenarioRanking.h"
#include "game/ui/UICtrl.h"
#include "game/ui/screens/QX_Cartoon.h"

REGISTER_COMPONENT(QX_GuildPanel);

using enum TabItemList;
using enum GameEventType;

namespace {

FORGET([] { QX_GuildPanel::TabItem = NONE; });

// The order here is the order of the tabs, and the first one offered opens by itself: Guild_Tribe
// for a regular member, Guild_Make for others, as long as they have a page.
constexpr TabItemList ofMembers[] = {Guild_Tribe,   Guild_Mission, Guild_Support,
                                     Guild_Passive, Guild_Ranking, Guild_Shop},
                      ofOthers[] = {Guild_Make, Guild_Ranking, Guild_Shop};

}  // namespace

QX_GuildPanel::QX_GuildPanel() { EventTypeList = {GAMEINFO_TAP, Refresh_Guild_Panel, Confirm_Guild_Flag}; }

void QX_GuildPanel::InitChild(const PanelData&) {
  if (!Account::isSetInst()) return;
  priceAssetList->AddReward({REWARD_TYPE::DIAMOND});
  if (pages.empty()) pages = node().findAll<GuildPage>();
  for (auto& page : pages) page->node().setActive(false);
  GuildPage::Openings++;
  CheckUserGuildInfo().forget();
  QX_Cartoon::ViewCartoon(QX_Cartoon::CartoonList::GuildCartton);
}

// --- looking ---------------------------------------------------------------------------------------------------------

engine::Task<int> QX_GuildPanel::LoadAll() {
  // Taken once, so that the awaited steps work on one account. The guild info comes first because
  // IsMembershipRegular is asked right after it; its outcome alone is returned.
  auto account = Account::Inst;
  GuildControl& guild = *account->Guild;
  int outcome = co_await guild.DBGetDataGuildMyGuildInfo(false);
  if (guild.IsMembershipRegular()) co_await guild.DBGetDataGuildPassiveSkill();
  co_await guild.DBGetDataGuildActiveStory();
  co_await guild.DBUpdateDataGuildMissionParameter();
  co_await guild.raid->DBGetData_GuildRaid_MemberLogs();
  co_await guild.raid->DBGetData_GuildRaid_AreaGuildList();
  QX_ScenarioRanking::OnRankUserStageList({});
  if (!guild.IsMembershipRegular()) co_await guild.DBGetDataGuildTotalList();
  co_return outcome;
}

engine::Task<> QX_GuildPanel::CheckUserGuildInfo() {
  Ref<QX_GuildPanel> self(this);
  int load = ++loads;
  co_await GuildScreens::Ask(LoadAll());
  // A second load may have begun during the wait: with loads at 2, the first one stops here and
  // leaves the tabs to the newer. A failed load still gets this far, and the tabs then follow the
  // membership known by now.
  if (!self || !IsOpen() || load != loads || !Account::isSetInst()) co_return;
  GameEventSubject::SendGameEvent(Refresh_GuildFlag);
  ShowTabs();
  node().find<QX_GuildAchieve>()->ShowWhenDue();
}

void QX_GuildPanel::ShowTabs() {
  auto offer = [&](auto& all) {
    QX_Game_TabList::Tabs tabs;
    // The shop is let through without a GuildPage, which also keeps tabs from being empty when
    // front() is read.
    std::ranges::copy_if(all, std::back_inserter(tabs),
                         [&](TabItemList tab) { return tab == Guild_Shop || PageOf(tab); });
    TabList->SetNewTapList(tabs);
    GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(tabs.front()));
  };
  MyGuild().IsMembershipRegular() ? offer(ofMembers) : offer(ofOthers);
}

// --- pages -----------------------------------------------------------------------------------------------------------

GuildPage* QX_GuildPanel::PageOf(TabItemList tab) const {
  auto found = std::ranges::find_if(pages, [&](auto& page) { return page->Tab() == tab; });
  return found == pages.end() ? nullptr : found->get();
}

void QX_GuildPanel::ChildHandleGameEvent(GameEvent& ge) {
  if (!Account::isSetInst()) return;
  if (ge == Refresh_Guild_Panel) {
    CheckUserGuildInfo().forget();
  } else if (ge == Confirm_Guild_Flag) {
    // OnClickShop hides the pages but leaves TabItem as it was, so a matching tab doesn't prove
    // that the page shows.
    for (auto& page : pages)
      if (page->Tab() == TabItem && page->node().active()) page->Renew();
  } else if (!UICtrl::Inst->IsActivePanel(UI_PANEL::QX_GuildShop)) {  // the shop has tabs of its own
    TabItemList tab{ge.ReadInt()};
    if (tab == Guild_Shop) return OnClickShop();
    if (!PageOf(tab)) return;
    ShowPage(tab);
    LookAgain().forget();
  }
}

/// Who has been put out of his guild hears of it when he next touches anything here.
engine::Task<> QX_GuildPanel::LookAgain() {
  auto account = Account::Inst;
  try {
    co_await account->Guild->DBGetDataGuildMyGuildInfo(false);
  } catch (const std::exception& error) {
    log::warning("nobody knows whether the player still has a guild: {}", error.what());
  }
  // Runs after a failed request too, and then goes by what was known before.
  GuildScreens::TellLoss();
}

/// Several pages may share a tab, side by side.
void QX_GuildPanel::ShowPage(TabItemList tab) {
  TabItem = tab;
  // All pages are switched before the first Show(), so a page never fills itself while those of
  // the old tab are still up.
  for (auto& page : pages) page->node().setActive(page->Tab() == tab);
  for (auto& page : pages)
    if (page->Tab() == tab) page->Show();
  GameEventSubject::SendGameEvent(REFRESH_TABITEM_NOTI);
}

void QX_GuildPanel::OnClickShop() {
  for (auto& page : pages) page->node().setActive(false);
  BasePanel* shop = UICtrl::Inst->ShowPanel(UI_PANEL::QX_GuildShop);
  if (!shop) return;
  shop->onFinshed = [] { GameEventSubject::SendGameEvent(GAMEINFO_TAP, int(TabItem)); };
}
