#pragma once
#include "engine/widgets/Label.h"
#include "game/guild/GuildControl.h"
#include "game/ui/BasePanel.h"

/// At an applicant: the master lets him in, or not. The next release of a finger closes it, wherever that is; what it
/// has pressed is done all the same.
class QX_GuildJoinBlock : public BasePanel {
 public:
  void SetBlock(const std::string& ranking, const Node& at, const GuildControl::GuildInfo::MemberInfo& applicant);
  void OnClick_Approve();
  void OnClick_Remove();
  CLICK(QX_GuildJoinBlock, OnClick_Approve);
  CLICK(QX_GuildJoinBlock, OnClick_Remove);

  void InitChild(const PanelData& data) override;
  void update() override;

 private:
  static engine::Task<> Decide(std::string user, bool lets);

  LINK(Node, AnchorTF);
  LINK(Label, LB_Lv);
  LINK(Label, LB_Id);
  std::string user;
  std::uint64_t openedAt = 0;  // the frame: its own release is not the one that closes it
};
