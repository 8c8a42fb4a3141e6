/*
 * Declares the page of the player's own guild and the rows of its list. Show and Renew both end in
 * RefreshActiveStory, which fills the rows from the guild's stories by the current filter. The
 * click handlers either change that filter, open another screen or start a task that waits for the
 * cloud.
 */
#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildScreens.h"
#include "game/guild/join/GuildCard.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A line of the guild's news.
class QX_GuildOurInfo_tem : public Component {
 public:
  // Takes the finished text; the story itself gives the time and whether colours in the text
  // count.
  void SetItem(const GuildControl::ActiveStory& story, const std::string& text);

 private:
  LINK(Label, MessageLabel);
};

/// The player's own guild, and what has happened there.
class QX_GuildOurInfo : public GuildPage {
 public:
  TabItemList Tab() const override { return TabItemList::Guild_Tribe; }
  void Show() override;
  // Leaves the filter and the tooltip as they are, unlike Show.
  void Renew() override;
  // Also puts the guild's stories in order of time and sets the unread dot.
  void RefreshActiveStory();

  void SwitchMessageType();
  void OnClick_MessageInput();
  void OnClick_GuildLeave();
  void OnClick_ChangeFlag();
  void OnClick_Manager();
  // Show closes it again, so the page opens without it.
  void OnClickTooltipBtn() { tooltip->setActive(!tooltip->activeSelf()); }
  void OnEventGuildRaidMove();
  CLICK(QX_GuildOurInfo, SwitchMessageType);
  CLICK(QX_GuildOurInfo, OnClick_MessageInput);
  CLICK(QX_GuildOurInfo, OnClick_GuildLeave);
  CLICK(QX_GuildOurInfo, OnClick_ChangeFlag);
  CLICK(QX_GuildOurInfo, OnClick_Manager);
  CLICK(QX_GuildOurInfo, OnClickTooltipBtn);

  void update() override;
  void destroyed() override { rows.Clear(); }

 private:
  engine::Task<> OnMessageInput(std::string message);
  engine::Task<> OnGuildLeaveConfirm();
  void ShowFilter();
  void MarkUnread();

  LINK(GuildCard, card);
  LINK(Grid, GridObj);
  LINK(ScrollView, scrollView);
  LINK(QX_GuildOurInfo_tem, OriginItem);
  LINK(Node, NothingHere);
  LINK(Node, tooltip);
  LINK(Node, managementObj);  ///< what only the master may do
  LINK(ConfirmBtnControl, GuildRaidBtn);
  LINK(Node, OBJ_RaidCount);  ///< so many wins still count today
  LINK(Label, LB_RaidCount);
  LINK(Label, LB_Activity);
  LINK(Node, unreadDot);  ///< another member has written since the player last read
  LINK(Sprite, ActivityBtnSprite);
  // The button is blue while messages show and yellow while the news does.
  SETTING(std::string, OnBlue, "But_B_B");
  SETTING(std::string, OnYellow, "But_B_YY");
  GuildRows<QX_GuildOurInfo_tem> rows;
  bool _isShowActiveStoryMessage = false;  // else the news
};
