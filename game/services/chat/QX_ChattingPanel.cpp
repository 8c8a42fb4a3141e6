/*
 * Runs the chat window: the input, the list of messages, and the notice, filter and transparency
 * around them. A submitted text is sent together with what the player tells about himself; too
 * many in a short time lock the input, as does a ban, and update counts down in the input field
 * itself before it unlocks it. Chat events lead to UpdateScrollChatting, which sets the list up
 * once and leaves its refreshing to a routine some frames later. The end of the wait is static, so
 * closing the panel does not shorten it. Zoom changes to another panel and takes transparency and
 * typed text along.
 */
#include "game/services/chat/QX_ChattingPanel.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/notices/ServerNotifi.h"
#include "game/core/Game.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/hud/ranking/QX_ScenarioRanking.h"
#include "game/services/chat/ChattingControl.h"
#include "game/services/chat/ChattingMessage.h"
#include "game/services/chat/QX_ChattingItem.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_ChattingPanel);

using enum GameEventType;

static double RefreshChattingEnable = 0;  // when the player may write again, also after the panel was closed
FORGET([] {
  RefreshChattingEnable = 0;
  QX_ChattingPanel::ChattingPanel = UI_PANEL::QX_ChattingPanel;
});

QX_ChattingPanel::QX_ChattingPanel() { EventTypeList = {ASSETPANEL_CHATTING, ASSETPANEL_NOTIFI_Notice}; }

void QX_ChattingPanel::created() {
  BasePanel::created();
  InputControl->onSubmit.add(this, [this] { onSubmit(); });
  // Whoever writes sees what the others will read.
  InputControl->onChange.add(this, [this] {
    std::string sent = ChattingMessage::WithoutSurrogates(InputControl->value());
    // Written back only when something was removed, and silently, so that this handler does not
    // set itself off again.
    if (sent != InputControl->value()) InputControl->setValueSilently(sent);
  });
  UISlider->onChange.add(this, [this] { OnvalueChanged(); });
  scrollControl->onDragStarted = scrollControl->onDragFinished = [this] { Focus(); };
  scview->onDragFinished.add(this, [this] { Focus(); });
}

void QX_ChattingPanel::InitChild(const PanelData& data) {
  ChattingControl::ReconnectChannel();
  ChattingMsgCall.clear();
  UISlider->node().setActive(false);
  UpdateNotice();
  // The input starts locked even when no wait is running. The next update then finds no time left
  // and goes through InPutClear, which looks for a ban and puts in the text that Zoom hands over
  // only after ShowPanel has returned.
  InputHide();
  // The answer may take a while, and find this panel closed.
  QX_ScenarioRanking::OnRankUserStageList([self = Ref(this)] {
    if (self && self->IsOpen()) self->UpdateScrollChatting();
  });
  if (init) scrollControl->RefreshToFirstItem();
  if (data.Count()) {
    float shown = data.Get<float>(0);
    UISlider->setValueSilently(shown);
    UIPanel->setAlpha(std::max(shown, 0.1f));
  }
  ShowFilter();
}

void QX_ChattingPanel::ChildHandleGameEvent(GameEvent& ge) {
  ge.Type() == ASSETPANEL_CHATTING ? UpdateScrollChatting() : UpdateNotice();
}

void QX_ChattingPanel::EndPanel() {
  // Otherwise the next opening would select the input field because of typing that ended with this
  // one.
  isTyping = false;
  if (BasePanel* popup = UICtrl::Inst->GetComponetPanel(UI_PANEL::QX_ChattingBlock)) popup->EndPanel();
  BasePanel::EndPanel();
}

// --- writing ---------------------------------------------------------------------------------------------------------

/// Until when the operators have silenced the player himself.
static std::optional<std::int64_t> BanEnd() {
  if (!Account::Inst || !FirebaseManager::Inst || !FirebaseManager::Inst->user) return std::nullopt;
  return Account::Inst->Chatting->BanEnd(FirebaseManager::Inst->UserUid());
}

