#pragma once

/// Stores the account now, and not within the next minute. For what must not be lost, in the frame that changes it:
/// what stands in one frame is stored together.
void SaveNow();
/// The same, and brings the player's row in the ranking of the road up to date.
void SaveNowAndRank();
