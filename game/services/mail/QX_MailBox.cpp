/*
 * Shows the player's letters as a scrolling list, to be taken one by one or all together. The
 * buttons only start the work in the mail box; rows and buttons are redrawn when the post office
 * event arrives. If the number of letters is the same as before, that event refreshes the rows in
 * place, otherwise the list is built again. The badges on the tab read the same counter of untaken
 * letters that enables the button for all.
 */
#include "game/services/mail/QX_MailBox.h"

#include "game/account/Account.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/services/mail/MailBoxManager.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/lists/QX_Game_TabList.h"

REGISTER_COMPONENT(QX_MailBox_Item);
REGISTER_COMPONENT(QX_MailBox);

using enum GameEventType;

namespace {

// Gives null while there is no account, which the badges and counts below treat as no letters.
MailBoxManager* Box() { return Account::Inst ? Account::Inst->mailBox.get() : nullptr; }

const QX_Game_TabItem::Badge dot(TabItemList::Reward_PostOffice, [] { return Box() && Box()->NewCount > 0; });
const QX_Game_TabItem::CountBadge letters(TabItemList::Reward_PostOffice, [] { return Box() ? Box()->NewCount : 0; });

}  // namespace

// --- a letter --------------------------------------------------------------------------------------------------------

void QX_MailBox_Item::SetNewItem(const std::string& name) {
  // The row keeps the name and not a pointer. A click looks the letter up again, so one that has
  // left the box in the meantime is passed over.
  MailName = name;
  auto* mail = Box()->At(name);
  if (!mail) return;
  rewardInfo->SetRewardList(mail->items, nullptr, false);
  ConfirmBtn->SetText(LocalizationUI::GetUiText("UI_REWARD_TAKE"));
  ConfirmBtn->SetEventDelegate([this] { OnClick_Confirm(); });
  // Just one of the two is active: the button while the letter is untaken, the other node once it
  // is taken.
  ConfirmBtn->node().setActive(!mail->state);
  DisableBtn->setActive(mail->state);
  LB_Date->setText(FormatDate(OwnTime(mail->date), "d"));
  LB_Name->setText(LocalizationUI::GetUiText(mail->title));
  LB_InFo->setText(LocalizationUI::GetUiText(mail->body));
}

void QX_MailBox_Item::OnClick_Confirm() {
  if (auto* mail = Box()->At(MailName)) Box()->MailItemGetAsync(*mail).forget();
}

// --- the box ---------------------------------------------------------------------------------------------------------

int QX_MailBox::MaxItemCount() { return Box() ? Box()->Count() : 0; }

/// Anybody may write a letter: one that cannot be shown leaves the others in reach.
void QX_MailBox::SetItem(QX_MailBox_Item& row, int realIndex) {
  engine::guarded("showing a letter", [&] { row.SetNewItem(Box()->At(realIndex)->MailName); });
}

void QX_MailBox::SetScrollSetting(bool) {
  // Remembered so that the event handler can tell whether the number has changed since. 0 means an
  // open but empty list, unlike -1.
  shown = MaxItemCount();
  NotRewardHave->setActive(shown == 0);
  ReceiveAll->node().setActive(true);
  ReceiveAll->SetText(LocalizationUI::GetUiText("UI_REWARD_TAKE_ALL"));
  ReceiveAll->SetEventDelegate([this] { OnClick_ReceiveAll(); });
  ShowReceiveAll();
  SetScrollView();
}

void QX_MailBox::ShowReceiveAll() {
  bool hasNew = Box() && Box()->NewCount > 0;
  // The text is the reason that holds the button back, so an empty one leaves it usable.
  ReceiveAll->EnableUnless(hasNew ? "" : LocalizationUI::GetUiText("UI_NOTHING_TO_TAKE"));
}

void QX_MailBox::ClearChild() {
  QX_TapItemScroll::ClearChild();
  // From here on post office events are ignored, until SetScrollSetting() stores a count again.
  shown = -1;
  NotRewardHave->setActive(false);
  ReceiveAll->node().setActive(false);
}

std::vector<GameEventType> QX_MailBox::ChildEventList(std::vector<GameEventType> list) {
  list.push_back(ASSETPANEL_POSTOFFICE);
  return list;
}

/// While no letter comes or goes, the rows stay where the player has scrolled them.
void QX_MailBox::ChildHandleGameEvent(GameEvent& ge) {
  if (ge != ASSETPANEL_POSTOFFICE || shown < 0) return;
  // Sent before the branch below, so the tab's badges are refreshed whether the list is rebuilt or
  // not.
  GameEventSubject::SendGameEvent(REFRESH_TABITEM_NOTI);
  if (shown != MaxItemCount()) return SetScrollSetting(false);
  List().UpdateChildren();
  ShowReceiveAll();
}

void QX_MailBox::OnClick_ReceiveAll() {
  if (Box() && Box()->NewCount > 0) Box()->MailItemGetAllAsync().forget();
}
