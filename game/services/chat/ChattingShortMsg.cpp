/*
 * Keeps one line on the screen in step with the chat. SetChattingMsg decides between two states: a
 * ban on the player, for which it notes the end and shows his own icon, or the newest listed
 * message, cut to the width of its window. Events lead there, and so does ChildUpdateAllInfo once
 * the tutorial step is no longer locked. While a ban runs, update rewrites the line with the time
 * that is left; afterwards it lowers the flag and calls ConnedChatting.
 */
#include "game/services/chat/ChattingShortMsg.h"

#include "engine/widgets/Panel.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/services/chat/ChattingControl.h"
#include "game/services/chat/ChattingMessage.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/menu/btnOpenPopup.h"

REGISTER_COMPONENT(ChattingShortMsg);

using enum GameEventType;
using Text = Excel::LanguageEnum;

std::vector<GameEventType> ChattingShortMsg::EventList() { return {ASSETPANEL_CHATTING, ASSETPANEL_USERICON}; }

void ChattingShortMsg::ChildUpdateAllInfo() {
  const Excel::Tutorial* step = nullptr;
  if (btnOpenPopupTutorial::FindTutorialNotifi("QX_EventPanel", step, true) != btnOpenPopupTutorial::Locked)
    return SetChattingMsg();
  untilOpen.Open();
  // SetChattingMsg switches the label on again.
  LB_Comment->node().setActive(false);
}

void ChattingShortMsg::ShowUser(bool isOperator) {
  NormalUser->setActive(!isOperator);
  GmUser->setActive(isOperator);
}

void ChattingShortMsg::SetChattingMsg() {
  LB_Comment->node().setActive(true);
  LB_Comment->setFit(Fit::grow);
  const ChattingControl* chat = Account::Inst ? Account::Inst->Chatting.get() : nullptr;
  // No end stands for no ban as well as for nobody logged in; both go on to the newest message.
  auto end = chat && FirebaseManager::Inst && FirebaseManager::Inst->user
                 ? chat->BanEnd(FirebaseManager::Inst->UserUid())
                 : std::nullopt;
  isChattingBlock = end.has_value();
  if (isChattingBlock) {
    ChattingBlockEndTime = *end;
    // Account::Inst needs no check here, since an end can only have come from its chat. The text
    // is left to update, which writes the countdown.
    MyExtensions::GetAccountIcon(*iconSprite, Account::Inst->accountLV->PartyIcon);
    return ShowUser(false);
  }

  const auto& messages = ChattingControl::Shown();
  if (messages.empty()) return LB_Comment->node().setActive(false);
  const cloud::ChatMessage& newest = messages.front();
  std::uint64_t ranking;
  int icon, language;
  std::string guild, text = ChattingMessage::Message(newest, ranking, icon, guild, language);
  bool isOperator = ChattingMessage::IsOperator(newest.sender.id);
  if (isOperator)
    GmImage->setPicture(newest.sender.profile);
  else
    MyExtensions::GetAccountIcon(*iconSprite, icon);
  ShowUser(isOperator);
  // Some letters are wider than those of the pattern: the line ends with its three dots, not with the edge.
  std::string pattern = LocalizationUI::GetUiText(Text::ChatNotiText_001), line;
  auto* window = LB_Comment->node().parent()->get<engine::Panel>();
  // The pattern loses its last character with each turn, so the text gets less room until the line
  // fits. The body runs at least once, so an empty pattern still gives a line, and the loop ends
  // without a fit when the pattern is used up.
  do {
    line = ChattingMessage::Shortened(text, pattern);
    if (!pattern.empty()) pattern.pop_back();
  } while (!pattern.empty() && window && LB_Comment->widthOf(line) > window->width());
  LB_Comment->setText(std::move(line));
}

void ChattingShortMsg::update() {
  if (!isChattingBlock) return;
  double remaining = double(ChattingBlockEndTime) - TimeControl::CurTime;
  if (remaining > 0)
    return LB_Comment->setText(FormatText(LocalizationUI::GetUiText(Text::ChattingBanAlert_004),
                                          TimeControl::ConvertSecToTimeTypeString(remaining, 0), 0));
  // Lowered before the call, so that the end of a ban is handled once and not in each frame.
  isChattingBlock = false;
  if (Account::Inst) Account::Inst->Chatting->ConnedChatting();
}
