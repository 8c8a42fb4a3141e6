#pragma once
#include "engine/value/Value.h"
#include "tools/sheetpack/Sources.h"

namespace sheetpack {

/// Checks the sheets and texts of the folder `content` with the game's own tables, and packs them by their names. With
/// a mistake there is nothing to pack. The tables stay published.
engine::Map Pack(const Sources& sheets, const Sources& texts, Mistakes& mistakes);

}  // namespace sheetpack
