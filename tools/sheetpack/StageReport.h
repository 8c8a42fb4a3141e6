#pragma once

namespace Excel {
class SheetList;
}

namespace sheetpack {

/// Prints what each main stage asks for and gives, and how fast an idle player gets through it: a rough game that
/// spends all gold and karma on the lowest hero and leaves out weapons, relics, taps and the time away.
void PrintStages(const Excel::SheetList& sheets);

}  // namespace sheetpack
