#pragma once
#include <filesystem>

namespace engine::cloud::local {

class Records;

/// What the makers would have set in a cloud of theirs: the version record, the rivals, the channels of the chat and
/// the like, in any number of files. Put there at every start, so that a new version of the game brings its own.
void playOperators(Records& records, const std::filesystem::path& folder);

}  // namespace engine::cloud::local
