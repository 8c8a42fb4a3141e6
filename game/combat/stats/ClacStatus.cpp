#include "game/combat/stats/Status_Calculator.h"

/// Stand-in until the bonuses of an account are summed up: it has none. Delete this file then.
Status_Calculator::Bonuses Status_Calculator::ClacStatus(Account&) { return {}; }
