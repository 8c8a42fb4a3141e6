/*
 * Writes a mail as a document into the mailBox of the signed-in user. Without a FirebaseManager or
 * a user it returns a finished task and writes nothing, so a finished task alone does not prove
 * that the mail was stored.
 */
#include "game/services/MailBoxManager.h"

#include "game/account/cloud/FirebaseManager.h"

Task<> MailBoxManager::SendMail(const Mail& mail) {
  auto user = FirebaseManager::Inst ? FirebaseManager::Inst->User() : std::nullopt;
  if (!user) return Task<>::ready();
  List items;
  for (const RewardItem& item : mail.items)
    items.push_back(Map{{"count", item.count.ToOriginString(true)},
                        {"type", std::to_string(item.type)},
                        {"value", std::to_string(item.value)}});
  // MailName is the last part of the path, so two mails of one name share a document.
  return FirebaseManager::Inst->Cloud().documents().set(fmt::format("{}/mailBox/{}", *user, mail.MailName),
                                                        {{"body", mail.body},
                                                         {"title", mail.title},
                                                         {"date", mail.date},
                                                         {"state", mail.state},
                                                         {"items", std::move(items)}});
}
