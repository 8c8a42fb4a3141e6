/*
 * Draws one mode's entry from a ModeCard and lets the player in when nothing bars the way. SetData
 * keeps the address of the stated card and works on a copy, which Prepare and Update may fill with
 * what depends on the player. ShowLock settles isUnlocked, and update() then redraws the changing
 * parts from the copy. A tap goes through TryEnter, which reads the isUnlocked and isOpen that the
 * last redraw left behind, and the callback runs only after the panel has been asked for.
 */
#include "game/hud/modes/QX_DungeonList_tem.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/TicketBaseMap.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/UICtrl.h"
#include "game/ui/menu/btnOpenPopup.h"

REGISTER_COMPONENT(QX_DungeonList_tem);

using Text = Excel::LanguageEnum;

void QX_DungeonList_tem::SetData(const ModeCard& stated, std::function<void()> callBack) {
  node().setActive(Account::Inst != nullptr);
  if (!Account::Inst) return;
  // The address is kept for HandleGameEvent, so the stated card must outlive this entry. Each
  // refresh copies it afresh, and what Prepare and Update wrote into the old copy is gone.
  asStated = &stated;
  card = stated;
  if (card.Prepare) card.Prepare(card);
  onConfirmCallback = std::move(callBack);

  bigIconTexture->setPicture(card.picture);
  TitleLable->setText(LocalizationUI::GetUiText(card.title));
  smallIconSprite->setPicture(card.icon);
  unionTexture->setPicture(card.emblem);
  unionShadowTexture->setPicture(card.emblem);
  cartoonBtn->setActive(card.story != QX_Cartoon::CartoonList::IntroCartton);
  ConfirmButton->SetEventDelegate([this] { OnConfirmButton(); });
  ConfirmButton->SetText(Text::UI_ETC_453);
  container->setAlpha(1);
  // Must come before update(), which runs the card's Update only if isUnlocked is already set.
  ShowLock();
  update();
}

void QX_DungeonList_tem::HandleGameEvent(GameEvent&) {
  if (asStated) SetData(*asStated, onConfirmCallback);
}

void QX_DungeonList_tem::ShowLock() {
  isUnlocked = !card.IsLocked();
  activeObj->setActive(isUnlocked);
  lockObj->setActive(!isUnlocked);
  lockObjLabel->setText(card.Lock());
}

void QX_DungeonList_tem::update() {
  if (!asStated || !Account::Inst) return;
  // Open and without waiting is the starting point of each pass, so a card's Update has to write
  // just the exceptions. A locked card skips Update and stays open here, which is why TryEnter
  // asks for the lock first.
  card.isOpen = true, card.wait = 0;
  if (isUnlocked && card.Update) card.Update(card);
  bossNameLabel->setText(card.name);
  subTitleLabel->setText(card.progress);
  titleBgSprite->setPicture(card.isOpen ? ableTitleBgName : disableTitleBgName);
  if (ConfirmButton->IsEnable() != card.isOpen) ConfirmButton->SetEnable(card.isOpen);
  whyBtn->node().setActive(!card.isOpen && card.WhyClosed);

  assetLabel->setText(card.purse);
  priceAssetLabel->setText("");
  timeLabel->setText("");
  if (auto* ticket = Account::Inst->ticket->TryGetValue(card.ticket)) ShowTicket(*ticket);
  // Comes after ShowTicket on purpose: a wait of the card itself replaces the ticket's remaining
  // time in the same label.
  if (card.wait > 0) timeLabel->setText(TimeControl::ConvertSecToTimeTypeString(double(card.wait), 1));
}

void QX_DungeonList_tem::ShowTicket(TicketBase& ticket) {
  // "2/5[00FF7C](+1)[-]": colours begin with a bracket, too.
  std::string text = ticket.TicketString();
  // In the example the first bracket is at 3 and the next at 15, so "(2/5)" goes to one label and
  // "[00FF7C](+1)" to the other. For a plain "2/5" both searches find nothing, min turns that into
  // the length 3, and the second part is empty.
  std::size_t bought = std::min(text.find('['), text.size()), end = std::min(text.find('[', bought + 1), text.size());
  int count = ticket.GetBaseCount(), most = ticket.Desc().Max;
  assetLabel->setText((count == most ? "[F6FD42](" : "(") + text.substr(0, bought) + ")");
  priceAssetLabel->setText(text.substr(bought, end - bought));
  // A full ticket has nothing to wait for, so its time stays empty.
  if (count < most) timeLabel->setText(TimeControl::ConvertSecToTimeTypeString(double(ticket.Remain()), 1));
}

// --- entering --------------------------------------------------------------------------------------------------------

void QX_DungeonList_tem::OnConfirmButton() {
  if (!TryEnter()) return;
  // Calls a copy, because the callback may replace or destroy this entry, and OnDestroyed empties
  // the member while it would still be running.
  if (auto entered = onConfirmCallback) entered();
}

bool QX_DungeonList_tem::TryEnter() {
  if (!isUnlocked) return false;
  if (!card.isOpen) {
    if (std::string why = card.WhyClosed ? card.WhyClosed() : ""; !why.empty()) Explain(std::move(why));
    return false;
  }
  if (ExplainsTutorialLock(card.screen)) return false;
  // The panel behind is asked about only after the first has passed, since each question may count
  // as a visit.
  if (card.behind != UI_PANEL::NONE && ExplainsTutorialLock(card.behind)) return false;
  UICtrl::Inst->ShowPanel(card.screen, card.opensWith);
  return true;
}

/// Asks the tutorial, which also takes it as the player's first visit: only when he taps.
bool QX_DungeonList_tem::ExplainsTutorialLock(UI_PANEL panel) {
  const Excel::Tutorial* step = nullptr;
  // The step is filled in by the search and is read only when the answer was Locked.
  if (btnOpenPopupTutorial::FindTutorialNotifi(nameOf(panel), step, true) != btnOpenPopupTutorial::Locked) return false;
  Explain(step->Text);
  return true;
}

void QX_DungeonList_tem::Explain(std::string text) {
  QX_ToolTip::SetUpdateToolTIpData(std::move(text), ConfirmButton->node().worldPosition(), true);
}

void QX_DungeonList_tem::OnClickCartoonBtn() { QX_Cartoon::ForceViewCartoon(card.story); }
