/*
 * Turns a price into a letter whose only item is that price, and gives it to the account's mailbox
 * without waiting for the sending to end.
 */
#include "game/characters/collections/Refund.h"

#include "game/account/Account.h"
#include "game/services/mail/MailBoxManager.h"
#include "game/tables/RewardItem.h"
#include "game/tables/texts/LocalizeString.h"

void SendRefund(Account& account, const LocalizeString& title, const LocalizeString& body, const RewardItem& price) {
  if (price.count < 1) return;
  MailBoxManager::Mail mail;
  mail.MailName = MailBoxManager::NewMailName("Refund");
  mail.title = title.Text;
  mail.body = body.Text;
  mail.items = {price};
  account.mailBox->SendMail(mail).forget();
}
