#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildScreens.h"

/// A member, or an applicant.
class QX_GuildOurMember_tem : public Component {
 public:
  /// `isManaged`: the master may decide about him here.
  void SetItem(const GuildControl::GuildInfo::MemberInfo& member, bool isLeaderSlot, bool isManaged);

  void ShowApproveBlock();
  void OnClick_Remove();
  CLICK(QX_GuildOurMember_tem, ShowApproveBlock);
  CLICK(QX_GuildOurMember_tem, OnClick_Remove);

 private:
  static engine::Task<> OnConfirmRemove(std::string user);

  LINK(Sprite, MainSprite);
  LINK(Node, ClassLeader);
  LINK(Node, ClassNomal);
  LINK(Label, NicknameLabel);
  LINK(Label, StageRankLabel);
  LINK(Label, LastConnection);
  LINK(Node, RemoveButton);
  LINK(Node, ApproveButton);  ///< says that a tap on the row decides
  LINK(Node, RaidFlags);      ///< one for each of today's wins in the guild raid
  LINKS(Sprite, Icon_RaidFlag);
  SETTING(Color, MemberColor, Color::white());
  SETTING(Color, MyslotColor, Color::white());
  GuildControl::GuildInfo::MemberInfo member_;
  bool isApprove = false;
};

/// Those who belong to the guild; its master also sees who waits, and sends members away.
class QX_GuildOurMember : public GuildPage {
 public:
  TabItemList Tab() const override { return TabItemList::Guild_Tribe; }
  void Show() override { Choose(GuildControl::EMember, false); }
  void Renew() override { RefreshScrollList(); }

  void OnClick_ShowMemberList() { Choose(GuildControl::EMember, false); }
  void OnClick_ShowApproveList() { Choose(GuildControl::EWaiting, true); }
  void OnClick_ShowManagerment() { Choose(GuildControl::EMember, true); }
  CLICK(QX_GuildOurMember, OnClick_ShowMemberList);
  CLICK(QX_GuildOurMember, OnClick_ShowApproveList);
  CLICK(QX_GuildOurMember, OnClick_ShowManagerment);

  void destroyed() override { rows.Clear(); }

 private:
  void Choose(int listType, bool isManaging);
  void RefreshScrollList();

  LINK(Grid, GridObj);
  LINK(ScrollView, scrollView);
  LINK(QX_GuildOurMember_tem, OriginItem);
  LINK(Node, NothingHere);
  LINK(Node, masterMenu);  ///< the choices that are the master's
  LINK(Node, waitingNoti);
  LINK(Sprite, membersBtn);
  LINK(Sprite, waitingBtn);
  LINK(Sprite, manageBtn);
  SETTING(std::string, chosenPicture, "But_Small_Y");
  SETTING(std::string, otherPicture, "But_Small_B");
  GuildRows<QX_GuildOurMember_tem> rows;
  int _showListType = GuildControl::EMember;
  bool _showManagerMenu = false;
};
