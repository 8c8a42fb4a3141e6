#pragma once
#include <string>
#include <vector>

namespace engine {
class Driver;
}

/// Carries out a command that answers a line for each fault, and puts them behind the others. `where` stands before
/// each.
void GatherFaults(engine::Driver& driver, const std::string& command, std::vector<std::string>& lines,
                  const std::string& where = "");
