#pragma once
#include <string>

#include "engine/cloud/local/Records.h"

/// Clears away all that stands below a path of a ranking server, which nobody looks at any more. In a group that may be
/// more than there is patience for: it is done after everything that the server owes already, in steps between which
/// others are answered.
void ForgetRows(engine::cloud::local::Records& records, const std::string& below);
