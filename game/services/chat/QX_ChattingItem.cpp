/*
 * Turns a chat message into a row. SetChatting takes the message apart and shows either the
 * operator's half or the player's; SetUser adds rank, guild, title and ban, and SetLook the
 * colours and the arrow that tell the player's own messages from others. From then on update keeps
 * the time text current and fills the row again from its own copy when a ban has run out. Ordinals
 * and rank colours serve other lists too; the colours are those of the first row created.
 */
#include "game/services/chat/QX_ChattingItem.h"

#include "engine/templates/Element.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/Game.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/ranking/RankingRow.h"
#include "game/raid/season/firstkill/RaidInfoNotifi.h"
#include "game/services/chat/ChattingControl.h"
#include "game/services/chat/ChattingMessage.h"
#include "game/services/chat/QX_ChattingBlock.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_ChattingItem);

using Text = Excel::LanguageEnum;

// --- ranks -----------------------------------------------------------------------------------------------------------

const Color* RankColors::Of(std::uint64_t ranking) const {
  // The size of the list stands for no colour. Ranks 1 to 3 are coloured elsewhere and 0 is no
  // rank. So 57 takes the first colour, 1000 the second, 1001 the third and 10001 none; a list
  // that is too short for a place gives none either.
  std::size_t place = ranking < 4 || ranking > 10000 ? all.size() : ranking <= 100 ? 0 : ranking <= 1000 ? 1 : 2;
  return place < all.size() ? &all[place] : nullptr;
}

bool readSetting(std::string_view text, RankColors& colors) {
  // Filled apart from the result, so that colors keeps its old value when a word is no colour.
  RankColors read;
  for (std::string_view word : words(text))
    if (!engine::readSetting(word, read.all.emplace_back())) return false;
  colors = std::move(read);
  return true;
}

/// What other lists take over from the first row.
static struct {
  bool RankingLabelColorSet = false;
  Color ST_BaseColor, ST_FirstColor, ST_SecondColor, ST_ThirdColor;
  RankColors ST_ColorList;

  const Color* Of(std::uint64_t ranking) const {
    // Null until a row has been created; SetRankColor then leaves the label as it is.
    if (!RankingLabelColorSet) return nullptr;
    return ranking == 1   ? &ST_FirstColor
           : ranking == 2 ? &ST_SecondColor
           : ranking == 3 ? &ST_ThirdColor
                          : ST_ColorList.Of(ranking);
  }
} rankColors;
FORGET([] { rankColors = {}; });

void QX_ChattingItem::SetRankColor(Label& label, std::uint64_t ranking) {
  if (const Color* color = rankColors.Of(ranking)) label.setColor(*color);
}

std::string QX_ChattingItem::AddOrdinal(std::uint64_t num) {
  if (num == 0) return "";
  // 11, 12 and 13 do not follow their last digit: 21 gives 1 and takes the first text, while 111
  // gives 0 and takes the fourth, like 4 to 9.
  std::uint64_t last = num % 100 >= 11 && num % 100 <= 13 ? 0 : num % 10;
  Text text = last == 1   ? Text::ChatRankingText001
              : last == 2 ? Text::ChatRankingText002
              : last == 3 ? Text::ChatRankingText003
                          : Text::ChatRankingText004;
  return FormatText(LocalizationUI::GetUiText(text), num);
}

// --- the row ---------------------------------------------------------------------------------------------------------

void QX_ChattingItem::created() {
  if (!rankColors.RankingLabelColorSet) rankColors = {true, BaseColor, FirstColor, SecondColor, ThirdColor, ColorList};
}

void QX_ChattingItem::SetChatting(const cloud::ChatMessage& ack, Node& panel) {
  // The row passes its own copy when update fills it again, and then there is nothing to copy.
  if (&ack != &chattingInfo) chattingInfo = ack;
  ScrollPanel = &panel;
  std::uint64_t ranking;
  int icon;
  std::string guild, text = ChattingMessage::Message(chattingInfo, ranking, icon, guild, LanguageIdx);
  Chatting->setText(isFull ? text : Wrapped(text));
  LB_ID->setText(chattingInfo.sender.nickname);
  guildNameLabel->setText("");
  isChattingBlock = false;
  // Has to be set before SetUser, which puts the end of a ban in its place.
  TimeResult = ChattingMessage::Seconds(chattingInfo.createdAt);

  isGM = ChattingMessage::IsOperator(chattingInfo.sender.id);
  NormalUser->setActive(!isGM);
  GmUser->setActive(isGM);
  NottyWarning->setActive(false);
  if (isGM) {
    GMNickName->setText(LocalizationUI::GetUiText(chattingInfo.sender.nickname));  // a text's key in the greeting
    GmImage->setPicture(chattingInfo.sender.profile);
  } else {
    SetUser(ranking, icon, guild);
  }
  LB_Time->setText("");
  // While nobody is logged in, no message counts as the player's own.
  SetLook(FirebaseManager::Inst && FirebaseManager::Inst->user &&
          chattingInfo.sender.id == FirebaseManager::Inst->UserUid());
}

