#pragma once
#include <string>

#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/Server.h"

/// The body of a request to the server of a group, in which whoever sends it bears the name of his account, whatever
/// his program writes there and in whatever letter case, and his guild a short one. No text is longer than games send
/// it. What else it tells of others is as it was. Raises an error when it says twice whose something is.
std::string SignedReport(engine::cloud::local::Records& records, const engine::cloud::local::ServerRequest& request);

/// What the commands answer to it. Everybody may ask about others, but what is written is the sender's own: a request
/// that names another "account" changes nothing, and raises an error when it would.
std::string AnswerSigned(engine::cloud::local::Records& records, engine::cloud::local::ServerRequest request);
