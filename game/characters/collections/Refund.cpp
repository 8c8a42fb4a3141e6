#include "game/characters/collections/Refund.h"

#include "game/account/Account.h"
#include "game/core/time/TimeControl.h"
#include "game/services/MailBoxManager.h"
#include "game/tables/RewardItem.h"
#include "game/tables/texts/LocalizeString.h"

void SendRefund(Account& account, const LocalizeString& title, const LocalizeString& body, const RewardItem& price) {
  if (price.count < 1 || !account.mailBox) return;
  MailBoxManager::Mail mail;
  mail.date = TimeControl::Secs();
  // Several may go out within one second, and a letter replaces another one of its name.
  mail.MailName = fmt::format("{}_{}_Refund", mail.date, AccountLevel::RandomString(5));
  mail.title = title.Text;
  mail.body = body.Text;
  mail.items = {price};
  account.mailBox->SendMail(mail).forget();
}