void QX_ChattingItem::SetUser(std::uint64_t ranking, int icon, const std::string& guild) {
  MyExtensions::GetAccountIcon(*Image, icon);
  if (!guild.empty()) guildNameLabel->setText(FormatText(LocalizationUI::GetUiText(Text::Chat_ClanTextLabel), guild));

  const std::string& id = chattingInfo.sender.id;
  const ChattingControl* chat = Account::Inst ? Account::Inst->Chatting.get() : nullptr;
  if (auto end = chat ? chat->BanEnd(id) : std::nullopt) {
    // From here on TimeResult is a time to come and no longer that of writing; update tells the
    // two apart by this flag.
    isChattingBlock = true;
    TimeResult = double(*end);
    NottyWarning->setActive(true);
  }
  std::string title;
  // There is one title at most: that of the player in the raid notification goes before the one
  // that the chat knows for him.
  if (RaidInfoNotifi::RaidNotifiSet && RaidInfoNotifi::RaidNotifi && RaidInfoNotifi::RaidNotifi->UserInfo.UID == id)
    LB_ID->setText(FormatText(LocalizationUI::GetUiText(Text::ChatTitle_001), chattingInfo.sender.nickname));
  else if (chat && chat->GetUserTitleIndex(id, title) && !title.empty())
    LB_ID->setText(FormatText(LocalizationUI::GetUiText(title), chattingInfo.sender.nickname));

  LB_Lv->setText(AddOrdinal(ranking));
  if (RankingLabel) RankingLabel->setText(std::to_string(ranking));
  const Color colors[] = {FirstColor, SecondColor, ThirdColor};
  bool isTop = ShowMedal(*RankingTopIcon, std::int64_t(ranking));
  // The index holds for ranks 1 to 3 only, rank 2 giving colors[1], so ShowMedal must not answer
  // true for any other.
  const Color* color = isTop ? &colors[ranking - 1] : ColorList.Of(ranking);
  LB_Lv->setColor(color ? *color : BaseColor);
  // Comes last, since the width of the texts set above decides where the next one begins.
  if (NameLine) NameLine->arrange();
}

void QX_ChattingItem::SetLook(bool isMine) {
  // The button leads to hiding the writer, which makes no sense for oneself.
  UserInfoBtn->setEnabled(!isMine);
  BgSprite->setColor(isMine ? MeBgColor : BaseBgColor);
  Bg_Arrow->setColor(isMine ? MeBgColor : BaseBgColor);
  Chatting->setColor(isMine ? MeFontColor : BaseFontColor);
  LB_ID->setColor(isMine ? MeIDColor : BaseIDColor);
  if (!Bg_ArrowAnchor) return;
  applyAnchors(node());  // the arrow would hang where the bubble of the last text ended, and the list measures it
  Bg_ArrowAnchor->node().setRotation(isMine ? -90 : 90);
  Bg_ArrowAnchor->setSide(isMine ? Place::bottomRight : Place::bottomLeft);
  // The offset is mirrored for the other side: an x of -6 at the lower left becomes 6 at the lower
  // right.
  Bg_ArrowAnchor->setOffset({isMine ? -PixelOffset.x : PixelOffset.x, PixelOffset.y});
}

/// Line feeds where the label is full. The sign that was too much does not count in its new line.
std::string QX_ChattingItem::Wrapped(std::string_view text) {
  Chatting->setText("HH");
  // The widths measured below belong to this letter size, so it is set first.
  Chatting->setLetterSize(18);
  std::string lines;
  float taken = 0;
  for (std::size_t i = 0, end; i < text.size(); i = end) {
    // Takes in the bytes that continue a sign in UTF-8, those of the form 10xxxxxx, so that no
    // sign is torn apart. For ED 95 9C, end stops three bytes after i.
    for (end = i + 1; end < text.size() && (text[end] & 0xC0) == 0x80;) end++;
    std::string_view sign = text.substr(i, end - i);
    taken += Chatting->widthOf(sign);
    if (taken > Chatting->width()) {
      lines += '\n';
      taken = 0;
    }
    lines += sign;
  }
  return lines;
}

void QX_ChattingItem::update() {
  // Negative while a ban runs: with 90 seconds left it is -90, and the countdown below shows it
  // with the sign turned.
  double passed = TimeControl::CurTime - TimeResult;
  if (!isChattingBlock) return LB_Time->setText(TimeAgo(passed, 10));
  // The ban is over. Filling the row again brings back the time of writing and hides the warning,
  // unless BanEnd by now names another end.
  if (passed >= 0 && ScrollPanel) return SetChatting(chattingInfo, *ScrollPanel);
  LB_Time->setText(FormatText(LocalizationUI::GetUiText(Text::ChattingBanAlert_004),
                              TimeControl::ConvertSecToTimeTypeString(-passed, 0)));
}

void QX_ChattingItem::OnclickBtn() {
  // Operators cannot be hidden, and before SetChatting there is no message to ask about.
  if (isGM || !ScrollPanel) return;
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_ChattingBlock);
  if (auto* popup = UICtrl::Inst->GetComponetPanel<QX_ChattingBlock>(UI_PANEL::QX_ChattingBlock))
    popup->SetChattingBlock(chattingInfo, Image->node().worldPosition(), *ScrollPanel, *LB_Lv);
}
