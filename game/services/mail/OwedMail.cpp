/*
 * Records a letter as an errand in the caller's records and puts it into the player's box when
 * that errand runs.
 */
#include "game/services/mail/OwedMail.h"

#include "engine/cloud/local/Errand.h"

using engine::Map;
using engine::cloud::local::Records;
using engine::cloud::local::ServerMoment;

static const engine::cloud::local::Errand letter("Letter", [](Records& records, const ServerMoment&, const Map& what) {
  MailBoxManager::Mail mail;
  StoredFields::Read(what["mail"].map(), mail);
  // Set after the stored fields are read, so the name sent beside them holds whatever they
  // contain.
  mail.MailName = what["name"].text();
  MailBoxManager::PutMail(records, what["user"].text(), std::move(mail));
});

void OweMail(Records& records, const std::string& user, MailBoxManager::Mail mail) {
  // Player and letter name together tell errands apart, as in "LIVE_USER/7 Raid_3_1".
  letter.owe(records, fmt::format("{} {}", user, mail.MailName),
             {{"user", user}, {"name", mail.MailName}, {"mail", StoredFields::Write(mail)}});
}
