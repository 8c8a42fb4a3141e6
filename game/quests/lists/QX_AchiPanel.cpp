/*
 * Gathers one tab from each list its node holds, picks the tab to show first and announces it by
 * GAMEINFO_TAP, the same event from which the panel later learns which tab is chosen.
 */
#include "game/quests/lists/QX_AchiPanel.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/quests/GuideQuestControl.h"
#include "game/quests/guide/GuideMove.h"
#include "game/ui/lists/QX_TapItemScroll.h"

REGISTER_COMPONENT(QX_AchiPanel);

using enum TabItemList;

void QX_AchiPanel::InitChild(const PanelData& data) {
  if (!Account::isSetInst()) return;
  auto lists = node().findAll<TapItemScroll>();
  QX_Game_TabList::Tabs tabs;
  for (auto& list : lists) tabs.push_back(list->SelectTap());
  auto asked = data.Get<TabItemList>(0, Reward_PostOffice);
  // A tab whose list the template lacks falls back to Reward_PostOffice.
  lastSelectTap = TapItemScroll::Contains(tabs, asked) ? asked : Reward_PostOffice;
  TabList->SetNewTapList(tabs);
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_TAP, int(lastSelectTap));

  Account::Inst->GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_026, 1, 0);
  TellGuide(GuideMove::AchiPanel);
}
