#pragma once
#include <string>

#include "engine/cloud/local/Records.h"
#include "engine/cloud/local/Server.h"

/// The body of a request to the server of a group, in which whoever sends it bears the name of his account, whatever
/// his program writes there. What it tells of others is as it was.
std::string SignedReport(engine::cloud::local::Records& records, const engine::cloud::local::ServerRequest& request);
