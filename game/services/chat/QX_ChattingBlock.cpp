/*
 * Fills a popup at a row of the chat with the face, rank and name of a message's writer, and hides
 * him when the player agrees. SetChattingBlock has to come before Onclick_Block, since it notes
 * both the id to block and what the list of hidden players will show of him. A release of a finger
 * in a later frame than the opening closes the popup through update.
 */
#include "game/services/chat/QX_ChattingBlock.h"

#include <charconv>

#include "game/account/Account.h"
#include "game/core/MyExtensions.h"
#include "game/core/SaveNow.h"
#include "game/services/chat/ChattingControl.h"
#include "game/services/chat/ChattingMessage.h"
#include "game/services/chat/QX_ChattingBlock_List.h"

REGISTER_COMPONENT(QX_ChattingBlock);

void AnchorTo(Widget& widget, Node& target) {
  auto to = [&](float side) {
    engine::Anchor anchor;
    anchor.on = true;
    anchor.target = &target;
    anchor.relative = side;
    return anchor;
  };
  // Each pair of sides gets 0 and 1, the two ends of the target along one axis, so the widget
  // covers it whole.
  widget.anchors() = {to(0), to(1), to(0), to(1)};
  widget.applyAnchors();
}

void QX_ChattingBlock::InitChild(const PanelData&) { openedAt = world().time().frame; }

void QX_ChattingBlock::SetChattingBlock(const cloud::ChatMessage& chattingInfo, Vec3 position, Node& scrollPanel,
                                        const Label& rank) {
  AddNewChattingUid = chattingInfo.sender.id;
  AnchorTo(*BlockWidget, scrollPanel);
  AnchorTF->setWorldPosition(position);
  LB_Lv->setText(rank.text());
  LB_Lv->setColor(rank.color());
  LB_ID->setText(chattingInfo.sender.nickname);
  // The popup serves one writer after another: what this message does not tell must not remain
  // from the last one.
  shown = {};
  int icon, language;
  ChattingMessage::Message(chattingInfo, shown.ranking, icon, shown.tribeName, language);
  shown.account = chattingInfo.sender.id;
  shown.nick = chattingInfo.sender.nickname;
  const std::string& profile = chattingInfo.sender.profile;
  // A profile that is no number leaves iconNum at its default, since from_chars writes nothing
  // when it fails.
  std::from_chars(profile.data(), profile.data() + profile.size(), shown.iconNum);
  MyExtensions::GetAccountIcon(*Image, shown.iconNum);
}

void QX_ChattingBlock::Onclick_Block() {
  if (ChattingMessage::IsOperator(AddNewChattingUid) || !Account::isSetInst()) return;
  // Comes before the removal of his messages: that is told no id, so it can know of him only from
  // what is stored here.
  Account::Inst->Chatting->BlockUserAddNew(AddNewChattingUid);
  QX_ChattingBlock_List_item::Remember(shown);
  RemoveBlockUserChatting();
  EndPanel();
  SaveNowAndRank();
}

void QX_ChattingBlock::RemoveBlockUserChatting() { ChattingControl::RemoveMessagesOfBlocked(); }

void QX_ChattingBlock::update() {
  if (!IsOpen() || world().time().frame == openedAt) return;
  for (auto& event : world().input().events)
    if (event.kind == InputEvent::Kind::release) return EndPanel();
}
