#pragma once

namespace Excel {
class SheetList;
}

namespace sheetpack {

/// Prints every reward that is a boost for life. 0 seconds mean "for ever", so a forgotten number is one, too.
void PrintLastingBoosts(const Excel::SheetList& sheets);

}  // namespace sheetpack
