#pragma once
#include "game/services/mail/MailBoxManager.h"