void QX_ChattingPanel::onSubmit() {
  // While it is locked it shows for how long, and that is nothing to send.
  if (!InputControl->isEnabled() || InputControl->value().empty()) return;
  if (BanEnd()) return InPutClear();  // he was silenced while he wrote
  // Noted before sending, so that the check in SendMessageInside counts this message too.
  ChattingMsgCall.push_back(TimeControl::CurTime);
  SendMessageInside(ChattingMessage::WithoutSurrogates(InputControl->value()));
}

void QX_ChattingPanel::SendMessageInside(const std::string& text) {
  ChattingMessage message;
  message.text = text;
  message.language = ChattingMessage::DeviceLanguage();
  // Without a ranking of his own the message keeps 0, for which no ordinal is shown.
  if (auto& mine = QX_ScenarioRanking::myRankingData) message.ranking = mine->ranking;
  if (Account::Inst) {
    message.icon = Account::Inst->accountLV->PartyIcon;
    message.level = Account::Inst->accountLV->CurrentLV;
    message.guild = Account::Inst->Guild->GetMyGuildName();
  }
  ChattingControl::SendChattingMsg(message.Content());

  const Excel::CONSTDic& constants = *Excel::SheetList::Inst->dic_CONST;
  // At least 1: with 0 the loop below would also run on an empty queue and read its front.
  auto most = std::size_t(std::max(constants.GlobalChatCount, 1.f));
  double delay = constants.GlobalChatDelay, now = TimeControl::CurTime;
  // Looks at the oldest of the last messages. With 3 allowed and a delay of 10, messages at 0, 4
  // and 8 lock the input until 18, since 0 is later than -2. Had the third come at 12, the one at
  // 0 would be dropped, two would remain, and the input would stay open.
  while (ChattingMsgCall.size() >= most) {
    if (ChattingMsgCall.front() > now - delay) {
      ChattingMsgCall.clear();
      InputHide();
      // The text just sent is not cleared here: the countdown takes its place, and update empties
      // the field when the wait is over.
      RefreshChattingEnable = now + delay;
      return;
    }
    ChattingMsgCall.pop_front();
  }
  InPutClear();
}

void QX_ChattingPanel::SetWritable(bool on) {
  GrayScale->setActive(!on);
  // Read before the field is disabled, and joined to the old value, so that locking it a second
  // time does not forget that the player was typing.
  if (!on) isTyping |= InputControl->selected();
  InputControl->setEnabled(on);
  // The exchange uses the note up, so the field is selected once and not at each later unlocking.
  if (on && std::exchange(isTyping, false)) InputControl->select(true);
  SendBtn->SetEnable(on);
}

void QX_ChattingPanel::InputHide() {
  SetWritable(false);
  ChattingCoolTime = true;
}

// Brings the input back to what holds now: locked with a new end if there is a ban, otherwise
// open. The field gets the text taken over from another panel, once, and is empty at other times.
void QX_ChattingPanel::InPutClear() {
  auto end = BanEnd();
  isChattingBlock = end.has_value();
  if (end) ChattingBlockEndTime = *end;
  SetWritable(!isChattingBlock);
  InputControl->setValueSilently(std::exchange(unsent, {}));
}

void QX_ChattingPanel::update() {
  if (!IsOpen()) return;
  QX_ScenarioRanking::OnRankUserStageList({});
  if (isChattingBlock) {
    double remaining = double(ChattingBlockEndTime) - TimeControl::CurTime;
    if (remaining > 0)
      return InputControl->setValueSilently(
          FormatText(LocalizationUI::GetUiText(Excel::LanguageEnum::ChattingBanAlert_004),
                     TimeControl::ConvertSecToTimeTypeString(remaining, 0), 0));
    // Asks for the ban again, so one that has been prolonged meanwhile goes on counting.
    InPutClear();
    if (Account::Inst) Account::Inst->Chatting->ConnedChatting();
  } else if (ChattingCoolTime) {
    double remaining = RefreshChattingEnable - TimeControl::CurTime;
    if (remaining > 0) return InputControl->setValueSilently(FormatText("{0:F2}", remaining));
    ChattingCoolTime = false;
    InPutClear();
  }
}

// --- the list --------------------------------------------------------------------------------------------------------

