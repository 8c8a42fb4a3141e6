#pragma once
#include <string>

#include "engine/cloud/local/Records.h"
#include "game/services/mail/MailBoxManager.h"

/// What the server pays by letter, from a command or a work of its own. `user` is the player's document
/// ("LIVE_USER/id"), `mail.date` must be set. The letter follows in a transaction of its own, so what is wrong in one
/// player's box is no matter for the others. Its name counts once for ever, as for MailBoxManager::PutMail.
void OweMail(engine::cloud::local::Records& records, const std::string& user, MailBoxManager::Mail mail);
