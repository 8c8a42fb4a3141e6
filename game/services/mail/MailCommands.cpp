// For scripts: what operators do to the players' letters.
#include "engine/cloud/Answered.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/services/mail/MailBoxManager.h"

namespace {

const engine::DriverCommand mail("mail KIND COUNT [ID]\na letter with something in it, as the operators write them",
                                 [](engine::Driver& driver, engine::Words words) -> engine::Answer {
                                   // The letter goes to the box of the loaded account, and the
                                   // answer is read from that same box.
                                   if (!Account::isSetInst()) throw engine::DriverError("no account is loaded");
                                   auto kind = RewardTypeOf(words.next());
                                   if (!kind) throw engine::DriverError("there is no such kind");
                                   BigIntegerExtend count(words.next());
                                   MailBoxManager::Mail letter;
                                   letter.MailName = MailBoxManager::NewMailName("Operator");
                                   letter.title = "MAIL_OPERATOR_TITLE", letter.body = "MAIL_OPERATOR_BODY";
                                   // ID may be left out and is then 0: a kind with a count of 100
                                   // gives one item of that kind, id 0, count 100.
                                   letter.items = {{int(*kind), words.empty() ? 0 : int(words.number()), count}};
                                   // The form with a path writes the letter by itself, without
                                   // waiting for the player's next save.
                                   auto sent = MailBoxManager::SendMail(
                                       fmt::format("{}/{}", FirebaseManager::Inst->Origin(), MailBoxManager::MailBox),
                                       letter);
                                   engine::cloud::answered(driver, std::move(sent));
                                   // The box takes letters in as frames run. Without these the
                                   // count below could still be the old one.
                                   driver.frames(3);
                                   // Counts the letters not yet taken, so older ones are included.
                                   return fmt::format("{} letters", Account::Inst->mailBox->NewCount);
                                 });

}  // namespace