void QX_ChattingPanel::UpdateScrollChatting() {
  if (!std::exchange(init, true)) {
    scrollControl->OnGetItemCount = [] { return int(ChattingControl::Shown().size()); };
    // Rows read the shown messages at the moment they are filled, so these two functions need
    // setting only once.
    scrollControl->OnUpdateItem = [this](int realIndex, Node& object) {
      object.get<QX_ChattingItem>()->SetChatting(ChattingControl::Shown()[std::size_t(realIndex)], scview->node());
    };
    applyAnchors(node());  // the list counts its rows by its size, which the first frame has yet to give it
    scrollControl->Init();
    // The rows exist already, so RefreshItem must not count these messages as new.
    listed = ChattingControl::Shown().size();
  }
  // Several events in quick succession end in one refresh. As listed changes only in the routine,
  // nothing is lost: with 20 listed and two events that bring 22, the second routine finds both
  // new messages.
  refreshing.stop();
  refreshing = start(RefreshItem());
}

Routine QX_ChattingPanel::RefreshItem() {
  co_await nextFrame();
  co_await nextFrame();
  std::size_t count = ChattingControl::Shown().size(), before = std::exchange(listed, count);
  // Index 0 is the newest message. Whoever sees it is taken to the new one; a count that has not
  // grown, as after messages were removed, only has the rows filled again.
  if (scrollControl->IsVisibleItemFromIndex(0) || before == 0)
    scrollControl->RefreshToFirstItem();
  else if (count <= before)
    scrollControl->Refresh();
  else  // whoever reads older messages goes on reading them
    for (; before < count; before++) scrollControl->ResetItemWithOutReposition();
  co_await nextFrame();
}

/// The end of the list stays at the lower edge. A list that is shorter than its view stays where it is.
void QX_ChattingPanel::Focus() {
  int last = int(ChattingControl::Shown().size()) - 1;
  if (init && scrollControl->IsVisibleItemFromIndex(last) && !scrollControl->IsVisibleItemFromIndex(0))
    scrollControl->SetFocus(last);
}

// --- what surrounds it -----------------------------------------------------------------------------------------------

void QX_ChattingPanel::OnClick_LocalFilter() {
  ChattingControl::SetLocalLanguageFilter(!ChattingControl::IsLocalLanguageFilter);
  // The filter changes which messages are shown, so the old place in the list means nothing any
  // more.
  if (init) scrollControl->RefreshToFirstItem();
  ShowFilter();
}

void QX_ChattingPanel::ShowFilter() {
  LocalButton->setPicture(ChattingControl::IsLocalLanguageFilter ? "Icon_Basic_Location" : "Icon_Basic_Earth");
}

void QX_ChattingPanel::OnClickOption() {
  UISlider->node().setActive(!UISlider->node().activeSelf());
  UpdateNotice();
}
// The panel never fades out wholly: 0 gives 0.1, a half gives 0.55 and 1 gives 1.
void QX_ChattingPanel::OnvalueChanged() { UIPanel->setAlpha(0.1f + 0.9f * UISlider->value()); }

void QX_ChattingPanel::Zoom(UI_PANEL panel) {
  float shown = UISlider->value();
  // A locked field holds a countdown and not what was typed. Both values are read before EndPanel
  // closes this panel.
  std::string typed = InputControl->isEnabled() ? InputControl->value() : "";
  EndPanel();
  // The value in braces is what InitChild of the other panel reads as its transparency.
  if (auto* other = dynamic_cast<QX_ChattingPanel*>(UICtrl::Inst->ShowPanel(panel, {shown})))
    other->unsent = std::move(typed);
  ChattingPanel = panel;
}

/// The slider shows in its place.
void QX_ChattingPanel::UpdateNotice() {
  auto notice = UISlider->node().activeSelf() ? nullptr : ServerNotifi::resultData;
  NoticeText->SetTextSetting(notice ? notice->NoticeStringChatting() : "", notice ? notice->Chatting.MoveSpd : 8);
}

void QX_ChattingPanel::OnclickBlockList() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_ChattingBlock_List, {BGTF}); }
